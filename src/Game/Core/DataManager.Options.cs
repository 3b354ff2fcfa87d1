/*
 * Turns the player's records into stat bonuses, one list for each kind, and joins these into
 * p_option_list. Login refills all of them as its last step, once the records and the account's
 * gender are set. A later reply refills just the kinds whose table it has, so its records must be
 * stored before RefillOptions is called.
 */
using System.Numerics;

namespace Game;

// All stat bonuses: a list for each kind, and one that joins them, from which sums are taken.
public sealed partial class DataManager
{
    /// <summary>
    /// Made anew from the other lists at a refill, so a bonus added here directly is lost then.
    /// </summary>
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

    /// <summary>The list of each kind, the table from whose records it is made, and what they give.</summary>
    (List<p_option> List, string Records, Func<IEnumerable<(OPTION Option, BigInteger Value)>> Given)[] Bonuses =>
    [
        (p_unit_option_list, "p_unit", () => BonusRule.OfCompanions(this, p_unit_list.Values)),
        (p_treasure_option_list, "p_treasure", () => BonusRule.OfRelics(this, p_treasure_list.Values)),
        (p_tavin_skill_option_list, "p_tavin_skill", () => BonusRule.OfSkills(this, p_tavin_skill_list.Values)),
        (p_costume_option_list, "p_costume", () => BonusRule.OfCostumes(this, p_account.gender, p_costume_list.Values)),
        (p_costume_profile_option_list, "p_costume", () => BonusRule.OfFrames(this, p_account.gender, p_costume_list.Values)),
        (p_equip_remodeling_option_list, "p_equip_remodeling", () => BonusRule.OfRemodelings(this, p_equip_remodeling_list)),
        (p_equip_skill_option_list, "p_equip", () => BonusRule.OfEquipment(this, p_equip_list)),
        (p_ancient_equip_set_option_list, "p_ancient_equip", () => AncientRule.OfSets(this, p_ancient_equip_list)),
        (p_ancient_power_option_list, "p_ancient_equip", () => AncientRule.OfPower(this, p_ancient_equip_list)),
        (p_build_option_list, "p_build_effect_value", () => BonusRule.OfBuildings(p_build_effect_value_list)),
    ];

    /// <summary>Works out all bonuses from the records.</summary>
    public void RefillOptions() => RefillOptions(static _ => true);

    /// <summary>Works out those whose records a reply has brought.</summary>
    public void RefillOptions(Row reply) => RefillOptions(reply.Has);

    void RefillOptions(Predicate<string> isNew)
    {
        // The property builds a new array at each read, so it is read once. Its rules are lambdas:
        // a kind that isn't refilled costs no calculation.
        var all = Bonuses;
        // Without a matching table the joined list still holds and stays untouched.
        if (!Array.Exists(all, bonus => isNew(bonus.Records))) return;
        // p_costume and p_ancient_equip feed two kinds each, so one table can refill two lists.
        foreach (var bonus in all)
            if (isNew(bonus.Records)) Fill(bonus.List, bonus.Given());
        // Clearing drops the old entries of the refilled kinds; the unchanged kinds come back from
        // their own lists.
        p_option_list.Clear();
        foreach (var bonus in all) p_option_list.AddRange(bonus.List);
    }

    void Fill(List<p_option> list, IEnumerable<(OPTION Option, BigInteger Value)> bonuses)
    {
        list.Clear();
        // An option without a row in r_option_list is dropped silently, and its bonus is missing
        // from the sums.
        foreach (var (option, value) in bonuses)
            if (r_option_list.Find(o => o.option_id == option) is { } shown) list.Add(new(option, value, shown.option_value, shown.option_battle));
    }
}
