namespace Tests;

/// <summary>How far a player comes in a week with neighbours alone in his guild, through the real game and the real server.</summary>
public static class GuildMeasures
{
    /// <summary>He looks in once a day.</summary>
    [Trait("Length", "long")]
    public static IEnumerable<(string name, double value, string goal, bool ok)> GuildWeekLazy() => Live("lazy", visits: 1, minutes: 6, reached: 2);

    /// <summary>He comes back for the missions that he hasn't done yet.</summary>
    [Trait("Length", "long")]
    public static IEnumerable<(string name, double value, string goal, bool ok)> GuildWeekSteady() => Live("steady", visits: 2, minutes: 8, reached: 3);

    static IEnumerable<(string name, double value, string goal, bool ok)> Live(string name, int visits, double minutes, int reached)
    {
        // A Monday, when the guilds' weeks begin.
        using PlayTest test = PlayTest.Start(at: new DateTime(2026, 5, 18, 8, 0, 0));
        test.Change("p_account", ("player_level", 220));
        test.Change("p_tavin", ("tavin_level", 250));
        DateTime begin = test.Now;
        SimplePlayer? player = null;
        int all = 0, own = 0;
        for (int day = 0; day < 7; day++)
        {
            for (int visit = 0; visit < visits; visit++)
            {
                DateTime time = begin.AddDays(day).AddHours(14.0 / visits * visit);
                if (test.Now < time) test.Now = time;
                using var fight = new FightClient(test);
                player ??= new(fight);
                player.Arrive(fight);
                player.Play(minutes * 60, pause: 20);
                player.VisitGuild();
                (all, own) = (Data.Guild!.mission_clear_count, Data.p_guild_mission_list.Count(m => m.get_reward == 2));
            }
            yield return ($"{name}, day {day + 1}: {own} missions of his own; the guild's missions", all, "reported", true);
        }
        b_guild_system rules = PlayTest.World.GuildSystem;
        int goals = new[] { rules.group_mission1_count, rules.group_mission2_count, rules.group_mission3_count }.Count(goal => all >= goal);
        yield return ($"{name}: goals reached in a week", goals, $"{reached}", goals == reached);
    }
}
