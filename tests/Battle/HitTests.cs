/*
 * Follows an attack from the swing through the damage to the death, with the hero and the monster
 * that Ring sets up. Most tests give the monster its health with Face, let the hero attack or call
 * Damage directly, and then move the clock with Run to look at the events, the health and the
 * figure. The times passed to Run depend on the length of the animations, so a change to those can
 * break a test whose rules still hold. Two tests count random throws instead and compare shares
 * within a tolerance.
 */
using System.Numerics;

namespace Tests;

/// <summary>Attacks, hits and deaths between two fighters.</summary>
public sealed class HitTests : Ring
{
    static readonly EVENT_TYPE[] Steps =
        [EVENT_TYPE.UNIT_ATTACK, EVENT_TYPE.UNIT_DAMAGE, EVENT_TYPE.UNIT_DEAD_EFFECT, EVENT_TYPE.UNIT_DEAD, EVENT_TYPE.UNIT_ATTACK_END];

    /// <summary>
    /// Numbers that have finished stay in the panel to be used again, so only those with isPlay
    /// count as shown.
    /// </summary>
    IEnumerable<DamageNumberCtr> Numbers => BattleSceneManager.Ins.damagePanel().All<DamageNumberCtr>().Where(n => n.isPlay);

    [Fact]
    public void A_monster_takes_the_hit_when_the_blade_comes_down_and_dies_of_the_last_one()
    {
        // Without a chance of a critical hit each blow deals 102, which the health below relies
        // on. StatCal must follow, or the hero keeps his old chance.
        Data.p_tavin.critical_rate = 0;
        hero.StatCal(false);
        Face(200);
        var heard = Heard(Steps);
        hero.Attack();
        // The swing has begun but the blade isn't down yet, so no event may have come.
        Run(0.15);
        Assert.Empty(heard);
        Run(0.6);
        Assert.Equal([EVENT_TYPE.UNIT_DAMAGE, EVENT_TYPE.UNIT_ATTACK, EVENT_TYPE.UNIT_ATTACK_END], heard.Select(h => h.Type));
        // 200 − 102 = 98, so the second blow is the one that kills.
        Assert.Equal(98, monster.GetBattleUnit()!.Hp);
        heard.Clear();

        hero.Attack();
        Run(0.3);
        // Arms the equipment's strike, which comes with the next attack.
        Post(EVENT_TYPE.TAVIN_DPS_ABLE);
        hero.Attack(); // he strikes twice before the monster has fallen
        Run(0.7);
        Assert.Equal([EVENT_TYPE.UNIT_DEAD_EFFECT, EVENT_TYPE.UNIT_ATTACK, EVENT_TYPE.UNIT_DEAD, EVENT_TYPE.UNIT_ATTACK, EVENT_TYPE.UNIT_ATTACK_END], heard.Select(h => h.Type));
        // 98 − 102 = −4. The strike that follows finds the monster already beaten and takes
        // nothing more from its health.
        Assert.Equal(-4, monster.GetBattleUnit()!.Hp);
        Assert.False(monster.Node.Get<FigureView>().Enabled);
        Assert.Contains("204", Numbers.Select(n => n.Node.Get<Label>().Text)); // the equipment's strike on the fallen one
    }

    [Fact]
    public void A_beaten_monster_lies_flat_before_it_is_gone()
    {
        Face(1);
        monster.Damage(hero, false);
        Run(0.15);
        FigureView figure = monster.Node.Get<FigureView>();
        Assert.True(figure.Enabled);
        // M22 carries the height of the root's pose, so 0.7 or less means that the figure has sunk
        // while it is still drawn.
        Assert.InRange(figure.Figure!.PoseOf("root").M22, 0, 0.7f);
    }

    [Fact]
    public void Whoever_is_cut_off_does_not_jump_into_what_follows()
    {
        Face(BigInteger.Pow(10, 30));
        hero.PlayerMove(1, 1);
        Run(0.6);
        // Each upper bound catches a jump to the new pose, and each lower bound catches a figure
        // that doesn't move at all. The runs in between stop in the middle of a movement, so that
        // there is something to cut off.
        Assert.InRange(Way(hero, "footN", hero.Attack), 1, 20);
        Run(0.1);
        Assert.InRange(Way(hero, "handN", hero.DungeonEnd), 1, 60);
        monster.Damage(hero, false);
        Run(0.05);
        Assert.InRange(Way(monster, "body", () => monster.Damage(hero, false)), 1, 3);

        // How far a part of the figure goes in the first step.
        float Way(UnitCtr who, string bone, Action next)
        {
            // The figure is taken before the action and read after it, so both positions belong to
            // the same one.
            Figure figure = who.Node.Get<FigureView>().Figure!;
            Vector2 before = figure.PoseOf(bone).Translation;
            next();
            host.Step();
            return Vector2.Distance(before, figure.PoseOf(bone).Translation);
        }
    }

    [Fact]
    public void Who_takes_a_dying_monsters_place_does_not_end_with_its_death()
    {
        Face(1);
        hero.Attack();
        // Long enough for the blow to land, but too short for the death to be over.
        Run(0.25);
        Assert.True(monster.GetBattleUnit()!.Hp <= 0);
        var heard = Heard(EVENT_TYPE.UNIT_DEAD);
        // The same UnitCtr is filled again while its old death is still under way; that death must
        // not reach the newcomer.
        Face(500);
        monster.MonsterMove(1);
        Run(0.5);
        Assert.Empty(heard);
        Assert.True(monster.Node.Get<FigureView>().Enabled);
    }

    /// <summary>Chances of a full blow and of a critical hit, and how often they came: in plain attacks, and when the equipment strikes.</summary>
    [Theory]
    [InlineData(30, 50, false, 0.30, 0.35)]
    [InlineData(30, 50, true, 0.30, 0.20)]
    [InlineData(0, 100, false, 0, 1)]
    public void A_strike_rolls_once_where_an_attack_rolls_twice(float blow, float critical, bool strike, double blows, double criticals)
    {
        // An attack first rolls for the blow and then for the critical: 30% blows, and half of the
        // other 70% makes 35% criticals. A strike has one roll for both: up to 30 is a blow, from
        // there to 50 a critical, which leaves 20%. The health is too great for any death to
        // disturb the count.
        Face(BigInteger.Pow(10, 30));
        const int attacks = 4000;
        var kinds = new int[3];
        // isCritical serves as the index: 1 is a critical hit and 2 a full blow.
        Events.AddListener(strike ? EVENT_TYPE.TAVIN_DPS_ATTACK : EVENT_TYPE.UNIT_ATTACK, (_, _, _) => kinds[Hero.isCritical]++);
        for (int i = 0; i < attacks; i++)
        {
            Hero.SetFullBlow(blow);
            Hero.SetCritical(critical);
            if (strike) Post(EVENT_TYPE.TAVIN_DPS_ABLE);
            hero.Attack();
            // Fires the animation's own event by hand, so the blow lands at once and 4000 attacks
            // need no running clock.
            hero.Node.Get<FigureView>().Event!("Attack");
        }
        Assert.Equal(attacks, kinds.Sum());
        // With 4000 throws a share strays by about 0.0075, so 0.03 leaves some four times that.
        Assert.Equal(blows, (double)kinds[2] / attacks, 0.03);
        Assert.Equal(criticals, (double)kinds[1] / attacks, 0.03);
    }

    [Fact]
    public void Half_a_percent_is_a_chance_too()
    {
        const int throws = 100_000;
        // About 500 of the throws should pass. Whole numbers would give no hits or about 1000, and
        // both lie outside the tolerance.
        Assert.Equal(0.005, (double)Enumerable.Range(0, throws).Count(_ => BattleSceneManager.Percent() <= 0.5f) / throws, 0.002);
    }

    /// <summary>
    /// Away from the server a hit deals nothing, except in a dungeon, where it still deals 102.
    /// </summary>
    [Theory]
    [InlineData(true, false, false, 204)]  // the buff counts twice
    [InlineData(false, false, false, 102)]
    [InlineData(false, true, false, 0)]    // without the server nothing is won
    [InlineData(false, true, true, 102)]
    public void What_a_hit_deals_depends_on_buff_and_network(bool buff, bool offline, bool golems, int damage)
    {
        Data.p_buff.attack_up = buff ? Data.serverTime.Reset_Time : default;
        Data.isConnectNetwork = !offline;
        BattleSceneManager.Ins.isDungeon = golems;
        Face(1000);
        monster.Damage(hero, false);
        Assert.Equal(1000 - damage, monster.GetBattleUnit()!.Hp);
    }

    [Fact]
    public void Numbers_are_used_again_and_none_is_made_when_they_are_switched_off()
    {
        Face(BigInteger.Pow(10, 9));
        // Counts idle numbers as well, unlike Numbers, and so shows whether new ones were made.
        int All() => BattleSceneManager.Ins.Node.All<DamageNumberCtr>().Count(n => n.Node.Path.Contains("Damage", StringComparison.Ordinal));
        host.Preferences.Set("SETTING_DIRECT_DAMAGE", 0);
        int first = All();
        for (int i = 0; i < 3; i++) monster.Damage(hero, false);
        Assert.Equal((first, 0), (All(), Numbers.Count()));

        host.Preferences.Set("SETTING_DIRECT_DAMAGE", 1);
        for (int i = 0; i < 40; i++)
        {
            monster.Damage(hero, false);
            Run(0.3);
        }
        // Forty hits at 0.3 seconds apart may add three at most, because a number that has ended
        // is taken for a later hit.
        Assert.InRange(All(), first + 1, first + 3);
        Run(1);
        Assert.Empty(Numbers);
    }
}
