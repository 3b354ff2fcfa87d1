/*
 * Holds the state that the other members of DataManager work on. Login puts new objects into many
 * of these fields, in an order that counts: a kept copy is merged right after its record is set,
 * and the bonuses come last. Play then changes records in place. A login or a later reply can swap
 * whole objects and lists, so read them through DataManager each time; a reference held across a
 * reply can be out of date.
 */
namespace Game;

// The player's records and the server's settings. Those without "?" are there from the login on.
public sealed partial class DataManager
{
    /// <summary>
    /// SetAccount swaps this object but carries player_level and player_exp over, so its reply
    /// can't take back experience gained since.
    /// </summary>
    public p_account p_account = null!;
    public p_tavin p_tavin = null!;
    /// <summary>
    /// StageDataLoad puts the kept copy here instead of the server's record when the copy is at the
    /// same place or further on.
    /// </summary>
    public p_stage p_stage = null!;
    /// <summary>
    /// InfoDataLoad raises single values in it: with a play_time of 500 here and 620 in the copy,
    /// 620 stays. Tick then adds one a second.
    /// </summary>
    public p_info p_info = null!;
    public p_equip_memorystone p_equip_memorystone = null!;
    public mission_count mission_count = null!;
    public p_attendance p_attendance = null!;
    public p_gift p_gift = null!;
    public p_reset p_reset = null!; // when the next day begins
    public p_special_gift p_special_gift = null!;
    public p_build_change_free p_build_change_free = null!;
    public p_expedition p_expedition = null!;
    public p_buff p_buff = null!;
    /// <summary>
    /// Reset_Time is the present moment here: SetServerTime sets it and Tick moves it on by a
    /// second.
    /// </summary>
    public p_reset serverTime = null!; // the server's clock

    /// <summary>
    /// Keyed by item_id. ToDictionary throws on a double id, so a reply must bring each item once.
    /// The saves of gold, elixirs and dia index it directly and need their entries.
    /// </summary>
    public Dictionary<int, p_item> item_list = [];
    public Dictionary<int, p_unit> p_unit_list = [];
    public Dictionary<int, p_quest> p_quest_list = [];
    public Dictionary<int, p_treasure> p_treasure_list = [];
    public Dictionary<int, p_tavin_skill> p_tavin_skill_list = [];
    public Dictionary<int, p_costume> p_costume_list = [];
    public List<p_stage_reward> p_stage_reward_list = [];
    public List<p_chat_blacklist> p_chat_blacklist_list = [];
    public List<p_gacha> p_gacha_list = [];
    public List<p_mileage> p_mileage_list = [];
    public List<gacha_unit_result> gacha_unit_result_list = [];
    public List<p_mileage_reward> p_mileage_reward_list = [];
    public List<p_ancient_equip> p_ancient_equip_list = [];
    public List<p_dungeon> p_dungeon_list = [];
    public List<p_equip> p_equip_list = [];
    public List<p_equip_remodeling> p_equip_remodeling_list = [];
    public List<p_mission> p_mission_list = [];
    public List<p_mail> p_mail_list = [];
    public List<p_shop> p_shop_list = [];
    public List<p_build_effect> p_build_effect_list = [];
    public List<p_build_effect_value> p_build_effect_value_list = [];
    public List<p_builder> p_builder_list = [];
    public List<p_story> p_story_list = [];
    /// <summary>
    /// TutorialDataLoad lifts cur_count to the kept one for goals not yet complete: 3 here and 5
    /// kept gives 5.
    /// </summary>
    public List<p_tutorial_mission> p_tutorial_mission_list = [];
    public List<p_explore> p_explore_list = [];

    // The prices and values of the player's current levels.
    public r_tavin_level_cost r_tavin_level_cost = null!;
    public r_tavin_stat r_tavin_stat = null!;
    public r_stage_hp r_stage_hp = null!;
    /// <summary>
    /// QuestIncome needs an entry for each quest it counts, those above level 0; a missing one
    /// throws.
    /// </summary>
    public Dictionary<int, r_quest_cost> r_quest_cost_list = [];
    public Dictionary<int, r_treasure_cost> r_treasure_cost_list = [];

    // The guild.
    public b_guild_system GuildSystem = null!;
    /// <summary>
    /// Decides in SetNextExp whether p_guild_treasure_list goes into the experience for the next
    /// level.
    /// </summary>
    public p_guild? Guild; // none: in no guild
    public List<p_guild_member> p_guild_member_list = [];
    public List<p_guild_request> p_guild_request_list = [];
    public List<p_guild_treasure> p_guild_treasure_list = [];
    public List<p_guild_mission> p_guild_mission_list = [];
    public List<p_guild_product> p_guild_product_list = [];
    public List<p_costume> p_guild_costume_list = [];

    // The arena: the season, the opponents to choose from, the chosen one, the ranking and the fights so far.
    public b_arena_season? b_arena_season;
    public List<p_arena_ranking> p_arena_ranking_list = [];
    public List<p_account_arena> p_arena_account_list = [];
    public p_tavin? p_arena_tavin;
    /// <summary>
    /// Apart from the player's own bonuses: RefillOptions neither fills it nor joins it into
    /// p_option_list.
    /// </summary>
    public List<p_option> p_arena_option_list = [];
    public List<p_costume> p_arena_costume_list = [];
    public List<p_unit> p_arena_unit_list = [];
    public List<p_tavin_skill> p_arena_tavin_skill_list = [];
    public List<p_buff> p_arena_buff_list = [];
    public int arenaAllRanking; // how many players are ranked
    public List<p_arena_ranking> p_arenaranking_raking_list = [];
    public List<p_account_arena> p_arenaranking_account_list = [];
    public List<p_arena_record> p_arena_record_list = [];
    public List<p_account_arena> p_arenarecord_account_list = [];

    // Rankings of stages and of the frog shop.
    public p_stage_my_rank? p_stage_my_rank;
    public List<p_stage_ranking> p_stage_ranking_list = [];
    public b_frog_shop_rank? b_frog_shop_rank;
    public p_mission_my_rank? p_mission_my_rank;
    public List<p_mission_frog> p_mission_frog_list = [];
    public List<p_account_frogshop> p_account_frogshop_list = [];

    // The server's settings.
    public b_data_save_time b_data_save_time = new();
    /// <summary>
    /// While this is null, IsReviewDue is false, which lets OfferReview use the links without a
    /// check.
    /// </summary>
    public lx_LinkUrlNew? linkUrlNew;
    public lx_maintenance_text? maintenance_text;
    public lx_server_state? server_state;
    public List<lx_maintenance> maintenance_list = [];
    /// <summary>
    /// SetLauncher replaces this list at each call, whereas the links, text and state above outlast
    /// a reply without them.
    /// </summary>
    public List<lx_assetbundle> assetbundle_list = [];
}
