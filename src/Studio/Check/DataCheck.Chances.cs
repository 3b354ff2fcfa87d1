/*
 * Checks the tables behind random draws and rewards: sums of chances, lower against upper bounds,
 * and the ids and row order that summons depend on. Chances runs the rules one after another; each
 * adds to the shared faults, directly or through a helper, so one broken rule doesn't hide the
 * next.
 */
using Model;

namespace Studio;

/// <summary>Everything that is drawn: chances add up, least is not above most.</summary>
public sealed partial class DataCheck
{
    void Chances()
    {
        HundredAcross("r_gacha", "rare{0}_appear", 7);
        HundredAcross("r_gacha_appear", "r{0}_appear", 5);
        Counts("r_gacha_appear", "rare", 1);
        // Together with the count from 1 above, this asks for exactly the rarities 1 to 7.
        if (tables["r_gacha_appear"].Count != 7) faults.Add("r_gacha_appear, rare: a row for each rarity from 1 to 7 is needed");
        // Only rows of gift_type 2 take part in the draw, and at least one row of another type
        // must remain.
        var drawn = tables["r_gift_list"].Where(row => row.Int("gift_type") == 2).ToList();
        Hundred("r_gift_list", "propability", drawn);
        Hundred("r_gift_list", "buff_propability", drawn);
        if (drawn.Count == tables["r_gift_list"].Count) faults.Add("r_gift_list, gift_type: no special gift");
        Hundred("r_frog_shop", "probability");
        // 12.25 times 4 is 49 and passes; 12.3 times 4 is 49.2 and fails.
        Each("r_frog_shop", "probability", "only quarters add up exactly", row => row.Number("probability") * 4 % 1 == 0);
        Hundred("r_offline_reward", "percentage");
        // Each shop is a draw of its own, so its rates are summed apart from the others.
        foreach (var bag in tables["r_shop_reward_rate"].GroupBy(row => row.Int("shop_id"))) Hundred("r_shop_reward_rate", "rate", bag);
        // Exactly two rows are accepted, in this order.
        if (!tables["r_drop_rate"].Select(row => row.Int("drop_type")).SequenceEqual([1, 2])) faults.Add("r_drop_rate, drop_type: rows 1 and 2 are needed");

        // Equal bounds are fine and mean a fixed amount.
        foreach (var (table, low, high) in new[]
        {
            ("r_gacha", "memory_min", "memory_max"), ("r_item", "itembox_minvalue", "itembox_maxvalue"), ("r_frog_shop", "item_amount_min", "item_amount_max"),
            ("r_arena_reward", "battle_reward1_min", "battle_reward1_max"), ("r_arena_reward", "battle_reward2_min", "battle_reward2_max"),
            ("r_arena_reward", "battle_reward3_min", "battle_reward3_max"),
        })
            Each(table, high, "below " + low, row => row.Int(low) <= row.Int(high));

        // The fourth card of each kind of summon is the one paid with an advertisement.
        foreach (int origin in new[] { Summons.Attackers, Summons.Defenders, Summons.Ancient })
            if (tables["r_gacha"].Where(row => row.Int("gacha_origin_id") == origin).ElementAtOrDefault(3)?.Int("gacha_id") != origin + 4)
                faults.Add($"r_gacha, gacha_id: the fourth row of {origin} must be {origin + 4}");
        Rises("r_mileage", "gacha_count", group: "gacha_origin_id");
        Rises("r_mileage", "mileage_id");

        Each("r_item", "item_mark", "balances are read from the big amount only", row => row.Int("item_mark") == 1);
        Each("r_item", "item_rare", "must be 1 at least", row => row.Int("item_rare") >= 1);
        // Items of category 1 are exempt. For the others the id must belong to an item or be the
        // origin of exactly one summon; an origin shared by two offers is refused.
        Each("r_item", "box_reward_id", "neither an item nor a summon of its own", row => row.Int("item_category") == 1
            || tables["r_item"].Any(item => item.Int("item_id") == row.Int("box_reward_id"))
            || tables["r_gacha"].Count(offer => offer.Int("gacha_origin_id") == row.Int("box_reward_id")) == 1);
    }
}
