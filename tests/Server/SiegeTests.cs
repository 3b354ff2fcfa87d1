/*
 * Tests the network edge on both sides, over real sockets on this machine. The first test fills a
 * HomeServer with silent connections and checks that players still get in and stay in. The second
 * sends HttpTransport an answer without end and measures how much it takes before giving up. Each
 * test has its own temporary profile folder, removed in Dispose.
 */
using System.Net.Sockets;
using System.Text;
using Server;

namespace Tests;

/// <summary>Strangers at a server's socket, and a server that means no good to its players.</summary>
public sealed class SiegeTests : IDisposable
{
    readonly string profile = Directory.CreateTempSubdirectory("profile").FullName;

    public void Dispose() => Directory.Delete(profile, recursive: true);

    /// <summary>They come from the same address as the players, which is the worst case.</summary>
    [Fact]
    public async Task Idle_strangers_keep_nobody_out_and_put_nobody_out()
    {
        using var home = new HomeServer(profile, Places.Data, () => new DateTime(2026, 5, 15, 12, 0, 0), _ => { });
        var address = new Uri(home.Listen());
        // Connected before the strangers and silent from then on, so only its one answered request
        // sets it apart from them.
        using var player = await Ask(address, home.Secrets.Keys);

        var strangers = new List<TcpClient>();
        try
        {
            for (int i = 0; i < Seats.Count + 200; i++)
            {
                strangers.Add(new TcpClient());
                await strangers[^1].ConnectAsync(address.Host, address.Port, TestContext.Current.CancellationToken);
                // After every 400 strangers, first at i = 399, a new player must still be able to
                // log in and save.
                if (i % 400 != 399) continue;
                using var late = new WireClient(address.ToString(), home.Secrets.Keys);
                await late.Login($"late {i}");
                Assert.True(await late.Save(1));
            }
            // Closing takes time, so this waits for the 200 that are too many. The upper bound
            // after it makes sure that hardly more are put out than needed.
            ChatPlayer.Until(() => strangers.Count(IsClosed) >= 200);
            Assert.InRange(strangers.Count(IsClosed), 200, 210);
            Assert.False(IsClosed(player));
        }
        finally { strangers.ForEach(s => s.Dispose()); }
    }

    /// <summary>
    /// Poll with 0 returns at once. A socket is also readable when data waits, but strangers are
    /// sent none and Ask has read its answer to the end, so here readable means closed.
    /// </summary>
    static bool IsClosed(TcpClient caller) => caller.Client.Poll(0, SelectMode.SelectRead);

    /// <summary>A connection on which somebody who knows the key has asked something, and had his answer.</summary>
    static async Task<TcpClient> Ask(Uri address, PacketKeys keys)
    {
        var caller = new TcpClient(address.Host, address.Port);
        byte[] body = new Packet(keys).Envelope(new Fields(), DateTime.UtcNow), answer = new byte[1 << 20];
        byte[] head = Encoding.ASCII.GetBytes($"POST /api/Start/GetClientVersionEX HTTP/1.1\r\nHost: {address.Authority}\r\nContent-Length: {body.Length}\r\n\r\n");
        await caller.GetStream().WriteAsync((byte[])[.. head, .. body]);
        // Reads up to the empty chunk that ends a chunked answer. Bytes left unread would make
        // IsClosed take the player for closed.
        for (int read = 0; !Encoding.ASCII.GetString(answer, 0, read).EndsWith("\r\n0\r\n\r\n", StringComparison.Ordinal);) read += await caller.GetStream().ReadAsync(answer.AsMemory(read));
        return caller;
    }

    [Fact]
    public async Task An_endless_answer_is_not_taken()
    {
        using var door = new TcpListener(System.Net.IPAddress.Loopback, 0);
        door.Start();
        // Not awaited yet, because the listener must accept and pour while the client below is
        // reading.
        var serving = Pour(door);
        using var web = new HttpTransport();
        await Assert.ThrowsAnyAsync<HttpRequestException>(() => web.Send(new Engine.WebRequest { Url = $"http://{door.LocalEndpoint}/" }, TestContext.Current.CancellationToken));
        // More is sent than the client takes, as the sockets buffer some of it, hence the room up
        // to four times the limit. The L keeps the product from overflowing an int.
        Assert.InRange(await serving, HttpTransport.Longest, 4L * HttpTransport.Longest);
    }

    /// <summary>Sends until nobody takes it any more, or far too much; tells how much that was.</summary>
    static async Task<long> Pour(TcpListener door)
    {
        using var called = await door.AcceptTcpClientAsync();
        await using var stream = called.GetStream();
        byte[] part = new byte[64 * 1024];
        _ = await stream.ReadAsync(part);
        // No Content-Length is given, so the client can't know the size beforehand and has to
        // count while reading.
        await stream.WriteAsync(Encoding.ASCII.GetBytes("HTTP/1.1 200 OK\r\n\r\n"));
        long sent = 0;
        try
        {
            // Ends at eight times the limit even if the client takes everything, and that amount
            // fails the caller's range check.
            for (; sent < 8L * HttpTransport.Longest; sent += part.Length) await stream.WriteAsync(part);
        }
        catch (IOException) { }
        return sent;
    }
}
