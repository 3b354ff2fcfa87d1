namespace Game;

// All stat bonuses: a list for each kind, and one that joins them, from which sums are taken.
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
        p_equip_remodeling_option_list, p_equip_skill_option_list, p_ancient_equip_set_option_list, p_ancient_power_option_list, p_build_option_list,
    ];

    /// <summary>What works out the bonuses of each kind, and the tables from whose records it does so.</summary>
    static readonly (string[] Records, Action Refill)[] Bonuses =
    [
        (["p_unit"], UnitBonus.Refill),
        (["p_tavin_skill"], SkillBonus.Refill),
        (["p_costume"], CostumeBonus.Refill),
        (["p_treasure"], RelicBonus.Refill),
        (["p_ancient_equip"], AncientBonus.Refill),
        (["p_equip", "p_equip_remodeling"], EquipBonus.Refill),
        (["p_build_effect_value"], static () => Data.BuildOption()),
    ];

    /// <summary>Works out all bonuses from the records.</summary>
    public void RefillOptions() => Refill(Bonuses);

    /// <summary>Works out those whose records a reply has brought.</summary>
    public void RefillOptions(Row reply) => Refill([.. Bonuses.Where(bonus => Array.Exists(bonus.Records, reply.Has))]);

    void Refill((string[] Records, Action Refill)[] bonuses)
    {
        if (bonuses.Length == 0) return;
        foreach (var bonus in bonuses) bonus.Refill();
        p_option_list.Clear();
        foreach (List<p_option> options in FeatureOptions) p_option_list.AddRange(options);
    }

    /// <summary>Makes the buildings' bonuses.</summary>
    void BuildOption()
    {
        p_build_option_list.Clear();
        foreach (p_build_effect_value effect in p_build_effect_value_list)
        {
            r_option option = r_option_list.Single(o => (int)o.option_id == effect.effect_id);
            p_build_option_list.Add(new p_option(option.option_id, Num.OptionValueConversionBigInt_Multiply(effect.effect_value), option.option_value, option.option_battle));
        }
    }
}
