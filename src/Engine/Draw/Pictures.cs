using SkiaSharp;

namespace Engine;

/// <summary>Finds pictures by name. A missing one is shown as a bright stand-in and named once in the log.</summary>
public sealed class Pictures : IDisposable
{
    readonly Bundles bundles = Host.Current.Service<Bundles>();
    readonly HashSet<string> missing = [];
    readonly Dictionary<SpriteImage, bool> solid = [];
    SpriteImage? standIn;

    /// <summary>The picture in the atlas or, else, in any open bundle; none when it is missing.</summary>
    public SpriteImage? Find(string name, Atlas? atlas = null) => atlas?.Sprite(name) ?? bundles.Sprite(name);

    /// <summary>What is shown in place of a missing picture.</summary>
    public SpriteImage StandIn(string name)
    {
        if (missing.Add(name)) Host.Current.Log.Info($"There is no picture \"{name}\".");
        return standIn ??= MakeStandIn();
    }

    /// <summary>True when nothing can be seen through a picture, apart from the edges that keep their size.</summary>
    internal bool IsSolid(SpriteImage picture)
    {
        if (solid.TryGetValue(picture, out bool known)) return known;
        return solid[picture] = picture.Page.Image?.PeekPixels() is { } pixels && HasOnlySolidPixels(pixels, Middle(picture));
    }

    static SKRectI Middle(SpriteImage picture)
    {
        SKRect all = picture.Source;
        float scale = picture.Page.Scale;
        if (picture.Slice is { } s) all = new(all.Left + s.Left * scale, all.Top + s.Top * scale, all.Right - s.Right * scale, all.Bottom - s.Bottom * scale);
        return SKRectI.Round(all);
    }

    static bool HasOnlySolidPixels(SKPixmap pixels, SKRectI area)
    {
        using (pixels)
        {
            if (pixels.BytesPerPixel != 4 || area.Width <= 0 || area.Height <= 0) return false;
            for (int y = area.Top; y < area.Bottom; y++)
                foreach (uint pixel in pixels.GetPixelSpan<uint>(area.Left, y)[..area.Width])
                    if (pixel < 0xFF000000) return false;
            return true;
        }
    }

    static SpriteImage MakeStandIn()
    {
        const int size = 64, half = size / 2;
        using SKSurface surface = SKSurface.Create(new SKImageInfo(size, size));
        using var paint = new SKPaint { Color = SKColors.Yellow };
        surface.Canvas.Clear(SKColors.Magenta);
        surface.Canvas.DrawRect(0, 0, half, half, paint);
        surface.Canvas.DrawRect(half, half, half, half, paint);
        return SpriteImage.Of(surface.Snapshot());
    }

    public void Dispose() => standIn?.Page.Image?.Dispose();
}
