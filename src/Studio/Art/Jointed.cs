using System.Numerics;
using System.Xml.Linq;
using Engine;

namespace Studio;

/// <summary>A drawn figure in some of its skins: how it moves, and for each skin the pieces that are painted, back to front.</summary>
sealed record Jointed(Skeleton Skeleton, Painted[][] Skins)
{
    /// <param name="skins">Names of the skins; the figure's own colours are "Char_1", a hero's "default".</param>
    /// <param name="size">Factor from drawn units to those in which the game loads the figure.</param>
    public static Jointed Of(ArtLibrary library, XElement source, IReadOnlyList<string> skins, float size = 1)
    {
        var drawings = skins.Select(name => new Drawing(library, source, [name])).ToArray();
        var look = drawings[0];
        float move = Shapes.Numbers(look.Setting("move") ?? "1")[0];
        var frame = look.Frame;
        StateTrack[] usual = [.. drawings.SelectMany(d => d.Pieces).Where(p => p.State != "").Select(p => p.State.Split(':')[0]).Distinct()
            .Where(slot => look.Setting(slot) != null).Select(slot => new StateTrack(slot, [new(0, look.Setting(slot)!)]))];
        return new(new(size, new(look.Setting("face") == "left" ? -move : move, move), new(frame.Left, frame.Top, frame.Width, frame.Height), usual,
            [.. drawings.Select((d, i) => Skin(skins[i], d))], Motions.Of(library, source)), [.. drawings.Select(d => d.Pieces.ToArray())]);
    }

    /// <summary>The figure to look at, painted as fine as the canvas is.</summary>
    public SkeletonData Data => new(Skeleton, [.. Skins.Select(pieces => Array.ConvertAll(pieces, p => p.Picture))]);

    /// <summary>The figure with a single animation and without what that never shows.</summary>
    public Jointed Only(string name)
    {
        var animation = Skeleton.Animations.First(a => a.Name == name);
        var shown = Skeleton.Usual.Concat(animation.States).SelectMany(s => s.Keys.Select(k => (s.Slot, k.Name))).ToHashSet();
        bool Seen(Piece p) => p.Slot == "" || p.States.Any(state => shown.Contains((p.Slot, state)));
        return new(Skeleton with { Animations = [animation], Skins = [.. Skeleton.Skins.Select(s => s with { Pieces = [.. s.Pieces.Where(Seen)] })] },
            [.. Skins.Select((pieces, skin) => pieces.Where((_, i) => Seen(Skeleton.Skins[skin].Pieces[i])).ToArray())]);
    }

    static Skin Skin(string name, Drawing drawing)
    {
        var order = new List<string>();
        foreach (string id in drawing.Joints.Keys) Add(id, 0);
        return new(name, [.. order.Select(id =>
        {
            var j = drawing.Joints[id];
            var at = new Vector2(j.At.X, j.At.Y);
            return new Bone(id, Index(j.Parent), at, j.Tip is { } tip ? new(tip.X, tip.Y) : at + new Vector2(0, 60), Index(j.Aim), j.Spring);
        })], [.. drawing.Pieces.Select(p => p.State.Split(':') is [var slot, var states] ? new Piece(Index(p.Bone), slot, states.Split(',')) : new Piece(Index(p.Bone), "", []))]);

        int Index(string? id) => id == null ? -1 : order.IndexOf(id);

        void Add(string id, int depth)
        {
            if (order.Contains(id)) return;
            if (depth > 20) throw new FormatException($"bone '{id}' hangs on itself");
            var joint = drawing.Joints.GetValueOrDefault(id) ?? throw new FormatException($"no bone '{id}'");
            foreach (string? before in new[] { joint.Parent, joint.Aim })
                if (before != null) Add(before, depth + 1);
            order.Add(id);
        }
    }
}
