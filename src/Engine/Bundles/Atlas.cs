using System.Text;
using SkiaSharp;

namespace Engine;

/// <summary>Widths of the edges that keep their size when a sprite is stretched, in units.</summary>
public sealed record Slice(float Left, float Top, float Right, float Bottom);

/// <summary>One picture for a widget: a part of a page. It stays valid as long as its bundle is open.</summary>
public sealed class SpriteImage(string name, Page page, SKRectI area, SKSize size, Slice? slice = null)
{
    public string Name => name;
    public Page Page => page;

    /// <summary>Its own size in units of a screen 1080 wide.</summary>
    public SKSize Size => size;

    /// <summary>Edges that keep their size, or none: then the whole picture scales.</summary>
    public Slice? Slice => slice;

    /// <summary>Where it lies on <see cref="Page.Image"/>, in pixels. Ask anew for every drawing: the page may have changed its size.</summary>
    public SKRect Source
    {
        get
        {
            float s = page.Scale;
            return new(area.Left * s, area.Top * s, area.Right * s, area.Bottom * s);
        }
    }

    /// <summary>A sprite that is a whole picture of its own.</summary>
    public static SpriteImage Of(SKImage image, float scale = 1) =>
        new("", new(image, scale), new(0, 0, (int)(image.Width / scale), (int)(image.Height / scale)), new(image.Width / scale, image.Height / scale));
}

/// <summary>Sprites that share pages, found by name.</summary>
public sealed class Atlas
{
    readonly Dictionary<string, SpriteImage> sprites = [];

    public IEnumerable<SpriteImage> Sprites => sprites.Values;

    public SpriteImage? Sprite(string? name) => name != null && sprites.TryGetValue(name, out var sprite) ? sprite : null;

    /// <summary>The place of a sprite on a page, as it stands in an atlas's asset. Places are in units, at a scale of 1.</summary>
    public sealed record Entry(string Name, string Page, SKRectI Area, SKSize Size, Slice? Slice);

    public static byte[] Write(IReadOnlyCollection<Entry> entries)
    {
        var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream, Encoding.UTF8);
        writer.Write(entries.Count);
        foreach (var e in entries)
        {
            writer.Write(e.Name);
            writer.Write(e.Page);
            foreach (int n in new[] { e.Area.Left, e.Area.Top, e.Area.Right, e.Area.Bottom }) writer.Write(n);
            writer.Write(e.Size.Width);
            writer.Write(e.Size.Height);
            writer.Write(e.Slice != null);
            if (e.Slice is { } s) foreach (float n in new[] { s.Left, s.Top, s.Right, s.Bottom }) writer.Write(n);
        }
        return stream.ToArray();
    }

    /// <summary>The sprites of an atlas's asset.</summary>
    public static IEnumerable<Entry> Entries(byte[] content)
    {
        using var reader = new BinaryReader(new MemoryStream(content), Encoding.UTF8);
        for (int left = reader.ReadInt32(); left > 0; left--)
            yield return new(reader.ReadString(), reader.ReadString(),
                new(reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32()), new(reader.ReadSingle(), reader.ReadSingle()),
                reader.ReadBoolean() ? new(reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle()) : null);
    }

    internal static Atlas? Read(Bundle bundle, string name)
    {
        if (bundle.Bytes(AssetKind.Atlas, name) is not { } content) return null;
        var atlas = new Atlas();
        try
        {
            foreach (var e in Entries(content))
                atlas.sprites[e.Name] = new(e.Name, bundle.Texture(e.Page) ?? Page.Missing, e.Area, e.Size, e.Slice);
        }
        catch (Exception e) when (BundleFile.IsDamage(e)) { return null; }
        return atlas;
    }
}
