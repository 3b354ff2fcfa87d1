using System.Net;
using System.Net.Sockets;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Server.Kestrel.Transport.Sockets;

namespace Server;

/// <summary>
/// The connections that a server holds open, those to the chat too. There are fewer places than a program may have open files. When all are
/// taken a newcomer still gets one: first of those who haven't shown that they know the server's key, and there of the address that takes up the most.
/// </summary>
sealed class Seats(SocketTransportFactory sockets) : IConnectionListenerFactory
{
    public const int Count = 600;

    /// <summary>The oldest first.</summary>
    readonly List<Seat> taken = [];

    public async ValueTask<IConnectionListener> BindAsync(EndPoint endpoint, CancellationToken stop = default) =>
        new Door(await sockets.BindAsync(endpoint, stop), this);

    // Before the next one is let in, so that there are never more.
    void Take(ConnectionContext connection)
    {
        var seat = new Seat(connection, Home(connection.RemoteEndPoint));
        connection.Items[typeof(Seat)] = seat;
        lock (taken)
        {
            if (taken.Count >= Count) Free();
            taken.Add(seat);
        }
        connection.ConnectionClosed.Register(() =>
        {
            lock (taken) taken.Remove(seat);
        });
    }

    void Free()
    {
        var crowds = taken.CountBy(seat => (seat.IsKnown, seat.From)).ToDictionary();
        var given = taken.MinBy(seat => (seat.IsKnown, -crowds[(seat.IsKnown, seat.From)]))!;
        taken.Remove(given);
        given.Connection.Abort();
    }

    /// <summary>Whoever has one IPv6 address has all that begin like it.</summary>
    static string Home(EndPoint? caller) => caller is not IPEndPoint { Address: var address } ? ""
        : address.AddressFamily == AddressFamily.InterNetwork || address.IsIPv4MappedToIPv6 ? $"{address.MapToIPv4()}" : Convert.ToHexString(address.GetAddressBytes(), 0, 8);

    sealed class Door(IConnectionListener sockets, Seats seats) : IConnectionListener
    {
        public EndPoint EndPoint => sockets.EndPoint;

        public async ValueTask<ConnectionContext?> AcceptAsync(CancellationToken stop = default)
        {
            var connection = await sockets.AcceptAsync(stop);
            if (connection != null) seats.Take(connection);
            return connection;
        }

        public ValueTask UnbindAsync(CancellationToken stop = default) => sockets.UnbindAsync(stop);

        public ValueTask DisposeAsync() => sockets.DisposeAsync();
    }
}

/// <summary>One of them.</summary>
sealed class Seat(ConnectionContext connection, string from)
{
    public ConnectionContext Connection => connection;

    public string From => from;

    /// <summary>Who sits there knows the server's key.</summary>
    public bool IsKnown { get; set; }
}
