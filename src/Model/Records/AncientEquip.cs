/*
 * Turns table rows into records for ancient equipment: the pieces, their sets, the bonuses and
 * levels of ancient power, and the pieces a player owns. Field initializers read the whole row
 * while a record is made, and no method uses the row later, so the record doesn't hold on to it.
 * The types refer to each other by id alone. An owned piece looks up its definition once, when it
 * is made or refilled, and copies the set's id from it, so the definitions must be loaded before
 * the player's rows.
 */
using System.Numerics;

namespace Model;

/// <summary>A piece of ancient equipment.</summary>
public sealed class r_ancient_equip(Row row)
{
    /// <summary>
    /// The key by which an owned piece finds its definition. The lookup demands exactly one match,
    /// so ids must not repeat in the table.
    /// </summary>
    public int ancient_equip_id = row.Int(); public int Ancient_Equip_Id => ancient_equip_id;
    public string ancient_equip_name = row.Text();
    /// <summary>
    /// Names the r_ancient_equip_set this piece counts towards. p_ancient_equip takes over a copy
    /// of it.
    /// </summary>
    public int ancient_equip_set_id = row.Int();
    public int upgrade_count = row.Int(); public int Upgrade_Count => upgrade_count; // copies for a level
    public int upgrade_max = row.Int(); public int Upgrade_Max => upgrade_max;
    public int cost_num_1 = row.Int(); public int Cost_Num_1 => cost_num_1;
    /// <summary>
    /// The base that CostAt hands to Num.Grow, together with cost_glowth and the level less one:
    /// level 1 passes 0 and level 5 passes 4. The result is a BigInteger, so a grown cost may
    /// exceed the range of this int.
    /// </summary>
    public int cost_1 = row.Int(); public int Cost_1 => cost_1;
    public float cost_glowth = row.Float(); public float Cost_Glowth => cost_glowth;
    public int cost_num_2 = row.Int(); public int Cost_Num_2 => cost_num_2; // one of it also pays a level
    /// <summary>
    /// CostAt leaves this second cost out: it works from cost_1 and cost_glowth only.
    /// </summary>
    public int cost_2 = row.Int(); public int Cost_2 => cost_2;
    public int combat_power = row.Int(); public int Combat_Power => combat_power; // power points for every level
    public string tk = row.Text();

    /// <summary>What the step from this level to the next costs.</summary>
    public BigInteger CostAt(int level) => Num.Grow(cost_1, cost_glowth, level - 1);
}

/// <summary>A set of six ancient pieces, with a bonus each for two, four and six of them.</summary>
public sealed class r_ancient_equip_set(Row row)
{
    public int ancient_equip_set_id = row.Int();
    public string ancient_equip_set_name = row.Text();
    /// <summary>
    /// Each bonus is a group of five fields: the option, the pieces it takes, the value, its growth
    /// and its highest level. The number of pieces comes from the row, so the table decides the
    /// thresholds, not this class.
    /// </summary>
    public State.OPTION set_effect1 = row.Option();
    public int set_effect1_equip_count = row.Int(); public int Set_Effect1_Equip_Count => set_effect1_equip_count;
    public int set_effect1_value = row.Int(); public int Set_Effect1_Value => set_effect1_value;
    public float set_effect1_glowth = row.Float(); public float Set_Effect1_Glowth => set_effect1_glowth;
    public int set_effect1_max_level = row.Int(); public int Set_Effect1_Max_Level => set_effect1_max_level;
    public State.OPTION set_effect2 = row.Option();
    public int set_effect2_equip_count = row.Int(); public int Set_Effect2_Equip_Count => set_effect2_equip_count;
    public int set_effect2_value = row.Int(); public int Set_Effect2_Value => set_effect2_value;
    public float set_effect2_glowth = row.Float(); public float Set_Effect2_Glowth => set_effect2_glowth;
    public int set_effect2_max_level = row.Int(); public int Set_Effect2_Max_Level => set_effect2_max_level;
    public State.OPTION set_effect3 = row.Option();
    public int set_effect3_equip_count = row.Int(); public int Set_Effect3_Equip_Count => set_effect3_equip_count;
    public int set_effect3_value = row.Int(); public int Set_Effect3_Value => set_effect3_value;
    public float set_effect3_glowth = row.Float(); public float Set_Effect3_Glowth => set_effect3_glowth;
    public int set_effect3_max_level = row.Int(); public int Set_Effect3_Max_Level => set_effect3_max_level;
    public string tk = row.Text();
}

/// <summary>The five bonuses that the ancient power level gives.</summary>
public sealed class r_ancient_power(Row row)
{
    public int ancient_power_id = row.Int();
    /// <summary>
    /// These groups differ from those of a set: a needed level stands in place of the piece count,
    /// and there is no highest level.
    /// </summary>
    public State.OPTION ancient_power_set_effect1 = row.Option();
    public int set_effect1_need_level = row.Int(); public int Set_Effect1_Need_Level => set_effect1_need_level;
    public int set_effect1_value = row.Int(); public int Set_Effect1_Value => set_effect1_value;
    public float set_effect1_glowth = row.Float(); public float Set_Effect1_Glowth => set_effect1_glowth;
    public State.OPTION ancient_power_set_effect2 = row.Option();
    public int set_effect2_need_level = row.Int(); public int Set_Effect2_Need_Level => set_effect2_need_level;
    public int set_effect2_value = row.Int(); public int Set_Effect2_Value => set_effect2_value;
    public float set_effect2_glowth = row.Float(); public float Set_Effect2_Glowth => set_effect2_glowth;
    public State.OPTION ancient_power_set_effect3 = row.Option();
    public int set_effect3_need_level = row.Int(); public int Set_Effect3_Need_Level => set_effect3_need_level;
    public int set_effect3_value = row.Int(); public int Set_Effect3_Value => set_effect3_value;
    public float set_effect3_glowth = row.Float(); public float Set_Effect3_Glowth => set_effect3_glowth;
    public State.OPTION ancient_power_set_effect4 = row.Option();
    public int set_effect4_need_level = row.Int(); public int Set_Effect4_Need_Level => set_effect4_need_level;
    public int set_effect4_value = row.Int(); public int Set_Effect4_Value => set_effect4_value;
    public float set_effect4_glowth = row.Float(); public float Set_Effect4_Glowth => set_effect4_glowth;
    public State.OPTION ancient_power_set_effect5 = row.Option();
    public int set_effect5_need_level = row.Int(); public int Set_Effect5_Need_Level => set_effect5_need_level;
    public int set_effect5_value = row.Int(); public int Set_Effect5_Value => set_effect5_value;
    public float set_effect5_glowth = row.Float(); public float Set_Effect5_Glowth => set_effect5_glowth;
}

/// <summary>An ancient power level and the points it needs.</summary>
public sealed class r_ancient_power_data(Row row)
{
    public int ancient_power_level = row.Int(); public int Ancient_Power_Level => ancient_power_level;
    public int ancient_power_exp = row.Int(); public int Ancient_Power_Exp => ancient_power_exp;
}

/// <summary>An ancient piece that the player owns.</summary>
public sealed class p_ancient_equip(Row row)
{
    /// <param name="pieces">The ancient equipment there is: exactly one piece of it must have the row's id.</param>
    public p_ancient_equip(Row row, IEnumerable<r_ancient_equip> pieces) : this(row) =>
        ancient_equip_set_id = Record.One(pieces, piece => piece.ancient_equip_id == ancient_equip_id, $"r_ancient_equip {ancient_equip_id}").ancient_equip_set_id;

    /// <summary>
    /// Filled by an initializer, which runs before the body of the two-argument constructor, so the
    /// lookup there already sees the row's id.
    /// </summary>
    public int ancient_equip_id = row.Int();
    /// <summary>
    /// Not read from the row: it stays 0 when only a row is given, and the constructor with the
    /// definitions fills it. It is a copy, so it doesn't follow a later change of ancient_equip_id.
    /// </summary>
    public int ancient_equip_set_id; public int Ancient_Equip_Set_Id => ancient_equip_set_id;
    public int amount = row.Int(); // spare copies
    public int enhance_lv = row.Level(); public int Enhance_Lv => enhance_lv;
    /// <summary>
    /// The new record is built completely, lookup included, before Refill is called. If that fails,
    /// this one keeps its old values, and whoever holds this object goes on holding the same one.
    /// </summary>
    public void SetAncientEquip(Row row, IEnumerable<r_ancient_equip> pieces) => Record.Refill(this, new p_ancient_equip(row, pieces));
    /// <summary>
    /// Changes the level alone and takes the value as given. The limit, upgrade_max, is in
    /// r_ancient_equip, to which this record keeps no reference.
    /// </summary>
    public void SetEnhanceLv(int value) => enhance_lv = value;
}
