/*
 * Runs the tab that lists the sets and shows the power they give together. The first Open builds
 * the page with UISetting, and each Open rewrites its figures through Refresh.
 * ANCIENT_EQUIP_SET_CAL_COMPLETE leads to Refresh as well, even while the tab is closed. Only
 * cells and labels are kept; levels and power are read anew from Data.
 */
namespace Game;

/// <summary>The old theatre's tools: six sets, and the power that they all add up to.</summary>
public sealed partial class AncientEquipCtr : Component, ITab
{
    readonly List<AncientEquip> ancientEquipList = [];
    readonly List<Label> labelSetAmount = [];

    public void Open()
    {
        // Must be read before UISetting fills the list. The scroll goes back to its start only on
        // the first opening, and later ones keep its place.
        bool isNew = ancientEquipList.Count == 0;
        if (isNew) UISetting();
        Refresh();
        Node.Active = true;
        if (isNew) Child<Scroll>("Bottom/ScrollView").Reset();
    }

    public void Close() => Node.Active = false;

    void UISetting()
    {
        OnClick("Bottom/EquipBG/InfoButton", _ =>
        {
            Sound.Click();
            Child<AncientPowerInfoCtr>("AncientPowerInfo").init();
        });
        // Sets and blocks are paired by position, as are pieces and cells below. Labels are added
        // in the order of the sets, and Refresh relies on that when it finds the set by the
        // label's index.
        foreach ((r_ancient_equip_set set, Node block) in Data.r_ancient_equip_set_list.Zip(Child("Bottom/ScrollView/Grid").Children))
        {
            block.Child<LabelTranslationCtr>("TitleBG/Label").SetTranslation(set.tk);
            labelSetAmount.Add(block.Child<Label>("TitleBG/LabelAmount"));
            block.Child("InfoButton").Clicked = _ => Child<AncientEquipDetailCtr>("Detail").Init(set);
            foreach ((r_ancient_equip piece, Node cell) in PiecesOf(set).Zip(block.Child("Grid").Children))
                ancientEquipList.Add(new(piece, cell, () => Child<AncientEquipLevelupCtr>("LevelUp").Init(piece)));
        }
        Events.AddListener((_, _, _) => Refresh(), EVENT_TYPE.ANCIENT_EQUIP_SET_CAL_COMPLETE);
    }

    /// <summary>The pieces of a set in their order.</summary>
    public static IEnumerable<r_ancient_equip> PiecesOf(r_ancient_equip_set set) =>
        Data.r_ancient_equip_list.Where(p => p.ancient_equip_set_id == set.ancient_equip_set_id).OrderBy(p => p.ancient_equip_id);

    void Refresh()
    {
        foreach (AncientEquip cell in ancientEquipList) cell.InfoUpdate();
        foreach ((int i, Label label) in labelSetAmount.Index())
            label.Text = $"[{AncientBonus.LevelsOf(Data.r_ancient_equip_set_list[i]).Count}/{AncientRule.Pieces}]";

        AncientPower power = AncientBonus.Power;
        Node head = Child("Bottom/EquipBG");
        head.Child<Label>("LabelPower").Text = Message.GetMessage("ANCIENT_POWER_LV", [$"{power.Level}"]);
        head.Child<Label>("LabelValue").Text = $"{power.Points} / {power.To}";
        // The bar covers only the stretch of the present level: from 100 to 300, 150 points fill a
        // quarter. Where To isn't above From there is nothing to divide by, and the bar is full.
        head.Child<Bar>("ProgressBar").Value = power.To > power.From ? (float)(power.Points - power.From) / (power.To - power.From) : 1;
    }
}
