using System.Globalization;
using System.Numerics;

namespace Game;

// Sums of stat bonuses as fixed-point numbers, and how screens sort and write them.
public static partial class Common
{
    /// <summary>From here on bonuses are written in the short form, without decimals.</summary>
    internal const int ShortForm = 10_000;

    /// <summary>The player's sum of an option with the guild treasure's bonus.</summary>
    public static BigInteger OptionValueSum(OPTION option) => OptionValueSumForGuildTreasuer(option, OptionValueSum(option, Data.p_option_list));

    /// <summary>The sum of these bonuses. Those that the server tells of others have their guild treasure's in them already.</summary>
    public static BigInteger OptionValueSum(OPTION option, List<p_option> options)
    {
        BigInteger sum = 0;
        foreach (p_option bonus in options)
            if (bonus.option_id == option) sum += bonus.valueList;
        return sum;
    }

    /// <summary>The value with the guild treasure's bonus on that option.</summary>
    public static BigInteger OptionValueSumForGuildTreasuer(OPTION option, BigInteger value)
    {
        if (Data.Guild == null) return value;
        int id = 0;
        foreach (r_guild_treasure treasure in Data.r_guild_treasure_list)
            if ((int)treasure.effect_id == (int)option) id = treasure.treasure_id;
        if (id == 0) return value;
        foreach (p_guild_treasure treasure in Data.p_guild_treasure_list)
            if (treasure.treasure_id == id) value += (BigInteger)treasure.treasure_value * Num.division;
        return value;
    }

    /// <summary>A bonus as screens write it, with its unit: exact, and from 10,000 on in the short form.</summary>
    public static string OptionText(r_option option, BigInteger value) => (value >= (BigInteger)ShortForm * Num.division
        ? Num.MarkNum(value / Num.division)
        : Num.OptionValueConversionFloat(value).ToString("0.###", CultureInfo.InvariantCulture)) + OptionUnit(option);

    public static string OptionUnit(r_option option) =>
        option.option_value == 1 ? "%" : isOptionTimeMark(option.option_id) ? Message.GetMessage("SECOND") : "";

    /// <summary>Whether the value is written with decimals.</summary>
    public static bool isOptionFloatMark(OPTION option) => option is not (OPTION.ATTACK_SPEED_UP or OPTION.MOVE_SPEED_UP or OPTION.TAVIN_LEVEL_UP
        or OPTION.QUEST_TIME_DOWN or OPTION.AIRGIA_LIMIT_UP or OPTION.MONSTER_APPEAR_REDUCE or OPTION.TAVIN_MAX_LEVEL_UP
        or OPTION.ANIMARISE_ATTACK_SPEED_UP or OPTION.ANIMARISE_MOVE_SPEED_UP);

    /// <summary>Whether the value is a time.</summary>
    public static bool isOptionTimeMark(OPTION option) =>
        option is OPTION.QUEST_TIME_DOWN or OPTION.MEMORYSTONE_STORAGE_UP or OPTION.GOLEM_DUNGEON_TIME_UP;

    /// <summary>Whether it changes the hero in a fight.</summary>
    public static bool isOptionBattleStat(OPTION option) => option is >= OPTION.ATTACK_UP and <= OPTION.CRITICAL_DAMAGE_UP
        or >= OPTION.BLOW_UP and <= OPTION.TAVIN_LEVEL_UP or OPTION.FINAL_ATTACK_UP or OPTION.FINAL_CRITICAL_DAMAGE_UP or OPTION.ADD_ATTACK_UP;

    public static bool isOptionGetGold(OPTION option) => option is OPTION.MONSTER_KILL_GOLD_UP or OPTION.BOSS_KILL_GOLD_UP
        or OPTION.GOLDGIA_KILL_GOLD_UP or OPTION.BOSS_20_GET_UP or OPTION.GET_GOLD_10_MULTIPLY;

    public static bool isOptionGetElixir(OPTION option) => option is OPTION.ELIXIR_GET_UP or OPTION.BOSS_KILL_ELIXIR_UP
        or OPTION.GOLDGIA_KILL_ELIXIR_UP or OPTION.BOSS_20_GET_UP or OPTION.GET_ELIXIR_10_MULTIPLY;

    /// <summary>Whether it lowers the monsters' health.</summary>
    public static bool isOptionHp(OPTION option) => option is OPTION.BOSS_HP_REDUCE or OPTION.MONSTER_HP_REDUCE;
}
