using System.Collections;

namespace Game;

// What waits in summons and shops.
public sealed partial class TopRightInfoCtr
{
    const int EventShop = 2;

    static readonly Wait Second = Wait.Seconds(1);

    Routine? welcomeCheck;

    /// <summary>Marks the summons while one of the timed ones is ready. Every second.</summary>
    public void GachaCheck()
    {
        bool isReady = false;
        foreach (int id in Summons.ForAds) isReady |= IsReady(id);
        Child("ButtonGacha/RedDot").Mark(isReady);
        Child("ButtonIconView/RedDot").Mark(spriteIconView.Image == Folded && HasNews());
    }

    static bool IsReady(int summon)
    {
        foreach (p_gacha used in Data.p_gacha_list)
            if (used.gacha_id == summon) return used.CheckTime(Data.serverTime.Reset_Time);
        return true;
    }

    // The folded menu carries its buttons' marks.
    bool HasNews()
    {
        foreach (Node button in trnButtonObject.Children)
            if (button.Find("Sprite") is { Active: true }) return true;
        return false;
    }

    /// <summary>Marks the event shop while something free is left there.</summary>
    public void EventShopItemCheck() => Child("ButtonEventShop/RedDot").Mark(
        Data.r_shop_list.Exists(offer => offer.category == EventShop && offer.price_type == ShopRule.Free && Remaining(offer, ifNever: 1) > 0));

    static int Remaining(r_shop offer, int ifNever) => Data.p_shop_list.Find(bought => bought.shop_id == offer.shop_id)?.remaining ?? ifNever;

    void AfterPurchase()
    {
        RestartWelcome();
        EventShopItemCheck();
    }

    void RestartWelcome()
    {
        welcomeCheck?.Stop();
        welcomeCheck = Node.IsShown ? Run(CoWelcomeTimeCheck()) : null;
    }

    /// <summary>Counts the time of the offers for new players; without one their button disappears.</summary>
    IEnumerator CoWelcomeTimeCheck()
    {
        Node button = Child("ButtonWelcomePackage");
        List<r_shop> offers = Data.r_shop_list.FindAll(offer => offer.category == ShopRule.Welcome);
        foreach (r_shop offer in offers) offer.SetClose_time(Data.p_account.create_datetime.AddMinutes(offer.end_term));
        bool isOpen = offers.Sum(offer => Remaining(offer, offer.buy_limit)) > 0 && offers.Exists(offer => offer.close_time > Data.serverTime.Reset_Time);
        if (isOpen)
        {
            var label = button.Child<Label>("Label");
            string name = Message.GetMessage("NEW_WELCOME");
            for (int left; (left = Data.SecondsUntil(offers[0].close_time)) > 0;)
            {
                label.SetText($"{name}\n{left / 3600:D2}:{left / 60 % 60:D2}:{left % 60:D2}");
                yield return Second;
            }
        }
        button.Active = false;
    }
}
