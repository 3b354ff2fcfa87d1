using System.Globalization;
using SkiaSharp;

namespace Engine;

/// <summary>How a text looks. Lengths are interface units.</summary>
public sealed record TextStyle(string Name)
{
    public float Size { get; init; } = 24;

    /// <summary>Width of a stroke in the letters' own colour, which makes them bolder.</summary>
    public float Heavy { get; init; }

    public SKColor Colour { get; init; } = SKColors.White;

    /// <summary>Colour of the line around the letters; none draws no line until a label names a colour.</summary>
    public SKColor? Outline { get; init; }

    /// <summary>Width of that line on each side.</summary>
    public float Line { get; init; }

    public Align Align { get; init; }
}

public enum Align { Center, Left, Right }

/// <summary>The text styles, colours and sizes that layouts share by name.</summary>
public sealed class Styles
{
    readonly Dictionary<string, TextStyle> texts = [];
    readonly Dictionary<string, SKColor> colours = [];
    readonly Dictionary<string, float> sizes = [];

    public static Styles Read(string path)
    {
        var styles = new Styles();
        foreach (Markup element in Markup.Read(path).Children) styles.Add(element);
        return styles;
    }

    /// <summary>The text style of a name; an unknown one is an error.</summary>
    public TextStyle Text(string name) => texts.GetValueOrDefault(name) ?? throw new KeyNotFoundException($"there is no text style \"{name}\"");

    public bool HasText(string name) => texts.ContainsKey(name);

    /// <summary>A colour by name, or written as #RRGGBB or #AARRGGBB.</summary>
    public SKColor Colour(string name) =>
        colours.TryGetValue(name, out SKColor colour) || name.StartsWith('#') && SKColor.TryParse(name, out colour)
            ? colour : throw new KeyNotFoundException($"there is no colour \"{name}\"");

    /// <summary>The size of a name; none when there is no such size.</summary>
    public float? Size(string name) => sizes.TryGetValue(name, out float size) ? size : null;

    void Add(Markup element)
    {
        string name = element.Need("name");
        bool isNew = element.Kind switch
        {
            "Colour" => colours.TryAdd(name, Colour(element, "value")!.Value),
            "Size" => sizes.TryAdd(name, Number(element, "value", 0)),
            "Text" => texts.TryAdd(name, ReadText(element, name)),
            _ => throw element.Error($"unknown element <{element.Kind}>; here stand Colour, Size and Text"),
        };
        if (!isNew) throw element.Error($"a second {element.Kind} \"{name}\"");
    }

    TextStyle ReadText(Markup element, string name)
    {
        if (element.Attributes.Find(a => a.Name is not ("name" or "size" or "heavy" or "colour" or "outline" or "line" or "align")) is { } unknown)
            throw unknown.Error($"unknown attribute \"{unknown.Name}\"");
        var plain = new TextStyle(name);
        return plain with
        {
            Size = Number(element, "size", plain.Size),
            Heavy = Number(element, "heavy", 0),
            Colour = Colour(element, "colour") ?? plain.Colour,
            Outline = Colour(element, "outline"),
            Line = Number(element, "line", 0),
            Align = element["align"] switch
            {
                null or "center" => Align.Center,
                "left" => Align.Left,
                "right" => Align.Right,
                _ => throw element.Error("align is left, center or right"),
            },
        };
    }

    SKColor? Colour(Markup element, string attribute)
    {
        if (element[attribute] is not string value) return null;
        try { return Colour(value); }
        catch (KeyNotFoundException e) { throw element.Error(e.Message); }
    }

    static float Number(Markup element, string attribute, float otherwise) =>
        element[attribute] is not string value ? otherwise
            : float.TryParse(value, NumberStyles.Float, CultureInfo.InvariantCulture, out float number) ? number
            : throw element.Error($"{attribute}=\"{value}\" is no number");
}
