namespace Game;

/// <summary>The relics' page: what the player has found, how many levels its rows sell at once, and the search for more.</summary>
public sealed partial class JewelCtr : Component, ITab, IRenewed
{
    const string FilterKey = "TreasureMaxFilter";

    /// <summary>As many as there are relics. Each is bound to the next one that the player finds.</summary>
    readonly List<JewelItemCtr> JewelItemCtrList = [];

    Table table = null!;

    /// <summary>How many levels the rows sell at once.</summary>
    int level = 1;

    /// <summary>Relics at their highest level are in the list too.</summary>
    public static bool ShowsMax => MaxFilter.IsOn(FilterKey);

    public void Open()
    {
        if (table == null) UISetting();
        SetJewelCount();
        BuyButtonUI();
        SetItemScrollView();
        Node.Active = true;
    }

    public void Close() => Node.Active = false;

    void UISetting()
    {
        table = Child<Table>("ScrollView/Table");
        _ = new LevelSteps(Child("Top/Level"), levels =>
        {
            level = levels;
            Events.PostNotification(levels switch { 100 => EVENT_TYPE.JEWEL_100, 10 => EVENT_TYPE.JEWEL_10, _ => EVENT_TYPE.JEWEL_1 }, this);
        });
        _ = new MaxFilter(FilterKey, Child("Top/MaxButton"), Child<Label>("Top/MaxButton/Label"), Child("Top/MaxButton/On"), MaxOnOff);
        FindSearch();
        foreach (r_treasure _ in Data.r_treasure_list)
        {
            JewelItemCtr row = table.Row(JewelItemCtrList.Count).Get<JewelItemCtr>();
            row.Node.Active = false;
            JewelItemCtrList.Add(row);
        }
    }

    /// <summary>Shows a row for each relic that the player has, in the order in which they were found.</summary>
    void SetItemScrollView()
    {
        foreach ((int i, p_treasure owned) in Data.p_treasure_list.Values.Index())
            if (i < JewelItemCtrList.Count && Data.r_treasure_list.Find(r => r.treasure_id == owned.treasure_id) is { } relic) JewelItemCtrList[i].Init(relic, owned, level);
        MaxOnOff();
    }

    void MaxOnOff()
    {
        foreach (JewelItemCtr row in JewelItemCtrList) row.MaxOnOff();
        table.LayOut();
        Child("AllMax").Active = table.IsEmpty && Data.p_treasure_list.Count > 0;
        Child<Scroll>("ScrollView").Reset();
    }
}
