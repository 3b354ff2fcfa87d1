using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Net.WebSockets;
using System.Text;
using Server;

namespace Tests;

/// <summary>Somebody in the chat without a game around it. He hears everything, and writes what he likes.</summary>
sealed class ChatPlayer : IDisposable
{
    readonly Packet packet = new(PlayTest.Keys);
    readonly SealedLine line;
    readonly ConcurrentQueue<p_chat_data> heard = [];

    ChatPlayer(PlayTest test, TestClient client)
    {
        Client = client;
        line = new SealedLine(Connect(test.Server), packet, 1 << 20);
    }

    public TestClient Client { get; }

    /// <summary>What came, as "channel name: text".</summary>
    public string[] Heard => [.. heard.Select(said => $"{said.channel_num} {said.player_name}: {said.chat_text}")];

    public int Count => heard.Count;

    /// <summary>The last message that he said himself, as the others got it.</summary>
    public p_chat_data Own => heard.Last(said => said.player_uid == Client.Uid);

    /// <summary>What the server said beside messages.</summary>
    public ConcurrentQueue<string> News { get; } = [];

    /// <summary>Connects a player to some channels.</summary>
    public static ChatPlayer Enter(PlayTest test, TestClient client, params string[] channels)
    {
        var player = new ChatPlayer(test, client);
        string question = player.line.Read(default).GetAwaiter().GetResult()!.Text("prove");
        player.Send(new() { ["sender"] = client.Sign(ChatChannel.Path, Encoding.UTF8.GetBytes(question)) });
        _ = Task.Run(player.Listen);
        Until(() => !player.News.IsEmpty);
        foreach (string channel in channels) player.Send(new() { ["subscribe"] = channel });
        return player;
    }

    async Task Listen()
    {
        try
        {
            while (await line.Read(default) is { } news)
            {
                foreach (string word in (ReadOnlySpan<string>)["connected", "refused", "p_info"])
                    if (news.Has(word)) News.Enqueue(word);
                if (!news.Has("channel")) continue;
                foreach (Row message in news.Rows("messages")) heard.Enqueue(new p_chat_data(Row.Parse(message.Text("text")).Rows("chatSend").Single()));
            }
        }
        catch (ObjectDisposedException) { }
    }

    void Send(Fields message) => line.Write(SealedLine.Seal(packet, message), default).AsTask().GetAwaiter().GetResult();

    /// <summary>Says something, and claims to be somebody else.</summary>
    public void Say(string text, string channel) => Send(new()
    {
        ["channel"] = channel,
        ["text"] = Json.Text(new Fields { ["chatSend"] = new[] { new p_chat_data { player_uid = 1, player_name = "임금님", guild_name = "왕궁", chat_text = text, channel_num = 2 } } }),
    });

    /// <summary>Sends a message without anything in it.</summary>
    public void Say(string channel) => Send(new() { ["channel"] = channel, ["text"] = Json.Text(new Fields { ["chatSend"] = Array.Empty<p_chat_data>() }) });

    /// <summary>A connection to the server's chat, through a real socket.</summary>
    public static WebSocket Connect(GameServer server)
    {
        using var door = new TcpListener(IPAddress.Loopback, 0);
        door.Start();
        var caller = new TcpClient();
        caller.Connect((IPEndPoint)door.LocalEndpoint);
        var called = door.AcceptTcpClient();
        caller.NoDelay = called.NoDelay = true;
        _ = Serve(server, called);
        return WebSocket.CreateFromStream(caller.GetStream(), new WebSocketCreationOptions());
    }

    static async Task Serve(GameServer server, TcpClient called)
    {
        using (called)
        using (var socket = WebSocket.CreateFromStream(called.GetStream(), new WebSocketCreationOptions { IsServer = true }))
            await Task.Run(() => server.Chat.Serve(socket));
    }

    /// <summary>Waits until something is so. The chat keeps to the real time.</summary>
    public static void Until(Func<bool> done, Action? step = null)
    {
        for (long start = Stopwatch.GetTimestamp(); !done();)
        {
            if (Stopwatch.GetElapsedTime(start).TotalSeconds > 10) throw new TimeoutException("it didn't happen in time");
            step?.Invoke();
            Thread.Sleep(1);
        }
    }

    public void Dispose() => line.Dispose();
}
