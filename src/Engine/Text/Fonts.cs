using SkiaSharp;

namespace Engine;

/// <summary>A character as one of the typefaces draws it. Its advance counts in letter sizes.</summary>
readonly record struct Glyph(byte Face, ushort Id, float Advance);

/// <summary>
/// The letters of all labels: one typeface asked for by name, and others only for the characters that it lacks.
/// </summary>
public sealed class Fonts : IDisposable
{
    public const string Korean = "Noto Sans CJK KR", Japanese = "Noto Sans CJK JP";

    /// <summary>What stands in where neither is installed, by a character that it must have.</summary>
    static readonly Dictionary<string, (string Language, int Sample)> Languages = new() { [Korean] = ("ko", '가'), [Japanese] = ("ja", 'あ') };

    /// <summary>Both, in one file. The released program carries it, as many systems have no letters for Hangul and kana.</summary>
    static readonly string Carried = Path.Combine(AppContext.BaseDirectory, "fonts", "NotoSansCJK-Bold.ttc");

    readonly List<SKTypeface> faces = [];
    readonly List<SKFont> measures = [];
    readonly Dictionary<int, Glyph> glyphs = [];
    // By numbers that hold all that tells them apart: other keys would have to be compiled first, which the first picture waits for.
    readonly Dictionary<long, SKFont> fonts = [];
    readonly Dictionary<long, SKTextBlob> singles = [];
    string family = Korean;

    /// <summary>Name of the typeface's family. Labels take it over at once.</summary>
    public string Family
    {
        get => family;
        set
        {
            if (family == value) return;
            family = value;
            Clear();
            foreach (Label label in Host.Current.Stage.Root.Made<Label>()) label.Restyle();
        }
    }

    /// <summary>How a character is drawn; a character that no typeface has is drawn as the first one's empty box.</summary>
    internal Glyph Find(int character)
    {
        if (glyphs.TryGetValue(character, out Glyph known)) return known;
        if (faces.Count == 0) AddFace(Main());
        return glyphs[character] = In(0, character) ?? Elsewhere(character) ?? Measured(0, 0);
    }

    /// <summary>The typeface at a letter size, for drawing.</summary>
    internal SKFont Font(byte face, float size)
    {
        long key = Key(face, size, 0);
        if (fonts.TryGetValue(key, out SKFont? font)) return font;
        return fonts[key] = Make(faces[face], size);
    }

    /// <summary>One glyph alone, shared by all texts that change too often to be kept as a whole.</summary>
    internal SKTextBlob Single(Glyph glyph, float size)
    {
        long key = Key(glyph.Face, size, glyph.Id);
        if (singles.TryGetValue(key, out SKTextBlob? blob)) return blob;
        using var builder = new SKTextBlobBuilder();
        builder.AddPositionedRun([glyph.Id], Font(glyph.Face, size), [default]);
        return singles[key] = builder.Build()!;
    }

    static long Key(byte face, float size, ushort id) => (long)BitConverter.SingleToUInt32Bits(size) << 24 | (long)face << 16 | id;

    SKTypeface Main()
    {
        for (int i = 0; File.Exists(Carried) && SKTypeface.FromFile(Carried, i) is SKTypeface own; i++)
            if (own.FamilyName == family) return own;
        SKFontManager manager = SKFontManager.Default;
        SKTypeface? named = manager.MatchFamily(family, SKFontStyle.Bold);
        if (named?.FamilyName == family) return named;
        (string language, int sample) = Languages.GetValueOrDefault(family, ("ko", '가'));
        Host.Current.Log.Info($"The font \"{family}\" is not installed; the system's nearest stands in.");
        return manager.MatchCharacter(null, SKFontStyle.Bold, [language], sample) ?? named ?? SKTypeface.Default;
    }

    Glyph? Elsewhere(int character)
    {
        for (int i = 1; i < faces.Count; i++)
            if (In((byte)i, character) is Glyph found) return found;
        if (faces.Count > byte.MaxValue || SKFontManager.Default.MatchCharacter(null, SKFontStyle.Bold, null, character) is not SKTypeface other) return null;
        AddFace(other);
        return In((byte)(faces.Count - 1), character);
    }

    void AddFace(SKTypeface face)
    {
        faces.Add(face);
        measures.Add(Make(face, 100));
    }

    Glyph? In(byte face, int character) => measures[face].GetGlyph(character) is var id and not 0 ? Measured(face, id) : null;

    Glyph Measured(byte face, ushort id)
    {
        Span<float> width = stackalloc float[1];
        Span<SKRect> bounds = stackalloc SKRect[1];
        measures[face].GetGlyphWidths([id], width, bounds, null);
        return new(face, id, width[0] / 100);
    }

    static SKFont Make(SKTypeface face, float size) =>
        new(face, size) { Subpixel = true, LinearMetrics = true, Edging = SKFontEdging.Antialias, Hinting = SKFontHinting.None };

    void Clear()
    {
        foreach (SKTextBlob blob in singles.Values) blob.Dispose();
        foreach (SKFont font in fonts.Values.Concat(measures)) font.Dispose();
        faces.Clear();
        measures.Clear();
        glyphs.Clear();
        fonts.Clear();
        singles.Clear();
    }

    public void Dispose() => Clear();
}
