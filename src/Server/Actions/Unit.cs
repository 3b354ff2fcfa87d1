using Model;

namespace Server;

/// <summary>What becomes of companions: at the hero's side, stronger, exchanged, seen off. Prices are those that the game shows.</summary>
static class UnitActions
{
    /// <summary>Puts a companion into the party. In a full one he takes the place of the longest-serving, so that any two can walk together.</summary>
    public static Reply Join(Session s, Row keys)
    {
        if (Find(s, keys).Unit is not { } joins || joins.Int("is_join") != p_unit.Free) return Reply.Refused();
        List<SavedRow> party = [.. s.Rows("p_unit").Where(u => u.Int("is_join") == p_unit.InParty).OrderBy(u => u.Int("joined"))];
        if (party.Count >= CompanionRule.Party) s.Save(party[0], ("is_join", p_unit.Free));
        s.Save(joins, ("is_join", p_unit.InParty), ("joined", party.Count == 0 ? 1 : party[^1].Int("joined") + 1));
        return Reply.Ok();
    }

    /// <summary>Sells the next level. Above the hundredth only those grow who are linked, and pay for it with a second item.</summary>
    public static Reply Enhance(Session s, Row keys)
    {
        if (Find(s, keys) is not ({ } unit, { } rule)) return Reply.Refused();
        int level = unit.Int("enhance_lv");
        bool isLinked = unit.Int("link") == 1;
        if (level != keys.Int("cur_level") || !CompanionRule.CanGrow(level, isLinked)) return Reply.Refused();
        if (!s.Pay(rule.cost_num, rule.CostAt(level), keys.Big("cost"))) return Reply.Refused();
        if (isLinked && !s.Pay(rule.exceed_num, rule.ExceedCostAt(level), keys.Big("cost_exceed"))) return Reply.Refused();
        s.Save(unit, ("enhance_lv", level + 1));
        return Reply.Ok();
    }

    /// <summary>Ties a grown companion to the hero for good.</summary>
    public static Reply Link(Session s, Row keys)
    {
        if (Find(s, keys) is not ({ } unit, { } rule) || unit.Int("link") == 1 || unit.Int("enhance_lv") < CompanionRule.LinkLevel) return Reply.Refused();
        if (!s.Pay(rule.link_num1, rule.link_cost1, keys.Big("cost1")) || !s.Pay(rule.link_num2, rule.link_cost2, keys.Big("cost2"))) return Reply.Refused();
        s.Save(unit, ("link", 1));
        return Reply.Ok();
    }

    /// <summary>Turns copies into copies of the next companion, who joins the player if he hasn't yet.</summary>
    public static Reply Change(Session s, Row keys)
    {
        int count = keys.Int("change_count");
        if (Find(s, keys) is not ({ } unit, { } rule) || CompanionRule.Next(s.World.r_unit_list, rule) is not { } next) return Reply.Refused();
        if (count < 1 || count > unit.Int("amount") / CompanionRule.Exchange || !s.Pay(Items.MemoryStone, rule.grade * count, 0)) return Reply.Refused();
        s.Save(unit, ("amount", unit.Int("amount") - count * CompanionRule.Exchange));
        if (s.Find("p_unit", next.unit_id) is { } known) s.Save(known, ("amount", known.Int("amount") + count));
        else s.Save(s.New("p_unit", next.unit_id), ("enhance_lv", 1), ("amount", count));
        return Reply.Ok();
    }

    /// <summary>Pays for copies that are seen off. The companion himself stays.</summary>
    public static Reply Goodbye(Session s, Row keys)
    {
        int count = keys.Int("amount");
        if (Find(s, keys) is not ({ } unit, { } rule) || count < 1 || count > unit.Int("amount")) return Reply.Refused();
        if (!s.Earn(rule.sell_num, (long)count * rule.sell_cost, keys.Big("reward_amount"))) return Reply.Refused();
        s.Save(unit, ("amount", unit.Int("amount") - count));
        return Reply.Ok();
    }

    static (SavedRow? Unit, r_unit? Rule) Find(Session s, Row keys) => (s.Find("p_unit", keys.Int("unit_id")), Rule(s, keys.Int("unit_id")));

    static r_unit? Rule(Session s, int id) => s.World.r_unit_list.Find(u => u.unit_id == id);
}
