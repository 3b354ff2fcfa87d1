/*
 * Shows the items the player holds, filtered by tab and sorted by amount. Open, a tab, the order
 * button, Renew and news of gold or elixir all end in TapSetting, which builds the grid from
 * Data.item_list. The chosen tab lives in a field and lasts while this object does; the order is
 * kept in the preferences.
 */
namespace Game;

/// <summary>The bag: everything the player holds, in three groups.</summary>
public sealed class InventoryCtr : ScreenPopup, IScreen, INews, IRenewed
{
    const string OrderKey = "InventoryOrder";
    /// <summary>
    /// Resource and Box are item categories and tab places at once, so they must match the order of
    /// Tabs.
    /// </summary>
    const int LargestFirst = 1, Resource = 1, Box = 2;

    /// <summary>The groups' tabs; each but the first holds the items of the category that is its place.</summary>
    static readonly string[] Tabs = ["All", "Resource", "Box"];

    int tap_index;

    protected override void OnCreated()
    {
        foreach (string tab in Tabs) OnClick("Popup/MenuTap/" + tab, ClickTap);
        OnClick("Popup/CloseButton", Close);
        OnClick("Popup/Fileter", Order);
        Events.AddListener((_, _, _) => { if (Node.IsShown) Renew(); }, EVENT_TYPE.GET_GOLD, EVENT_TYPE.GET_ELIXIR);
    }

    public void Renew() => TapSetting();

    public void Open()
    {
        Show();
        // Only the Resource tab gives way to the boxes; from All they can be seen anyway.
        if (tap_index == Resource && NewMarkCheck()) tap_index = Box; // the button that led here is marked for them
        SetOrder();
        ShowTab();
        TapSetting();
        Sound.Click();
    }

    /// <summary>Boxes are there to be opened.</summary>
    public bool NewMarkCheck()
    {
        // A box entry with an amount of zero doesn't count.
        foreach (p_item item in Data.item_list.Values)
            if (item.item_category == Box && !item.AmountList.IsZero) return true;
        return false;
    }

    /// <summary>
    /// Until the player has chosen an order, the largest amounts come first.
    /// </summary>
    static int Stored => Host.Preferences.Int(OrderKey, LargestFirst);

    void SetOrder() => Child<Sprite>("Popup/Fileter/Sprite").Image = Stored == LargestFirst ? "list_btn" : "list_btn2";

    void ShowTab()
    {
        foreach ((int i, string tab) in Tabs.Index()) TabLook.Strip.Show(Child("Popup/MenuTap/" + tab), i == tap_index, "btn_division_on");
    }

    /// <summary>Fills the grid with the open group.</summary>
    void TapSetting()
    {
        // Place 0 takes every category; items with nothing left are dropped in each tab.
        var group = Data.item_list.Values.Where(item => !item.AmountList.IsZero && (tap_index == 0 || item.item_category == tap_index));
        List<p_item> items = [.. Stored == LargestFirst ? group.OrderByDescending(item => item.AmountList) : group.OrderBy(item => item.AmountList)];
        Child("Popup/NonItem").Active = items.Count == 0;
        Child("Popup/ScrollView").Active = items.Count > 0;

        Child<Table>("Popup/ScrollView/Grid").Fill(items, (cell, item) => cell.Get<InventoryItemCtr>().Init(item));
    }

    void ClickTap(Node? button)
    {
        Sound.Click();
        // The button's node name has to be one of Tabs, as its place there becomes the category.
        tap_index = Array.IndexOf(Tabs, button!.Name);
        ShowTab();
        TapSetting();
        // Another group starts at the top, while a mere renewal leaves the scroll position alone.
        Child<Scroll>("Popup/ScrollView").Reset();
    }

    void Order(Node? button)
    {
        // Each tap switches between 1, largest first, and 0, smallest first.
        Host.Preferences.Set(OrderKey, Stored == LargestFirst ? 0 : LargestFirst);
        SetOrder();
        TapSetting();
    }
}
