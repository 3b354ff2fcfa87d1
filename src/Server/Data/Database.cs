using Microsoft.Data.Sqlite;
using Model;
using SQLitePCL;

namespace Server;

/// <summary>
/// The players' data: one SQLite file (or one in memory) behind one connection. Callers take turns and work between
/// <see cref="Begin"/> and <see cref="Commit"/>; what is committed has reached the disk.
/// </summary>
sealed class Database : IDisposable
{
    /// <summary>How long another program may hold the file before that counts as a failure. Shorter than any client's patience.</summary>
    const int LongestWait = 1;

    readonly SqliteConnection connection;
    readonly Dictionary<string, SqliteCommand> commands = [];

    /// <summary>Opens the file or makes it. One that can't be written is a <see cref="SqliteException"/> at once.</summary>
    public Database(string file)
    {
        connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false, DefaultTimeout = LongestWait }.ToString());
        try
        {
            connection.Open();
            MoveLogAtClose(false);
            Run("PRAGMA journal_mode=WAL; PRAGMA synchronous=FULL; PRAGMA fullfsync=ON");
            MoveLogAtClose(true);
            // SQLite opens a protected file for reading alone, and keeps to that when the protection has gone.
            if (raw.sqlite3_db_readonly(connection.Handle, "main") == 1) throw new SqliteException($"{file} is protected against writing", raw.SQLITE_READONLY);
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    /// <summary>Whether a failure means that a file's content is broken, whoever reads it.</summary>
    public static bool IsDamage(SqliteException e) => e.SqliteErrorCode is raw.SQLITE_CORRUPT or raw.SQLITE_NOTADB;

    /// <summary>Whether a failure comes from the disk and not from the work: it is full, protected, held by another program or damaged.</summary>
    public static bool IsFromDisk(SqliteException e) => IsDamage(e) || e.SqliteErrorCode is raw.SQLITE_FULL or raw.SQLITE_READONLY or raw.SQLITE_IOERR
        or raw.SQLITE_CANTOPEN or raw.SQLITE_PERM or raw.SQLITE_BUSY or raw.SQLITE_LOCKED;

    /// <summary>Whether it may be that the disk has no room left.</summary>
    public static bool IsFull(SqliteException e) => e.SqliteErrorCode is raw.SQLITE_FULL or raw.SQLITE_IOERR;

    public void Begin() => Run("BEGIN");

    public void Commit() => Run("COMMIT");

    /// <summary>Undoes everything since <see cref="Begin"/>. After some faults of the disk SQLite has done so already.</summary>
    public void Rollback()
    {
        if (raw.sqlite3_get_autocommit(connection.Handle) == 0) Run("ROLLBACK");
    }

    /// <summary>Counts every row that was added, changed or deleted.</summary>
    public long Changes => raw.sqlite3_total_changes(connection.Handle);

    /// <summary>The rows whose columns have these values, in the order of the table's keys.</summary>
    public List<SavedRow> Rows(string table, params (string Column, object Value)[] where) =>
        Read(Tables.Of(table), where, " ORDER BY " + string.Join(',', Tables.Of(table).Keys));

    /// <summary>At most so many of these rows, those with the highest value in a column first.</summary>
    /// <param name="columns">The column; parted by blanks, further ones that decide where it is the same.</param>
    public List<SavedRow> Highest(string table, string columns, int most, params (string Column, object Value)[] where)
    {
        var t = Tables.Of(table);
        // Big numbers are stored as text: the longer one is the higher.
        var order = columns.Split(' ').Select(c => t.Columns[t.Place(c)].Kind == ColumnKind.Big ? $"length({c}) DESC, {c} DESC" : c + " DESC");
        return Read(t, where, $" ORDER BY {string.Join(',', order.Concat(t.Keys))} LIMIT {most}");
    }

    /// <summary>How many rows come before this one in the order of <see cref="Highest"/>.</summary>
    /// <param name="columns">Whole numbers.</param>
    public int Before(SavedRow row, string columns)
    {
        string key = row.Table.Keys.Single();
        string[] names = columns.Split(' ');
        string them = $"({string.Join(',', names)})", its = $"({string.Join(',', names.Select((_, i) => $"${i}"))})";
        string count = $"SELECT COUNT(*) FROM {row.Table.Name} WHERE {them}";
        return Convert.ToInt32(Command($"SELECT ({count} > {its}) + ({count} = {its} AND {key} < ${names.Length})", [.. names.Append(key).Select(c => row[c])]).ExecuteScalar(), null);
    }

    /// <summary>The rows with this value in one column and another column between two values, both included, in the order of the latter.</summary>
    public List<SavedRow> Between(string table, string column, int least, int most, (string Column, object Value) where) =>
        Read(Tables.Of(table), $" WHERE {where.Column}=$0 AND {column} BETWEEN $1 AND $2 ORDER BY {column}", [where.Value, least, most]);

    /// <summary>How many rows there are whose columns have these values.</summary>
    public int Count(string table, params (string Column, object Value)[] where) => Convert.ToInt32(
        Command($"SELECT COUNT(*) FROM {table}{Where(where)}", [.. where.Select(w => Tables.Of(table).Stored(w.Column, w.Value))]).ExecuteScalar(), null);

    List<SavedRow> Read(Table t, (string Column, object Value)[] where, string order) =>
        Read(t, Where(where) + order, [.. where.Select(w => t.Stored(w.Column, w.Value))]);

    List<SavedRow> Read(Table t, string which, object[] values)
    {
        var command = Command(t.Select + which, values);
        var rows = new List<SavedRow>();
        using var reader = command.ExecuteReader();
        while (reader.Read())
        {
            object[] row = new object[t.Columns.Length];
            reader.GetValues(row);
            rows.Add(new SavedRow(t, row));
        }
        return rows;
    }

    /// <summary>The row with these keys, or none.</summary>
    public SavedRow? Find(string table, params object[] keys)
    {
        string[] names = Tables.Of(table).Keys;
        if (keys.Length != names.Length) throw new ArgumentException($"{table} has the keys {string.Join(", ", names)}");
        return Read(Tables.Of(table), [.. names.Zip(keys)], "").SingleOrDefault();
    }

    /// <summary>Adds the row, or replaces the one with the same keys.</summary>
    public void Save(SavedRow row) => Command(row.Table.Upsert, row.Values).ExecuteNonQuery();

    public void Delete(string table, params (string Column, object Value)[] where) =>
        Command($"DELETE FROM {table} WHERE {Conditions(where)}", [.. where.Select(w => Tables.Of(table).Stored(w.Column, w.Value))]).ExecuteNonQuery();

    /// <summary>The next number of a series, from 1. No number comes twice.</summary>
    public int Next(string series)
    {
        var row = Find("s_series", series) ?? new SavedRow(Tables.Of("s_series")) { ["name"] = series };
        row["last"] = row.Int("last") + 1;
        Save(row);
        return row.Int("last");
    }

    /// <summary>Makes the tables, and the columns that a newer version of the game has added to them.</summary>
    public void MakeTables()
    {
        Begin();
        foreach (var t in Tables.All)
        {
            var columns = t.Columns.Select(c => (c.Name, Definition: $"{c.Name} {Table.TypeOf(c)} NOT NULL DEFAULT '{Table.Nothing(c)}'")).ToList();
            Run($"CREATE TABLE IF NOT EXISTS {t.Name} ({string.Join(", ", columns.Select(c => c.Definition))}, "
                + $"PRIMARY KEY ({string.Join(',', t.Keys)})) STRICT, WITHOUT ROWID");
            var there = Names($"SELECT name FROM pragma_table_info('{t.Name}')");
            foreach (var (name, definition) in columns)
                if (!there.Contains(name)) Run($"ALTER TABLE {t.Name} ADD COLUMN {definition}");
        }
        foreach (string index in Tables.Indexes) Run($"CREATE {index}");
        Commit();
    }

    /// <summary>Whether the file has this table, which may be one that this version doesn't know.</summary>
    public bool Has(string table) => Names($"SELECT name FROM sqlite_schema WHERE name='{table}'").Count > 0;

    public void Drop(string table) => Run($"DROP TABLE {table}");

    /// <summary>Copies everything into another database while this one goes on working.</summary>
    public void CopyTo(Database other) => connection.BackupDatabase(other.connection);

    /// <summary>Reads everything to see whether it fits together. Nothing is written, not even when the file is closed afterwards.</summary>
    public bool IsSound()
    {
        MoveLogAtClose(false);
        try
        {
            if (Names("PRAGMA integrity_check(1)") is not ["ok"]) return false;
        }
        catch (SqliteException e) when (IsDamage(e)) { return false; }
        MoveLogAtClose(true);
        return true;
    }

    // A log that isn't this file's must not get into it: only what has proved sound takes its log in when it is closed.
    void MoveLogAtClose(bool on) => raw.sqlite3_db_config(connection.Handle, raw.SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, on ? 0 : 1, out _);

    public void Dispose()
    {
        foreach (var command in commands.Values) command.Dispose();
        connection.Dispose();
    }

    static string Where((string Column, object Value)[] where) => where.Length > 0 ? " WHERE " + Conditions(where) : "";

    static string Conditions((string Column, object Value)[] where) => string.Join(" AND ", where.Select((w, i) => $"{w.Column}=${i}"));

    List<string> Names(string query)
    {
        using var command = connection.CreateCommand();
        command.CommandText = query;
        using var reader = command.ExecuteReader();
        var names = new List<string>();
        while (reader.Read()) names.Add(reader.GetString(0));
        return names;
    }

    void Run(string sql) => Command(sql, []).ExecuteNonQuery();

    SqliteCommand Command(string sql, IReadOnlyList<object> values)
    {
        if (!commands.TryGetValue(sql, out var command))
        {
            command = connection.CreateCommand();
            command.CommandText = sql;
            for (int i = 0; i < values.Count; i++) command.Parameters.AddWithValue($"${i}", values[i]);
            commands.Add(sql, command);
        }
        for (int i = 0; i < values.Count; i++) command.Parameters[i].Value = values[i];
        return command;
    }
}
