using Microsoft.Data.Sqlite;
using Model;

namespace Server;

/// <summary>What goes back over the wire: an HTTP status and, at 200, a sealed text.</summary>
public readonly record struct Answer(int Status, string Body = "");

/// <summary>
/// The game server without a socket: takes sealed requests, one at a time, and answers when what they changed is on the disk.
/// </summary>
/// <param name="clock">Gives the time by which players live: the day changes by it.</param>
sealed class GameServer(PacketKeys keys, Reference world, Database data, Func<DateTime> clock, Action<string> log) : IDisposable
{
    /// <summary>Longest request, as sent and as opened. The largest honest one has a tenth of it.</summary>
    public const int Longest = 256 * 1024;

    /// <summary>The same for a server that takes whole series of values from developers.</summary>
    public const int LongestUpload = 16 * 1024 * 1024;

    readonly Packet packet = new(keys);
    readonly Lock turn = new();
    readonly Complaints complaints = new(log, clock);
    volatile bool cannotSave;

    /// <summary>While set, nobody gets in and everybody is sent out.</summary>
    public bool Maintenance { get; set; }

    /// <summary>Takes the series that the developers' tool works out.</summary>
    public bool Developer { get; init; }

    /// <summary>What a game says that it has earned counts, however much. So it is when its player is the only one.</summary>
    public bool TrustsGames { get; init; }

    /// <summary>Hears what is reported as earned: its kind, the seconds that it takes at the fastest, and those that count from before the last report.</summary>
    public Action<int, double, long>? Earned { get; set; }

    /// <summary>The same for what doesn't grow with time: its kind, and which part it is of the most that there can be.</summary>
    public Action<int, double>? Achieved { get; set; }

    /// <summary>The same for luck: from where something was drawn, and how far ahead the player is then, as a part of the most that counts.</summary>
    public Action<string, double>? Drawn { get; set; }

    /// <summary>In tests an unknown path or an exception in an action goes to the caller, not to the log.</summary>
    public bool Strict { get; init; }

    /// <summary>Makes room on a full disk, if it can.</summary>
    public Func<bool> MakeRoom { get; init; } = static () => false;

    /// <summary>Decides what is drawn.</summary>
    public required Random Random { get; init; }

    /// <summary>The number by which clients know whether their copy of the reference data is the current one.</summary>
    public int DataVersion { get; init; } = 1;

    /// <summary>Where this server can be reached from its own network.</summary>
    public string Address { get; internal set; } = "http://localhost/";

    internal Reference World => world;

    internal Database Data => data;

    internal DateTime Now => clock();

    internal void Log(string line) => log(line);

    /// <inheritdoc cref="Complaints.Write"/>
    internal void Complain(string kind, string line) => complaints.Write(kind, line);

    /// <summary>What players say to each other.</summary>
    internal ChatHall Chat => LazyInitializer.EnsureInitialized(ref chat, () => new(this, packet));
    ChatHall? chat;

    /// <summary>Reads something between two requests.</summary>
    internal T Look<T>(Func<Database, T> read)
    {
        lock (turn) return read(data);
    }

    /// <summary>Answers a request.</summary>
    /// <param name="path">Such as <c>api/User/UseCouponEX</c>.</param>
    /// <param name="sender">The text of the header <see cref="Sender.Header"/>; empty when there was none.</param>
    /// <param name="address">Where the game has found this server, if that may be elsewhere than at <see cref="Address"/>.</param>
    public Answer Handle(string path, ReadOnlyMemory<byte> body, string sender, string? address = null)
    {
        try
        {
            bool isUpload = Actions.Uploads.TryGetValue(path, out var action) && Developer;
            int longest = isUpload ? LongestUpload : Longest;
            if (body.Length > longest) return new Answer(413);
            var (keys, sendTime) = packet.OpenEnvelope(body, longest);
            if (!isUpload && !Actions.All.TryGetValue(path, out action)) action = Unknown(path);
            return new Answer(200, $"\"{packet.Seal(Run(new(path, action!, keys, body, Sender.Parse(sender), address ?? Address)), sendTime)}\"");
        }
        catch (InvalidDataException e)
        {
            Complain("unreadable", $"{path}: unreadable request: {e.Message}");
            return new Answer(400);
        }
        catch (SqliteException e) when (Database.IsFromDisk(e))
        {
            if (!cannotSave) log($"{Complaints.Plain(path)}: nothing can be saved: {e.Message}");
            cannotSave = true;
            return new Answer(Packet.CannotSave);
        }
        catch (Exception e) when (!Strict)
        {
            log($"{Complaints.Plain(path)}: {e}");
            return new Answer(500);
        }
    }

    ServerAction Unknown(string path)
    {
        if (Strict) throw new InvalidOperationException($"no action has the path {path}");
        Complain("unknown", $"{path}: no such action");
        return new ServerAction((_, _) => Reply.Refused());
    }

    byte[] Run(Request request)
    {
        var passwords = new Passwords();
        while (true)
        {
            try { return Run(request, passwords); }
            catch (MissingHashException missing) { passwords.Make(missing); }
            catch (SqliteException e) when (Database.IsFull(e) && MakeRoom()) { }
        }
    }

    /// <summary>The action's reply, opened. Its changes are on the disk, or undone.</summary>
    byte[] Run(Request request, Passwords passwords)
    {
        lock (turn)
        {
            data.Begin();
            try
            {
                var session = new Session(this, data, passwords) { Address = request.Address };
                byte[] answer = Play(request, session);
                data.Commit();
                if (session.Changed.Count > 0) cannotSave = false;
                if (session.Changed.Any(row => row.Table.Name is "p_account" or "p_info")) Chat.Forget(session.Uid);
                return answer;
            }
            catch
            {
                data.Rollback();
                throw;
            }
        }
    }

    byte[] Play(Request request, Session session)
    {
        var action = request.Action;
        if (request.Sender is { } sender) session.Recognise(sender, request.Path, request.Body.Span);
        long number = action.Open || session.Uid == 0 ? 0 : request.Sender!.Number, before = data.Changes;
        var known = number > 0 ? Answered.Find(session, number) : null;
        var reply = known ?? (action.Open || number > 0 ? Ask(request, session) : Reply.Refused());
        if (!reply.Accepted)
        {
            data.Rollback();
            data.Begin();
        }
        byte[] answer = reply.Document ?? Json.Bytes(action.Answer(session, reply)).ToArray();
        // What has changed nothing can as well be asked again. A refusal stands: it must not become a purchase when it comes again later.
        bool counts = known == null && number > 0 && session.Uid != 0 && (!reply.Accepted || data.Changes != before);
        if (counts) Answered.Keep(session, number, answer);
        return answer;
    }

    Reply Ask(Request request, Session session)
    {
        try
        {
            if (request.Keys.Has("since")) session.Hear(session.List(request.Keys, "since"));
            return request.Action.Run(session, request.Keys);
        }
        catch (InvalidDataException e)
        {
            string key = e.Message.Split(':')[0];
            Complain($"{request.Path} {key}", $"{request.Path}: refused: {e.Message}");
            return Reply.Refused();
        }
    }

    readonly record struct Request(string Path, ServerAction Action, Row Keys, ReadOnlyMemory<byte> Body, Sender? Sender, string Address);

    public void Dispose()
    {
        Chat.Dispose();
        lock (turn) data.Dispose();
    }
}
