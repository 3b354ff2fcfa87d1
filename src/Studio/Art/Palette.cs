/*
 * Turns short texts into colours with the help of an immutable set of named values. Text first
 * replaces every $name; Try then reads a hex colour or a bare name and applies the steps behind
 * it, such as +20 or ~name:40, from left to right. Colour throws when Try finds no colour, while
 * Settle falls back to a named value or the text itself. Mix and Multiply do the arithmetic both
 * for the steps and for the fixed shades.
 */
using System.Collections.Immutable;
using System.Globalization;
using System.Text.RegularExpressions;
using SkiaSharp;

namespace Studio;

/// <summary>Named values in reach of an element, and the colour language built on them.</summary>
sealed partial class Palette(ImmutableDictionary<string, string> values)
{
    public static readonly Palette Empty = new(ImmutableDictionary<string, string>.Empty);
    static readonly SKColor Plum = SKColor.Parse("#9A6FC0"), DeepPlum = SKColor.Parse("#6A3FA0"), Mauve = SKColor.Parse("#7A4A8C");
    public static readonly SKColor Ink = SKColor.Parse("#2A1838"), Warm = SKColor.Parse("#FFEDB8"), Lilac = SKColor.Parse("#B59BFF");

    /// <summary>Every name with its value, for telling whether anything has changed.</summary>
    public IEnumerable<string> Named => values.OrderBy(v => v.Key, StringComparer.Ordinal).Select(v => $"{v.Key}={v.Value}");

    /// <summary>
    /// An empty value counts as missing, just like an absent name.
    /// </summary>
    public bool Has(string name) => values.GetValueOrDefault(name) is { Length: > 0 };
    public Palette With(IEnumerable<KeyValuePair<string, string>> more) => new(values.SetItems(more));
    /// <summary>
    /// A value may hold $names of its own, so each replacement is expanded again; an unknown name
    /// becomes 0.
    /// </summary>
    public string Text(string text) => text.Contains('$') ? Name().Replace(text, m => Text(values.GetValueOrDefault(m.Groups[1].Value, "0"))) : text;

    /// <summary>An argument for a shared part: a colour is fixed here, a bare name passes its value on, all else stands as written.</summary>
    public string Settle(string text) => Try(text = Text(text), 0)?.ToString() ?? values.GetValueOrDefault(text, text);

    public SKColor Colour(string text) => Try(Text(text), 0) ?? throw new FormatException($"unknown colour '{text}'");

    /// <summary>
    /// Returns null for text that is no colour and leaves it to the caller whether that is a
    /// mistake. The bound on depth ends names that refer to each other in a circle.
    /// </summary>
    SKColor? Try(string text, int depth)
    {
        var match = Expression().Match(text);
        if (!match.Success || depth > 8) return null;
        var name = match.Groups[1].Value;
        SKColor colour;
        if (name[0] == '#') colour = SKColor.Parse(name);
        else if (values.TryGetValue(name, out var inner) && Try(inner, depth + 1) is { } found) colour = found;
        else return null;
        foreach (Capture step in match.Groups[2].Captures)
        {
            // The number starts behind the last sign, so "~name:40" gives .4 just as "+40" does.
            var amount = float.Parse(step.Value[(step.Value.LastIndexOfAny(['+', '-', '@', ':']) + 1)..], CultureInfo.InvariantCulture) / 100;
            switch (step.Value[0])
            {
                case '+': colour = Mix(colour, SKColors.White, amount); break;
                // Darkens towards plum instead of black: "#FFFFFF-50" goes halfway from white to
                // #9A6FC0 and gives #CCB7E0.
                case '-': colour = Mix(colour, Multiply(colour, Plum), amount); break;
                case '@': colour = colour.WithAlpha((byte)(255 * amount)); break;
                // If the other colour can't be resolved, the guard fails and the default case
                // rejects the whole text.
                case '~' when Try(step.Value[1..step.Value.LastIndexOf(':')], depth + 1) is { } other: colour = Mix(colour, other, amount); break;
                default: return null;
            }
        }
        return colour;
    }

    /// <summary>
    /// The alpha of a is kept and that of b ignored, so steps after "@" leave the transparency as
    /// it is.
    /// </summary>
    public static SKColor Mix(SKColor a, SKColor b, float t)
    {
        byte Blend(byte x, byte y) => (byte)MathF.Round(x + (y - x) * t);
        return new(Blend(a.Red, b.Red), Blend(a.Green, b.Green), Blend(a.Blue, b.Blue), a.Alpha);
    }
    static SKColor Multiply(SKColor a, SKColor b) => new((byte)(a.Red * b.Red / 255), (byte)(a.Green * b.Green / 255), (byte)(a.Blue * b.Blue / 255), a.Alpha);

    public static SKColor Shade(SKColor c) => Mix(c, Multiply(c, Plum), .62f);
    public static SKColor Deep(SKColor c) => Mix(c, Multiply(c, DeepPlum), .72f);
    public static SKColor Rim(SKColor c) => Mix(c, Warm, .76f);
    public static SKColor Outline(SKColor c) => Mix(Mix(c, Multiply(c, Mauve), .85f), Ink, .52f);

    [GeneratedRegex(@"^(#[0-9A-Fa-f]{6,8}|[A-Za-z]\w*)([+\-@]\d+|~(?:#[0-9A-Fa-f]{6}|[A-Za-z]\w*):\d+)*$")]
    private static partial Regex Expression();
    [GeneratedRegex(@"\$(\w+)")]
    private static partial Regex Name();
}
