using SkiaSharp;

namespace Engine;

/// <summary>An area of one colour, as the veil behind a popup.</summary>
public sealed class Plain : Widget
{
    float hole;

    /// <summary>Radius of a round hole around the pivot.</summary>
    public float Hole { get => hole; set { if (hole != value) { hole = value; Changed(); } } }

    protected internal override SKRect Solid => Colour.Alpha == 255 && hole <= 0 ? Node.Area : default;

    protected internal override void Paint(Painter on)
    {
        if (hole > 0)
        {
            using var round = new SKRoundRect(new(-hole, -hole, hole, hole), hole);
            on.Canvas.ClipRoundRect(round, SKClipOperation.Difference, antialias: true);
        }
        on.Plain(Node.Area, Colour);
    }
}
