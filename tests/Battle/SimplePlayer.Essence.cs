/*
 * Lists what essence can buy for the equipment as Upgrade objects: one for each effect of an owned
 * piece, and one for each remodeling of it that he has. For collects them from ForEssence and
 * calls Look on each; Improve then opens the page, taps the button and looks again. Levels are
 * read from Data at each look, so an Upgrade stays usable while its level rises. NeedsNoEssence
 * asks the same list whether anything is still worth a price.
 */
using System.Numerics;

namespace Tests;

// Equipment and what it is made into.
public sealed partial class SimplePlayer
{
    static bool IsEvolutionDue => HeroGrowth.IsEvolutionDue(Data.p_tavin.Tavin_Enhance, Data.p_tavin.Tavin_Evolution) && !IsFullyEnhanced;

    /// <summary>
    /// Full means that the level equals the last entry of Ev_Section. That also ends
    /// IsEvolutionDue, which would otherwise keep ForEssence empty.
    /// </summary>
    static bool IsFullyEnhanced => Data.p_tavin.Tavin_Enhance == Data.r_tavin_enhance.Ev_Section[^1];

    /// <summary>The hero and his equipment are complete.</summary>
    bool NeedsNoEssence => !IsEvolutionDue && For(Items.Essence).TrueForAll(upgrade => upgrade.Worth == 0);

    /// <summary>Equipment and what it is made into, unless the hero's evolution is due.</summary>
    IEnumerable<Upgrade> ForEssence()
    {
        if (IsEvolutionDue) yield break;
        foreach ((int place, r_equip piece) in Data.r_equip_list.Index())
        {
            if (EquipCtr.Owned(piece.equip_id) == null) continue;
            // All upgrades of a piece share these two delegates. Improve compares Open with that
            // of the last upgrade and opens the page again only when they differ.
            Action enhance = () => Piece(piece.equip_id), fix = () => Fix(piece.equip_id);
            for (int i = 0; i < piece.equip_effect.Length; i++)
            {
                // The lambdas run long after this turn of the loop and would all see the final i,
                // so each gets a copy of its own.
                int slot = i;
                // The buttons lie in one table, piece after piece: with 3 effects each, slot 1 of
                // the piece at place 2 is child 2 * 3 + 1 = 7. Place counts pieces that he lacks,
                // too, and the sum needs equally many effects on each piece.
                yield return new(enhance, () => Ui.Child("TavinEquip/Equip/Skill/Table").Children[place * piece.equip_effect.Length + slot].Child("UpButton"), "equipment_btn", () =>
                {
                    p_equip mine = EquipCtr.Owned(piece.equip_id)!;
                    int level = mine.equip_effect_level[slot];
                    // At the highest level null makes Worth 0, and Improve passes over it. The
                    // gain is the difference between two levels' bonuses, but at least a tenth of
                    // Num.division, so a level that adds nothing by itself is still bought on the
                    // way to later ones.
                    return level >= EquipRule.HighestLevel(piece, slot, EquipRule.NextBreak(Data.r_equip_limitbreak_list, piece.equip_id, mine.rare)) ? null
                        : (piece.CostAt(slot, level), piece.equip_effect[slot], BigInteger.Max(Num.division / 10, EquipRule.Bonus(Data.r_equip_skill_list, piece, slot, level + 1) - EquipRule.Bonus(Data.r_equip_skill_list, piece, slot, level)));
                });
            }
            // Only remodelings that he already has get levels here; the first purchase is a wish,
            // paid with dia.
            foreach (r_equip_remodeling remodeling in Data.r_equip_remodeling_list)
                if (remodeling.equip_id == piece.equip_id && Remodeled(remodeling) != null)
                    yield return new(fix, () => Row(remodeling).Child("UpButton"), "equipment_btn5", () => Remodeled(remodeling)!.equip_remodeling_level is var level && level >= remodeling.max_level ? null
                        : (remodeling.CostAt(level), remodeling.equip_remodeling_effect, (BigInteger)remodeling.equip_remodeling_effect_glowth * Num.division));
        }
    }

    static p_equip_remodeling? Remodeled(r_equip_remodeling remodeling) => Data.p_equip_remodeling_list.Find(r => r.equip_remodeling_id == remodeling.equip_remodeling_id);

    /// <summary>
    /// A row is known only by its picture, which is named after the remodeling's id. Single throws
    /// unless exactly one row matches.
    /// </summary>
    static Node Row(r_equip_remodeling remodeling) =>
        Ui.Child("TavinEquip/Equip/Fix").All<EquipFixInfoCtr>().Single(row => row.Child<Sprite>("Icon/Sprite").Image == $"{remodeling.equip_remodeling_id}").Node;

    void Fix(int equip)
    {
        Click(Piece(equip).Child("Top/ButtonFix"));
        fight.Rest(0.05);
    }

    /// <summary>The equipment's page with this piece chosen.</summary>
    static Node Piece(int equip)
    {
        Ui.EquipOpen();
        Click(Ui.Child("TavinEquip/Button/Equip"));
        Node page = Ui.Child("TavinEquip/Equip");
        Events.PostNotification(EVENT_TYPE.EQUIP_SELECT, null, Data.r_equip_list.Single(piece => piece.equip_id == equip));
        Click(page.Child("Top/ButtonEnhance"));
        return page;
    }
}
