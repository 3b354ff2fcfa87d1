using System.Globalization;
using System.Numerics;

namespace Studio;

/// <summary>
/// The long regular tables, one method each: it takes the rows that people wrote in the table's sheet (none, if it has
/// no sheet) and gives the finished ones.
/// </summary>
static partial class Series
{
    public static readonly Dictionary<string, Func<List<TableRow>, IEnumerable<TableRow>>> All = new()
    {
        ["r_account_level"] = AccountLevels,
        ["r_ancient_power_data"] = AncientPowerLevels,
        ["r_arena_stat_rate"] = ArenaStats,
        ["r_build"] = Buildings,
        ["r_builder_effect"] = BuilderLevels,
        ["r_costume"] = Costumes,
        ["r_dungeon"] = Dungeons,
        ["r_equip_skill"] = EquipmentSteps,
        ["r_expedition"] = Expedition,
        ["r_gacha"] = Summons,
        ["r_guild_level"] = GuildLevels,
        ["r_hot_time"] = HotTimes,
        ["r_mission"] = Missions,
        ["r_quest"] = Quests,
        ["r_shop"] = Shop,
        ["r_stage"] = Stages,
        ["r_tutorial_mission"] = Goals,
        ["r_unit"] = Companions,
        ["r_voice"] = Voices,
    };

    /// <summary>The whole number with the first <paramref name="digits"/> digits of <paramref name="x"/>, so that prices look like prices.</summary>
    static BigInteger Plain(double x, int digits = 3)
    {
        string text = x.ToString("E" + (digits - 1), CultureInfo.InvariantCulture);
        int power = int.Parse(text[(text.IndexOf('E') + 1)..], CultureInfo.InvariantCulture);
        var mantissa = BigInteger.Parse(text[..text.IndexOf('E')].Replace(".", ""), CultureInfo.InvariantCulture);
        power -= digits - 1;
        return power < 0 ? mantissa / BigInteger.Pow(10, -power) : mantissa * BigInteger.Pow(10, power);
    }

    /// <summary>A big number as a mantissa below 1,000 and a power of 1,000.</summary>
    static (double Mantissa, int Mark) Marked(BigInteger x)
    {
        int mark = ($"{x}".Length - 1) / 3;
        return (Math.Round((double)x / Math.Pow(1000, mark), 3), mark);
    }
}
