using System.Collections.Concurrent;
using System.Text;
using Microsoft.Win32.SafeHandles;
using SkiaSharp;

namespace Engine;

/// <summary>
/// A file of pictures, atlases, figures, sounds and texts. Only its table is read at once; everything else when it is
/// first asked for. All getters may be called from any thread; they answer none for what is missing, damaged or of
/// another kind, and never fail.
/// </summary>
public sealed class Bundle : IDisposable
{
    /// <summary>What a bundle's file name ends with.</summary>
    public const string Suffix = ".bundle";

    readonly SafeFileHandle file;
    readonly Dictionary<string, BundleFile.Place>[] places;
    readonly ConcurrentDictionary<string, Page?> pages = new();
    readonly ConcurrentDictionary<string, Atlas?> atlases = new();
    readonly Shelf<Clip> clips;
    readonly Shelf<SkeletonData.Shared> figures;
    readonly Lazy<Dictionary<string, SpriteImage>> sprites;

    Bundle(string path)
    {
        Name = Path.GetFileNameWithoutExtension(path);
        file = File.OpenHandle(path, share: FileShare.Read | FileShare.Delete); // a newer one may take its place
        try
        {
            using var table = new FileStream(new SafeFileHandle(file.DangerousGetHandle(), ownsHandle: false), FileAccess.Read);
            places = BundleFile.ReadTable(table);
        }
        catch
        {
            file.Dispose();
            throw;
        }
        sprites = new(FindSprites);
        figures = new(ReadFigure);
        clips = new(name => Bytes(AssetKind.Sound, name) is { } content ? Clip.Read(name, content) : null);
    }

    /// <summary>Opens a bundle. This alone fails, with the reason, when the file is missing or damaged.</summary>
    public static Bundle Open(string path) => new(path);

    public string Name { get; }

    /// <summary>Pixels for one unit of a screen 1080 wide. Pictures are decoded in the next size that suffices.</summary>
    public float Detail { get; set; } = 1;

    /// <summary>The names of all assets of a kind.</summary>
    public IEnumerable<string> Names(AssetKind kind)
    {
        foreach ((string name, _) in places[(int)kind]) yield return name;
    }

    public bool Has(AssetKind kind, string name) => places[(int)kind].ContainsKey(name);

    /// <summary>An asset as it lies in the file, e.g. an encoded sound.</summary>
    public byte[]? Bytes(AssetKind kind, string? name)
    {
        if (name == null || !places[(int)kind].TryGetValue(name, out var place)) return null;
        var content = new byte[place.Length];
        try { return RandomAccess.Read(file, content, place.Offset) == content.Length ? content : null; }
        catch (Exception e) when (e is IOException or ObjectDisposedException) { return null; }
    }

    /// <summary>The same outside the memory that is collected: it goes as soon as it is disposed of.</summary>
    internal unsafe SKData? Data(AssetKind kind, string name)
    {
        if (!places[(int)kind].TryGetValue(name, out var place)) return null;
        SKData content = SKData.Create(place.Length);
        try { if (RandomAccess.Read(file, new Span<byte>((void*)content.Data, place.Length), place.Offset) == place.Length) return content; }
        catch (Exception e) when (e is IOException or ObjectDisposedException) { }
        content.Dispose();
        return null;
    }

    public string? Text(string? name) => Bytes(AssetKind.Text, name) is { } content ? Encoding.UTF8.GetString(content) : null;

    /// <summary>A whole picture; always the same object for the same name.</summary>
    public Page? Texture(string? name) => name == null ? null : pages.GetOrAdd(name, n => Page.Find(this, n));

    /// <summary>The pictures of one sheet by their names; always the same object for the same name.</summary>
    public Atlas? Atlas(string? name) => name == null ? null : atlases.GetOrAdd(name, n => Engine.Atlas.Read(this, n));

    /// <summary>A figure, ready to be shown in a size of its own.</summary>
    public SkeletonData? Skeleton(string? id) =>
        id != null && figures.Get(id) is { } figure ? new(figure) : null;

    /// <summary>A sound; always the same object for the same name.</summary>
    public Clip? Sound(string? name) => name == null ? null : clips.Get(name);

    /// <summary>
    /// A sprite by its own name alone. Atlases named "…Atlas" are left out: they repeat names and are asked for themselves.
    /// </summary>
    public SpriteImage? Sprite(string? name) => name != null && sprites.Value.TryGetValue(name, out var sprite) ? sprite : null;

    /// <summary>Lets go every decoded picture that nobody has drawn since the last call, and figures and sounds that nobody uses any more. They come back when they are needed.</summary>
    /// <param name="freed">Gets the pictures, which are to be disposed of.</param>
    internal void ReleaseUnused(List<SKImage> freed)
    {
        figures.ReleaseUnused();
        clips.ReleaseUnused();
        foreach (var page in pages.Values) page?.ReleaseUnused(freed);
    }

    public void Dispose()
    {
        foreach (var page in pages.Values) page?.Release();
        file.Dispose();
    }

    SkeletonData.Shared? ReadFigure(string id)
    {
        if (Bytes(AssetKind.Text, SkeletonFile.Asset(id)) is not { } content) return null;
        try { return new(SkeletonFile.Read(content), this, id); }
        catch (Exception e) when (BundleFile.IsDamage(e)) { return null; }
    }

    Dictionary<string, SpriteImage> FindSprites()
    {
        var all = new Dictionary<string, SpriteImage>();
        foreach (string name in Names(AssetKind.Atlas).Where(n => !n.EndsWith("Atlas", StringComparison.Ordinal)))
            foreach (var sprite in Atlas(name)?.Sprites ?? []) all.TryAdd(sprite.Name, sprite);
        return all;
    }
}
