/*
 * Holds the rule tables as typed records, filled wholly by field initializers over one document
 * row, so constructing the object is the parse. Read wraps that construction and turns a duplicate
 * key into an InvalidDataException. Loading from a row first lets Read build a complete second
 * object, and only then passes it to Record.Refill to fill this instance, so a failed parse never
 * reaches the fields in use. Most tables stay lists as Table returns them, a few are sorted, two
 * are keyed, and a rule with a single record is held as that record alone.
 */
namespace Model;

/// <summary>
/// Everything about the world that is the same for all players. The fields are read in the order in which they stand, each from the
/// table that is named after its record.
/// </summary>
public class ReferenceData(Row document)
{
    /// <summary>
    /// Runs the same initializers over Row.Blank, so whatever a field's initializer does must also
    /// work on that row, or this constructor throws.
    /// </summary>
    public ReferenceData() : this(Row.Blank) { }

    public List<r_account_level> r_account_level_list = document.Table(row => new r_account_level(row));
    public r_tavin_level r_tavin_level = document.Last(row => new r_tavin_level(row));
    public List<r_tavin_growth_rate> r_tavin_growth_rate_list = document.Table(row => new r_tavin_growth_rate(row));
    public List<r_stage> r_stage_list = document.Table(row => new r_stage(row));
    public List<r_item> r_item_list = document.Table(row => new r_item(row));
    public List<r_continent> r_continent_list = document.Table(row => new r_continent(row));
    /// <summary>
    /// ToDictionary throws an ArgumentException when a keyword occurs twice, so one repeated text
    /// stops the whole load; Read reports it under this table's name.
    /// </summary>
    public Dictionary<string, r_translation> r_translation_dic = document.Table(row => new r_translation(row)).ToDictionary(row => row.keyword);
    /// <summary>
    /// For the goods an evolution costs beside its own item, this record is asked at 11 * evolution
    /// + 10: evolution 0 uses position 10, evolution 1 uses 21.
    /// </summary>
    public r_tavin_enhance r_tavin_enhance = document.Last(row => new r_tavin_enhance(row));
    public r_tavin_evolution r_tavin_evolution = document.Last(row => new r_tavin_evolution(row));
    /// <summary>
    /// Rises by quest_id whatever order the document has; OrderBy is stable, so rows with equal ids
    /// keep their table order.
    /// </summary>
    public List<r_quest> r_quest_list = [.. document.Table(row => new r_quest(row)).OrderBy(row => row.quest_id)];
    /// <summary>
    /// A linked companion's extra cost counts its growth from level 100: the step from 100 grows 0
    /// times, that from 101 once.
    /// </summary>
    public List<r_unit> r_unit_list = [.. document.Table(row => new r_unit(row)).OrderBy(row => row.unit_id)];
    public List<r_option> r_option_list = document.Table(row => new r_option(row));
    public List<r_treasure> r_treasure_list = document.Table(row => new r_treasure(row));
    public List<r_gacha> r_gacha_list = document.Table(row => new r_gacha(row));
    public List<r_mileage> r_mileage_list = document.Table(row => new r_mileage(row));
    public List<r_ancient_equip> r_ancient_equip_list = document.Table(row => new r_ancient_equip(row));
    public List<r_ancient_equip_set> r_ancient_equip_set_list = [.. document.Table(row => new r_ancient_equip_set(row)).OrderBy(row => row.ancient_equip_set_id)];
    public List<r_ancient_power> r_ancient_power_list = document.Table(row => new r_ancient_power(row));
    public List<r_ancient_power_data> r_ancient_power_data_list = document.Table(row => new r_ancient_power_data(row));
    /// <summary>
    /// Skill costs grow by the level itself, because learning is the step from 0; relics and
    /// companions start at level 1 and grow by level - 1.
    /// </summary>
    public List<r_tavin_skill> r_tavin_skill_list = document.Table(row => new r_tavin_skill(row));
    public List<r_costume> r_costume_list = document.Table(row => new r_costume(row));
    public List<r_dungeon> r_dungeon_list = document.Table(row => new r_dungeon(row));
    public List<r_equip> r_equip_list = document.Table(row => new r_equip(row));
    public List<r_equip_limitbreak> r_equip_limitbreak_list = document.Table(row => new r_equip_limitbreak(row));
    public List<r_equip_remodeling> r_equip_remodeling_list = document.Table(row => new r_equip_remodeling(row));
    public List<r_mission> r_mission_list = document.Table(row => new r_mission(row));
    public List<r_arena_reward> r_arena_reward_list = document.Table(row => new r_arena_reward(row));
    public r_gift_appear r_gift_appear = document.Last(row => new r_gift_appear(row));
    /// <summary>
    /// Named exactly like its record type; the new expression still finds the record, since a type
    /// is expected there.
    /// </summary>
    public List<r_gift_list> r_gift_list = document.Table(row => new r_gift_list(row));
    /// <summary>
    /// tmp_shop_id_list filters this list anew on each access, so it follows a reload; an offer 12
    /// with price_type 0 becomes "g_12".
    /// </summary>
    public List<r_shop> r_shop_list = document.Table(row => new r_shop(row));
    /// <summary>
    /// With goods_price_type 0, price 100, rate 50 and limit_level 4, ten purchases count as three:
    /// 100 + 50 * 3 = 250. With any other type and rate 2 it is 100 * 2^3 = 800.
    /// </summary>
    public List<r_shop_price_up> r_shop_price_up_list = document.Table(row => new r_shop_price_up(row));
    public List<r_build> r_build_list = document.Table(row => new r_build(row));
    public r_build_change r_build_change = document.Last(row => new r_build_change(row));
    public List<r_builder> r_builder_list = document.Table(row => new r_builder(row));
    public List<r_builder_effect> r_builder_effect_list = document.Table(row => new r_builder_effect(row));
    /// <summary>
    /// Sorted by build_count and not by an id, so neighbours in the list are neighbouring
    /// thresholds.
    /// </summary>
    public List<r_hideout_step> r_hideout_step_list = [.. document.Table(row => new r_hideout_step(row)).OrderBy(row => row.build_count)];
    public List<r_guild_level> r_guild_level_list = document.Table(row => new r_guild_level(row));
    public List<r_guild_treasure> r_guild_treasure_list = document.Table(row => new r_guild_treasure(row));
    public List<r_guild_product> r_guild_product_list = document.Table(row => new r_guild_product(row));
    public List<r_guild_mission> r_guild_mission_list = document.Table(row => new r_guild_mission(row));
    public List<r_guild_effect> r_guild_effect_list = document.Table(row => new r_guild_effect(row));
    public List<r_frog_shop> r_frog_shop_list = document.Table(row => new r_frog_shop(row));
    public List<r_frog_shop_rank> r_frog_shop_rank_list = document.Table(row => new r_frog_shop_rank(row));
    public List<r_build_effect> r_build_effect_list = document.Table(row => new r_build_effect(row));
    public List<r_offline_reward> r_offline_reward_list = document.Table(row => new r_offline_reward(row));
    public List<r_expedition> r_expedition_list = document.Table(row => new r_expedition(row));
    public List<r_attendance> r_attendance_list = document.Table(row => new r_attendance(row));
    public List<r_story> r_story_list = document.Table(row => new r_story(row));
    public List<r_voice> r_voice_list = document.Table(row => new r_voice(row));
    public List<r_ng_word_name> r_ng_word_name_list = document.Table(row => new r_ng_word_name(row));
    public List<r_ng_word_chat> r_ng_word_chat_list = document.Table(row => new r_ng_word_chat(row));
    public List<r_tutorial_mission> r_tutorial_mission_list = document.Table(row => new r_tutorial_mission(row));
    public List<r_help> r_help_list = document.Table(row => new r_help(row));
    public List<r_hot_time> r_hot_time_list = document.Table(row => new r_hot_time(row));
    public List<r_gacha_appear> r_gacha_appear_list = document.Table(row => new r_gacha_appear(row));
    public List<r_equip_skill> r_equip_skill_list = document.Table(row => new r_equip_skill(row));
    public List<r_arena_stat_rate> r_arena_stat_rate_list = document.Table(row => new r_arena_stat_rate(row));
    /// <summary>
    /// A dictionary despite its name: rows with shop_id 7, 9, 7 give two entries, 7 with two rows
    /// in table order and 9 with one. Grouping first keeps the keys unique, so repeated ids are
    /// fine here. An offer without rows has no entry, so look it up with TryGetValue.
    /// </summary>
    public Dictionary<int, List<r_shop_reward_rate>> r_shop_reward_rate_list = document.Table(row => new r_shop_reward_rate(row))
        .GroupBy(row => row.shop_id).ToDictionary(shop => shop.Key, shop => shop.ToList());
    public List<r_drop_rate> r_drop_rate_list = document.Table(row => new r_drop_rate(row));
    public List<r_explore> r_explore_list = document.Table(row => new r_explore(row));

    /// <summary>The goods that the store sells for money.</summary>
    public List<string> tmp_shop_id_list => [.. r_shop_list.Where(row => row.price_type == 0).Select(row => $"g_{row.shop_id}")];

    /// <summary>Reads a document with all its tables. If any is missing or wrong, an <see cref="InvalidDataException"/> names table, row and column.</summary>
    public static ReferenceData Read(Row document)
    {
        // Only ArgumentException is translated; an InvalidDataException raised while reading a row
        // passes through unchanged. The table name is fixed text that fits the keyword dictionary,
        // so another initializer that can throw ArgumentException would be reported under it too.
        try { return new ReferenceData(document); }
        catch (ArgumentException e) { throw new InvalidDataException("r_translation: " + e.Message, e); }
    }

    /// <summary>Takes over what was read.</summary>
    public void Load(ReferenceData read) => Record.Refill(this, read);

    /// <summary>Reads a document and takes it over; if anything is wrong with it, nothing changes.</summary>
    public void Load(Row document) => Load(Read(document));
}
