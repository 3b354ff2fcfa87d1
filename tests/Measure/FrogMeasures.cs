using Server;

namespace Tests;

/// <summary>Which places a player's weeks earn him with the frog, through the real game and the real server.</summary>
public static class FrogMeasures
{
    /// <summary>Somebody who plays a little every day should stand between these percents of all who help.</summary>
    const int Best = 5, Worst = 40;

    /// <summary>One week for each errand.</summary>
    [Trait("Length", "long")]
    public static IEnumerable<(string name, double value, string goal, bool ok)> FrogWeeks()
    {
        double[] left = [0, 3, 0, 3, 0, 4, 0];
        using PlayTest test = PlayTest.Start(at: new DateTime(2026, 5, 18, 8, 0, 0));
        test.Change("p_account", ("player_level", 220));
        test.Change("p_tavin", ("tavin_level", 250));
        test.Change("p_info", ("last_chapter_id", PlayTest.World.r_dungeon_list[0].need_chapter_id));
        DateTime begin = test.Now;
        SimplePlayer? player = null;
        for (int day = 0; day < 7 * PlayTest.World.s_frog_mission_list.Count; day++)
        {
            for (int visit = 0; visit < 2; visit++)
            {
                DateTime time = begin.AddDays(day).AddHours(7 * visit);
                if (test.Now < time) test.Now = time;
                using var fight = new FightClient(test);
                player ??= new(fight);
                player.Arrive(fight);
                player.Play(480, pause: 20);
                if (visit == 1) fight.Run(left[day % 7] * 3600);
            }
            if (day % 7 != 6) continue;

            var s = new Session(test.Server, test.Data, new Passwords());
            SavedRow week = FrogWeek.Current(s);
            var ranking = FrogWeek.Ranking(s, week);
            int place = ranking.FindIndex(row => row.Int("player_uid") == test.Client.Uid) + 1;
            double part = place == 0 ? 100 : 100.0 * place / ranking.Count;
            yield return ($"errand {week.Int("mission_id")}: {(place == 0 ? 0 : ranking[place - 1].Int("current_count"))} done, place {place} of {ranking.Count}; percent",
                part, $"{Best} to {Worst}", part is >= Best and <= Worst);
        }
    }
}
