namespace Game;

/// <summary>The summons: a page for each kind with its offers, the thanks for many summons and the table of chances.</summary>
public sealed partial class GachaPopupCtr : ScreenPopup, IScreen, IRenewed
{
    /// <summary>The pages with the kind of summons that they sell, their tabs, and the tickets that pay there.</summary>
    static readonly (int Origin, string Page, string Tab, string Ticket, string Help)[] Pages =
    [
        (Summons.Attackers, "AttackerSummon", "ButtonAttacker", "UnitTicket", "AtkHelp"),
        (Summons.Defenders, "DeffenderSummon", "ButtonDeffender", "UnitTicket", "DefHelp"),
        (Summons.Ancient, "AcientSummon", "ButtonAncient", "AncientTicket", "ActHelp"),
    ];

    readonly List<GachaCtr> cards = [];

    public void Open()
    {
        Show();
        PlayerCostInfoUpdate();
        MileageInfoUpdate();
        Sound.Click();
        GachaInfoUpdate();
        ShowWaiting();
    }

    /// <summary>Turns to the advertisement that waits: the button that led here is marked for it.</summary>
    void ShowWaiting()
    {
        var waiting = Pages.Where(page => Child(page.Page + "/Summon/Ad/ButtonAds/RedDot").Active).ToList();
        if (waiting.Count > 0 && !waiting.Exists(page => Child(page.Page).Active)) ShowTab(waiting[0].Tab);
    }

    protected override void OnCreated()
    {
        OnClick("Close", Close);
        foreach (var page in Pages)
        {
            OnClick(page.Tab, ClickTab);
            OnClick($"{page.Page}/{page.Help}", ClickHelp);
            OnClick($"{page.Page}/Mileage", ClickMileage);
            cards.AddRange(Child($"{page.Page}/Summon").Children.Select(card => card.Get<GachaCtr>()));
        }
        ShowTab(Pages[0].Tab);
        HelpSetting();
        Events.AddListener(EVENT_TYPE.GACHA, OnEvent);
        Events.AddListener((_, _, _) => { if (Node.IsShown) GachaInfoUpdate(); }, EVENT_TYPE.GET_ELIXIR);
    }

    public void Renew()
    {
        PlayerCostInfoUpdate();
        GachaInfoUpdate();
    }

    /// <summary>Every second: the time until the advertisements pay again.</summary>
    public void GachaCheck()
    {
        if (!Node.IsShown) return;
        foreach (GachaCtr card in cards) card.TimeUpdate();
    }

    void PlayerCostInfoUpdate()
    {
        Child<Label>("Dia/Label").Text = Num.MarkNum(Data.GetMarkItemAmount(Items.Dia));
        Child<Label>("UnitTicket/Label").Text = Num.MarkNum(Data.GetMarkItemAmount(Items.CompanionTicket));
        Child<Label>("AncientTicket/Label").Text = Num.MarkNum(Data.GetMarkItemAmount(Items.AncientTicket));
    }

    /// <summary>Binds the cards to their offers, in the order of the table.</summary>
    void GachaInfoUpdate()
    {
        foreach (var page in Pages)
        {
            var list = Child($"{page.Page}/Summon").Children;
            foreach ((r_gacha offer, Node card) in Data.r_gacha_list.Where(g => g.gacha_origin_id == page.Origin).Zip(list)) card.Get<GachaCtr>().init(offer);
        }
    }

    void ClickTab(Node? button)
    {
        Sound.Click();
        ShowTab(button!.Name);
    }

    void ShowTab(string open)
    {
        foreach (var page in Pages)
        {
            TabLook.Strip.Show(Child(page.Tab), page.Tab == open, "btn_division_on");
            Child(page.Page).Active = page.Tab == open;
        }
        string ticket = Pages.Single(page => page.Tab == open).Ticket;
        foreach (string holder in (ReadOnlySpan<string>)["UnitTicket", "AncientTicket"]) Child(holder).Active = holder == ticket;
    }

    void OnEvent(EVENT_TYPE type, Component? sender, object?[] values)
    {
        PlayerCostInfoUpdate();
        MileageInfoUpdate();
        GachaInfoUpdate();
        var finish = (Action)values[2]!;
        if (Node.IsShown) Run(Summon(((List<p_ancient_equip>)values[1]!).Count > 0, finish));
        else finish();
    }
}
