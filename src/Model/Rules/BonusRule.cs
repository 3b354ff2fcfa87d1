using System.Numerics;
using static Model.State;

namespace Model;

/// <summary>
/// What a player's things give him, as fixed-point numbers. The game shows and uses it, and the server works it out by itself: nobody has to
/// believe what another's game says.
/// </summary>
public static class BonusRule
{
    /// <summary>Companions give some of it while they are owned, more while they are in the party or explore.</summary>
    public static IEnumerable<(OPTION Option, BigInteger Value)> OfCompanions(ReferenceData world, IEnumerable<p_unit> owned)
    {
        foreach (var (rule, unit) in Known(world.r_unit_list, owned, r => r.unit_id, u => u.unit_id))
        {
            for (int i = 0; i < rule.get_effect.Length; i++)
                if (rule.get_effect[i] != OPTION.NONE && !IsLocked(rule, i, unit)) yield return (rule.get_effect[i], Held(rule, i, unit.enhance_lv));
            for (int i = 0; i < rule.join_effect.Length && unit.is_join != p_unit.Free; i++)
                if (rule.join_effect[i] != OPTION.NONE) yield return (rule.join_effect[i], Joined(rule, i, unit.enhance_lv));
        }
    }

    /// <summary>Whether only a link opens this bonus.</summary>
    public static bool IsLocked(r_unit rule, int i, p_unit? owned) => rule.get_effect_exceed[i] == 1 && owned is not { link: not 0 };

    /// <summary>
    /// What owning a companion gives at a level. From the level of the link on, only attack, hit points and what the link has opened grow.
    /// </summary>
    public static BigInteger Held(r_unit rule, int i, int level)
    {
        int steps = level - 1;
        if (rule.get_effect_exceed[i] == 1) steps = level - CompanionRule.LinkLevel;
        else if (rule.get_effect[i] is not (OPTION.ATTACK_UP or OPTION.HP_UP)) steps = Math.Min(steps, CompanionRule.LinkLevel - 1);
        return Grown(Num.OptionValueConversionBigInt_Multiply(rule.get_effect_value[i]), rule.get_effect_glowth[i], rule.get_effect_glowth_type[i] == 1, steps);
    }

    /// <summary>What a companion's company gives at a level.</summary>
    public static BigInteger Joined(r_unit rule, int i, int level) =>
        Grown(Num.OptionValueConversionBigInt_Multiply(rule.join_effect_value[i]), rule.join_effect_glowth[i], rule.join_effect_glowth_type[i] == 1, level - 1);

    public static IEnumerable<(OPTION Option, BigInteger Value)> OfRelics(ReferenceData world, IEnumerable<p_treasure> owned) =>
        Known(world.r_treasure_list, owned, r => r.treasure_id, t => t.treasure_id).Select(known => (known.Rule.hold_effect, Of(known.Rule, known.Owned.level)));

    /// <summary>What a relic gives at a level.</summary>
    public static BigInteger Of(r_treasure relic, int level) => Raise(relic, Num.OptionValueConversionBigInt_Multiply(relic.hold_effect_value), level - 1);

    /// <summary>What this becomes with so many more levels.</summary>
    public static BigInteger Raise(r_treasure relic, BigInteger value, int levels) => Grown(value, relic.hold_effect_glowth, relic.hold_effect_type == 0, levels);

    public static IEnumerable<(OPTION Option, BigInteger Value)> OfSkills(ReferenceData world, IEnumerable<p_tavin_skill> learned) =>
        Known(world.r_tavin_skill_list, learned, r => r.skill_id, s => s.skill_id).Select(known => (known.Rule.skill_effect, Of(known.Rule, known.Owned.skill_level)));

    /// <summary>What so many levels of a skill give.</summary>
    public static BigInteger Of(r_tavin_skill skill, int levels) => Num.OptionValueConversionBigInt_Multiply(skill.skill_effect_value) * levels;

    /// <summary>Costumes in the cut of the hero's gender bring elixir.</summary>
    public static IEnumerable<(OPTION Option, BigInteger Value)> OfCostumes(ReferenceData world, int gender, IEnumerable<p_costume> owned) =>
        Fitting(world, gender, owned).Select(known => (OPTION.ELIXIR_GET_UP, Of(known.Rule, known.Owned.costume_level)));

    /// <summary>The elixir that a costume of this level brings.</summary>
    public static BigInteger Of(r_costume costume, int level) => Grown(Num.OptionValueConversionBigInt_Multiply(costume.costume_reward), costume.costume_reward_glowth, false, level - 1);

    /// <summary>The profile frames that come with costumes.</summary>
    public static IEnumerable<(OPTION Option, BigInteger Value)> OfFrames(ReferenceData world, int gender, IEnumerable<p_costume> owned) =>
        Fitting(world, gender, owned).Select(known => (known.Rule.frame_effect, (BigInteger)known.Rule.frame_effect_value * Num.division));

    public static IEnumerable<(OPTION Option, BigInteger Value)> OfEquipment(ReferenceData world, IEnumerable<p_equip> owned) =>
        from known in Known(world.r_equip_list, owned, r => r.equip_id, e => e.equip_id)
        from slot in Enumerable.Range(0, known.Rule.equip_effect.Length)
        where known.Owned.equip_effect[slot] == known.Rule.equip_effect[slot]
        select (known.Rule.equip_effect[slot], EquipRule.Bonus(world.r_equip_skill_list, known.Rule, slot, known.Owned.equip_effect_level[slot]));

    public static IEnumerable<(OPTION Option, BigInteger Value)> OfRemodelings(ReferenceData world, IEnumerable<p_equip_remodeling> done) =>
        Known(world.r_equip_remodeling_list, done, r => r.equip_remodeling_id, r => r.equip_remodeling_id)
            .Select(known => (known.Rule.equip_remodeling_effect, EquipRule.Bonus(known.Rule, known.Owned.equip_remodeling_level) * Num.division));

    public static IEnumerable<(OPTION Option, BigInteger Value)> OfBuildings(IEnumerable<p_build_effect_value> built) =>
        built.Select(effect => ((OPTION)effect.effect_id, Num.OptionValueConversionBigInt_Multiply(effect.effect_value)));

    /// <summary>What a guild's treasures give each member.</summary>
    public static IEnumerable<(OPTION Option, BigInteger Value)> OfTreasures(ReferenceData world, IEnumerable<p_guild_treasure> owned) =>
        Known(world.r_guild_treasure_list, owned, r => r.treasure_id, t => t.treasure_id)
            .Select(known => ((OPTION)(int)known.Rule.effect_id, (BigInteger)known.Owned.treasure_value * Num.division));

    static IEnumerable<(r_costume Rule, p_costume Owned)> Fitting(ReferenceData world, int gender, IEnumerable<p_costume> owned) =>
        Known(world.r_costume_list.Where(costume => costume.gender == gender), owned, r => r.costume_id, c => c.costume_id);

    /// <summary>What somebody has, beside its rules and in their order.</summary>
    static IEnumerable<(TRule Rule, TOwned Owned)> Known<TRule, TOwned>(IEnumerable<TRule> rules, IEnumerable<TOwned> owned, Func<TRule, int> idOf, Func<TOwned, int> ownedId) =>
        rules.Join(owned, idOf, ownedId, (rule, has) => (rule, has));

    /// <summary>A bonus so many levels on. It multiplies or it adds.</summary>
    static BigInteger Grown(BigInteger value, float growth, bool multiplies, int levels) =>
        multiplies ? Num.Grow(value, growth, levels) : value + Math.Max(0, levels) * Num.OptionValueConversionBigInt_Multiply(growth);
}
