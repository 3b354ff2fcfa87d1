using System.Collections.Concurrent;
using System.Net.WebSockets;
using Model;

namespace Server;

/// <summary>
/// The chat of all who play on this server. It works beside the game's requests and keeps none of them waiting: only who speaks is looked
/// up between two of them, when that may have changed. While nobody writes, nothing happens here.
/// <para>
/// Both sides send one field or two at a time. The server: <c>prove</c> (a text to sign), <c>connected</c>, <c>refused</c>,
/// <c>channel</c> with <c>messages</c>, <c>unsubscribed</c>, <c>guild</c> (the one that has taken him in), <c>p_info</c> (to one who may
/// not speak). The player: <c>sender</c> (the proof), <c>subscribe</c>, <c>unsubscribe</c>, <c>channel</c> with <c>text</c>.
/// </para>
/// </summary>
sealed class ChatHall(GameServer server, Packet packet) : IDisposable
{
    /// <summary>Longest thing that a player sends, and how long he may take to say who he is.</summary>
    const int Longest = 8 * 1024;
    static readonly TimeSpan Greeting = TimeSpan.FromSeconds(10);

    readonly ConcurrentDictionary<int, ChatGuest> guests = [];
    readonly Dictionary<string, ChatRoom> rooms = [];
    volatile bool isClosed;

    /// <summary>Players who are connected.</summary>
    public int Count => guests.Count;

    /// <summary>How others see this player may have changed.</summary>
    public void Forget(int player)
    {
        if (guests.TryGetValue(player, out var guest)) guest.Speaker = null;
    }

    /// <summary>Tells a player in which guild he is: it has taken him in, which his game may not know yet.</summary>
    public void LeadIn(int player)
    {
        if (!guests.TryGetValue(player, out var guest) || server.Look(data => GuildOf(data, player)) is not { } guild) return;
        guest.Tell(Seal(new() { ["guild"] = guild, ["messages"] = Array.Empty<Fields>() })); // older games look for messages in what they don't know
    }

    /// <summary>The player has lost his guild, which his game may not know yet.</summary>
    public void LeadOut(int player)
    {
        if (!guests.TryGetValue(player, out var guest)) return;
        string[] channels;
        lock (rooms) channels = [.. rooms.Values.Select(room => room.Listeners.GetValueOrDefault(guest)).OfType<string>().Where(name => ChatChannel.NumberOf(name) == ChatRule.Guild)];
        foreach (string channel in channels) Leave(guest, channel);
    }

    /// <summary>Serves a connection until it ends.</summary>
    /// <param name="known">Called when a player has shown who he is.</param>
    public async Task Serve(WebSocket socket, Action? known = null)
    {
        using var line = new SealedLine(socket, packet, Longest);
        try
        {
            if (await Greet(line) is not { } player) return;
            known?.Invoke();
            var guest = new ChatGuest(line, player);
            guests.AddOrUpdate(player, guest, (_, old) =>
            {
                old.Leave();
                return guest;
            });
            if (isClosed) guest.Leave();
            var writing = guest.Write();
            try
            {
                LeadIn(player); // it may have been while he was away
                await Listen(line, guest);
            }
            finally
            {
                guest.Leave();
                guests.TryRemove(new(player, guest));
                lock (rooms) foreach (var room in rooms.Values) room.Listeners.Remove(guest);
                await writing;
            }
        }
        catch (Exception e) when (e is OperationCanceledException or WebSocketException or IOException) { } // gone
        catch (InvalidDataException e) { server.Complain("chat", $"chat: {e.Message}"); }
    }

    /// <summary>Who has connected; none for one who can't prove it.</summary>
    async Task<int?> Greet(SealedLine line)
    {
        using var patience = new CancellationTokenSource(Greeting);
        string question = Sender.NewToken();
        await line.Write(Seal(new() { ["prove"] = question }), patience.Token);
        if (await line.Read(patience.Token) is not { } answer) return null;
        bool isKnown = Sender.Parse(answer.Text("sender")) is { } sender
            && server.Look(data => Session.IsFrom(data, sender, ChatChannel.Path, System.Text.Encoding.UTF8.GetBytes(question)));
        await line.Write(Seal(new() { [isKnown ? "connected" : "refused"] = 1 }), patience.Token);
        return isKnown ? Sender.Parse(answer.Text("sender"))!.Player : null;
    }

    async Task Listen(SealedLine line, ChatGuest guest)
    {
        while (await line.Read(guest.Gone) is { } asked)
        {
            bool enters = asked.Has("subscribe"), speaks = !enters && !asked.Has("unsubscribe");
            if (enters) Enter(guest, asked.Text("subscribe"));
            else if (speaks) Say(guest, asked.Text("channel"), asked.Text("text"));
            else Leave(guest, asked.Text("unsubscribe"));
            await (speaks ? guest.Speech : guest.Steps).Breathe(guest.Gone);
        }
    }

    void Enter(ChatGuest guest, string channel)
    {
        if (KeyOf(guest, channel) is not { } key)
        {
            Leave(guest, channel);
            return;
        }
        lock (rooms)
        {
            if (!rooms.TryGetValue(key, out var room)) rooms.Add(key, room = new());
            room.Listeners[guest] = channel;
            if (room.Said is { Length: > 0 } said) guest.Tell(Seal(Message(channel, said)));
        }
    }

    void Leave(ChatGuest guest, string channel)
    {
        lock (rooms)
            foreach (var room in rooms.Values)
                if (room.Listeners.TryGetValue(guest, out string? name) && name == channel) room.Listeners.Remove(guest);
        guest.Tell(Seal(new() { ["unsubscribed"] = channel }));
    }

    void Say(ChatGuest guest, string channel, string message)
    {
        if (Row.Parse(message).Rows("chatSend").LastOrDefault() is not { } said) return;
        string text = said.Text("chat_text").Replace("\n", "");
        if (text.Length > ChatRule.Longest || !ChatRule.Allows(text, server.World.r_ng_word_chat_list)) return;
        if (KeyOf(guest, channel) is not { } key)
        {
            Leave(guest, channel);
            return;
        }
        if ((guest.Speaker ?? server.Look(data => guest.Speaker = Speaker.Find(data, server.World, guest.Player))) is not { } speaker)
        {
            guest.Leave();
            return;
        }
        int number = ChatChannel.NumberOf(channel);
        var now = server.Now;
        if (number != ChatRule.Guild && speaker.Silent > now)
        {
            guest.Tell(Seal(new() { ["p_info"] = new[] { server.Look(data => data.Find("p_info", guest.Player)) } }));
            return;
        }
        Spread(key, speaker.Says(guest.Player, text, number, now), number == ChatRule.Guild ? MembersWith(guest.Player) : null);
    }

    /// <param name="only">Who may hear it; none for all who listen.</param>
    void Spread(string key, string message, HashSet<int>? only)
    {
        lock (rooms)
        {
            if (!rooms.TryGetValue(key, out var room)) return;
            room.Add(message);
            // Nearly always all know the channel under the same name.
            foreach (var listeners in room.Listeners.GroupBy(l => l.Value, l => l.Key))
            {
                byte[] news = Seal(Message(listeners.Key, [message]));
                foreach (var listener in listeners)
                    if (only?.Contains(listener.Player) != false) listener.Tell(news);
            }
        }
    }

    /// <summary>What a channel is to this player: the guild's is that of his own guild, however he calls it. None when he may not be there.</summary>
    string? KeyOf(ChatGuest guest, string channel) => ChatChannel.NumberOf(channel) switch
    {
        0 => null,
        ChatRule.Guild => server.Look(data => GuildOf(data, guest.Player)) is { } guild ? $"guild {guild}" : null,
        _ => channel,
    };

    HashSet<int> MembersWith(int player) => server.Look(data => GuildOf(data, player) is { } guild
        ? data.Rows("p_guild_member", ("guild_uid", guild)).Select(member => member.Int("player_uid")).ToHashSet() : []);

    static int? GuildOf(Database data, int player) => data.Rows("p_guild_member", ("player_uid", player)).FirstOrDefault()?.Int("guild_uid");

    static Fields Message(string channel, IEnumerable<string> texts) =>
        new() { ["channel"] = channel, ["messages"] = texts.Select(text => new Fields { ["text"] = text }) };

    byte[] Seal(Fields message) => SealedLine.Seal(packet, message);

    /// <summary>Writes down what was said last, for the next start.</summary>
    public void Keep(string file)
    {
        lock (rooms)
        {
            var channels = rooms.Where(room => room.Value.Said.Length > 0).Select(room => Message(room.Key, room.Value.Said));
            File.WriteAllText(file + ".next", Json.Text(new Fields { ["channels"] = channels }));
        }
        File.Move(file + ".next", file, overwrite: true);
    }

    /// <summary>Reads it again. Talk that can't be read is no reason not to play.</summary>
    public void Remember(string file)
    {
        if (!File.Exists(file)) return;
        try
        {
            lock (rooms)
                foreach (var channel in Row.Parse(File.ReadAllText(file)).Rows("channels"))
                {
                    var room = rooms[channel.Text("channel")] = new();
                    foreach (var message in channel.Rows("messages")) room.Add(message.Text("text"));
                }
        }
        catch (Exception e) when (e is InvalidDataException or IOException or UnauthorizedAccessException) { server.Log($"what was said in the chat can't be read: {e.Message}"); }
    }

    /// <summary>Sends everybody away.</summary>
    public void Dispose()
    {
        isClosed = true;
        foreach (var guest in guests.Values) guest.Leave();
    }
}
