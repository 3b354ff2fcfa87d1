namespace Tests;

/// <summary>A server that answers as a test says: by path, or not at all.</summary>
sealed class FakeServer : ITransport
{
    readonly Packet packet;
    readonly List<(string Path, Row Keys)> asked = [];
    readonly Dictionary<string, Func<Row, object?>> answers = [];

    public FakeServer(PacketKeys keys)
    {
        packet = new Packet(keys);
        Answer("Common/verifyNetworkState", _ => Tables(("server_state", new Fields { { ServerState, "rt" } }), ("b_data_save_time", new Fields { { 60, "delaytime_sec" } })));
    }

    /// <summary>Nobody answers.</summary>
    public bool Down { get; set; }

    /// <summary>What the gate is told: 1 serves the player.</summary>
    public int ServerState { get; set; } = 1;

    /// <summary>What the next downloads bring; the last one stays.</summary>
    public Queue<WebReply> Downloads { get; } = new();

    /// <summary>Answers a path with tables, a text as it is, a number as a status, or none as a failure of the server.</summary>
    public void Answer(string action, Func<Row, object?> answer) => answers[$"api/{action}EX"] = answer;

    public static Fields Tables(params (string Name, Fields Row)[] tables)
    {
        var reply = new Fields();
        foreach ((string name, Fields row) in tables) reply[name] = new[] { row };
        return reply;
    }

    /// <summary>The requests of an action so far.</summary>
    public List<Row> Asked(string action)
    {
        lock (asked) return [.. asked.Where(a => a.Path == $"api/{action}EX").Select(a => a.Keys)];
    }

    public Task<WebReply> Send(WebRequest request, CancellationToken stop)
    {
        if (request.Body == null) return Task.FromResult(Downloads.Count > 1 ? Downloads.Dequeue() : Downloads.Peek());
        string path = new Uri(request.Url).AbsolutePath[1..];
        (Row keys, DateTime time) = packet.OpenEnvelope(request.Body, 1 << 20);
        lock (asked) asked.Add((path, keys));
        if (Down) return Task.FromResult(new WebReply(0, [], "no route"));
        object? answer = answers.GetValueOrDefault(path)?.Invoke(keys);
        if (answer is int status) return Task.FromResult(new WebReply(status, []));
        string body = answer as string ?? (answer == null ? "" : packet.Reply(answer, time));
        return Task.FromResult(new WebReply(answer == null ? 500 : 200, System.Text.Encoding.UTF8.GetBytes(body)));
    }
}
