using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Server;

/// <summary>The players' data on the disk: the database, and a copy of it from each of the last three days on which somebody played.</summary>
sealed class Vault(string folder, Action<string> log)
{
    const int Kept = 3;
    const string Copies = "copy-*.db", DateForm = "yyyy-MM-dd";

    /// <summary>Whether the database was found damaged.</summary>
    public bool WasDamaged { get; private set; }

    /// <summary>The day of the copy that took its place; none when there was no need or no sound copy.</summary>
    public string? CopyOf { get; private set; }

    readonly string file = Path.Combine(folder, "players.db");

    /// <summary>Opens the database. When it is damaged, the newest sound copy takes its place and the damaged one is set aside.</summary>
    public Database Open()
    {
        // An empty file is what some file systems leave after a power cut.
        if (File.Exists(file) && new FileInfo(file).Length > 0)
        {
            if (TryOpen(file) is { } sound) return sound;
            WasDamaged = true;
            log("The players' data is damaged. It was set aside as players.db.damaged.");
            foreach (string part in new[] { "-wal", "-shm", "" })
                if (File.Exists(file + part)) File.Move(file + part, file + ".damaged" + part, overwrite: true);
        }
        foreach (string copy in CopiesByAge())
        {
            if (TryOpen(copy) is not { } good) continue;
            good.Dispose();
            File.Copy(copy, file + ".next", overwrite: true);
            File.Move(file + ".next", file, overwrite: true);
            CopyOf = Path.GetFileNameWithoutExtension(copy)["copy-".Length..];
            log($"The game goes on from the copy of {CopyOf}. What came after it is lost.");
            break;
        }
        return new Database(file);
    }

    /// <summary>Makes the day's copy while the game goes on, unless it is there.</summary>
    public void Copy(DateTime today)
    {
        string copy = Path.Combine(folder, $"copy-{today.ToString(DateForm, CultureInfo.InvariantCulture)}.db");
        if (File.Exists(copy)) return;
        File.Delete(copy + ".next");
        using (var source = new Database(file))
        using (var target = new Database(copy + ".next"))
        {
            source.CopyTo(target);
            if (!target.IsSound()) throw new IOException("the copy is damaged");
        }
        File.Move(copy + ".next", copy);
        foreach (string old in CopiesByAge().Skip(Kept)) File.Delete(old);
    }

    List<string> CopiesByAge() => [.. Directory.GetFiles(folder, Copies).OrderDescending(StringComparer.Ordinal)];

    static Database? TryOpen(string path)
    {
        Database? opened = null;
        try
        {
            opened = new Database(path);
            if (opened.IsSound()) return opened;
        }
        catch (SqliteException)
        {
        }
        opened?.Dispose();
        return null;
    }
}
