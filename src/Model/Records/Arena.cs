namespace Model;

/// <summary>The running arena season.</summary>
public sealed class b_arena_season(Row row)
{
    public int season = row.Int(); public int Season => season;
    public DateTime open_time = row.Date(); public DateTime Open_time => open_time;
    public DateTime close_time = row.Date(); public DateTime Close_time => close_time;
}

/// <summary>The rewards of a rank, or of a band of ranks in percent when arena_rank is 0. Fights pay by the first row.</summary>
public sealed class r_arena_reward(Row row)
{
    public int tier = row.Int(); public int Tier => tier; // 1 to 3
    public int min_value = row.Int(); public int Min_Value => min_value;
    public int max_value = row.Int(); public int Max_Value => max_value;
    public int arena_rank = row.Int(); public int Arena_Rank => arena_rank;
    public int day_reward1_id = row.Int();
    public int day_reward1_value = row.Int();
    public int day_reward2_id = row.Int();
    public int day_reward2_value = row.Int();
    public int season_reward1_id = row.Int();
    public int season_reward1_value = row.Int();
    public int season_reward2_id = row.Int();
    public int season_reward2_value = row.Int();
    public int battle_reward1 = row.Int(); public int Battle_Reward1 => battle_reward1;
    public int battle_reward1_min = row.Int(); public int Battle_Reward1_Min => battle_reward1_min;
    public int battle_reward1_max = row.Int(); public int Battle_Reward1_Max => battle_reward1_max;
    public int battle_reward2 = row.Int(); public int Battle_Reward2 => battle_reward2;
    public int battle_reward2_min = row.Int(); public int Battle_Reward2_Min => battle_reward2_min;
    public int battle_reward2_max = row.Int(); public int Battle_Reward2_Max => battle_reward2_max;
    public int battle_reward3 = row.Int(); public int Battle_Reward3 => battle_reward3;
    public int battle_reward3_min = row.Int(); public int Battle_Reward3_Min => battle_reward3_min;
    public int battle_reward3_max = row.Int(); public int Battle_Reward3_Max => battle_reward3_max;

    /// <summary>Whether this place among so many of the tier earns it.</summary>
    public bool IsFor(int place, int total) => arena_rank > 0 ? place == arena_rank : RankBand.Holds(place, total, min_value, max_value);
}

/// <summary>What an arena fighter's values are multiplied with, from a player level on.</summary>
public sealed class r_arena_stat_rate(Row row)
{
    public int player_level = row.Int(); // from this level on
    public float attack = row.Float(); public float Attack => attack;
    public float hp = row.Float(); public float Hp => hp;
}

/// <summary>A player's place in the arena.</summary>
public sealed class p_arena_ranking(Row row)
{
    public int player_uid = row.Int();
    public int tier = row.Int(); public int Tier => tier;
    public int ranking = row.Int(); public int Ranking => ranking;
}

/// <summary>What everybody may see of an arena player.</summary>
public sealed class p_account_arena(Row row)
{
    public int player_uid = row.Int();
    public string nickname = row.Text();
    public int player_level = row.Int();
    public int gender = row.Int();
    public string attack_power = row.Text(); // decimal text
    public string intro = row.Text();
    public int char_icon = row.Int();
    public string guild_name = row.Text();
}

/// <summary>A past arena fight.</summary>
public sealed class p_arena_record(Row row)
{
    public int attacker_player_uid = row.Int();
    public int deffender_player_uid = row.Int();
    public int before_ranking = row.Int();
    public int after_ranking = row.Int();
    public int battle_result = row.Int(); // 1: the attacker won
    public DateTime battle_time = row.Date();
}
