using SkiaSharp;

namespace Engine;

/// <summary>The bundles that a host holds open. They share the detail of its window.</summary>
public sealed class Bundles : IDisposable
{
    readonly List<Bundle> open = [];
    float detail = 1;

    /// <summary>Pixels for one unit of a screen 1080 wide, set by the window.</summary>
    public float Detail
    {
        get => detail;
        set
        {
            detail = value;
            foreach (var bundle in open) bundle.Detail = value;
        }
    }

    /// <summary>Opens a bundle, or fails with the reason.</summary>
    public Bundle Open(string path)
    {
        var bundle = Bundle.Open(path);
        bundle.Detail = detail;
        open.Add(bundle);
        return bundle;
    }

    /// <summary>The open bundle of this name, or none.</summary>
    public Bundle? Find(string name)
    {
        foreach (var bundle in open) if (bundle.Name == name) return bundle;
        return null;
    }

    /// <summary>The sprite of this name in any open bundle, the first opened first; none when no bundle has it.</summary>
    public SpriteImage? Sprite(string? name)
    {
        foreach (var bundle in open)
            if (bundle.Sprite(name) is { } sprite) return sprite;
        return null;
    }

    /// <summary>Frees what nobody has drawn or used since the last call, e.g. after a change of the land.</summary>
    public void ReleaseUnused()
    {
        // What is seen may not have been painted for long.
        foreach (PaintOrder.Place place in Host.Current.Stage.Order.Places)
            if (place.Node.TryGet<Sprite>() is { } sprite) sprite.Picture?.Page.Keep();
        var freed = new List<SKImage>();
        foreach (var bundle in open) bundle.ReleaseUnused(freed);
        FreedMemory.GiveBack(freed);
    }

    public void Dispose()
    {
        foreach (var bundle in open) bundle.Dispose();
        open.Clear();
    }
}
