/*
 * Binds one cell of a set's grid to one piece. The constructor sets what stays the same, picture
 * and tap, and InfoUpdate rewrites what depends on the player's own piece. AncientEquipCtr makes
 * the cells once and calls InfoUpdate on them at each refresh.
 */
using SkiaSharp;

namespace Game;

public sealed partial class AncientEquipCtr
{
    /// <summary>A piece in its set. The player's own can be tapped; a green strip says that there are copies for the next level.</summary>
    sealed class AncientEquip
    {
        static readonly SKColor Enough = new(0xFF8BE88F), Short = new(0xFFFFF9EA);

        readonly r_ancient_equip r_ancient_equip;
        readonly Node cell;

        public AncientEquip(r_ancient_equip piece, Node cell, Action levelUp)
        {
            (r_ancient_equip, this.cell) = (piece, cell);
            cell.All<Sprite>().Single(sprite => sprite.Node.Name == "Icon").Image = $"{piece.ancient_equip_id}";
            cell.Clicked = _ => levelUp();
        }

        public void InfoUpdate()
        {
            p_ancient_equip? owned = Data.p_ancient_equip_list.Find(p => p.ancient_equip_id == r_ancient_equip.ancient_equip_id);
            // The tap opens the level-up popup, whose Init throws for a piece that the player
            // doesn't own.
            cell.Touchable = owned != null;
            cell.All<Sprite>().Single(sprite => sprite.Node.Name == "Icon").Colour = owned != null ? SKColors.White : SKColors.Gray;
            cell.Child<Label>("LabelLevel").Text = $"Lv.{owned?.Enhance_Lv ?? 0}";
            Label copies = cell.Child<Label>("LabelAmount");
            copies.Text = owned == null ? "" : $"{owned.amount}/{r_ancient_equip.Upgrade_Count}";
            // Without an owned piece the first comparison is false, so owned isn't read after it.
            // A piece at its highest level stays Short however many copies there are.
            copies.Colour = owned?.amount >= r_ancient_equip.Upgrade_Count && owned.Enhance_Lv < r_ancient_equip.Upgrade_Max ? Enough : Short;
        }
    }
}
