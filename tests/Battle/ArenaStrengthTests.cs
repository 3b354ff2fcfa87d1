/*
 * Checks that a player's place in the arena's ranking tells how his fights go. The constructor
 * fills the game with data, gathers neighbours on a test server and sorts them into the ladder.
 * Fight copies the rows of two of them into the game, plays one battle and returns what the
 * listener has left in won and end. One test counts the wins of the stronger at growing distances;
 * the other looks only at the table of rates by level.
 */
using Server;

namespace Tests;

/// <summary>Neighbours fight each other, so that what the list promises is what happens.</summary>
public sealed class ArenaStrengthTests : Ring
{
    /// <summary>
    /// Fights for each gap. One fight moves a share by about 0.6 points, and chance alone spreads a
    /// share near one half by some 4 points.
    /// </summary>
    const int Fights = 170;

    readonly PlayTest test = PlayTest.Start();

    /// <summary>Everybody in the arena, the weakest first.</summary>
    readonly int[] ladder;

    /// <summary>
    /// Null until a win or a loss is heard. Like the time of the result below, it has to be cleared
    /// before each fight, or the last one's outcome would count again.
    /// </summary>
    bool? won;
    double end;

    public ArenaStrengthTests() : base(hasStage: true)
    {
        Data.Load(Row.Parse(PlayTest.World.Document));
        (Data.p_stage.continent_id, Data.p_stage.chapter, Data.p_stage.cur_stage, Data.p_stage.boss_kill) = (Data.r_stage_list[0].continent_id, 1, 1, 1);
        (Data.r_stage_hp, Data.p_gift) = (new r_stage_hp(Row.Blank) { hp = 150 }, new p_gift(Row.Blank));
        Data.p_account.SetPlayer_Level(1);
        server.Answer("Arena/ArenaResult", _ => new Fields
        {
            ["rt_type"] = new[] { 1 }, ["p_item"] = Array.Empty<Fields>(), ["p_arena_ranking"] = new[] { new Fields { ["player_uid"] = 7, ["tier"] = 1, ["ranking"] = 12 } },
        });
        var session = new Session(test.Server, test.Data, new Passwords());
        Neighbours.Gather(session);
        // A higher tier is stronger, but a lower ranking is: within a tier, number 12 stands
        // before number 3.
        ladder = [.. test.Data.Rows("p_arena_ranking").OrderBy(r => r.Int("tier")).ThenByDescending(r => r.Int("ranking")).Select(r => r.Int("player_uid"))];
        foreach (int player in ladder) Neighbours.Meet(session, player);
        Run(1);
        Events.AddListener((type, _, _) =>
        {
            if (type == EVENT_TYPE.ARENA_BATTLE_RESULT) end = host.Clock.Real;
            else won = type == EVENT_TYPE.ARENA_BATTLE_WIN;
        }, EVENT_TYPE.ARENA_BATTLE_RESULT, EVENT_TYPE.ARENA_BATTLE_WIN, EVENT_TYPE.ARENA_BATTLE_LOSE);
    }

    /// <summary>
    /// Keeps the order of the players, so that the attacker's rows come before the defender's. Each
    /// row goes through JSON text to become one of the game's own.
    /// </summary>
    List<T> Of<T>(string table, Func<Row, T> read, params int[] players) =>
        [.. players.SelectMany(uid => test.Data.Rows(table, ("player_uid", uid))).Select(row => read(Row.Parse(Json.Text(row))))];

    /// <summary>Whether the attacker wins, and in how many seconds.</summary>
    (bool Won, double Seconds) Fight(int attacker, int defender)
    {
        Data.p_tavin = Of("p_tavin", row => new p_tavin(row), attacker).Single();
        Data.p_arena_tavin = Of("p_tavin", row => new p_tavin(row), defender).Single();
        Data.p_buff = Of("p_buff", row => new p_buff(row), attacker).Single();
        Data.p_arena_option_list = Of("p_option", row => new p_option(row), attacker, defender);
        Data.p_arena_tavin_skill_list = Of("p_tavin_skill", row => new p_tavin_skill(row), attacker, defender);
        (won, end) = (null, 0);
        p_account_arena[] both = [.. Of("p_account", row => new p_account_arena(row), attacker, defender)];
        Post(EVENT_TYPE.ARENA_BATTLE_JOIN, both[0], null, both[1], null, Of("p_buff", row => new p_buff(row), defender).Single());
        Post(EVENT_TYPE.ARENA_BATTLE_MAP_CHANGE, Ids.ArenaLand);
        Run(4);
        // The four seconds after the change of map don't count towards the length of the fight.
        double begin = host.Clock.Real;
        while (end == 0 && host.Clock.Real < begin + 30) Run(0.1);
        // Still 0 means that no result came within 30 seconds.
        Assert.NotEqual(0, end);
        // Win or loss may be told later than the result, so it gets up to 20 times 0.2, or 4
        // seconds more.
        for (int i = 0; won == null && i < 20; i++) Run(0.2);
        return (won!.Value, end - begin);
    }

    [Fact]
    public void The_stronger_wins_more_often_the_larger_the_difference()
    {
        var shares = new List<double>();
        var seconds = new List<double>();
        int[] gaps = [1, 2, 4, 8, 16, 32];
        foreach (int gap in gaps)
        {
            int wins = 0;
            for (int i = 0; i < Fights; i++)
            {
                // Spreads the pairs over the whole ladder, which must be longer than the largest
                // gap. With 100 players and a gap of 4, the weaker goes from 0 to 169 * 96 / 170 =
                // 95, and the stronger ends at 99, the last.
                int weak = i * (ladder.Length - gap) / Fights;
                // The stronger attacks in every other fight, so that an advantage of either side
                // falls on both alike.
                bool attacks = i % 2 == 0;
                var fight = attacks ? Fight(ladder[weak + gap], ladder[weak]) : Fight(ladder[weak], ladder[weak + gap]);
                // Counts wins of the stronger: he attacks and wins, or the weaker attacks and
                // loses.
                if (fight.Won == attacks) wins++;
                if (gap <= 4) seconds.Add(fight.Seconds);
            }
            shares.Add((double)wins / Fights);
        }
        string all = string.Join(" ", shares.Select(s => $"{s:P0}"));
        // The places 0, 1, 3 and 5 are the gaps 1, 2, 8 and 32.
        Assert.True(shares[0] is > 0.4 and < 0.72 && shares[1] < 0.82 && shares[3] is > 0.8 && shares[5] > 0.97, all);
        // A larger gap may do up to 6 points worse than the one before, which leaves room for
        // chance.
        for (int i = 1; i < shares.Count; i++) Assert.True(shares[i] > shares[i - 1] - 0.06, all);
        seconds.Sort();
        // The median of the 510 fights with gaps 1, 2 and 4, so a few very long ones don't matter.
        Assert.InRange(seconds[seconds.Count / 2], 3, 8);
    }

    [Fact]
    public void Every_level_has_its_own_values_near_those_of_the_next()
    {
        var rates = Data.r_arena_stat_rate_list;
        // Levels run from 1 without a hole or a double, in order.
        Assert.Equal(Enumerable.Range(1, rates.Count), rates.Select(r => r.player_level));
        Assert.True(rates.Count >= Data.r_account_level_list.Count);
        // From 100 the next level may have 100 to 119: never less, and at most 19 percent more.
        Assert.All(rates.Zip(rates.Skip(1)), pair => Assert.InRange(pair.Second.Hp / pair.First.Hp, 1, 1.19));
    }
}
