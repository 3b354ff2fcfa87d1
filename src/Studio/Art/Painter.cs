/*
 * Walks the elements of rigs and figures and gathers painted pieces, joints and complaints. Add
 * starts a walk: Children passes each element to Draw, which checks it, lets Enter work out its
 * Context and calls the method for its kind, which may come back to Children. Contexts are values,
 * so a change reaches only what stands inside, while the joints, named shapes and open recording
 * are shared by the whole painter and its calls of Add. The order of elements thus decides what
 * lies in front and what a shadow can fall on. Finish comes last, as it closes the open recording.
 */
using Engine;
using System.Xml.Linq;
using SkiaSharp;

namespace Studio;

/// <summary>Walks the elements of a figure and paints them into sprites, all in the coordinates of the standing figure.</summary>
sealed partial class Painter(ArtLibrary library, string kind, IReadOnlyCollection<string> skins, SKPoint sun)
{
    /// <summary>What an element inherits from those around it. Inner is the canvas of an enclosing piece, already clipped to it.</summary>
    readonly record struct Context(SKMatrix Matrix, Palette Colours, string Bone, string State, SKCanvas? Inner = null)
    {
        /// <summary>
        /// The root of the area factor, which turning and mirroring leave alone: a scale of 2,8
        /// gives 4.
        /// </summary>
        public float Size => MathF.Sqrt(MathF.Abs(Matrix.ScaleX * Matrix.ScaleY - Matrix.SkewX * Matrix.SkewY));
    }

    static readonly SKRect Everywhere = new(-4000, -4000, 6000, 4000);
    static readonly string[] Common = ["id", "at", "rot", "scale", "b", "state", "move", "if", "o", "round", "c", "dir", "blur", .. Shapes.ByName.Keys];
    /// <summary>
    /// The attributes each element may have; Draw refuses others, so a new attribute must be
    /// entered here before it can be read.
    /// </summary>
    static readonly Dictionary<string, string[]> Known = new()
    {
        ["p"] = [.. Common, "k", "rim", "w", "cool", "sh", "sh2", "warm", "ol", "cast", "fall"],
        ["f"] = [.. Common, "edge", "w"],
        ["s"] = [.. Common, "w", "dash"],
        ["sheet"] = [.. Common, "edge", "w"],
        ["glow"] = [.. Common, "r"],
        ["g"] = ["at", "rot", "scale", "b", "state", "move", "if"],
        ["bone"] = ["id", "in", "at", "tip", "aim", "spring", "if"],
        ["arm"] = ["side", "pts", "r", "hand", "c", "skin", "cuff", "if", "k"],
        ["layer"] = ["id", "par", "grain"],
    };
    /// <summary>
    /// What use keeps for itself; its other attributes are parameters for the part.
    /// </summary>
    static readonly string[] Placing = ["part", "at", "rot", "scale", "b", "state", "move", "if", "scatter"];

    /// <summary>
    /// The usual k, rim and w of a p element, before they are multiplied by Size.
    /// </summary>
    readonly (float Shade, float Rim, float Line) style = kind is "icon" or "sprite" ? (6, 2, 3.6f) : (10, 3.6f, 4.2f);
    readonly Dictionary<string, (SKPath Path, string Bone)> named = [];
    readonly List<Painted> pieces = [];
    readonly List<string> complaints = [];
    /// <summary>
    /// The open recording, or null between pieces; current tells its bone and state and counts only
    /// while there is one.
    /// </summary>
    SKPictureRecorder? recorder;
    (string Bone, string State) current;

    /// <summary>
    /// The root is there from the start because elements that name no bone are painted on it.
    /// </summary>
    public Dictionary<string, Joint> Joints { get; } = new() { ["root"] = new("root", null, default, null, null, 0) };

    /// <summary>Draws the children of a rig or figure; the joints of a rig turn round for figures that face left.</summary>
    public void Add(XElement root, bool mirror)
    {
        // Skins without a name always count, named ones only if asked for; each is laid on the
        // palette left by the one before.
        var colours = root.Elements("skin").Where(s => s.Attribute("name") is not { } name || skins.Contains(name.Value))
            .Aggregate(library.Colours(kind), (all, skin) => all.With(skin.Values()));
        Children(root, new(SKMatrix.CreateScale(mirror ? -1 : 1, 1), colours, "root", ""));
    }

    public (IReadOnlyList<Painted>, IReadOnlyList<string>) Finish()
    {
        EndPiece();
        // Checked only now, as a bone may be declared after the pieces that hang on it. Each
        // missing bone is reported once and its pieces are left out.
        foreach (var piece in pieces.Where(p => !Joints.ContainsKey(p.Bone)).DistinctBy(p => p.Bone)) complaints.Add($"no bone '{piece.Bone}'");
        return ([.. pieces.Where(p => Joints.ContainsKey(p.Bone))], complaints);
    }

    void Children(XElement e, Context at)
    {
        // Caught child by child, so the others are still painted. It also lets an enclosing piece
        // go on to restore its canvas when something inside it fails.
        foreach (var child in e.Elements())
            try { Draw(child, at); }
            catch (Exception x) when (x is FormatException or IndexOutOfRangeException) { complaints.Add($"{child.Place()}: {x.Message}"); }
    }

    void Draw(XElement e, Context at)
    {
        var name = e.Name.LocalName;
        if (name is "skin" or "anim" || !Wanted(e, at.Colours)) return;
        // Inside a piece everything goes into that piece's recording, which has a single bone and
        // state.
        if (at.Inner != null && (e.Attribute("b") ?? e.Attribute("state")) is { } late) throw new FormatException($"{late.Name}= has no effect inside a piece");
        // Must come before the check of attributes, since the names allowed here depend on the
        // part; Use checks them itself.
        if (name == "use") { Use(e, at); return; }
        if (!Known.TryGetValue(name, out var known)) throw new FormatException($"unknown element <{name}>");
        if (e.Attributes().FirstOrDefault(a => !known.Contains(a.Name.LocalName)) is { } odd) throw new FormatException($"<{name}> has no {odd.Name}=");
        switch (name)
        {
            case "bone": AddJoint(e, at); return;
            case "arm": Arm(e, at); return;
            case "layer": Layer(e, at); return;
        }
        // Bones, arms and layers have returned by now, as they work out their places without
        // Enter.
        at = Enter(e, at);
        switch (name)
        {
            case "g": Children(e, at); break;
            case "p": Piece(e, at); break;
            case "sheet": Sheet(e, at); break;
            case "f": Flat(e, at); break;
            case "s": Plain(e, at, Stroke(e, at)); break;
            case "glow": Glow(e, at); break;
        }
    }

    /// <summary>if="a b" asks for one of several skins or parameters, if="!a" for its absence.</summary>
    bool Wanted(XElement e, Palette colours) => e.Attribute("if") is not { } condition || condition.Value.Split(' ')
        .Any(word => word[0] == '!' ? !Has(word[1..], colours) : Has(word, colours));
    /// <summary>
    /// Words of a condition are joined by "or": if="a !b" holds when a is there or b is missing.
    /// </summary>
    bool Has(string name, Palette colours) => skins.Contains(name) || colours.Has(name);

    Context Enter(XElement e, Context at)
    {
        var matrix = at.Matrix.PreConcat(Transform(Get(e, at, "at"), Get(e, at, "rot"), Get(e, at, "scale")));
        string state = Get(e, at, "state") ?? at.State;
        // Only the outermost move in a scene counts. Its pivot becomes part of the state, as in
        // "sway:30,40", so equal moves around different points are recorded as separate pieces.
        if (kind == "scene" && state == "" && at.Inner == null && Get(e, at, "move") is { } move)
        {
            var pivot = matrix.MapPoint(0, 0);
            state = FormattableString.Invariant($"{move}:{pivot.X},{pivot.Y}");
        }
        return at with { Matrix = matrix, Bone = Get(e, at, "b") ?? at.Bone, State = state };
    }

    static SKMatrix Transform(string? at, string? turn, string? scale)
    {
        var place = at is null ? [0, 0] : Shapes.Numbers(at);
        var size = scale is null ? [1] : Shapes.Numbers(scale);
        // A point is scaled first, then turned, then moved. A single scale serves both axes; two,
        // as in -1,1, can mirror.
        return SKMatrix.CreateTranslation(place[0], place[1])
            .PreConcat(SKMatrix.CreateRotationDegrees(turn is null ? 0 : Shapes.Numbers(turn)[0]))
            .PreConcat(SKMatrix.CreateScale(size[0], size[^1]));
    }

    static string? Get(XElement e, Context at, string name) => e.Attribute(name) is { } a ? at.Colours.Text(a.Value) : null;
    static float Get(XElement e, Context at, string name, float usual) => Get(e, at, name) is { } text ? Shapes.Numbers(text)[0] : usual;

    void Use(XElement e, Context at)
    {
        var part = library.Part(Get(e, at, "part") ?? e.Need("part")) ?? throw new FormatException($"no part '{e.Need("part")}'");
        var given = e.Values().Where(v => !Placing.Contains(v.Key)).ToList();
        // A part declares its parameters as its own attributes, and their values serve as
        // defaults.
        if (given.FirstOrDefault(v => part.Attribute(v.Key) is null) is { Key: { } odd }) throw new FormatException($"part '{e.Need("part")}' has no {odd}=");
        // Given values are settled with the colours of the caller, before the part's own names
        // come into play.
        var inside = at.Colours.With(given.Select(v => KeyValuePair.Create(v.Key, at.Colours.Settle(v.Value))));
        // Defaults are settled with the given values in place, so they can build on them. The list
        // is made at once because the lambda reads the variable that is being replaced.
        inside = inside.With(part.Values().Where(v => v.Key != "id" && e.Attribute(v.Key) is null).Select(v => KeyValuePair.Create(v.Key, inside.Settle(v.Value))).ToList());
        var here = Enter(e, at) with { Colours = inside };
        if (e.Attribute("scatter") is not { } scatter) { Children(part, here); return; }

        // Count, seed, then from and to for x, y and size: "5,7,0,100,0,20,.8,1.2" draws five
        // copies. Too few numbers end as a complaint.
        var n = Shapes.Numbers(scatter.Value);
        var seed = (uint)n[1];
        // The same seed gives the same places on every run. The upper 24 bits are divided by 2 to
        // the 24th, a fraction from 0 to just under 1. Another call or another order of calls
        // shifts all that follow.
        float Random(float from, float to) => from + (to - from) * ((seed = seed * 1664525 + 1013904223) >> 8) / (1 << 24);
        for (var i = 0; i < n[0]; i++)
        {
            var (x, y, size) = (Random(n[2], n[3]), Random(n[4], n[5]), Random(n[6], n[7]));
            Children(part, here with { Matrix = here.Matrix.PreConcat(SKMatrix.CreateTranslation(x, y)).PreConcat(SKMatrix.CreateScale(size, size)) });
        }
    }

    void AddJoint(XElement e, Context at)
    {
        var id = Get(e, at, "id")!;
        // Points are kept in figure coordinates, so under a mirrored root 10,5 becomes -10,5.
        SKPoint? Point(string name) => Get(e, at, name) is { } text ? at.Matrix.MapPoint(new(Shapes.Numbers(text)[0], Shapes.Numbers(text)[1])) : null;
        // A bone declared again changes only what it states and keeps the rest, so a figure can
        // adjust its rig.
        var old = Joints.GetValueOrDefault(id) ?? new(id, "root", default, null, null, 0);
        Joints[id] = old with
        {
            Parent = Get(e, at, "in") ?? old.Parent, At = Point("at") ?? old.At, Tip = Point("tip") ?? old.Tip,
            Aim = Get(e, at, "aim") ?? old.Aim, Spring = Get(e, at, "spring", old.Spring),
        };
    }

    /// <summary>Hand, sleeve and cuff through shoulder, elbow and hand; it also sets the pivots of the arm and hand bones.</summary>
    void Arm(XElement e, Context at)
    {
        var p = Shapes.Points(Get(e, at, "pts")!);
        var (arm, hand) = ("arm" + e.Need("side"), "hand" + e.Need("side"));
        var (r, fist) = (Get(e, at, "r", 14), Get(e, at, "hand", 13));
        var way = p[2].At - p[1].At;
        // Goes back from the hand towards the elbow; the two must lie apart, as their distance is
        // the divisor.
        SKPoint Before(float distance) => p[2].At - Shapes.Scale(way, distance / way.Length);
        // With the usual r of 14 and hand of 13 the sleeve ends 20.7 before the hand and the cuff
        // sits 11.05 before it.
        var (end, wrist) = (Before(fist + r * .55f), Before(fist * .85f));
        // Both bones must have been declared by then, because the old joint is read here and only
        // its pivot changes.
        Joints[arm] = Joints[arm] with { At = at.Matrix.MapPoint(p[0].At) };
        Joints[hand] = Joints[hand] with { At = at.Matrix.MapPoint(p[2].At) };
        // Builds a p element and sends it through Draw, so arms get the same shades and outline as
        // written pieces. Invariant numbers keep decimal points apart from the commas between
        // values.
        void Add(string bone, string shape, FormattableString numbers, string colour, float k, float rim, params XAttribute[] more) =>
            Draw(new("p", new XAttribute(shape, FormattableString.Invariant(numbers)), new XAttribute("c", colour), new XAttribute("k", k), new XAttribute("rim", rim), more), at with { Bone = bone });

        // The hand comes first, so sleeve and cuff lie over its wrist.
        Add(hand, "oval", $"{p[2].X},{p[2].Y},{fist}", Get(e, at, "skin") ?? "skin", 5, 0);
        Add(arm, "limb", $"{p[0].X},{p[0].Y},{r} {p[1].X},{p[1].Y},{r} {end.X},{end.Y},{r}", e.Need("c"), Get(e, at, "k", 7), 0);
        if (e.Attribute("cuff") is { } cuff)
            Add(arm, "box", $"-7,{-r - 2},13,{2 * r + 4},5", cuff.Value, 5, 2,
                new("at", FormattableString.Invariant($"{wrist.X},{wrist.Y}")), new("rot", MathF.Atan2(way.Y, way.X) * 180 / MathF.PI));
    }

    /// <summary>A layer of scenery. Whatever crosses its edge comes in again on the other side; ridges repeat by themselves.</summary>
    void Layer(XElement e, Context at)
    {
        var id = e.Need("id");
        // The layer is a joint of its own under the root, and all its children are painted on that
        // bone.
        Joints[id] = new(id, "root", default, null, null, 0);
        // With a width of 1000, a tree from 980 to 1030 would show again from -20 to 30. The shift
        // replaces the inherited matrix.
        foreach (var child in e.Elements())
            foreach (var x in child.Attribute("ridge") is null ? new[] { -Scenery.Width, 0, Scenery.Width } : [0])
                Draw(child, at with { Bone = id, Matrix = SKMatrix.CreateTranslation(x, 0) });
    }
}
