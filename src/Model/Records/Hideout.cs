/*
 * Holds the figures for the hide-out, where builders carry out the steps of buildings and
 * completed builds add to bonuses. Records starting with r_ describe prices, times and effects,
 * and those starting with p_ hold what the player has or has reached. A record fills its fields
 * from a Row as it is constructed. Only p_build_effect has logic: its two checks tell a job's
 * state and whether its time has come, and neither changes the job.
 */
namespace Model;

/// <summary>A step of a building.</summary>
public sealed class r_build(Row row)
{
    public int build_id = row.Int();
    public int build_lv = row.Int(); public int Build_Lv => build_lv;
    /// <summary>
    /// An item id, not an amount; how much of that material is needed stands in cost_count.
    /// </summary>
    public int cost = row.Int(); public int Cost => cost; // the material
    public int cost_count = row.Int(); public int Cost_Count => cost_count;
    /// <summary>
    /// A length in minutes, whereas p_build_effect.complete_time is the moment at which a job ends.
    /// </summary>
    public int build_time = row.Int(); public int Build_Time => build_time; // minutes
    public int complete_cost1 = row.Int(); public int Complete_Cost1 => complete_cost1;
    public int complete_cost1_count = row.Int(); public int Complete_Cost1_Count => complete_cost1_count;
    public int complete_cost2 = row.Int(); public int Complete_Cost2 => complete_cost2;
    public int complete_cost2_count = row.Int(); public int Complete_Cost2_Count => complete_cost2_count;
}

/// <summary>What another material or another effect for an idle builder costs: either of two prices.</summary>
public sealed class r_build_change(Row row)
{
    /// <summary>
    /// Take id and count from the same pair: price 1 or price 2 pays for the change, not both
    /// together.
    /// </summary>
    public int material_change_cost1 = row.Int(); public int Material_Change_Cost1 => material_change_cost1;
    public int material_change_cost1_count = row.Int(); public int Material_Change_Cost1_Count => material_change_cost1_count;
    public int material_change_cost2 = row.Int(); public int Material_Change_Cost2 => material_change_cost2;
    public int material_change_cost2_count = row.Int(); public int Material_Change_Cost2_Count => material_change_cost2_count;
    /// <summary>
    /// The same two-price scheme for changing the effect, which is called "stat" here and "effect"
    /// in p_build_change_free.
    /// </summary>
    public int stat_change_cost1 = row.Int(); public int Stat_Change_Cost1 => stat_change_cost1;
    public int stat_change_cost1_count = row.Int(); public int Stat_Change_Cost1_Count => stat_change_cost1_count;
    public int stat_change_cost2 = row.Int(); public int Stat_Change_Cost2 => stat_change_cost2;
    public int stat_change_cost2_count = row.Int(); public int Stat_Change_Cost2_Count => stat_change_cost2_count;
}

/// <summary>A bonus that buildings may add.</summary>
public sealed class r_build_effect(Row row)
{
    public int effect_id = row.Int();
}

/// <summary>A builder.</summary>
public sealed class r_builder(Row row)
{
    public int builder_id = row.Int(); public int Builder_Id => builder_id;
    public int effect_1 = row.Int(); public int Effect_1 => effect_1;
    public int effect_2 = row.Int(); public int Effect_2 => effect_2;
    public int open_lv = row.Int(); public int Open_Lv => open_lv;
    public int buy_cost = row.Int(); public int Buy_Cost => buy_cost;
    public int buy_cost_count = row.Int(); public int Buy_Cost_Count => buy_cost_count;
    public string builder_name_tk = row.Text();
}

/// <summary>What a builder level saves, and what it costs.</summary>
public sealed class r_builder_effect(Row row)
{
    public int builder_lv = row.Int(); public int Builder_Lv => builder_lv;
    public int effect_1 = row.Int(); public int Effect_1 => effect_1;
    /// <summary>
    /// A percentage and not a fraction, so divide by 100 before multiplying: 2.5 of an amount of
    /// 200 saves 5. It is a float because parts of a percent can occur.
    /// </summary>
    public float effect_1_value = row.Float(); public float Effect_1_Value => effect_1_value; // percent
    public int effect_2 = row.Int(); public int Effect_2 => effect_2;
    public float effect_2_value = row.Float(); public float Effect_2_Value => effect_2_value; // percent
    public int enhance_cost = row.Int(); public int Enhance_Cost => enhance_cost;
    public int enhance_cost_count = row.Int(); public int Enhance_Cost_Count => enhance_cost_count;
}

/// <summary>How the hide-out looks while fewer builds than build_count are complete.</summary>
public sealed class r_hideout_step(Row row)
{
    public int hide_step_id = row.Int(); public int Hide_Step_Id => hide_step_id;
    /// <summary>
    /// An upper limit that is itself excluded. With steps at 5 and 10, four complete builds show
    /// the first and five show the second. From ten on no step matches, so the reader needs an
    /// answer for that case.
    /// </summary>
    public int build_count = row.Int(); public int Build_Count => build_count;
    public int image_id = row.Int(); public int Image_id => image_id;
}

/// <summary>A builder that the player has.</summary>
public sealed class p_builder(Row row)
{
    public int builder_id = row.Int(); public int Builder_Id => builder_id;
    /// <summary>
    /// The player's level of this builder; r_builder_effect calls its level builder_lv.
    /// </summary>
    public int enhance_lv = row.Int(); public int Enhance_Lv => enhance_lv;
}

/// <summary>A builder's job.</summary>
public sealed class p_build_effect(Row row)
{
    public int effect_id = row.Int();
    /// <summary>
    /// What this single job brings; the sum over completed builds is kept in p_build_effect_value.
    /// </summary>
    public int effect_value = row.Int(); public int Effect_Value => effect_value;
    public int build_id = row.Int();
    public int step_id = row.Int(); public int Step_Id => step_id;
    public int builder_id = row.Int(); public int Builder_Id => builder_id;
    public DateTime complete_time = row.Date(); public DateTime Complete_Time => complete_time;
    public int complete = row.Int(); public int Complete => complete; // 2 idle, 0 running

    /// <summary>
    /// Compares with the raw state number, so CheckComplete(0) asks whether the job is running and
    /// CheckComplete(2) whether the builder is idle.
    /// </summary>
    public bool CheckComplete(int value) => complete == value;

    /// <summary>
    /// True from the very second of the end on, as the comparison includes equality. It ignores the
    /// complete field, so ask CheckComplete(0) too when only a running job counts. DateTime
    /// compares ticks without regard to time zone, so both times must be in the same one.
    /// </summary>
    public bool CheckEndTime(DateTime serverTime) => complete_time <= serverTime;
}

/// <summary>What all completed builds have added to a bonus.</summary>
public sealed class p_build_effect_value(Row row)
{
    public int effect_id = row.Int();
    /// <summary>
    /// Already a total, so don't add the effect_value of finished jobs to it again.
    /// </summary>
    public int effect_value = row.Int(); public int Effect_Value => effect_value;
    public int build_count = row.Int(); public int Build_Count => build_count;
}

/// <summary>Whether today's free changes are used (1).</summary>
public sealed class p_build_change_free(Row row)
{
    /// <summary>
    /// Anything but 1 means that the free change of material is still open. The record carries no
    /// date, so it can't tell by itself that a new day has begun.
    /// </summary>
    public int material = row.Int(); public int Material => material;
    /// <summary>
    /// Counted apart from material: using one free change leaves the other open.
    /// </summary>
    public int effect = row.Int();
}

/// <summary>The step that a building has reached.</summary>
public sealed class p_build_step(Row row)
{
    /// <summary>
    /// Together with step_id this tells how far one building has come; the price and time of steps
    /// are in r_build.
    /// </summary>
    public int build_id = row.Int();
    public int step_id = row.Int();
}
