/*
 * Lists the welcome offers and hides itself once the table comes back empty or the countdown has
 * ended, with RefreshShop doing both the filling and the restart of the clock.
 */
using System.Collections;

namespace Game;

/// <summary>Offers for somebody who has just arrived. It closes when their time is over, or when nothing is left.</summary>
public sealed class Welcome_Shop_PopupCtr : ScreenPopup, IScreen
{
    const int Kind = 31;

    Routine? coTimeCheck;

    protected override void OnCreated()
    {
        OnClick("CloseButton", Close);
        Events.AddListener((_, _, _) => { if (Node.IsShown) RefreshShop(); }, EVENT_TYPE.SHOP_BUY_END);
    }

    public void Open()
    {
        Sound.Click();
        Show();
        RefreshShop();
    }

    void RefreshShop()
    {
        bool any = PF_Shop_Item_List_Ctr.Show(Child<Table>("Popup/Table"), PrefabManager.Ins.PF_Welcome_Shop_Item, Kind);
        // The old countdown goes first, so that two never write the same label.
        coTimeCheck?.Stop();
        if (any) coTimeCheck = Run(CoTermTimeCheck());
        else Node.Active = false;
    }

    IEnumerator CoTermTimeCheck()
    {
        // The first offer's end_term, in minutes since the account was created, ends the whole
        // popup: 1440 would be one day.
        DateTime end = Data.p_account.create_datetime.AddMinutes(Offer.On(Kind)[0].end_term);
        yield return Child<Label>("Popup/RemainTime").CountDownSale(end, Message.GetMessage("UI_WELCOME_END"));
        Node.Active = false;
    }
}
