namespace Game;

// All stat bonuses. Each feature fills its own list; whoever needs sums joins them first.
public sealed partial class DataManager
{
    public List<p_option> p_option_list { get; } = [];
    public List<p_option> p_unit_option_list { get; } = [];
    public List<p_option> p_treasure_option_list { get; } = [];
    public List<p_option> p_tavin_skill_option_list { get; } = [];
    public List<p_option> p_costume_option_list { get; } = [];
    public List<p_option> p_costume_profile_option_list { get; } = [];
    public List<p_option> p_equip_remodeling_option_list { get; } = [];
    public List<p_option> p_equip_skill_option_list { get; } = [];
    public List<p_option> p_ancient_equip_set_option_list { get; } = [];
    public List<p_option> p_ancient_power_option_list { get; } = [];
    public List<p_option> p_build_option_list { get; } = [];

    /// <summary>The lists that the features fill.</summary>
    List<p_option>[] FeatureOptions =>
    [
        p_unit_option_list, p_treasure_option_list, p_tavin_skill_option_list, p_costume_option_list, p_costume_profile_option_list,
        p_equip_remodeling_option_list, p_equip_skill_option_list, p_ancient_equip_set_option_list, p_ancient_power_option_list,
    ];

    /// <summary>The records from which bonuses are worked out.</summary>
    static readonly string[] Sources =
    [
        "p_unit", "p_treasure", "p_tavin_skill", "p_costume", "p_equip", "p_equip_remodeling", "p_ancient_equip", "p_build_effect_value",
    ];

    public static bool HasBonuses(Row reply) => Array.Exists(Sources, reply.Has);

    /// <summary>Works out all bonuses from the records.</summary>
    public void RefillOptions()
    {
        foreach (List<p_option> options in FeatureOptions) options.Clear();
        UnitBonus.Refill();
        SkillBonus.Refill();
        CostumeBonus.Refill();
        RelicBonus.Refill();
        AncientBonus.Refill();
        EquipBonus.Refill();
        BuildOption();
        AllOption();
    }

    /// <summary>Joins all lists anew. Sums are taken from the last join.</summary>
    public List<p_option> AllOption()
    {
        p_option_list.Clear();
        foreach (List<p_option> options in FeatureOptions) p_option_list.AddRange(options);
        p_option_list.AddRange(p_build_option_list);
        return p_option_list;
    }

    /// <summary>Makes the buildings' bonuses.</summary>
    public void BuildOption()
    {
        p_build_option_list.Clear();
        foreach (p_build_effect_value effect in p_build_effect_value_list)
        {
            r_option option = r_option_list.Single(o => (int)o.option_id == effect.effect_id);
            p_build_option_list.Add(new p_option(option.option_id, Num.OptionValueConversionBigInt_Multiply(effect.effect_value), option.option_value, option.option_battle));
        }
    }
}
