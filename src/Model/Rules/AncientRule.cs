using System.Numerics;
using static Model.State;

namespace Model;

/// <summary>A bonus of the old theatre's tools: what it raises, from what on, and by how much more with each level.</summary>
/// <param name="Need">Pieces of the set, or the level of the theatre's power.</param>
public readonly record struct AncientEffect(OPTION Option, int Need, float Value, float Growth);

/// <summary>What the tools of the old theatre give: some of it for several of a set, some for the power of them all.</summary>
public static class AncientRule
{
    /// <summary>How many sets there are places for, and how many pieces each has.</summary>
    public const int Sets = 6, Pieces = 6;

    public static IEnumerable<(OPTION Option, BigInteger Value)> OfSets(ReferenceData world, IReadOnlyList<p_ancient_equip> owned) =>
        from set in world.r_ancient_equip_set_list.Take(Sets)
        let levels = LevelsOf(owned, set)
        from effect in EffectsOf(set)
        where levels.Count >= effect.Need
        select (effect.Option, Num.OptionValueConversionBigInt_Multiply(effect.Growth * Mean(levels, effect.Need)));

    public static IEnumerable<(OPTION Option, BigInteger Value)> OfPower(ReferenceData world, IReadOnlyList<p_ancient_equip> owned)
    {
        int power = AncientPower.Of(world, owned).Level;
        return PowerEffects(world).Where(effect => power >= effect.Need).Select(effect => (effect.Option, Num.OptionValueConversionBigInt_Multiply(OfPower(effect, power))));
    }

    /// <summary>The levels of somebody's pieces of a set, the highest first.</summary>
    public static List<int> LevelsOf(IEnumerable<p_ancient_equip> owned, r_ancient_equip_set set) =>
        [.. owned.Where(p => p.ancient_equip_set_id == set.ancient_equip_set_id).Select(p => p.enhance_lv).OrderDescending()];

    /// <summary>The level that so many of the best pieces have between them.</summary>
    public static int Mean(List<int> levels, int pieces) => pieces == 0 ? 0 : levels.Take(pieces).Sum() / pieces;

    public static AncientEffect[] EffectsOf(r_ancient_equip_set set) =>
    [
        new(set.set_effect1, set.set_effect1_equip_count, 0, set.set_effect1_glowth),
        new(set.set_effect2, set.set_effect2_equip_count, 0, set.set_effect2_glowth),
        new(set.set_effect3, set.set_effect3_equip_count, 0, set.set_effect3_glowth),
    ];

    /// <summary>What the theatre's power gives, in the order in which it opens.</summary>
    public static AncientEffect[] PowerEffects(ReferenceData world) => world.r_ancient_power_list is not [r_ancient_power power, ..] ? [] :
    [
        new(power.ancient_power_set_effect1, power.set_effect1_need_level, power.set_effect1_value, power.set_effect1_glowth),
        new(power.ancient_power_set_effect2, power.set_effect2_need_level, power.set_effect2_value, power.set_effect2_glowth),
        new(power.ancient_power_set_effect3, power.set_effect3_need_level, power.set_effect3_value, power.set_effect3_glowth),
        new(power.ancient_power_set_effect4, power.set_effect4_need_level, power.set_effect4_value, power.set_effect4_glowth),
        new(power.ancient_power_set_effect5, power.set_effect5_need_level, power.set_effect5_value, power.set_effect5_glowth),
    ];

    /// <summary>What it gives at a level of the power that has opened it, as a plain number.</summary>
    public static float OfPower(AncientEffect effect, int level) => (level - effect.Need) * effect.Growth + effect.Value;
}

/// <summary>The power of all the old theatre's tools together.</summary>
/// <param name="Points">What the pieces add up to.</param>
/// <param name="From">The points at which this level begins, and those at which the next one does; the same at the highest.</param>
public readonly record struct AncientPower(int Points, int Level, int From, int To, bool IsHighest)
{
    public static AncientPower Of(ReferenceData world, IEnumerable<p_ancient_equip> owned)
    {
        int points = owned.Sum(piece => piece.enhance_lv * world.r_ancient_equip_list.Find(p => p.ancient_equip_id == piece.ancient_equip_id)!.combat_power);
        if (world.r_ancient_power_data_list.Where(row => row.ancient_power_exp <= points).MaxBy(row => row.ancient_power_level) is not { } now) return new(points, 0, 0, 0, false);
        var next = world.r_ancient_power_data_list.Find(row => row.ancient_power_level == now.ancient_power_level + 1);
        return new(points, now.ancient_power_level, now.ancient_power_exp, (next ?? now).ancient_power_exp, next == null);
    }
}
