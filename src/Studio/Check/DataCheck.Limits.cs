/*
 * Adds up what a player could gain for each option with everything owned at its last level, and
 * reports sums beyond which a formula stops making sense. Limits first gets the totals from Sums,
 * then holds them against MostOf and against two limits that combine several values. Sums reads
 * the bonus tables one after another and adds into one dictionary through its local functions Add
 * and Slots. A new source of bonuses must be added there, or the limits will not see it.
 */
using System.Globalization;
using Model;
using static Model.State;

namespace Studio;

/// <summary>What all bonuses together can reach. Some formulas of the game break above a certain sum.</summary>
public sealed partial class DataCheck
{
    /// <summary>Option, largest sum in points (percent, seconds, levels), and what would happen above it.</summary>
    static readonly (OPTION Option, double Most, string Else)[] MostOf =
    [
        (OPTION.MOVE_SPEED_UP, 18800, "walking takes no time"), (OPTION.CRITICAL_UP, 95, "every blow is critical"),
        (OPTION.BLOW_UP, 100, "every blow is a full one"), (OPTION.BLOW_DAMAGE_DOUBLE, 100, "every blow is double"),
        (OPTION.QUEST_TIME_DOWN, 20, "late quests multiply"), (OPTION.CRISTALGOLEM_APPEAR_UP, 95, "only crystal golems appear"),
        (OPTION.AIRGIA_JACKPOT, 100, "every gift is a jackpot"), (OPTION.ANIMA_RISE_DURATION_UP, 9999, "reads as 0"),
        (OPTION.MEMORYSTONE_GET_UP_PS, 100, "stones pour"), (OPTION.GOLEM_DUNGEON_TIME_UP, 120, "quarries take all day"),
        (OPTION.GET_ELIXIR_10_MULTIPLY, 100, "every elixir is tenfold"), (OPTION.MONSTER_APPEAR_REDUCE, 2, "a boss comes without monsters"),
        (OPTION.GET_GOLD_10_MULTIPLY, 100, "every gold is tenfold"), (OPTION.GOLDGIA_APPEAR_UP, 100, "only golden toads appear"),
        (OPTION.EXPEDITION_MONSTER_HP_REDUCE, 9999, "reads as 0"), (OPTION.TAVIN_MAX_LEVEL_UP, 1000, "levels above the last price"),
        (OPTION.EXPLORE_TIME_DOWN, 75, "exploring takes no time"), (OPTION.EXPLORE_TIME_ADDREWARD_APPEAR, 99, "every trip is lucky"),
    ];

    void Limits()
    {
        var most = Sums();
        // 271069 is allowed although it may not be in the enum. The next check goes the other way:
        // each enum value but 0 needs its row.
        Each("r_option", "option_id", "the game has no such bonus", row => row.Int("option_id") == 271069 || Enum.IsDefined((OPTION)row.Int("option_id")));
        Has("r_option", "option_id", Enum.GetValues<OPTION>().Select(option => (int)option).Where(id => id != 0).Append(271069).ToArray());

        // The small margin lets a sum pass that misses its limit only by floating-point rounding.
        foreach (var (option, limit, otherwise) in MostOf)
            if (most[option] > limit + 1e-9) Reaches(option, most[option], $"above {limit} {otherwise}");
        // The gold options multiply each other, so none can be judged alone: a quest reward of 999
        // gives 10, and 100 percent on each of the other three makes it 80.
        double parcel = (most[OPTION.QUEST_REWARD_UP] + 1) / 100 * (1 + most[OPTION.MONSTER_KILL_GOLD_UP] / 100) * (1 + most[OPTION.BOSS_KILL_GOLD_UP] / 100)
            * (1 + most[OPTION.GOLDGIA_KILL_GOLD_UP] / 100);
        if (parcel >= 200) Reaches(OPTION.QUEST_REWARD_UP, most[OPTION.QUEST_REWARD_UP], $"with the other gold options a parcel of gold holds {parcel:0} times the income");
        // Builder levels replace one another, so only the best one counts. One maximum serves time
        // and material because Places demands equal values for both.
        double builders = tables["r_builder_effect"].Max(row => row.Number("effect_1_value"));
        foreach (OPTION option in new[] { OPTION.SHELTER_BUILDING_TIME_DOWN, OPTION.SHELTER_BUILDING_MATERIAL_COST_DOWN })
            if (builders + most[option] >= 100) Reaches(option, builders + most[option], "building pays money out");
    }

    /// <summary>
    /// The invariant culture writes the sum with a decimal point on any machine.
    /// </summary>
    void Reaches(OPTION option, double sum, string what) =>
        faults.Add(string.Create(CultureInfo.InvariantCulture, $"r_option, {(int)option}: all bonuses together reach {sum:0.##}; {what}"));

    /// <summary>The largest sum each option can reach: everything owned and at its last level.</summary>
    Dictionary<OPTION, double> Sums()
    {
        // Distinct comes first because ToDictionary throws on a repeated key; Links reports the
        // duplicate.
        var sums = tables["r_option"].Select(row => (OPTION)row.Int("option_id")).Distinct().ToDictionary(id => id, _ => 0.0);
        // Options in MostOf get an entry even without a row in r_option, so that Limits can index
        // them.
        foreach (OPTION id in MostOf.Select(limit => limit.Option)) sums.TryAdd(id, 0);

        foreach (var row in tables["r_treasure"])
        {
            // Level 1 gives the plain value, so growth applies max_level - 1 times: value 10 with
            // growth 2 at level 4 gives 80 as a factor and 16 when added.
            double value = row.Number("hold_effect_value"), growth = row.Number("hold_effect_glowth"), steps = row.Int("max_level") - 1;
            Add((OPTION)row.Int("hold_effect"), row.Int("hold_effect_type") == 0 ? value * Math.Pow(growth, steps) : value + steps * growth);
        }
        foreach (var row in tables["r_tavin_skill"]) Add((OPTION)row.Int("skill_effect"), row.Number("skill_effect_value") * row.Int("skill_effect_max_level"));
        // Collections demands two rows for each costume, one for each gender, so counting both
        // would double the bonus.
        foreach (var row in tables["r_costume"].Where(row => row.Int("gender") == 0))
        {
            Add(OPTION.ELIXIR_GET_UP, row.Int("costume_reward") + (r_costume.HighestLevel - 1) * row.Number("costume_reward_glowth"));
            Add((OPTION)row.Int("frame_effect"), row.Int("frame_effect_value"));
        }
        // Counts 150 growth steps for each slot, whatever its max_level column says.
        foreach (var row in tables["r_equip"]) Slots(row, "equip_effect{0}", 3, levels: 150);
        // The name has no number to fill in, so a count of 1 yields the column itself.
        foreach (var row in tables["r_equip_remodeling"]) Slots(row, "equip_remodeling_effect", 1, row.Int("max_level") - 1);
        foreach (var row in tables["r_unit"])
        {
            Slots(row, "get_effect{0}", 4, levels: CompanionRule.HighestLevel - 1);
            Slots(row, "join_effect{0}", 5, levels: CompanionRule.HighestLevel - 1);
        }
        foreach (var row in tables["r_ancient_equip_set"]) Slots(row, "set_effect{0}", 3, levels: 100);
        var power = tables["r_ancient_power"][0];
        // Levels count from 0, so the highest is one less than the number of rows.
        int levels = tables["r_ancient_power_data"].Count - 1;
        // Growth starts only past the needed level: with 100 levels, need 20, value 5 and growth
        // 0.5, the sum is 5 + 80 * 0.5 = 45.
        for (int k = 1; k <= 5; k++)
            Add((OPTION)power.Int("ancient_power_set_effect" + k),
                power.Int($"set_effect{k}_value") + (levels - power.Int($"set_effect{k}_need_level")) * power.Number($"set_effect{k}_glowth"));
        foreach (var row in tables["s_build"]) Add((OPTION)row.Int("effect_id"), row.Number("cap"));
        foreach (var row in tables["r_guild_treasure"]) Add((OPTION)row.Int("effect_id"), row.Int("init_value") + (row.Int("max_level") - 1) * row.Number("glowth_value"));
        return sums;

        // Creates a missing entry instead of throwing, so an unknown id does not stop the count;
        // Links reports it.
        void Add(OPTION option, double value) => sums[option] = sums.GetValueOrDefault(option) + value;

        // Inside Sums this hides the Slots method used by Collections. Here levels means growth
        // steps after the first value. An empty slot lands under option 0, which no limit reads.
        void Slots(TableRow row, string column, int count, double levels)
        {
            foreach (string slot in Range(column, count)) Add((OPTION)row.Int(slot), row.Number(slot + "_value") + levels * row.Number(slot + "_glowth"));
        }
    }
}
