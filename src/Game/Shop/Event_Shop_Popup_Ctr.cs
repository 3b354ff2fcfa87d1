using System.Collections;

namespace Game;

/// <summary>The event shop: packages, what comes back every day, week and month, and a sale that ends.</summary>
public sealed class Event_Shop_Popup_Ctr : ScreenPopup, IScreen, IRenewed
{
    public enum BTNSTATE { LIMIT, DAILY, WEEKLY, MONTHLY, TERM, NONE }

    /// <summary>In the order of the states; the kinds of their offers follow each other too.</summary>
    static readonly string[] Pages = ["Limit", "Daily", "Weekly", "Monthly", "Term"];
    const int FirstKind = 21;

    BTNSTATE btn_state = BTNSTATE.NONE;
    Routine? coTimeCheck;

    protected override void OnCreated()
    {
        for (int i = 0; i < Pages.Length; i++)
        {
            var state = (BTNSTATE)i;
            OnClick("Popup/Button/" + Pages[i], _ =>
            {
                Sound.Click();
                if (state != btn_state) ShowList(state);
            });
        }
        OnClick("CloseButton", Close);
        Events.AddListener((_, _, _) => { if (Node.IsShown) Refresh(); }, EVENT_TYPE.SHOP_BUY_END);
    }

    public void Renew() => Refresh();

    /// <summary>Opens with the packages.</summary>
    public void Open()
    {
        Sound.Click();
        Show();
        ShowList(BTNSTATE.LIMIT);
    }

    void ShowList(BTNSTATE state)
    {
        btn_state = state;
        for (int i = 0; i < Pages.Length; i++)
        {
            TabLook.Strip.Show(Child("Popup/Button/" + Pages[i]), i == (int)state, "btn_division_on");
            Child("Popup/List/" + Pages[i]).Active = i == (int)state;
        }
        Refresh();
        Child<Scroll>("Popup/List/" + Pages[(int)state]).Reset();
    }

    /// <summary>Shows the page's offers as they stand now.</summary>
    void Refresh()
    {
        SetTopBtnRedDot();
        string page = Pages[(int)btn_state];
        bool any = PF_Shop_Item_List_Ctr.Show(Child<Table>($"Popup/List/{page}/Table"),
            btn_state == BTNSTATE.LIMIT ? PrefabManager.Ins.PF_Package_Shop_Item : PrefabManager.Ins.PF_Event_Shop_Item, FirstKind + (int)btn_state);
        Child("Popup/List/LimitEnd").Active = btn_state == BTNSTATE.LIMIT && !any;
        Child("Popup/List/TermEnd").Active = false;
        Child("Popup/List/" + page).Active = true;
        Child("Popup/List/RemainTime").Active = btn_state == BTNSTATE.TERM;
        coTimeCheck?.Stop();
        if (btn_state == BTNSTATE.TERM) coTimeCheck = Run(CoTermTimeCheck());
    }

    /// <summary>Marks the pages on which something free waits.</summary>
    void SetTopBtnRedDot()
    {
        for (int i = 0; i < Pages.Length; i++)
            Child($"Popup/Button/{Pages[i]}/RedDot").Active = (BTNSTATE)i is BTNSTATE.DAILY or BTNSTATE.WEEKLY or BTNSTATE.MONTHLY
                && Offer.On(FirstKind + i).Exists(shop => shop.price_type == ShopRule.Free && !new Offer(shop).IsSoldOut);
    }

    /// <summary>Counts down to the end of the sale: the last day of its offers, or the morning when they are filled up.</summary>
    IEnumerator CoTermTimeCheck()
    {
        DateTime now = Data.serverTime.Reset_Time;
        DateTime end = Offer.On(FirstKind + (int)BTNSTATE.TERM).Select(shop => ShopRule.NextReset(shop, now) is { } next && next < shop.close_time ? next : shop.close_time)
            .DefaultIfEmpty().Max();
        yield return Child<Label>("Popup/List/RemainTime/Label").CountDownSale(end, Message.GetMessage("SHOP_AFTER_SELL_END"));
        EndTermShop();
    }

    void EndTermShop()
    {
        Child("Popup/List/Term").Active = false;
        Child("Popup/List/TermEnd").Active = true;
        Child<Label>("Popup/List/RemainTime/Label").Text = "[F15A5A]" + Message.GetMessage("SHOP_END_TIME");
    }
}
