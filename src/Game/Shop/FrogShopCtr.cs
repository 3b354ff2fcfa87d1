namespace Game;

/// <summary>The frog's shop: he is fed, players are ranked by the errands that they do for him, and cakes buy his goods.</summary>
public sealed partial class FrogShopCtr : ScreenPopup, IScreen, IRenewed, IReloaded
{
    public enum FROGSHOP_STATE { FrogShop, WeeklyRank, Store }

    static readonly TabLook TabLook = new(new(228, 75, 0), new(224, 226, 225), new(39, 43, 54));

    /// <summary>The tabs, named by their buttons, with their pages.</summary>
    static readonly (FROGSHOP_STATE State, string Page)[] Tabs =
        [(FROGSHOP_STATE.FrogShop, "Feed"), (FROGSHOP_STATE.WeeklyRank, "Ranking"), (FROGSHOP_STATE.Store, "Exchange")];

    FROGSHOP_STATE frogshop_State;

    protected override void OnCreated()
    {
        OnClick("CloseButton", Close);
        foreach (var (state, _) in Tabs) OnClick($"Button/{state}", ClickTap);
        FindFrog();
        FindRanking();
        FindStore();
    }

    /// <summary>Opens when the ranking has come, unless the player has gone elsewhere by then.</summary>
    public void Open()
    {
        Action open = Scene.Later(() =>
        {
            Show();
            Select(FROGSHOP_STATE.FrogShop);
        });
        Requests.LoadFrogShopMission(code => { if (code == 1) open(); });
    }

    void ClickTap(Node? button)
    {
        Sound.Click();
        Select(Enum.Parse<FROGSHOP_STATE>(button!.Name));
    }

    void Select(FROGSHOP_STATE chosen)
    {
        frogshop_State = chosen;
        foreach (var (state, page) in Tabs)
        {
            bool on = state == chosen;
            TabLook.Show(Child($"Button/{state}"), on, "btn_head_on_C");
            Child(page).Active = on;
        }
        if (chosen == FROGSHOP_STATE.FrogShop) LoadFrogShop();
        else if (chosen == FROGSHOP_STATE.Store) StoreSetting();
        else
        {
            LoadWeeklyRank(); // as it came with the shop, until there is news
            Child<Scroll>("Ranking/ScrollView").Reset();
            ReLoadWeeklyRanking();
        }
    }

    public void Renew()
    {
        FrogShopButtonInfo();
        SetCake();
    }

    /// <summary>With a new week comes another errand.</summary>
    public void Reload()
    {
        if (frogshop_State == FROGSHOP_STATE.WeeklyRank) ReLoadWeeklyRanking();
    }

    // What was done since the last upload counts too, so that goes first.
    void ReLoadWeeklyRanking() => Data.RefreshPlayerData(_ => Requests.LoadFrogShopMission(code =>
    {
        if (code == 1 && !IsDestroyed && Node.IsShown && frogshop_State == FROGSHOP_STATE.WeeklyRank) LoadWeeklyRank();
    }));
}
