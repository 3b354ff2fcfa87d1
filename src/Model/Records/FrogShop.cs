namespace Model;

/// <summary>A prize of the frog shop.</summary>
public sealed class r_frog_shop(Row row)
{
    public int item_id = row.Int(); public int Item_Id => item_id;
    public int item_amount_min = row.Int(); public int Item_Amount_Min => item_amount_min;
    public int item_amount_max = row.Int(); public int Item_Amount_Max => item_amount_max;
    public float probability = row.Float(); public float Probability => probability; // percent
}

/// <summary>The season reward of a rank, or of a band in percent when rank is 4: above the least value, up to the greatest.</summary>
public sealed class r_frog_shop_rank(Row row)
{
    public const int LastMedal = RankBand.LastMedal, Band = 4;

    public int min_value = row.Int(); public int Min_Value => min_value;
    public int max_value = row.Int(); public int Max_Value => max_value;
    public int rank = row.Int();
    public int season_reward_id = row.Int();
    public int season_reward_amount = row.Int();

    /// <summary>Whether this place among so many earns it. The first three have their own rewards and no part in the bands.</summary>
    public bool IsFor(int place, int total) =>
        rank != Band ? place == rank : RankBand.Holds(place, total, min_value, max_value);
}

/// <summary>The frog shop's ranking of this week: who did most of the errand that its mission counts.</summary>
public sealed class b_frog_shop_rank(Row row)
{
    public int season = row.Int();
    public int mission_id = row.Int();
    public DateTime open_time = row.Date(); public DateTime Open_Time => open_time;
    public DateTime close_time = row.Date(); public DateTime Close_Time => close_time;
    public string mission_name_tk = row.Text();
}

/// <summary>A place of the weekly ranking.</summary>
public sealed class p_account_frogshop(Row row)
{
    public int rank = row.Int();
    public string nickname = row.Text();
    public int char_icon = row.Int();
    public int gender = row.Int();
    public int player_level = row.Int();
    public string guild_name = row.Text();
    public int current_count = row.Int();
}

/// <summary>The player's own place in the weekly ranking; 0 is none.</summary>
public sealed class p_mission_my_rank(Row row)
{
    public int my_ranking_count = row.Int(); public int My_Ranking_Count => my_ranking_count;
    public int total_ranking_count = row.Int(); public int Total_Ranking_Count => total_ranking_count;
    public int my_mission_count = row.Int(); public int My_Mission_Count => my_mission_count;

    public static float Percent(int place, int total) => (float)place / total * 100;
}

/// <summary>The player's progress in a frog shop mission.</summary>
public sealed class p_mission_frog(Row row)
{
    public int mission_id = row.Int();
    public int current_count = row.Int(); public int Current_Count => current_count;
}
