using System.Security.Cryptography;

namespace Model;

/// <summary>An account that this profile can sign in with, and the secret that opens it on any device.</summary>
public sealed record KnownAccount(string Id, string Secret)
{
    const string Letters = "abcdefghijkmnpqrstuvwxyz23456789";
    const int IdLength = 12, SecretLength = 32;

    public static KnownAccount Create() =>
        new("tavin-" + RandomNumberGenerator.GetString(Letters, IdLength), RandomNumberGenerator.GetString(Letters, SecretLength));
}

/// <summary>
/// What a profile keeps to itself: the packet keys, the device's id and the accounts that can sign in. Game and server read the same file;
/// whoever comes first makes it.
/// </summary>
public sealed class Secrets
{
    const string Name = "secrets.json", Copy = ".last", Letters = "abcdefghijklmnopqrstuvwxyz0123456789";
    const int DeviceIdLength = 32;

    readonly string path;

    Secrets(string path, PacketKeys keys, string deviceId, IEnumerable<KnownAccount> accounts)
    {
        this.path = path;
        Keys = keys;
        DeviceId = deviceId;
        Accounts = [.. accounts];
    }

    public PacketKeys Keys { get; }

    /// <summary>32 letters and digits by which accounts know this device.</summary>
    public string DeviceId { get; }

    /// <summary>The accounts that the sign-in offers. Call <see cref="Save"/> after a change.</summary>
    public List<KnownAccount> Accounts { get; }

    /// <summary>The device's password for guests. Accounts from before they had a secret of their own open to it too.</summary>
    public static string DevicePassword(string deviceId) => deviceId.Substring(1, 10);

    /// <summary>Whether a game or a server has made them already.</summary>
    public static bool Exist(string profile) => File.Exists(Path.Combine(profile, Name));

    public static Secrets Load(string profile)
    {
        string path = Path.Combine(profile, Name);
        Protect(path);
        Protect(path + Copy);
        if (Read(path, path) is { } known)
        {
            if (!IsCopied(path)) Try(() =>
            {
                using IDisposable turn = Turn(path);
                Read(path, path)?.Write(path + Copy);
            });
            return known;
        }
        Directory.CreateDirectory(profile);
        using IDisposable turn = Turn(path);
        if (Read(path, path) is { } there) return there;
        (Read(path, path + Copy) ?? new(path, PacketKeys.Create(), RandomNumberGenerator.GetString(Letters, DeviceIdLength), [])).WriteBoth();
        return Read(path, path) ?? throw new IOException($"{path} can't be read");
    }

    /// <summary>Writes the file so that a power cut leaves the old one or the new one, and a copy that holds the same: an account is known here alone.</summary>
    public void Save()
    {
        using IDisposable turn = Turn(path);
        WriteBoth();
    }

    static bool IsCopied(string path) => File.Exists(path + Copy) && File.ReadAllBytes(path).AsSpan().SequenceEqual(File.ReadAllBytes(path + Copy));

    void WriteBoth()
    {
        Write(path);
        Try(() => Write(path + Copy));
    }

    // The copy is one more chance. A full disk that takes none costs nothing yet.
    static void Try(Action copy)
    {
        try { copy(); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { }
    }

    // Game and server come side by side: who finds the file missing or damaged must be alone while mending that.
    static IDisposable Turn(string path)
    {
        for (int tries = 0; tries < 1000; tries++)
        {
            if (FileClaim.Take(path + ".lock") is { } turn) return turn;
            Thread.Sleep(10);
        }
        throw new IOException($"{path} is held by another program");
    }

    static Secrets? Read(string path, string file)
    {
        if (!File.Exists(file)) return null;
        try
        {
            var row = Row.Parse(File.ReadAllText(file));
            string device = row.Text("device_id");
            return new(path, PacketKeys.From(PacketKeys.Parse(row.Text("keys")).aesKey), device, row.Rows("accounts").Select(a => new KnownAccount(
                a.Text("id"), a.Has("secret") ? a.Text("secret") : DevicePassword(device))));
        }
        catch (InvalidDataException)
        {
            return null;
        }
    }

    void Write(string to)
    {
        string next = path + ".next";
        using (var file = new FileStream(next, FileMode.Create, FileAccess.Write))
        {
            Protect(next);
            file.Write(Json.Bytes(new Fields
            {
                ["keys"] = Keys.ToJson(),
                ["device_id"] = DeviceId,
                ["accounts"] = Accounts.Select(a => new Fields { ["id"] = a.Id, ["secret"] = a.Secret }),
            }));
            file.Flush(flushToDisk: true);
        }
        if (File.Exists(to) && !KnowsAllOf(Read(path, to))) SetAside(to);
        File.Move(next, to, overwrite: true);
    }

    bool KnowsAllOf(Secrets? other) => other != null && (other.Keys.aesKey, other.DeviceId) == (Keys.aesKey, DeviceId) && other.Accounts.All(Accounts.Contains);

    // Of two files that differ nobody can tell which has the wrong letter, and even a damaged one may hold all that opens an account.
    void SetAside(string file) => File.Move(file, Enumerable.Range(1, int.MaxValue).Select(number => $"{path}.old{number}").First(name => !File.Exists(name)));

    // On Windows the folder of a profile is its user's alone anyway.
    static void Protect(string file)
    {
        const UnixFileMode Mine = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        if (!OperatingSystem.IsWindows() && File.Exists(file) && File.GetUnixFileMode(file) != Mine) File.SetUnixFileMode(file, Mine);
    }
}
