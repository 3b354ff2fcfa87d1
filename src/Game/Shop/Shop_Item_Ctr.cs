using System.Globalization;
using System.Numerics;
using Engine;
using Model;

namespace Game;

/// <summary>A small cell with the picture of an item and how many there are.</summary>
public sealed partial class Shop_Item_Ctr : Component
{
    /// <summary>A reward. An equipment or a costume has no count; what isn't known hides the cell.</summary>
    public void SetData(int item_id, BigInteger count)
    {
        r_item? item = Data.r_item_list.Find(i => i.item_id == item_id);
        Node.Active = item != null || Data.r_equip_list.Exists(e => e.equip_id == item_id) || Data.r_costume_list.Exists(c => c.origin_id == item_id);
        Child<Sprite>("Icon").Image = item_id.ToString(CultureInfo.InvariantCulture);
        Child("Count").Active = item != null;
        if (item == null) return;
        Child<Label>("Count/Label").Text = "x" + Num.MarkNum(count);
        Node.Get<Sprite>().Image = item.item_rare < 2 ? "item_box" : $"item_box{item.item_rare}";
    }
}
