using System.Numerics;

namespace Model;

/// <summary>A costume as one gender wears it.</summary>
public sealed class r_costume(Row row)
{
    public int costume_id = row.Int(); public int Costume_Id => costume_id;
    public int origin_id = row.Int(); // the same for both genders
    public int item_id = row.Int(); public int Item_Id => item_id;
    public int costume_amount = row.Int(); public int Costume_Amount => costume_amount; // the price, which also decides the profile frame
    public int costume_cost = row.Int(); public int Costume_Cost => costume_cost; // elixir for the second level
    public float costume_cost_glowth = row.Float(); public float Costume_Cost_Glowth => costume_cost_glowth;
    public int costume_reward = row.Int(); public int Costume_Reward => costume_reward; // bonus on elixir, in percent
    public float costume_reward_glowth = row.Float(); public float Costume_Reward_Glowth => costume_reward_glowth;
    public int gender = row.Int(); // 0 male, 1 female
    public string costume_name_tk = row.Text();
    public State.OPTION frame_effect = row.Option(); public State.OPTION Frame_effect => frame_effect;
    public int frame_effect_value = row.Int(); public int Frame_effect_value => frame_effect_value;
    public string frame_text = row.Text();
    public string frame_text_tk = row.Text();
    public int costume_type = row.Int();

    public const int HighestLevel = 1000;

    public bool IsForSale => costume_type != 1;

    /// <summary>The elixir for the step from this level to the next.</summary>
    public BigInteger CostAt(int level) => Num.Grow(costume_cost, costume_cost_glowth, level - 1);
}

/// <summary>A costume that a player owns.</summary>
public sealed class p_costume(Row row)
{
    public int player_uid = row.Has("player_uid") ? row.Int() : 0;
    public int costume_id = row.Int(); public int Costume_Id => costume_id;
    public int costume_level = row.Level(r_costume.HighestLevel); public int Costume_Level => costume_level;
    public int wear = row.Int(); public int Wear => wear; // 1: worn

    public void CostTumeSetting(Row row)
    {
        int owner = player_uid;
        Record.Refill(this, new p_costume(row));
        if (!row.Has("player_uid")) player_uid = owner;
    }
}
