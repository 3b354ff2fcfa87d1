namespace Model;

/// <summary>When a gift box appears in battle.</summary>
public sealed class r_gift_appear(Row row)
{
    public int need_kill = row.Int(); public int Need_Kill => need_kill;
    public float jack_rate = row.Float(); public float Jack_Rate => jack_rate;
    public int appear_limit = row.Int(); public int Appear_Limit => appear_limit; // boxes a day
}

/// <summary>What a gift holds.</summary>
public sealed class r_gift_list(Row row)
{
    public int gift_id = row.Int();
    public int item_id = row.Int(); public int Item_Id => item_id;
    public int amount = row.Int(); public int Amount => amount;
    public int need_ad = row.Int(); public int Need_Ad => need_ad;
    public float propability = row.Float(); public float Propability => propability; // percent
    public int gift_type = row.Int(); // a special gift: 0 comes after one hour, 1 after three
    public float buff_propability = row.Float(); public float Buff_Propability => buff_propability; // the same, while the attack buff lasts for ever

    /// <summary>It lies in the boxes that float by in a fight; otherwise it is a special gift.</summary>
    public bool IsFound => gift_type == 2;

    /// <summary>What the player gets of an item whose amount doesn't hang on his income: more essence on higher account levels.</summary>
    public int AmountAt(int player_level) => item_id == Items.Essence ? amount + 10 * player_level : amount;

    /// <summary>Minutes.</summary>
    public const int LongestWait = 180;

    /// <summary>How long a special gift is on its way.</summary>
    public TimeSpan Wait => TimeSpan.FromHours(gift_type == 0 ? 1 : 3);
}

/// <summary>How many gift boxes the player has opened today.</summary>
public sealed class p_gift(Row row)
{
    public int amount = row.Int(); public int Amount => amount;
}

/// <summary>The gift that the player may take next, and from when on.</summary>
public sealed class p_special_gift(Row row)
{
    public int gift_id = row.Int();
    public DateTime reward_time = row.Date(); public DateTime Reward_Time => reward_time;
}

/// <summary>A time in which gold and elixir are multiplied.</summary>
public sealed class r_hot_time(Row row)
{
    public int hot_time_id = row.Int(); public int Hot_Time_Id => hot_time_id;
    public string name = row.Text(); public string Name => name;
    public int hot_time_type = row.Int(); public int Hot_Time_Type => hot_time_type;
    public float increase_value1 = row.Float(); public float Increase_Value1 => increase_value1; // factor on gold
    public float increase_value2 = row.Float(); public float Increase_Value2 => increase_value2; // factor on elixir
    public DateTime open_time = row.Date(); public DateTime Open_Time => open_time;
    public DateTime close_time = row.Date(); public DateTime Close_Time => close_time;
    public string name_tk = row.Text();
}
