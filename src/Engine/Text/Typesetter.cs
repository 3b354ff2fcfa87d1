using System.Globalization;
using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>Letters of one line and one colour, ready to be drawn at a place seen from the text's pivot, y down.</summary>
readonly record struct TextPiece(SKTextBlob Blob, float X, float Y, SKColor? Colour, bool IsShared);

/// <summary>Turns texts into lines of letters. One serves all labels, one after the other.</summary>
public sealed partial class Typesetter
{
    /// <summary>Height of a line in letter sizes, and its baseline below its middle.</summary>
    internal const float LineHeight = 1.45f, Baseline = 0.36f;

    readonly record struct Letter(int Character, Glyph Glyph, SKColor? Colour);
    readonly record struct Line(int Start, int End, float Width);

    readonly Fonts fonts = Host.Current.Service<Fonts>();
    readonly List<Letter> letters = [];
    readonly List<Line> lines = [];
    readonly List<SKColor> colours = [];
    bool isTyped;
    ushort[] ids = new ushort[64];
    SKPoint[] points = new SKPoint[64];

    /// <summary>Where labels put their next text together.</summary>
    internal char[] Scratch { get; private set; } = new char[256];

    internal void GrowScratch()
    {
        char[] old = Scratch;
        Scratch = new char[2 * old.Length];
        old.CopyTo(Scratch, 0);
    }

    /// <summary>Width and height of the broken text, without its outline.</summary>
    public Vector2 Printed { get; private set; }

    /// <summary>A word was too long for a line.</summary>
    public bool SplitWord { get; private set; }

    public int Lines => lines.Count;

    /// <summary>Takes a text in; gives the number of its letters.</summary>
    /// <param name="plain">Written by players: colour codes are letters like others, and no word changes its line for what is typed after it.</param>
    public int Read(ReadOnlySpan<char> text, bool plain = false)
    {
        isTyped = plain;
        letters.Clear();
        colours.Clear();
        for (int i = 0; i < text.Length;)
        {
            if (!plain && text[i] == '[' && ReadCode(text[i..]) is int length and > 0)
            {
                i += length;
                continue;
            }
            int character = char.IsSurrogatePair(text[i], i + 1 < text.Length ? text[i + 1] : '\0') ? char.ConvertToUtf32(text[i], text[i + 1]) : text[i];
            i += character > char.MaxValue ? 2 : 1;
            if (character == '\r') continue;
            letters.Add(new(character, character == '\n' ? default : fonts.Find(character), colours.Count > 0 ? colours[^1] : null));
        }
        return letters.Count;
    }

    /// <summary>Length of the colour code that the text begins with; 0 when the bracket is one like any other.</summary>
    int ReadCode(ReadOnlySpan<char> text)
    {
        if (text.StartsWith("[-]"))
        {
            if (colours.Count > 0) colours.RemoveAt(colours.Count - 1);
            return 3;
        }
        if (text.Length < 8 || text[7] != ']' || !uint.TryParse(text[1..7], NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint colour)) return 0;
        colours.Add(new SKColor(colour | 0xFF000000));
        return 8;
    }

    /// <summary>Breaks what was read into lines of at most this width.</summary>
    /// <param name="atPauses">A line ends at its last pause, if it has one.</param>
    public void Break(float size, float width, bool atPauses = false)
    {
        lines.Clear();
        SplitWord = false;
        float most = width / size + 0.001f, widest = 0;
        for (int start = 0; start <= letters.Count;)
        {
            int next = FindEnd(start, most, atPauses, out int end, out float used);
            lines.Add(new(start, end, used * size));
            widest = Math.Max(widest, used);
            start = next;
        }
        Printed = new Vector2(widest, lines.Count * LineHeight) * size;
    }

    /// <summary>Leaves one line; where it is too long, or others follow, it ends in "…".</summary>
    public void Shorten(float size, float width)
    {
        Break(size, float.PositiveInfinity);
        int end = lines[0].End;
        float used = lines[0].Width;
        if (lines.Count > 1 || used > width + 0.01f)
        {
            var dots = new Letter('…', fonts.Find('…'), end > 0 ? letters[end - 1].Colour : null);
            for (used += dots.Glyph.Advance * size; end > 0 && used > width; end--) used -= letters[end - 1].Glyph.Advance * size;
            letters.RemoveRange(end, letters.Count - end);
            letters.Add(dots);
            Break(size, float.PositiveInfinity);
        }
    }

    // Where the next line begins; "end" is where the letters of this one end, without the spaces at its edge.
    int FindEnd(int start, float most, bool atPauses, out int end, out float used)
    {
        float x = 0;
        int lastBreak = start, inked = start;
        bool paused = false;
        used = 0;
        for (int i = start; i < letters.Count; i++)
        {
            Letter letter = letters[i];
            if (letter.Character == '\n')
            {
                end = inked;
                return i + 1;
            }
            if (i > start && MayBreak(letters[i - 1].Character, letter.Character) && (!paused || IsPause(i))) (lastBreak, paused) = (i, atPauses && IsPause(i));
            x += letter.Glyph.Advance;
            if (letter.Character == ' ') continue;
            if (x > most && i > start)
            {
                if (lastBreak == start) (SplitWord, lastBreak) = (true, i);
                end = lastBreak = isTyped ? lastBreak : Share(start, lastBreak);
                while (end > start && letters[end - 1].Character == ' ') end--;
                used = 0;
                for (int k = start; k < end; k++) used += letters[k].Glyph.Advance;
                return lastBreak;
            }
            (used, inked) = (x, i + 1);
        }
        end = inked;
        return letters.Count + 1;
    }

    /// <summary>
    /// Makes the lines into pieces within an area. A text that changes all the time is put together from single letters that are kept,
    /// so that nothing is allocated.
    /// </summary>
    internal int Write(ref TextPiece[] pieces, float size, SKRect area, Align align, bool changesOften)
    {
        int count = 0;
        float y = area.MidY - Printed.Y / 2 + (LineHeight / 2 + Baseline) * size;
        foreach (Line line in lines)
        {
            float x = LeftOf(line, area, align);
            for (int i = line.Start; i < line.End;)
            {
                int end = i + 1;
                while (!changesOften && end < line.End && letters[end].Colour == letters[i].Colour) end++;
                if (count == pieces.Length) Array.Resize(ref pieces, Math.Max(4, 2 * count));
                SKTextBlob blob = changesOften ? fonts.Single(letters[i].Glyph, size) : Join(i, end, size);
                pieces[count++] = new(blob, x, y, letters[i].Colour, changesOften);
                for (; i < end; i++) x += letters[i].Glyph.Advance * size;
            }
            y += LineHeight * size;
        }
        return count;
    }

    static float LeftOf(Line line, SKRect area, Align align) =>
        align switch { Align.Left => area.Left, Align.Right => area.Right - line.Width, _ => area.MidX - line.Width / 2 };

    /// <summary>The middle of the gap before a letter, y up.</summary>
    internal Vector2 PlaceOf(int letter, float size, SKRect area, Align align)
    {
        int at = lines.FindLastIndex(l => l.Start <= letter);
        float x = LeftOf(lines[at], area, align);
        for (int i = lines[at].Start; i < letter; i++) x += letters[i].Glyph.Advance * size;
        return new(x, -(area.MidY - Printed.Y / 2 + (at + 0.5f) * LineHeight * size));
    }

    SKTextBlob Join(int start, int end, float size)
    {
        if (end - start > ids.Length)
        {
            ids = new ushort[2 * (end - start)];
            points = new SKPoint[ids.Length];
        }
        using var builder = new SKTextBlobBuilder();
        float x = 0;
        for (int i = start; i < end;)
        {
            byte face = letters[i].Glyph.Face;
            int count = 0;
            for (; i < end && letters[i].Glyph.Face == face; i++)
            {
                ids[count] = letters[i].Glyph.Id;
                points[count++] = new(x, 0);
                x += letters[i].Glyph.Advance * size;
            }
            builder.AddPositionedRun(ids.AsSpan(0, count), fonts.Font(face, size), points.AsSpan(0, count));
        }
        return builder.Build()!;
    }
}
