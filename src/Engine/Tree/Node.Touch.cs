using System.Numerics;

namespace Engine;

public sealed partial class Node
{
    bool touchable = true;

    /// <summary>The one click handler; it receives this node, or none when code calls it.</summary>
    public Action<Node?>? Clicked { get; set; }

    /// <summary>Called with true when a finger comes down on the node, for a dragged one also on what lies in it, and with false when it leaves.</summary>
    public Action<Node, bool>? Pressed { get; set; }

    /// <summary>Called with the way that a finger moved while it holds the node, in interface units.</summary>
    public Action<Node, Vector2>? Dragged { get; set; }

    /// <summary>Called with the steps that the wheel turned over this node or what lies in it; above 0 is away from the player.</summary>
    public Action<Node, float>? Wheeled { get; set; }

    /// <summary>The touch area: switched off, the node looks the same but can't be touched.</summary>
    public bool Touchable { get => touchable; set => touchable = value; }

    /// <summary>Takes every touch in its area, also without a handler: for blockers and the ground of popups.</summary>
    public bool Blocks { get; set; }

    /// <summary>How far the touch area reaches beyond the node on each side.</summary>
    public Vector2 TouchMargin { get; set; }

    /// <summary>True for the node itself, too.</summary>
    internal bool IsBelow(Node other)
    {
        for (Node? up = this; up != null; up = up.parent)
            if (up == other) return true;
        return false;
    }

    internal bool IsTouched => Blocks || Clicked != null || Pressed != null || Dragged != null || Wheeled != null;
}
