using System.Numerics;

namespace Game;

// Where the fight stands on the screen: always above the open panel.
public sealed partial class BattleSceneManager
{
    const float PlainTop = 1056, SmallestTop = 860, NoPanel = 1776, Lower = 610;

    /// <summary>The arena's cards are higher than the bottom bar: its fighters stand less low.</summary>
    const float LowerInArena = 540;
    const double Moving = 0.25;

    /// <summary>The whole fight. Its position is that of its upper edge.</summary>
    Node Picture => Node.Parent!;

    float upperEdge, above = PlainTop;
    bool isFit;

    /// <summary>On a tall screen the fight keeps to the panels below it, and there is more sky.</summary>
    void FitScreen()
    {
        upperEdge = Picture.Y -= Host.Screen.Height - Screen.LeastHeight;
        isFit = true;
        StandAbove(above);
    }

    /// <summary>Makes room for a panel.</summary>
    /// <param name="top">The panel's upper edge on a screen 1920 high; the tabs' own when none is open.</param>
    public void StandAbove(float top)
    {
        above = top;
        if (!isFit) return;
        float scale = Math.Clamp(top, SmallestTop, PlainTop) / PlainTop;
        Host.Tweens.Kill(Picture);
        Picture.ScaleTo(new Vector2(scale), Moving).RealTime();
        Picture.MoveYTo(upperEdge - (top < NoPanel ? 0 : isArena ? LowerInArena : Lower), Moving).RealTime();
    }
}
