using System.Globalization;

namespace Engine;

/// <summary>
/// A length in a layout: a sum of numbers, sizes named in the styles, parts of the parent ("50%") and the screen's height ("H-300"),
/// or "*" for what the parent has left.
/// </summary>
readonly record struct Length(float Fixed, float OfParent = 0, float OfScreen = 0, bool IsRest = false)
{
    public static readonly Length Rest = new(0, IsRest: true);

    public float In(float parent, float screen) => Fixed + OfParent * parent + OfScreen * screen;

    public static Length Read(string text, MarkupAttribute from, Styles styles)
    {
        if (text == "*") return Rest;
        var sum = new Length(0);
        for (int start = 0; start < text.Length;)
        {
            int end = text.IndexOfAny(['+', '-'], start + 1);
            if (end < 0) end = text.Length;
            sum = Plus(sum, text[start..end], from, styles);
            start = end;
        }
        return sum;
    }

    static Length Plus(Length sum, string term, MarkupAttribute from, Styles styles)
    {
        float sign = term[0] == '-' ? -1 : 1;
        string word = term.TrimStart('+', '-');
        if (word == "H") return sum with { OfScreen = sum.OfScreen + sign };
        if (word.EndsWith('%') && Number(word[..^1]) is float part) return sum with { OfParent = sum.OfParent + sign * part / 100 };
        float value = Number(word) ?? styles.Size(word) ?? throw from.Error($"{from.Name}=\"{from.Value}\": \"{word}\" is neither a number nor a size of the styles");
        return sum with { Fixed = sum.Fixed + sign * value };
    }

    static float? Number(string text) => float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float number) ? number : null;
}
