/*
 * Finds levels that leave a bonus unchanged at the precision the game reads. Growth walks the
 * tables that hold levelled bonuses and describes each as a function from level to value. Steps
 * builds that function for the common layout of value and growth columns, and Grows compares
 * neighbouring levels and reports one fault for each bonus with idle levels.
 */
using System.Numerics;
using Model;

namespace Studio;

/// <summary>Every level that somebody pays for adds something to its bonus.</summary>
public sealed partial class DataCheck
{
    /// <summary>The game reads bonuses with three decimals.</summary>
    const int Felt = Num.division / 1000;

    void Growth()
    {
        // Zip pairs by position, so the loaded list and the table must keep the same order. Slots
        // count from 0 in the piece but from 1 in the column names, and slots without growth are
        // skipped.
        foreach ((r_equip piece, TableRow row) in world.r_equip_list.Zip(tables["r_equip"]))
            for (int slot = 0; slot < piece.equip_effect.Length; slot++)
                if (piece.equip_effect_glowth[slot] != 0)
                    Grows("r_equip", row, $"equip_effect{slot + 1}_glowth", row.Int($"equip_effect{slot + 1}_max_level"), level => EquipRule.Bonus(world.r_equip_skill_list, piece, slot, level));
        // Type 0 marks a factor here, while in r_unit below it is type 1.
        foreach (var row in tables["r_treasure"]) Steps("r_treasure", row, "hold_effect", row.Int("max_level"), isFactor: row.Int("hold_effect_type") == 0);
        foreach (var row in tables["r_unit"])
            foreach (string slot in Range("get_effect{0}", 4).Concat(Range("join_effect{0}", 5)).Where(slot => row.Int(slot) != 0))
                Steps("r_unit", row, slot, CompanionRule.HighestLevel, isFactor: row.Int(slot + "_glowth_type") == 1);
        foreach (var row in tables["r_ancient_equip_set"])
            foreach (string slot in Range("set_effect{0}", 3)) Steps("r_ancient_equip_set", row, slot, row.Int(slot + "_max_level"));
        foreach (string slot in Range("set_effect{0}", 5)) Steps("r_ancient_power", tables["r_ancient_power"][0], slot, tables["r_ancient_power_data"].Count);
        foreach (var row in tables["r_equip_remodeling"]) Steps("r_equip_remodeling", row, "equip_remodeling_effect", row.Int("max_level"));
        // The first value stands in costume_reward itself, without the "_value" ending that Steps
        // would add.
        foreach (var row in tables["r_costume"]) Steps("r_costume", row, "costume_reward", r_costume.HighestLevel, value: "costume_reward");
        foreach (var row in tables["r_tavin_skill"])
            Grows("r_tavin_skill", row, "skill_effect_value", row.Int("skill_effect_max_level"), level => level * Num.OptionValueConversionBigInt_Multiply(Float(row, "skill_effect_value")));
        Each("r_guild_treasure", "glowth_value", "a level adds nothing", row => row.Int("glowth_value") > 0);
        Each("r_quest", "quest_reward_glowth", "a level is hardly felt", row => row.Number("quest_reward_glowth") >= 1.05);
    }

    static float Float(TableRow row, string column) => (float)row.Number(column);

    /// <summary>A bonus that starts at its value and grows by its "_glowth", or that many times, with each level.</summary>
    void Steps(string table, TableRow row, string bonus, int levels, bool isFactor = false, string? value = null)
    {
        // This is the bonus at level 1, so level n has n - 1 growth steps: value 5 with growth 0.5
        // gives 6 at level 3 when added.
        BigInteger first = Num.OptionValueConversionBigInt_Multiply(Float(row, value ?? bonus + "_value"));
        float growth = Float(row, bonus + "_glowth");
        if (isFactor) Grows(table, row, bonus + "_glowth", levels, level => Num.Grow(first, growth, level - 1));
        else Grows(table, row, bonus + "_glowth", levels, level => first + (level - 1) * Num.OptionValueConversionBigInt_Multiply(growth));
    }

    void Grows(string table, TableRow row, string column, int levels, Func<int, BigInteger> bonus)
    {
        // Compares levels 2 to the last with the one before, after dropping what lies below the
        // third decimal: 1.2341 and 1.2349 are equal, so that level is idle. A bonus that shrinks
        // counts too. One level gives nothing to compare; 0 would make Enumerable.Range throw.
        int[] idle = [.. Enumerable.Range(2, levels - 1).Where(level => bonus(level) / Felt <= bonus(level - 1) / Felt)];
        if (idle.Length > 0) Fault(table, row, column, $"{idle.Length} levels add nothing, the first is {idle[0]}");
    }
}
