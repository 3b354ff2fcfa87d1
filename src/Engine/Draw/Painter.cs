using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>What widgets paint with: the canvas, the opacity of their node, and paints that are used again and again.</summary>
public sealed partial class Painter : IDisposable
{
    const int MostTints = 64;
    static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);
    readonly SKPaint picture = new(), plain = new(), group = new();
    readonly SKPaint letters = new() { IsAntialias = true, StrokeJoin = SKStrokeJoin.Round };
    readonly Dictionary<SKColor, SKColorFilter> tints = [];
    SKColor tint = SKColors.White;
    float groupAlpha;

    // Transparent at 0, opaque at 1.
    readonly SKPaint fade = new()
    {
        BlendMode = SKBlendMode.DstIn,
        Shader = SKShader.CreateLinearGradient(new(0, 0), new(0, 1), [SKColors.Transparent, SKColors.Black], SKShaderTileMode.Clamp),
    };

    public SKCanvas Canvas { get; internal set; } = null!;

    /// <summary>No other picture follows: also what may appear late is painted now.</summary>
    internal bool IsLast { get; set; }

    /// <summary>Opacity of the node that is being painted.</summary>
    public float Alpha { get; internal set; } = 1;

    /// <summary>Edges that run across the pixels are smoothed; straight ones stay sharp and join without a gap.</summary>
    internal bool IsTurned
    {
        set
        {
            if (field == value) return;
            field = picture.IsAntialias = plain.IsAntialias = value;
        }
    }

    /// <summary>A part of a picture, its colours multiplied.</summary>
    public void Picture(SKImage image, SKRect source, SKRect target, SKColor colour) =>
        Canvas.DrawImage(image, source, target, !IsInMemory || target.Width * printScale < 0.6f * source.Width ? Fine : Smooth, Tinted(colour));

    /// <summary>An area filled with repetitions of a picture.</summary>
    public void Pattern(SKImage image, SKMatrix place, SKRect area, SKColor colour)
    {
        SKPaint paint = Tinted(colour);
        using SKShader shader = image.ToShader(SKShaderTileMode.Repeat, SKShaderTileMode.Repeat, Smooth, place);
        paint.Shader = shader;
        Canvas.DrawRect(area, paint);
        paint.Shader = null;
    }

    /// <summary>Many pictures of one page at once, each with its place and colour; those of size 0 aren't seen.</summary>
    public void Particles(SKImage page, SKRect[] sources, SKRotationScaleMatrix[] places, SKColor[] colours, bool glows)
    {
        if (glows && IsInMemory && Glow(page, sources, places, colours)) return;
        plain.Color = SKColors.White;
        plain.BlendMode = glows ? SKBlendMode.Plus : SKBlendMode.SrcOver;
        Canvas.DrawAtlas(page, sources, places, colours, SKBlendMode.Modulate, Smooth, plain);
        plain.BlendMode = SKBlendMode.SrcOver;
    }

    /// <summary>Light is large, and a canvas in memory is slow with it.</summary>
    bool Glow(SKImage page, SKRect[] sources, SKRotationScaleMatrix[] places, SKColor[] colours)
    {
        using SKPixmap? from = page.PeekPixels(), to = Canvas.Surface?.PeekPixels();
        if (from == null || to == null || from.ColorType != to.ColorType || !Canvas.IsClipRect) return false;
        (SKRectI clip, SKMatrix all) = (Canvas.DeviceClipBounds, Canvas.TotalMatrix);
        var onCanvas = new Matrix3x2(all.ScaleX, all.SkewY, all.SkewX, all.ScaleY, all.TransX, all.TransY);
        for (int i = 0; i < places.Length; i++)
        {
            if (colours[i].Alpha == 0) continue;
            (SKRotationScaleMatrix p, SKRectI part) = (places[i], SKRectI.Round(sources[i]));
            Matrix3x2 place = Matrix3x2.CreateTranslation(-part.Left, -part.Top) * new Matrix3x2(p.SCos, p.SSin, -p.SSin, p.SCos, p.TX, p.TY) * onCanvas;
            Blitter.Glow(Pixels(to), Pixels(from), part, place, clip, colours[i]);
        }
        return true;

        static Blitter.Pixels Pixels(SKPixmap map) => new(map.GetPixels(), map.RowBytes, map.Width, map.Height);
    }

    /// <summary>A paint for pictures whose colours are multiplied.</summary>
    public SKPaint Tinted(SKColor colour)
    {
        Colour(picture, colour);
        SKColor opaque = colour.WithAlpha(255);
        if (tint == opaque) return picture;
        tint = opaque;
        picture.ColorFilter = opaque == SKColors.White ? null : Filter(opaque);
        return picture;
    }

    SKColorFilter Filter(SKColor colour)
    {
        if (tints.TryGetValue(colour, out SKColorFilter? known)) return known;
        if (tints.Count >= MostTints) ClearTints();
        return tints[colour] = SKColorFilter.CreateBlendMode(colour, SKBlendMode.Modulate)!;
    }

    /// <summary>An area of one colour.</summary>
    public void Plain(SKRect area, SKColor colour)
    {
        Colour(plain, colour);
        Canvas.DrawRect(area, plain);
    }

    /// <summary>A paint for letters; the stroke's width counts both sides.</summary>
    public SKPaint Letters(SKColor colour, float stroke)
    {
        letters.Style = stroke > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill;
        letters.StrokeWidth = stroke;
        Colour(letters, colour);
        return letters;
    }

    /// <summary>Gives a paint a colour with the node's opacity.</summary>
    public void Colour(SKPaint paint, SKColor colour) => paint.Color = Alpha < 1 ? colour.WithAlpha((byte)(colour.Alpha * Alpha + 0.5f)) : colour;

    /// <summary>What follows is painted as if opaque and then, as a whole, with the node's opacity.</summary>
    public void BeginGroup(SKRect area)
    {
        group.Color = SKColors.Black.WithAlpha((byte)(255 * Alpha + 0.5f));
        Canvas.SaveLayer(area, group);
        (groupAlpha, Alpha) = (Alpha, 1);
    }

    public void EndGroup()
    {
        Alpha = groupAlpha;
        Canvas.Restore();
    }

    /// <summary>Copies what an area shows now, as far as it is painted anew.</summary>
    internal (SKImage, SKRectI)? Keep(SKRectI area, SKRectI painted)
    {
        var part = SKRectI.Intersect(area, painted);
        return part is { Width: > 0, Height: > 0 } && Canvas.Surface?.Snapshot(part) is { } image ? (image, part) : null;
    }

    /// <summary>Paints that again, the stronger the nearer to the area's upper or lower edge.</summary>
    internal void FadeIn((SKImage Image, SKRectI Area)? kept, SKRectI area, bool upwards)
    {
        if (kept is not var (image, part)) return;
        Canvas.SaveLayer(part, null);
        Canvas.DrawImage(image, part.Left, part.Top, SKSamplingOptions.Default);
        Canvas.Translate(area.Left, upwards ? area.Bottom : area.Top);
        Canvas.Scale(area.Width, upwards ? -area.Height : area.Height);
        Canvas.DrawRect(0, 0, 1, 1, fade);
        Canvas.Restore();
        image.Dispose();
    }

    void ClearTints()
    {
        picture.ColorFilter = null;
        tint = SKColors.White;
        foreach (SKColorFilter filter in tints.Values) filter.Dispose();
        tints.Clear();
    }

    public void Dispose()
    {
        ClearTints();
        picture.Dispose();
        prints.Clear();
        plain.Dispose();
        group.Dispose();
        fade.Shader?.Dispose();
        fade.Dispose();
        letters.Dispose();
    }
}
