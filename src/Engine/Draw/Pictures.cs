using SkiaSharp;

namespace Engine;

/// <summary>Finds pictures by name. A missing one is shown as a bright stand-in and named once in the log.</summary>
public sealed class Pictures : IDisposable
{
    readonly Bundles bundles = Host.Current.Service<Bundles>();
    readonly HashSet<string> missing = [];
    SpriteImage? standIn;

    /// <summary>The picture in the atlas or, else, in any open bundle; none when it is missing.</summary>
    public SpriteImage? Find(string name, Atlas? atlas = null) => atlas?.Sprite(name) ?? bundles.Sprite(name);

    /// <summary>What is shown in place of a missing picture.</summary>
    public SpriteImage StandIn(string name)
    {
        if (missing.Add(name)) Host.Current.Log.Info($"There is no picture \"{name}\".");
        return standIn ??= MakeStandIn();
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
