using Model;

namespace Server;

// Gathering food, and helping others with it.
static partial class GuildActions
{
    const int Paid = 1, Free = 2, NotYet = -2;

    /// <summary>
    /// Lists where the guild gathers. Who has never been asked gets places to choose from; later new ones come for nothing after some hours,
    /// or at once for a price. Nothing is paid for those whose time has come while he was asked.
    /// </summary>
    public static Reply FoodList(Session s, Row keys)
    {
        if (Guild.Of(s, s.Uid) is not { } guild) return Reply.Refused();
        var rules = s.World.GuildSystem;
        var me = guild.Member(s.Uid)!;
        int reset = keys.Int("reset_flag");
        var next = me.Date("expedition_reset_time");
        bool isFirst = next == DateTime.MinValue;
        bool isDue = Waits.IsOver(s, next, s.World.s_guild.new_food_minutes);
        if (reset == Paid && !isDue && !s.Pay(rules.expedition_reflash_item_id, rules.expedition_reflash_item_cost, keys.Big("reset_cost"))) return Reply.Refused(NotEnough);
        if (reset == Free && !isDue) return Reply.Refused(NotYet);
        if (reset is Paid or Free || isFirst) guild.OfferFood(me, [.. Chosen(s, keys)]);
        return Reply.Ok();
    }

    /// <summary>The companions whom the game proposes, as far as the player has them.</summary>
    static IEnumerable<(int Unit, int Link)> Chosen(Session s, Row keys) =>
        from asked in keys.Rows("expedition_unit_list").Take(CompanionRule.Gatherers)
        let unit = s.Find("p_unit", asked.Int("unit_id"))
        select unit == null ? (0, 0) : (unit.Int("unit_id"), unit.Int("link"));

    /// <summary>Sends a companion off.</summary>
    public static Reply FoodStart(Session s, Row keys)
    {
        if (Guild.Of(s, s.Uid) is not { } guild) return Reply.Refused(-2);
        var me = guild.Member(s.Uid)!;
        if (guild.FoodAt(keys.Int("product_uid")) is not { } food || food.Int("player_uid") != s.Uid || food.Int("product_state") != 0) return Reply.Refused();
        if (me.Int("expedition_count") > guild.Int("box_product_bonus")) return Reply.Refused();
        guild.Start(me, food);
        return Reply.Ok();
    }

    /// <summary>Helps another member who is gathering alone.</summary>
    public static Reply FoodHelp(Session s, Row keys)
    {
        if (Guild.Of(s, s.Uid) is not { } guild) return Reply.Refused(-2);
        var me = guild.Member(s.Uid)!;
        if (guild.FoodAt(keys.Int("product_uid")) is not { } food || food.Int("player_uid") == s.Uid) return Reply.Refused();
        if (food.Int("support_player_uid") != 0 || !Guild.IsUnderway(s, food)) return Reply.Refused();
        if (me.Int("expedition_support_count") > guild.Int("support_product_bonus")) return Reply.Refused();
        if (!Waits.IsOver(s, me.Date("expedition_support_reset_time"), s.World.s_guild.help_minutes)) return Reply.Refused();
        guild.Help(me, food);
        return Reply.Ok();
    }

    /// <summary>Pays what was gathered, to the one who did it or to his helper.</summary>
    public static Reply FoodReward(Session s, Row keys)
    {
        if (Guild.Of(s, s.Uid) is not { } guild) return Reply.Refused(-1);
        bool asHelper = keys.Int("is_supprot") == 1;
        if (guild.FoodAt(keys.Int("product_uid")) is not { } food || !Guild.IsGathered(s, food)) return Reply.Refused();
        if (food.Int(asHelper ? "support_player_uid" : "player_uid") != s.Uid || food.Int(asHelper ? "supprot_get_reward" : "get_reward") != 0) return Reply.Refused();
        for (int i = 1; i <= 2; i++) guild.Pay(food.Int($"reward{i}_item_id"), food.Int($"reward{i}_count"));
        guild.BringHome(food, asHelper);
        return Reply.Ok();
    }
}
