using System.Numerics;
using Model;

namespace Server;

/// <summary>The frog shop's week: all players do one errand for the frog, and on Monday morning he pays for their places.</summary>
static class FrogWeek
{
    /// <summary>The running week. One that is over is paid, and the next begins.</summary>
    public static SavedRow Current(Session s)
    {
        var week = Latest(s);
        var end = Days.NextMonday(s.Now);
        if (week.Date("close_time") > end)
        {
            // It was set while the clock was wrong.
            week["close_time"] = end;
            s.Data.Save(week);
        }
        // Its errand has the name of today's tables: one from before an update has no translation any more.
        if (s.World.s_frog_mission_list.Find(e => e.mission_id == week.Int("mission_id")) is { } errand) week["mission_name_tk"] = errand.mission_name_tk;
        if (week.Date("close_time") > s.Now) return week;
        Pay(s, week);
        return Begin(s, week.Int("season") + 1);
    }

    /// <summary>Counts for the player what he did of a mission, if it is the errand. What comes in late belongs to the week that hasn't been paid.</summary>
    public static void Count(Session s, int mission, BigInteger more)
    {
        if (Latest(s).Int("mission_id") != mission) return;
        var errand = s.FindOrNew("p_mission_frog", mission);
        s.Save(errand, ("current_count", (int)BigInteger.Min(errand.Int("current_count") + more, int.MaxValue)));
    }

    /// <summary>Everybody who did something, the most diligent first.</summary>
    public static List<SavedRow> Ranking(Session s, SavedRow week) =>
    [
        .. s.Data.Rows("p_mission_frog", ("mission_id", week["mission_id"])).Concat(Neighbours.Errands(s, week))
            .OrderByDescending(row => row.Int("current_count")).ThenBy(row => row.Int("player_uid")),
    ];

    static SavedRow Latest(Session s) => s.Data.Highest("b_frog_shop_rank", "season", 1).SingleOrDefault() ?? Begin(s, 1);

    static SavedRow Begin(Session s, int season)
    {
        var errand = s.World.s_frog_mission_list[(season - 1) % s.World.s_frog_mission_list.Count];
        var week = new SavedRow(Tables.Of("b_frog_shop_rank"))
        {
            ["season"] = season, ["mission_id"] = errand.mission_id, ["mission_name_tk"] = errand.mission_name_tk,
            ["open_time"] = Days.NextMonday(s.Now).AddDays(-7), ["close_time"] = Days.NextMonday(s.Now),
        };
        s.Data.Save(week);
        return week;
    }

    static void Pay(Session s, SavedRow week)
    {
        var ranking = Ranking(s, week);
        foreach (var (i, player) in ranking.Index())
        {
            if (s.Data.Find("s_player", player.Int("player_uid")) == null) continue; // a neighbour
            var reward = s.World.r_frog_shop_rank_list.Find(r => r.IsFor(i + 1, ranking.Count))!;
            Mailbox.Send(s, player.Int("player_uid"), "frog_week", (reward.season_reward_id, reward.season_reward_amount));
        }
        s.Data.Delete("p_mission_frog", ("mission_id", week["mission_id"]));
    }
}
