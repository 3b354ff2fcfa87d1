/*
 * Goes through the tabs of both shops and takes each offer that passes IsGift: its currency must
 * be free or to spare, the offer buyable, and its item one that Lacks finds wanting. A row's name
 * is its shop_id, which OfferOf uses to get from the page to the data. BuyWishes also buys its
 * buffs through Take.
 */
using System.Numerics;

namespace Tests;

public sealed partial class SimplePlayer
{
    /// <summary>Takes what costs nothing, and what is paid with things that have no other use.</summary>
    void LookAroundShops()
    {
        Ui.ShopOpen(0);
        Look("Shop/ShopObjs/Button");
        Ui.OpenScreen("EventShop");
        Look("EventShop/Popup/Button");
        Close();

        void Look(string tabs)
        {
            foreach (Node tab in Ui.Child(tabs).Children.ToList())
            {
                Press(tab, 0.05);
                // The first part of the path is the shop itself: "EventShop/Popup/Button" gives
                // "EventShop", and the rows are sought below that. The list is copied because
                // taking an offer may change the page.
                foreach (Node row in Ui.Child(tabs.Split('/')[0]).All<PF_Shop_Item_List_Ctr>().Select(row => row.Node).Where(row => row.IsShown).ToList())
                    for (int times = 0; times < MostTaps && row.IsShown && IsGift(row.Name); times++) Take(row);
            }
        }
    }

    void Take(Node row)
    {
        if (row.Find("AdButton") is { IsShown: true } watch)
        {
            Press(watch, Interlude);
            return;
        }
        int item = OfferOf(row.Name).price_type;
        var purse = Data.GetMarkItemAmount(item);
        Press(row.Child("BuyButton"));
        Press(Ui.Child("ShopItemPopup/Popup/BuyButton"));
        // Only a balance that fell proves the purchase, so a refused one leaves no trace in Used.
        if (Data.GetMarkItemAmount(item) < purse) Used.Add(item);
    }

    static r_shop OfferOf(string name) => Data.r_shop_list.Single(offer => $"{offer.shop_id}" == name);

    const int ManyStones = 5000, Button = 710121, Thread = 710122;

    bool IsGift(string shop)
    {
        var offer = new Offer(OfferOf(shop));
        // Soul stones are spare once enhancement is full, essence once no upgrade has any worth,
        // and memory stones only above 5000, so 5000 itself is kept.
        bool isSpare = offer.Shop.price_type switch
        {
            ShopRule.Ad or ShopRule.Free or Items.ArenaCoin or Items.HalfSilver => true,
            Items.SoulStone => IsFullyEnhanced,
            Items.Essence => NeedsNoEssence,
            Items.MemoryStone => Data.GetMarkItemAmount(Items.MemoryStone) > ManyStones,
            _ => false,
        };
        return isSpare && offer.IsBuyable && offer.Opens == null && Lacks(offer.Shop);
    }

    /// <summary>While a companion waits to be linked, what that takes comes before everything else that coins buy.</summary>
    static bool Lacks(r_shop offer)
    {
        int item = offer.item_id[0];
        BigInteger held = Data.GetMarkItemAmount(item);
        // The strongest companion that is unlinked and exactly at the link level. Without one,
        // next is null and neither comparison below can match.
        r_unit? next = Owned().Where(unit => Data.p_unit_list[unit.unit_id] is { link: 0, enhance_lv: CompanionRule.LinkLevel }).MaxBy(Strength);
        // Buys only up to the cost: with a cost of 30 he buys at 29 and stops at 30.
        if (item == next?.link_num1) return held < next.link_cost1;
        if (item == next?.link_num2) return held < next.link_cost2;
        // Button and Thread are refused here, so they are bought only as part of a link's cost.
        // Arena coins are kept for the link while one is waiting.
        return item switch
        {
            Items.Ladder => next == null && Owned().Any(unit => Data.p_unit_list[unit.unit_id] is { link: 1 } mine && held < unit.ExceedCostAt(mine.enhance_lv)),
            Button or Thread => false,
            _ => next == null || offer.price_type != Items.ArenaCoin,
        };
    }
}
