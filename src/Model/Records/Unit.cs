using System.Numerics;

namespace Model;

/// <summary>A companion. Get effects count while it is owned, join effects while it is in the party or exploring.</summary>
public sealed class r_unit(Row row)
{
    public int unit_id = row.Int();
    public int unit_class = row.Int(); // 1 attack, 2 defence
    public int rare_type = row.Int(); public int Rare_Type => rare_type;
    public int grade = row.Int(); public int Grade => grade;
    public int cost_num = row.Int(); public int Cost_Num => cost_num;
    public int cost = row.Int(); public int Cost => cost;
    public float cost_glowth = row.Float(); public float Cost_Glowth => cost_glowth;
    public int exceed_num = row.Int(); public int Exceed_Num => exceed_num; // for levels above 100
    public int exceed_cost = row.Int(); public int Exceed_Cost => exceed_cost;
    public float exceed_cost_glowth = row.Float(); public float Exceed_Cost_Glowth => exceed_cost_glowth;
    public int sell_num = row.Int(); public int Sell_Num => sell_num; // what a released copy pays
    public int sell_cost = row.Int(); public int Sell_Cost => sell_cost;
    public int link_num1 = row.Int();
    public int link_num2 = row.Int();
    public int link_cost1 = row.Int();
    public int link_cost2 = row.Int();
    public State.OPTION[] join_effect = row.Options(5, "join_effect#");
    public float[] join_effect_value = row.Floats(5, "join_effect#_value"); public float[] Join_Effect_Value => join_effect_value;
    public float[] join_effect_glowth = row.Floats(5, "join_effect#_glowth"); public float[] Join_Effect_Glowth => join_effect_glowth;
    public int[] join_effect_glowth_type = row.Ints(5, "join_effect#_glowth_type"); // 1: multiplied with every level, else added
    public State.OPTION[] get_effect = row.Options(4, "get_effect#");
    public float[] get_effect_value = row.Floats(4, "get_effect#_value"); public float[] Get_Effect_Value => get_effect_value;
    public float[] get_effect_glowth = row.Floats(4, "get_effect#_glowth"); public float[] Get_Effect_Glowth => get_effect_glowth;
    public int[] get_effect_glowth_type = row.Ints(4, "get_effect#_glowth_type"); // as above
    public int[] get_effect_exceed = row.Ints(4, "get_effect#_exceed"); // 1: counts and grows only above level 100
    public string unit_name_tk = row.Text();
    public int unit_age = row.Int();
    public int unit_height = row.Int();
    public int unit_weight = row.Int();
    public string unit_text_tk = row.Text();

    /// <summary>What the step from this level to the next costs.</summary>
    public BigInteger CostAt(int level) => Num.Grow(cost, cost_glowth, level - 1);

    /// <summary>What a linked companion pays besides.</summary>
    public BigInteger ExceedCostAt(int level) => Num.Grow(exceed_cost, exceed_cost_glowth, level - 100);
}

/// <summary>A line that a companion speaks.</summary>
public sealed class r_voice(Row row)
{
    public int unit_id = row.Int();
    public int type = row.Int(); // 1 get, 11 general, 15 greet, 16 link, 17 growth, 20 equip, 25 etc
    public int voice_id = row.Int();
    public string text = row.Text();
    public string voice_text_tk = row.Text();
}

/// <summary>A companion that a player owns.</summary>
public sealed class p_unit(Row row)
{
    /// <summary>Where he is. Who is away explores.</summary>
    public const int Free = 0, InParty = 1, Away = 2;

    public int player_uid = row.Int();
    public int unit_id = row.Int(); public int Unit_Id => unit_id;
    public int enhance_lv = row.Level(CompanionRule.HighestLevel); public int Enhance_Lv => enhance_lv;
    public int link = row.Int(); public int Link => link; // 1: linked, may rise above level 100
    public int is_join = row.Int(); public int Is_Join => is_join; // Free, InParty or Away
    public int amount = row.Int(); public int Amount => amount; // spare copies

    public void SetUnit(Row row) => Record.Refill(this, new p_unit(row));
}
