using System.Security.Cryptography;

namespace Model;

/// <summary>
/// What a profile keeps to itself: the packet keys, the device's id and the accounts that can sign in. Game and server read the same file;
/// whoever comes first makes it.
/// </summary>
public sealed class Secrets
{
    const string Name = "secrets.json", Letters = "abcdefghijklmnopqrstuvwxyz0123456789";
    const int DeviceIdLength = 32;

    readonly string path;

    Secrets(string path, PacketKeys keys, string deviceId, IEnumerable<string> accounts)
    {
        this.path = path;
        Keys = keys;
        DeviceId = deviceId;
        Accounts = [.. accounts];
    }

    public PacketKeys Keys { get; }

    /// <summary>32 letters and digits by which accounts know this device.</summary>
    public string DeviceId { get; }

    /// <summary>The ids of the accounts that the sign-in offers. Call <see cref="Save"/> after a change.</summary>
    public List<string> Accounts { get; }

    public static Secrets Load(string profile)
    {
        string path = Path.Combine(profile, Name);
        if (Read(path, path) is { } known) return known;
        Directory.CreateDirectory(profile);
        using IDisposable turn = Turn(path);
        if (Read(path, path) is { } there) return there;
        if (File.Exists(path)) File.Move(path, path + ".damaged", overwrite: true);
        if (Read(path, path + ".last") is { } last)
        {
            last.Write();
            return last;
        }
        new Secrets(path, PacketKeys.Create(), RandomNumberGenerator.GetString(Letters, DeviceIdLength), []).Write();
        return Read(path, path) ?? throw new IOException($"{path} can't be read");
    }

    /// <summary>Writes the file so that a power cut leaves the old one or the new one.</summary>
    public void Save()
    {
        using IDisposable turn = Turn(path);
        File.Copy(path, path + ".last", overwrite: true);
        Write();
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
            return new(path, PacketKeys.Parse(row.Text("keys")), row.Text("device_id"), row.Rows("accounts").Select(a => a.Text("id")));
        }
        catch (InvalidDataException)
        {
            return null;
        }
    }

    void Write()
    {
        string next = path + ".next";
        using (var file = new FileStream(next, FileMode.Create, FileAccess.Write))
        {
            file.Write(Json.Bytes(new Fields
            {
                ["keys"] = Keys.ToJson(),
                ["device_id"] = DeviceId,
                ["accounts"] = Accounts.Select(id => new Fields { ["id"] = id }),
            }));
            file.Flush(flushToDisk: true);
        }
        File.Move(next, path, overwrite: true);
    }
}
