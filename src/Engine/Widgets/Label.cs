using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>A text in a named style.</summary>
public sealed partial class Label : Widget
{
    string style = "Body";
    SKColor? outline, lower;
    Overflow overflow;
    Align? align;
    float size;
    bool plain;

    /// <summary>Name of the text style in the styles file.</summary>
    public string Style { get => style; set { if (style != value) { (style, known) = (value, null); Restyle(); } } }

    /// <summary>Letter size instead of the style's; 0 is the style's.</summary>
    public float FontSize { get => size; set { if (size != value) { size = value; Restyle(); } } }

    /// <summary>Side of the node that the lines keep to, instead of the style's.</summary>
    public Align Align { get => align ?? Appearance.Align; set { if (align != value) { align = value; Restyle(); } } }

    /// <summary>What a text does that is larger than its node.</summary>
    public Overflow Overflow { get => overflow; set { if (overflow != value) { overflow = value; Restyle(); } } }

    /// <summary>Prints colour codes as they stand, as in everything that players write.</summary>
    public bool Plain { get => plain; set { if (plain != value) { plain = value; Restyle(); } } }

    /// <summary>Colour of the outline instead of the style's. A transparent one draws none.</summary>
    public SKColor? Outline { get => outline ?? Appearance.Outline; set { if (outline != value) { outline = value; Changed(); } } }

    /// <summary>Colour of the letters' lower edge; <see cref="Widget.Colour"/> is then that of the upper one. None draws one colour.</summary>
    public SKColor? LowerColour { get => lower; set { if (lower != value) { lower = value; Changed(); } } }

    /// <summary>Width and height of the text as it is printed now, without its outline.</summary>
    public Vector2 PrintedSize
    {
        get
        {
            Lay();
            return printed;
        }
    }

    protected override SKColor UsualColour => Appearance.Colour;

    // A stroke in the letters' own colour, and the width of the outline beside it.
    float Heavy => Appearance.Heavy;
    float Line => Appearance.Line is var line and > 0 ? line : 2;

    TextStyle Appearance => known ??= Host.Service<Styles>() is var styles && styles.HasText(style) ? styles.Text(style) : new TextStyle(style);
    TextStyle? known;
}

public enum Overflow
{
    /// <summary>Breaks into lines and becomes smaller until it fits.</summary>
    Shrink,

    /// <summary>Breaks into lines; the node's height follows.</summary>
    Grow,

    /// <summary>Stays on its lines; the node's size follows.</summary>
    Free,

    /// <summary>Stays on its lines; what is too much is cut off.</summary>
    Clip,

    /// <summary>Stays on one line, which becomes a little smaller and then ends in "…".</summary>
    Dots,
}
