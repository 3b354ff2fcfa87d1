using Engine;

namespace Game;

/// <summary>Keeps anchored edges out of a screen's notch and of the strip at its lower end.</summary>
public sealed class iOSResolutionManager : Manager<iOSResolutionManager>
{
    public const int SAFE_AREA_TOP = 100, SAFE_AREA_BOTTOM = 63;

    /// <param name="rate">Part of the notch's height by which both edges move down.</param>
    public static void SetNotchUITop(Anchors widget, float rate) => Move(widget, (int)(-SAFE_AREA_TOP * rate), (int)(-SAFE_AREA_TOP * rate));

    /// <param name="rate">Part of the strip's height by which both edges move up.</param>
    public static void SetNotchUIBottom(Anchors widget, float rate) => Move(widget, (int)(SAFE_AREA_BOTTOM * rate), (int)(SAFE_AREA_BOTTOM * rate));

    /// <summary>Makes it smaller at both ends.</summary>
    public static void SetNotchUICenter(Anchors widget) => Move(widget, -SAFE_AREA_TOP, SAFE_AREA_BOTTOM);

    static void Move(Anchors widget, int top, int bottom)
    {
        if (widget.Top is { } upper) widget.Top = upper with { Offset = upper.Offset + top };
        if (widget.Bottom is { } lower) widget.Bottom = lower with { Offset = lower.Offset + bottom };
    }
}
