using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Paints a game's stage. It keeps the list of what it painted last, so that on the same surface only those parts are painted anew in
/// which something has changed.
/// </summary>
public sealed partial class Renderer(Host host) : IDisposable
{
    readonly Stage stage = host.Stage;
    readonly Painter painter = new();
    readonly Damage damage = new();
    SKSizeI size;
    float height;
    string? around;
    Matrix3x2 toPixels;
    long version = -1;
    (SKImage Image, SKRectI Area)? upper, lower;

    // Otherwise all drawing in memory keeps to what the oldest processors can do.
    static Renderer() => SKGraphics.Init();

    /// <summary>Colour of what nothing is painted on.</summary>
    public SKColor Background { get; set; } = new(0xFF08050F);

    /// <summary>Pixels for one unit of the screen.</summary>
    public float Scale { get; private set; }

    /// <summary>Widgets painted for the last picture.</summary>
    public int Painted { get; private set; }

    /// <summary>Parts of the last picture that were painted anew, in pixels.</summary>
    public ReadOnlySpan<SKRectI> Areas => damage.Areas;

    /// <summary>The next picture is painted as a whole.</summary>
    public void Forget() => version = -1;

    /// <summary>Frees the pictures that are kept in the very pixels in which they were painted.</summary>
    public void ForgetPrints() => painter.ForgetPrints();

    /// <summary>
    /// Brings a picture that shows the last state up to date; false when nothing has changed. After a change of size or surroundings the whole is painted.
    /// </summary>
    public bool Paint(SKCanvas canvas, SKSizeI pixels)
    {
        bool isOther = size != pixels || height != host.Screen.Height || around != host.Screen.Around;
        if (version == stage.Version && !isOther) return false;
        damage.Clear();
        if (version < 0 || isOther) Resize(pixels);
        version = stage.Version;
        Update();
        if (damage.Areas.IsEmpty) return false;
        Painted = 0;
        painter.Begin(canvas, host.Clock.Real);
        foreach (SKRectI area in damage.Areas) PaintArea(canvas, area);
        return true;
    }

    /// <summary>The screen as it is now, 1080 pixels wide.</summary>
    public static SKImage Shoot(Host host)
    {
        var pixels = new SKSizeI((int)Screen.Width, (int)MathF.Round(host.Screen.Height));
        using SKSurface surface = SKSurface.Create(new SKImageInfo(pixels.Width, pixels.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var renderer = new Renderer(host);
        renderer.painter.IsLast = true;
        renderer.Paint(surface.Canvas, pixels);
        return surface.Snapshot();
    }

    /// <summary>A point of the picture as a point of the screen.</summary>
    public Vector2 FromPixels(Vector2 point) => Scale == 0 ? default : (point - toPixels.Translation) / new Vector2(Scale, -Scale);

    /// <summary>A point of the screen as a point of the picture.</summary>
    public Vector2 ToPixels(Vector2 point) => Vector2.Transform(point, toPixels);

    // The screen's middle is the picture's.
    void Resize(SKSizeI pixels)
    {
        (size, height, around) = (pixels, host.Screen.Height, host.Screen.Around);
        Scale = Math.Min(pixels.Width / Screen.Width, pixels.Height / height);
        MeasureScreen();
        toPixels = new(Scale, 0, 0, -Scale, pixels.Width / 2f, pixels.Height / 2f);
        Array.Clear(items, 0, count);
        count = 0;
        order = -1;
        damage.Add(new(0, 0, pixels.Width, pixels.Height));
    }

    void PaintArea(SKCanvas canvas, SKRectI area)
    {
        canvas.Save();
        canvas.ResetMatrix();
        canvas.ClipRect(area);
        canvas.Clear(Background);
        if (!screen.Contains(area)) Paint(null, canvas);
        Opening? open = null;
        for (int i = FirstSeen(area); i < count; i++)
        {
            ref Item item = ref items[i];
            if (!item.Bounds.IntersectsWith(area)) continue;
            Opening? needed = item.IsCut ? item.Window : null;
            if (open != needed)
            {
                if (open != null) Close(canvas, open.Value);
                if (needed != null) Open(canvas, needed.Value, area);
                open = needed;
            }
            canvas.SetMatrix(item.Matrix);
            painter.Matrix = item.Matrix;
            painter.Alpha = item.Alpha;
            painter.IsTurned = item.Matrix.SkewX != 0;
            Paint(item.Widget, canvas);
            Painted++;
        }
        if (open != null) Close(canvas, open.Value);
        canvas.Restore();
    }

    /// <summary>Paints a widget, or what surrounds the screen when there is none. What fails is left out, and the game goes on.</summary>
    void Paint(Widget? widget, SKCanvas canvas)
    {
        int saved = canvas.SaveCount;
        try
        {
            if (widget == null) PaintAround(canvas);
            else widget.Paint(painter);
        }
        catch (Exception e)
        {
            Blame(widget, e);
            canvas.RestoreToCount(saved);
        }
    }

    void Blame(Widget? widget, Exception e) => host.Log.Error($"painting {widget?.Node.Path ?? "around the screen"}", e);

    void Open(SKCanvas canvas, Opening window, SKRectI painted)
    {
        canvas.Save();
        canvas.ResetMatrix();
        canvas.ClipRect(window.Area);
        upper = painter.Keep(window.Upper, painted);
        lower = painter.Keep(window.Lower, painted);
    }

    // The content doesn't fade out, what was there before fades in over it: that looks the same, and only the edges need a layer.
    void Close(SKCanvas canvas, Opening window)
    {
        canvas.ResetMatrix();
        painter.FadeIn(upper, window.Upper, upwards: true);
        painter.FadeIn(lower, window.Lower, upwards: false);
        canvas.Restore();
    }

    public void Dispose() => painter.Dispose();
}
