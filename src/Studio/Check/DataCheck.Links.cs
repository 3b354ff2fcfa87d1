/*
 * Verifies references between tables from a small text map instead of one check for each pair.
 * Links reads Roads line by line, collects the ids of the target column, has Numbered spell out
 * the source columns, and reports values that are not among the ids. It then tests the columns in
 * Keys for duplicates, so that an id leads to a single row there. The slots of r_shop are not in
 * the map, because their ids may come from three tables; Goods checks those.
 */
namespace Studio;

/// <summary>Every id that points somewhere arrives.</summary>
public sealed partial class DataCheck
{
    /// <summary>Where ids lead: the target, then the columns that name one. "{5}" stands for the numbers 1 to 5.</summary>
    const string Roads = """
        r_item.item_id r_tavin_enhance item_id
        r_item.item_id r_tavin_evolution item_id
        r_item.item_id r_unit cost_num exceed_num sell_num link_num1 link_num2
        r_item.item_id r_treasure cost_num
        r_item.item_id r_gacha item ticket
        r_item.item_id r_mileage reward
        r_item.item_id r_ancient_equip cost_num_1 cost_num_2
        r_item.item_id r_tavin_skill cost_num
        r_item.item_id r_costume item_id
        r_item.item_id r_dungeon get_reward_{3}
        r_item.item_id r_equip item_id cost{3}_num
        r_item.item_id r_equip_limitbreak cost_num
        r_item.item_id r_equip_remodeling item_id cost_num
        r_item.item_id r_mission item_id
        r_item.item_id r_arena_reward day_reward{2}_id season_reward{2}_id battle_reward{3}
        r_item.item_id r_gift_list item_id
        r_item.item_id r_shop_reward_rate item_id
        r_item.item_id r_build cost complete_cost{2}
        r_item.item_id r_build_change material_change_cost{2} stat_change_cost{2}
        r_item.item_id r_builder buy_cost
        r_item.item_id r_builder_effect enhance_cost
        r_item.item_id r_guild_treasure cost_item_id
        r_item.item_id r_guild_product reward{2}_item_id
        r_item.item_id r_guild_mission reward_item_id
        r_item.item_id r_frog_shop item_id
        r_item.item_id r_frog_shop_rank season_reward_id
        r_item.item_id r_offline_reward reward_id
        r_item.item_id r_expedition get_reward_{3}
        r_item.item_id r_attendance reward_id
        r_item.item_id r_story reward_id
        r_item.item_id r_tutorial_mission reward
        r_item.item_id b_guild_system guild_create_use_item_id attendance_normal_cost_item_id attendance_normal_item_id_{2}
        r_item.item_id b_guild_system attendance_special_cost_item_id attendance_special_item_id_{2} expedition_reflash_item_id
        r_item.item_id s_start item_id
        r_item.item_id s_daily item_id
        r_item.item_id s_chapter item_id
        r_item.item_id s_coupon reward{2}_id
        r_option.option_id r_unit join_effect{5} get_effect{4}
        r_option.option_id r_treasure hold_effect
        r_option.option_id r_ancient_equip_set set_effect{3}
        r_option.option_id r_ancient_power ancient_power_set_effect{5}
        r_option.option_id r_tavin_skill skill_effect
        r_option.option_id r_costume frame_effect
        r_option.option_id r_equip equip_effect{3}
        r_option.option_id r_equip_limitbreak equip_limitbreak_need_effect
        r_option.option_id r_equip_remodeling equip_remodeling_effect
        r_option.option_id r_equip_skill effect_id
        r_option.option_id r_build_effect effect_id
        r_option.option_id r_builder_effect effect_{2}
        r_option.option_id r_guild_treasure effect_id
        r_option.option_id s_build effect_id
        r_continent.continent_id r_stage continent_id
        r_stage.continent_id r_continent continent_id
        r_stage.chapter_id r_dungeon need_chapter_id
        r_stage.chapter_id r_story need_stage_id
        r_unit.unit_id r_voice unit_id
        r_unit.unit_id s_growth attacker defender
        r_gacha.gacha_origin_id r_mileage gacha_origin_id
        r_ancient_equip_set.ancient_equip_set_id r_ancient_equip ancient_equip_set_id
        r_equip.equip_id r_equip_limitbreak equip_id
        r_equip.equip_id r_equip_remodeling equip_id
        r_shop.shop_id r_shop_price_up goods_id
        r_shop.shop_id r_shop_reward_rate shop_id
        r_shop.shop_id s_buff shop_id
        r_guild_effect.effect_id r_guild_treasure effect_id
        r_build_effect.effect_id s_build effect_id
        r_mission.mission_id s_frog_mission mission_id
        """;

    /// <summary>Columns in which 0 means none.</summary>
    static readonly HashSet<string> MayBeNone = ["join_effect", "get_effect", "need_stage_id", "attacker", "defender"];

    /// <summary>
    /// To add a reference, add a line to Roads; the code stays the same. A column may stand under
    /// several targets and must then arrive at each, as effect_id of r_guild_treasure does in
    /// r_option and r_guild_effect. Continents and stages are checked in both directions, so a
    /// continent without stages is a fault too.
    /// </summary>
    void Links()
    {
        // The literal takes its line ends from the source text, so a carriage return may be left
        // over; Trim below removes it along with any spaces.
        foreach (string road in Roads.Split('\n'))
        {
            // The first word is the target as table.column, the second the table that holds the
            // references, and the rest its columns. Words must be parted by exactly one space, as
            // a second one would produce an empty column name.
            string[] words = road.Trim().Split(' '), target = words[0].Split('.');
            // Built once for each road, so that each row costs only a set lookup.
            var there = tables[target[0]].Select(row => row.Int(target[1])).ToHashSet();
            // 0 passes only if the column name without its closing digits is in MayBeNone:
            // join_effect3 becomes join_effect and may be 0, while equip_effect3 may not. Only the
            // digits 1 to 5 are cut off, so a longer series of optional columns needs more digits
            // there.
            foreach (string column in words[2..].SelectMany(Numbered))
                Each(words[1], column, $"not in {target[0]}", row =>
                    there.Contains(row.Int(column)) || (row.Int(column) == 0 && MayBeNone.Contains(column.TrimEnd('1', '2', '3', '4', '5'))));
        }
        // Each pair is tested alone, so in r_guild_treasure neither treasure_id nor effect_id may
        // repeat.
        foreach (var (table, column) in Keys) Unique(table, column);
    }

    /// <summary>
    /// Turns the short form used in Roads into full column names. A name without a brace comes back
    /// as it is.
    /// </summary>
    static IEnumerable<string> Numbered(string column)
    {
        // Finds the first brace only, so a name can hold one placeholder, and its count must be a
        // single digit.
        int at = column.IndexOf('{');
        // For day_reward{2}_id the brace is at 10: the text before it, "{0}" and the text from 13
        // on make day_reward{0}_id, and '2' - '0' gives the count 2, so the result is
        // day_reward1_id and day_reward2_id.
        return at < 0 ? [column] : Range(column[..at] + "{0}" + column[(at + 3)..], column[at + 1] - '0');
    }

    /// <summary>Columns that name a row.</summary>
    static readonly (string Table, string Column)[] Keys =
    [
        ("r_item", "item_id"), ("r_option", "option_id"), ("r_continent", "continent_id"), ("r_stage", "chapter_id"), ("r_quest", "quest_id"),
        ("r_unit", "unit_id"), ("r_treasure", "treasure_id"), ("r_gacha", "gacha_id"), ("r_mileage", "mileage_id"),
        ("r_ancient_equip", "ancient_equip_id"), ("r_ancient_equip_set", "ancient_equip_set_id"), ("r_tavin_skill", "skill_id"),
        ("r_costume", "costume_id"), ("r_dungeon", "dungeon_id"), ("r_equip", "equip_id"), ("r_equip_remodeling", "equip_remodeling_id"),
        ("r_mission", "mission_rid"), ("r_gift_list", "gift_id"), ("r_shop", "shop_id"), ("r_shop_price_up", "goods_id"), ("r_builder", "builder_id"),
        ("r_build_effect", "effect_id"), ("r_guild_treasure", "treasure_id"), ("r_guild_treasure", "effect_id"), ("r_guild_effect", "effect_id"),
        ("r_guild_mission", "mission_id"), ("r_guild_product", "product_id"), ("r_offline_reward", "reward_id"), ("r_story", "story_id"),
        ("r_voice", "voice_id"), ("r_help", "help_id"), ("s_buff", "shop_id"), ("s_coupon", "coupon"), ("s_mail", "kind"), ("s_frog_mission", "mission_id"),
    ];
}
