using Engine;

namespace Game;

/// <summary>The main scene's interface: its panels, and what the player state tells them.</summary>
public sealed partial class UIManager : Component
{
    /// <summary>The panel in the upper left; none until it stands in the scene.</summary>
    public TopLeftInfoCtr? topLeftInfoCtr;

    /// <inheritdoc cref="topLeftInfoCtr"/>
    public ShopCtr? shopCtr;

    /// <inheritdoc cref="topLeftInfoCtr"/>
    public SettingCtr? settingCtr;

    /// <inheritdoc cref="topLeftInfoCtr"/>
    public SavingCtr? savingCtr;

    /// <inheritdoc cref="topLeftInfoCtr"/>
    public HelpCtr? helpCtr;

    /// <inheritdoc cref="topLeftInfoCtr"/>
    public UnitListCtr? unitListCtr;

    // Panels find each other through this one, so it knows them all before any of them begins.
    protected override void OnCreated()
    {
        settingCtr = Find<SettingCtr>("Setting");
        savingCtr = Find<SavingCtr>("Saving");
        helpCtr = Find<HelpCtr>("Help");
        unitListCtr = Find<UnitListCtr>("UnitList");
    }

    protected override void OnFirstStep()
    {
        PushManager.Ins.init();
        savingCtr?.Init();
        unitListCtr?.Init();
    }

    /// <summary>The hero stands: the curtain over the fight opens.</summary>
    public void GameStart() => Find("CenterUI/CurtainSprite")?.FadeTo(0, 0.5).RealTime();

    /// <summary>Every second: the ready dots of summons, shop and contents.</summary>
    public void CheckDots() { }

    /// <summary>Shows the story's new-mark when a reward waits there.</summary>
    public void NewMarkCheck() { }

    public void SetMailNew(bool isNew) { }

    /// <summary>Asks the server for new mail.</summary>
    public void CheckMail() { }

    /// <summary>Offers what was earned while the player was away.</summary>
    public void OpenOfflinePopup() { }

    public void MissionNewMark(bool isNew) { }

    /// <summary>Shows the new-mark of the chapter rewards when one can be claimed.</summary>
    public void StageClearRewardNewMark() { }
}
