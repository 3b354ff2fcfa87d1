using System.Net;
using System.Net.Sockets;
using Microsoft.AspNetCore.Connections;

namespace Server;

/// <summary>
/// The connections that a server holds open, those to the chat too. There are fewer places than a program may have open files. When all are
/// taken a newcomer still gets one: first of those who haven't shown that they know the server's key, and there of the address that takes up the most.
/// </summary>
sealed class Seats
{
    public const int Count = 800;

    /// <summary>The oldest first.</summary>
    readonly List<Seat> taken = [];

    /// <summary>Holds a place while the connection lasts.</summary>
    public async Task Serve(ConnectionContext connection, ConnectionDelegate next)
    {
        var seat = new Seat(connection, Home(connection.RemoteEndPoint));
        connection.Items[typeof(Seat)] = seat;
        lock (taken)
        {
            if (taken.Count >= Count) Free();
            taken.Add(seat);
        }
        try { await next(connection); }
        finally
        {
            lock (taken) taken.Remove(seat);
        }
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
}

/// <summary>One of them.</summary>
sealed class Seat(ConnectionContext connection, string from)
{
    public ConnectionContext Connection => connection;

    public string From => from;

    /// <summary>Who sits there knows the server's key.</summary>
    public bool IsKnown { get; set; }
}
