/*
 * Draws one cell of the bag and opens the detail popup when it is tapped. Init binds the cell to
 * an item and can be called again with another. After that only the count is rewritten, whenever
 * INVENTORY_OPEN_REFRESH comes.
 */
namespace Game;

/// <summary>An item of the bag. The dot marks what can be used.</summary>
public sealed class InventoryItemCtr : Component
{
    const int Resource = 1;

    r_item r_item = null!;

    public void Init(p_item item)
    {
        // r_item is null only before the first Init, so a cell that is bound again doesn't listen
        // twice.
        if (r_item == null) Events.AddListener(EVENT_TYPE.INVENTORY_OPEN_REFRESH, OnRefresh);
        r_item = Data.r_item_list.Single(r => r.item_id == item.item_id);
        ShowCount();
        ShowItem(Node, r_item);
        Child("RedDot").Active = item.item_category != Resource;
        Node.Clicked = ClickDetail;
    }

    /// <summary>An item's picture in the frame of its rank.</summary>
    public static void ShowItem(Node box, r_item item)
    {
        box.Get<Sprite>().Image = ItemBoxCtr.BoxOf(item.item_id);
        box.Child<Sprite>("Icon").Image = $"{item.item_id}";
    }

    void OnRefresh(EVENT_TYPE type, Component? sender, object?[] values) => ShowCount();

    void ShowCount()
    {
        // Looked up by id at each refresh, so the count is the one that Data holds now.
        p_item held = Data.item_list[r_item.item_id];
        Child<Label>("Count/Label").Text = "x" + (held.item_mark == 1 ? Num.MarkNum(held.AmountList) : $"{held.Amount}");
    }

    void ClickDetail(Node? clicked)
    {
        Sound.Click();
        Scene.uiManager!.Child<InventoryDetailCtr>("Inventory/Detail").Init(r_item);
    }
}
