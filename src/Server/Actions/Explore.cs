/*
 * Sends companions exploring and pays them when they return. The state is in two rows that must
 * change together: the way's explore flag and unit_id, and the companion's is_join. Start sets
 * both, and ComeHome resets both for Cancel and Reward. IsBack divides those two, so a trip can be
 * cancelled only before its end and paid only after it.
 */
using Model;

namespace Server;

/// <summary>Companions who explore: one on each of three ways, nowhere else meanwhile, and back with presents.</summary>
static class ExploreActions
{
    /// <summary>Opens another way.</summary>
    public static Reply BuyWay(Session s, Row keys)
    {
        if (Find(s, keys) is not { } way || way.Int("islock") == 0 || s.Get("p_account").Int("player_level") < ExploreRule.MoreLevel) return Reply.Refused();
        if (!s.Pay(Items.Dia, ExploreRule.WayPrice, 0)) return Reply.Refused();
        s.Save(way, ("islock", 0));
        return Reply.Ok();
    }

    /// <summary>Sends a companion off.</summary>
    public static Reply Start(Session s, Row keys)
    {
        int time = keys.Int("time_type"), id = keys.Int("unit_id");
        if (time is < 0 or > 2 || Find(s, keys) is not { } way || way.Int("islock") != 0 || way.Int("explore") != 0) return Reply.Refused();
        // Only a free companion may go, and Start marks him Away, so he can't be on two ways at
        // once.
        if (s.Get("p_account").Int("player_level") < ExploreRule.FirstLevel || s.Find("p_unit", id) is not { } unit || unit.Int("is_join") != p_unit.Free) return Reply.Refused();
        if (!ExploreRule.MayGo(Rule(s, id), way.Int("explore_type"))) return Reply.Refused();

        bool hasBuff = s.Get("p_buff").Date("explore_buff") >= s.Now;
        // Reductions can at most bring the wait down to zero; the end never lies before the start.
        int seconds = Math.Max(0, ExploreRule.Seconds(s.World, time, s.Option(State.OPTION.EXPLORE_TIME_DOWN), hasBuff));
        // explore_time keeps the minutes before any reduction, because Reward finds the time type
        // by them; end_explore has the shortened wait.
        s.Save(way, ("explore", 1), ("unit_id", id), ("unit_level", unit["enhance_lv"]), ("explore_time", ExploreRule.Minutes(s.World, time)),
            ("end_explore", s.Now.AddSeconds(seconds)));
        s.Save(unit, ("is_join", p_unit.Away));
        return Reply.Ok();
    }

    /// <summary>Calls a companion back with empty hands. Who has arrived meanwhile keeps what he brings.</summary>
    public static Reply Cancel(Session s, Row keys)
    {
        if (Find(s, keys) is not { } way || way.Int("explore") == 0 || IsBack(s, way)) return Reply.Refused();
        ComeHome(s, way);
        return Reply.Ok();
    }

    /// <summary>Pays what a companion brings. Only what he has found besides is the game's to say.</summary>
    public static Reply Reward(Session s, Row keys)
    {
        if (Find(s, keys) is not { } way || way.Int("explore") == 0 || !IsBack(s, way)) return Reply.Refused();
        // Turns the saved minutes back into the time type. The three durations must differ, and if
        // they are changed while a companion is out, First finds no match and throws.
        int time = Enumerable.Range(0, 3).First(t => ExploreRule.Minutes(s.World, t) == way.Int("explore_time"));
        int find = keys.Int("item3"), count = keys.Int("item3_amount");
        // Checked before the first Gain, so a refused find leaves nothing half paid and the
        // companion still waiting.
        if (!ExploreRule.CanFind(s.World, time, find, count)) return Reply.Refused();

        r_unit rule = Rule(s, way.Int("unit_id"));
        int level = s.Get("p_unit", rule.unit_id).Int("enhance_lv");
        s.Gain(Items.MemoryStone, ExploreRule.Stones(s.World, rule, level, time, s.Option(State.OPTION.EXPLORE_TIME_ADD_MEMORYSTONE)));
        s.Gain(Items.Waffle, ExploreRule.Waffles(s.World, rule, time));
        double chance = ExploreRule.FindPercent(s.Option(State.OPTION.EXPLORE_TIME_ADDREWARD_APPEAR)) / 100;
        // An item of 0 means that nothing was found. A find that the luck cut turns down is left
        // out, while stones and waffles stay paid.
        if (Earnings.CutLuck(s, "way", 0, find != 0 ? 1 : 0, chance, 1) > 0) s.Gain(find, count);
        ComeHome(s, way);
        return Reply.Ok();
    }

    static void ComeHome(Session s, SavedRow way)
    {
        // The companion is freed first, because the next save sets the way's unit_id to 0.
        s.Save(s.Get("p_unit", way["unit_id"]), ("is_join", p_unit.Free));
        s.Save(way, ("explore", 0), ("unit_id", 0));
    }

    static bool IsBack(Session s, SavedRow way) => Waits.IsOver(s, way.Date("end_explore"), way.Int("explore_time"));

    static SavedRow? Find(Session s, Row keys) => s.Find("p_explore", keys.Int("explore_type"));

    /// <summary>
    /// The result is taken as not null, so call it only with the id of a companion the player has;
    /// Start looks for his p_unit row first.
    /// </summary>
    static r_unit Rule(Session s, int unit) => s.World.r_unit_list.Find(u => u.unit_id == unit)!;
}
