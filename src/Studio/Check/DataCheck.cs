using System.Globalization;
using Model;

namespace Studio;

/// <summary>
/// Looks over all tables and texts: every id that points somewhere arrives, every number keeps the limits that the
/// game's formulas need, every text has both languages. Finds all faults, each with table, row and column.
/// </summary>
public sealed partial class DataCheck
{
    readonly Tables tables;
    readonly List<string> faults = [];

    /// <summary>The tables as the game reads them.</summary>
    readonly ReferenceData world = new();

    DataCheck(Tables tables) => this.tables = tables;

    public static List<string> Faults(Tables tables)
    {
        var check = new DataCheck(tables);
        if (!check.Readable()) return check.faults;
        check.Links();
        check.Words();
        check.Journey();
        check.Growth();
        check.Collections();
        check.Chances();
        check.Places();
        check.Goods();
        check.Limits();
        check.Art();
        return check.faults;
    }

    /// <summary>The game's own records can be made from every row. If not, nothing else can be looked at.</summary>
    bool Readable()
    {
        Unique("r_translation", "keyword");
        try { world.Load(Row.Parse(tables.Reference)); }
        catch (InvalidDataException e) when (faults.Count == 0) { faults.Add(e.Message); }
        catch (InvalidDataException) { }
        return faults.Count == 0;
    }

    void Fault(string table, TableRow row, string column, string what)
    {
        string place = string.Create(CultureInfo.InvariantCulture, $"{table}, row {tables[table].IndexOf(row) + 1} ({row.Values.First()}), {column}");
        faults.Add($"{place}: {what}{(row.TryGetValue(column, out object? value) ? $" (is {Convert.ToString(value, CultureInfo.InvariantCulture)})" : "")}");
    }

    /// <summary>Every row of the table keeps a rule about one of its columns.</summary>
    void Each(string table, string column, string what, Func<TableRow, bool> holds)
    {
        foreach (var row in tables[table])
            if (!holds(row)) Fault(table, row, column, what);
    }

    /// <summary>The last named column's value, together with those before it, stands in one row only.</summary>
    void Unique(string table, params string[] columns)
    {
        var seen = new HashSet<string>();
        Each(table, columns[^1], "stands twice", row => seen.Add(string.Join(' ', columns.Select(row.Text))));
    }

    /// <summary>Values follow each other without a gap, from <paramref name="first"/> on; within each value of <paramref name="group"/>, if one is given.</summary>
    void Counts(string table, string column, int first, string? group = null)
    {
        var next = new Dictionary<string, int>();
        Each(table, column, "out of order, or a gap before it", row =>
        {
            string key = group == null ? "" : row.Text(group);
            int expected = next.GetValueOrDefault(key, first);
            next[key] = row.Int(column) + 1;
            return row.Int(column) == expected;
        });
    }

    void Rises(string table, string column, Func<TableRow, double>? value = null, string? group = null)
    {
        var last = new Dictionary<string, double>();
        Each(table, column, "not above the row before", row =>
        {
            string key = group == null ? "" : row.Text(group);
            double now = value?.Invoke(row) ?? row.Number(column), before = last.GetValueOrDefault(key, double.NegativeInfinity);
            last[key] = now;
            return now > before;
        });
    }

    /// <summary>The column's chances add up to 100 over the given rows.</summary>
    void Hundred(string table, string column, IEnumerable<TableRow>? among = null)
    {
        var rows = (among ?? tables[table]).ToList();
        double sum = rows.Sum(row => row.Number(column));
        if (Math.Abs(sum - 100) > 1e-6) Fault(table, rows[0], column, string.Create(CultureInfo.InvariantCulture, $"the chances add up to {sum}"));
    }

    /// <summary>The numbered columns of each row add up to 100: "rare1_appear" to "rare7_appear".</summary>
    void HundredAcross(string table, string column, int count) =>
        Each(table, string.Format(CultureInfo.InvariantCulture, column, 1), $"the row's {count} chances don't add up to 100", row =>
            Math.Abs(Range(column, count).Sum(row.Number) - 100) < 1e-6);

    /// <summary>"a{0}" and 3 give a1, a2, a3.</summary>
    static IEnumerable<string> Range(string column, int count) =>
        Enumerable.Range(1, count).Select(n => string.Format(CultureInfo.InvariantCulture, column, n));

    /// <summary>The table has a row for each of these ids.</summary>
    void Has(string table, string column, params int[] ids)
    {
        var there = tables[table].Select(row => row.Int(column)).ToHashSet();
        foreach (int id in ids.Where(id => !there.Contains(id))) faults.Add($"{table}, {column}: no row for {id}, which the game asks for");
    }
}
