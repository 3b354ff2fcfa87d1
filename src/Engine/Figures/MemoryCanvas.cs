using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Gathers a figure's pieces and brings them onto a canvas in memory as one straight picture: such a canvas is slow with turned ones.
/// </summary>
sealed class MemoryCanvas : SKDrawable
{
    readonly record struct Part(SKRectI Area, Matrix3x2 Place, int Alpha);

    [ThreadStatic] static Sheet? sheet;

    readonly SKPaint paint = new();
    Part[] parts = new Part[32];
    int count;
    SKImage? known;
    Blitter.Pixels source;
    SKRectI clip, bounds;
    float flash;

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

    /// <param name="alpha">Opacity of the whole.</param>
    /// <param name="white">How far the whole shines white, 0 to 1.</param>
    public void End(SKCanvas canvas, float alpha, float white)
    {
        if (count == 0) return;
        paint.Color = SKColors.White.WithAlpha((byte)(255 * alpha + .5f));
        flash = white;
        canvas.DrawDrawable(this, 0, 0);
    }

    protected override void OnDraw(SKCanvas canvas)
    {
        sheet ??= new();
        var target = sheet.Clear(bounds.Size);
        for (int i = count - 1; i >= 0; i--)
        {
            var place = parts[i].Place;
            place.Translation -= new Vector2(bounds.Left, bounds.Top);
            Blitter.Draw(target, source, parts[i].Area, place, parts[i].Alpha);
        }
        if (flash > 0) Blitter.Whiten(target, (int)(256 * flash));
        canvas.ResetMatrix();
        canvas.DrawImage(sheet.Image, new SKRect(0, 0, bounds.Width, bounds.Height), bounds, default(SKSamplingOptions), paint);
    }

    protected override SKRect OnGetBounds() => bounds;

    /// <summary>The pixels in which all figures of a thread are put together, one after the other.</summary>
    sealed class Sheet
    {
        SKBitmap? pixels;

        public SKImage? Image { get; private set; }

        /// <summary>So many empty pixels, in rows with room up to a multiple of 32.</summary>
        public unsafe Blitter.Pixels Clear(SKSizeI wanted)
        {
            (int width, int height) = (pixels?.Width ?? 0, pixels?.Height ?? 0);
            if (pixels == null || wanted.Width > width || wanted.Height > height)
            {
                Image?.Dispose();
                pixels?.Dispose();
                pixels = new SKBitmap(new SKImageInfo(Math.Max(width, wanted.Width + 31 & ~31), Math.Max(height, wanted.Height + 31 & ~31)));
                Image = SKImage.FromPixels(pixels.Info, pixels.GetPixels());
            }
            nint start = pixels.GetPixels();
            for (int y = 0; y < wanted.Height; y++) new Span<byte>((void*)(start + y * pixels.RowBytes), wanted.Width * 4).Clear();
            return new(start, pixels.RowBytes, wanted.Width, wanted.Height);
        }
    }
}
