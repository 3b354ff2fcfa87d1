/*
 * Turns taps on a costume's buttons into requests and, on code 1, into events. The guards rely on
 * the flags and prices that CostInfoUpdate worked out last. After a purchase, level-up or wearing,
 * the events let CostumeCtr, its detail and the rows redraw themselves, so a new action has to
 * post them too.
 */
using System.Numerics;

namespace Game;

// What the buttons of a costume do.
public sealed partial class CostumeInfoCtr
{
    public void BuyCostume(Node? button)
    {
        if (button == null || !isBuy) return;
        Sound.Click();
        frame.Node.Bounce();
        // The request carries the balance that will be left, worked out when the player agrees:
        // 1200 held and a price of 500 send 700.
        PopupManager.Ins.AskToBuy(r_costume.costume_name_tk, r_costume.item_id, r_costume.costume_amount, () =>
            Requests.BuyCostume(r_costume.costume_id, Data.GetMarkItemAmount(r_costume.item_id) - r_costume.costume_amount, BuyResult).Frees(button));
    }

    void BuyResult(int code)
    {
        if (code != 1) return;
        // Comes before the event, so that listeners find this row's ownership up to date.
        InfoUpdate();
        Events.PostNotification(EVENT_TYPE.COSTUME_ENHANCE, this, r_costume.frame_effect);
    }

    public void CostumeWear(Node? button)
    {
        if (button == null || !isWearAble) return;
        Sound.Click();
        frame.Node.Bounce();
        Requests.CostumeWear(r_costume.costume_id, code =>
        {
            if (code == 1) Events.PostNotification(EVENT_TYPE.COSTUME_WEAR, this);
        }).Frees(button);
    }

    void CostumeEnhance(Node? button)
    {
        if (button == null || !isLevelup) return;
        Enhance(button, ableLevelUp, Items.Elixir, Elixir, cost, EVENT_TYPE.GET_ELIXIR, EVENT_TYPE.CONSUM_ELIXIR_EFFECT);
    }

    void CostumeEnhanceHigh(Node? button)
    {
        if (button == null || !isHighLevelup) return;
        PopupManager.Ins.AskForHighElixir(r_costume.costume_name_tk, ableHighLevelUp, levels =>
            Enhance(button, levels, Items.HighElixir, HighElixir, levels, EVENT_TYPE.GET_HIGH_ELIXIR, EVENT_TYPE.CONSUM_HIGH_ELIXIR_EFFECT));
    }

    /// <summary>
    /// Levels, holdings and price are passed by value, so the answer reports the price that was
    /// sent even if the offer is worked out anew meanwhile.
    /// </summary>
    void Enhance(Node button, int levels, int item, BigInteger held, BigInteger price, EVENT_TYPE changed, EVENT_TYPE spent)
    {
        Sound.Click();
        frame.Node.Bounce();
        Requests.CostumeEnhance(r_costume.costume_id, Level, levels, item, held - price, code =>
        {
            if (code != 1) return;
            (lights ??= new(this)).Play(button, frame.Node, levels);
            // The first event makes visible rows work out their offers again, the second carries
            // the amount spent, and the last has CostumeCtr refresh its rows.
            Events.PostNotification(changed, this);
            Events.PostNotification(spent, this, price);
            Events.PostNotification(EVENT_TYPE.COSTUME_ENHANCE, this, OPTION.ELIXIR_GET_UP);
        }).Frees(button, keepsTap: item == Items.Elixir);
    }

    void ViewSkeleton(Node? button)
    {
        Sound.Click();
        Events.PostNotification(EVENT_TYPE.COSTUME_POPUP_OPEN, this, r_costume);
    }
}
