/*
 * Rebuilds two option lists in Data from the reference rows and the player's own records, one for
 * the effects of owned pieces and one for remodelings. Refill clears each list before filling it,
 * so it can be run again without doubling entries. It posts no event itself.
 */
using System.Numerics;

namespace Game;

/// <summary>What the player's equipment gives: its effects, and what it has been remodeled into.</summary>
public static class EquipBonus
{
    /// <summary>Works out both.</summary>
    public static void Refill()
    {
        Data.p_equip_skill_option_list.Clear();
        foreach (r_equip piece in Data.r_equip_list)
        {
            if (Data.p_equip_list.Find(e => e.equip_id == piece.equip_id) is not { } owned) continue;
            // A slot counts only if the owned record has the same effect at the same index. The
            // owned arrays must be at least as long as the reference one, which sets the range.
            for (int slot = 0; slot < piece.equip_effect.Length; slot++)
                if (owned.equip_effect[slot] == piece.equip_effect[slot])
                    Add(Data.p_equip_skill_option_list, piece.equip_effect[slot], Of(piece, slot, owned.equip_effect_level[slot]));
        }
        Data.p_equip_remodeling_option_list.Clear();
        foreach (r_equip_remodeling remodeling in Data.r_equip_remodeling_list)
            if (Data.p_equip_remodeling_list.Find(r => r.equip_remodeling_id == remodeling.equip_remodeling_id) is { } done)
                Add(Data.p_equip_remodeling_option_list, remodeling.equip_remodeling_effect, EquipRule.Bonus(remodeling, done.equip_remodeling_level) * Num.division);
    }

    /// <summary>What a slot gives at a level, as a fixed-point number.</summary>
    public static BigInteger Of(r_equip piece, int slot, int level) => EquipRule.Bonus(Data.r_equip_skill_list, piece, slot, level);

    static void Add(List<p_option> to, OPTION effect, BigInteger value)
    {
        // Single throws unless exactly one row has this effect.
        r_option option = Data.r_option_list.Single(o => o.option_id == effect);
        to.Add(new(effect, value, option.option_value, option.option_battle));
    }
}
