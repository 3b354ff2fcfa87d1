using System.Net.WebSockets;
using System.Text;

namespace Engine;

/// <summary>A web request. The game polls it; nothing of it changes in the middle of a step.</summary>
public sealed class WebRequest
{
    public required string Url { get; init; }

    /// <summary>Posted as JSON; none is a GET.</summary>
    public byte[]? Body { get; init; }

    /// <summary>A header of the caller's own.</summary>
    public (string Name, string Value)? Header { get; init; }

    /// <summary>Seconds until the request fails by itself; 0 waits as long as the system does.</summary>
    public double Timeout { get; init; }

    public bool IsDone { get; internal set; }

    /// <summary>Why it failed; none after a reply with a status below 400.</summary>
    public string? Error { get; internal set; }

    /// <summary>HTTP status; 0 without a reply.</summary>
    public int Status { get; internal set; }

    public byte[] Reply { get; internal set; } = [];

    /// <summary>The reply as text.</summary>
    public string Text => Encoding.UTF8.GetString(Reply);

    /// <summary>Seconds of unscaled time that it took.</summary>
    public double Took { get; internal set; }
}

/// <summary>The answer of a transport.</summary>
public sealed record WebReply(int Status, byte[] Body, string? Error = null);

/// <summary>Carries requests to a server: over the network, in process, or with the faults that a test wants.</summary>
public interface ITransport
{
    /// <summary>Runs on any thread.</summary>
    Task<WebReply> Send(WebRequest request, CancellationToken stop);

    /// <summary>Answers on the game's own thread, for games whose time stands still meanwhile.</summary>
    bool AnswersAtOnce => false;

    /// <summary>Opens a connection on which both sides speak when they want to; none where there is no such thing.</summary>
    Task<WebSocket?> Connect(string url, CancellationToken stop) => Task.FromResult<WebSocket?>(null);
}

/// <summary>All web requests of a game.</summary>
public sealed class Web : IDisposable
{
    readonly ITransport transport;
    readonly Clock clock;
    readonly Log log;
    readonly List<(WebRequest Request, Task<WebReply> Task, double Since, CancellationTokenSource Stop)> flying = [];
    readonly WebRequest[] last = new WebRequest[8];
    int sent, sentInVain = -1;

    /// <summary>Addresses whose failure is in the log: once, until they answer again.</summary>
    readonly HashSet<string> told = [];

    internal Web(ITransport transport, Clock clock, Log log) => (this.transport, this.clock, this.log) = (transport, clock, log);

    /// <summary>The latest requests, newest first.</summary>
    public IEnumerable<WebRequest> Latest()
    {
        for (int i = 1; i <= Math.Min(sent, last.Length); i++) yield return last[(sent - i) % last.Length];
    }

    public WebRequest Post(string url, byte[] body, double timeout = 0, (string Name, string Value)? header = null) =>
        Send(new WebRequest { Url = url, Body = body, Timeout = timeout, Header = header });

    public WebRequest Get(string url, double timeout = 0) => Send(new WebRequest { Url = url, Timeout = timeout });

    WebRequest Send(WebRequest request)
    {
        var stop = new CancellationTokenSource();
        Task<WebReply> task = transport.AnswersAtOnce ? Ask() : Task.Run(Ask);
        flying.Add((request, task, clock.Real, stop));
        last[sent++ % last.Length] = request;
        return request;

        async Task<WebReply> Ask() => await transport.Send(request, stop.Token);
    }

    /// <summary>Opens a connection that stays open. It isn't polled: whoever asks for it works beside the game.</summary>
    public Task<WebSocket?> Connect(string url, CancellationToken stop) => Task.Run(() => transport.Connect(url, stop), stop);

    internal void Poll()
    {
        for (int i = flying.Count - 1; i >= 0; i--)
        {
            (WebRequest request, Task<WebReply> task, double since, CancellationTokenSource stop) = flying[i];
            bool late = !task.IsCompleted && request.Timeout > 0 && clock.Real - since >= request.Timeout;
            if (!task.IsCompleted && !late) continue;
            flying.RemoveAt(i);
            if (late) stop.Cancel();
            WebReply reply = late ? new(0, [], "no answer in time")
                : task.IsCompletedSuccessfully ? task.Result
                : new(0, [], task.Exception?.InnerException?.Message ?? "cancelled");
            request.Status = reply.Status;
            request.Reply = reply.Body;
            request.Error = reply.Error ?? (reply.Status >= 400 ? $"status {reply.Status}" : null);
            request.Took = clock.Real - since;
            request.IsDone = true;
            if (request.Error == null) told.Remove(request.Url);
            else if (told.Add(request.Url)) log.Info($"{request.Url}: {request.Error}");
        }
    }

    /// <summary>
    /// Blocks until the transport has answered something; for games whose time doesn't pass by itself. Requests that nothing came of in
    /// this time are not waited for again: the game's time passes for them.
    /// </summary>
    public void WaitForAny(TimeSpan longest)
    {
        if (flying.Count == 0 || sentInVain == sent) return;
        if (Task.WaitAny(flying.Select(f => (Task)f.Task).ToArray(), longest) < 0) sentInVain = sent;
    }

    /// <summary>Blocks until the transport has answered everything; for a server that always does.</summary>
    public void WaitForAll()
    {
        foreach (var flight in flying) Task.WaitAny(flight.Task);
    }

    /// <summary>Blocks until the request has ended, or for so long. For the moment in which the program ends.</summary>
    public void Finish(WebRequest request, TimeSpan longest)
    {
        int flight = flying.FindIndex(f => f.Request == request);
        if (flight >= 0) Task.WaitAny([flying[flight].Task], longest);
    }

    public void Dispose()
    {
        foreach (var flight in flying) flight.Stop.Cancel();
        flying.Clear();
    }
}
