using System.Numerics;

namespace Model;

/// <summary>A relic.</summary>
public sealed class r_treasure(Row row)
{
    /// <summary>What finding one costs, in dia.</summary>
    public const int Price = 300;

    public int treasure_id = row.Int(); public int Treasure_Id => treasure_id;
    public int cost_num = row.Int(); public int Cost_Num => cost_num;
    public int cost = row.Int(); public int Cost => cost;
    public int cost_unit = row.Int(); public int Cost_Unit => cost_unit;
    public float cost_glowth = row.Float(); public float Cost_Glowth => cost_glowth;
    public State.OPTION hold_effect = row.Option(); public State.OPTION Hold_Effect => hold_effect;
    public float hold_effect_value = row.Float(); public float Hold_Effect_Value => hold_effect_value;
    public float hold_effect_glowth = row.Float(); public float Hold_Effect_Glowth => hold_effect_glowth;
    public int hold_effect_type = row.Int(); public int Hold_Effect_Type => hold_effect_type; // 0: multiplied with every level, else added
    public int max_level = row.Int(); public int Max_Level => max_level;
    public string treasure_name_tk = row.Text();

    /// <summary>What the step from this level to the next costs.</summary>
    public BigInteger CostAt(int level) => Num.Grow(cost, cost_glowth, level - 1);
}

/// <summary>The price of a relic's next level, which the server works out.</summary>
public sealed class r_treasure_cost(Row row)
{
    public int treasure_level = row.Int(); public int Treasure_Level => treasure_level;
    public BigInteger cost = row.Big(); public BigInteger Cost => cost;
    public void SetCost(BigInteger value) => cost = value;
    public void SettingTreasureCost(Row row) => Record.Refill(this, new r_treasure_cost(row));
}

/// <summary>The level of a relic that the player owns.</summary>
public sealed class p_treasure(Row row)
{
    public int treasure_id = row.Int(); public int Treasure_Id => treasure_id;
    public int level = row.Level(); public int Level => level;
    public void SetLevel(int value) => level = value;
    public void TreasureSetting(Row row) => Record.Refill(this, new p_treasure(row));
}
