using System.Security.Cryptography;
using Microsoft.Data.Sqlite;
using Model;

namespace Server;

/// <summary>
/// The game server as people run it: with the files of a profile folder and a socket. The game carries one inside;
/// <c>./serve</c> starts it alone.
/// </summary>
public sealed partial class HomeServer : IDisposable
{
    /// <summary>After a copy that couldn't be made.</summary>
    static readonly TimeSpan CopyPause = TimeSpan.FromMinutes(10);

    readonly IDisposable mine;
    readonly Vault vault;
    readonly GameServer server;
    readonly Func<DateTime> clock;
    readonly Action<string> log;
    readonly string folder;
    DateTime copied, copyAgain;

    /// <param name="profile">
    /// The folder that keeps everything; one server at a time. <see cref="ProfileInUseException"/> when another has it,
    /// <see cref="ProfileClosedException"/> when it can't be read or written now. Nothing has changed then.
    /// </param>
    /// <param name="content">The folder with the world's tables, made by the content build.</param>
    /// <param name="clock">The time by which players live.</param>
    /// <param name="developer">It takes series of values from the developers' tool.</param>
    /// <param name="trustsGames">Its only player is the one in whose game it runs.</param>
    /// <param name="claim">What <see cref="Claim"/> gave, for a server that takes its time to start.</param>
    public HomeServer(string profile, string content, Func<DateTime> clock, Action<string> log, IDisposable? claim = null, bool developer = false, bool trustsGames = false)
    {
        this.clock = clock;
        this.log = log = Tolerant(log);
        folder = FolderOf(profile);
        mine = claim ?? Claim(profile);
        var loading = Task.Run(() => Reference.Load(content));
        Database? data = null;
        try
        {
            Secrets = Secrets.Load(profile);
            vault = new Vault(folder, log);
            data = vault.Open();
            data.MakeTables();
            if (vault.CopyOf != null) SendToLogin(data);
            var world = loading.GetAwaiter().GetResult();
            OlderData.Renew(data, world);
            server = new GameServer(Secrets.Keys, world, data, clock, log)
            {
                Random = new(RandomNumberGenerator.GetInt32(int.MaxValue)),
                Developer = developer,
                TrustsGames = trustsGames,
                MakeRoom = vault.MakeRoom,
                DataVersion = DataFile.Update(Path.Combine(folder, DataFile.Name), world.Document, Secrets.Keys),
            };
            server.Chat.Remember(ChatFile);
            vault.Reserve();
        }
        catch (Exception e)
        {
            data?.Dispose();
            mine.Dispose();
            bool isFromDisk = e is SqliteException disk ? Database.IsFromDisk(disk) : e is IOException or UnauthorizedAccessException && !loading.IsFaulted;
            if (isFromDisk) throw new ProfileClosedException(folder, e);
            throw;
        }
    }

    /// <summary>What the game needs to speak with this server.</summary>
    public Secrets Secrets { get; }

    /// <summary>Whether the players' data was found damaged at this start. The players must know.</summary>
    public bool WasDamaged => vault.WasDamaged;

    /// <summary>The day of the copy that took its place, such as 2026-05-18; none when there was none, and everybody begins anew.</summary>
    public string? CopyOf => vault.CopyOf;

    /// <summary>Where it can be reached. Known once it listens, unless it is told before.</summary>
    public string Address
    {
        get => server.Address;
        init => server.Address = value;
    }

    internal GameServer Server => server;

    /// <summary>The making of the day's copy, which goes on beside the game.</summary>
    internal Task Copying { get; private set; } = Task.CompletedTask;

    // A log lies on a disk too. Whatever is wrong there is no reason to leave a request without an answer.
    static Action<string> Tolerant(Action<string> log) => line =>
    {
        try { log(line); }
        catch (Exception) { }
    };

    /// <summary>Answers a request, whichever way it came.</summary>
    /// <param name="sender">What stands in the header <see cref="Sender.Header"/>; empty when there is none.</param>
    /// <param name="address">By which address it came, if that may be another than <see cref="Address"/>.</param>
    public Answer Handle(string path, ReadOnlyMemory<byte> body, string sender, string? address = null)
    {
        CopyOnceADay();
        return server.Handle(path, body, sender, address);
    }

    void CopyOnceADay()
    {
        lock (vault)
        {
            var now = clock();
            if (!Copying.IsCompleted || now.Date == copied && now < copyAgain) return;
            (copied, copyAgain) = (now.Date, DateTime.MaxValue);
            Copying = Task.Run(() => Copy(now));
        }
    }

    void Copy(DateTime now)
    {
        try
        {
            vault.Reserve();
            if (vault.Copy(now.Date)) return;
        }
        catch (Exception e) { log($"no copy of the players' data now: {e.Message}"); }
        copyAgain = now + CopyPause;
    }

    /// <summary>
    /// Keeps a profile for one server until it is let go; <see cref="ProfileInUseException"/> when another has it,
    /// <see cref="ProfileClosedException"/> when nothing can be written there.
    /// </summary>
    public static IDisposable Claim(string profile)
    {
        string folder = FolderOf(profile);
        try
        {
            Directory.CreateDirectory(folder);
            return FileClaim.Take(Path.Combine(folder, "in-use")) ?? throw new ProfileInUseException();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { throw new ProfileClosedException(folder, e); }
    }

    // A friend's game that is still open knows of more than the copy does. Its next question leads it back to the login, where it hears what there is.
    static void SendToLogin(Database data)
    {
        data.Begin();
        foreach (var player in data.Rows("s_player"))
        {
            player["token"] = "";
            data.Save(player);
        }
        data.Commit();
    }

    string ChatFile => Path.Combine(folder, "chat.json");

    static string FolderOf(string profile) => Path.Combine(profile, "server");

    public void Dispose()
    {
        server.Chat.Dispose();
        try { server.Chat.Keep(ChatFile); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { log($"what was said in the chat isn't kept: {e.Message}"); }
        web?.StopAsync().GetAwaiter().GetResult();
        ((IDisposable?)web)?.Dispose();
        Copying.GetAwaiter().GetResult();
        server.Dispose();
        mine.Dispose();
    }
}

/// <summary>Another game, or a server started alone, already uses the profile folder.</summary>
public sealed class ProfileInUseException() : Exception("A game or a server is already running with this profile. Close it first.");

/// <summary>The players' data can't be opened or written now: the disk is full or protected, or another program holds a file.</summary>
public sealed class ProfileClosedException(string folder, Exception reason)
    : IOException($"Progress can't be saved in {folder}: {reason.Message.TrimEnd('.')}. Nothing there has changed.", reason);
