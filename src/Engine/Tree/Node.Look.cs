namespace Engine;

public sealed partial class Node
{
    float alpha = 1;
    int depth;
    string? layer;

    /// <summary>Opacity of this node and, multiplied, of all below it.</summary>
    public float Alpha { get => alpha; set { if (alpha != value) { alpha = value; Moved(); } } }

    /// <summary>Order among siblings: higher ones are drawn later; equal ones in tree order.</summary>
    public int Depth { get => depth; set { if (depth != value) { depth = value; Reordered(); } } }

    /// <summary>Name of the drawing group of this node and all below it; none is the parent's. A <see cref="Camera"/> can hide a group.</summary>
    public string? Layer { get => layer; set { if (layer != value) { layer = value; Reordered(); } } }
}
