using System.Numerics;
using Model;

namespace Game;

/// <summary>What a companion gives: some of it while it is owned, more while it is in the party or explores.</summary>
public static class UnitBonus
{
    /// <summary>From this level on only attack, hit points and what a link has opened grow.</summary>
    const int OrdinaryLevel = 100;

    /// <summary>Works out what the player's companions give.</summary>
    public static void Refill()
    {
        List<p_option> all = Data.p_unit_option_list;
        all.Clear();
        foreach (r_unit r_unit in Data.r_unit_list)
        {
            if (!Data.p_unit_list.TryGetValue(r_unit.unit_id, out p_unit? p_unit)) continue;
            AddGet(r_unit, p_unit, all);
            if (p_unit.Is_Join != 0) AddJoin(r_unit, p_unit, all);
        }
    }

    /// <summary>Adds the bonuses of owning it.</summary>
    public static void AddGet(r_unit r_unit, p_unit p_unit, List<p_option> to)
    {
        for (int i = 0; i < r_unit.get_effect.Length; i++)
        {
            OPTION option = r_unit.get_effect[i];
            bool exceeds = r_unit.get_effect_exceed[i] == 1;
            if (exceeds && p_unit.Link == 0) continue;
            int steps = exceeds ? p_unit.Enhance_Lv - OrdinaryLevel : p_unit.Enhance_Lv - 1;
            if (!exceeds && option is not (OPTION.ATTACK_UP or OPTION.HP_UP)) steps = Math.Min(steps, OrdinaryLevel - 1);
            Add(option, r_unit.get_effect_value[i], r_unit.get_effect_glowth[i], r_unit.get_effect_glowth_type[i], steps, to);
        }
    }

    /// <summary>Adds the bonuses of its company.</summary>
    public static void AddJoin(r_unit r_unit, p_unit p_unit, List<p_option> to)
    {
        for (int i = 0; i < r_unit.join_effect.Length; i++)
            Add(r_unit.join_effect[i], r_unit.join_effect_value[i], r_unit.join_effect_glowth[i], r_unit.join_effect_glowth_type[i], p_unit.Enhance_Lv - 1, to);
    }

    static void Add(OPTION option, float value, float growth, int growthType, int steps, List<p_option> to)
    {
        if (option == OPTION.NONE || Data.r_option_list.Find(o => o.option_id == option) is not { } shown) return;
        steps = Math.Max(0, steps);
        BigInteger first = Num.OptionValueConversionBigInt_Multiply(value);
        BigInteger now = growthType == 1 ? Num.Grow(first, growth, steps) : first + steps * Num.OptionValueConversionBigInt_Multiply(growth);
        to.Add(new p_option(option, now, shown.option_value, shown.option_battle));
    }
}
