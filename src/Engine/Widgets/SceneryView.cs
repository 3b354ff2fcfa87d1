using SkiaSharp;

namespace Engine;

/// <summary>A land that passes by: what lies behind its ground, or the ground and what stands before it.</summary>
public sealed class SceneryView : Widget
{
    /// <summary>What lives in the land is slow: it moves with every fourth step.</summary>
    const int StepsOfLife = 4;

    Scenery? land;
    float walked;
    bool front;
    float now;

    /// <summary>What is shown; none shows nothing. The land before it gives its memory back.</summary>
    public Scenery? Land
    {
        get => land;
        set
        {
            if (land != value) land?.Release();
            land = value;
            Changed();
        }
    }

    /// <summary>Shows the ground and the fringe instead of what lies behind.</summary>
    public bool Front { get => front; set { front = value; Changed(); } }

    /// <summary>Units that the ground has passed.</summary>
    public float Walked { get => walked; set { if (walked != value) { walked = value; Changed(); } } }

    protected override void OnStep()
    {
        if (land == null || Host.Clock.Steps % StepsOfLife != 0) return;
        now = (float)Host.Clock.Now;
        Changed();
    }

    /// <summary>The sky goes on above the node, the ground below.</summary>
    protected internal override SKRect Reach
    {
        get
        {
            SKRect area = Node.Area;
            area.Inflate(Scenery.Beside, 0);
            if (front) area.Bottom += Scenery.Beyond;
            else area.Top -= Scenery.Beyond;
            return area;
        }
    }

    protected internal override void Paint(Painter on)
    {
        if (land == null) return;
        SKRect area = Node.Area;
        on.Canvas.Translate(area.Left, area.Top);
        if (front) land.DrawFront(on.Canvas, walked, now);
        else land.DrawBehind(on.Canvas, walked, now);
    }
}
