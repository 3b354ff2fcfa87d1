using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Gathers a figure's pieces before they go onto a canvas in memory as one straight picture: such a canvas is slow with turned ones.
/// </summary>
sealed class MemoryCanvas
{
    readonly record struct Part(SKRectI Area, Matrix3x2 Place, int Alpha);

    Part[] parts = new Part[32];
    int count;
    SKImage? known;
    Blitter.Pixels source;
    SKRectI clip, bounds;
    byte[] pixels = [];
    SKImage? image;
    SKSizeI size;

    /// <param name="visible">Part of the canvas that can be seen, in pixels.</param>
    public void Begin(SKImage page, SKRectI visible)
    {
        (clip, bounds, count) = (visible, default, 0);
        if (page == known) return;
        using var pixels = page.PeekPixels();
        (known, source) = (page, pixels == null ? default : new(pixels.GetPixels(), pixels.RowBytes, pixels.Width, pixels.Height));
    }

    public void Add(in Look.Drawn piece, float scale, in Matrix3x2 place, float alpha)
    {
        var from = SKRectI.Round(piece.On(scale));
        var fromPixels = Matrix3x2.CreateScale(1 / scale) * Matrix3x2.CreateTranslation(piece.Figure.Left - piece.Page.Left, piece.Figure.Top - piece.Page.Top) * place;
        var area = SKRectI.Intersect(Blitter.Bounds(from, fromPixels), clip);
        if (area.Width <= 0 || area.Height <= 0) return;
        bounds = count == 0 ? area : SKRectI.Union(bounds, area);
        if (count == parts.Length) Array.Resize(ref parts, 2 * count);
        parts[count++] = new(from, fromPixels, (int)(256 * alpha));
    }

    public void End(SKCanvas canvas, SKPaint paint)
    {
        if (count == 0) return;
        var target = Clear();
        for (int i = 0; i < count; i++)
        {
            var place = parts[i].Place;
            place.Translation -= new Vector2(bounds.Left, bounds.Top);
            Blitter.Draw(target, source, parts[i].Area, place, parts[i].Alpha);
        }
        canvas.Save();
        canvas.ResetMatrix();
        canvas.DrawImage(image!, new SKRect(0, 0, bounds.Width, bounds.Height), bounds, default(SKSamplingOptions), paint);
        canvas.Restore();
    }

    unsafe Blitter.Pixels Clear()
    {
        if (bounds.Width > size.Width || bounds.Height > size.Height)
        {
            size = new(Math.Max(size.Width, bounds.Width + 31 & ~31), Math.Max(size.Height, bounds.Height + 31 & ~31));
            pixels = GC.AllocateUninitializedArray<byte>(size.Width * size.Height * 4, pinned: true);
            image?.Dispose();
            fixed (byte* start = pixels)
                image = SKImage.FromPixels(new SKImageInfo(size.Width, size.Height, SKImageInfo.PlatformColorType, SKAlphaType.Premul), (nint)start);
        }
        int row = size.Width * 4;
        for (int y = 0; y < bounds.Height; y++) Array.Clear(pixels, y * row, bounds.Width * 4);
        fixed (byte* start = pixels) return new((nint)start, row, bounds.Width, bounds.Height);
    }
}
