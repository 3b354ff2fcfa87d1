using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.RegularExpressions;
using Model;

namespace Studio;

/// <summary>All reference tables, made from the sheets in <c>content/tables</c>, the series and the texts.</summary>
public sealed partial class Tables
{
    /// <summary>The tables of the client's document, in the order in which it reads them. All others belong to the server alone.</summary>
    public static readonly string[] OfClient = [.. typeof(ReferenceData).GetFields().Select(field => Record(field.FieldType).Name)];

    static Type Record(Type holder) => holder.IsGenericType ? Record(holder.GetGenericArguments()[^1]) : holder;

    readonly Dictionary<string, List<TableRow>> tables = [];
    readonly Dictionary<Words, string> keywords = [];

    public IReadOnlyCollection<string> Names => tables.Keys;

    /// <summary>The rows of a table; they may be changed.</summary>
    public List<TableRow> this[string table] => tables[table];

    /// <summary>The document with the sixty tables of the client.</summary>
    public string Reference => Json(OfClient);

    /// <summary>The document with the tables that only the server knows: start values, daily tickets, its own texts.</summary>
    public string Server => Json(tables.Keys.Except(OfClient).Order(StringComparer.Ordinal));

    public static Tables Build()
    {
        var made = new Tables();
        foreach (string sheet in Directory.GetFiles(Project.Content("tables"), "*.tsv"))
            made.tables[Path.GetFileNameWithoutExtension(sheet)] = Sheet.Read(sheet);
        foreach (var (table, series) in Series.All)
            made.tables[table] = series(made.tables.GetValueOrDefault(table, [])).ToList();
        Texts.AddTo(made.tables);

        foreach (var row in made.tables.Values.SelectMany(rows => rows)) made.Finish(row);
        made.tables["r_translation"].AddRange(made.keywords.Select(text =>
            new TableRow { ["keyword"] = text.Value, ["kr"] = text.Key.Kr, ["jp"] = text.Key.Jp }));
        return made;
    }

    /// <summary>Drops the notes and puts the Korean text, its own keyword, in the place of both.</summary>
    void Finish(TableRow row)
    {
        foreach (var (column, value) in row.ToList())
            if (column[0] != '_' && value is Words words)
            {
                words = new(Filled(words.Kr, row), Filled(words.Jp, row));
                row[column] = keywords[words] = words.Kr;
            }
        foreach (string column in row.Keys.Where(c => c[0] == '_').ToList()) row.Remove(column);
    }

    /// <summary>Puts numbers of the row in the place of their names in braces, so that texts follow the balance.</summary>
    static string Filled(string text, TableRow row) =>
        text.Contains('{') ? Name().Replace(text, name => row.Text(name.Groups[1].Value)) : text;

    [GeneratedRegex(@"\{(\w+)\}")]
    private static partial Regex Name();

    string Json(IEnumerable<string> names)
    {
        var options = new JsonSerializerOptions { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };
        return JsonSerializer.Serialize(names.ToDictionary(name => name, name => tables[name]), options);
    }
}
