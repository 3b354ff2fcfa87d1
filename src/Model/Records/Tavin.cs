using System.Numerics;

namespace Model;

/// <summary>The rule of hero levels.</summary>
public sealed class r_tavin_level(Row row)
{
    public int basic_gold = row.Int(); public int Basic_Gold => basic_gold;
    public float add_gold_rate = row.Float(); public float Add_Gold_Rate => add_gold_rate;
    public int max_level = row.Int(); public int Max_Level => max_level;
    public int option_max_level = row.Int(); public int Option_Max_Level => option_max_level; // by how much bonuses may raise the highest level

    /// <summary>The gold for the step from this level to the next.</summary>
    public BigInteger CostAt(int level) => Num.Grow(basic_gold, add_gold_rate, level - 1);
}

/// <summary>The gold for the hero's next level, which the server works out.</summary>
public sealed class r_tavin_level_cost(Row row)
{
    public int tavin_level = row.Int(); public int Tavin_Level => tavin_level;
    public BigInteger cost_gold = row.Big(); public BigInteger Cost_gold => cost_gold;
    public void SetCost_Gold(BigInteger value) => cost_gold = value;
    public void SettingTavinLevelCost(Row row) => Record.Refill(this, new r_tavin_level_cost(row));
}

/// <summary>The rule of hero enhances. The cost grows by another factor in each section of levels.</summary>
public sealed class r_tavin_enhance(Row row)
{
    public int item_id = row.Int(); public int Item_Id => item_id;
    public int cost = row.Int(); public int Cost => cost;
    public int[] ev_section = row.Ints(3, "ev#_section"); public int[] Ev_Section => ev_section; // the last level of each section
    public float[] glowth = row.Floats(3, "glowth#"); public float[] Glowth => glowth;
    public float add_attack_rate = row.Float(); public float Add_Attack_Rate => add_attack_rate; // factor for every level

    /// <summary>The price of the step from this enhance to the next.</summary>
    public BigInteger CostAt(int enhance) => HeroGrowth.EnhanceCost(enhance, cost, ev_section, glowth);

    /// <summary>What an evolution costs beside its own item: as if one enhance had come with each earlier one.</summary>
    public BigInteger EvolutionCostAt(int evolution) => HeroGrowth.EvolutionCost(11 * evolution + 10, cost, ev_section, glowth);
}

/// <summary>The rule of hero evolutions, made like that of enhances.</summary>
public sealed class r_tavin_evolution(Row row)
{
    public int item_id = row.Int(); public int Item_Id => item_id;
    public int cost = row.Int(); public int Cost => cost;
    public int[] ev_section = row.Ints(2, "ev#_section"); public int[] Ev_Section => ev_section;
    public float[] glowth = row.Floats(2, "glowth#"); public float[] Glowth => glowth;
    public float add_attack_rate = row.Float(); public float Add_Attack_Rate => add_attack_rate;

    /// <summary>The price of the step from this evolution to the next.</summary>
    public BigInteger CostAt(int evolution) => HeroGrowth.EvolutionCost(evolution, cost, ev_section, glowth);
}

/// <summary>How the hero's values grow: with every level (section 1), and faster after every tenth (section 10).</summary>
public sealed class r_tavin_growth_rate(Row row)
{
    public int lv_section = row.Int(); public int Lv_Section => lv_section;
    public float attack_growth = row.Float(); public float Attack_Growth => attack_growth;
    public float attack_growth_10 = row.Float(); public float Attack_Growth_10 => attack_growth_10;
    public float hp_growth = row.Float(); public float Hp_Growth => hp_growth;
    public float hp_growth_10 = row.Float(); public float Hp_Growth_10 => hp_growth_10;
}

/// <summary>The hero's attack and hit points before bonuses, which the server works out.</summary>
public sealed class r_tavin_stat(Row row)
{
    public BigInteger attack = row.Big(); public BigInteger Attack => attack;
    public BigInteger hp = row.Big(); public BigInteger Hp => hp;

    public void SettingTavinLevel(Row row) => Record.Refill(this, new r_tavin_stat(row));
}

/// <summary>A player's hero.</summary>
public sealed class p_tavin(Row row)
{
    public int player_uid = row.Int();
    public int tavin_level = row.Level(); public int Tavin_Level => tavin_level;
    public int tavin_enhance = row.Level(HeroGrowth.HighestEnhance); public int Tavin_Enhance => tavin_enhance;
    public int tavin_evolution = row.Level(HeroGrowth.HighestEvolution); public int Tavin_Evolution => tavin_evolution;
    public int attack = row.Int(); public int Attack => attack;
    public int hp = row.Int(); public int Hp => hp;
    public int attack_speed = row.Int(); public int Attack_Speed => attack_speed; // 800 is the plain pace
    public int critical_rate = row.Int(); public int Critical_Rate => critical_rate; // percent
    public int critical_damage = row.Int(); public int Critical_Damage => critical_damage; // percent
    public int move_speed = row.Int(); public int Move_Speed => move_speed;
}
