using System.Numerics;
using static Model.State;

namespace Model;

/// <summary>How far equipment rises and what it gives, and the store of memory stones that one piece fills.</summary>
public static class EquipRule
{
    /// <summary>The rank of a new piece, SSR. Each limit break adds one.</summary>
    public const int FirstRare = 3;

    const int ShortestFilling = 3 * 60 * 60;

    /// <summary>The next limit break of a piece; none after the last.</summary>
    public static r_equip_limitbreak? NextBreak(List<r_equip_limitbreak> breaks, int equip_id, int rare) =>
        breaks.Find(b => b.equip_id == equip_id && b.upgrade_level == rare - FirstRare + 1);

    /// <summary>The level at which a slot stops until the next limit break, and after the last one for good.</summary>
    public static int HighestLevel(r_equip piece, int slot, r_equip_limitbreak? next) => next?.limitbreak_effect_level ?? piece.equip_effect_max_level[slot];

    /// <summary>Whether the effect grows in steps instead of evenly.</summary>
    public static bool HasSteps(List<r_equip_skill> steps, OPTION effect) => steps.Exists(s => s.effect_id == effect);

    /// <summary>What a slot gives at a level, as a fixed-point number.</summary>
    public static BigInteger Bonus(List<r_equip_skill> steps, r_equip piece, int slot, int level)
    {
        OPTION effect = piece.equip_effect[slot];
        if (!HasSteps(steps, effect)) return Num.OptionValueConversionBigInt_Multiply(piece.equip_effect_value[slot] + piece.equip_effect_glowth[slot] * level);
        BigInteger sum = 0;
        foreach (r_equip_skill step in steps)
            if (step.effect_id == effect && step.equip_level <= level) sum += step.add_value;
        return sum * Num.division;
    }

    /// <summary>What a remodeling gives at a level, in whole points.</summary>
    public static BigInteger Bonus(r_equip_remodeling remodeling, int level) =>
        remodeling.equip_remodeling_effect_value + (BigInteger)remodeling.equip_remodeling_effect_glowth * (level - 1);

    /// <summary>Seconds in which the store of memory stones fills.</summary>
    /// <param name="storage">The sum of <see cref="OPTION.MEMORYSTONE_STORAGE_UP"/>.</param>
    public static int FillingTime(BigInteger storage) => ShortestFilling + Num.OptionValueConversionInt(storage);

    /// <summary>Memory stones that gather in so many seconds.</summary>
    /// <param name="speed">The sum of <see cref="OPTION.MEMORYSTONE_GET_UP_PS"/>.</param>
    public static BigInteger Stones(int seconds, BigInteger speed) => Num.MultiplyFloor(seconds, Num.OptionValueConversionFloat(speed));
}
