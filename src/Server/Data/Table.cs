using System.Globalization;
using Model;

namespace Server;

/// <summary>A table of the database: the columns of the protocol's row of the same name, and the keys that tell its rows apart.</summary>
sealed class Table
{
    readonly Dictionary<string, int> places;

    /// <param name="keys">The key columns, parted by blanks. A key that the protocol's row lacks is stored all the same.</param>
    /// <param name="own">Columns that the protocol's row lacks, or has in a narrower form.</param>
    public Table(string name, string keys, params Column[] own)
    {
        Name = name;
        Keys = keys.Split(' ');
        IEnumerable<Column> shared = name.StartsWith("s_", StringComparison.Ordinal) ? [] : Column.Of(name).Where(c => c.Required || Keys.Contains(c.Name));
        Column[] columns = [.. shared.Where(c => own.All(o => o.Name != c.Name)), .. own];
        Columns =
        [
            .. Keys.Where(key => columns.All(c => c.Name != key)).Select(key => new Column(key, ColumnKind.Int, true)),
            .. columns,
        ];
        places = Columns.Select((column, i) => (column.Name, i)).ToDictionary(c => c.Name, c => c.i);

        string all = string.Join(',', Columns.Select(c => c.Name));
        Select = $"SELECT {all} FROM {name}";
        var changes = Columns.Where(c => !Keys.Contains(c.Name)).Select(c => $"{c.Name}=excluded.{c.Name}").ToList();
        Upsert = $"INSERT INTO {name} ({all}) VALUES ({string.Join(',', Columns.Select((_, i) => $"${i}"))}) "
            + $"ON CONFLICT ({string.Join(',', Keys)}) DO {(changes.Count > 0 ? "UPDATE SET " + string.Join(',', changes) : "NOTHING")}";
    }

    public string Name { get; }

    public string[] Keys { get; }

    public Column[] Columns { get; }

    /// <summary>The statement that reads all rows, to be completed with conditions.</summary>
    public string Select { get; }

    /// <summary>The statement that adds a row, or replaces the one with the same keys.</summary>
    public string Upsert { get; }

    public bool Has(string column) => places.ContainsKey(column);

    public int Place(string column) =>
        places.TryGetValue(column, out int place) ? place : throw new ArgumentException($"{Name} has no column {column}");

    /// <summary>The value in the form in which the column stores it: whole number, fraction or text.</summary>
    public object Stored(string column, object value) => Columns[Place(column)].Kind switch
    {
        ColumnKind.Int or ColumnKind.Long => Convert.ToInt64(value, CultureInfo.InvariantCulture),
        ColumnKind.Float => Convert.ToDouble(value, CultureInfo.InvariantCulture),
        ColumnKind.Date => value as string ?? Json.Date((DateTime)value),
        _ => value as string ?? ((IFormattable)value).ToString(null, CultureInfo.InvariantCulture),
    };

    public static string TypeOf(Column column) => column.Kind switch
    {
        ColumnKind.Int or ColumnKind.Long => "INTEGER",
        ColumnKind.Float => "REAL",
        _ => "TEXT",
    };

    public static object Nothing(Column column) => column.Kind switch
    {
        ColumnKind.Int or ColumnKind.Long => 0L,
        ColumnKind.Float => 0.0,
        ColumnKind.Big => "0",
        ColumnKind.Date => Json.Date(DateTime.MinValue),
        _ => "",
    };
}
