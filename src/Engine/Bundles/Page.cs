using SkiaSharp;

namespace Engine;

/// <summary>
/// One picture file of a bundle, stored in several sizes and decoded when first drawn. Keep the page, never its
/// <see cref="Image"/>: that goes when the page is released.
/// </summary>
public sealed class Page
{
    /// <summary>The sizes in which pictures may be stored, in pixels for one unit.</summary>
    public static readonly float[] Steps = [.5f, 1, 1.6f, 2];

    /// <summary>A picture drawn a fifth larger than it is still looks sharp.</summary>
    const float Stretch = 1.2f;

    /// <summary>Up to so many pixels for one unit, the sizes that all pictures have are sharp.</summary>
    public const float CommonDetail = 1 * Stretch;

    /// <summary>The page of sprites whose picture was not built: sizes are known, nothing is drawn.</summary>
    internal static readonly Page Missing = new(null, "", []);

    sealed class Size(float scale)
    {
        public readonly float Scale = scale;
        public volatile SKImage? Image;
        public volatile bool Used, Damaged;
    }

    readonly Bundle? bundle;
    readonly string name;
    readonly Size[] sizes;
    readonly Lock decoding = new();

    Page(Bundle? bundle, string name, Size[] sizes) => (this.bundle, this.name, this.sizes) = (bundle, name, sizes);

    /// <summary>A page that is no file's: it keeps its picture.</summary>
    public Page(SKImage image, float scale = 1) : this(null, "", [new(scale) { Image = image }]) { }

    /// <summary>Pixels of <see cref="Image"/> for one unit.</summary>
    public float Scale => Choose(Detail)?.Scale ?? 1;

    /// <summary>The picture, or none when its file is missing or damaged. Asking from a worker thread decodes it ahead of time.</summary>
    public SKImage? Image => ImageFor(Detail, out _);

    float Detail => bundle?.Detail ?? 1;

    /// <summary>The picture in the smallest stored size that is sharp at so many pixels for one unit.</summary>
    /// <param name="scale">Pixels of the picture for one unit.</param>
    public SKImage? ImageFor(float detail, out float scale)
    {
        var size = Choose(detail);
        scale = size?.Scale ?? 1;
        if (size == null) return null;
        if (!size.Used) size.Used = true;
        return size.Image ?? Decode(size);
    }

    /// <summary>Whether the picture for this detail is at hand, or there is none.</summary>
    internal bool Has(float detail) => Choose(detail) is not { Image: null, Damaged: false };

    /// <summary>Counts as drawn, if it has been.</summary>
    internal void Keep()
    {
        if (Choose(Detail) is { Image: not null } size) size.Used = true;
    }

    /// <summary>Name of a picture's asset in one of its sizes.</summary>
    public static string Asset(string name, float step) => FormattableString.Invariant($"{name}@{step}");

    internal static Page? Find(Bundle bundle, string name)
    {
        Size[] sizes = Array.ConvertAll(Array.FindAll(Steps, step => bundle.Has(AssetKind.Picture, Asset(name, step))), step => new Size(step));
        return sizes.Length > 0 ? new(bundle, name, sizes) : null;
    }

    Size? Choose(float detail)
    {
        foreach (var size in sizes) if (size.Scale * Stretch >= detail) return size;
        return sizes.Length > 0 ? sizes[^1] : null;
    }

    /// <summary>Lets go what nobody has drawn since the last call, and adds it to what is to be freed.</summary>
    internal void ReleaseUnused(List<SKImage> freed)
    {
        foreach (var size in sizes)
        {
            // One that is being decoded has none yet, and is wanted: nobody waits for it here.
            if (size is { Used: false, Image: not null } && Take(size) is { } image) freed.Add(image);
            size.Used = false;
        }
    }

    internal void Release()
    {
        foreach (var size in sizes) Take(size)?.Dispose();
    }

    /// <summary>The decoded picture, which the page no longer has; none for one that is no file's.</summary>
    SKImage? Take(Size size)
    {
        if (bundle == null) return null;
        lock (decoding)
        {
            SKImage? image = size.Image;
            size.Image = null;
            return image;
        }
    }

    SKImage? Decode(Size size)
    {
        if (bundle == null || size.Damaged) return null;
        lock (decoding)
        {
            if (size.Image != null) return size.Image;
            using var data = bundle.Data(AssetKind.Picture, Asset(name, size.Scale));
            using var codec = data == null ? null : SKCodec.Create(data);
            using var bitmap = codec == null ? null : SKBitmap.Decode(codec);
            size.Damaged = bitmap == null;
            if (bitmap == null) return null;
            bitmap.SetImmutable();
            return size.Image = SKImage.FromBitmap(bitmap);
        }
    }
}
