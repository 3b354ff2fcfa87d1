namespace Game;

/// <summary>One of the arena's pages. It is filled when it is shown, and again when there is news.</summary>
interface IArenaPage
{
    /// <summary>Shows what was loaded last. The list stays where the player has drawn it.</summary>
    void Fill();
}

/// <summary>The arena: opponents, the fights so far, and the best of each tier. A page is shown when its data has come.</summary>
public sealed class ArenaCtr : ScreenPopup, IPanel, IScreen, IReloaded
{
    static readonly TabLook TabLook = new(new(228, 75, 0), new(224, 226, 225), new(39, 43, 54));

    /// <summary>The tabs' buttons, the end of their pictures' names, and their pages.</summary>
    static readonly (string Button, char Side, string Page)[] Tabs = [("ArenaBattle", 'L', "Battle"), ("ArenaRecord", 'C', "Record"), ("ArenaRanking", 'R', "Ranking")];

    string open = "ArenaBattle";

    public void Init() => Events.AddListener(OnEvent, EVENT_TYPE.ARENA_BATTLE_JOIN, EVENT_TYPE.ARENA_BATTLE_END, EVENT_TYPE.ARENA_REWARD_INFO,
        EVENT_TYPE.ARENA_BATTLE_POPUP_OPEN);

    protected override void OnCreated()
    {
        OnClick("CloseButton", Close);
        foreach (var (button, _, _) in Tabs) OnClick("Button/" + button, TabClick);
    }

    /// <summary>
    /// Opens at the page that was open last, as it was then, until there is news. The first time it waits for that, and doesn't open if the player has
    /// gone elsewhere.
    /// </summary>
    public void Open()
    {
        BattleSceneManager.Ins.unitCtr_Player.SaveStrength(); // his card says it before a fight
        if (ArenaPieces.Own == null) Load(open, Scene.Later(Enter));
        else
        {
            Enter();
            Reload();
        }

        void Enter()
        {
            Show(open); // before the rest, or the page would be filled twice
            Show();
        }
    }

    /// <summary>Loads the open page anew. The player may be looking around there by the time it comes.</summary>
    public void Reload()
    {
        string page = open;
        Load(page, () =>
        {
            if (IsDestroyed || !Node.IsShown || page != open) return;
            PageOf(page).TryGet<IArenaPage>()!.Fill();
            Scene.uiManager!.Renew();
        });
    }

    static ServerRequest Load(string tab, Action callback, Action? failed = null) => tab switch
    {
        "ArenaBattle" => Requests.GetArenaData(callback, failed),
        "ArenaRecord" => Requests.GetArenaRecordData(callback, failed),
        // Above the list stands the player's own place, which has come with the first page.
        _ => Requests.GetArenaData(() => Requests.GetArenaRankingData(callback, failed), failed),
    };

    void TabClick(Node? button)
    {
        Sound.Click();
        string tab = button!.Name, before = open;
        MarkTab(tab);
        Load(tab, () => End(tab), () => End(before));

        // Without an answer the player is where he was.
        void End(string page)
        {
            if (!IsDestroyed) Show(page);
        }
    }

    void Show(string tab)
    {
        open = tab;
        MarkTab(tab);
        foreach (var (_, _, page) in Tabs) Child(page).Active = false; // the same page is filled anew
        PageOf(tab).Active = true;
    }

    Node PageOf(string tab) => Child(Tabs.First(t => t.Button == tab).Page);

    void MarkTab(string chosen)
    {
        foreach (var (button, side, _) in Tabs) TabLook.Show(Child("Button/" + button), button == chosen, $"btn_head_on_{side}");
    }

    void OnEvent(EVENT_TYPE type, Component? sender, object?[] values)
    {
        switch (type)
        {
            case EVENT_TYPE.ARENA_BATTLE_POPUP_OPEN:
                Child<ArenaBattlePopupCtr>("BattlePopup").Open((p_account_arena)values[0]!);
                break;
            case EVENT_TYPE.ARENA_REWARD_INFO:
                Child<ArenaRewardInfoCtr>("RewardInfo").Open();
                break;
            case EVENT_TYPE.ARENA_BATTLE_JOIN:
                Node.Active = false;
                break;
            case EVENT_TYPE.ARENA_BATTLE_END:
                Scene.uiManager!.ContentsOpen();
                Open();
                break;
        }
    }
}
