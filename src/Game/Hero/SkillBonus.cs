using System.Globalization;
using System.Numerics;

namespace Game;

/// <summary>What a skill gives the hero, and how such values are written.</summary>
static class SkillBonus
{
    /// <summary>Works out what the learned skills give.</summary>
    public static void Refill()
    {
        Data.p_tavin_skill_option_list.Clear();
        foreach (r_tavin_skill skill in Data.r_tavin_skill_list)
        {
            if (!Data.p_tavin_skill_list.TryGetValue(skill.skill_id, out p_tavin_skill? learned)) continue;
            r_option option = OptionOf(skill);
            Data.p_tavin_skill_option_list.Add(new(option.option_id, Of(skill, learned.Skill_Level), option.option_value, option.option_battle));
        }
    }

    public static r_option OptionOf(r_tavin_skill skill) => Data.r_option_list.Single(o => o.option_id == skill.skill_effect);

    /// <summary>What so many levels give, as a fixed-point number.</summary>
    public static BigInteger Of(r_tavin_skill skill, int levels) => Num.OptionValueConversionBigInt_Multiply(skill.Skill_Effect_Value) * levels;

    /// <summary>What the player has of a learned skill.</summary>
    public static string Held(r_option option, BigInteger value) =>
        (value >= Num.division ? Num.MarkNum(value / Num.division) : Plain(option, Num.OptionValueConversionFloat(value))) + Common.OptionUnit(option);

    /// <summary>What a skill gives at its first level.</summary>
    public static string First(r_option option, r_tavin_skill skill) => Plain(option, skill.Skill_Effect_Value) + Common.OptionUnit(option);

    static string Plain(r_option option, float value) =>
        value.ToString(Common.isOptionFloatMark(option.option_id) ? "F2" : "G", CultureInfo.InvariantCulture);
}
