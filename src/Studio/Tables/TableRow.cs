namespace Studio;

/// <summary>
/// One row of a table while it is made: column name to number, text or <see cref="Words"/>.
/// Columns that begin with "_" are notes and intermediate results; they stay behind.
/// </summary>
public sealed class TableRow : Dictionary<string, object>
{
    public TableRow() { }

    public TableRow(IEnumerable<KeyValuePair<string, object>> cells) : base(cells) { }

    public int Int(string column) => Convert.ToInt32(this[column]);

    public double Number(string column) => Convert.ToDouble(this[column]);

    /// <summary>The cell as it stands in the document.</summary>
    public string Text(string column) => Convert.ToString(this[column], System.Globalization.CultureInfo.InvariantCulture)!;

    /// <summary>A copy with the cells of <paramref name="more"/> added or replaced.</summary>
    public TableRow With(TableRow more)
    {
        var row = new TableRow(this);
        foreach (var (column, value) in more) row[column] = value;
        return row;
    }
}

/// <summary>One text in both languages. The tables hold the Korean one, which is also its keyword.</summary>
public sealed record Words(string Kr, string Jp);
