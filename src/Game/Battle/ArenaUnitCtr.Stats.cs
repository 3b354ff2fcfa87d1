/*
 * Works out a fighter's attack, hit points and chances for the arena. BasicStatCal starts from the
 * hero's record, grows it by level, and multiplies it by the arena's rate, by enhancement and
 * evolution, and by bonuses. It needs battle_unit, the account and both option lists, which
 * SetUnit fills beforehand. AnimaRiseOptionCal raises the attack for a while, and another
 * BasicStatCal brings back the plain values.
 */
using System.Numerics;

namespace Game;

// An arena fighter's values: from his hero's record and bonuses, and from what the opponent's bonuses take away.
public sealed partial class ArenaUnitCtr
{
    List<p_option> p_option_list = [], opponent_option_list = [];

    protected override p_tavin Record => p_tavin;

    protected override BigInteger Sum(OPTION option) => Common.OptionValueSum(option, p_option_list);

    /// <summary>
    /// The hero's own level and the sum of his level bonuses; with no such bonus the sum starts and
    /// stays at zero.
    /// </summary>
    int Level => p_tavin.Tavin_Level + Num.OptionValueConversionInt(p_option_list.Where(o => o.option_id == OPTION.TAVIN_LEVEL_UP).Aggregate(BigInteger.Zero, (sum, o) => sum + o.ValueList));

    protected override void BasicStatCal()
    {
        battle_unit unit = battle_unit!;
        r_tavin_growth_rate each = Data.r_tavin_growth_rate_list.First(r => r.lv_section == 1);
        r_tavin_growth_rate ten = Data.r_tavin_growth_rate_list.First(r => r.lv_section == 10);
        // Takes the row with the highest player_level that the fighter's account has reached: with
        // rows for 1, 10 and 20, level 15 uses row 10. A level below the first row finds none, and
        // the next use of rate fails.
        r_arena_stat_rate rate = Data.r_arena_stat_rate_list.Where(r => r.player_level <= p_account.player_level).MaxBy(r => r.player_level)!;
        BigInteger attack = HeroGrowth.At(Level, p_tavin.Attack, each.attack_growth, ten.attack_growth, HeroGrowth.AttackTenth);
        BigInteger hp = HeroGrowth.At(Level, p_tavin.Hp, each.hp_growth, ten.hp_growth, HeroGrowth.AttackTenth);

        attack = Num.MultiplyRound(attack, rate.Attack);
        // The rate compounds with each enhancement: a rate of 1.1 at 2 gives a factor of 1.21.
        // Evolution below works likewise.
        if (p_tavin.Tavin_Enhance > 0) attack = Num.MultiplyRound(attack, MathF.Pow(Data.r_tavin_enhance.Add_Attack_Rate, p_tavin.Tavin_Enhance));
        if (p_tavin.Tavin_Evolution > 0) attack = Num.MultiplyRound(attack, MathF.Pow(Data.r_tavin_evolution.Add_Attack_Rate, p_tavin.Tavin_Evolution));
        // These two bonuses are added up before they multiply, while the final one below
        // multiplies the result by itself.
        attack = Num.MultiplyRound(attack, Sum(OPTION.ATTACK_UP) + Sum(OPTION.ADD_ATTACK_UP));
        attack = Num.MultiplyRound(attack, Sum(OPTION.FINAL_ATTACK_UP));
        HitStatCal(attack);

        unit.SetFullBlow(Chance(OPTION.BLOW_UP));
        unit.SetFullBlowDouble(Chance(OPTION.BLOW_DAMAGE_DOUBLE));
        unit.SetMaxHp(Num.MultiplyRound(Num.MultiplyRound(hp, rate.Hp), Sum(OPTION.HP_UP)));
        // Fills the hit points to the maximum, so it must follow SetMaxHp; each call of
        // BasicStatCal thus heals the fighter fully.
        unit.SetHp(unit.MaxHp);
    }

    /// <summary>
    /// Starts from the attack that the unit has at this moment, not from the record.
    /// </summary>
    protected override void AnimaRiseOptionCal() => HitStatCal(Num.MultiplyRound(battle_unit!.Attack, Sum(OPTION.ADD_ATTACK)), fastest: 1.7);

    /// <summary>
    /// The fighter's own bonus raises the critical damage first, and then the opponent's defence
    /// takes its part away.
    /// </summary>
    protected override BigInteger CriticalHere(BigInteger critical) => Num.ReduceValue(
        Num.MultiplyRound(critical, Sum(OPTION.ARENA_FINISH_CRITICAL_DAMAGE_UP)), Common.OptionValueSum(OPTION.CRITICAL_DAMAGE_DEFFENCE, opponent_option_list));

    /// <summary>
    /// The bonus counts as percent on top of the skill's time: 50 gives a factor of 1.5, and no
    /// bonus leaves it at 1.
    /// </summary>
    float AnimaRiseSeconds() => Data.r_tavin_skill_list.First(s => s.skill_id == Ids.AnimaRise).maintain_time
        * (Num.OptionValueConversionFloat(Sum(OPTION.ANIMA_RISE_DURATION_UP)) * 0.01f + 1);
}
