/*
 * Turns the current player into a line of tab-separated text and writes such lines to a file. The
 * header of the growth table decides which columns there are and in what order, so a row always
 * fits the header written above it. Values come from the static player data at the moment of the
 * call.
 */
using System.Globalization;
using Studio;

namespace Tests;

/// <summary>Players as rows of <c>s_growth</c>: neighbours are as strong as they were at the same place.</summary>
static class Grown
{
    /// <summary>
    /// Read once from the table's first line. A column that Row doesn't name must be "option_" and
    /// a number, such as option_12, or parsing it throws.
    /// </summary>
    static readonly string Head = File.ReadLines(Project.Content("tables/s_growth.tsv")).First();

    /// <summary>This thread's player as he is now.</summary>
    /// <param name="stage">Where he stands, counted over the whole road.</param>
    /// <param name="days">Since he began.</param>
    public static string Row(int stage, double days) => string.Join('\t', Head.Split('\t').Select(column => column switch
    {
        "stage" => $"{stage}",
        "player_level" => $"{Data.p_account.player_level}",
        "tavin_level" => $"{Data.p_tavin.tavin_level}",
        "tavin_enhance" => $"{Data.p_tavin.tavin_enhance}",
        "anima_rise" => $"{Data.p_tavin_skill_list.GetValueOrDefault(Ids.AnimaRise)?.skill_level ?? 0}",
        "attacker" => $"{Companion(1)?.unit_id ?? 0}",
        "attacker_level" => $"{Companion(1)?.enhance_lv ?? 0}",
        "defender" => $"{Companion(2)?.unit_id ?? 0}",
        "defender_level" => $"{Companion(2)?.enhance_lv ?? 0}",
        "play_time" => $"{Data.p_info.play_time}",
        "kills" => $"{Data.p_info.monster_kill}",
        "attack_up_unlimit" => $"{Data.p_buff.attack_up_unlimit}",
        "speed_up_unlimit" => $"{Data.p_buff.speed_up_unlimit}",
        "get_gold_unlimit" => $"{Data.p_buff.get_gold_unlimit}",
        "_day" => $"{days:0.00}",
        _ => $"{(double)Common.OptionValueSum((State.OPTION)int.Parse(column["option_".Length..], CultureInfo.InvariantCulture)) / Num.division:0.##}",
    }));

    /// <summary>
    /// Puts the header before the rows and replaces a file of the same name.
    /// </summary>
    public static void Write(string player, IEnumerable<string> rows) => File.WriteAllLines(Project.Build($"growth-{player}.tsv"), rows.Prepend(Head));

    /// <summary>
    /// The first party member of this class, or null, which Row writes as 0. A party member without
    /// an entry in r_unit_list would throw here.
    /// </summary>
    static p_unit? Companion(int unit_class) => Data.p_unit_list.Values.FirstOrDefault(unit =>
        unit.is_join == p_unit.InParty && Data.r_unit_list.Find(r => r.unit_id == unit.unit_id)!.unit_class == unit_class);
}
