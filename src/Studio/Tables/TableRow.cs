namespace Studio;

/// <summary>
/// One row of a table while it is made: column name to number, text or <see cref="Words"/>.
/// Columns that begin with "_" are notes and intermediate results; they stay behind.
/// </summary>
public sealed class TableRow : Dictionary<string, object>
{
    public TableRow() { }

    public TableRow(IEnumerable<KeyValuePair<string, object>> cells) : base(cells) { }

    /// <summary>Where people find it, such as "r_item.tsv, line 5"; none for a row that nobody has written.</summary>
    public string? Place { get; init; }

    public int Int(string column) => Read(column, Convert.ToInt32);

    public double Number(string column) => Read(column, Convert.ToDouble);

    T Read<T>(string column, Func<object, T> read)
    {
        try { return read(this[column]); }
        catch (FormatException) { throw Wrong(column, $"\"{this[column]}\" is no number"); }
    }

    /// <summary>What a cell lists between blanks.</summary>
    public string[] List(string column, int least = 1) =>
        Text(column).Split(' ', StringSplitOptions.RemoveEmptyEntries) is var parts && parts.Length >= least ? parts : throw Wrong(column, $"{least} or more are needed");

    InvalidDataException Wrong(string column, string why) => new($"{Place}, {column}: {why}");

    /// <summary>The cell as it stands in the document.</summary>
    public string Text(string column) => Convert.ToString(this[column], System.Globalization.CultureInfo.InvariantCulture)!;

    /// <summary>A copy with the cells of <paramref name="more"/> added or replaced.</summary>
    public TableRow With(TableRow more)
    {
        var row = new TableRow(this) { Place = Place };
        foreach (var (column, value) in more) row[column] = value;
        return row;
    }
}

/// <summary>One text in both languages. The tables hold the Korean one, which is also its keyword.</summary>
public sealed record Words(string Kr, string Jp);
