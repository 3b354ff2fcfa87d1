using SkiaSharp;

namespace Engine;

/// <summary>The pixels and the colour in which a picture was painted last.</summary>
public readonly record struct PrintSize(int Width, int Height, SKColor Colour);

public sealed partial class Painter
{
    /// <summary>For pictures that become much smaller. A graphics card does it for nothing, memory only when pixels are kept.</summary>
    static readonly SKSamplingOptions Fine = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    readonly Prints prints = new();
    readonly Dictionary<SpriteImage, SKColor?> middles = [];

    /// <summary>From the node to pixels.</summary>
    internal SKMatrix Matrix { get; set; } = SKMatrix.Identity;

    /// <summary>The picture lies in memory, where copying pixels is much faster than stretching them.</summary>
    internal bool IsInMemory { get; private set; }

    internal void ForgetPrints() => prints.Clear();

    /// <summary>Another picture is painted.</summary>
    /// <param name="now">Seconds since the start.</param>
    internal void Begin(SKCanvas canvas, double now)
    {
        Canvas = canvas;
        IsInMemory = canvas.Context == null;
        prints.BeginPicture(now);
    }

    // Pixels for a unit of what is being made; without an end while nothing is.
    float printScale = float.PositiveInfinity;

    /// <summary>
    /// A whole sprite, stretched to an area. While its size and colour stay the same, its pixels are made once and then copied.
    /// </summary>
    public void Sprite(SpriteImage sprite, SKRect area, SKColor colour, ref PrintSize before)
    {
        SKMatrix m = Matrix;
        var size = new PrintSize((int)MathF.Ceiling(area.Width * m.ScaleX), (int)MathF.Ceiling(area.Height * m.ScaleY), colour.WithAlpha(255));
        bool isSteady = before == default || before == size;
        before = size;
        if (!isSteady || !IsInMemory || m.SkewX != 0 || size.Width <= 0 || size.Height <= 0 ||
            (prints.Find(sprite, area.Size, size) ?? (prints.HasRoom(size) ? Print(sprite, area.Size, size) : null)) is not { } print)
        {
            Stretch(sprite, area, colour);
            return;
        }
        Canvas.Save();
        Canvas.ResetMatrix();
        (float x, float y) = (MathF.Floor(m.TransX + area.Left * m.ScaleX), MathF.Floor(m.TransY + area.Top * m.ScaleY));
        Canvas.DrawImage(print, x, y, SKSamplingOptions.Default, Tinted(SKColors.White.WithAlpha(colour.Alpha)));
        Canvas.Restore();
    }

    SKImage Print(SpriteImage sprite, SKSize area, PrintSize size)
    {
        using SKSurface surface = SKSurface.Create(new SKImageInfo(size.Width, size.Height, SKColorType.Bgra8888, SKAlphaType.Premul));
        (SKCanvas canvas, float alpha) = (Canvas, Alpha);
        (Canvas, Alpha, printScale) = (surface.Canvas, 1, size.Width / area.Width);
        try
        {
            Canvas.Scale(size.Width / area.Width, size.Height / area.Height);
            Stretch(sprite, new SKRect(0, 0, area.Width, area.Height), size.Colour);
        }
        finally { (Canvas, Alpha, printScale) = (canvas, alpha, float.PositiveInfinity); }
        return prints.Keep(sprite, area, size, surface.Snapshot());
    }

    // Edges keep their size; an area that is smaller than they are makes them smaller together.
    void Stretch(SpriteImage sprite, SKRect area, SKColor colour)
    {
        if (sprite.Page.Image is not { } page) return;
        SKRect from = sprite.Source;
        if (sprite.Slice is not { } slice)
        {
            Picture(page, from, area, colour);
            return;
        }
        float pixels = from.Width / sprite.Size.Width, part = Math.Min(1, Math.Min(area.Width / (slice.Left + slice.Right), area.Height / (slice.Top + slice.Bottom)));
        ReadOnlySpan<float> fromX = [from.Left, from.Left + slice.Left * pixels, from.Right - slice.Right * pixels, from.Right];
        ReadOnlySpan<float> fromY = [from.Top, from.Top + slice.Top * pixels, from.Bottom - slice.Bottom * pixels, from.Bottom];
        ReadOnlySpan<float> toX = [area.Left, area.Left + slice.Left * part, area.Right - slice.Right * part, area.Right];
        ReadOnlySpan<float> toY = [area.Top, area.Top + slice.Top * part, area.Bottom - slice.Bottom * part, area.Bottom];
        // A strip is often much shorter than in the picture, but just as thick. Small copies, made for both directions, would mix what lies beside it into it.
        SKSamplingOptions edges = part < 0.6f ? Fine : Smooth;
        for (int y = 0; y < 3; y++)
            for (int x = 0; x < 3; x++)
            {
                var source = new SKRect(fromX[x], fromY[y], fromX[x + 1], fromY[y + 1]);
                var target = new SKRect(toX[x], toY[y], toX[x + 1], toY[y + 1]);
                if (source.Width <= 0 || source.Height <= 0 || target.Width <= 0 || target.Height <= 0) continue;
                if (x != 1 || y != 1) Canvas.DrawImage(page, source, target, edges, Tinted(colour));
                else if (MiddleOf(sprite, page, source) is { } middle) Plain(target, Mixed(middle, colour));
                else Picture(page, source, target, colour);
            }
    }

    /// <summary>The one colour that a panel's whole middle has; none when it has more. To fill an area is many times as fast as to stretch a picture.</summary>
    SKColor? MiddleOf(SpriteImage sprite, SKImage page, SKRect source)
    {
        if (middles.TryGetValue(sprite, out SKColor? known)) return known;
        using SKPixmap? pixels = page.PeekPixels();
        return middles[sprite] = pixels == null ? null : OnlyColour(pixels, SKRectI.Floor(source, inwards: true));
    }

    static SKColor? OnlyColour(SKPixmap pixels, SKRectI area)
    {
        if (pixels.BytesPerPixel != 4 || area.Width <= 0 || area.Height <= 0) return null;
        uint first = pixels.GetPixelSpan<uint>(area.Left, area.Top)[0];
        for (int y = area.Top; y < area.Bottom; y++)
            if (pixels.GetPixelSpan<uint>(area.Left, y)[..area.Width].ContainsAnyExcept(first)) return null;
        return pixels.GetPixelColor(area.Left, area.Top);
    }

    static SKColor Mixed(SKColor a, SKColor b)
    {
        static byte Of(int a, int b) => (byte)((a * b + 127) / 255);
        return new(Of(a.Red, b.Red), Of(a.Green, b.Green), Of(a.Blue, b.Blue), Of(a.Alpha, b.Alpha));
    }
}
