namespace Model;

/// <summary>A summon offer.</summary>
public sealed class r_gacha(Row row)
{
    public int gacha_origin_id = row.Int(); // the family
    public int gacha_id = row.Int();
    public int gacha_count = row.Int();
    public int item = row.Int(); public int Item => item;
    public int item_amount = row.Int(); public int Item_Amount => item_amount;
    public int item_amount_glowth = row.Int(); public int Item_Amount_Glowth => item_amount_glowth; // factor for every earlier purchase
    public int ticket = row.Int(); public int Ticket => ticket;
    public int ticket_amount = row.Int(); public int Ticket_Amount => ticket_amount;
    public float[] rare_appear = row.Floats(7, "rare#_appear"); public float[] Rare_Appear => rare_appear; // percent
    public int memory_min = row.Int(); public int Memory_Min => memory_min;
    public int memory_max = row.Int(); public int Memory_Max => memory_max;
    public DateTime open_time = row.Date(); public DateTime Open_Time => open_time;
    public DateTime close_time = row.Date(); public DateTime Close_Time => close_time;
    public string gacha_name_tk = row.Text();
}

/// <summary>How the companions of one rarity spread over the five grades, in percent.</summary>
public sealed class r_gacha_appear(Row row)
{
    public int rare = row.Int();
    public int[] rate = row.Ints(5, "r#_appear");
}

/// <summary>What the player has bought of a summon offer.</summary>
public sealed class p_gacha(Row row)
{
    public int gacha_id = row.Int();
    public int buy_count = row.Int(); public int Buy_Count => buy_count;
    public DateTime last_buy_time = row.Date(); public DateTime Last_Buy_Time => last_buy_time;

    /// <summary>Whether the offer that an ad pays is ready again.</summary>
    public bool CheckTime(DateTime serverTime) => last_buy_time + Summons.AdPause < serverTime;
}

/// <summary>A reward for many summons of one family.</summary>
public sealed class r_mileage(Row row)
{
    public int mileage_id = row.Int();
    public int gacha_origin_id = row.Int();
    public int gacha_count = row.Int(); public int Gacha_Count => gacha_count;
    public int reward = row.Int(); public int Reward => reward;
    public int reward_amount = row.Int(); public int Reward_Amount => reward_amount;
    public string mileage_name_tk = row.Text();
}

/// <summary>The player's summons of one family.</summary>
public sealed class p_mileage(Row row)
{
    public int gacha_origin_id = row.Int();
    public int gacha_count = row.Int(); public int Gacha_Count => gacha_count;
}

/// <summary>A mileage reward that the player has taken.</summary>
public sealed class p_mileage_reward(Row row)
{
    public int mileage_id = row.Int();
}
