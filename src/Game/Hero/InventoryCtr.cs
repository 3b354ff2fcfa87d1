/*
 * Shows the held items in a grid, filtered by tab and sorted by amount. Opening, a tab, the order
 * button and INVENTORY_REFRESH all end in TapSetting, which fills the grid anew from
 * Data.item_list. It depends on tap_index, which stays with the component between openings, and on
 * the order kept in the preferences.
 */
using Engine;
using Model;
using SkiaSharp;

namespace Game;

/// <summary>The bag: everything the player holds, in three groups.</summary>
public sealed class InventoryCtr : ScreenPopup, IScreen, INews
{
    const string OrderKey = "InventoryOrder", BUTTON_ON = "btn_division_on", BUTTON_OFF = "btn_division_off";
    const int LargestFirst = 1;

    static readonly SKColor COR_BUTTON_OFF = new(222, 224, 221), COR_BUTTON_LINE_ON = new(218, 64, 10), COR_BUTTON_LINE_OFF = new(38, 41, 60);

    /// <summary>The groups' tabs; each but the first holds the items of the category that is its place.</summary>
    static readonly string[] Tabs = ["All", "Resource", "Box"];

    int tap_index;

    protected override void OnCreated()
    {
        foreach (string tab in Tabs) OnClick("Popup/MenuTap/" + tab, ClickTap);
        OnClick("Popup/CloseButton", Close);
        OnClick("Popup/Fileter", Order);
        Events.AddListener(EVENT_TYPE.INVENTORY_REFRESH, (_, _, _) =>
        {
            // A hidden bag can skip the refresh, because Open fills the grid again anyway.
            if (Node.Active) TapSetting();
        });
    }

    public void Open()
    {
        Show();
        SetOrder();
        ShowTab();
        TapSetting();
        Sound.Click();
    }

    /// <summary>Boxes are there to be opened.</summary>
    public bool NewMarkCheck()
    {
        foreach (p_item item in Data.item_list.Values)
            if (item.item_category == Array.IndexOf(Tabs, "Box") && !item.AmountList.IsZero) return true;
        return false;
    }

    /// <summary>
    /// With nothing stored the order is largest first; any stored number other than 1 means
    /// smallest first.
    /// </summary>
    static int Stored => Host.Preferences.Int(OrderKey, LargestFirst);

    void SetOrder() => Child<Sprite>("Popup/Fileter/Sprite").Image = Stored == LargestFirst ? "list_btn" : "list_btn2";

    void ShowTab()
    {
        foreach ((int i, string tab) in Tabs.Index())
        {
            bool on = i == tap_index;
            Child<Sprite>("Popup/MenuTap/" + tab).Image = on ? BUTTON_ON : BUTTON_OFF;
            Label label = Child<Label>($"Popup/MenuTap/{tab}/Label");
            (label.Colour, label.Outline) = on ? (SKColors.White, COR_BUTTON_LINE_ON) : (COR_BUTTON_OFF, COR_BUTTON_LINE_OFF);
        }
    }

    /// <summary>Fills the grid with the open group.</summary>
    void TapSetting()
    {
        // Tab 0 takes every category. The others compare the category with their index, so
        // reordering Tabs would change what each one holds.
        var group = Data.item_list.Values.Where(item => !item.AmountList.IsZero && (tap_index == 0 || item.item_category == tap_index));
        List<p_item> items = [.. Stored == LargestFirst ? group.OrderByDescending(item => item.AmountList) : group.OrderBy(item => item.AmountList)];
        Child("Popup/NonItem").Active = items.Count == 0;
        Child("Popup/ScrollView").Active = items.Count > 0;

        Table grid = Child<Table>("Popup/ScrollView/Grid");
        while (grid.Node.Children.Count < items.Count) Child("Popup/ScrollView/PF_InventoryItem").Copy(grid.Node);
        // Cells are added when they run short and never removed, so the surplus is hidden: with 12
        // cells and 5 items, cells 5 to 11 go inactive.
        foreach ((int i, Node cell) in grid.Node.Children.Index())
        {
            cell.Active = i < items.Count;
            if (i < items.Count) cell.Get<InventoryItemCtr>().Init(items[i]);
        }
        grid.LayOut();
    }

    void ClickTap(Node? button)
    {
        Sound.Click();
        // The group is found by the button's node name, so the names in the layout must match
        // Tabs.
        tap_index = Array.IndexOf(Tabs, button!.Name);
        ShowTab();
        TapSetting();
        // Only a change of tab resets the scroll; a refresh or a new order doesn't.
        Child<Scroll>("Popup/ScrollView").Reset();
    }

    void Order(Node? button)
    {
        Host.Preferences.Set(OrderKey, Stored == LargestFirst ? 0 : LargestFirst);
        SetOrder();
        TapSetting();
    }
}
