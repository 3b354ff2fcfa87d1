/*
 * Describes a guild and what hangs on it: members, requests to join, treasures, missions, food
 * gatherings and history. Each record fills its fields from one Row while it is constructed, and
 * its properties pass on the fields' current values. The records hold no references to their
 * guild; guild_uid ties them to it, and player_uid ties most of them to a player. A member is the
 * exception among them in that it can also hold another record, the player's account, which is
 * found in a separate list or set later. Nothing here checks a rule or moves a state on; the
 * values are kept as they came.
 */
namespace Model;

/// <summary>
/// Counting starts at 1, so VICE_MASTER is 2 and MEMBER is 3. A tier left at the default 0 equals
/// none of the three.
/// </summary>
public enum GUILD_TIER { MASTER = 1, VICE_MASTER, MEMBER }

/// <summary>Whether a request to join waits for an answer.</summary>
public enum JOIN_TYPE { NEED_PERMISSION, FREE_JOIN }

/// <summary>
/// Not the type of p_guild.join_level_type, which is an int and holds the least level itself: a 30
/// there is a level and no member of this enum.
/// </summary>
public enum JOIN_LEVEL_TYPE { NONE, LV_LIMITE }

/// <summary>What the vice masters of a guild may do.</summary>
[Flags]
public enum VICE_GUILD_MASTER_PERMISSION
{
    /// <summary>
    /// Each right is a bit of its own, so rights are combined with | and tested with &amp;: 1 | 4 =
    /// 5 lets a vice master set the join condition and fire members, but not admit new ones.
    /// ALL_PERMISSION sets all 31 bits below the sign, so it passes the test for any single right,
    /// yet it doesn't equal the three rights together, which make 7. A new right needs the next
    /// free bit, 8.
    /// </summary>
    NONE = 0, GUILD_JOIN_CONDITION_SET = 1, NEW_GUILD_MEMBER_JOIN = 2, FIRE_GUILD_MEMBER = 4, ALL_PERMISSION = int.MaxValue,
}

/// <summary>
/// The numbers follow from the order, from GUILD_CREATE = 0 to GUILD_DISMANTLING = 13. A new event
/// belongs at the end, since one put in between would shift the number of each event behind it.
/// </summary>
public enum GUILD_HISTORY_EVENT
{
    GUILD_CREATE, MEMBER_JOIN, ATTENDANCE_NORMAL, ATTENDANCE_SPECIAL, TREASURE_LEVEL_UP, GUILD_MISSION, GUILD_GROUP_MISSION,
    EXPEDITION, EXPEDITION_SUPPORT, VICE_GUILD_MASTER_PROMOTION, VICE_GUILD_MASTER_DISMISSAL, GUILD_MASTER_PROMOTION,
    GUILD_MEMBER_LEAVE, GUILD_DISMANTLING,
}

/// <summary>A guild.</summary>
public sealed class p_guild(Row row)
{
    public int guild_uid = row.Int(); public int Guild_uid => guild_uid;
    public string guild_name = row.Text();
    public int guild_master_uid = row.Int(); public int Guild_master_uid => guild_master_uid;
    public int guild_level = row.Int(); public int Guild_level => guild_level;
    public int guild_exp = row.Int(); public int Guild_exp => guild_exp;
    /// <summary>
    /// An amount, in spite of its name: neither a yes or no like live_flag nor a set of bits.
    /// </summary>
    public int guild_flag = row.Int(); public int Guild_flag => guild_flag; // guild coins of the whole guild
    public int current_member_count = row.Int();
    public int max_member_count = row.Int(); public int Max_member_count => max_member_count;
    public int vice_guild_master_count = row.Int(); public int Vice_guild_master_count => vice_guild_master_count;
    /// <summary>
    /// One set of rights for all vice masters of the guild; a p_guild_member carries his tier but
    /// no rights of his own.
    /// </summary>
    public VICE_GUILD_MASTER_PERMISSION vice_guild_master_permission = row.Enum<VICE_GUILD_MASTER_PERMISSION>();
    public VICE_GUILD_MASTER_PERMISSION Vice_guild_master_permission => vice_guild_master_permission;
    /// <summary>
    /// With 30, a player of level 29 is too low and one of level 30 is high enough.
    /// </summary>
    public int join_level_type = row.Int(); public int Join_level_type => join_level_type; // the least player level; 0 for any
    public JOIN_TYPE join_type = row.Enum<JOIN_TYPE>(); public JOIN_TYPE Join_type => join_type;
    public int mission_clear_count = row.Int(); public int Mission_clear_count => mission_clear_count;
    public int box_product_bonus = row.Int(); public int Box_product_bonus => box_product_bonus;
    public int support_product_bonus = row.Int(); public int Support_product_bonus => support_product_bonus;
    public int guild_coin_ratio_bonus = row.Int(); public int Guild_coin_ratio_bonus => guild_coin_ratio_bonus;
    public DateTime guild_create_time = row.Date();
    public string guild_comment = row.Text();
    public string guild_notice = row.Text();
    public bool live_flag = row.Flag();
    public int server_state = row.Int();
}

/// <summary>A member of a guild.</summary>
public sealed class p_guild_member(Row row)
{
    /// <param name="accounts">The accounts that came with the members; a member's own may be missing.</param>
    public p_guild_member(Row row, IEnumerable<p_account> accounts) : this(row) =>
        memberAccount = Record.OneOrNone(accounts, account => account.player_uid == player_uid, $"p_account {player_uid}");

    public int member_uid = row.Int(); public int Member_uid => member_uid;
    public int guild_uid = row.Int(); public int Guild_uid => guild_uid;
    public int player_uid = row.Int(); public int Player_Uid => player_uid;
    public string player_name = row.Text();
    public int unit_id = row.Int(); public int Unit_id => unit_id;
    public GUILD_TIER tier = row.Enum<GUILD_TIER>(); public GUILD_TIER Tier => tier;
    public bool attendance_normal = row.Flag(); public bool Attendance_normal => attendance_normal;
    public bool attendance_special = row.Flag(); public bool Attendance_special => attendance_special;
    public DateTime join_time = row.Date();
    public bool live_flag = row.Flag();
    /// <summary>
    /// Not read from the row. It stays null when the member is made from a row alone, or when the
    /// accounts that came along hold none with his player_uid, so readers have to allow for null.
    /// The constructor with accounts runs the plain one first, which is why player_uid is already
    /// filled when the search compares it.
    /// </summary>
    public p_account? memberAccount; public p_account? MemberAccount => memberAccount;
    /// <summary>
    /// Fills in or replaces the account afterwards. It doesn't compare player_uid, so the caller
    /// has to pass the account of this very member.
    /// </summary>
    public void SetMemberAccount(p_account account) => memberAccount = account;
    public int get_flag_count = row.Int(); public int Get_flag_count => get_flag_count; // guild coins earned for the guild
    public int expedition_count = row.Int(); public int Expedition_count => expedition_count;
    public int expedition_support_count = row.Int(); public int Expedition_support_count => expedition_support_count;
    /// <summary>
    /// The count and its reset time are kept side by side as the row gave them; no code in this
    /// class sets the count back once the time has passed.
    /// </summary>
    public DateTime expedition_reset_time = row.Date(); public DateTime Expedition_reset_time => expedition_reset_time;
    public DateTime expedition_support_reset_time = row.Date(); public DateTime Expedition_support_reset_time => expedition_support_reset_time;
    public int server_state = row.Int();
}

/// <summary>A player's request to join a guild.</summary>
public sealed class p_guild_request(Row row)
{
    public int request_id = row.Int(); public int Request_id => request_id;
    public int guild_uid = row.Int(); public int Guild_uid => guild_uid;
    public int player_uid = row.Int(); public int Player_Uid => player_uid;
    public DateTime request_time = row.Date(); public DateTime Request_time => request_time;
    public int server_state = row.Int(); public int Server_state => server_state;
}

/// <summary>A guild's own treasure.</summary>
public sealed class p_guild_treasure(Row row)
{
    public int treasure_uid = row.Int(); public int Treasure_uid => treasure_uid;
    public int guild_uid = row.Int(); public int Guild_uid => guild_uid;
    public int treasure_id = row.Int(); public int Treasure_id => treasure_id;
    public int treasure_level = row.Int(); public int Treasure_level => treasure_level;
    public int treasure_value = row.Int(); public int Treasure_value => treasure_value; // the bonus in whole units
    /// <summary>
    /// Comes with the row and isn't worked out from treasure_level, so it fits the level it came
    /// with. Level, value and cost have to be renewed together.
    /// </summary>
    public int next_level_cost = row.Int(); public int Next_level_cost => next_level_cost;
    public int server_state = row.Int(); public int Server_state => server_state;
}

/// <summary>The player's state of a guild mission.</summary>
public sealed class p_guild_mission(Row row)
{
    public int mission_uid = row.Int(); public int Mission_uid => mission_uid;
    public int player_uid = row.Int(); public int Player_Uid => player_uid;
    public int guild_uid = row.Int();
    public int mission_rid = row.Int();
    public int mission_id = row.Int();
    public int target_count = row.Int(); public int Target_count => target_count;
    public int current_count = row.Int(); public int Current_count => current_count;
    public int item_id = row.Int(); public int Item_id => item_id;
    public int item_count = row.Int(); public int Item_count => item_count;
    /// <summary>
    /// Three states in an int, so it can't be read as a yes or no: 1 means the reward still waits.
    /// Taken is anything but 0 and 1, so test for that and not for one fixed number.
    /// </summary>
    public int get_reward = row.Int(); public int Get_reward => get_reward; // 0 running, 1 reward ready, else taken
    public DateTime get_date = row.Date();
    public int live_flag = row.Int();
    public int server_state = row.Int();
}

/// <summary>A member's food gathering, which another member may support.</summary>
public sealed class p_guild_product(Row row)
{
    public int product_uid = row.Int(); public int Product_uid => product_uid;
    public int guild_uid = row.Int(); public int Guild_uid => guild_uid;
    public int player_uid = row.Int(); public int Player_Uid => player_uid;
    /// <summary>
    /// Here a plain flag, unlike the three states of p_guild_mission.get_reward. The supporter has
    /// a flag of his own below, so one side's reward can be taken while the other's is still open.
    /// </summary>
    public bool get_reward = row.Flag(); public bool Get_reward => get_reward;
    public int support_player_uid = row.Int(); public int Support_player_uid => support_player_uid; // 0: nobody
    public bool supprot_get_reward = row.Flag(); public bool Supprot_get_reward => supprot_get_reward;
    public int product_id = row.Int(); public int Product_id => product_id;
    public int product_rank = row.Int(); public int Product_rank => product_rank;
    /// <summary>
    /// No end is stored; it follows from the start and these minutes: 90 minutes from 10:00 end at
    /// 11:30.
    /// </summary>
    public int product_time = row.Int(); public int Product_time => product_time; // minutes
    public DateTime product_start_time = row.Date(); public DateTime Product_start_time => product_start_time;
    public int reward1_item_id = row.Int(); public int Reward1_item_id => reward1_item_id;
    public int reward1_count = row.Int(); public int Reward1_count => reward1_count;
    public int reward2_item_id = row.Int(); public int Reward2_item_id => reward2_item_id;
    public int reward2_count = row.Int(); public int Reward2_count => reward2_count;
    public int product_state = row.Int(); public int Product_state => product_state; // 0 offered, 1 running
    public int unit_id = row.Int(); public int Unit_id => unit_id; // the companion that was sent; 0 for none
    public int link = row.Int(); public int Link => link;
    public int server_state = row.Int(); public int Server_state => server_state;
}

/// <summary>An entry of a guild's history.</summary>
public sealed class p_guild_history(Row row)
{
    public int history_uid = row.Int(); public int History_uid => history_uid;
    public int guild_uid = row.Int(); public int Guild_uid => guild_uid;
    public int member_uid = row.Int(); public int Member_uid => member_uid;
    public int player_uid = row.Int(); public int Player_Uid => player_uid;
    public GUILD_HISTORY_EVENT event_type = row.Enum<GUILD_HISTORY_EVENT>(); public GUILD_HISTORY_EVENT Event_type => event_type;
    public int event_value1 = row.Int(); public int Event_value1 => event_value1;
    public int event_value2 = row.Int(); public int Event_value2 => event_value2;
    public int event_value3 = row.Int(); public int Event_value3 => event_value3;
    /// <summary>
    /// Kept with the placeholders still in it; they have to be replaced before the text is shown.
    /// </summary>
    public string explanation = row.Text(); // with "#value1" and "#value2" for what the values below stand for
    public DateTime time = row.Date();
    public int server_state = row.Int();
}
