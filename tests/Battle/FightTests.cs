/*
 * Plays the endless fight against a real server and disturbs it from outside by posting the events
 * that other parts of the game would post. FightClient.Run moves time on and throws on a logged
 * error or when no hit has fallen for too long; Rest is for stretches in which nobody has to
 * fight. The tests listen to events or read Data to see how stages, quarries and expeditions
 * begin, pay and end. Quarry and Strengthen set up the situations that several of them need.
 */
using System.Numerics;
using static Model.State;

namespace Tests;

/// <summary>The fight that never ends, at a real server.</summary>
public sealed class FightTests : IDisposable
{
    readonly FightClient fight = new();

    public void Dispose() => fight.Dispose();

    static void Post(EVENT_TYPE type, params object?[] values) => Events.PostNotification(type, null, values);

    /// <summary>What can come between two steps of the fight.</summary>
    static readonly Action<FightClient>[] Interruptions =
    [
        _ => { Data.StageBossKillChage(1 - Data.p_stage.boss_kill); Post(EVENT_TYPE.BOSS_KILL_CHANGE); },
        _ => Post(EVENT_TYPE.MAP_CHANGE, Data.p_stage.Continent_Id),
        _ => Post(EVENT_TYPE.COSTUME_WEAR),
        _ => Post(EVENT_TYPE.TAVIN_LEVEL_UP),
        _ => Post(EVENT_TYPE.ANIMARISE_READY),
        _ => Post(EVENT_TYPE.ANIMARISE_END),
        _ => Data.StageMove(),
        f => f.Game.Host.PauseAndResume(),
        f => { f.Game.Offline = true; f.Rest(5); f.Game.Offline = false; f.Rest(5); },
        f => { Quarry(); f.Run(8); Post(EVENT_TYPE.GOLEMDUNGEON_BATTLE_END); f.Rest(2); Post(EVENT_TYPE.GOLEMDUNGEON_END); },
        f => { Post(EVENT_TYPE.EXPEDITION_JOIN, Data.r_expedition_list[0]); f.Run(3); Post(EVENT_TYPE.EXPEDITION_TIMEOVER); f.Rest(2); Post(EVENT_TYPE.EXPEDITION_END); },
    ];

    /// <summary>
    /// The third value decides about crystal golems: with 0 none is killed in the tests below, with
    /// 100 some are.
    /// </summary>
    static void Quarry(float crystals = 30) => Post(EVENT_TYPE.GOLEMDUNGEON_JOIN, Data.r_dungeon_list[0], 10, crystals, 1);

    [Fact]
    public void No_interruption_at_any_moment_stops_the_fight()
    {
        // The fixed seed repeats the same waits and the same choices, so a failure can be played
        // again.
        var random = new Random(7);
        for (int i = 0; i < 500; i++)
        {
            fight.Run(random.NextDouble() * 3);
            // No time passes, but the watch for the last hit starts anew, so the interruption gets
            // the full pause.
            fight.Rest(0);
            Interruptions[random.Next(Interruptions.Length)](fight);
        }
        // Within the loop the watch is restarted too often to run out; a fight that was brought to
        // a halt shows in this minute.
        fight.Run(60);
    }

    [Fact]
    public void Coins_fly_only_out_of_monsters_that_have_gold()
    {
        fight.Run(1);
        // Single also demands that the scene has just one effect with this picture.
        Effect coins = BattleSceneManager.Ins.Node.All<Effect>().Single(e => e.Image == "fx_coin");
        // Zero comes first, as coins from the richer monster could still be in the air.
        foreach (int gold in (int[])[0, 100])
        {
            Post(EVENT_TYPE.GET_GOLD_UPDATE, new BigInteger(gold));
            Post(EVENT_TYPE.UNIT_DEAD_EFFECT, new battle_unit(PlAYER_TYPE.MONSTER));
            Assert.Equal(gold > 0, coins.Count > 0);
        }
    }

    [Fact]
    public void A_stage_ends_with_its_boss_unless_the_player_stays()
    {
        var heard = new List<string>();
        // A change of field is noted as field/number of fields, other events by their name, so
        // that one list shows their order.
        Events.AddListener((type, _, values) => heard.Add(type == EVENT_TYPE.NEXT_FILED ? $"{values[0]}/{values[1]}" : type.ToString()),
            EVENT_TYPE.MONSTER_APPEAR, EVENT_TYPE.BOSS_APPEAR, EVENT_TYPE.NEXT_FILED, EVENT_TYPE.NEXT_STAGE);
        fight.Run(13);
        Assert.Equal(
            ["MONSTER_APPEAR", "2/4", "MONSTER_APPEAR", "3/4", "BOSS_APPEAR", "4/4", "0/4", "NEXT_STAGE", "0/4", "MONSTER_APPEAR", "1/4"],
            heard.Take(11));

        Data.StageBossKillChage(0);
        // Changing the value in Data isn't enough: the running fight is told by this event.
        Post(EVENT_TYPE.BOSS_KILL_CHANGE);
        int stage = Data.p_stage.Cur_Stage;
        heard.Clear();
        fight.Run(60);
        Assert.Equal(stage, Data.p_stage.Cur_Stage);
        Assert.DoesNotContain("BOSS_APPEAR", heard);
        // The absence of a boss proves something only if monsters kept coming.
        Assert.True(heard.Count(h => h == "MONSTER_APPEAR") > 20);
    }

    [Fact]
    public void The_boss_button_pressed_over_a_dead_monster_skips_no_field()
    {
        Data.StageBossKillChage(0);
        Post(EVENT_TYPE.BOSS_KILL_CHANGE);
        var heard = new List<string>();
        bool isPressed = false;
        Events.AddListener((type, _, values) =>
        {
            heard.Add(type == EVENT_TYPE.NEXT_FILED ? $"field {values[0]}" : "dead");
            if (type != EVENT_TYPE.UNIT_DEAD || isPressed) return;
            // Set before the event below is posted, so that a death or a change of field heard
            // during that call can't press the button again.
            isPressed = true;
            // Drops the death just noted; the list then starts with what the button causes.
            heard.Clear();
            Data.StageBossKillChage(1);
            Post(EVENT_TYPE.BOSS_KILL_CHANGE);
        }, EVENT_TYPE.UNIT_DEAD, EVENT_TYPE.NEXT_FILED);
        fight.Run(8);
        // The way starts over at field 0, and field 2 comes only after a kill in field 1.
        Assert.Equal(["field 0", "field 1", "dead", "field 2"], heard.Take(4));
    }

    [Fact]
    public void Kills_pay_by_kind_bonus_and_luck()
    {
        // Options and the buff are put into the game's Data alone, so its state departs from the
        // server's.
        fight.Game.MayDiffer = true;
        Post(EVENT_TYPE.GET_GOLD_UPDATE, new BigInteger(1000));
        Assert.Equal((1000, 12, 10), Kill(PlAYER_TYPE.MONSTER));
        Data.p_option_list.Add(new p_option(OPTION.MONSTER_KILL_GOLD_UP, 50 * Num.division, 1, 0));
        Data.p_option_list.Add(new p_option(OPTION.BOSS_KILL_GOLD_UP, 100 * Num.division, 1, 0));
        Data.p_option_list.Add(new p_option(OPTION.GOLDGIA_KILL_ELIXIR_UP, 100 * Num.division, 1, 0));
        // Posted after the options are in the list and before the next kill, so that the payment
        // reckons with them.
        Post(EVENT_TYPE.TAVIN_INFO_UPDATE, new battle_unit(PlAYER_TYPE.PLAYER));
        Assert.Equal((1500, 12, 10), Kill(PlAYER_TYPE.MONSTER));
        // The bonuses multiply: 1000 * 1.5 * 2 is 3000, where adding them up would give 2500.
        Assert.Equal((3000, 12, 10), Kill(PlAYER_TYPE.BOSS));
        Assert.Equal((1500, 24, 10), Kill(PlAYER_TYPE.GOLDGIA));
        Data.p_option_list.Add(new p_option(OPTION.GET_GOLD_10_MULTIPLY, 100 * Num.division, 1, 0));
        Data.p_buff.get_gold = Data.serverTime.Reset_Time.AddHours(1);
        Post(EVENT_TYPE.TAVIN_INFO_UPDATE, new battle_unit(PlAYER_TYPE.PLAYER));
        // The certain tenfold and the running buff together turn 1500 into 60,000, a factor of 40.
        Assert.Equal((60_000, 12, 10), Kill(PlAYER_TYPE.MONSTER));

        static (int Gold, int Elixir, int Exp) Kill(PlAYER_TYPE kind)
        {
            var before = (Data.GetMarkItemAmount(Items.Gold), Data.GetMarkItemAmount(Items.Elixir), Data.p_account.Player_Exp);
            // No time passes between the two readings, so the difference is the pay of this one
            // kill.
            Post(EVENT_TYPE.UNIT_DEAD_EFFECT, new battle_unit(kind));
            return ((int)(Data.GetMarkItemAmount(Items.Gold) - before.Item1), (int)(Data.GetMarkItemAmount(Items.Elixir) - before.Item2), (int)(Data.p_account.Player_Exp - before.Player_Exp));
        }
    }

    [Fact]
    public void Golems_are_counted_not_paid_and_the_last_one_comes_too_late()
    {
        int golems = 0, crystals = 0;
        Events.AddListener(EVENT_TYPE.GOLEM_KILL, (_, _, _) => golems++);
        Events.AddListener(EVENT_TYPE.CRISTALGOLEM_KILL, (_, _, _) => crystals++);
        BigInteger elixir = Data.GetMarkItemAmount(Items.Elixir);
        Quarry(crystals: 0);
        Strengthen();
        fight.Run(10);
        Assert.True(golems > 3);
        Assert.Equal(0, crystals);
        // Joins again without leaving first; the counters go on, so only crystals has to rise from
        // zero.
        Quarry(crystals: 100);
        fight.Run(5);
        Assert.True(crystals > 0);

        int counted = golems + crystals;
        Post(EVENT_TYPE.GOLEMDUNGEON_BATTLE_END);
        // A golem that falls after the end of the battle: both events of its death are posted, and
        // neither may count or pay.
        Post(EVENT_TYPE.UNIT_DEAD_EFFECT, new battle_unit(PlAYER_TYPE.BOSS));
        Post(EVENT_TYPE.UNIT_DEAD, new battle_unit(PlAYER_TYPE.BOSS));
        fight.Rest(20);
        // Elixir is compared with its amount before the first quarry, so this covers the golems
        // killed in time as well.
        Assert.Equal((counted, elixir), (golems + crystals, Data.GetMarkItemAmount(Items.Elixir)));
        Post(EVENT_TYPE.GOLEMDUNGEON_END);
        fight.Run(10);
        Assert.True(Data.GetMarkItemAmount(Items.Elixir) > elixir);
    }

    [Fact]
    public void The_way_to_another_chapter_ends_behind_the_quarry()
    {
        Quarry();
        fight.Run(3);
        string quarry = $"{Data.r_dungeon_list[0].continent_id}";
        Assert.Equal(quarry, BattleSceneManager.Ins.battleBackGroundCtr.Picture);
        Data.StageMove();
        fight.Run(1);
        // The move to another stage must not replace the quarry's picture while the hero is still
        // there.
        Assert.Equal(quarry, BattleSceneManager.Ins.battleBackGroundCtr.Picture);
    }

    [Fact]
    public void An_expedition_ends_with_the_third_boss_with_the_hero_or_with_its_time()
    {
        var ends = new List<int>();
        Events.AddListener(EVENT_TYPE.EXPEDITION_BATTLE_END, (_, _, values) => ends.Add((int)values[0]!));
        Join();
        Strengthen();
        fight.Run(5);
        Leave();
        Join();
        fight.Run(2);
        Post(EVENT_TYPE.UNIT_DEAD, new battle_unit(PlAYER_TYPE.PLAYER));
        Leave();
        Join();
        fight.Run(1.2);
        Post(EVENT_TYPE.EXPEDITION_TIMEOVER);
        Leave();
        // The event carries 3 after the victory, and 0 when the hero fell or the time ran out.
        Assert.Equal([3, 0, 0], ends);
        fight.Run(10);

        static void Join() => Post(EVENT_TYPE.EXPEDITION_JOIN, Data.r_expedition_list[0]);
        void Leave()
        {
            // Rest, not Run: the battle is over and no hits fall. The two seconds after the end
            // bring the hero back before the next Join.
            fight.Rest(3);
            Post(EVENT_TYPE.EXPEDITION_END);
            fight.Rest(2);
        }
    }

    [Fact]
    public void The_end_of_the_rise_heals_the_hero_and_his_bar_shows_it()
    {
        Post(EVENT_TYPE.EXPEDITION_JOIN, Data.r_expedition_list[0]);
        battle_unit hero = BattleSceneManager.Ins.unitCtr_Player.GetBattleUnit()!;
        hero.SetHp(1);
        var told = new List<object?>();
        Events.AddListener(EVENT_TYPE.TAVIN_HP_UPDATE, (_, _, values) => told.Add(values[0]));
        Post(EVENT_TYPE.ANIMARISE_END);
        // Exactly one message, with the full health; a second one would fail too.
        Assert.Equal([hero.MaxHp], told);

        UnitCtr boss = BattleSceneManager.Ins.Node.All<UnitCtr>().First(u => u.isMonster());
        // The blow is worth twice the hero's full health, so it kills him although he has just
        // been healed.
        boss.SetUnit(2 * hero.MaxHp, 1, PlAYER_TYPE.EXPEDITION_BOSS, 0);
        BattleSceneManager.Ins.unitCtr_Player.Damage(boss, dpsDamage: false);
        // The blow itself may have reported his health; only what follows the second end of the
        // rise matters.
        told.Clear();
        Post(EVENT_TYPE.ANIMARISE_END);
        Assert.Empty(told); // who is falling stays dead
    }

    /// <summary>Makes the hero win with every blow.</summary>
    static void Strengthen()
    {
        // 10 to the power of 40 fits no built-in integer, so it travels as text.
        string might = "1" + new string('0', 40);
        Data.r_tavin_stat.SettingTavinLevel(Row.Parse($$"""{"attack":"{{might}}","hp":"{{might}}"}"""));
        // The new values reach the hero who is already fighting through this event.
        Post(EVENT_TYPE.TAVIN_ENHANCE_UP);
    }
}
