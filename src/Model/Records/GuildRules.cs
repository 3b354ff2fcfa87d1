/*
 * Holds the figures that guild features read: founding costs, attendance rewards, group missions,
 * levels, food to gather, treasures and effect texts. A record copies its values out of a Row
 * while it is constructed, through field initializers that run from top to bottom, and doesn't
 * keep the Row afterwards. The properties read the fields anew at each call, so a later write to a
 * field shows through them at once. Two members do more than hand a value on: the reset day shifts
 * between two weekday numberings, and a treasure works out its bonus from its level.
 */
namespace Model;

/// <summary>The rules of guilds.</summary>
public sealed class b_guild_system(Row row)
{
    /// <summary>The account's level that opens the guild.</summary>
    public const int FirstLevel = 200;

    /// <summary>
    /// The reads here pass no column name, whereas p_option passes "value" to fill its field
    /// valueList. Check how Row finds a column before renaming or reordering these fields.
    /// </summary>
    public int guild_create_need_player_rank = row.Int(); public int Guild_create_need_player_rank => guild_create_need_player_rank;
    /// <summary>
    /// May name a currency as well as an item, since r_item keeps both in one range of ids. The
    /// amount to pay is in guild_create_cost, so the two values must be used together.
    /// </summary>
    public int guild_create_use_item_id = row.Int(); public int Guild_create_use_item_id => guild_create_use_item_id;
    public int guild_create_cost = row.Int(); public int Guild_create_cost => guild_create_cost;
    /// <summary>
    /// Attendance comes in two kinds, normal and special, with the same seven columns: a price as
    /// id and amount, the exp, and two rewards as id and count. A change to how one kind is read
    /// usually belongs in the other too.
    /// </summary>
    public int attendance_normal_cost_item_id = row.Int(); public int Attendance_normal_cost_item_id => attendance_normal_cost_item_id;
    public int attendance_normal_cost = row.Int(); public int Attendance_normal_cost => attendance_normal_cost;
    public int attendance_normal_exp = row.Int(); public int Attendance_normal_exp => attendance_normal_exp;
    public int attendance_normal_item_id_1 = row.Int(); public int Attendance_normal_item_id_1 => attendance_normal_item_id_1;
    public int attendance_normal_item_id_1_count = row.Int(); public int Attendance_normal_item_id_1_count => attendance_normal_item_id_1_count;
    public int attendance_normal_item_id_2 = row.Int(); public int Attendance_normal_item_id_2 => attendance_normal_item_id_2;
    public int attendance_normal_item_id_2_count = row.Int(); public int Attendance_normal_item_id_2_count => attendance_normal_item_id_2_count;
    public int attendance_special_cost_item_id = row.Int(); public int Attendance_special_cost_item_id => attendance_special_cost_item_id;
    public int attendance_special_cost = row.Int(); public int Attendance_special_cost => attendance_special_cost;
    public int attendance_special_exp = row.Int(); public int Attendance_special_exp => attendance_special_exp;
    public int attendance_special_item_id_1 = row.Int(); public int Attendance_special_item_id_1 => attendance_special_item_id_1;
    public int attendance_special_item_id_1_count = row.Int(); public int Attendance_special_item_id_1_count => attendance_special_item_id_1_count;
    public int attendance_special_item_id_2 = row.Int(); public int Attendance_special_item_id_2 => attendance_special_item_id_2;
    public int attendance_special_item_id_2_count = row.Int(); public int Attendance_special_item_id_2_count => attendance_special_item_id_2_count;
    /// <summary>
    /// The three group missions are separate numbered fields, not an array, so code that walks them
    /// has to name each pair of count and exp itself, and a fourth would need new fields.
    /// </summary>
    public int group_mission1_count = row.Int(); public int Group_mission1_count => group_mission1_count;
    public int group_mission1_guild_exp = row.Int(); public int Group_mission1_guild_exp => group_mission1_guild_exp;
    public int group_mission2_count = row.Int(); public int Group_mission2_count => group_mission2_count;
    public int group_mission2_guild_exp = row.Int(); public int Group_mission2_guild_exp => group_mission2_guild_exp;
    public int group_mission3_count = row.Int(); public int Group_mission3_count => group_mission3_count;
    public int group_mission3_guild_exp = row.Int(); public int Group_mission3_guild_exp => group_mission3_guild_exp;
    /// <summary>
    /// Kept one higher than .NET's DayOfWeek, where Sunday is 0. Compare days through the property,
    /// not through this raw number.
    /// </summary>
    public int group_mission_reset_day = row.Int(); // Sunday is 1
    /// <summary>
    /// Converts both ways by one: a stored 1 reads as Sunday (0) and a stored 7 as Saturday (6),
    /// while setting Monday (1) stores 2. The cast checks no range, so the stored value has to be 1
    /// to 7 to give a named day.
    /// </summary>
    public DayOfWeek Group_mission_reset_day { get => (DayOfWeek)(group_mission_reset_day - 1); set => group_mission_reset_day = (int)value + 1; }
    public DateTime group_mission_reset_time = row.Date(); public DateTime Group_mission_reset_time => group_mission_reset_time;
    public DateTime expedition_count_daliy_reset_time = row.Date(); public DateTime Expedition_count_daliy_reset_time => expedition_count_daliy_reset_time;
    public DateTime expedition_list_init_time = row.Date(); public DateTime Expedition_list_init_time => expedition_list_init_time;
    /// <summary>
    /// A DateTime like the reset times around it, not a TimeSpan, so it can't be added to another
    /// DateTime directly; a reader has to take the span out of it first.
    /// </summary>
    public DateTime expedition_support_cool_time = row.Date(); public DateTime Expedition_support_cool_time => expedition_support_cool_time;
    public int expedition_reflash_item_id = row.Int(); public int Expedition_reflash_item_id => expedition_reflash_item_id;
    public int expedition_reflash_item_cost = row.Int(); public int Expedition_reflash_item_cost => expedition_reflash_item_cost;
    public DateTime attendance_reset_time = row.Date(); public DateTime Attendance_reset_time => attendance_reset_time;
}

/// <summary>What a guild level brings.</summary>
public sealed class r_guild_level(Row row)
{
    public int guild_level_id = row.Int(); public int Guild_level_id => guild_level_id;
    public int guild_level = row.Int(); public int Guild_level => guild_level;
    /// <summary>
    /// A running total, not the exp needed since the level before. If levels 1, 2 and 3 began at 0,
    /// 100 and 300, a guild with 250 would be at level 2 and lack 50.
    /// </summary>
    public int guild_exp = row.Int(); public int Guild_exp => guild_exp; // total at which the level begins
    public int member_count = row.Int(); public int Member_count => member_count;
    /// <summary>
    /// Text that accompanies the number before it. It is read from the row and not built from
    /// member_count, so changing the number leaves the text as it was.
    /// </summary>
    public string member_count_ex = row.Text(); public string Member_count_ex => member_count_ex;
    public int vice_guild_master_count = row.Int(); public int Vice_guild_master_count => vice_guild_master_count;
    public string vice_guild_master_count_ex = row.Text(); public string Vice_guild_master_count_ex => vice_guild_master_count_ex;
    public int make_box_count = row.Int(); public int Make_box_count => make_box_count;
    public string make_box_count_ex = row.Text(); public string Make_box_count_ex => make_box_count_ex;
    public int box_make_support = row.Int(); public int Box_make_support => box_make_support;
    public string box_make_support_ex = row.Text(); public string Box_make_support_ex => box_make_support_ex;
    /// <summary>
    /// Whole percent in an int: 15 means 15 percent. Multiply before dividing by 100, or divide as
    /// a fraction, because 15 / 100 in integers is 0.
    /// </summary>
    public int guild_coin_ratio_bonus = row.Int(); public int Guild_coin_ratio_bonus => guild_coin_ratio_bonus; // percent
    public string guild_coin_ratio_bonus_ex = row.Text(); public string Guild_coin_ratio_bonus_ex => guild_coin_ratio_bonus_ex;
    /// <summary>
    /// The _tk texts are read separately from their _ex namesakes above, and neither falls back to
    /// the other when it is empty.
    /// </summary>
    public string member_count_ex_tk = row.Text(); public string Member_count_ex_tk => member_count_ex_tk;
    public string vice_guild_master_count_ex_tk = row.Text(); public string Vice_guild_master_count_ex_tk => vice_guild_master_count_ex_tk;
    public string make_box_count_ex_tk = row.Text(); public string Make_box_count_ex_tk => make_box_count_ex_tk;
    public string box_make_support_ex_tk = row.Text(); public string Box_make_support_ex_tk => box_make_support_ex_tk;
    public string guild_coin_ratio_bonus_ex_tk = row.Text(); public string Guild_coin_ratio_bonus_ex_tk => guild_coin_ratio_bonus_ex_tk;
}

/// <summary>A mission that guild members fulfil together.</summary>
public sealed class r_guild_mission(Row row)
{
    public int mission_id = row.Int(); public int Mission_id => mission_id;
    public string mission_name = row.Text();
    public int target_count = row.Int(); public int Target_count => target_count;
    public int reward_item_id = row.Int(); public int Reward_item_id => reward_item_id;
    public int reward_count = row.Int(); public int Reward_count => reward_count;
    public string mission_name_tk = row.Text();
}

/// <summary>A kind of food that a companion can gather for the guild.</summary>
public sealed class r_guild_product(Row row)
{
    public int product_id = row.Int(); public int Product_id => product_id;
    public string product_name = row.Text();
    public int product_rank = row.Int(); public int Product_rank => product_rank;
    /// <summary>
    /// Minutes, as in r_build.build_time but unlike r_quest.quest_time, which is in seconds; 90 is
    /// an hour and a half.
    /// </summary>
    public int product_time = row.Int(); public int Product_time => product_time; // minutes
    public int reward1_item_id = row.Int(); public int Reward1_item_id => reward1_item_id;
    public int reward1_count = row.Int(); public int Reward1_count => reward1_count;
    public int reward2_item_id = row.Int(); public int Reward2_item_id => reward2_item_id;
    public int reward2_count = row.Int(); public int Reward2_count => reward2_count;
    public string product_name_tk = row.Text();
    public int background = row.Int(); public int Background => background;
}

/// <summary>A treasure of guilds and the bonus it gives to all members.</summary>
public sealed class r_guild_treasure(Row row)
{
    public int treasure_id = row.Int(); public int Treasure_id => treasure_id;
    public string treasure_name = row.Text();
    /// <summary>
    /// Typed as State.OPTION, while r_guild_effect.effect_id is a plain int, so matching a treasure
    /// to its text needs a conversion.
    /// </summary>
    public State.OPTION effect_id = row.Option(); public State.OPTION Effect_id => effect_id;
    /// <summary>
    /// The whole bonus at level 1, because ValueAt adds growth only from level 2 on.
    /// </summary>
    public int init_value = row.Int(); public int Init_value => init_value;
    /// <summary>
    /// Added once for each level after the first. With init_value 5 and growth 2, ValueAt gives 0
    /// at level 0, 5 at level 1 and 9 at level 3 (5 + 2 * 2).
    /// </summary>
    public int glowth_value = row.Int(); public int Glowth_value => glowth_value;
    /// <summary>
    /// ValueAt doesn't cap the level at this number, so the caller keeps the level between 0 and
    /// max_level.
    /// </summary>
    public int max_level = row.Int(); public int Max_level => max_level;
    public int cost_item_id = row.Int(); public int Cost_item_id => cost_item_id;
    public int cost = row.Int(); public int Cost => cost;
    /// <summary>
    /// Kept apart from cost: this record has no counterpart of ValueAt for the price, so the sum
    /// for a level is left to the reader.
    /// </summary>
    public int cost_per_level = row.Int(); public int Cost_per_level => cost_per_level;
    public string treasure_name_tk = row.Text();

    /// <summary>What it gives at a level; nothing before the first.</summary>
    public int ValueAt(int level) => level == 0 ? 0 : init_value + glowth_value * (level - 1);
}

/// <summary>What the bonus of a guild treasure is called.</summary>
public sealed class r_guild_effect(Row row)
{
    public int effect_id = row.Int(); public int Effect_id => effect_id;
    public string effect_text = row.Text(); public string Effect_text => effect_text;
}
