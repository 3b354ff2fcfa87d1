using System.Collections;
using System.Globalization;
using System.Text;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Game;

/// <summary>
/// The reference data's file on the device: one sealed document in a small database. It is downloaded when the server has another
/// version, and changes place with the old one only when it can be read. As it comes from outside it is read within
/// bounds: a database can hold views that never end.
/// </summary>
public sealed class LocalDataManager : Manager<LocalDataManager>
{
    public const string DB_NAME = "TR_LocalDB.sqlite";
    const int Whole = 20_000;
    const int MostUnusable = 4;
    const double FirstPause = 0.5, LongestPause = 5;

    /// <summary>Steps of SQLite's machine; a row takes a few dozen.</summary>
    const int LongestRead = 1000;

    string path = "";
    string? passing;
    Task<ReferenceData>? ahead;
    int version;

    protected override string NodeName => "LocalDB";
    protected override bool Lasts => false;

    protected override void OnCreated()
    {
        string folder = Host.Options.Profile ?? (passing = Directory.CreateTempSubdirectory().FullName);
        path = Path.Combine(folder, DB_NAME);
    }

    protected override void OnDestroyed()
    {
        if (passing != null) Directory.Delete(passing, recursive: true);
    }

    /// <summary>Begins to read the file beside the game, before the server has said whether it has another version: it seldom has.</summary>
    public void ReadAhead()
    {
        Packet packet = Define.Ins.Packet;
        if (Data.r_account_level_list.Count == 0 && File.Exists(path)) Host.Awaited = ahead = Task.Run(() => Read(path, packet));
    }

    /// <summary>
    /// Ends when a whole file of that version is on the device, or when the server has only bad ones. It tells the player when that takes
    /// more than one try.
    /// </summary>
    public IEnumerator InstallDB(int currentReleaseVer)
    {
        version = currentReleaseVer;
        while (ahead is { IsCompleted: false }) yield return null;
        if (IsCurrent(path)) yield break;
        ahead = null;
        Node? message = null;
        for (int tries = 0, unusable = 0; ; tries++)
        {
            WebRequest file = Host.Web.Get(Define.Ins.cdnPath.TrimEnd('/') + "/DownloadContentsTavinRise/" + DB_NAME);
            yield return file;
            if (file.Error == null && (Install(file.Reply) || ++unusable == MostUnusable)) break;
            if (tries == 0) Host.Log.Info($"{DB_NAME} is asked for until a whole one of version {version} comes");
            if (message is null or { IsDestroyed: true }) message = PopupManager.Ins.PopupCommonMsg(Message.GetMessage("UI_CONNECTION_LOST"));
            yield return Wait.RealSeconds(Math.Min(FirstPause * Math.Pow(2, tries), LongestPause));
        }
        if (message is { IsDestroyed: false }) message.Destroy();
    }

    /// <summary>
    /// Reads the file into the tables, unless they are filled already. A file that can't be read is downloaded once more; the tables stay
    /// empty when that one is no better.
    /// </summary>
    public IEnumerator LoadRefInitData()
    {
        if (Data.r_account_level_list.Count > 0) yield break;
        if (IsCurrent(path) && Load()) yield break;
        try { File.Delete(path); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { yield break; }
        yield return InstallDB(version);
        if (IsCurrent(path)) Load();
    }

    bool Install(byte[] content)
    {
        string next = path + ".next";
        try
        {
            File.WriteAllBytes(next, content);
            if (!IsCurrent(next)) return false;
            File.Move(next, path, overwrite: true);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Host.Log.Error(DB_NAME, e);
            return false;
        }
    }

    bool IsCurrent(string file)
    {
        if (!File.Exists(file) || new FileInfo(file).Length < Whole) return false;
        try { return int.Parse(First(file, "SELECT sqlite_ver FROM lx_sqlite_ver")[0], CultureInfo.InvariantCulture) == version; }
        catch (Exception) { return false; } // whatever it is, a new one takes its place
    }

    bool Load()
    {
        try
        {
            Data.Load(ahead?.GetAwaiter().GetResult() ?? Read(path, Define.Ins.Packet));
            return true;
        }
        catch (Exception e)
        {
            Host.Log.Error($"{DB_NAME} can't be read", e);
            return false;
        }
        finally { Host.Awaited = ahead = null; }
    }

    static ReferenceData Read(string file, Packet packet)
    {
        string[] row = First(file, "SELECT ts_data, ref_data FROM r_data");
        int[] time = [.. packet.Open(row[0]).Split('|').Select(part => int.Parse(part, CultureInfo.InvariantCulture))];
        return ReferenceData.Read(Row.Parse(packet.Open(row[1], new DateTime(1, 1, 1, time[0], time[1], time[2]))));
    }

    /// <summary>The first row's columns as text.</summary>
    static string[] First(string file, string query)
    {
        using var database = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file, Mode = SqliteOpenMode.ReadOnly, Pooling = false }.ToString());
        database.Open();
        raw.sqlite3_limit(database.Handle, raw.SQLITE_LIMIT_LENGTH, Packet.Longest);
        raw.sqlite3_limit(database.Handle, raw.SQLITE_LIMIT_FUNCTION_ARG, 0); // the file needs no functions
        raw.sqlite3_progress_handler(database.Handle, LongestRead, static _ => 1, null);
        using SqliteCommand command = database.CreateCommand();
        command.CommandText = query;
        using SqliteDataReader reader = command.ExecuteReader();
        if (!reader.Read()) throw new InvalidDataException("no row");
        return [.. Enumerable.Range(0, reader.FieldCount).Select(i => reader.GetValue(i) is byte[] bytes ? Encoding.UTF8.GetString(bytes) : reader.GetString(i))];
    }
}
