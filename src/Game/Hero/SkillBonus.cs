using System.Globalization;
using System.Numerics;

namespace Game;

/// <summary>What a skill gives the hero, as its screens write it.</summary>
static class SkillBonus
{
    public static r_option OptionOf(r_tavin_skill skill) => Data.r_option_list.Single(o => o.option_id == skill.skill_effect);

    /// <summary>What the player has of a learned skill.</summary>
    public static string Held(r_option option, BigInteger value) =>
        value >= Num.division ? Common.OptionText(option, value) : Plain(option, Num.OptionValueConversionFloat(value)) + Common.OptionUnit(option);

    /// <summary>What a skill gives at its first level.</summary>
    public static string First(r_option option, r_tavin_skill skill) => Plain(option, skill.Skill_Effect_Value) + Common.OptionUnit(option);

    static string Plain(r_option option, float value) =>
        value.ToString(Common.isOptionFloatMark(option.option_id) ? "F2" : "G", CultureInfo.InvariantCulture);
}
