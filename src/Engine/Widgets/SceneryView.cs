using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>What a view shows of a land: what lies behind the ground, the ground with what stands before it, or how both go on beyond.</summary>
public enum LandPart { Behind, Front, Around }

/// <summary>A part of a land that passes by.</summary>
public sealed class SceneryView : Widget
{
    /// <summary>What lives in the land is slow: it moves with every fourth step.</summary>
    const int StepsOfLife = 4;

    Scenery? land;
    LandPart part;
    readonly List<SKRect> stirring = [];
    float walked;

    /// <summary>Seconds since the game has started, which may be weeks ago: a float would go on in jerks.</summary>
    double now;

    /// <summary>A part of it was painted without the land, or with one that isn't sharp yet: soon all is painted anew.</summary>
    bool isAwaited;

    /// <summary>What is shown; none shows nothing.</summary>
    public Scenery? Land { get => land; set { land = value; Changed(); } }

    public LandPart Part { get => part; set { part = value; Changed(); } }

    /// <summary>The game goes on while a new land's pictures are got ready; it appears when they are. Otherwise the next picture waits for them.</summary>
    public bool Late { get; set; }

    /// <summary>Units that the ground has passed.</summary>
    public float Walked
    {
        get => walked;
        set
        {
            if (walked == value || part == LandPart.Around) return;
            walked = value;
            Changed();
        }
    }

    protected override void OnStep()
    {
        if (land == null || part == LandPart.Around || Host.Clock.Steps % StepsOfLife != 0) return;
        now = Host.Clock.Now;
        if (!isAwaited) Stirred();
        else
        {
            isAwaited = false;
            Changed();
        }
    }

    protected internal override ReadOnlySpan<SKRect> Stirring
    {
        get
        {
            stirring.Clear();
            if (part != LandPart.Around) land?.AddLife(stirring, part == LandPart.Front, walked, now, new(Node.Area.Left, Node.Area.Top));
            return CollectionsMarshal.AsSpan(stirring);
        }
    }

    protected internal override SKRect Reach
    {
        get
        {
            SKRect area = Node.Area;
            area.Inflate(Scenery.Beside, 0);
            if (part != LandPart.Front) area.Top -= part == LandPart.Behind ? Scenery.Above : Scenery.Beyond;
            if (part != LandPart.Behind) area.Bottom += part == LandPart.Front ? Scenery.Below : Scenery.Beyond;
            return area;
        }
    }

    protected internal override void Paint(Painter on)
    {
        if (land == null) return;
        if (Late && !on.IsLast && !land.IsReady(on.Canvas.TotalMatrix.ScaleX))
        {
            isAwaited = true; // even if it gets ready before the next part of the same picture
            return;
        }
        SKRect area = Node.Area;
        on.Canvas.Translate(area.Left, area.Top);
        if (part == LandPart.Around) land.DrawAround(on.Canvas);
        else isAwaited |= !(part == LandPart.Behind ? land.DrawBehind(on.Canvas, walked, now) : land.DrawFront(on.Canvas, walked, now));
    }
}
