using System.Net.WebSockets;
using System.Text;

namespace Tests;

/// <summary>The way from the game to a server that comes and goes.</summary>
sealed class Road(Ledger ledger, int seed) : ITransport, IDisposable
{
    /// <summary>Of so many answers one gets lost.</summary>
    const int Losses = 40;

    readonly Random luck = new(seed);
    static readonly WebReply Nothing = new(0, [], "no route");

    readonly HttpTransport network = new();
    Action? strike;

    /// <summary>Nobody is reached.</summary>
    public volatile bool IsAway;

    /// <summary>Answers that have reached the game's program, whether it has read them or not.</summary>
    public volatile int Arrived;

    /// <summary>Lets this happen while the server works on the next request that can change something.</summary>
    public void StrikeNext(Action action) => strike = action;

    public async Task<WebReply> Send(WebRequest request, CancellationToken stop)
    {
        if (IsAway) return Nothing;
        string sender = request.Header?.Value ?? "", path = new Uri(request.Url).AbsolutePath[1..];
        bool counts = Sender.Parse(sender) is { Number: > 0 } || path.Contains("Login", StringComparison.Ordinal);
        if (counts) ledger.Ask(path, sender);
        Task<WebReply> way = network.Send(request, stop);
        if (counts) Interlocked.Exchange(ref strike, null)?.Invoke();
        WebReply reply;
        try { reply = await way; }
        catch (Exception e) when (e is HttpRequestException or IOException) { return new(0, [], e.Message); }
        if (counts && IsLost()) return new(0, [], "connection lost");
        if (counts && reply.Status == 200) ledger.Confirm(path, request.Body, sender, Encoding.UTF8.GetString(reply.Body));
        if (reply.Status == Packet.CannotSave) ledger.Refuse(sender);
        Interlocked.Increment(ref Arrived);
        return reply;
    }

    bool IsLost()
    {
        lock (luck) return luck.Next(Losses) == 0;
    }

    public Task<WebSocket?> Connect(string url, CancellationToken stop) => IsAway ? Task.FromResult<WebSocket?>(null) : network.Connect(url, stop);

    public void Dispose() => network.Dispose();
}
