using SkiaSharp;

namespace Engine;

// The game shows only on its screen. What a window of other proportions has more belongs to a quiet picture, painted once.
public sealed partial class Renderer
{
    /// <summary>How far down in the picture the land begins.</summary>
    const float Horizon = 0.74f;

    static readonly SKColor Quiet = new(0xFF8C84A4);

    /// <summary>Where the screen lies, in pixels.</summary>
    SKRectI screen;

    void MeasureScreen()
    {
        float width = Screen.Width * Scale, high = height * Scale;
        var exact = SKRect.Create((size.Width - width) / 2, (size.Height - high) / 2, width, high);
        screen = SKRectI.Intersect(SKRectI.Round(exact), new(0, 0, size.Width, size.Height));
    }

    // It fills the window, and its horizon stands a little below the middle.
    void PaintAround(SKCanvas canvas)
    {
        if (around is not { } name || host.Service<Pictures>().Find(name) is not { Page.Image: { } page } picture) return;
        float scale = Math.Max(size.Width / picture.Size.Width, size.Height / picture.Size.Height);
        (float width, float high) = (picture.Size.Width * scale, picture.Size.Height * scale);
        // In a tall window the picture is as high as the window, or by a rounding less.
        float top = Math.Clamp(0.62f * size.Height - Horizon * high, Math.Min(size.Height - high, 0), 0);
        using var paint = new SKPaint { ColorFilter = SKColorFilter.CreateBlendMode(Quiet, SKBlendMode.Modulate) };
        canvas.DrawImage(page, picture.Source, SKRect.Create((size.Width - width) / 2, top, width, high), new SKSamplingOptions(SKCubicResampler.Mitchell), paint);
    }
}
