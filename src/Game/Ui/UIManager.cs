using Engine;

namespace Game;

/// <summary>
/// The main scene's interface. It knows every panel, sets them up in their order, and keeps one of the seven tabs open. A panel that the
/// scene doesn't have is passed over.
/// </summary>
public sealed partial class UIManager : Component
{
    /// <summary>The panels before and after the marks are set, in the order in which they are set up and hear events.</summary>
    static readonly string[] Frame =
    [
        "TavinInfo", "Relics", "Quest", "TopUI/TopInfo", "TopUI/StagetInfoCtr", "TopUI/TutorialInfoCtr", "BottomUI/Button", "TopRightUI/TopRightInfo",
        "TopLeftUI", "Inventory", "CenterUI/ItemGetPopUp", "CenterUI/GetRewardLine", "CenterUI/GetRewardLine2", "TavinEquip", "Guild",
        "CenterUI/SpecialRewardPopup", "CenterUI/GiftAdsPopup", "Attendance", "CenterUI/ItemDrop/ItemDrop", "OtherProfile", "Saving", "Shop",
    ],
    Fights = ["GolemDungeonBattle", "ExpeditionBattle", "ArenaBattle", "TopUI/ArenaTopInfo"],
    Last = ["Profile", "UnitList"];

    public BottomInfoCtr? bottomInfoCtr { get; private set; }
    public TopInfoCtr? topInfoCtr { get; private set; }
    public StageInfoCtr? stageInfoCtr { get; private set; }
    public TopRightInfoCtr? topRightInfoCtr { get; private set; }
    public TopLeftInfoCtr? topLeftInfoCtr { get; private set; }
    public ContentsCtr? contentsCtr { get; private set; }
    public ShopCtr? shopCtr { get; private set; }
    public SettingCtr? settingCtr { get; private set; }
    public SavingCtr? savingCtr { get; private set; }
    public HelpCtr? helpCtr { get; private set; }
    public UnitListCtr? unitListCtr { get; private set; }
    public ChangeCharNickCtr? changeCharNickCtr { get; private set; }
    public ItemGetPopUpCtr? itemGetPopUpCtr { get; private set; }
    public GetRewardLineCtr? getRewardLineCtr { get; private set; }
    public GetRewardLineCtr? getRewardLineCtr2 { get; private set; }
    public ToolTipCtr? toolTipCtr { get; private set; }

    /// <summary>The centre layer, where popups lie.</summary>
    public Node trnCenterUI { get; private set; } = null!;

    /// <summary>The ground of the bottom bar.</summary>
    public Node BGPanel { get; private set; } = null!;

    // Panels find each other through this one, so it knows them all before any of them begins.
    protected override void OnCreated()
    {
        bottomInfoCtr = Find<BottomInfoCtr>("BottomUI/Button");
        topInfoCtr = Find<TopInfoCtr>("TopUI/TopInfo");
        stageInfoCtr = Find<StageInfoCtr>("TopUI/StagetInfoCtr");
        topRightInfoCtr = Find<TopRightInfoCtr>("TopRightUI/TopRightInfo");
        topLeftInfoCtr = Find<TopLeftInfoCtr>("TopLeftUI");
        unitListCtr = Find<UnitListCtr>("UnitList");
        changeCharNickCtr = Find<ChangeCharNickCtr>("ChangeCharNick");
        contentsCtr = Find<ContentsCtr>("Contents");
        shopCtr = Find<ShopCtr>("Shop");
        settingCtr = Find<SettingCtr>("Setting");
        savingCtr = Find<SavingCtr>("Saving");
        helpCtr = Find<HelpCtr>("Help");
        itemGetPopUpCtr = Find<ItemGetPopUpCtr>("CenterUI/ItemGetPopUp");
        getRewardLineCtr = Find<GetRewardLineCtr>("CenterUI/GetRewardLine");
        getRewardLineCtr2 = Find<GetRewardLineCtr>("CenterUI/GetRewardLine2");
        toolTipCtr = Find<ToolTipCtr>("CenterUI/ToolTipPanel");
        trnCenterUI = Child("CenterUI");
        BGPanel = Child("BottomUI/Panel");
        FindTabs();
    }

    protected override void OnFirstStep()
    {
        PushManager.Ins.init();
        SetUp(Frame);
        CheckMail();
        NewMarkCheck();
        MissionNewMark();
        StageClearRewardNewMark();
        SetUp(Fights);
        OpenFirstTab();
        SetUp(Last);
    }

    // All gold comes from quests, and a new player can pay for nothing else.
    void OpenFirstTab()
    {
        if (BattleSceneManager.IsNameless() && Has(State.QUEST) && bottomInfoCtr != null) bottomInfoCtr.QuestOpen(null);
        else SaveInfoOpen();
    }

    // One that fails doesn't keep the others from their work.
    void SetUp(string[] panels)
    {
        foreach (string path in panels)
            if (Find<IPanel>(path) is { } panel) Host.Log.Guard(path, panel.Init);
    }

    /// <summary>The hero stands: the curtain over the fight opens.</summary>
    public void GameStart() => Child("CenterUI/CurtainSprite").FadeTo(0, 0.5).RealTime();

    /// <summary>Offers what was earned while the player was away.</summary>
    public void OpenOfflinePopup()
    {
        if (Data.p_account.Player_Exp <= 0)
        {
            Data.offline_time = 0;
            return;
        }
        PrefabManager.Ins.PF_Offline_Popup?.Make(Scene.popup_top).Get<PF_OfflinePopupCtr>().OpenPopup(BattleSceneManager.Ins.getGold);
    }
}
