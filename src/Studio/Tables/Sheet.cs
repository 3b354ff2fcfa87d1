using System.Globalization;

namespace Studio;

/// <summary>Reads a table as a spreadsheet saves it: cells between tabs, the first line names the columns.</summary>
/// <remarks>
/// "a/b" in the head fills two columns; "a=5" means 5 wherever the cell is left empty; "a.kr" and "a.jp"
/// are one text in two languages, in which \n breaks the line.
/// </remarks>
static class Sheet
{
    sealed record Column(string[] Names, string? Otherwise, string Language);

    public static List<TableRow> Read(string path)
    {
        string[] lines = File.ReadAllLines(path);
        var columns = lines[0].Split('\t').Select(Head).ToList();
        var rows = new List<TableRow>(lines.Length);
        for (int i = 1; i < lines.Length; i++)
            if (!string.IsNullOrWhiteSpace(lines[i]))
                rows.Add(Read(columns, lines[i].Split('\t'), $"{Path.GetFileName(path)}, line {i + 1}"));
        return rows;
    }

    static Column Head(string head)
    {
        string[] parts = head.Split('=', 2);
        string language = Path.GetExtension(parts[0]);
        return new(parts[0][..^language.Length].Split('/'), parts.ElementAtOrDefault(1), language);
    }

    static TableRow Read(List<Column> columns, string[] cells, string place)
    {
        if (cells.Length > columns.Count) throw new InvalidDataException($"{place}: more cells than the head has columns");
        var row = new TableRow { Place = place };
        for (int i = 0; i < columns.Count; i++)
        {
            var (names, otherwise, language) = columns[i];
            string cell = i < cells.Length ? Unquoted(cells[i]) : "";
            if (cell == "") cell = otherwise ?? (names[0][0] == '_' ? "" : throw new InvalidDataException($"{place}, {names[0]}: empty"));
            foreach (string name in names)
                row[name] = language switch
                {
                    ".kr" => new Words(cell.Replace("\\n", "\n"), ""),
                    ".jp" => ((Words)row[name]) with { Jp = cell.Replace("\\n", "\n") },
                    _ => Value(cell),
                };
        }
        return row;
    }

    /// <summary>Some spreadsheets put cells that hold a quotation mark between quotation marks.</summary>
    static string Unquoted(string cell) =>
        cell.Length > 1 && cell[0] == '"' && cell[^1] == '"' ? cell[1..^1].Replace("\"\"", "\"") : cell;

    static object Value(string cell) =>
        long.TryParse(cell, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out long whole) ? whole
        : double.TryParse(cell, NumberStyles.AllowLeadingSign | NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out double number) ? number
        : cell;
}
