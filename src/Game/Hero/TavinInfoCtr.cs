namespace Game;

/// <summary>The hero's tab: his level, his enhances and evolutions, his skills, and the hide-out.</summary>
public sealed class TavinInfoCtr : Component, IPanel, ITab
{
    static readonly TabLook TabLook = new(new(239, 77, 13), new(222, 222, 222), new(33, 37, 46));

    /// <summary>The tabs' buttons, the pages that they open, and their places in the row.</summary>
    static readonly (string Button, string Page, char Side)[] Tabs =
        [("Level", "Level", 'L'), ("Enhance", "Enhance", 'C'), ("Skill", "Skill", 'C'), ("Expedition", "HideOut", 'R')];

    TavinLevelCtr tavinLevelCtr = null!;
    TavinEnhanceCtr tavinEnhanceCtr = null!;
    TavinSkillCtr tavinSkillCtr = null!;
    HideOutCtr hideOutCtr = null!;

    /// <summary>The hide-out needs more room than the other pages.</summary>
    public float Top { get; private set; } = UIManager.PanelTop;

    /// <summary>Sets the panel up, with the level's page open, and works out what the hero's skills give him.</summary>
    public void Init()
    {
        (tavinLevelCtr, tavinEnhanceCtr) = (Child<TavinLevelCtr>("Level"), Child<TavinEnhanceCtr>("Enhance"));
        (tavinSkillCtr, hideOutCtr) = (Child<TavinSkillCtr>("Skill"), Child<HideOutCtr>("HideOut"));
        tavinEnhanceCtr.UISetting();
        foreach ((string button, _, _) in Tabs) OnClick("Button/" + button, ClickTab);
        ShowTab("Level");
        tavinLevelCtr.init();
        Events.AddListener(OnEvent, EVENT_TYPE.BUILD_START_RESULT, EVENT_TYPE.BUILD_NOW_COMPLETE_RESULT);
    }

    /// <summary>Opens at the page that was left.</summary>
    public void Open()
    {
        tavinEnhanceCtr.GetSoulStoneUpdate();
        tavinEnhanceCtr.GetEssenceUpdate();
        tavinSkillCtr.PlayerCostUpdate();
        if (tavinSkillCtr.Node.Active) tavinSkillCtr.Open();
        if (tavinEnhanceCtr.Node.Active) tavinEnhanceCtr.init();
        ExpeditionCheck();
        Node.Active = true;
    }

    public void Close() => Node.Active = false;

    public void Refresh()
    {
        if (Node.IsShown) ExpeditionCheck();
    }

    void ClickTab(Node? button)
    {
        Sound.Click();
        float before = Top;
        ShowTab(button!.Name);
        if (Top < before) Scene.uiManager!.Raise(Node, Top);
        else Scene.uiManager!.StandAbove(Top);
        switch (button.Name)
        {
            case "Level": tavinLevelCtr.init(); break;
            case "Enhance": tavinEnhanceCtr.init(); break;
            case "Skill": tavinSkillCtr.Open(); break;
            case "Expedition": hideOutCtr.Open(); break;
        }
    }

    /// <summary>Marks a tab as the open one and hides all pages.</summary>
    void ShowTab(string open)
    {
        Top = open == "Expedition" ? UIManager.RaisedTop : UIManager.PanelTop;
        Child("BackSprite").Height = UIManager.HeightOf(Top);
        foreach ((string button, string page, char side) in Tabs)
        {
            TabLook.Show(Child("Button/" + button), button == open, $"btn_head_on_{side}");
            if (Find(page) is { } hidden) hidden.Active = false;
        }
    }

    void OnEvent(EVENT_TYPE type, Component? sender, object?[] values) => Refresh();

    /// <summary>Marks the hide-out's tab while a builder waits there or has finished.</summary>
    void ExpeditionCheck() => Child("Button/Expedition/RedDot").Active = BuildPieces.Wait;
}
