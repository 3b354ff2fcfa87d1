using System.Globalization;

namespace Tests;

/// <summary>Rows for tests.</summary>
static class Rows
{
    /// <summary>A row of a record's table in which every column holds 1 (a date: the first of January), but for those given.</summary>
    public static Fields Of(string table, params (string Column, object? Value)[] given)
    {
        var fields = new Fields();
        foreach (var column in Column.Of(table)) fields[column.Name] = column.Kind == ColumnKind.Date ? "2024-01-01 00:00:00" : 1;
        foreach (var (column, value) in given) fields[column] = value;
        return fields;
    }

    /// <summary>The values as the other side reads them.</summary>
    public static Row Read(this Fields fields) => Row.Parse(Json.Text(fields));

    public static Row Read(string table, params (string Column, object? Value)[] given) => Of(table, given).Read();

    public static DateTime Time(string text) => DateTime.Parse(text, CultureInfo.InvariantCulture);
}
