using System.Text.Json;

namespace Tests;

/// <summary>All numbers of the world's tables, to guess from.</summary>
static class HostileWorld
{
    static readonly List<Dictionary<string, string>> Rows =
    [
        .. from table in JsonElement.Parse(PlayTest.World.Document).EnumerateObject()
           where table.Value.ValueKind == JsonValueKind.Array
           from row in table.Value.EnumerateArray()
           select row.EnumerateObject().Where(c => c.Value.ValueKind == JsonValueKind.Number).ToDictionary(c => c.Name, c => c.Value.GetRawText()),
    ];

    /// <summary>The rows that have a column of this name.</summary>
    public static readonly ILookup<string, Dictionary<string, string>> With = Rows.SelectMany(row => row.Keys.Select(column => (column, row))).ToLookup(r => r.column, r => r.row);

    static readonly ILookup<KeyValuePair<string, string>, Dictionary<string, string>> ByNumber = Rows
        .SelectMany(row => row.Where(c => c.Key.EndsWith("_id", StringComparison.Ordinal)).Select(c => (Number: c, Row: row))).ToLookup(r => r.Number, r => r.Row);

    /// <summary>The rows that have this number too.</summary>
    public static IEnumerable<Dictionary<string, string>> About(KeyValuePair<string, string> number) => ByNumber[number];
}
