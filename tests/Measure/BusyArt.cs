/*
 * Writes a bundle to the temporary folder with just the images and figures that BusyScene names.
 * Make puts the sprites on a page, adds an atlas of where they lie, then the figures. The process
 * id keeps the files of simultaneous runs apart, and the caller has to delete the file.
 */
using Bench;
using SkiaSharp;
using Studio;

namespace Tests;

/// <summary>The pictures and figures of the busy scene, made from the game's own art.</summary>
static class BusyArt
{
    static readonly Picture Kind = new([.5f, 1], 100);

    /// <summary>Makes the bundle and answers its file.</summary>
    public static string Make()
    {
        string file = Path.Combine(Path.GetTempPath(), $"busy-{Environment.ProcessId}{Bundle.Suffix}");
        var library = new ArtLibrary(Project.Content("art/lib"));
        var bundle = new BundleWriter();
        Drawing[] sprites = [.. Directory.EnumerateFiles(Project.Content("art/interface"), "*.xml").SelectMany(ArtLibrary.Load)
            .SelectMany(e => Drawing.Sprites(library, e)).Where(d => BusyScene.Images.Contains(d.Id))];
        SKRectI[] places = PageMaker.Add(bundle, "busy", [.. sprites.Select(d => new PageMaker.Shot(SKRectI.Ceiling(d.Frame), d.Draw))], Kind);
        // Entry i takes places[i], so the sprites must keep the order in which they were put on
        // the page.
        bundle.Add(AssetKind.Atlas, "busy", Atlas.Write([.. sprites.Select((d, i) => new Atlas.Entry(d.Id, "busy", places[i], d.Frame.Size, d.Slice))]));
        foreach (string id in BusyScene.Figures)
            FigureMaker.Add(bundle, id, Jointed.Of(library, ArtLibrary.Load(Project.Content($"art/figures/{id}.xml")).First(), ["Char_1"]), Kind);
        bundle.Save(file);
        return file;
    }
}
