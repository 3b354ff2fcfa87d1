/*
 * Draws one offer as a row of a shop list. SetShopItem takes a fresh Offer into the shared offer
 * field and fills in name and rewards; a package then goes its own way, while other rows go on to
 * the button and the clock. The later steps read that field, so it has to be replaced before they
 * run. The clock counts down to offer.Opens and then calls SetShopItem again, so a shown row
 * renews itself. Money and SetRewards keep no state, and the purchase popup uses them too.
 */
using System.Collections;
using SkiaSharp;

namespace Game;

// How an offer looks: its goods, its price, and what it waits for.
public sealed partial class PF_Shop_Item_List_Ctr
{
    const int DiaPage = 11, CoinPage = 12, ElixirPage = 13, ItemPage = 14, Packages = 21;

    /// <summary>From so many hours on, days are counted.</summary>
    const int LongWait = 48;

    /// <summary>Where words stand without a price below them, and how large.</summary>
    const float Middle = 5, AloneSize = 32;

    static readonly SKColor enoughColor = new(93, 43, 1), notEnoughColor = new(205, 51, 51), notEnoughTxtColor = new(40, 40, 40), buyEndTxtColor = new(56, 56, 56);

    static readonly Wait Second = Wait.Seconds(1);

    /// <summary>Where the button's words stand above its price.</summary>
    float? wordsAt;

    /// <summary>A price in money.</summary>
    public static string Money(r_shop shop) => Message.GetMessage("UI_SHOP_MONEY", [$"{shop.price_amount}"]);

    /// <summary>Shows an offer as it stands now. One of those that are gone for good when they are sold out hides.</summary>
    public void SetShopItem(r_shop shop)
    {
        offer = new Offer(shop);
        Node.Name = $"{shop.shop_id}";
        // && binds before ||, so a sold-out offer hides only in the Welcome category or among the
        // packages; a sold-out coin offer stays and shows that it is sold out.
        Node.Active = !offer.IsSoldOut || shop.category != ShopRule.Welcome && shop.sub_category != Packages;
        if (!Node.Active) return;

        Child<Label>("Name").Text = Message.GetMessage(shop.shop_name_tk);
        SetRewards(offer, i => Child<Shop_Item_Ctr>($"Rewards/Reward{i + 1}"));
        if (shop.sub_category == Packages)
        {
            SetPackageShopItem(shop);
            return;
        }
        if (Find<Sprite>("NameBG") is { } ribbon) ribbon.Image = shop.price_type is ShopRule.Ad or ShopRule.Free ? "title_strength" : "title_strength_2";
        if (Find<Label>("Text") is { } text) text.Text = Message.GetMessage(shop.shop_text1_tk);
        if (Find<Sprite>("Icon") is { } icon) icon.Image = $"{shop.image_id}";
        Child<Label>("Count").Text = CountText(shop);
        SetBtnState();
        RestartClock();
    }

    /// <summary>A package stands on a banner of its own.</summary>
    void SetPackageShopItem(r_shop shop)
    {
        var banner = Node.Get<Sprite>();
        banner.Atlas = LoadAssetBundle.Ins.GetAtlas("Shop_Banner", shop.image_id + "Atlas");
        banner.Image = $"{shop.image_id}";
        // Each plus is named after a reward's number: plus 2 shows only when Reward2 does.
        // SetRewards decides that, so it must have run before.
        foreach (Node plus in Child("Plus").Children) plus.Active = Child("Rewards/Reward" + plus.Name).Active;
        Child<Label>("Count").Text = $"[000000]{Message.GetMessage("UI_EVENT_TAB_LIMIT")} ([1269B2]{offer.Left}[-]/{shop.buy_limit})";
        Child<Label>("BuyButton/Label").Text = Money(shop);
    }

    /// <summary>Shows what an offer gives. Pictures say enough where its text names the number.</summary>
    internal static void SetRewards(Offer offer, Func<int, Shop_Item_Ctr> cell)
    {
        r_shop shop = offer.Shop;
        for (int i = 0; i < shop.item_id.Length; i++)
        {
            // The first slot takes its amount from the offer, which works it out, and the others
            // take theirs from the table. An id that no item, equipment or costume has hides its
            // cell.
            if (shop.sub_category is CoinPage or ItemPage && !ShopRule.IsIncome(shop)) cell(i).SetData(shop.item_id[i]);
            else cell(i).SetData(shop.item_id[i], i == 0 ? offer.elixir_Reward : shop.item_amount[i]);
        }
        // This comes after the loop because SetData has just given the cell the item's own
        // picture.
        if (ShopRule.IsIncome(shop)) cell(0).SetIcon(shop.shop_id == 7814004 ? "shop_gold" : "shop_gold_2");
    }

    /// <summary>
    /// The first arm that fits wins, so category 2 and Welcome show their limit whatever their
    /// sub_category. On the elixir page the number is that of the next purchase: after 3 it says 4.
    /// </summary>
    string CountText(r_shop shop) => shop switch
    {
        { category: 2 or ShopRule.Welcome } => $"[373C50]{Message.GetMessage("EQUIP_BUY_COUNT")}[007D61] ({offer.Left}/{shop.buy_limit})",
        { sub_category: ItemPage, buy_limit: > 0 } => $"[007D61]{offer.Left}/{shop.buy_limit}",
        { sub_category: DiaPage } when shop.shop_text2 != "-" => Message.GetMessage(shop.shop_text2_tk),
        { sub_category: ElixirPage } => Message.GetMessage("SHOP_ELIXIR_BUY_COUNT").Replace("#value", $"{offer.Count + 1}"),
        _ => "",
    };

    void SetBtnState()
    {
        // A running offer borrows the ad button to show its remaining time, even if it isn't paid
        // for with an ad.
        bool isAd = offer.Shop.price_type == ShopRule.Ad || offer.IsRunning;
        Child("BuyButton").Active = !isAd;
        Child("AdButton").Active = isAd;
        if (isAd)
        {
            Child<Label>("AdButton/Txt").Text = Message.GetMessage(offer.IsRunning ? "COMMON_REMAIN" : "ADS_VIEW");
            Child("AdButton/Icon").Active = offer.Opens == null;
            Child("AdButton/Time").Active = offer.Opens != null;
            return;
        }
        r_shop shop = offer.Shop;
        // The first case that fits decides, so sold out goes before a missing balance. A sold-out
        // offer that opens again passes an empty price instead of null: that keeps the plate
        // visible, and the clock writes its time there.
        if (offer.IsOwned) ShowPrice(null, null, buyEndTxtColor);
        else if (offer.IsSoldOut) ShowPrice(Message.GetMessage("UI_SHOP_SOLD_OUT"), offer.Opens == null ? null : "", buyEndTxtColor);
        else if (offer.IsEmpty) ShowPrice(Message.GetMessage("UI_SHOP_NO_INCOME"), Num.MarkNum(offer.elixir_Price), notEnoughTxtColor);
        else if (!offer.Missing.IsZero)
            ShowPrice(Message.GetMessage("UI_SHOP_MISSING", [Num.MarkNum(offer.Missing)]), Num.MarkNum(offer.elixir_Price), notEnoughTxtColor, notEnoughColor);
        else if (shop.price_type == ShopRule.Free) ShowPrice(Message.GetMessage("SHOP_FREE"), null, enoughColor);
        else ShowPrice(Message.GetMessage("SHOP_BUY"), shop.price_type == ShopRule.Money ? Money(shop) : Num.MarkNum(offer.elixir_Price), enoughColor);
    }

    /// <param name="words">What the button says; none when the offer is owned for good.</param>
    /// <param name="price">What stands below; none puts the words in the middle.</param>
    void ShowPrice(string? words, string? price, SKColor ink, SKColor? priceInk = null)
    {
        bool able = offer.IsBuyable, hasIcon = offer.IsForItems && !offer.IsSoldOut;
        Child<Sprite>("BuyButton").Image = able ? "btn_up_on" : "btn_up_off";
        Child("BuyButton/Endless").Active = words == null;
        var label = Child<Label>("BuyButton/Label");
        // Read only once, before the label is first moved. A later reading could find it at Middle
        // and lose the place above the price.
        wordsAt ??= label.Node.Y;
        (label.Text, label.Colour) = (words ?? "", ink);
        (label.Node.Y, label.FontSize) = price == null ? (Middle, AloneSize) : (wordsAt.Value, 0);
        var plate = Child<Sprite>("BuyButton/PriceBG");
        plate.Node.Active = price != null;
        if (price == null) return;
        plate.Image = able ? "panel_btn_strength_on" : "panel_btn_strength_off";
        plate.Child("Icon").Active = hasIcon;
        plate.Child<Sprite>("Icon").Image = $"{offer.Shop.price_type}";
        var amount = plate.Child<Label>("Price");
        (amount.Text, amount.Colour) = (price, priceInk ?? ink);
        // Moves the amount right by half the icon's width plus a gap of 6, so that both are
        // centred together: an icon 30 wide gives 18.
        amount.Node.X = hasIcon ? (plate.Child("Icon").Width + 6) / 2 : 0;
    }

    void RestartClock()
    {
        // A refill must not leave an older clock writing to the row. A hidden row starts none;
        // OnShown fills it again and so starts it.
        adTimeCoroutine?.Stop();
        adTimeCoroutine = null;
        if (offer.Opens is { } end && Node.IsShown) adTimeCoroutine = Run(CoTimeCheck(Child<Label>(offer.IsSoldOut ? "BuyButton/PriceBG/Price" : "AdButton/Time"), end));
    }

    IEnumerator CoTimeCheck(Label label, DateTime end)
    {
        // The time left is worked out anew on each pass, so late ticks don't add up.
        for (int left; (left = Data.SecondsUntil(end)) > 0;)
        {
            // From 172800 seconds on, whole days are shown, rounded down: 200000 seconds give 2.
            if (left >= LongWait * 3600) label.Text = Message.GetMessage("UI_SHOP_DAYS", [$"{left / 86400}"]);
            else label.ShowHours(left);
            yield return Second;
        }
        SetShopItem(offer.Shop);
    }
}
