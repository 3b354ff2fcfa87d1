using System.Globalization;
using System.Numerics;

namespace Game;

/// <summary>What a companion gives: some of it while it is owned, more while it is in the party or explores.</summary>
public static class UnitBonus
{
    /// <summary>Works out what the player's companions give.</summary>
    public static void Refill()
    {
        List<p_option> all = Data.p_unit_option_list;
        all.Clear();
        foreach (r_unit r_unit in Data.r_unit_list)
        {
            if (!Data.p_unit_list.TryGetValue(r_unit.unit_id, out p_unit? p_unit)) continue;
            for (int i = 0; i < r_unit.get_effect.Length; i++)
                if (!IsLocked(r_unit, i, p_unit)) Add(r_unit.get_effect[i], GetValue(r_unit, i, p_unit.Enhance_Lv), all);
            for (int i = 0; i < r_unit.join_effect.Length && p_unit.Is_Join != 0; i++)
                Add(r_unit.join_effect[i], JoinValue(r_unit, i, p_unit.Enhance_Lv), all);
        }
    }

    static void Add(OPTION option, BigInteger value, List<p_option> to)
    {
        if (option != OPTION.NONE && Data.r_option_list.Find(o => o.option_id == option) is { } shown)
            to.Add(new p_option(option, value, shown.option_value, shown.option_battle));
    }

    /// <summary>Whether only a link opens this bonus.</summary>
    public static bool IsLocked(r_unit r_unit, int i, p_unit? p_unit) => r_unit.get_effect_exceed[i] == 1 && p_unit is not { Link: not 0 };

    /// <summary>
    /// What owning it gives at a level. From the level of the link on, only attack, hit points and what the link has opened grow.
    /// </summary>
    public static BigInteger GetValue(r_unit r_unit, int i, int level)
    {
        int steps = level - 1;
        if (r_unit.get_effect_exceed[i] == 1) steps = level - CompanionRule.LinkLevel;
        else if (r_unit.get_effect[i] is not (OPTION.ATTACK_UP or OPTION.HP_UP)) steps = Math.Min(steps, CompanionRule.LinkLevel - 1);
        return Value(r_unit.get_effect_value[i], r_unit.get_effect_glowth[i], r_unit.get_effect_glowth_type[i], steps);
    }

    /// <summary>What its company gives at a level.</summary>
    public static BigInteger JoinValue(r_unit r_unit, int i, int level) =>
        Value(r_unit.join_effect_value[i], r_unit.join_effect_glowth[i], r_unit.join_effect_glowth_type[i], level - 1);

    static BigInteger Value(float value, float growth, int growthType, int steps)
    {
        steps = Math.Max(0, steps);
        BigInteger first = Num.OptionValueConversionBigInt_Multiply(value);
        return growthType == 1 ? Num.Grow(first, growth, steps) : first + steps * Num.OptionValueConversionBigInt_Multiply(growth);
    }

    /// <summary>All kinds of bonuses that he can give, each once.</summary>
    public static List<OPTION> Options(r_unit r_unit) => [.. r_unit.get_effect.Concat(r_unit.join_effect).Distinct()];

    /// <summary>A bonus as the companions' screens write it: percents with two decimals, and from 10,000 on in the short form.</summary>
    public static string Text(r_option option, BigInteger value)
    {
        string number = value / Num.division >= 10_000 ? Num.MarkNum(value / Num.division)
            : option.option_value == 1 ? Num.OptionValueConversionFloat(value).ToString("F2", CultureInfo.InvariantCulture)
            : $"{Num.OptionValueConversionInt(value)}";
        return number + Common.OptionUnit(option);
    }
}
