namespace Model;

public enum ColumnKind { Int, Long, Float, Big, Date, Text }

/// <summary>A column of a table. A row may lack it when it is not required.</summary>
public sealed record Column(string Name, ColumnKind Kind, bool Required)
{
    /// <summary>The columns of the table of this name, as its record reads them.</summary>
    public static IReadOnlyList<Column> Of(string table) => Of(
        typeof(Column).Assembly.GetType($"Model.{table}") ?? throw new ArgumentException($"no record has the name {table}", nameof(table)));

    /// <inheritdoc cref="Of(string)"/>
    public static IReadOnlyList<Column> Of(Type record)
    {
        var asked = new Row.Asked();
        var constructor = record.GetConstructor([typeof(Row)]) ?? throw new ArgumentException($"{record.Name} is not read from rows", nameof(record));
        constructor.Invoke([new Row(asked)]);
        return asked.Columns;
    }
}

public sealed partial class Row
{
    /// <summary>Gives every column's empty value: 0, false, "" and the earliest date. For records made from values.</summary>
    public static Row Blank => new(new Asked());

    /// <summary>Set when nothing is read: the row only notes what a record asks for.</summary>
    readonly Asked? asked;

    internal Row(Asked asked) => this.asked = asked;

    internal sealed class Asked
    {
        readonly HashSet<string> optional = [];

        public List<Column> Columns { get; } = [];

        public bool Optional(string column) => optional.Add(column) || true;

        public void Add(string column, ColumnKind kind)
        {
            if (Columns.All(c => c.Name != column)) Columns.Add(new Column(column, kind, !optional.Contains(column)));
        }
    }
}
