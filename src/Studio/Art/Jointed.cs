using System.Numerics;
using System.Xml.Linq;
using Engine;

namespace Studio;

/// <summary>A drawn figure with all its skins, as the engine's figures are made from it.</summary>
sealed record Jointed(Skeleton Skeleton, IReadOnlyList<Drawing> Skins)
{
    /// <param name="size">Factor from drawn units to those in which the game loads the figure.</param>
    public static Jointed Of(ArtLibrary library, XElement source, float size = 1, IReadOnlyCollection<string>? only = null)
    {
        string first = source.Attribute("role")?.Value == "hero" ? "default" : "Char_1";
        var names = Drawing.SkinNames(source).Where(n => only?.Contains(n) ?? true).Prepend(first).ToArray();
        var drawings = names.Select(name => new Drawing(library, source, [name])).ToArray();
        var look = drawings[0];
        float move = Shapes.Numbers(look.Setting("move") ?? "1")[0];
        var frame = look.Frame;
        StateTrack[] usual = [.. drawings.SelectMany(d => d.Pieces).Where(p => p.State != "").Select(p => p.State.Split(':')[0]).Distinct()
            .Where(slot => look.Setting(slot) != null).Select(slot => new StateTrack(slot, [new(0, look.Setting(slot)!)]))];
        return new(new(size, new(look.Setting("face") == "left" ? -move : move, move), new(frame.Left, frame.Top, frame.Width, frame.Height), usual,
            [.. drawings.Select((d, i) => Skin(names[i], d))], Motions.Of(library, source)), drawings);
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
