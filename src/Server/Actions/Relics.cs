/*
 * Sells new relics and levels of relics and theatre tools against the player's saved rows. Each
 * action checks the request against the saved row and the reference data, then takes payment, and
 * only then saves the new level. Both ways of raising share PayLevels, which adds up the price and
 * charges it in the currency that the game chose.
 */
using System.Numerics;
using Model;

namespace Server;

/// <summary>Relics that are found and raised, and the tools of the old theatre.</summary>
static class RelicsActions
{
    const int MostLevels = 100, MostPieceLevels = 10;

    /// <summary>Sells one of the relics that the player doesn't have yet, whichever is found.</summary>
    public static Reply Find(Session s, Row keys)
    {
        // Relics without a saved row are the missing ones; with none left the request is refused
        // before anything is paid.
        var missing = s.World.r_treasure_list.FindAll(r => s.Find("p_treasure", r.treasure_id) == null);
        if (missing.Count == 0 || !s.Pay(Items.Dia, r_treasure.Price, 0)) return Reply.Refused();
        var found = missing[s.Server.Random.Next(missing.Count)];
        s.Save(s.New("p_treasure", found.treasure_id), ("level", 1));
        return Reply.Ok().With("r_treasure_cost", Prices.Relic(found, 1));
    }

    /// <summary>Sells levels of a relic.</summary>
    public static Reply RaiseRelic(Session s, Row keys)
    {
        int id = keys.Int("treasure_id"), levels = keys.Int("level_up"), before = keys.Int("cur_level");
        if (s.Find("p_treasure", id) is not { } owned || s.World.r_treasure_list.Find(r => r.treasure_id == id) is not { } relic) return Reply.Refused();
        // The level that the game knows must match the saved one exactly, so a request repeated
        // after its success is refused, not charged twice.
        if (levels is < 1 or > MostLevels || before != owned.Int("level") || before + levels > relic.max_level) return Reply.Refused();
        if (!PayLevels(s, keys, levels, relic.cost_num, Items.HighElixir, relic.CostAt(before), relic.cost_glowth)) return Reply.Refused();
        s.Save(owned, ("level", before + levels));
        return Reply.Ok().With("r_treasure_cost", Prices.Relic(relic, before + levels));
    }

    /// <summary>Sells levels of a tool of the old theatre, which also take spare copies of it.</summary>
    public static Reply RaisePiece(Session s, Row keys)
    {
        int id = keys.Int("ancient_equip_id"), levels = keys.Int("level_up"), before = keys.Int("cur_level");
        if (s.Find("p_ancient_equip", id) is not { } owned || s.World.r_ancient_equip_list.Find(p => p.ancient_equip_id == id) is not { } piece) return Reply.Refused();
        // With 12 copies, 3 levels at 4 copies each leave 0, which is still enough. The result
        // counts only once the next line has checked the range of levels.
        int copies = owned.Int("amount") - levels * piece.upgrade_count;
        if (levels is < 1 or > MostPieceLevels || copies < 0 || before != owned.Int("enhance_lv") || before + levels > piece.upgrade_max) return Reply.Refused();
        if (!PayLevels(s, keys, levels, piece.cost_num_1, piece.cost_num_2, piece.CostAt(before), piece.cost_glowth)) return Reply.Refused();
        s.Save(owned, ("enhance_lv", before + levels), ("amount", copies));
        return Reply.Ok();
    }

    /// <summary>
    /// Elixir pays the growing sum, high elixir a flat one per level; another type pays nothing and
    /// returns false.
    /// </summary>
    static bool PayLevels(Session s, Row keys, int levels, int item, int highItem, BigInteger next, float growth)
    {
        BigInteger price = 0;
        // Each level's price comes from the rounded one before: from 100 with growth 1.5, three
        // levels cost 100 + 150 + 225 = 475.
        for (int i = 0; i < levels; i++, next = Num.MultiplyRound(next, growth)) price += next;
        return keys.Int("type") switch
        {
            RelicRule.ByElixir => s.Pay(item, price, keys.Big("elixir")),
            RelicRule.ByHighElixir => s.Pay(highItem, levels, 0),
            _ => false,
        };
    }
}
