using System.Collections;
using System.Numerics;

namespace Game;

// The cover that keeps the player from tapping while he waits for an answer, or watches an animation.
public sealed partial class SceneManager
{
    /// <summary>Who waits longer than this sees that he waits.</summary>
    const double Unnoticed = 0.8;

    Node? clickPreventionObj;
    Routine? patience;

    /// <summary>Where the player last touched the cover since it came.</summary>
    Vector2? touchedCover;

    bool IsCovered => clickPreventionObj is { Active: true };

    /// <summary>Covers the screen so that nothing can be tapped, or uncovers it.</summary>
    /// <param name="waits">An answer is awaited: a sign says so when that takes a while.</param>
    public void SetClickPrevention(bool on, bool waits = false)
    {
        if (clickPreventionObj == null) return;
        if (on && !IsCovered) touchedCover = null;
        if (!on && IsCovered) Host.Input.Answered();
        clickPreventionObj.Active = on;
        // Who taps on while he waits means what lies below, not what the answer brings.
        if (!on && Host.Input.Meant == clickPreventionObj && touchedCover is Vector2 touched) Host.Input.Meant = Input.Hit(Host.Stage, touched);
        if (waits == (patience != null)) return;
        if (patience is { IsRunning: false }) AdsManager.Ins.EndLoadingEffect();
        patience?.Stop();
        patience = waits ? Run(Wait()) : null;

        static IEnumerator Wait()
        {
            yield return Engine.Wait.RealSeconds(Unnoticed);
            AdsManager.Ins.LoadEffect();
        }
    }

    /// <summary>Whether the player touched the cover where this node lies, the last time that there was one. Tells it once.</summary>
    public bool WasTouched(Node node)
    {
        bool touched = touchedCover is Vector2 at && node.IsShown && node.Contains(at);
        if (touched) touchedCover = null;
        return touched;
    }

    // What closes the uppermost popup can be reached through the cover, and every button while the server is away.
    void TouchThrough(Node? cover)
    {
        cover!.Touchable = false;
        Node? below = Input.Hit(Host.Stage, Host.Input.Position);
        cover.Touchable = true;
        if (below?.Clicked is not { } click || !Requests.IsAway && click != BackButtonList.LastOrDefault()) return;
        Requests.GiveUp();
        if (!IsCovered && below is { IsShown: true, Touchable: true }) click(below);
    }
}
