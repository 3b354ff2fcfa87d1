using System.Numerics;

namespace Engine;

/// <summary>
/// Where an element stands in its parent, as a layout says it: from the upper left, y down. <see cref="Apply"/> turns it into the
/// node's size and position.
/// </summary>
sealed class Area
{
    static readonly Dictionary<string, Vector2> Sides = new()
    {
        ["left"] = new(0, 0.5f), ["right"] = new(1, 0.5f), ["top"] = new(0.5f, 0), ["bottom"] = new(0.5f, 1), ["center"] = new(0.5f, 0.5f),
    };

    (Length X, Length Y) at;
    (Length X, Length Y)? size;
    (Length Left, Length Top, Length Right, Length Bottom)? inset;
    Vector2 anchor;
    Vector2? pivot;
    bool fills;

    /// <summary>The size is the picture's own.</summary>
    public bool IsNatural => size == null && inset == null && !fills;

    /// <summary>Takes an attribute that says something about the place; false for any other.</summary>
    public bool Read(MarkupAttribute attribute, Styles styles)
    {
        Length[] Lengths(params int[] counts)
        {
            Length[] all = Array.ConvertAll(attribute.Value.Split(' ', StringSplitOptions.RemoveEmptyEntries), w => Length.Read(w, attribute, styles));
            return Array.IndexOf(counts, all.Length) >= 0 ? all : throw attribute.Error($"{attribute.Name}=\"{attribute.Value}\" should be {string.Join(" or ", counts)} lengths");
        }
        switch (attribute.Name)
        {
            case "at":
                Length[] place = Lengths(2);
                at = (place[0], place[1]);
                return true;
            case "size":
                Length[] both = Lengths(1, 2);
                size = (both[0], both[^1]);
                return true;
            case "inset":
                Length[] edges = Lengths(1, 2, 4);
                inset = (edges[0], edges[1 % edges.Length], edges[2 % edges.Length], edges[^1]);
                return true;
            case "anchor":
                fills = attribute.Value == "fill";
                anchor = fills ? Vector2.Zero : Side(attribute);
                return true;
            case "pivot":
                pivot = Side(attribute);
                return true;
            default: return false;
        }
    }

    static Vector2 Side(MarkupAttribute attribute)
    {
        var sum = new Vector2(0.5f);
        foreach (string word in attribute.Value.Split(' '))
            sum += (Sides.TryGetValue(word, out Vector2 side) ? side : throw attribute.Error($"{attribute.Name}=\"{attribute.Value}\" should be of left, right, top, bottom, center")) - new Vector2(0.5f);
        return sum;
    }

    /// <summary>Places the node in a parent of this size and pivot.</summary>
    public void Apply(Node node, Vector2 parent, Vector2 parentPivot, float screen)
    {
        Vector2 room = parent, corner = default;
        if (inset is var (left, top, right, bottom))
        {
            corner = new(left.In(room.X, screen), top.In(room.Y, screen));
            room -= corner + new Vector2(right.In(room.X, screen), bottom.In(room.Y, screen));
        }
        var shift = new Vector2(at.X.In(room.X, screen), at.Y.In(room.Y, screen));
        if (!IsNatural || node.Size == Vector2.Zero)
            node.Size = new(Extent(size?.X ?? Length.Rest, room.X, shift.X, anchor.X, screen), Extent(size?.Y ?? Length.Rest, room.Y, shift.Y, anchor.Y, screen));
        if (pivot is Vector2 point) node.Pivot = new(point.X, 1 - point.Y);

        Vector2 upperLeft = corner + shift + anchor * (room - node.Size);
        Vector2 fromLeft = upperLeft + node.Size * new Vector2(node.Pivot.X, 1 - node.Pivot.Y);
        Vector2 origin = parent * new Vector2(parentPivot.X, 1 - parentPivot.Y);
        node.Position = new(fromLeft.X - origin.X, origin.Y - fromLeft.Y);
    }

    // What is left beside an element that keeps its distance from the side it is anchored to.
    static float Extent(Length length, float room, float shift, float anchor, float screen) =>
        !length.IsRest ? length.In(room, screen) : anchor == 0 ? room - shift : anchor == 1 ? room + shift : room;
}
