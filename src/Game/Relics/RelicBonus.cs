using System.Numerics;

namespace Game;

/// <summary>What relics give.</summary>
public static class RelicBonus
{
    /// <summary>Works out what the player's relics give.</summary>
    public static void Refill()
    {
        Data.p_treasure_option_list.Clear();
        foreach (r_treasure relic in Data.r_treasure_list)
            if (Data.p_treasure_list.TryGetValue(relic.treasure_id, out p_treasure? owned) && OptionOf(relic) is { } option)
                Data.p_treasure_option_list.Add(new(option.option_id, Of(relic, owned.Level), option.option_value, option.option_battle));
    }

    public static r_option? OptionOf(r_treasure relic) => Data.r_option_list.Find(o => o.option_id == relic.hold_effect);

    /// <summary>What a relic gives at a level, as a fixed-point number.</summary>
    public static BigInteger Of(r_treasure relic, int level) => Raise(relic, Num.OptionValueConversionBigInt_Multiply(relic.Hold_Effect_Value), level - 1);

    /// <summary>What this becomes with so many more levels.</summary>
    public static BigInteger Raise(r_treasure relic, BigInteger value, int levels) => relic.Hold_Effect_Type == 0
        ? Num.Grow(value, relic.Hold_Effect_Glowth, levels)
        : value + Num.OptionValueConversionBigInt_Multiply(relic.Hold_Effect_Glowth) * Math.Max(0, levels);
}
