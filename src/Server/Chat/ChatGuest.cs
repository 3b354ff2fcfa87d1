using System.Net.WebSockets;
using System.Threading.Channels;
using Model;

namespace Server;

/// <summary>
/// A player who is connected to the chat. What he is told waits for him in a queue, so that a slow connection keeps nobody else waiting.
/// </summary>
sealed class ChatGuest(SealedLine line, int player)
{
    /// <summary>Who is so far behind has lost his connection, or will get everything anew.</summary>
    const int LongestQueue = 256;

    readonly Channel<ReadOnlyMemory<byte>> waiting = Channel.CreateBounded<ReadOnlyMemory<byte>>(new BoundedChannelOptions(LongestQueue) { SingleReader = true });
    readonly CancellationTokenSource end = new();

    public int Player => player;

    /// <summary>How others see him; none when that may have changed.</summary>
    public Speaker? Speaker { get; set; }

    /// <summary>How he may speak, and come and go.</summary>
    public Pace Speech { get; } = new();

    /// <inheritdoc cref="Speech"/>
    public Pace Steps { get; } = new();

    public CancellationToken Gone => end.Token;

    public void Tell(ReadOnlyMemory<byte> message)
    {
        if (!waiting.Writer.TryWrite(message)) Leave();
    }

    /// <summary>May be called at any moment: nothing of his ends within the call.</summary>
    public void Leave() => _ = end.CancelAsync();

    /// <summary>Sends what he is told, until he goes.</summary>
    public async Task Write()
    {
        try
        {
            while (await waiting.Reader.WaitToReadAsync(Gone))
                while (waiting.Reader.TryRead(out var message)) await line.Write(message, Gone);
        }
        catch (Exception e) when (e is OperationCanceledException or WebSocketException or IOException or ObjectDisposedException) { Leave(); }
    }
}

/// <summary>Who writes much is heard more slowly: his next message is only read after a while.</summary>
sealed class Pace
{
    /// <summary>So many messages in one go; then one at a time.</summary>
    const int AtOnce = 8;
    const double Pause = 2000;

    double credit = AtOnce;
    long last = Environment.TickCount64;

    public async Task Breathe(CancellationToken gone)
    {
        long now = Environment.TickCount64;
        credit = Math.Min(AtOnce, credit + (now - last) / Pause) - 1;
        last = now;
        if (credit < 0) await Task.Delay(TimeSpan.FromMilliseconds(-credit * Pause), gone);
    }
}
