using SkiaSharp;

namespace Engine;

/// <summary>Something painted in the area of its node.</summary>
public abstract class Widget : Component
{
    SKColor? colour;
    bool enabled = true;

    /// <summary>Multiplies a picture's colours, or is a text's colour.</summary>
    public SKColor Colour { get => colour ?? UsualColour; set { if (colour != value) { colour = value; Changed(); } } }

    protected virtual SKColor UsualColour => SKColors.White;

    /// <summary>Switched off, it is not painted; its node and the others on it stay as they are.</summary>
    public bool Enabled { get => enabled; set { if (enabled != value) { enabled = value; Node?.Reordered(); } } }

    /// <summary>Counts up with every change of what is painted here.</summary>
    internal int Changes { get; private set; }

    /// <summary>Counts up when only what is in the <see cref="Stirring"/> areas looks different.</summary>
    internal int Stirs { get; private set; }

    /// <summary>Where the renderer keeps what it knows of this widget.</summary>
    internal int Slot { get; set; }

    protected void Changed()
    {
        Changes++;
        Node?.Changed();
    }

    /// <summary>Only what is in the <see cref="Stirring"/> areas looks different.</summary>
    protected void Stirred()
    {
        Stirs++;
        Node?.Changed();
    }

    /// <summary>Where that is now which moves by itself while the rest stays as it is.</summary>
    protected internal virtual ReadOnlySpan<SKRect> Stirring => default;

    /// <summary>All that it may paint on, seen from the node's pivot, y down.</summary>
    protected internal virtual SKRect Reach => Node.Area;

    /// <summary>An area within which nothing below can be seen; empty when there is none.</summary>
    protected internal virtual SKRect Solid => default;

    /// <summary>Paints with 0,0 at the node's pivot, x to the right, y down.</summary>
    protected internal abstract void Paint(Painter on);
}
