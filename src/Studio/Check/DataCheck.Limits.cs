using System.Globalization;
using Model;

namespace Studio;

/// <summary>What all bonuses together can reach. Some formulas of the game break above a certain sum.</summary>
public sealed partial class DataCheck
{
    /// <summary>Option, largest sum in points (percent, seconds, levels), and what would happen above it.</summary>
    static readonly (int Option, double Most, string Else)[] MostOf =
    [
        (271004, 18800, "walking takes no time"), (271005, 95, "every blow is critical"), (271008, 100, "every blow is a full one"),
        (271010, 100, "every blow is double"), (271015, 20, "late quests multiply"), (271023, 95, "only crystal golems appear"),
        (271032, 100, "every gift is a jackpot"), (271035, 9999, "reads as 0"), (271040, 100, "stones pour"), (271044, 120, "quarries take all day"),
        (271046, 100, "every elixir is tenfold"), (271049, 2, "a boss comes without monsters"), (271050, 100, "every gold is tenfold"),
        (271051, 100, "only golden toads appear"), (271054, 9999, "reads as 0"), (271060, 1000, "levels above the last price"),
        (271070, 75, "exploring takes no time"), (271071, 99, "every trip is lucky"),
    ];

    void Limits()
    {
        var most = Sums();
        Each("r_option", "option_id", "the game has no such bonus", row => row.Int("option_id") == 271069 || Enum.IsDefined((State.OPTION)row.Int("option_id")));
        Has("r_option", "option_id", Enum.GetValues<State.OPTION>().Select(option => (int)option).Where(id => id != 0).Append(271069).ToArray());

        foreach (var (option, limit, otherwise) in MostOf)
            if (most[option] > limit + 1e-9) Reaches(option, most[option], $"above {limit} {otherwise}");
        double parcel = (most[271013] + 1) / 100 * (1 + most[271016] / 100) * (1 + most[271018] / 100) * (1 + most[271020] / 100);
        if (parcel >= 200) Reaches(271013, most[271013], $"with the other gold options a parcel of gold holds {parcel:0} times the income");
        double builders = tables["r_builder_effect"].Max(row => row.Number("effect_1_value"));
        foreach (int option in new[] { 271029, 271030 })
            if (builders + most[option] >= 100) Reaches(option, builders + most[option], "building pays money out");
    }

    void Reaches(int option, double sum, string what) =>
        faults.Add(string.Create(CultureInfo.InvariantCulture, $"r_option, {option}: all bonuses together reach {sum:0.##}; {what}"));

    /// <summary>The largest sum each option can reach: everything owned and at its last level.</summary>
    Dictionary<int, double> Sums()
    {
        var sums = tables["r_option"].Select(row => row.Int("option_id")).Distinct().ToDictionary(id => id, _ => 0.0);
        foreach (int id in MostOf.Select(limit => limit.Option)) sums.TryAdd(id, 0);

        foreach (var row in tables["r_treasure"])
        {
            double value = row.Number("hold_effect_value"), growth = row.Number("hold_effect_glowth"), steps = row.Int("max_level") - 1;
            Add(row.Int("hold_effect"), row.Int("hold_effect_type") == 0 ? value * Math.Pow(growth, steps) : value + steps * growth);
        }
        foreach (var row in tables["r_tavin_skill"]) Add(row.Int("skill_effect"), row.Number("skill_effect_value") * row.Int("skill_effect_max_level"));
        foreach (var row in tables["r_costume"].Where(row => row.Int("gender") == 0))
        {
            Add(271017, row.Int("costume_reward") + 999 * row.Number("costume_reward_glowth"));
            Add(row.Int("frame_effect"), row.Int("frame_effect_value"));
        }
        foreach (var row in tables["r_equip"]) Slots(row, "equip_effect{0}", 3, levels: 150);
        foreach (var row in tables["r_equip_remodeling"]) Slots(row, "equip_remodeling_effect", 1, row.Int("max_level") - 1);
        foreach (var row in tables["r_unit"])
        {
            Slots(row, "get_effect{0}", 4, levels: 149);
            Slots(row, "join_effect{0}", 5, levels: 149);
        }
        foreach (var row in tables["r_ancient_equip_set"]) Slots(row, "set_effect{0}", 3, levels: 100);
        var power = tables["r_ancient_power"][0];
        int levels = tables["r_ancient_power_data"].Count - 1;
        for (int k = 1; k <= 5; k++)
            Add(power.Int("ancient_power_set_effect" + k),
                power.Int($"set_effect{k}_value") + (levels - power.Int($"set_effect{k}_need_level")) * power.Number($"set_effect{k}_glowth"));
        foreach (var row in tables["s_build"]) Add(row.Int("effect_id"), row.Number("cap"));
        foreach (var row in tables["r_guild_treasure"]) Add(row.Int("effect_id"), row.Int("init_value") + (row.Int("max_level") - 1) * row.Number("glowth_value"));
        return sums;

        void Add(int option, double value) => sums[option] = sums.GetValueOrDefault(option) + value;

        void Slots(TableRow row, string column, int count, double levels)
        {
            foreach (string slot in Range(column, count)) Add(row.Int(slot), row.Number(slot + "_value") + levels * row.Number(slot + "_glowth"));
        }
    }
}
