/*
 * Fills a shop page with offers and handles the clicks on each row. Show gives each offer a node,
 * and SetShopItem draws it; a click on the buy button leads to a popup, while the ad button buys
 * directly, after an ad if one is due.
 */
namespace Game;

/// <summary>An offer in one of the shops' lists. It is named by its number.</summary>
public sealed partial class PF_Shop_Item_List_Ctr : Component
{
    Offer offer = null!;
    Routine? adTimeCoroutine;

    /// <summary>Fills a list with a page's offers. True when one of them is still to be had.</summary>
    public static bool Show(Table list, PrefabManager.Template? row, int sub_category)
    {
        bool any = false;
        List<r_shop> offers = Offer.On(sub_category);
        for (int i = 0; i < offers.Count; i++)
        {
            // Existing rows are used again; row may be null only if the list has enough of them.
            Node node = i < list.Node.Children.Count ? list.Node.Children[i] : row!.Make(list.Node);
            node.Get<PF_Shop_Item_List_Ctr>().SetShopItem(offers[i]);
            any |= node.Active;
        }
        list.LayOut();
        return any;
    }

    protected override void OnCreated()
    {
        OnClick("BuyButton", ClickBuyBtn);
        if (Find("AdButton") is { } button) button.Clicked = ClickAdBtn;
    }

    protected override void OnShown()
    {
        // There is no offer yet when the row is shown before it is first filled.
        if (offer != null) SetShopItem(offer.Shop);
    }

    void ClickBuyBtn(Node? button)
    {
        if (!new Offer(offer.Shop).IsBuyable) return;
        Sound.Click();
        if (offer.Shop.price_type == ShopRule.Money) Scene.uiManager!.Shop_Package_Popup(offer.Shop);
        else Scene.uiManager!.Shop_Item_Popup(offer.Shop);
    }

    void ClickAdBtn(Node? button)
    {
        Sound.Click();
        // The same button also shows countdowns, and clicks on those do nothing.
        if (offer.Shop.price_type != ShopRule.Ad || offer.Opens != null) return;
        if (Data.p_buff.Summon_dia_ad_buff >= Data.serverTime.Reset_Time) Buy();
        else AdsManager.Ins.Ads_Play(ADS_TYPE.SHOP_DIA, Buy);

        void Buy()
        {
            // Taken again because time may have passed during the ad.
            var now = new Offer(offer.Shop);
            Requests.BuyShopItem(now, now.Take());
        }
    }
}
