using System.Numerics;

namespace Model;

/// <summary>An account level, and the experience of a whole account life at which it is reached.</summary>
public sealed class r_account_level(Row row)
{
    public int account_lv = row.Int(); public int Account_Lv => account_lv;
    public long account_exp = row.Long(); public long Account_Exp => account_exp;
}

/// <summary>An account: the player's own, or one that guilds, the arena and profiles show.</summary>
public sealed partial class p_account(Row row) : IWritten
{
    public int player_uid = row.Int();
    public string account_id = row.Text();
    public string pw = row.Text();
    public string player_id = row.Text();
    public string nickname = row.Text();
    public int player_level = row.Int(row.Either("player_level", "Player_Level")); public int Player_Level => player_level;
    public void SetPlayer_Level(int value) => player_level = value;
    public long player_exp = row.Long(row.Either("player_exp", "Player_Exp")); public long Player_Exp => player_exp; // of the whole account life
    public void SetPlayer_Exp(long value) => player_exp = value;
    public string guild_name = row.Text();
    public string store_type = row.Text();
    public long cur_exp, next_exp; // the totals at which this level and the next begin; equal on the highest level
    public int maxLevel;
    public int gender = row.Int();
    public string attack_power = row.Text(); // decimal text
    public DateTime create_datetime = row.Date();
    public DateTime connect_datetime = row.Date();
    public string intro = row.Text();
    public int char_icon = row.Int();
    public int open_profile_info = row.Int();
    public int open_profile_battle = row.Int();
    public int open_profile_contents = row.Int();
}

/// <summary>What the player has done so far.</summary>
public sealed class p_info(Row row)
{
    public int play_time = row.Int(); // seconds
    public BigInteger monster_kill = row.Big();
    public int last_chapter_id = row.Int(); // the furthest chapter, and its furthest stage below
    public int stage = row.Int();
    public int my_report_count = row.Int();
    public DateTime report_cool_time = row.Date();
    public int report_chat_count = row.Int();
    public DateTime ban_end_time = row.Date();
}

/// <summary>The copy of <see cref="p_info"/> that the device keeps, and whose it is.</summary>
public sealed class p_info_save(p_info info, int player_uid)
{
    public int play_time = info.play_time;
    public string monster_kill = $"{info.monster_kill}";
    public int last_chapter_id = info.last_chapter_id;
    public int stage = info.stage;
    public int my_report_count = info.my_report_count;
    public string report_cool_time = Json.CopyDate(info.report_cool_time);
    public int report_chat_count = info.report_chat_count;
    public string ban_end_time = Json.CopyDate(info.ban_end_time);
    public int player_uid = player_uid;
}

/// <summary>A moment: the next daily reset, or the server's clock.</summary>
public sealed class p_reset(Row row)
{
    public p_reset(DateTime time) : this(Row.Blank) => reset_time = time;

    public DateTime reset_time = row.Date(); public DateTime Reset_Time => reset_time;
    public void SetReset_Time(DateTime value) => reset_time = value;
}

/// <summary>Until when each buff of a player lasts. An "unlimit" of 1 means for ever.</summary>
public sealed class p_buff(Row row)
{
    public int player_uid = row.Int();
    public DateTime attack_up = row.Date(); public DateTime Attack_Up => attack_up;
    public DateTime speed_up = row.Date(); public DateTime Speed_Up => speed_up;
    public DateTime get_gold = row.Date(); public DateTime Get_Gold => get_gold;
    public int attack_up_unlimit = row.Int(); public int Attack_Up_Unlimit => attack_up_unlimit;
    public int speed_up_unlimit = row.Int(); public int Speed_Up_Unlimit => speed_up_unlimit;
    public int get_gold_unlimit = row.Int(); public int Get_Gold_Unlimit => get_gold_unlimit;
    public DateTime summon_dia_ad_buff = row.Date(); public DateTime Summon_dia_ad_buff => summon_dia_ad_buff;
    public DateTime epi_sg_ad_buff = row.Date(); public DateTime Epi_sg_ad_buff => epi_sg_ad_buff;
    public DateTime explore_buff = row.Date(); public DateTime Explore_buff => explore_buff;
}

/// <summary>How often the player's progress goes to the server.</summary>
public sealed class b_data_save_time(Row row)
{
    public b_data_save_time() : this(Row.Blank) => delaytime_sec = 60;

    public int delaytime_sec = row.Int(); // seconds
    public void SetTime(int seconds) => delaytime_sec = seconds;
}
