using System.Numerics;
using Model;

namespace Server;

/// <summary>Summons: of companions and of the old theatre's pieces, for a price, for tickets of the bag, and the thanks for many of them.</summary>
static class GachaActions
{
    const int MostTickets = 100;

    /// <summary>The game's clock may be this much ahead.</summary>
    static readonly TimeSpan Tolerance = TimeSpan.FromSeconds(10);

    /// <summary>Summons from one of the offers that are paid with dia, tickets, elixir or an advertisement.</summary>
    public static Reply Summon(Session s, Row keys)
    {
        var offer = s.World.r_gacha_list.Find(g => g.gacha_id == keys.Int("gacha_id"));
        if (offer == null || Draws.IsForTickets(offer) || s.Now < offer.open_time || s.Now > offer.close_time) return Reply.Refused();
        var bought = s.FindOrNew("p_gacha", offer.gacha_id);
        if (Price(offer, keys.Int("cost_item"), bought.Int("buy_count")) is not { } price) return Reply.Refused();
        if (price.IsZero && s.Now < bought.Date("last_buy_time") + Summons.AdPause - Tolerance) return Reply.Refused();
        if (!s.Pay(keys.Int("cost_item"), price, keys.Big("cost_amount"))) return Reply.Refused();

        var drawn = Draw(s, offer, offer.gacha_count, keys.Big("reward_amount"));
        s.Save(bought, ("buy_count", bought.Int("buy_count") + 1), ("last_buy_time", s.Now));
        var mileage = s.FindOrNew("p_mileage", offer.gacha_origin_id);
        s.Save(mileage, ("gacha_count", mileage.Int("gacha_count") + offer.gacha_count));
        return Result(drawn);
    }

    /// <summary>Uses tickets of the bag. Each summons one.</summary>
    public static Reply UseTickets(Session s, Row keys)
    {
        int count = keys.Int("count");
        var ticket = s.World.r_item_list.Find(i => i.item_id == keys.Int("item_id"));
        var offer = s.World.r_gacha_list.Find(g => Draws.IsForTickets(g) && g.gacha_origin_id == ticket?.box_reward_id);
        if (offer == null || count is < 1 or > MostTickets || !s.Pay(ticket!.item_id, count, keys.Big("item_amount"))) return Reply.Refused();
        return Result(Draw(s, offer, count, keys.Big("reward_amount")));
    }

    /// <summary>Gives the next reward for many summons. After the last one the count begins anew.</summary>
    public static Reply Mileage(Session s, Row keys)
    {
        int origin = keys.Int("gacha_origin_id");
        var steps = s.World.r_mileage_list.FindAll(m => m.gacha_origin_id == origin);
        var next = steps.Find(m => s.Find("p_mileage_reward", m.mileage_id) == null);
        if (next == null || s.Find("p_mileage", origin) is not { } summoned || summoned.Int("gacha_count") < next.gacha_count) return Reply.Refused();
        s.Gain(next.reward, next.reward_amount);
        s.Save(s.New("p_mileage_reward", next.mileage_id));
        if (next == steps[^1])
        {
            s.Save(summoned, ("gacha_count", summoned.Int("gacha_count") - next.gacha_count));
            foreach (var step in steps) s.Data.Delete("p_mileage_reward", ("player_uid", s.Uid), ("mileage_id", step.mileage_id));
        }
        return Reply.Ok().With("reward_list", new Fields { ["reward_id"] = next.reward, ["reward_amount"] = next.reward_amount });
    }

    /// <summary>What the offer costs in this item; none when it can't be paid with it.</summary>
    static BigInteger? Price(r_gacha offer, int item, int bought)
    {
        if (item == offer.item) return offer.item_amount * BigInteger.Pow(offer.item_amount_glowth, bought);
        return item == offer.ticket && offer.ticket_amount > 0 ? offer.ticket_amount : null;
    }

    static List<int> Draw(Session s, r_gacha offer, int count, BigInteger stones)
    {
        var drawn = Draws.Draw(s.World, s.Server.Random, offer, count);
        Keep(s, drawn);
        AddStones(s, offer, count, stones);
        Earnings.SeeSummons(s, offer.gacha_origin_id, count);
        return drawn;
    }

    /// <summary>A first one joins at level 1, later ones are spare copies.</summary>
    static void Keep(Session s, List<int> drawn)
    {
        foreach (int id in drawn)
        {
            string table = s.World.r_unit_list.Exists(u => u.unit_id == id) ? "p_unit" : "p_ancient_equip";
            if (s.Find(table, id) is { } owned) s.Save(owned, ("amount", owned.Int("amount") + 1));
            else s.Save(s.New(table, id), ("enhance_lv", 1));
        }
    }

    /// <summary>The memory stones that come along. The game has rolled them; it can't have rolled less or more than there are.</summary>
    static void AddStones(Session s, r_gacha offer, int count, BigInteger total) => s.Gain(Items.MemoryStone,
        BigInteger.Clamp(s.Gained(Items.MemoryStone, total), count * offer.memory_min, count * offer.memory_max));

    static Reply Result(List<int> drawn) => Reply.Ok().With("gacha_unit_result", [.. drawn.Select(id => new Fields { ["unit_id"] = id })]);
}
