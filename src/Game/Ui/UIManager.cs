using Engine;

namespace Game;

/// <summary>The main scene's interface: its panels, and what the player state tells them.</summary>
public sealed partial class UIManager : Component
{
    /// <summary>The panel in the upper left; none until it stands in the scene.</summary>
    public TopLeftInfoCtr? topLeftInfoCtr;

    /// <inheritdoc cref="topLeftInfoCtr"/>
    public ShopCtr? shopCtr;

    /// <summary>Every second: the ready dots of summons, shop and contents.</summary>
    public void CheckDots() { }

    /// <summary>Shows the story's new-mark when a reward waits there.</summary>
    public void NewMarkCheck() { }

    public void SetMailNew(bool isNew) { }

    public void MissionNewMark(bool isNew) { }

    /// <summary>Shows the new-mark of the chapter rewards when one can be claimed.</summary>
    public void StageClearRewardNewMark() { }
}
