using SkiaSharp;

namespace Engine;

/// <summary>Something drawn in the area of its node.</summary>
public abstract class Widget : Component
{
    SKColor colour = SKColors.White;

    /// <summary>Multiplies the picture's colours, or is the text's colour.</summary>
    public SKColor Colour { get => colour; set { if (colour != value) { colour = value; Changed(); } } }

    /// <summary>Switched off, it is not drawn; its node and the others on it stay as they are.</summary>
    public bool Enabled { get => enabled; set { if (enabled != value) { enabled = value; Changed(); } } }
    bool enabled = true;

    protected void Changed() => Node?.Changed();
}

/// <summary>A picture from the atlases, whole or filled in part.</summary>
public sealed partial class Sprite : Widget
{
    string image = "";
    string? atlas;
    float fill = 1;

    /// <summary>Name of the picture; "" shows nothing.</summary>
    public string Image { get => image; set { if (image != value) { image = value; Changed(); } } }

    /// <summary>Bundle and atlas to look in first, "bundle/atlas"; none looks in those that are always there.</summary>
    public string? Atlas { get => atlas; set { if (atlas != value) { atlas = value; Changed(); } } }

    /// <summary>Part that is drawn, 0 to 1; other values count as the nearest of these.</summary>
    public float Fill { get => fill; set { value = Math.Clamp(value, 0, 1); if (fill != value) { fill = value; Changed(); } } }

    public FillKind FillKind { get; set; }

    /// <summary>Gives the node the picture's own size.</summary>
    public partial void MakePixelPerfect();
}

public enum FillKind { Right, Left, Up, Down, Clockwise, CounterClockwise }

/// <summary>A text in a named style.</summary>
public sealed partial class Label : Widget
{
    string text = "";
    SKColor? outline;

    /// <summary>
    /// May hold line breaks and colour codes "[RRGGBB]…[-]"; any other bracket prints as it is. Setting the same text again costs nothing.
    /// </summary>
    public string Text { get => text; set { if (text != value) { text = value; Laid(); } } }

    /// <summary>Colour of the outline instead of the style's.</summary>
    public SKColor? Outline { get => outline; set { if (outline != value) { outline = value; Laid(); } } }

    /// <summary>Name of the text style in the styles file.</summary>
    public string Style { get; set; } = "Body";

    /// <summary>What a text does that is wider than its node.</summary>
    public Overflow Overflow { get; set; }

    partial void Laid();
}

public enum Overflow
{
    /// <summary>Breaks into lines and becomes smaller until it fits.</summary>
    Shrink,

    /// <summary>Breaks into lines; the node's height follows.</summary>
    Grow,

    /// <summary>Stays on its lines; the node's size follows.</summary>
    Free,

    /// <summary>Breaks into lines; what is too much is cut off.</summary>
    Clip,
}

/// <summary>Draws everything below its node as one group with an order of its own, above all groups of a lower order.</summary>
public sealed class Panel : Component
{
    int sortingOrder;
    bool clips;

    /// <summary>0 is the parent group's order.</summary>
    public int SortingOrder { get => sortingOrder; set { if (sortingOrder != value) { sortingOrder = value; Node?.Changed(); } } }

    /// <summary>Nothing below is drawn or touched outside the node's area.</summary>
    public bool Clips { get => clips; set { if (clips != value) { clips = value; Node?.Changed(); } } }
}

/// <summary>Shows the drawing group of its <see cref="Layers"/>; switched off it hides them.</summary>
public sealed class Camera : Component
{
    bool enabled = true;

    /// <summary>Names of the groups, separated by spaces.</summary>
    public string Layers { get; set; } = "";

    public bool Enabled { get => enabled; set { if (enabled != value) { enabled = value; Node?.Changed(); } } }
}
