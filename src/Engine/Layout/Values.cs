/*
 * Converts markup attribute text into typed values for properties and fields. Reads tells whether
 * a type can be converted, and Read does it, first unwrapping a nullable type through Plain. Bad
 * text ends in an exception from the attribute's own Error.
 */
using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>Turns the text of an attribute into the value of a property or field.</summary>
static class Values
{
    /// <summary>
    /// Of nullable types only SKColor? passes here, since the others are compared without Plain.
    /// </summary>
    public static bool Reads(Type type) =>
        type == typeof(string) || type == typeof(bool) || type == typeof(int) || type == typeof(float) || type == typeof(Vector2)
        || Plain(type) == typeof(SKColor) || type.IsEnum;

    public static object Read(MarkupAttribute from, Type type, Styles styles)
    {
        string text = from.Value;
        LayoutException Wrong(string what) => from.Error($"{from.Name}=\"{text}\" should be {what}");
        // A length that depends on parent, screen or rest has no fixed value yet, so it is
        // refused.
        float Number(string word) => Length.Read(word, from, styles) is { OfParent: 0, OfScreen: 0, IsRest: false } n ? n.Fixed : throw Wrong("a number");

        type = Plain(type);
        if (type == typeof(string)) return text;
        if (type == typeof(bool)) return text switch { "true" => true, "false" => false, _ => throw Wrong("true or false") };
        if (type == typeof(int)) return Number(text) is float n && n == (int)n ? (int)n : throw Wrong("a whole number");
        if (type == typeof(float)) return Number(text);
        if (type == typeof(Vector2))
        {
            string[] words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            // One word fills both axes: "3" gives (3, 3), "3 4" gives (3, 4).
            return words.Length is 1 or 2 ? new Vector2(Number(words[0]), Number(words[^1])) : throw Wrong("one or two numbers");
        }
        if (type == typeof(SKColor))
        {
            try { return styles.Colour(text); }
            catch (KeyNotFoundException e) { throw from.Error(e.Message); }
        }
        // TryParse also accepts digits, so IsDefined is needed to refuse a number that no member
        // has.
        return Enum.TryParse(type, text, ignoreCase: true, out object? value) && Enum.IsDefined(type, value) ? value : throw Wrong("one of " + string.Join(", ", Enum.GetNames(type)));
    }

    static Type Plain(Type type) => Nullable.GetUnderlyingType(type) ?? type;
}
