namespace Game;

/// <summary>
/// The main scene's interface. It knows every panel that has a controller, sets them up in their order, and keeps one of the seven tabs
/// open.
/// </summary>
public sealed partial class UIManager : Component
{
    /// <summary>These are set up, and so hear events, in this order. All others follow as <c>Main.xml</c> lists them.</summary>
    static readonly string[] First =
    [
        "TavinInfo", "Relics", "Quest", "TopUI/TopInfo", "TopUI/StagetInfoCtr", "TopUI/TutorialInfoCtr", "BottomUI/Button", "TopRightUI/TopRightInfo",
        "TopLeftUI", "Inventory", "CenterUI/ItemGetPopUp", "CenterUI/GetRewardLine", "CenterUI/GetRewardLine2", "Guild",
        "CenterUI/SpecialRewardPopup", "CenterUI/GiftAdsPopup", "Attendance", "CenterUI/ItemDrop/ItemDrop", "OtherProfile", "Saving", "Shop",
        "GolemDungeonBattle", "ExpeditionBattle", "ArenaBattle", "TopUI/ArenaTopInfo", "Profile", "UnitList",
    ];

    readonly List<Component> panels = [];
    bool isSetUp;

    public BottomInfoCtr? bottomInfoCtr => Panel<BottomInfoCtr>();
    public TopInfoCtr? topInfoCtr => Panel<TopInfoCtr>();
    public StageInfoCtr? stageInfoCtr => Panel<StageInfoCtr>();
    public TopRightInfoCtr? topRightInfoCtr => Panel<TopRightInfoCtr>();
    public TopLeftInfoCtr? topLeftInfoCtr => Panel<TopLeftInfoCtr>();
    public ContentsCtr? contentsCtr => Panel<ContentsCtr>();
    public ShopCtr? shopCtr => Panel<ShopCtr>();
    public SettingCtr? settingCtr => Panel<SettingCtr>();
    public SavingCtr? savingCtr => Panel<SavingCtr>();
    public HelpCtr? helpCtr => Panel<HelpCtr>();
    public UnitListCtr? unitListCtr => Panel<UnitListCtr>();
    public ChangeCharNickCtr? changeCharNickCtr => Panel<ChangeCharNickCtr>();
    public ItemGetPopUpCtr? itemGetPopUpCtr => Panel<ItemGetPopUpCtr>();
    public GetRewardLineCtr? getRewardLineCtr => Panel<GetRewardLineCtr>();
    public GetRewardLineCtr? getRewardLineCtr2 => Find<GetRewardLineCtr>("CenterUI/GetRewardLine2");
    public ProfileCtr? otherUserProfileCtr => Find<ProfileCtr>("OtherProfile");
    public ToolTipCtr? toolTipCtr => Panel<ToolTipCtr>();

    /// <summary>Opens another player's profile.</summary>
    public void OtherUserPopupOpen(p_account account, p_info info, List<p_option> optionList) => otherUserProfileCtr?.Open(account, info, optionList);

    /// <summary>Asks whether an offer for money shall be bought.</summary>
    public void Shop_Package_Popup(r_shop shop_data) => Child<PF_Shop_Item_Buy_Check_Popup_Ctr>("ShopPackagePopup").Open(shop_data);

    /// <summary>Asks whether any other offer shall be bought.</summary>
    public void Shop_Item_Popup(r_shop shop_data) => Child<PF_Shop_Item_Buy_Check_Popup_Ctr>("ShopItemPopup").Open(shop_data);

    /// <summary>The centre layer, where popups lie.</summary>
    public Node trnCenterUI { get; private set; } = null!;

    /// <summary>The ground of the bottom bar.</summary>
    public Node BGPanel { get; private set; } = null!;

    // Panels find each other through this one, so it knows them all before any of them begins.
    protected override void OnCreated()
    {
        FindPanels(Node);
        trnCenterUI = Child("CenterUI");
        BGPanel = Child("BottomUI/Panel");
        FindTabs();
    }

    // A panel is the uppermost node with a controller. Hidden nodes without one belong to nobody yet.
    void FindPanels(Node group)
    {
        foreach (Node node in group.Children)
        {
            int known = panels.Count;
            panels.AddRange(node.Components.Where(c => c.GetType().Assembly == GetType().Assembly));
            if (panels.Count == known && node.Active) FindPanels(node);
        }
    }

    /// <summary>The panel with this controller, or the first that can do this; none when the scene has none.</summary>
    public T? Panel<T>() where T : class
    {
        foreach (Component panel in panels)
            if (panel is T found) return found;
        return null;
    }

    protected override void OnFirstStep()
    {
        PushManager.Ins.init();
        // One that fails doesn't keep the others from their work.
        foreach (IPanel panel in First.Select(path => Child(path).TryGet<IPanel>()).Union(panels.OfType<IPanel>()).OfType<IPanel>())
            Host.Log.Guard(panel.GetType().Name, panel.Init);
        isSetUp = true;
        CheckMail();
        NewMarkCheck();
        MissionNewMark();
        StageClearRewardNewMark();
        OpenFirstTab();
        ChatManager.Ins.Connect();
        IAPManager.Ins.InitIAP();
    }

    // All gold comes from quests, and a new player can pay for nothing else.
    void OpenFirstTab()
    {
        if (BattleSceneManager.IsNameless()) bottomInfoCtr?.QuestOpen(null);
        else SaveInfoOpen();
    }

    /// <summary>The player's records have changed: an answer has brought some, the account has risen, or the fight has got on. What is open shows it.</summary>
    public void Renew() => TellShown<IRenewed>(static shown => shown.Renew());

    /// <summary>A new day has begun, or the player is back: what is open asks for what else has changed.</summary>
    public void Reload()
    {
        Renew();
        // The others may have raised the guild's treasures, or taken him in. Its own screen asks by itself.
        if (Panel<GuildCtr>() is { Node.IsShown: false } guild) guild.CheckMembership();
        TellShown<IReloaded>(static shown => shown.Reload());
    }

    void TellShown<T>(Action<T> tell) where T : class
    {
        List<T> all = [];
        Find(Node);
        foreach (T shown in all) Host.Log.Guard(shown.GetType().Name, () => tell(shown));

        void Find(Node node)
        {
            if (!node.Active) return;
            foreach (Component part in node.Components)
                if (part is T shown) all.Add(shown);
            foreach (Node child in node.Children) Find(child);
        }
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
        // Nobody has looked since the sleep before: the same popup tells of both.
        Node? popup = Scene.popup_top.All<PF_OfflinePopupCtr>().FirstOrDefault(static open => !open.adViewed)?.Node;
        if (popup == null) popup = PrefabManager.Ins.PF_Offline_Popup?.Make(Scene.popup_top);
        else Scene.popup_top.Add(popup); // above what has opened since
        popup?.Get<PF_OfflinePopupCtr>().OpenPopup(Data.QuestIncome);
    }
}
