/*
 * Checks that each offer in r_shop sells things that exist, at a price the game can take, and
 * agrees with the tables that add chances, rising prices and durations. Goods first gathers the
 * valid ids into sets, then tests the five item slots one by one and as a group. r_shop_price_up
 * is compared with the shop in both directions.
 */
using Model;

namespace Studio;

/// <summary>The shop.</summary>
public sealed partial class DataCheck
{
    void Goods()
    {
        var items = tables["r_item"].Select(row => row.Int("item_id")).ToHashSet();
        // Items, costumes and equipment share one set, so an id from any of the three tables can
        // fill a slot. Costumes are sold by origin_id, not costume_id.
        var goods = items.Concat(tables["r_costume"].Select(row => row.Int("origin_id")))
            .Concat(tables["r_equip"].Select(row => row.Int("equip_id"))).ToHashSet();
        Each("r_shop", "price_type", "neither 0 money, 1 advertisement, 2 free, nor an item", row =>
            row.Int("price_type") is 0 or 1 or 2 || items.Contains(row.Int("price_type")));
        for (int k = 1; k <= 5; k++)
        {
            string id = $"item{k}_id", amount = $"item{k}_amount";
            // Slot 1 must be filled; only slots 2 to 5 may be 0.
            Each("r_shop", id, "no such thing to sell", row => goods.Contains(row.Int(id)) || (k > 1 && row.Int(id) == 0));
            Each("r_shop", amount, "a thing without an amount, or the other way round", row => row.Int(id) > 0 == row.Int(amount) > 0);
        }
        Each("r_shop", "item1_id", "money may buy no costume but 1000028", row =>
            row.Int("price_type") != 0 || Range("item{0}_id", 5).All(column => row.Int(column) is < 1000000 or 1000028));
        // This counts filled slots, not their places: with slots 1 and 3 filled, a range of 2
        // passes here.
        Each("r_shop", "random_goods_range", "more than the filled slots", row => row.Int("random_goods_range") <= Range("item{0}_id", 5).Count(column => row.Int(column) > 0));
        // An amount of 0 means no lucky bag. Otherwise each slot in the range needs exactly one
        // rate row with the same shop, item and amount.
        Each("r_shop", "random_goods_amount", "each slot of a lucky bag needs its chance in r_shop_reward_rate", row => row.Int("random_goods_amount") == 0
            || Enumerable.Range(1, row.Int("random_goods_range")).All(k => tables["r_shop_reward_rate"].Count(rate =>
                rate.Int("shop_id") == row.Int("shop_id") && rate.Int("item_id") == row.Int($"item{k}_id") && rate.Int("item_amount") == row.Int($"item{k}_amount")) == 1));
        // The comparison works both ways: category 3 needs an end_term above 0, and other
        // categories may not have one.
        Each("r_shop", "end_term", "a welcome offer must end", row => row.Int("category") == 3 == row.Int("end_term") > 0);
        Each("r_shop", "term", "an advertisement needs a pause", row => row.Int("price_type") != 1 || row.Int("term") > 0);
        Each("r_shop", "sub_category", "its price must rise: r_shop_price_up", row =>
            row.Int("sub_category") != 13 || tables["r_shop_price_up"].Any(price => price.Int("goods_id") == row.Int("shop_id")));
        Each("r_shop", "item1_id", "how long does it work? s_buff", row =>
            !Range("item{0}_id", 5).Any(column => ShopRule.IsBuff(row.Int(column))) || tables["s_buff"].Any(buff => buff.Int("shop_id") == row.Int("shop_id")));
        // An unknown goods_id gives an empty group, so it is reported here as well.
        var names = tables["r_shop"].ToLookup(row => row.Int("shop_id"), row => row.Text("shop_name"));
        Each("r_shop_price_up", "goods_name", "the shop calls it otherwise", row => names[row.Int("goods_id")].Contains(row.Text("goods_name")));
        Has("r_shop_price_up", "goods_id", 7814004, 7814005);
        Has("r_shop", "shop_id", Ids.AdFreeOffer, 7814001, 7814002, 7814003, 7814004, 7814005);
        Each("r_shop", "item1_amount", "rows 7814004 and 7814005 sell gold, 2 or more", row =>
            row.Int("shop_id") is not (7814004 or 7814005) || (row.Int("item1_id") == Items.Gold && row.Int("item1_amount") >= 2));
    }
}
