/*
 * Keeps one web socket conversation going in the background until it is disposed. Run connects,
 * hands the socket to Talk and, when that ends or fails, waits and tries again. Talk reads in a
 * loop while Write empties the queue that Send fills, and what is read is passed on to the game's
 * main thread.
 */
using System.Net.WebSockets;
using System.Threading.Channels;

namespace Game;

/// <summary>
/// The game's end of the chat. It works beside the game, connects again when the connection is lost, and hands over what comes when there
/// is something. Silence costs nothing.
/// </summary>
sealed class ChatLink(Host host, Packet packet) : IDisposable
{
    const int Longest = 1 << 20;

    static readonly TimeSpan FirstPause = TimeSpan.FromSeconds(1), LongestPause = TimeSpan.FromMinutes(2), LongestGreeting = TimeSpan.FromSeconds(30);

    readonly CancellationTokenSource end = new();
    readonly Channel<Fields> waiting = Channel.CreateUnbounded<Fields>(new() { SingleReader = true });

    /// <param name="heard">Gets each message, on the game's thread; none when the connection is lost.</param>
    public void Start(string url, Action<Row?> heard) => _ = Task.Run(() => Run(url, heard));

    /// <summary>
    /// Returns at once, since the queue has no bound. What is queued between two connections is
    /// thrown away when the next Talk begins.
    /// </summary>
    public void Send(Fields message) => waiting.Writer.TryWrite(message);

    async Task Run(string url, Action<Row?> heard)
    {
        TimeSpan pause = FirstPause;
        while (!end.IsCancellationRequested)
        {
            try
            {
                using var patience = CancellationTokenSource.CreateLinkedTokenSource(end.Token);
                patience.CancelAfter(LongestGreeting);
                using WebSocket? socket = await host.Web.Connect(url, patience.Token);
                // Without a socket Run ends for good and doesn't try again.
                if (socket == null) return;
                // The pause goes back to one second when a message comes, not on connecting, so a
                // server that accepts and hangs up at once still meets growing pauses.
                await Talk(socket, heard, () => pause = FirstPause);
            }
            catch (Exception e) when (e is OperationCanceledException or WebSocketException or IOException or InvalidDataException) { }
            try { await Task.Delay(pause, end.Token); }
            catch (OperationCanceledException) { }
            // Doubles up to the limit: 1, 2, 4 and so on to 64 seconds, then 120, since 128 would
            // be over it.
            pause = pause * 2 < LongestPause ? pause * 2 : LongestPause;
        }
    }

    async Task Talk(WebSocket socket, Action<Row?> heard, Action works)
    {
        using var line = new SealedLine(socket, packet, Longest);
        using var over = CancellationTokenSource.CreateLinkedTokenSource(end.Token);
        while (waiting.Reader.TryRead(out _)) { } // was meant for the last connection
        Task writing = Write(line, over.Token);
        try
        {
            while (await line.Read(over.Token) is { } news)
            {
                works();
                Tell(news);
            }
        }
        finally
        {
            Tell(null);
            await over.CancelAsync();
            // The writer must be done before the line is disposed and before the next Talk reads
            // the queue, which is set up for a single reader.
            await writing;
        }

        void Tell(Row? news) => host.OnMainThread(() =>
        {
            // Checked on the main thread, so that news already posted there is dropped once
            // Dispose has been called.
            if (!end.IsCancellationRequested) heard(news);
        });
    }

    async Task Write(SealedLine line, CancellationToken over)
    {
        try
        {
            while (true) await line.Write(SealedLine.Seal(packet, await waiting.Reader.ReadAsync(over)), over);
        }
        catch (Exception e) when (e is OperationCanceledException or WebSocketException or IOException) { }
    }

    public void Dispose() => _ = end.CancelAsync();
}
