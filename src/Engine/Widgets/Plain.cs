using SkiaSharp;

namespace Engine;

/// <summary>An area of one colour, as the veil behind a popup.</summary>
public sealed class Plain : Widget
{
    protected internal override SKRect Solid => Colour.Alpha == 255 ? Node.Area : default;

    protected internal override void Paint(Painter on) => on.Plain(Node.Area, Colour);
}
