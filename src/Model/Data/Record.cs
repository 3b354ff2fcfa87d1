using System.Reflection;

namespace Model;

/// <summary>What records have in common.</summary>
static class Record
{
    /// <summary>Takes over every field of a newly read record, so that whoever holds the old one sees the change.</summary>
    public static void Refill<T>(T held, T read) where T : class
    {
        foreach (var field in typeof(T).GetFields(BindingFlags.Public | BindingFlags.Instance)) field.SetValue(held, field.GetValue(read));
    }

    /// <summary>The only record that fits; none or several mean that the data is wrong.</summary>
    public static T One<T>(IEnumerable<T> records, Func<T, bool> fits, string name) where T : class =>
        OneOrNone(records, fits, name) ?? throw new InvalidDataException($"{name}: missing");

    public static T? OneOrNone<T>(IEnumerable<T> records, Func<T, bool> fits, string name) where T : class
    {
        T? found = null;
        foreach (var record in records)
        {
            if (!fits(record)) continue;
            if (found != null) throw new InvalidDataException($"{name}: more than one");
            found = record;
        }
        return found;
    }
}
