using System.Numerics;

namespace Game;

/// <summary>A small cell with the picture of an item and how many there are.</summary>
public sealed partial class Shop_Item_Ctr : Component
{
    const string Frame = "item_box";

    /// <summary>What the player holds; none hides the cell.</summary>
    public void SetData(r_item? item)
    {
        Node.Active = item != null;
        if (item == null) return;
        SetIcon($"{item.item_id}");
        SetAmount(Num.MarkNum(Data.GetMarkItemAmount(item.item_id)));
    }

    /// <summary>A reward. An equipment or a costume has no count; what isn't known hides the cell.</summary>
    public void SetData(int item_id, BigInteger count) => SetData(item_id, Num.MarkNum(count));

    /// <inheritdoc cref="SetData(int, BigInteger)"/>
    public void SetData(int item_id, string count)
    {
        SetData(item_id);
        if (Data.r_item_list.Exists(i => i.item_id == item_id)) SetAmount(count);
    }

    /// <summary>A reward without a count.</summary>
    public void SetData(int item_id)
    {
        r_item? item = Data.r_item_list.Find(i => i.item_id == item_id);
        Node.Active = item != null || Data.r_equip_list.Exists(e => e.equip_id == item_id) || Data.r_costume_list.Exists(c => c.origin_id == item_id);
        if (!Node.Active) return;
        SetIcon($"{item_id}");
        Child("Count").Active = false;
        // Only a frame tells the rank.
        if (item != null && Node.Get<Sprite>() is { Image: { } image } frame && image.StartsWith(Frame, StringComparison.Ordinal))
            frame.Image = item.item_rare < 2 ? Frame : $"{Frame}{item.item_rare}";
    }

    public void SetIcon(string icon_name) => Child<Sprite>("Icon").Image = icon_name;

    public void SetAmount(string amount)
    {
        Child("Count").Active = true;
        Child<Label>("Count/Label").Text = "x" + amount;
    }
}
