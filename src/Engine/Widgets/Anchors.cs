using System.Collections;
using System.Numerics;

namespace Engine;

/// <summary>Where an edge is kept: at a side of another node, so many units further right or up.</summary>
public sealed record Edge(Node Target, Side Side, float Offset = 0);

public enum Side { Left, Top, Right, Bottom }

/// <summary>Keeps edges of its node at the sides of other nodes, also while those move. Two opposite edges set the size as well.</summary>
public sealed class Anchors : Component
{
    public Edge? Left { get; set; }
    public Edge? Top { get; set; }
    public Edge? Right { get; set; }
    public Edge? Bottom { get; set; }

    protected override void OnShown() => Run(Follow());

    IEnumerator Follow()
    {
        while (true)
        {
            Apply();
            yield return Wait.EndOfStep;
        }
    }

    /// <summary>Puts the node in its place now; while shown, this happens every step.</summary>
    public void Apply()
    {
        Vector2 low = Node.Position + Node.Corner, high = low + Node.Size;
        (low.X, high.X) = Between(At(Left)?.X, At(Right)?.X, low.X, high.X);
        (low.Y, high.Y) = Between(At(Bottom)?.Y, At(Top)?.Y, low.Y, high.Y);
        // A width or height of its own stays exactly as it is: a text would be laid out anew with every rounding.
        Node.Size = new(Left != null && Right != null ? high.X - low.X : Node.Width, Top != null && Bottom != null ? high.Y - low.Y : Node.Height);
        Node.Position = low - Node.Corner;
    }

    static (float, float) Between(float? first, float? second, float low, float high) => (first, second) switch
    {
        (float a, float b) => (a, Math.Max(a, b)),
        (float a, null) => (a, a + high - low),
        (null, float b) => (b - high + low, b),
        _ => (low, high),
    };

    // The place of an edge as the parent sees it.
    Vector2? At(Edge? edge)
    {
        if (edge is not { Target.IsDestroyed: false } || Node.Parent == null) return null;
        Node target = edge.Target;
        Vector2 corner = target.Corner;
        if (edge.Side is Side.Right or Side.Top) corner += target.Size;
        return Node.Parent.FromWorld(Vector2.Transform(corner, target.World)) + new Vector2(edge.Offset);
    }

    /// <summary>The edge of a layout's attribute: path, side and, y down, an offset: <c>bottom="../Handle top -16"</c>.</summary>
    internal static Action<Node> Link(MarkupAttribute attribute)
    {
        string[] words = attribute.Value.Split(' ');
        bool hasOffset = float.TryParse(words[^1], System.Globalization.CultureInfo.InvariantCulture, out float offset);
        int last = words.Length - (hasOffset ? 2 : 1);
        if (last < 1 || !Enum.TryParse(words[last], ignoreCase: true, out Side side))
            throw attribute.Error($"{attribute.Name}=\"{attribute.Value}\" should be a path, a side and perhaps an offset");
        string path = string.Join(' ', words[..last]);
        if (side is Side.Top or Side.Bottom) offset = -offset;
        return node =>
        {
            Anchors anchors = node.TryGet<Anchors>() ?? node.Add<Anchors>();
            var edge = new Edge(Blueprint.Reached(node, path, attribute), side, offset);
            switch (attribute.Name)
            {
                case "left": anchors.Left = edge; break;
                case "top": anchors.Top = edge; break;
                case "right": anchors.Right = edge; break;
                default: anchors.Bottom = edge; break;
            }
            anchors.Apply();
        };
    }
}
