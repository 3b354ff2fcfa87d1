using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Server;

/// <summary>The players' data on the disk: the database, and a copy of it from each of the last three days on which somebody played.</summary>
sealed class Vault(string folder, Action<string> log)
{
    const int Kept = 3;

    /// <summary>Bytes with which the game can go on saving for hours after the disk has filled up.</summary>
    const long Reserved = 8 << 20;

    const string Before = "copy-", After = ".db", DateForm = "yyyy-MM-dd";

    /// <summary>Whether the database was found damaged.</summary>
    public bool WasDamaged { get; private set; }

    /// <summary>The day of the copy that took its place; none when there was no need or no sound copy.</summary>
    public string? CopyOf { get; private set; }

    readonly string file = Path.Combine(folder, "players.db");

    readonly string reserve = Path.Combine(folder, "reserve");

    string Next => file + ".next";

    /// <summary>Bytes that are free on the disk. Windows doesn't tell them of a folder in the network: there it has room until a write fails.</summary>
    long Room
    {
        get
        {
            try { return new DriveInfo(Path.GetFullPath(folder)).AvailableFreeSpace; }
            catch (ArgumentException) { return long.MaxValue; }
        }
    }

    /// <summary>Holds a little of the disk for the day on which it is full.</summary>
    public void Reserve()
    {
        try
        {
            // Where little is left, even a vain try would stand in the way of whoever saves meanwhile.
            if (File.Exists(reserve) || Room < 2 * Reserved) return;
            using var room = new FileStream(reserve, new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write, PreallocationSize = Reserved });
            room.SetLength(Reserved); // Windows takes back what lies beyond a file's end when it is closed
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { } // that day has come
    }

    /// <summary>Gives the reserve up. False when there is none.</summary>
    public bool MakeRoom()
    {
        if (!File.Exists(reserve)) return false;
        File.Delete(reserve);
        log("The disk is full. Progress is saved in the last room that was kept for it.");
        return true;
    }

    /// <summary>
    /// Opens the database. Only when it is damaged does the newest sound copy take its place, and the damaged one is set aside. One that
    /// can't be opened for another reason stays as it is, and the reason is thrown.
    /// </summary>
    public Database Open()
    {
        try { return OpenOrReplace(); }
        catch (SqliteException e) when (Database.IsFull(e) && MakeRoom()) { return OpenOrReplace(); }
    }

    Database OpenOrReplace()
    {
        // An empty file is what some file systems leave after a power cut.
        bool isThere = File.Exists(file) && new FileInfo(file).Length > 0;
        if (isThere && OpenIfSound(file) is { } sound) return sound;
        // Who puts a copy in place by hand may leave the old log beside it: without that the file is sound.
        bool isReady = isThere && Prepare(file, File.GetLastWriteTime(file)) || CopiesByAge().Any(copy => Prepare(copy, DayOf(copy)));
        if (isThere)
        {
            WasDamaged = true;
            log("The players' data is damaged. It was set aside as players.db.damaged.");
        }
        SetAside();
        if (isReady)
        {
            File.Move(Next, file);
            log($"The game goes on from the state of {CopyOf}. What came after it is lost.");
        }
        return new Database(file);
    }

    /// <summary>Makes the day's copy while the game goes on, unless it is there. False while there is nobody whose progress it could keep.</summary>
    public bool Copy(DateTime today)
    {
        if (CopiesByAge() is [var newest, ..] && DayOf(newest) > today) TakeBack(today);
        string copy = CopyFrom(today);
        if (File.Exists(copy)) return true;
        // The last room of a disk is for what players earn.
        if (Room < new FileInfo(file).Length + Reserved) throw new IOException("the disk is nearly full");
        Delete(copy + ".next");
        try
        {
            using (var source = new Database(file))
            {
                if (source.Rows("p_account").Count == 0) return false;
                using var target = new Database(copy + ".next");
                source.CopyTo(target);
                if (!target.IsSound()) throw new IOException("the copy is damaged");
            }
            File.Move(copy + ".next", copy);
        }
        finally { Delete(copy + ".next"); } // half a copy would only fill the disk
        foreach (string old in CopiesByAge().Skip(Kept)) File.Delete(old);
        return true;
    }

    // The clock was ahead. The copies from there are older than today's, and still in the right order: they get the last days before today.
    void TakeBack(DateTime today)
    {
        var moves = new Stack<(string Copy, DateTime Day)>();
        foreach (string copy in CopiesByAge())
        {
            today = today.AddDays(-1);
            if (DayOf(copy) < today) today = DayOf(copy);
            moves.Push((copy, today));
        }
        foreach (var (copy, day) in moves) File.Move(copy, CopyFrom(day), overwrite: true);
    }

    /// <summary>Makes a copy ready to take the database's place, if it is sound.</summary>
    bool Prepare(string copy, DateTime day)
    {
        Delete(Next);
        try { File.Copy(copy, Next); }
        catch
        {
            Delete(Next);
            throw;
        }
        if (OpenIfSound(Next) is not { } sound) return false;
        sound.Dispose();
        CopyOf = day.ToString(DateForm, CultureInfo.InvariantCulture);
        return true;
    }

    // The log first: a database that is alone is still a database, a log beside another one ruins it.
    void SetAside()
    {
        foreach (string part in new[] { "-wal", "-shm", "" })
            if (File.Exists(file + part)) File.Move(file + part, file + ".damaged" + part, overwrite: true);
    }

    static void Delete(string file)
    {
        foreach (string part in new[] { "-wal", "-shm", "" }) File.Delete(file + part);
    }

    string CopyFrom(DateTime day) => Path.Combine(folder, Before + day.ToString(DateForm, CultureInfo.InvariantCulture) + After);

    static DateTime DayOf(string copy) => DateTime.ParseExact(Path.GetFileName(copy)[Before.Length..^After.Length], DateForm, CultureInfo.InvariantCulture);

    /// <summary>The newest first.</summary>
    List<string> CopiesByAge() => [.. Directory.GetFiles(folder, $"{Before}????-??-??{After}").OrderDescending(StringComparer.Ordinal)];

    /// <summary>None when its content is damaged; every other failure is thrown.</summary>
    static Database? OpenIfSound(string path)
    {
        Database? opened = null;
        try
        {
            opened = new Database(path);
            if (opened.IsSound()) return opened;
        }
        catch (SqliteException e) when (Database.IsDamage(e)) { }
        catch
        {
            opened?.Dispose();
            throw;
        }
        opened?.Dispose();
        return null;
    }
}
