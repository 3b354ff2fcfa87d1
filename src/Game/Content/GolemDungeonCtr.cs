/*
 * Shows the quarries with the player's purses above them, and opens the popups for which the
 * entries and other popups post events. The rows are made once, in the order of
 * Data.r_dungeon_list, and matched to the quarries by place. Open hands each row its quarry and
 * may scroll; Refresh redraws what the player's data has changed and leaves the scrolling alone.
 * When a visit ends, the list comes back by itself.
 */
namespace Game;

/// <summary>The list of the golems' quarries, over the contents tab. Its popups ask before a visit and show what a quick one has brought.</summary>
public sealed class GolemDungeonCtr : ScreenPopup, IScreen, IRenewed
{
    /// <summary>
    /// The order is that of the places Cost1 to Cost4.
    /// </summary>
    static readonly int[] Purses = [Items.SoulStone, Items.MemoryStone, Items.Essence, Items.GolemTicket];

    readonly List<GolemDungeonInfoCtr> golemDungeonInfoCtrList = [];

    /// <summary>The last open quarry, when the list was opened last.</summary>
    int best = -1;

    public void Open()
    {
        Show();
        Scene.uiManager!.Raise(Node, UIManager.RaisedTop);
        BattleSceneManager.Ins.unitCtr_Player.SaveStrength();
        UpdatePlayerCostInfo();
        foreach ((GolemDungeonInfoCtr entry, r_dungeon quarry) in golemDungeonInfoCtrList.Zip(Data.r_dungeon_list)) entry.init(quarry);
        ShowBest();
    }

    // The last open quarry pays many times what the others do: it is in sight, until the player turns to another.
    void ShowBest()
    {
        // Without an open quarry the search gives -1, which becomes the first entry.
        int last = Math.Max(0, Data.r_dungeon_list.FindLastIndex(GolemDungeonInfoCtr.IsOpen));
        // Moves the list when another quarry has become the last open one, and otherwise leaves it
        // where the player has scrolled. The -1 at the start makes the first opening move it.
        if (last == best) return;
        best = last;
        Node quarry = golemDungeonInfoCtrList[best].Node;
        Scroll list = Child<Scroll>("ScrollView");
        list.MoveTo(quarry.Height - quarry.Y - list.Node.Height);
    }

    protected override void OnCreated()
    {
        OnClick("ButtonClose", Close);
        Table table = Child<Table>("ScrollView/Table");
        // Rows must exist before LayOut places them, and before Open pairs them with the quarries
        // or ShowBest picks one by its place.
        for (int i = 0; i < Data.r_dungeon_list.Count; i++) golemDungeonInfoCtrList.Add(table.Row(i).Get<GolemDungeonInfoCtr>());
        table.LayOut();
        Events.AddListener(OnEvent, EVENT_TYPE.GOLEMDUNGEON_JOIN_POPUP_OPEN, EVENT_TYPE.GOLEMDUNGEON_SWEEP_POPUP_OPEN,
            EVENT_TYPE.GOLEMDUNGEON_SWEEP_RESULT_POPUP_OPEN, EVENT_TYPE.GOLEMDUNGEON_END);
    }

    void OnEvent(EVENT_TYPE type, Component? sender, object?[] values)
    {
        switch (type)
        {
            case EVENT_TYPE.GOLEMDUNGEON_JOIN_POPUP_OPEN:
                // The values come in the order in which ClickJoin posts them: quarry, seconds,
                // chance. Each is unboxed to its exact type, so an int in place of the float would
                // throw.
                Child<GolemDungeonJoinPopupCtr>("Popup/DungeonJoin").Open((r_dungeon)values[0]!, (int)values[1]!, (float)values[2]!);
                break;
            case EVENT_TYPE.GOLEMDUNGEON_SWEEP_POPUP_OPEN:
                Child<GolemDungeonSweepPopupCtr>("Popup/DungeonSweep").Open((r_dungeon)values[0]!, (p_dungeon)values[1]!, (int)values[2]!);
                break;
            case EVENT_TYPE.GOLEMDUNGEON_SWEEP_RESULT_POPUP_OPEN:
                // The tickets are spent and the gifts in by now, so purses and buttons are redrawn
                // behind the popup.
                Refresh();
                // The quarry comes from the sender, which therefore has to be the sweep popup; the
                // values are the written rewards alone.
                Child<GolemDungeonSweepResultPopupCtr>("Popup/DungeonSweepResult").Open(((GolemDungeonSweepPopupCtr)sender!).Quarry, [.. values.Cast<string>()]);
                break;
            case EVENT_TYPE.GOLEMDUNGEON_END:
                // The contents tab is opened first, since this list lies over it.
                Scene.uiManager!.ContentsOpen();
                Open();
                break;
        }
    }

    public void Renew() => Refresh();

    void Refresh()
    {
        UpdatePlayerCostInfo();
        foreach (GolemDungeonInfoCtr entry in golemDungeonInfoCtrList) entry.PlayerInfoUpdate();
    }

    void UpdatePlayerCostInfo()
    {
        for (int i = 0; i < Purses.Length; i++) Child<Label>($"Top/Cost{i + 1}/Label").Text = Num.MarkNum(Data.GetMarkItemAmount(Purses[i]));
    }

    protected override void Close(Node? clicked)
    {
        base.Close(clicked);
        Scene.uiManager!.StandAbove(UIManager.PanelTop);
    }
}
