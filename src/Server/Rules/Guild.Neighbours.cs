using Model;

namespace Server;

// What neighbours do in their guilds. Each comes once a day, at another hour every day.
sealed partial class Guild
{
    static DateTime TimeOfVisit(int neighbour, DateTime day) => day.AddSeconds((neighbour * 7919L + day.DayOfYear * 50021L) % TimeSpan.SecondsPerDay);

    /// <summary>When a neighbour was here last.</summary>
    public static DateTime LastVisit(int neighbour, DateTime now)
    {
        DateTime day = Days.Next(now).AddDays(-1), today = TimeOfVisit(neighbour, day);
        return today <= now ? today : TimeOfVisit(neighbour, day.AddDays(-1));
    }

    void LiveThrough(DateTime day, List<SavedRow> neighbours, DateTime from, DateTime until)
    {
        // Few do what they can, many share the work.
        int missions = Math.Min(s.World.s_guild.neighbour_missions, neighbours.Count * s.World.r_guild_mission_list.Count);
        foreach (var (time, i) in neighbours.Select((n, i) => (Time: TimeOfVisit(n.Int("player_uid"), day), i)).Where(v => v.Time > from && v.Time <= until).Order())
        {
            int turn = (i + day.DayOfYear) % neighbours.Count, done = missions / neighbours.Count + (turn < missions % neighbours.Count ? 1 : 0);
            Visit(neighbours[i], time, done, turn);
        }
    }

    /// <summary>A neighbour attends, does some missions, brings food home and fetches more, helps a player, and as master looks after the treasures.</summary>
    void Visit(SavedRow neighbour, DateTime time, int missions, int turn)
    {
        var rules = s.World.GuildSystem;
        int player = neighbour.Int("player_uid");
        neighbour["attendance_normal"] = 1;
        Collect(neighbour, WithBonus(Items.GuildCoin, rules.attendance_normal_item_id_1_count));
        Earn(rules.attendance_normal_exp);
        Tell(GUILD_HISTORY_EVENT.ATTENDANCE_NORMAL, player, at: time);
        for (int i = 0; i < missions; i++)
        {
            var mission = s.World.r_guild_mission_list[(turn + i) % s.World.r_guild_mission_list.Count];
            Collect(neighbour, mission.reward_count);
            CountMission(player, mission.mission_id, time);
        }
        Gather(neighbour, time, turn);
        Help(neighbour, time);
        if (IsMaster(player)) RaiseTreasures(player, time);
    }

    /// <summary>The cheapest ones that can still grow, as far as the guild can pay them.</summary>
    void RaiseTreasures(int master, DateTime time)
    {
        while (s.Data.Rows("p_guild_treasure", ("guild_uid", Uid)).Where(CanGrow).MinBy(t => t.Int("next_level_cost")) is { } next && Raise(next, master, time)) { }
    }

    /// <summary>What he has gathered since the last visit comes home, and somebody sets out again.</summary>
    void Gather(SavedRow neighbour, DateTime time, int turn)
    {
        int player = neighbour.Int("player_uid");
        foreach (var food in Food.Where(p => p.Int("player_uid") == player && p.Int("get_reward") == 0))
        {
            Collect(neighbour, food.Int("reward2_count"));
            Tell(GUILD_HISTORY_EVENT.EXPEDITION, player, food.Int("product_id"), at: time);
            food["get_reward"] = 1;
            ClearAway(food);
        }
        var places = s.World.r_guild_product_list;
        var companions = s.World.r_unit_list;
        var next = NewFood(neighbour, places[turn % places.Count], companions[(player + time.DayOfYear) % companions.Count].unit_id, link: 0);
        Store(s, next, ("product_state", Underway), ("product_start_time", time));
    }

    /// <summary>He helps a player who is gathering alone just then.</summary>
    void Help(SavedRow neighbour, DateTime time)
    {
        int player = neighbour.Int("player_uid");
        var food = Food.Find(p => p.Int("support_player_uid") == 0 && p.Int("product_state") == Underway && p.Date("product_start_time") <= time && time < End(p)
            && !NeighbourGuilds.IsNeighbour(s, p.Int("player_uid")));
        if (food == null) return;
        Collect(neighbour, food.Int("reward2_count"));
        Store(s, food, ("support_player_uid", player), ("supprot_get_reward", 1));
        Tell(GUILD_HISTORY_EVENT.EXPEDITION_SUPPORT, player, food.Int("product_id"), at: time);
    }
}
