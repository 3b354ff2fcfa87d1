using System.Globalization;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Text.Json;

namespace Model;

/// <summary>
/// One JSON object that came from outside: a row of a table, a reply with its tables, or a request with its keys.
/// Each reader is named after the type it gives and takes its column's name from the field it fills.
/// A list gives its first element: so <c>reply.Int("rt_type")</c> reads the code of a reply.
/// A column that is missing, null or written in another form throws <see cref="InvalidDataException"/>.
/// </summary>
public sealed partial class Row
{
    /// <summary>More digits than any amount has; longer texts are refused before they cost time.</summary>
    const int MostDigits = 10_000;

    JsonElement.ObjectEnumerator columns;

    Row(JsonElement json) => columns = json.ValueKind == JsonValueKind.Object
        ? json.EnumerateObject() : throw new InvalidDataException($"an object was expected, not: {json.ValueKind}");

    public static Row Parse(string text) => Parse(() => JsonElement.Parse(text));

    public static Row Parse(ReadOnlyMemory<byte> utf8) => Parse(() => JsonElement.Parse(utf8.Span));

    static Row Parse(Func<JsonElement> read)
    {
        try { return new Row(read()); }
        catch (JsonException e) { throw new InvalidDataException("not JSON: " + e.Message, e); }
    }

    /// <summary>Whether the column is there and not null.</summary>
    public bool Has(string column) => asked != null ? asked.Optional(column) : Find(column) != null;

    /// <summary>The rows of the table of this name.</summary>
    public IEnumerable<Row> Rows(string table)
    {
        if (Find(table) is not { ValueKind: JsonValueKind.Array } rows) throw new InvalidDataException($"{table}: no table");
        return rows.EnumerateArray().Select(row => new Row(row));
    }

    /// <summary>The records of the table that is named after them.</summary>
    public List<T> Table<T>(Func<Row, T> read) where T : class
    {
        if (asked != null) return [];
        var records = new List<T>();
        foreach (var row in Rows(typeof(T).Name))
        {
            try { records.Add(read(row)); }
            catch (InvalidDataException e) { throw new InvalidDataException($"{typeof(T).Name}, row {records.Count + 1}, {e.Message}", e); }
        }
        return records;
    }

    /// <summary>The last record of a table of which only one counts. There is none before the data is loaded.</summary>
    public T Last<T>(Func<Row, T> read) where T : class => Table(read).LastOrDefault()!;

    /// <summary>The name under which the row has a column that copies on the device write in another way.</summary>
    public string Either(string column, string copied) => asked != null || Find(column) != null ? column : copied;

    public string Text([CallerMemberName] string column = "") => Read(column, ColumnKind.Text, "", Plain);

    public int Int([CallerMemberName] string column = "") => Read(column, ColumnKind.Int, 0, value =>
        value.ValueKind == JsonValueKind.Number && value.TryGetInt32(out int number) ? number
        : int.Parse(Plain(value), NumberStyles.Integer, CultureInfo.InvariantCulture));

    /// <summary>
    /// A player's level of something. Whatever the other side writes, it is one that there can be: much is worked out level by level.
    /// </summary>
    public int Level(int highest = Num.HighestLevel, [CallerMemberName] string column = "") => Math.Clamp(Int(column), 0, highest);

    public long Long([CallerMemberName] string column = "") => Read(column, ColumnKind.Long, 0L, value =>
        long.Parse(Plain(value), NumberStyles.Integer, CultureInfo.InvariantCulture));

    public float Float([CallerMemberName] string column = "") => Read(column, ColumnKind.Float, 0f, value =>
        float.Parse(Plain(value), NumberStyles.Float, CultureInfo.InvariantCulture));

    public BigInteger Big([CallerMemberName] string column = "") => Read(column, ColumnKind.Big, BigInteger.Zero, value =>
        Plain(value) is { Length: <= MostDigits } text
            ? BigInteger.Parse(text, NumberStyles.Integer, CultureInfo.InvariantCulture) : throw new OverflowException());

    /// <summary>A date with its time of day, without a time zone.</summary>
    public DateTime Date([CallerMemberName] string column = "") => Read(column, ColumnKind.Date, DateTime.MinValue, value =>
        DateTime.Parse(Plain(value), CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal));

    /// <summary>True exactly when the column holds 1.</summary>
    public bool Flag([CallerMemberName] string column = "") => Int(column) == 1;

    public T Enum<T>([CallerMemberName] string column = "") where T : struct, Enum => Unsafe.BitCast<int, T>(Int(column));

    public State.OPTION Option([CallerMemberName] string column = "") => Enum<State.OPTION>(column);

    /// <summary>The columns 1 to <paramref name="count"/>, "#" standing for the number in their names.</summary>
    public int[] Ints(int count, string columns) => Numbered(count, columns, Int);

    /// <inheritdoc cref="Ints"/>
    public float[] Floats(int count, string columns) => Numbered(count, columns, Float);

    /// <inheritdoc cref="Ints"/>
    public string[] Texts(int count, string columns) => Numbered(count, columns, Text);

    /// <inheritdoc cref="Ints"/>
    public State.OPTION[] Options(int count, string columns) => Numbered(count, columns, Option);

    static T[] Numbered<T>(int count, string columns, Func<string, T> read)
    {
        var values = new T[count];
        for (int i = 0; i < count; i++) values[i] = read(columns.Replace("#", $"{i + 1}"));
        return values;
    }

    T Read<T>(string column, ColumnKind kind, T none, Func<JsonElement, T> convert)
    {
        if (asked != null)
        {
            asked.Add(column, kind);
            return none;
        }
        var value = Find(column) ?? throw new InvalidDataException($"{column}: missing");
        if (value.ValueKind == JsonValueKind.Array && value.GetArrayLength() > 0) value = value[0];
        try { return convert(value); }
        catch (Exception e) when (e is FormatException or OverflowException or InvalidOperationException)
        {
            string text = e is InvalidOperationException ? "its value" : value.GetRawText();
            throw new InvalidDataException($"{column}: {(text.Length > 40 ? text[..40] + "…" : text)} is not of the kind {kind}", e);
        }
    }

    static string Plain(JsonElement value) => value.ValueKind == JsonValueKind.Number ? value.GetRawText() : value.GetString() ?? throw new FormatException();

    /// <summary>The column's value unless it is null. The search goes on where the last one ended, since columns are mostly read in order.</summary>
    JsonElement? Find(string column)
    {
        try
        {
            for (int round = 0; round < 2; columns.Reset(), round++)
            {
                while (columns.MoveNext())
                    if (columns.Current.NameEquals(column)) return columns.Current.Value is { ValueKind: not JsonValueKind.Null } value ? value : null;
            }
            return null;
        }
        catch (InvalidOperationException e) { throw new InvalidDataException("a name with a broken character", e); }
    }
}
