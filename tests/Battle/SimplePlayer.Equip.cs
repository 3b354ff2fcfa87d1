/*
 * Lets the simulated player spend on equipment, its remodeling and costumes. He can't afford
 * everything, so the Saves properties decide from the number of summons of ten and from what he
 * owns whether a purchase is due. They are read anew before each purchase, and one purchase can
 * therefore turn the next one down. The methods work through the game's own pages and buttons, and
 * leave the page on the tab where the next visit begins.
 */
using System.Numerics;
using Engine;
using Game;
using Model;
using static Game.Here;

namespace Tests;

public sealed partial class SimplePlayer
{
    /// <summary>How often he has summoned ten.</summary>
    int tens;

    /// <summary>
    /// The first piece in the order of the table that he lacks, or null when he has them all.
    /// </summary>
    static r_equip? NextPiece => Data.r_equip_list.Find(piece => Data.p_equip_list.TrueForAll(owned => owned.equip_id != piece.equip_id));

    /// <summary>Not alone any more, he saves for the first piece, and for another one after each summon of ten.</summary>
    bool SavesForEquipment => !Wants(State.TUTORIAL.TREASURE_GET) && NextPiece != null && Data.p_unit_list.Count >= 4 && tens >= Data.p_equip_list.Count;

    void CareForEquipment()
    {
        if (Data.p_equip_list.Count == 0 && !SavesForEquipment) return;
        // Whole tens of enhances are compared with evolutions: 25 enhances and 1 evolution give 2
        // > 1, so an evolution is due and the essence is kept for it.
        bool savesEssence = Data.p_tavin.Tavin_Enhance / 10 > Data.p_tavin.Tavin_Evolution;
        BigInteger gold = 0;
        Ui.EquipOpen();
        Node page = Ui.Child("TavinEquip/Equip");
        foreach (r_equip piece in Data.r_equip_list)
        {
            // A new piece depends on the saving for equipment, a piece he has on the saving for an
            // evolution.
            if (piece == NextPiece ? !SavesForEquipment : savesEssence) continue;
            Events.PostNotification(EVENT_TYPE.EQUIP_SELECT, null, piece);
            // Goes round until a pass buys nothing, as one purchase may make another possible. The
            // start at -1 ensures a first pass.
            for (int before = -1; before < Purchases;)
            {
                before = Purchases;
                Tap(page.Child("Skill/LimitBreak/UpButton"), "equipment_btn3", ref gold);
                foreach (Node row in page.Child("Skill/Table").Children.Where(row => row.Active).ToList()) Tap(row.Child("UpButton"), "equipment_btn", ref gold);
            }
            if (tens >= 2 && Data.p_equip_list.Exists(owned => owned.equip_id == piece.equip_id)) Remodel(page);
        }
    }

    /// <summary>
    /// With 5 summons of ten he buys while he has up to 2 remodelings, since 5 &gt; 4, but not with
    /// 3, since 5 &lt; 6. The last condition stops him when his pieces have none left to buy.
    /// </summary>
    bool SavesForRemodeling => tens >= 2 && tens > 2 * Data.p_equip_remodeling_list.Count && Data.p_equip_remodeling_list.Count < Data.r_equip_remodeling_list.Count(r => Data.p_equip_list.Exists(owned => owned.equip_id == r.equip_id));

    void Remodel(Node page)
    {
        BigInteger gold = 0;
        Press(page.Child("Top/Get/ButtonGet"), 0.05);
        Press(page.Child("Top/ButtonFix"), 0.05);
        // ToList fixes the rows before the taps, which may change the table.
        foreach (Node row in page.Child("Fix/ScrollView/Table").Children.Where(row => row.IsShown).ToList())
        {
            if (SavesForRemodeling) Tap(row.Child("BuyButton"), "equipment_btn4", ref gold);
            for (int taps = 0; taps < AtOnce; taps++) Tap(row.Child("UpButton"), "equipment_btn5", ref gold);
        }
        // Back to the page with the skills, where CareForEquipment taps for the next piece.
        Press(page.Child("Top/ButtonEnhance"), 0.05);
    }

    static bool IsForSale(r_costume costume) => costume.costume_type == 0 && costume.gender == Data.p_account.gender && !Data.p_costume_list.ContainsKey(costume.costume_id);

    /// <summary>After every other summon of ten he saves for a costume.</summary>
    bool SavesForCostume => 2 * Data.p_costume_list.Count <= tens && Data.r_costume_list.Exists(IsForSale);

    /// <summary>Buys the cheapest that he lacks. All get elixir.</summary>
    void CareForCostumes()
    {
        if (tens < 2) return;
        BigInteger gold = 0;
        Ui.EquipOpen();
        Press(Ui.Child("TavinEquip/Button/Costume"), 0.05);
        foreach (CostumeInfoCtr costume in Ui.Child("TavinEquip/Costume").All<CostumeInfoCtr>().Where(row => row.Node.IsShown).OrderBy(row => row.Costume.costume_amount).ToList())
        {
            // Asked again for each row: with 2 summons and 1 costume he may buy, and with the
            // second costume 4 > 2 ends it.
            if (SavesForCostume) Tap(costume.Child("ButtonBuy"), "equipment_btn5", ref gold);
            for (int taps = 0; taps < AtOnce; taps++) Tap(costume.Child("ButtonElixirEnhance"), "equipment_btn5", ref gold);
        }
        // CareForEquipment opens the screen without choosing a tab, so this one must be in front
        // again.
        Press(Ui.Child("TavinEquip/Button/Equip"), 0.05);
    }
}
