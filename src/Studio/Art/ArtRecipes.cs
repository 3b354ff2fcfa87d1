/*
 * Turns the drawings in four folders into a list of recipes, each of which writes one part of a
 * bundle when it is run. All hands the files or their elements to the method for their folder,
 * which picks bundle, names, scale and skins by file name, role or id. The painting waits in the
 * writer callbacks, so asking for the list reads the XML but draws nothing. Several recipes may
 * name the same bundle; ArtCommand runs them first and then joins their parts. Without pictures
 * the same recipes come out, but Kind leaves them no sizes and Add writes bare skeletons.
 */
using System.Xml.Linq;
using Engine;
using SkiaSharp;

namespace Studio;

/// <summary>Which drawing goes into which bundle, under which name and in which size.</summary>
/// <param name="large">Also in the size for displays of more than 2500 pixels in height, which takes as long as all others together.</param>
sealed class ArtRecipes(ArtLibrary library, bool pictures = true, bool large = false)
{
    const float LargeStep = 1.6f;

    /// <summary>The game loads heroes at 0.53 and all others at 0.4 and means: as large as drawn.</summary>
    const float HeroSize = 1 / .53f, UnitSize = 1 / .4f;
    /// <summary>
    /// A small card has 248 × 262 = 64,976 square units, under AtlasMaker's limit of 90,000, so it
    /// can share a page with heads and busts. A large one has 225,320 and gets a page of its own.
    /// </summary>
    static readonly SKSize SmallCard = new(248, 262), LargeCard = new(430, 524);

    /// <summary>
    /// The list holds the steps of size, the number after it is the quality. Kind must filter the
    /// steps before use, or the large one gets into ordinary builds.
    /// </summary>
    static readonly Picture
        Moving = new([.5f, 1, LargeStep], 86),
        Full = new([2], 80),
        Sharp = new([.5f, 1, LargeStep], 100),
        Card = new([.5f, 1], 90),
        Land = new([.5f, 1], 84),
        Landscape = new([.5f, 1], 86);

    /// <summary>Lands that panels show as a still picture, under their id: which part of them.</summary>
    static readonly Dictionary<string, SKRect> Windows = new()
    {
        ["310111"] = new(652, 560, 1652, 890), ["310112"] = new(652, 560, 1652, 890), ["310113"] = new(652, 560, 1652, 890),
        ["arena"] = new(632, 540, 1672, 890), ["320102"] = new(640, 300, 1664, 940),
        ["320001"] = new(486, 700, 1818, 1005), ["320002"] = new(486, 700, 1818, 1005), ["320003"] = new(486, 700, 1818, 1005),
    };

    /// <summary>What is needed before any bundle is loaded; it lies beside the program.</summary>
    public const string Packaged = "Interface";

    public IEnumerable<Recipe> All()
    {
        IEnumerable<Recipe> all =
        [
            .. Files("interface").Select(f => Sprites(Packaged, f, Sharp, source => Drawing.Sprites(library, source).Select(d => Cut.Of(d)))),
            .. Files("icons").SelectMany(Icons),
            .. Files("figures").SelectMany(ArtLibrary.Load).SelectMany(Figures),
            .. Files("scenery").SelectMany(ArtLibrary.Load).SelectMany(Lands),
        ];
        // Skeleton parts lie in a folder of their own, so that they don't overwrite the parts with
        // pictures.
        return all.Select(r => r with { Folder = pictures ? "art" : "skeletons/parts" });
    }

    /// <summary>
    /// Ordinal order keeps the list the same whatever the machine's language or file system.
    /// </summary>
    static IEnumerable<string> Files(string folder) => Directory.EnumerateFiles(Project.Content("art/" + folder), "*.xml").Order(StringComparer.Ordinal);

    Recipe Sprites(string bundle, string file, Picture kind, Func<XElement, IEnumerable<Cut>> cuts)
    {
        string name = Path.GetFileNameWithoutExtension(file);
        var sources = ArtLibrary.Load(file).ToList();
        // The text of all sources goes along because it changes whenever one of the pictures may.
        // The cuts are worked out only when the writer runs.
        return new(bundle, name, string.Concat(sources.Select(library.Sources)), writer => AtlasMaker.Add(writer, bundle, name, sources.SelectMany(cuts), Kind(kind)));
    }

    /// <summary>
    /// Comparing floats exactly works here because the lists use the constant itself. Without
    /// pictures no step is left, yet the atlases are still written with their names.
    /// </summary>
    Picture Kind(Picture kind) => kind with { Steps = [.. kind.Steps.Where(step => pictures && (large || step != LargeStep))] };

    /// <summary>Square icons share an atlas. Pictures of stories and offers have one each, named after them.</summary>
    IEnumerable<Recipe> Icons(string file)
    {
        if (Path.GetFileNameWithoutExtension(file) is not ("story" or "offers"))
        {
            yield return Sprites("Icons", file, Card, source => [Icon(source)]);
            yield break;
        }
        // Ids are grouped by what stands before the first underscore: "12_1" and "12_2" share the
        // recipe "12".
        foreach (var group in ArtLibrary.Load(file).GroupBy(e => e.Need("id").Split('_')[0]))
        {
            bool story = file.EndsWith("story.xml", StringComparison.Ordinal);
            // Story sprites keep their own ids, while an offer's sprite takes the name of its
            // group.
            yield return new(story ? "StoryImage" : "Shop_Banner", group.Key, string.Concat(group.Select(library.Sources)), writer =>
                AtlasMaker.Add(writer, group.Key + "Atlas", group.Key, group.Select(e => Cut.Of(new(library, e, []), name: story ? null : group.Key)), Kind(Landscape)));
        }
    }

    /// <summary>Icons are drawn on about 100 units and mostly shown a little larger.</summary>
    Cut Icon(XElement source)
    {
        var drawing = new Drawing(library, source, []);
        // A frame 100 wide is scaled by 1.36 and comes out 136 wide. From 200 on, a drawing keeps
        // its size.
        return Cut.Of(drawing, drawing.Frame.Width < 200 ? 136 / drawing.Frame.Width : 1);
    }

    IEnumerable<Recipe> Figures(XElement source)
    {
        string id = source.Need("id"), sources = library.Sources(source);
        // Only heroes with an id of seven characters become costumes; one ending in "07" gives
        // 100007 and 110007. Any other hero goes on below as a unit with the skin "default".
        if (source.Attribute("role")?.Value == "hero" && id.Length == 7)
        {
            yield return Costume("1000" + id[^2..], "default");
            yield return Costume("1100" + id[^2..], "Girl");
            yield break;
        }
        string? role = source.Attribute("role")?.Value;
        bool companion = role == "companion";
        string[] skins = role switch
        {
            "hero" => ["default"],
            "companion" => ["Char_1", "Char_2"],
            "boss" => ["Char_1"],
            _ => ["Char_1", .. Drawing.SkinNames(source)],
        };
        yield return new("Unit", id, sources, writer => Add(writer, id, Jointed.Of(library, source, skins, UnitSize), Moving));
        if (!companion) yield break;

        // The skins are two separate figures here, the second marked "_L", whereas the Unit bundle
        // has both in one. Only the idle animation is kept.
        yield return new("Unit_Full", id, sources, writer =>
        {
            Add(writer, id, Jointed.Of(library, source, ["Char_1"], 2).Only("Idle"), Full);
            Add(writer, id + "_L", Jointed.Of(library, source, ["Char_2"], 2).Only("Idle"), Full);
        });
        yield return new("Icons", id, sources, writer =>
        {
            var figure = Jointed.Of(library, source, skins);
            Portraits plain = new(figure, 0), linked = new(figure, 1);
            AtlasMaker.Add(writer, "Icons", id, [plain.Head(id + "_S"), plain.Bust(id + "_B", 160, 160), Small(plain), linked.Bust(id + "_B_L", 160, 160)], Kind(Card));
            // This atlas repeats the sprite names of the one above, so it must be a different
            // atlas, and "/link" keeps its page names apart as well.
            AtlasMaker.Add(writer, "LinkAtlas", id + "/link", [linked.Head(id + "_S"), linked.Bust(id + "_B", 160, 160), Small(linked)], Kind(Card));
        });
        yield return new("Card_M", id, sources, writer => LargePicture(writer, "Char_1"));
        yield return new("Card_M_L", id, sources, writer => LargePicture(writer, "Char_2"));

        Cut Small(Portraits of) => of.Whole(id + "_C", SmallCard, new(26, 34, 222, 196));

        void LargePicture(BundleWriter writer, string skin) => AtlasMaker.Add(writer, id + "_MAtlas", id + "_M",
            [new Portraits(Jointed.Of(library, source, [skin]), 0).Whole(id + "_M", LargeCard, new(48, 70, 382, 440))], Kind(Card));

        // Both costumes come from the same drawing; adding the skin makes their source texts
        // differ.
        Recipe Costume(string costume, string skin) => new("Costume", costume, sources + skin, writer =>
        {
            var figure = Jointed.Of(library, source, [skin], HeroSize);
            Add(writer, costume, figure, Moving);
            var portrait = new Portraits(Jointed.Of(library, source, [skin]), 0);
            AtlasMaker.Add(writer, "Costumes", costume + "/portrait", [portrait.Head(costume + "_S"), portrait.Bust(costume, 104, 106)], Kind(Card));
        });
    }

    void Add(BundleWriter writer, string id, Jointed figure, Picture kind)
    {
        if (pictures) FigureMaker.Add(writer, id, figure, Kind(kind));
        else FigureMaker.AddSkeleton(writer, id, figure);
    }

    /// <summary>Lands scroll in layers; the rooms of the hide-out are single pictures.</summary>
    IEnumerable<Recipe> Lands(XElement source)
    {
        string id = source.Need("id");
        bool room = id.StartsWith("myroom", StringComparison.Ordinal);
        if (Windows.ContainsKey(id)) yield return Still(source, id);
        yield return new(room ? "Myroom" : "BattleBackground", id, library.Sources(source), writer =>
        {
            // A room's window is 1064 × 1100, over AtlasMaker's limit of 500,000 square units, so
            // it gets its own page and no step above 1.
            var scene = new Drawing(library, source, []);
            if (room) AtlasMaker.Add(writer, id + "Atlas", id, [Window(scene, id, new(620, 0, 1684, 1100))], Kind(Landscape));
            else
            {
                // Land goes in without passing through Kind. That holds only while it has no large
                // step and this line is skipped without pictures.
                if (pictures) SceneryMaker.Add(writer, scene, Land);
                // The two names stand for the layers behind the ground and from the ground on.
                var whole = new SKSize(Scenery.Width, Scenery.Height);
                // Written without pictures too; both entries name no page and give the size of the
                // whole land.
                writer.Add(AssetKind.Atlas, id + "Atlas", Atlas.Write([new(id + "_background", "", default, whole, null), new(id + "_front", "", default, whole, null)]));
            }
        });
    }

    Recipe Still(XElement source, string id) => new("Icons", id, library.Sources(source), writer =>
        AtlasMaker.Add(writer, "Icons", id, [Window(new(library, source, []), id, Windows[id])], Kind(Landscape)));

    /// <summary>A part of a scene as a still picture.</summary>
    static Cut Window(Drawing scene, string name, SKRect part) => new(name, part.Size, canvas =>
    {
        // Moves the part's upper left corner to 0,0, where a cut is drawn from.
        canvas.Translate(-part.Left, -part.Top);
        scene.Draw(canvas);
    });
}
