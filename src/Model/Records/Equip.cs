using System.Numerics;

namespace Model;

/// <summary>A piece of equipment with its three effect slots.</summary>
public sealed class r_equip(Row row)
{
    public int equip_id = row.Int(); public int Equip_Id => equip_id;
    public int item_id = row.Int(); public int Item_Id => item_id;
    public int item_amount = row.Int(); public int Item_Amount => item_amount;
    public State.OPTION[] equip_effect = row.Options(3, "equip_effect#");
    public float[] equip_effect_value = row.Floats(3, "equip_effect#_value"); public float[] Equip_Effect_Value => equip_effect_value;
    public float[] equip_effect_glowth = row.Floats(3, "equip_effect#_glowth"); public float[] Equip_Effect_Glowth => equip_effect_glowth;
    public int[] cool_time = row.Ints(3, "cool_time_#"); public int[] Cool_Time => cool_time; // seconds
    public float[] cool_time_glowth = row.Floats(3, "cool_time_#_glowth"); public float[] Cool_Time_Glowth => cool_time_glowth;
    public int[] equip_effect_max_level = row.Ints(3, "equip_effect#_max_level"); public int[] Equip_Effect_Max_Level => equip_effect_max_level;
    public int[] cost_num = row.Ints(3, "cost#_num"); public int[] Cost_Num => cost_num;
    public int[] cost = row.Ints(3, "cost#"); public int[] Cost => cost;
    public float[] cost_glowth = row.Floats(3, "cost#_glowth"); public float[] Cost_Glowth => cost_glowth;
    public string[] equip_effect_name = row.Texts(3, "equip_effect#_name");
    public string equip_name_tk = row.Text();

    /// <summary>What the step of a slot (from 0) from this level to the next costs.</summary>
    public BigInteger CostAt(int slot, int level) => Num.Grow(cost[slot], cost_glowth[slot], level - 1);
}

/// <summary>A step that lets the slots of a piece rise further.</summary>
public sealed class r_equip_limitbreak(Row row)
{
    public int equip_id = row.Int(); public int Equip_Id => equip_id;
    public int upgrade_level = row.Int(); public int Upgrade_level => upgrade_level; // the grade of the owned piece, less 2
    public State.OPTION equip_limitbreak_need_effect = row.Option(); // the slot effect that must have reached the level below
    public int limitbreak_effect_level = row.Int(); public int Limitbreak_Effect_Level => limitbreak_effect_level;
    public int cost_num = row.Int(); public int Cost_Num => cost_num;
    public int cost = row.Int(); public int Cost => cost;
    public int max_upgrade = row.Int(); public int Max_Upgrade => max_upgrade;
}

/// <summary>A further bonus that can be bought for a piece of equipment.</summary>
public sealed class r_equip_remodeling(Row row)
{
    public int equip_remodeling_id = row.Int(); public int Equip_Remodeling_Id => equip_remodeling_id;
    public int equip_id = row.Int(); public int Equip_Id => equip_id;
    public int item_id = row.Int(); public int Item_Id => item_id;
    public int item_amount = row.Int(); public int Item_Amount => item_amount;
    public State.OPTION equip_remodeling_effect = row.Option();
    public int equip_remodeling_effect_value = row.Int(); public int Equip_Remodeling_Effect_Value => equip_remodeling_effect_value;
    public int equip_remodeling_effect_glowth = row.Int(); public int Equip_Remodeling_Effect_Glowth => equip_remodeling_effect_glowth;
    public int cost_num = row.Int(); public int Cost_Num => cost_num;
    public int cost = row.Int(); public int Cost => cost;
    public float cost_glowth = row.Float(); public float Cost_Glowth => cost_glowth;
    public int max_level = row.Int(); public int Max_Level => max_level;
    public string equip_remodeling_name_tk = row.Text();

    /// <summary>What the step from this level to the next costs; the only price that may stand still.</summary>
    public BigInteger CostAt(int level)
    {
        BigInteger price = cost;
        for (int i = 1; i < level; i++) price = Num.MultiplyFloor(price, cost_glowth);
        return price;
    }
}

/// <summary>A step of a slot effect that grows in steps instead of evenly.</summary>
public sealed class r_equip_skill(Row row)
{
    public State.OPTION effect_id = row.Option();
    public int equip_level = row.Int(); public int Equip_Level => equip_level; // from this slot level on
    public BigInteger add_value = row.Big(); public BigInteger Add_Value => add_value;
}

/// <summary>A piece of equipment that the player owns.</summary>
public sealed class p_equip(Row row)
{
    public int equip_id = row.Int(); public int Equip_Id => equip_id;
    public int rare = row.Int(); public int Rare => rare; // 3 to 9
    public State.OPTION[] equip_effect = row.Options(3, "equip_effect#");
    public int[] equip_effect_level = row.Ints(3, "equip_effect#_level"); public int[] Equip_Effect_Level => equip_effect_level;
}

/// <summary>A remodeling that the player has bought.</summary>
public sealed class p_equip_remodeling(Row row)
{
    public int equip_remodeling_id = row.Int(); public int Equip_Remodeling_Id => equip_remodeling_id;
    public int equip_remodeling_level = row.Level(); public int Equip_Remodeling_Level => equip_remodeling_level;
}

/// <summary>When the player's store of memory stones is full.</summary>
public sealed class p_equip_memorystone(Row row)
{
    public DateTime max_time = row.Date(); public DateTime Max_Time => max_time;
}
