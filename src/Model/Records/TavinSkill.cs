using System.Numerics;

namespace Model;

/// <summary>A skill of the hero.</summary>
public sealed class r_tavin_skill(Row row)
{
    public int skill_id = row.Int();
    public int skill_type = row.Int();
    public int need_level = row.Int(); public int Need_Level => need_level; // 0 for any
    public int need_enhance = row.Int(); public int Need_Enhance => need_enhance; // 0 for any
    public int cost_num = row.Int(); public int Cost_Num => cost_num;
    public float cost = row.Float(); public float Cost => cost; // times 1,000 to the power of cost_mark
    public int cost_mark = row.Int(); public int Cost_Mark => cost_mark;
    public float cost_glowth = row.Float(); public float Cost_Glowth => cost_glowth;
    public State.OPTION skill_effect = row.Option();
    public float skill_effect_value = row.Float(); public float Skill_Effect_Value => skill_effect_value;
    public float skill_effect_glowth = row.Float(); public float Skill_Effect_Glowth => skill_effect_glowth;
    public int maintain_time = row.Int(); public int Maintain_Time => maintain_time; // seconds
    public float maintain_time_glowth = row.Float(); public float Maintain_Time_Glowth => maintain_time_glowth;
    public float ccol_time = row.Float(); public float Ccol_Time => ccol_time; // seconds
    public float cool_time_glowth = row.Float(); public float Cool_Time_Glowth => cool_time_glowth;
    public int skill_effect_max_level = row.Int();
    public string skill_name_tk = row.Text();

    /// <summary>What the step from this level to the next costs; learning the skill is the step from 0.</summary>
    public BigInteger CostAt(int level) => Num.Grow(Num.Unmark(cost, cost_mark), cost_glowth, level);
}

/// <summary>The level of a skill that a player's hero has learned.</summary>
public sealed class p_tavin_skill(Row row)
{
    public int player_uid = row.Int();
    public int skill_id = row.Int(); public int Skill_Id => skill_id;
    public int skill_level = row.Level(); public int Skill_Level => skill_level;

    public void TavinSkillSetting(Row row) => Record.Refill(this, new p_tavin_skill(row));
}
