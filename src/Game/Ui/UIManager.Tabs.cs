namespace Game;

// The seven main panels, of which one is open.
public sealed partial class UIManager
{
    public enum State { CHAR, DONGRYO, EQUIP, CONTENTS, QUEST, RELIC, SHOP }

    /// <summary>Upper edges on a screen 1920 high: of a panel, of one that can be raised, of a raised one, and of the bottom bar.</summary>
    public const float PanelTop = 1056, RisingPanelTop = 860, RaisedTop = 300;
    const float BarTop = 1776;

    /// <summary>Seconds that a panel takes to its place, and the fight with it.</summary>
    const double Moving = 0.25;

    static readonly string[] TabPanels = ["TavinInfo", "UnitList", "TavinEquip", "Contents", "Quest", "Relics", "Shop"];
    static readonly string[] ModePanels = ["GolemDungeon", "ArenaBattle", "Expedition", "Explore"];

    /// <summary>Like the whole left side, these make way for a raised panel.</summary>
    static readonly string[] UnderTopRow =
    [
        "TopRightUI/TopRightInfo/Button", "TopRightUI/TopRightInfo/ButtonIconView", "TopRightUI/TopRightInfo/ButtonGacha",
        "TopRightUI/TopRightInfo/ButtonEventShop", "TopRightUI/TopRightInfo/ButtonWelcomePackage", "TopUI/StagetInfoCtr/Fields",
        "TopUI/StagetInfoCtr/BossInfoCtr",
    ];

    readonly ITab?[] tabs = new ITab?[TabPanels.Length];

    bool isRaised;

    /// <summary>The tab that was opened last.</summary>
    public State state { get; private set; }

    void FindTabs()
    {
        for (int i = 0; i < tabs.Length; i++) tabs[i] = Find<ITab>(TabPanels[i]);
        FindChat();
    }

    public void Refresh(State tab) => tabs[(int)tab]?.Refresh();

    public void SaveInfoOpen() => Open(State.CHAR);
    public void UnitListOpen() => Open(State.DONGRYO);
    public void EquipOpen() => Open(State.EQUIP);
    public void ContentsOpen() => Open(State.CONTENTS);
    public void QuestOpen() => Open(State.QUEST);
    public void RelicsOpen() => Open(State.RELIC);

    /// <param name="type">The shop's page.</param>
    public void ShopOpen(int type)
    {
        if (chatCtr is { IsOpen: true }) chatCtr.CloseChat(null);
        Open(State.SHOP, type);
    }

    public void Open(State which, int page = 0)
    {
        ClosePanels();
        state = which;
        ITab? tab = tabs[(int)which];
        if (tab is Component panel) Raise(panel.Node, tab.Top);
        else StandAbove(BarTop);
        HoldChat(tab as IRisingTab);
        tab?.Open(page);
        ChatWidthSetting(!IsRising(which));
    }

    /// <summary>Lets a panel come up from behind the bar; a taller one from where the last one's edge was, together with the fight that makes room.</summary>
    /// <param name="top">The panel's upper edge on a screen 1920 high.</param>
    public void Raise(Node panel, float top)
    {
        const float leastWay = 60;
        float more = HeightOf(top) - panelEdge.Y;
        StandAbove(top);
        Host.Tweens.Kill(panel);
        panel.Y = -Math.Max(leastWay, more);
        panel.MoveYTo(0, Moving).Eased(more > leastWay ? Ease.OutQuad : Ease.OutBack).RealTime();
    }

    /// <summary>How high a panel is whose upper edge is there. Only raised panels grow with the screen.</summary>
    public static float HeightOf(float top) => (top < RisingPanelTop ? Host.Screen.Height : Screen.LeastHeight) - top;

    static bool IsRising(State tab) => tab >= State.QUEST;

    /// <summary>Closes every tab and the panels of the other fights.</summary>
    public void AllClose()
    {
        ClosePanels();
        StandAbove(BarTop);
    }

    void ClosePanels()
    {
        Events.PostNotification(EVENT_TYPE.UNIT_POPUP_CLOSE, this);
        foreach (ITab? tab in tabs) tab?.Close();
        foreach (string panel in ModePanels)
            if (Find(panel) is { } mode) mode.Active = false;
    }

    /// <summary>Makes room for a panel: the fight moves up, and the chat button with it.</summary>
    /// <param name="top">The panel's upper edge on a screen 1920 high.</param>
    public void StandAbove(float top)
    {
        Host.Tweens.Kill(panelEdge);
        // A taller panel is gone at once: the chat button would fly across the fight. What takes its place in this step still begins at its edge.
        panelEdge.MoveYTo(HeightOf(top), HeightOf(top) < panelEdge.Y ? 0 : Moving).RealTime();
        BattleSceneManager.Ins.StandAbove(top);
        if (isRaised == top < RisingPanelTop) return;
        isRaised = !isRaised;
        foreach (Node node in Child("TopLeftUI").Children.Concat(UnderTopRow.Select(Child))) node.FadeTo(isRaised ? 0 : 1, 0.15).RealTime();
    }

    /// <summary>Opens a screen over the frame; nothing happens when the scene doesn't have it.</summary>
    public void OpenScreen(string path) => Find<IScreen>(path)?.Open();

    public void GolemDungeonOpen() => OpenScreen("GolemDungeon");
    public void ArenaOpen() => OpenScreen("Arena");
    public void GuildOpen() => OpenScreen("Guild");
    public void ExpeditionOpen() => OpenAlone("Expedition");
    public void ExploreOpen() => OpenAlone("Explore");

    void OpenAlone(string path)
    {
        AllClose();
        OpenScreen(path);
    }
}
