/*
 * Paints the summon card: prices, what can be afforded, and the wait for the next advertisement.
 * CostInfoUpdate and TimeUpdate both read the offer and purchase record that init sets, so they
 * must not run before it. A card need not have all the buttons; a missing one is skipped. Both
 * ways of painting a button end in Paint.
 */
using System.Numerics;
using SkiaSharp;

namespace Game;

public sealed partial class GachaCtr
{
    static readonly SKColor COR_LABEL_LINE_1 = new(93, 43, 1), COR_LABEL_LINE_2 = new(3, 40, 180), COR_LABEL_LAKE = new(205, 51, 51),
        COR_LABEL_LINE_ADS_DISABLE = new(184, 42, 56), COR_LABEL_LAKE_ADS_DISABLE = new(246, 246, 246);

    /// <summary>When the next advertisement pays.</summary>
    DateTime AdReady => p_gacha == null ? default : p_gacha.Last_Buy_Time + Summons.AdPause;

    /// <summary>Shows prices, and what the purse allows.</summary>
    void CostInfoUpdate()
    {
        ShowPrice("ButtonDia", r_gacha.Item, r_gacha.Item_Amount, "ok_btn2", "ok_btn3", COR_LABEL_LINE_1);
        ShowPrice("ButtonTicket", r_gacha.Ticket, r_gacha.Ticket_Amount, "ok_btn", "ok_btn3", COR_LABEL_LINE_2);
        ShowPrice("ButtonElixir", r_gacha.Item, costElixir, "btn_up_on", "btn_up_off", COR_LABEL_LINE_1);
        // Counts the purchase to come, not those made: after three it shows 4.
        Find<LabelTranslationCtr>("BuyCount")?.SetTranslation(r_gacha.gacha_origin_id == Summons.Ancient ? "UI_DIG_ELIXIR_COUNT" : "GACHA_ELIXIR_BUY_COUNT", [$"{BuyCount + 1}"]);
    }

    void ShowPrice(string name, int item, BigInteger price, string able, string unable, SKColor ink)
    {
        if (Find(name) is not { } button) return;
        // A price equal to the amount held is still affordable, the same test as in Pay.
        bool isAble = Data.GetMarkItemAmount(item) >= price;
        button.Child<Label>("Label").Text = Num.MarkNum(price);
        Paint(button, isAble ? able : unable, isAble ? ink : COR_LABEL_LAKE, SKColors.White);
    }

    static void Paint(Node button, string image, SKColor ink, SKColor outline)
    {
        button.Get<Sprite>().Image = image;
        Label label = button.Child<Label>("Label");
        (label.Colour, label.Outline) = (ink, outline);
    }

    /// <summary>Shows how long it is until the next advertisement pays. Every second.</summary>
    public void TimeUpdate()
    {
        if (Find("ButtonAds") is not { } button) return;
        // One value drives label, icon, colours and red dot, so they cannot disagree within an
        // update.
        int seconds = Data.SecondsUntil(AdReady);
        bool waits = seconds > 0;
        Label time = Child<Label>("Time");
        (time.Node.Active, Child("Hint").Active) = (waits, !waits);
        // For example, 3725 seconds read 01 : 02 : 05.
        if (waits) time.SetText($"{seconds / 3600:D2} : {seconds / 60 % 60:D2} : {seconds % 60:D2}");
        button.Child<Sprite>("Icon").Image = waits ? "ad_icon_b" : "ad_icon";
        if (waits) Paint(button, "btn_up_off", COR_LABEL_LINE_ADS_DISABLE, COR_LABEL_LAKE_ADS_DISABLE);
        else Paint(button, "btn_up_on", COR_LABEL_LINE_1, SKColors.White);
        button.Child("RedDot").Mark(!waits);
    }
}
