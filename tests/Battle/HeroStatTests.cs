/*
 * Checks how the hero's attack, critical, blow, health and pace follow from the bonuses in
 * Data.p_option_list and the fields of Data.p_tavin. Each test writes those inputs, has them
 * counted by StatCal(false) or by a posted event, and reads the result off the hero's battle_unit.
 * The plain values, such as attack 100 and hp 1000, are set in the constructor of Ring, so a
 * change there moves the numbers here.
 */
using static Model.State;

namespace Tests;

/// <summary>The hero's values, as they follow from his record and his bonuses.</summary>
public sealed class HeroStatTests : Ring
{
    /// <summary>
    /// The last number is the attack after one more enhance at the rate of 1.05: 102 gives 107 and
    /// 165 gives 173. In the third row the base chance of 5 and the bonus of 99 would make 104, but
    /// 100 is expected.
    /// </summary>
    [Theory]
    [InlineData("", 102, 256, 257, 1001, 5, 1, 107)]
    [InlineData("ATTACK_UP:30 ADD_ATTACK_UP:20 FINAL_ATTACK_UP:10", 165, 413, 414, 1001, 5, 1, 173)]
    [InlineData("CRITICAL_UP:99 CRITICAL_DAMAGE_UP:50.9 HP_UP:50", 102, 307, 308, 1500, 100, 1, 107)]
    [InlineData("ATTACK_SPEED_UP:200.9", 102, 256, 257, 1001, 5, 1.2124726f, 107)]
    [InlineData("ATTACK_SPEED_UP:800 BLOW_DAMAGE_UP:100", 102, 256, 512, 1001, 5, 1 + 0.66f, 107)]
    public void Bonuses_raise_the_plain_values(string bonuses, int attack, int critical, int blow, int hp, float chance, float pace, int next)
    {
        // RemoveEmptyEntries is for the row without bonuses: an empty entry would have no bonus[1]
        // to read.
        foreach (string[] bonus in bonuses.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(b => b.Split(':')))
            Bonus(Enum.Parse<OPTION>(bonus[0]), double.Parse(bonus[1], System.Globalization.CultureInfo.InvariantCulture));
        hero.StatCal(false);
        Assert.Equal((attack, critical, blow, 2 * blow, hp, hp, chance, pace, next),
            (Hero.Attack, Hero.Cri_Attack, Hero.FullBlowDamage, Hero.FullBlowDamageDouble, Hero.Hp, Hero.MaxHp, Hero.Critical, Hero.Battle_attackSpeed, Hero.nextAttack));
    }

    /// <summary>
    /// The band of 1.5% takes in small additions and rounding. Ten enhances give 100 · 1.05^10 =
    /// 163, an evolution makes that 244, and the enhance after it 257.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 106, 111)]     // 100 · 1.05, and once more for the next enhance
    [InlineData(10, 0, 163, 244)]    // the next step is an evolution
    [InlineData(10, 1, 245, 257)]
    [InlineData(100, 9, 506_000, 107)] // no next step: the preview stays as it was
    public void Enhances_and_evolutions_multiply(int enhance, int evolution, int attack, int next)
    {
        (Data.p_tavin.tavin_enhance, Data.p_tavin.tavin_evolution) = (enhance, evolution);
        // The event alone must bring the changed record into the hero's values; the test doesn't
        // call StatCal.
        Post(EVENT_TYPE.TAVIN_ENHANCE_UP);
        Assert.InRange((double)Hero.Attack, attack * 0.985, attack * 1.015);
        Assert.InRange((double)Hero.nextAttack, next * 0.985, next * 1.015);
    }

    [Fact]
    public void Extra_levels_count_whole_and_bring_the_row_of_the_level_that_results()
    {
        // The attack in the answer is 1000 times the level asked for, so the result shows which
        // row the client wanted.
        server.Answer("Value/GetSaveStatInfo", asked => new Fields { ["r_tavin_stat"] = new[] { new Fields { { 1000 * asked.Int("level"), "attack" }, { 5000, "hp" } } } });
        // Each 1.5 counts as 1, so level 1 becomes 3. If the two were summed first, they would
        // make 3 and lead to level 4.
        Bonus(OPTION.TAVIN_LEVEL_UP, 1.5);
        Bonus(OPTION.TAVIN_LEVEL_UP, 1.5);
        var heard = Heard(EVENT_TYPE.TAVIN_INFO_UPDATE_OPTION);
        Post(EVENT_TYPE.TAVIN_SKILL_CAL_COMPLETE, OPTION.TAVIN_LEVEL_UP);
        // The row has to come from the server first, so nothing may be announced in the same call.
        Assert.Empty(heard);
        Run(1);
        Assert.Equal((3002, 5001, 1), (Hero.Attack, Hero.Hp, heard.Count));
    }

    [Fact]
    public void The_anima_rise_raises_the_hero_until_it_ends()
    {
        foreach (OPTION option in (OPTION[])[OPTION.ADD_ATTACK, OPTION.ANIMARISE_CRITICAL_DAMAGE_UP, OPTION.ANIMARISE_BLOW_DAMAGE_UP]) Bonus(option, 100);
        Bonus(OPTION.ANIMARISE_ATTACK_SPEED_UP, 800);
        hero.StatCal(false);
        var plain = (Hero.Attack, Hero.Cri_Attack, Hero.FullBlowDamage, Hero.Battle_attackSpeed);
        Face(1_000_000);
        Post(EVENT_TYPE.ANIMARISE_READY);
        // READY only arms the rise; this attack starts it, which is why the values are read after
        // it.
        hero.Attack();
        var risen = (Hero.Attack, Hero.Cri_Attack, Hero.FullBlowDamage, Hero.Battle_attackSpeed);
        // 715 is about 204 · 3.5, from a critical damage of 150 plus the bonus of 100, and the
        // blow of 1430 is twice that.
        Assert.Equal((204, 715, 1430, 1 + 0.66f), risen);
        Assert.True(Hero.nextAttack > Hero.Attack);
        // A level up in the middle of the rise counts the values again and must not lose what the
        // rise adds.
        Post(EVENT_TYPE.TAVIN_LEVEL_UP);
        Assert.Equal(risen.Item4, Hero.Battle_attackSpeed);
        Assert.Equal(204, Hero.Attack);

        Post(EVENT_TYPE.ANIMARISE_READY); // too early: nothing is armed
        Post(EVENT_TYPE.ANIMARISE_END);
        Assert.Equal(plain, (Hero.Attack, Hero.Cri_Attack, Hero.FullBlowDamage, Hero.Battle_attackSpeed));
        // If the early READY had been kept, this attack would start another rise instead of the
        // plain animation.
        hero.Attack();
        Assert.StartsWith("Attack", hero.Node.Get<FigureView>().Current);
    }
}
