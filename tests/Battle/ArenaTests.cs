/*
 * Plays arena battles between player 7, whose values are the game's own, and the opponent 99. The
 * constructor prepares the stage and both parties; Fight sends them into the arena and lets the
 * clock run. The tests then compare the events that close a battle with what the game has sent to
 * Arena/ArenaResult. They cover a plain win and the way back to the stage, absurd values, the
 * rise, and a battle that ends by time.
 */
using System.Numerics;
using static Model.State;

namespace Tests;

/// <summary>Two recorded parties in the arena, and the stage that waits for them.</summary>
public sealed class ArenaTests : Ring
{
    public ArenaTests() : base(hasStage: true)
    {
        Data.Load(Row.Parse(PlayTest.World.Document));
        (Data.p_stage.continent_id, Data.p_stage.chapter, Data.p_stage.cur_stage, Data.p_stage.boss_kill) = (Data.r_stage_list[0].continent_id, 1, 1, 1);
        (Data.r_stage_hp, Data.p_gift) = (new r_stage_hp(Row.Blank) { hp = 150 }, new p_gift(Row.Blank));
        Data.p_account.SetPlayer_Level(1);
        (Data.p_tavin.attack, Data.p_tavin.hp) = (20, 4000);
        // Half the attack and half the hit points of the player's 20 and 4000, so that he is
        // clearly the stronger.
        Data.p_arena_tavin = new p_tavin(Row.Blank) { player_uid = 99, tavin_level = 1, attack = 10, hp = 2000, attack_speed = 800, critical_damage = 150 };
        Bonus(OPTION.ATTACK_UP, 1);
        Run(2);
    }

    /// <summary>
    /// Runs four seconds after the change of map and then the given time. With 0 it returns while
    /// the fight is still open, so that a test can step in.
    /// </summary>
    void Fight(double longest)
    {
        Post(EVENT_TYPE.ARENA_BATTLE_JOIN, Player(7), null, Player(99), null, null);
        Run(0.5);
        Post(EVENT_TYPE.ARENA_BATTLE_MAP_CHANGE, 310103);
        Run(4 + longest);

        static p_account_arena Player(int uid) => new(Row.Blank) { player_uid = uid, player_level = 1 };
    }

    [Fact]
    public void The_stronger_party_wins_and_the_stage_goes_on()
    {
        // The ranking of 12 is there to be found again in the event of the win.
        server.Answer("Arena/ArenaResult", _ => new Fields
        {
            ["rt_type"] = new[] { 1 }, ["p_item"] = Array.Empty<Fields>(), ["p_arena_ranking"] = new[] { new Fields { ["player_uid"] = 7, ["tier"] = 1, ["ranking"] = 12 } },
        });
        var ends = new List<(EVENT_TYPE, object?[])>();
        Events.AddListener((type, _, values) => ends.Add((type, values)), EVENT_TYPE.ARENA_BATTLE_WIN, EVENT_TYPE.ARENA_BATTLE_LOSE, EVENT_TYPE.ARENA_BATTLE_END);
        Fight(longest: 120);
        var (end, values) = Assert.Single(ends);
        // The fourth value is the ranking from the server's answer.
        Assert.Equal((EVENT_TYPE.ARENA_BATTLE_WIN, 12), (end, values[3]));
        Row asked = Assert.Single(server.Asked("Arena/ArenaResult"));
        // The reward that the game reports must be the one that its own event shows.
        Assert.Equal((99, 1, values[0]!.ToString()), (asked.Int("deffender_uid"), asked.Int("battle_result"), asked.Text("battle_reward1_amount")));

        // The list goes on filling. It must stay empty while the battle is over and the stage not
        // yet back, and get its first hits only after the change of map below.
        var hits = Heard(EVENT_TYPE.UNIT_ATTACK);
        Run(3);
        Assert.Empty(hits);
        Post(EVENT_TYPE.ARENA_BATTLE_END_MAP_CHANGE, Data.p_stage.Continent_Id);
        Run(4);
        Assert.NotEmpty(hits);
    }

    /// <summary>What others report of themselves is worked out in no more time than what they can have.</summary>
    [Fact]
    public void An_opponent_beyond_all_measure_does_not_stop_the_game()
    {
        Data.p_arena_tavin = new p_tavin(Rows.Read("p_tavin", ("player_uid", 99), ("tavin_level", int.MaxValue), ("tavin_enhance", int.MaxValue), ("attack", 10), ("hp", 2000)));
        // Three options of 10 to the 300th each, far beyond any whole number of fixed size, so the
        // sums have to be made with BigInteger.
        Data.p_arena_option_list = [.. Enumerable.Range(0, 3).Select(_ => new p_option(Rows.Read("p_option",
            ("player_uid", 99), ("option_id", (int)OPTION.TAVIN_LEVEL_UP), ("value", BigInteger.Pow(10, 300)))))];
        // The player's own units get the extremes too, one at each end of the range of int.
        foreach (var (id, level) in new[] { (Data.r_unit_list[0].unit_id, int.MinValue), (Data.r_unit_list[1].unit_id, int.MaxValue) })
            Data.p_unit_list[id] = new(Rows.Read("p_unit", ("unit_id", id), ("enhance_lv", level), ("link", 1), ("is_join", 1)));
        // Real time, not the host's clock: what counts is how long the machine works on the
        // options and the fight.
        long start = System.Diagnostics.Stopwatch.GetTimestamp();
        Data.RefillOptions();
        Fight(longest: 1);
        Assert.InRange(System.Diagnostics.Stopwatch.GetElapsedTime(start).TotalSeconds, 0, 20);
        // Being quick isn't enough; an error that went to the log also fails the test.
        Assert.Equal(0, host.Log.Errors);
    }

    [Fact]
    public void Who_falls_while_his_rise_ends_has_lost()
    {
        // No answer comes, but the request is still recorded, and that is all this test reads.
        server.Answer("Arena/ArenaResult", _ => null);
        Fight(longest: 0);
        var (own, other) = (BattleSceneManager.Ins.Child<ArenaUnitCtr>("ArenaUnit/Attacker"), BattleSceneManager.Ins.Child<ArenaUnitCtr>("ArenaUnit/Deffender"));
        // So many hit points that nobody falls before the rise is nearly over.
        foreach (ArenaUnitCtr fighter in (ArenaUnitCtr[])[own, other]) fighter.GetBattleUnit()!.SetHp(BigInteger.Pow(10, 30));
        Events.PostNotification(EVENT_TYPE.ANIMARISE_USE, own);
        // Stops a tenth of a second before the rise ends.
        Run(Data.r_tavin_skill_list.First(s => s.skill_id == Ids.AnimaRise).maintain_time - 0.1);
        // With 1 hit point left the next hit decides. The three seconds after it go past the end
        // of the rise, whose healing must not bring the fallen fighter back.
        foreach (ArenaUnitCtr fighter in (ArenaUnitCtr[])[own, other]) fighter.GetBattleUnit()!.SetHp(1);
        own.Damage(other, false);
        Run(3);
        // 0 reports a defeat.
        Assert.Equal(0, server.Asked("Arena/ArenaResult").Last().Int("battle_result"));
    }

    [Fact]
    public void The_end_of_the_rise_heals_a_fighter_and_his_bar_shows_it()
    {
        server.Answer("Arena/ArenaResult", _ => null);
        Fight(longest: 0);
        foreach (ArenaUnitCtr fighter in BattleSceneManager.Ins.Node.All<ArenaUnitCtr>()) fighter.DeleteSkeletonEvent(); // nobody hits
        var own = BattleSceneManager.Ins.Child<ArenaUnitCtr>("ArenaUnit/Attacker");
        Events.PostNotification(EVENT_TYPE.ANIMARISE_USE, own);
        // Leaves the most to heal, so that full hit points at the end can only come from the rise.
        own.GetBattleUnit()!.SetHp(1);
        // Listens only from here, so that what was told before doesn't count.
        var told = Heard(EVENT_TYPE.ARENA_BATTLE_HP_INFO_UPDATE);
        Run(Data.r_tavin_skill_list.First(s => s.skill_id == Ids.AnimaRise).maintain_time + 0.1);
        // Exactly one message, and it carries the full hit points.
        Assert.Equal(own.GetBattleUnit()!.MaxHp, Assert.Single(told).Value);
    }

    /// <summary>
    /// The first value is the server's answer. With 1 the win is shown; with 0 the battle just
    /// ends, though the game had reported a win.
    /// </summary>
    [Theory]
    [InlineData(1, EVENT_TYPE.ARENA_BATTLE_WIN)]
    [InlineData(0, EVENT_TYPE.ARENA_BATTLE_END)]
    public void Time_decides_by_hit_points_and_a_refused_result_is_not_shown_as_won(int code, EVENT_TYPE end)
    {
        server.Answer("Arena/ArenaResult", _ => new Fields { ["rt_type"] = new[] { code }, ["p_item"] = Array.Empty<Fields>(), ["p_arena_ranking"] = Array.Empty<Fields>() });
        var ends = Heard(EVENT_TYPE.ARENA_BATTLE_WIN, EVENT_TYPE.ARENA_BATTLE_LOSE, EVENT_TYPE.ARENA_BATTLE_END);
        Fight(longest: 0);
        Post(EVENT_TYPE.ARENA_BATTLE_RESULT);
        // The second call must change nothing: one closing event and one request are expected
        // below.
        Post(EVENT_TYPE.ARENA_BATTLE_RESULT);
        Run(3);
        Assert.Equal(end, Assert.Single(ends).Type);
        // The game reports 1 in both cases, as the player has more hit points left when time is
        // up.
        Assert.Equal(1, Assert.Single(server.Asked("Arena/ArenaResult")).Int("battle_result"));
    }
}
