using SkiaSharp;

namespace Engine;

/// <summary>
/// One picture file of a bundle, decoded when first drawn. Keep the page, never its <see cref="Image"/>: that goes when the
/// page is released or the window changes its size.
/// </summary>
public sealed class Page
{
    /// <summary>The sizes in which pictures may be stored, in pixels for one unit.</summary>
    public static readonly float[] Steps = [.5f, 1, 2];

    readonly Bundle? bundle;
    readonly string name;
    readonly Lock decoding = new();
    volatile SKImage? image;
    volatile bool used, damaged;

    Page(Bundle? bundle, string name)
    {
        this.bundle = bundle;
        this.name = name;
    }

    /// <summary>A page that is no file's: it keeps its picture.</summary>
    public Page(SKImage image, float scale = 1) : this(null, "") => (this.image, Scale) = (image, scale);

    /// <summary>The page of sprites whose picture was not built: sizes are known, nothing is drawn.</summary>
    internal static readonly Page Missing = new(null, "");

    /// <summary>Pixels of <see cref="Image"/> for one unit.</summary>
    public float Scale { get; private set; } = 1;

    /// <summary>The picture, or none when its file is missing or damaged. Asking from a worker thread decodes it ahead of time.</summary>
    public SKImage? Image
    {
        get
        {
            if (!used) used = true;
            return image ?? Decode();
        }
    }

    /// <summary>Name of a picture's asset in one of its sizes.</summary>
    public static string Asset(string name, float step) => FormattableString.Invariant($"{name}@{step}");

    internal static Page? Find(Bundle bundle, string name)
    {
        var page = new Page(bundle, name);
        return page.Choose(bundle.Detail) ? page : null;
    }

    /// <summary>Turns to the smallest stored size that is sharp at this detail (a sixth larger than drawn still is).</summary>
    internal bool Choose(float detail)
    {
        float best = 0;
        foreach (float step in Steps)
            if (bundle!.Has(AssetKind.Picture, Asset(name, step)) && best * 1.2f < detail) best = step;
        if (best == 0) return false;
        if (best != Scale) lock (decoding) { Release(); Scale = best; }
        return true;
    }

    internal void ReleaseUnused()
    {
        if (!used) Release();
        used = false;
    }

    internal void Release()
    {
        if (bundle == null) return;
        lock (decoding)
        {
            image?.Dispose();
            image = null;
        }
    }

    SKImage? Decode()
    {
        if (bundle == null || damaged) return null;
        lock (decoding)
        {
            if (image != null) return image;
            using var data = bundle.Bytes(AssetKind.Picture, Asset(name, Scale)) is { } content ? SKData.CreateCopy(content) : null;
            using var codec = data == null ? null : SKCodec.Create(data);
            using var bitmap = codec == null ? null : SKBitmap.Decode(codec);
            if (bitmap == null) { damaged = true; return null; }
            bitmap.SetImmutable();
            return image = SKImage.FromBitmap(bitmap);
        }
    }
}
