using System.Buffers;
using System.Collections;
using System.Globalization;
using System.Numerics;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Model;

/// <summary>
/// Named values in the order in which they were added, written as one JSON object.
/// <c>new Fields { item_id, place.chapter }</c> names each value after the field it comes from.
/// </summary>
public sealed class Fields : IEnumerable<KeyValuePair<string, object?>>
{
    readonly OrderedDictionary<string, object?> values = [];

    public object? this[string name] { get => values[name]; set => values[name] = value; }

    public void Add(object? value, [CallerArgumentExpression(nameof(value))] string name = "") =>
        values.Add(name[(name.LastIndexOf('.') + 1)..], value);

    public IEnumerator<KeyValuePair<string, object?>> GetEnumerator() => values.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}

/// <summary>A record that is written in another way than field by field.</summary>
public interface IWritten
{
    Fields Written { get; }
}

/// <summary>Writes values as JSON without blanks.</summary>
public static class Json
{
    static readonly JsonWriterOptions Options = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>
    /// The JSON text of a number, a text, a date, a record, named values (such as <see cref="Fields"/>) or a list of any of these.
    /// Big integers become decimal text, dates "2024-01-05 09:03:07", flags 1 or 0.
    /// </summary>
    public static string Text(object? value) => Encoding.UTF8.GetString(Bytes(value));

    /// <inheritdoc cref="Text"/>
    public static ReadOnlySpan<byte> Bytes(object? value)
    {
        var buffer = new ArrayBufferWriter<byte>();
        using (var writer = new Utf8JsonWriter(buffer, Options)) Write(writer, value);
        return buffer.WrittenSpan;
    }

    /// <summary>The text form of a date in every table.</summary>
    public static string Date(DateTime date) => date.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);

    /// <summary>The text form of a date in what the device keeps and in chat messages.</summary>
    public static string CopyDate(DateTime date) => date.ToString("MM/dd/yyyy HH:mm:ss", CultureInfo.InvariantCulture);

    static void Write(Utf8JsonWriter writer, object? value)
    {
        switch (value)
        {
            case null: writer.WriteNullValue(); break;
            case string text: writer.WriteStringValue(text); break;
            case int number: writer.WriteNumberValue(number); break;
            case long number: writer.WriteNumberValue(number); break;
            case float number: writer.WriteNumberValue(number); break;
            case double number: writer.WriteNumberValue(number); break;
            case bool flag: writer.WriteNumberValue(flag ? 1 : 0); break;
            case Enum name: writer.WriteNumberValue(Convert.ToInt64(name, CultureInfo.InvariantCulture)); break;
            case BigInteger number: writer.WriteStringValue($"{number}"); break;
            case DateTime date: writer.WriteStringValue(Date(date)); break;
            case IWritten record: Write(writer, record.Written); break;
            case IEnumerable<KeyValuePair<string, object?>> fields:
                writer.WriteStartObject();
                foreach (var (name, field) in fields)
                {
                    writer.WritePropertyName(name);
                    Write(writer, field);
                }
                writer.WriteEndObject();
                break;
            case IEnumerable list:
                writer.WriteStartArray();
                foreach (object? element in list) Write(writer, element);
                writer.WriteEndArray();
                break;
            default:
                Write(writer, value.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public).OrderBy(field => field.MetadataToken).Select(field => KeyValuePair.Create(field.Name, field.GetValue(value))));
                break;
        }
    }
}
