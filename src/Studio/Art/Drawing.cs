using System.Xml.Linq;
using Engine;
using SkiaSharp;

namespace Studio;

/// <summary>A run of drawing that moves as one: everything on the same bone, shown in the same state ("slot:name,name" or "").</summary>
sealed record Painted(string Bone, string State, SKPicture Picture);

/// <summary>A bone as it is drawn. All places are those of the standing figure.</summary>
sealed record Joint(string Id, string? Parent, SKPoint At, SKPoint? Tip, string? Aim, float Spring);

/// <summary>A figure, icon, scene or sprite in one of its skins, painted but not yet turned into pixels.</summary>
sealed class Drawing
{
    readonly Dictionary<string, string> settings = [];

    public string Id { get; }
    public XElement Source { get; }
    public string Kind => Source.Name.LocalName;

    /// <summary>The space it takes; the game's pictures are cut to it.</summary>
    public SKRect Frame { get; }
    public IReadOnlyList<Painted> Pieces { get; }
    public IReadOnlyDictionary<string, Joint> Joints { get; }
    public IReadOnlyList<string> Complaints { get; }

    /// <summary>Edges of a sprite that keep their size when it is stretched.</summary>
    public Slice? Slice { get; }

    public Drawing(ArtLibrary library, XElement source, IReadOnlyCollection<string> skins, string? id = null)
    {
        Source = source;
        Id = id ?? source.Need("id");
        var family = source.Attribute("rig") is { } rig ? library.Family(rig.Value).Append(source) : [source];
        foreach (var (key, value) in family.SelectMany(e => e.Values())) settings[key] = value;

        bool left = Setting("face") == "left";
        var painter = new Painter(library, Kind, skins, new(left || Kind == "icon" ? -1 : Kind == "sprite" ? 0 : 1, -1));
        foreach (var e in family) painter.Add(e, mirror: left && e.Name == "rig");
        (Pieces, Complaints) = painter.Finish();
        Joints = painter.Joints;

        if (Setting("slice") is { } slice && Shapes.Numbers(slice) is [var l, var t, var r, var b]) Slice = new(l, t, r, b);
        float[] f = Kind == "sprite" ? [0, 0, .. Shapes.Numbers(source.Need("size"))]
            : Shapes.Numbers(Setting("frame") ?? (Kind == "icon" ? "0,0,100,100" : $"0,0,{Scenery.Width},{Scenery.Height}"));
        Frame = SKRect.Create(f[0], f[1], f[2], f[3]);
    }

    /// <summary>An element's own setting or that of its family.</summary>
    public string? Setting(string name) => settings.GetValueOrDefault(name);

    /// <summary>All that a sprite element stands for: itself, and one sprite more for every skin with a name.</summary>
    public static IEnumerable<Drawing> Sprites(ArtLibrary library, XElement source) =>
        SkinNames(source).Select(name => new Drawing(library, source, [name], name)).Prepend(new(library, source, []));

    public static IEnumerable<string> SkinNames(XElement source) => source.Elements("skin").Select(s => s.Attribute("name")?.Value).OfType<string>();

    /// <summary>Paints everything as it stands, without bones and with one look of each face.</summary>
    public void Draw(SKCanvas canvas)
    {
        foreach (var run in (Kind == "scene" ? Pieces : Still()).GroupBy(p => Kind == "scene" ? p.Bone : ""))
        {
            if (Kind == "scene") canvas.SaveLayer(); // a layer's grain must not reach the layers behind it
            foreach (var piece in run) canvas.DrawPicture(piece.Picture);
            if (Kind != "scene") continue;
            Grain.Lay(canvas, Frame, GrainOf(Source.Elements("layer").First(l => l.Need("id") == run.Key)));
            canvas.Restore();
        }
    }

    /// <summary>Of all that has several states only one: the drawing's own, or else the one that is drawn first.</summary>
    IEnumerable<Painted> Still()
    {
        var looks = new Dictionary<string, string>();
        foreach (var piece in Pieces)
        {
            if (piece.State.Split(':') is not [var slot, var names]) { yield return piece; continue; }
            string[] states = names.Split(',');
            looks.TryAdd(slot, Setting(slot) ?? states[0]);
            if (states.Contains(looks[slot])) yield return piece;
        }
    }

    /// <summary>How rough a layer's paper is, 0 to 1.</summary>
    public static float GrainOf(XElement layer) => ((float?)layer.Attribute("grain") ?? 0) / 100;
}
