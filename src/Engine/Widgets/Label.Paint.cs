/*
 * Lays out a label's text and paints it. Restyle only marks the layout stale; Lay makes it when a
 * size, the reach or a picture is needed, or at once where the node's size follows the text. Lay
 * takes the text through the shared Typesetter in a fixed order and keeps the pieces, letter size
 * and printed size, from which Paint draws.
 */
using System.Numerics;
using SkiaSharp;

namespace Engine;

public sealed partial class Label
{
    /// <summary>How small letters may become, and how small they are still easy to read.</summary>
    const float LeastShrink = 0.4f, LeastReadable = 0.8f;
    TextPiece[] pieces = [];
    int count;
    float fontSize;
    Vector2 printed;
    bool isLaid, isLaying;
    SKRect laidIn;
    SKShader? shader;
    (SKColor, SKColor, float) shaded;

    protected override void OnAttached()
    {
        // Lay itself sets the node's size for Free and Grow; without this check that would mark
        // the layout being made as stale.
        Node.SizeChanged += () => { if (!isLaying) Restyle(); };
        Restyle();
    }

    protected override void OnDestroyed() => Release();

    /// <summary>The text must be laid out anew, at once where the node's size depends on it.</summary>
    internal void Restyle()
    {
        isLaid = false;
        Changed();
        if (Node != null && overflow is Overflow.Grow or Overflow.Free) Lay();
    }

    void Lay()
    {
        if (Node == null || isLaid && laidIn == Node.Area) return;
        isLaid = isLaying = true;
        Release();
        Typesetter setter = Host.Service<Typesetter>();
        setter.Read(characters.AsSpan(0, length), plain);
        fontSize = size > 0 ? size : Appearance.Size;
        setter.Break(fontSize, LineWidth);
        if (overflow == Overflow.Shrink) Shrink(setter, LineWidth);
        if (overflow == Overflow.Dots) Shorten(setter);
        if (Align == Align.Center) setter.Even(fontSize, LineWidth);
        printed = setter.Printed;
        if (overflow == Overflow.Free) Node.Size = printed;
        if (overflow == Overflow.Grow) Node.Height = printed.Y;
        // Taken after the node's size was set, else the check at the top would see a different
        // area and lay out again.
        laidIn = Node.Area;
        count = setter.Write(ref pieces, fontSize, laidIn, Align, changesOften);
        isLaying = false;
    }

    float LineWidth => overflow is Overflow.Free or Overflow.Clip or Overflow.Dots || Node.Width <= 0 ? float.PositiveInfinity : Node.Width;

    /// <summary>Size of the letters as they are printed now.</summary>
    internal float LetterSize
    {
        get
        {
            Lay();
            return fontSize;
        }
    }

    /// <summary>The middle of the gap before a character, seen from the node's pivot.</summary>
    internal Vector2 PlaceOf(int character)
    {
        Lay();
        Typesetter setter = Host.Service<Typesetter>();
        // The typesetter may hold another label's text by now, so this one is read and broken
        // again at the size that Lay found. Reading just the characters before the place gives the
        // letter's index.
        int letter = setter.Read(characters.AsSpan(0, Math.Min(character, length)), plain);
        setter.Read(characters.AsSpan(0, length), plain);
        setter.Break(fontSize, LineWidth);
        if (Align == Align.Center) setter.Even(fontSize, LineWidth);
        return setter.PlaceOf(letter, fontSize, Node.Area, Align);
    }

    // Words stay whole, except where one would become hard to read though there is room for two lines.
    void Shrink(Typesetter setter, float width)
    {
        bool hasRoom = Node.Height >= 2 * Typesetter.LineHeight * fontSize;
        // With room for two lines, whole words are tried down to 0.8 first; if that fails, the
        // search begins again at full size, goes down to 0.4 and may split words.
        if (!hasRoom || !Shrink(setter, width, LeastReadable, mayTear: false)) Shrink(setter, width, LeastShrink, mayTear: hasRoom);
    }

    bool Shrink(Typesetter setter, float width, float least, bool mayTear)
    {
        float whole = size > 0 ? size : Appearance.Size;
        // The 0.001 absorbs rounding from the repeated subtraction, so the least size is tried
        // too: 20 with a least of 0.8 gives 20, 19, 18, 17, 16. If none fits, fontSize stays at
        // the last.
        for (float part = 1; part >= least - 0.001f; part -= 0.05f)
        {
            fontSize = whole * part;
            setter.Break(fontSize, width);
            if ((mayTear || !setter.SplitWord) && (setter.Lines == 1 || Node.Height <= 0 || setter.Printed.Y <= Node.Height + 0.4f * fontSize)) return true;
        }
        return false;
    }

    void Shorten(Typesetter setter)
    {
        // A text 100 wide in a node of 90 shrinks to 0.9; one of 200 stops at 0.8 and is left to
        // the typesetter to shorten.
        fontSize *= Math.Clamp(Node.Width / Math.Max(setter.Printed.X, 1), LeastReadable, 1);
        setter.Shorten(fontSize, Node.Width);
    }

    void Release()
    {
        for (int i = 0; i < count; i++)
            if (!pieces[i].IsShared) pieces[i].Blob.Dispose();
        Array.Clear(pieces, 0, count);
        count = 0;
    }

    protected internal override SKRect Reach
    {
        get
        {
            Lay();
            SKRect area = Node.Area;
            float x = Align switch { Align.Left => area.Left, Align.Right => area.Right - printed.X, _ => area.MidX - printed.X / 2 };
            var text = SKRect.Create(x, area.MidY - printed.Y / 2, printed.X, printed.Y);
            // The outline's stroke is Heavy + 2 * Line wide and half of it lies outside the
            // letters; the rest leaves room for strokes beyond the measured size.
            float margin = Heavy / 2 + Line + 0.15f * fontSize;
            text.Inflate(margin, margin);
            return overflow == Overflow.Clip ? SKRect.Intersect(text, area) : text;
        }
    }

    protected internal override void Paint(Painter on)
    {
        Lay();
        if (count == 0) return;
        // A faded label with an outline is blended as one picture, else the outline would show
        // through the letters.
        bool isGroup = on.Alpha < 1 && Outline is { Alpha: > 0 };
        SKCanvas canvas = on.Canvas;
        if (overflow == Overflow.Clip)
        {
            canvas.Save();
            canvas.ClipRect(Node.Area);
        }
        if (isGroup) on.BeginGroup(Reach);
        if (Outline is { Alpha: > 0 } line) Write(on, on.Letters(line, Heavy + 2 * Line), ownColours: false);
        SKPaint letters = on.Letters(Colour, Heavy);
        if (lower != null) letters.Shader = Shade(lower.Value);
        Write(on, letters, ownColours: true);
        letters.Shader = null;
        if (isGroup) on.EndGroup();
        if (overflow == Overflow.Clip) canvas.Restore();
    }

    void Write(Painter on, SKPaint paint, bool ownColours)
    {
        for (int i = 0; i < count; i++)
        {
            ref TextPiece piece = ref pieces[i];
            if (ownColours) on.Colour(paint, piece.Colour ?? Colour);
            on.Canvas.DrawText(piece.Blob, piece.X, piece.Y, paint);
        }
    }

    // From the top to the bottom of the letters.
    SKShader Shade(SKColor below)
    {
        if (shader != null && shaded == (Colour, below, printed.Y)) return shader;
        shader?.Dispose();
        shaded = (Colour, below, printed.Y);
        // The gradient spans the whole block, not each line: 40 high with letters of 30 gives a
        // half of 9.5. At least 1 keeps its ends apart.
        float middle = Node.Area.MidY, half = Math.Max(printed.Y / 2 - 0.35f * fontSize, 1);
        return shader = SKShader.CreateLinearGradient(new(0, middle - half), new(0, middle + half), [Colour, below], SKShaderTileMode.Clamp);
    }
}
