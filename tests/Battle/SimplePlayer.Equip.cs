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

    static r_equip? NextPiece => Data.r_equip_list.Find(piece => Data.p_equip_list.TrueForAll(owned => owned.equip_id != piece.equip_id));

    /// <summary>Not alone any more, he saves for the first piece, and for another one after each summon of ten.</summary>
    bool SavesForEquipment => !Wants(State.TUTORIAL.TREASURE_GET) && NextPiece != null && Data.p_unit_list.Count >= 4 && tens >= Data.p_equip_list.Count;

    void CareForEquipment()
    {
        if (Data.p_equip_list.Count == 0 && !SavesForEquipment) return;
        BigInteger gold = 0;
        Ui.EquipOpen();
        Node page = Ui.Child("TavinEquip/Equip");
        foreach (r_equip piece in Data.r_equip_list)
        {
            if (piece == NextPiece && !SavesForEquipment) continue;
            Events.PostNotification(EVENT_TYPE.EQUIP_SELECT, null, piece);
            for (int before = -1; before < Purchases;)
            {
                before = Purchases;
                Tap(page.Child("Skill/LimitBreak/UpButton"), "equipment_btn3", ref gold);
                foreach (Node row in page.Child("Skill/Table").Children.Where(row => row.Active).ToList()) Tap(row.Child("UpButton"), "equipment_btn", ref gold);
            }
        }
    }
}
