using System.Numerics;
using Model;

namespace Server;

/// <summary>The arena's days and seasons. Each morning pays for the places of the day before; a season ends on Monday morning.</summary>
static class ArenaSeason
{
    /// <summary>So many days are paid afterwards when nobody was there; older mail would have run out.</summary>
    const int Longest = 30;

    /// <summary>The running season. Days and seasons that are over are closed before.</summary>
    public static SavedRow Current(Session s)
    {
        var season = s.Data.Highest("b_arena_season", "season", 1).SingleOrDefault() ?? Begin(s, 1, s.Now);
        if (season.Date("day_end") > Days.Next(s.Now))
        {
            // It was set while the clock was wrong.
            Save(s, season, Days.Next(s.Now), Days.NextMonday(s.Now));
        }
        if (season.Date("day_end") <= s.Now.AddDays(-Longest)) Save(s, season, Days.Next(s.Now.AddDays(-Longest)), Days.NextMonday(s.Now.AddDays(-Longest)));
        while (season.Date("day_end") <= s.Now)
        {
            var morning = season.Date("day_end");
            Pay(s, "arena_day", r => [(r.day_reward1_id, r.day_reward1_value), (r.day_reward2_id, r.day_reward2_value)]);
            if (morning < season.Date("close_time")) Save(s, season, Days.Next(morning), season.Date("close_time"));
            else
            {
                Pay(s, "arena_season", r => [(r.season_reward1_id, r.season_reward1_value), (r.season_reward2_id, r.season_reward2_value)]);
                ArenaPlaces.Move(s);
                season = Begin(s, season.Int("season") + 1, morning);
            }
        }
        return season;
    }

    static SavedRow Begin(Session s, int number, DateTime at)
    {
        var season = new SavedRow(Tables.Of("b_arena_season")) { ["season"] = number, ["open_time"] = at };
        Save(s, season, Days.Next(at), Days.NextMonday(at));
        return season;
    }

    static void Save(Session s, SavedRow season, DateTime dayEnd, DateTime end)
    {
        (season["day_end"], season["close_time"]) = (dayEnd, end);
        s.Data.Save(season);
    }

    static void Pay(Session s, string kind, Func<r_arena_reward, (int Item, BigInteger Amount)[]> reward)
    {
        int[] total = [.. Enumerable.Range(0, ArenaRule.Tiers + 1).Select(tier => ArenaPlaces.Count(s, tier))];
        foreach (var player in s.Data.Rows("s_player"))
        {
            int uid = player.Int("player_uid");
            if (s.Data.Find("p_arena_ranking", uid) is not { } place) continue;
            int tier = place.Int("tier");
            Mailbox.Send(s, uid, kind, reward(s.World.r_arena_reward_list.Find(r => r.tier == tier && r.IsFor(place.Int("ranking"), total[tier]))!));
        }
    }
}
