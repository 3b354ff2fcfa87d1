using Microsoft.Data.Sqlite;
using Model;

namespace Server;

/// <summary>What goes back over the wire: an HTTP status and, at 200, a sealed text.</summary>
public readonly record struct Answer(int Status, string Body = "")
{
    /// <summary>Nothing has changed, because the disk takes nothing. Asked again later, the same request may succeed.</summary>
    public const int CannotSave = 507;
}

/// <summary>
/// The game server without a socket: takes sealed requests, one at a time, and answers when what they changed is on the disk.
/// </summary>
/// <param name="clock">Gives the time by which players live: the day changes by it.</param>
sealed class GameServer(PacketKeys keys, Reference world, Database data, Func<DateTime> clock, Action<string> log) : IDisposable
{
    /// <summary>Longest request, as sent and as opened. The largest honest one has a tenth of it.</summary>
    public const int Longest = 256 * 1024;

    readonly Packet packet = new(keys);
    readonly Lock turn = new();
    volatile bool cannotSave;

    /// <summary>While set, nobody gets in and everybody is sent out.</summary>
    public bool Maintenance { get; set; }

    /// <summary>In tests an unknown path or an exception in an action goes to the caller, not to the log.</summary>
    public bool Strict { get; init; }

    /// <summary>Decides what is drawn.</summary>
    public required Random Random { get; init; }

    /// <summary>The number by which clients know whether their copy of the reference data is the current one.</summary>
    public int DataVersion { get; init; } = 1;

    /// <summary>Where this server can be reached, for the links that it sends.</summary>
    public string Address { get; internal set; } = "http://localhost/";

    internal Reference World => world;

    internal Database Data => data;

    internal Passwords Passwords { get; } = new();

    internal DateTime Now => clock();

    internal void Log(string line) => log(line);

    /// <summary>Answers a request.</summary>
    /// <param name="path">Such as <c>api/User/UseCouponEX</c>.</param>
    /// <param name="sender">The address that it came from. What one address has proved holds for that address alone.</param>
    public Answer Handle(string path, ReadOnlyMemory<byte> body, string sender)
    {
        try
        {
            if (body.Length > Longest) return new Answer(413);
            var (keys, sendTime) = packet.OpenEnvelope(body, Longest);
            if (!Actions.All.TryGetValue(path, out var action)) action = Unknown(path);
            return new Answer(200, $"\"{packet.Seal(Run(path, action, keys, sender), sendTime)}\"");
        }
        catch (InvalidDataException e)
        {
            log($"{path}: unreadable request: {e.Message}");
            return new Answer(400);
        }
        catch (SqliteException e) when (Database.IsFromDisk(e))
        {
            if (!cannotSave) log($"{path}: nothing can be saved: {e.Message}");
            cannotSave = true;
            return new Answer(Answer.CannotSave);
        }
        catch (Exception e) when (!Strict)
        {
            log($"{path}: {e}");
            return new Answer(500);
        }
    }

    ServerAction Unknown(string path)
    {
        if (Strict) throw new InvalidOperationException($"no action has the path {path}");
        log($"{path}: no such action");
        return new ServerAction((_, _) => Reply.Refused());
    }

    /// <summary>The action's reply, opened. Its changes are on the disk, or undone.</summary>
    byte[] Run(string path, ServerAction action, Row keys, string sender)
    {
        lock (turn)
        {
            data.Begin();
            try
            {
                var session = new Session(this, data, sender);
                var reply = Ask(path, action, session, keys);
                if (!reply.Accepted)
                {
                    data.Rollback();
                    data.Begin();
                }
                byte[] answer = reply.Document ?? Json.Bytes(action.Answer(session, reply)).ToArray();
                data.Commit();
                if (session.Changed.Count > 0) cannotSave = false;
                return answer;
            }
            catch
            {
                data.Rollback();
                throw;
            }
        }
    }

    Reply Ask(string path, ServerAction action, Session session, Row keys)
    {
        try
        {
            if (keys.Has("player_uid") && !session.Resume(keys.Int("player_uid"))) return Reply.Refused();
            return action.Run(session, keys);
        }
        catch (InvalidDataException e)
        {
            log($"{path}: refused: {e.Message}");
            return Reply.Refused();
        }
    }

    public void Dispose()
    {
        lock (turn) data.Dispose();
    }
}
