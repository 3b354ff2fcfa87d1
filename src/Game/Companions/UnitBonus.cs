using System.Globalization;
using System.Numerics;

namespace Game;

/// <summary>What a companion gives, as the companions' screens write it. <see cref="BonusRule"/> works it out.</summary>
public static class UnitBonus
{
    /// <summary>All kinds of bonuses that he can give, each once.</summary>
    public static List<OPTION> Options(r_unit r_unit) => [.. r_unit.get_effect.Concat(r_unit.join_effect).Distinct()];

    /// <summary>Percents with two decimals, and from 10,000 on in the short form.</summary>
    public static string Text(r_option option, BigInteger value)
    {
        string number = value / Num.division >= 10_000 ? Num.MarkNum(value / Num.division)
            : option.option_value == 1 ? Num.OptionValueConversionFloat(value).ToString("F2", CultureInfo.InvariantCulture)
            : $"{Num.OptionValueConversionInt(value)}";
        return number + Common.OptionUnit(option);
    }
}
