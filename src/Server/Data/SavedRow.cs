using System.Collections;
using System.Globalization;
using System.Numerics;
using Model;

namespace Server;

/// <summary>One row of the database. What is written into it counts when the row is saved.</summary>
sealed class SavedRow : IEnumerable<KeyValuePair<string, object?>>
{
    readonly object[] values;

    public SavedRow(Table table, object[] values) => (Table, this.values) = (table, values);

    /// <summary>A new row in which every column is empty: 0, "" or the earliest date.</summary>
    public SavedRow(Table table) : this(table, [.. table.Columns.Select(Table.Nothing)])
    {
    }

    public Table Table { get; }

    public IReadOnlyList<object> Values => values;

    public object this[string column]
    {
        get => values[Table.Place(column)];
        set => values[Table.Place(column)] = Table.Stored(column, value);
    }

    public int Int(string column) => checked((int)(long)this[column]);

    public long Long(string column) => (long)this[column];

    public string Text(string column) => (string)this[column];

    public BigInteger Big(string column) => BigInteger.Parse(Text(column), CultureInfo.InvariantCulture);

    public DateTime Date(string column) => DateTime.Parse(Text(column), CultureInfo.InvariantCulture);

    /// <summary>The record that clients make of it.</summary>
    public T To<T>(Func<Row, T> read) => read(Row.Parse(Json.Text(this)));

    /// <summary>Whether both are the same row of the table, whatever else they hold.</summary>
    public bool IsSame(SavedRow other) => Table == other.Table && Table.Keys.All(key => this[key].Equals(other[key]));

    public IEnumerator<KeyValuePair<string, object?>> GetEnumerator()
    {
        for (int i = 0; i < values.Length; i++) yield return new(Table.Columns[i].Name, values[i]);
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
