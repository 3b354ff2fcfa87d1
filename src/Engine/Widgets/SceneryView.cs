using SkiaSharp;

namespace Engine;

/// <summary>A land that passes by: what lies behind its ground, or the ground and what stands before it.</summary>
public sealed class SceneryView : Widget
{
    Scenery? land;
    float walked;
    bool front;

    /// <summary>What is shown; none shows nothing.</summary>
    public Scenery? Land { get => land; set { land = value; Changed(); } }

    /// <summary>Shows the ground and the fringe instead of what lies behind.</summary>
    public bool Front { get => front; set { front = value; Changed(); } }

    /// <summary>Units that the ground has passed.</summary>
    public float Walked { get => walked; set { if (walked != value) { walked = value; Changed(); } } }

    protected internal override void Paint(Painter on)
    {
        if (land == null) return;
        SKRect area = Node.Area;
        on.Canvas.Translate(area.Left, area.Top);
        if (front) land.DrawFront(on.Canvas, walked, (float)Host.Clock.Now);
        else land.DrawBehind(on.Canvas, walked, (float)Host.Clock.Now);
    }
}
