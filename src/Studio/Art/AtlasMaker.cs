using Engine;
using SkiaSharp;

namespace Studio;

/// <summary>A sprite to be made: its own size in units of the screen, and how it is drawn into it from 0,0.</summary>
sealed record Cut(string Name, SKSize Size, Action<SKCanvas> Draw, Slice? Slice = null)
{
    /// <summary>A drawing in its frame, made larger or smaller.</summary>
    public static Cut Of(Drawing drawing, float scale = 1, string? name = null) =>
        new(name ?? drawing.Id, new(drawing.Frame.Width * scale, drawing.Frame.Height * scale), canvas =>
        {
            canvas.Scale(scale);
            canvas.Translate(-drawing.Frame.Left, -drawing.Frame.Top);
            drawing.Draw(canvas);
        }, drawing.Slice);
}

/// <summary>Makes sprites and the atlas that names them.</summary>
static class AtlasMaker
{
    /// <summary>
    /// Sprites of more square units get a page of their own, so that it is decoded only when they show; the largest, whole
    /// backgrounds, are kept less closely and have no size for large displays.
    /// </summary>
    const int Large = 90_000, Huge = 500_000;

    /// <param name="page">First part of the names of the pages; the bundle must not have it yet.</param>
    public static void Add(BundleWriter bundle, string atlas, string page, IEnumerable<Cut> cuts, Picture kind)
    {
        var entries = new List<Atlas.Entry>();
        foreach (var group in cuts.GroupBy(c => Area(c) > Large ? $"{page}/{c.Name}" : page))
        {
            var sprites = group.ToArray();
            var places = PageMaker.Add(bundle, group.Key, [.. sprites.Select(s =>
                new PageMaker.Shot(new(0, 0, (int)MathF.Ceiling(s.Size.Width), (int)MathF.Ceiling(s.Size.Height)), s.Draw))],
                Area(sprites[0]) < Huge ? kind : kind with { Steps = [.. kind.Steps.Where(s => s <= 1)], Quality = Math.Min(kind.Quality, 90) });
            entries.AddRange(sprites.Select((s, i) => new Atlas.Entry(s.Name, group.Key, places[i], s.Size, s.Slice)));
        }
        bundle.Add(AssetKind.Atlas, atlas, Atlas.Write(entries));
    }

    static float Area(Cut cut) => cut.Size.Width * cut.Size.Height;
}
