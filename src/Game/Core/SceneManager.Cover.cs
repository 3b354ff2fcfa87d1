using System.Collections;
using System.Numerics;

namespace Game;

// The cover that keeps the player from tapping while he waits for an answer.
public sealed partial class SceneManager
{
    /// <summary>Who waits longer than this sees that he waits.</summary>
    const double Unnoticed = 0.8;

    Node? clickPreventionObj;
    Routine? patience;

    /// <summary>Where the player last touched the cover since it came.</summary>
    Vector2? touchedCover;

    /// <summary>What he wants to have closed as soon as the answer is there.</summary>
    Action<Node?>? wished;

    bool IsCovered => clickPreventionObj is { Active: true };

    /// <summary>Covers the screen so that nothing can be tapped, or uncovers it.</summary>
    public void SetClickPrevention(bool on)
    {
        if (clickPreventionObj == null || on == IsCovered) return;
        if (on) touchedCover = null;
        clickPreventionObj.Active = on;
        if (patience is { IsRunning: false }) AdsManager.Ins.EndLoadingEffect();
        patience?.Stop();
        patience = on ? Run(Wait()) : null;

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

    // What closes the uppermost popup can be reached through the cover.
    void TouchThrough(Node? cover)
    {
        cover!.Touchable = false;
        Node? below = Input.Hit(Host.Stage, Host.Input.Position);
        cover.Touchable = true;
        if (below?.Clicked is { } close && BackButtonList.LastOrDefault() == close) Back();
    }

    /// <summary>Whether what lies in front can be closed now. Otherwise that happens when the answer is there.</summary>
    bool MayLeave()
    {
        wished = BackButtonList.LastOrDefault();
        if (wished == null || !Requests.Leave()) return false;
        wished = null;
        return true;
    }

    /// <summary>Closes what the player wanted to have closed while he waited, if it still lies in front.</summary>
    public void CloseAsWished()
    {
        if (wished is not { } close || IsCovered) return;
        wished = null;
        if (BackButtonList.LastOrDefault() == close) close(null);
    }
}
