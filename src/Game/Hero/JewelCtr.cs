using Engine;
using Model;
using SkiaSharp;

namespace Game;

/// <summary>The relics' page: what the player has found, how many levels its rows sell at once, and the search for more.</summary>
public sealed partial class JewelCtr : Component, ITab
{
    const string MaxFilter = "TreasureMaxFilter";

    static readonly SKColor FilterOn = new(255, 213, 79), FilterOff = new(133, 132, 146);

    /// <summary>As many as there are relics. Each is bound to the next one that the player finds.</summary>
    readonly List<JewelItemCtr> JewelItemCtrList = [];

    Table table = null!;

    /// <summary>How many levels the rows sell at once.</summary>
    int level = 1;

    /// <summary>Relics at their highest level are in the list too.</summary>
    public static bool ShowsMax => Host.Preferences.Int(MaxFilter, 1) == 1;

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
        OnClick("Top/MaxButton", ClickMaxButton);
        ShowFilter();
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

    void ClickMaxButton(Node? button)
    {
        Sound.Click();
        Host.Preferences.Set(MaxFilter, ShowsMax ? 0 : 1);
        ShowFilter();
        MaxOnOff();
    }

    void ShowFilter()
    {
        Child("Top/MaxButton/On").Active = ShowsMax;
        Child<Label>("Top/MaxButton/Label").Colour = ShowsMax ? FilterOn : FilterOff;
    }

    void MaxOnOff()
    {
        foreach (JewelItemCtr row in JewelItemCtrList) row.MaxOnOff();
        table.LayOut();
        Child<Scroll>("ScrollView").Reset();
    }
}
