/*
 * Keeps one row per costume of the hero's gender and passes on to the rows and the detail what
 * happens to costumes. The first Open builds the rows and starts listening to events; later ones
 * just refresh. A row posts its purchase, level-up or wearing as an event, and OnEvent then
 * updates the list, the balances or the large picture.
 */
namespace Game;

/// <summary>The list of costumes for the hero's gender, and a larger picture of one of them.</summary>
public sealed class CostumeCtr : Component, ITab
{
    readonly List<CostumeInfoCtr> costumeInfoCtrList = [];

    Table table = null!;
    CostumeDetailCtr detail = null!;

    public void Open()
    {
        // An empty list means that nothing is built yet; table and detail are null until UISetting
        // has run.
        if (costumeInfoCtrList.Count == 0) UISetting();
        else InfoUpdate();
        BalanceUpdate();
        table.LayOut(); // the shop may have sold another one
        Node.Active = true;
    }

    public void Close() => Node.Active = false;

    void UISetting()
    {
        table = Child<Table>("ScrollView/Table");
        detail = Child<CostumeDetailCtr>("Detail");
        // The filter runs once. When the gender changes later, the rows swap their own costume on
        // COSTUME_WEAR.
        foreach (r_costume costume in Data.r_costume_list.Where(c => c.gender == Data.p_account.gender))
        {
            // The count before adding is the index of the new row: 0, then 1, and so on.
            int i = costumeInfoCtrList.Count;
            costumeInfoCtrList.Add(table.Row(i).Get<CostumeInfoCtr>());
            costumeInfoCtrList[i].init(costume);
        }
        _ = new LevelSteps(Child("Top"), levels =>
        {
            foreach (CostumeInfoCtr costume in costumeInfoCtrList) costume.TabClick(levels);
        });
        ListChanged();
        Events.AddListener(OnEvent, EVENT_TYPE.COSTUME_ENHANCE, EVENT_TYPE.COSTUME_REFRESH, EVENT_TYPE.GET_HIGH_ELIXIR, EVENT_TYPE.GET_ITEM,
            EVENT_TYPE.GET_ELIXIR, EVENT_TYPE.COSTUME_POPUP_OPEN, EVENT_TYPE.COSTUME_WEAR);
    }

    void OnEvent(EVENT_TYPE type, Component? sender, object?[] values)
    {
        switch (type)
        {
            case EVENT_TYPE.COSTUME_ENHANCE:
                InfoUpdate();
                Events.PostNotification(EVENT_TYPE.COSTUME_CAL_COMPLETE, this);
                // Bought does nothing unless the detail is on screen.
                if (values.Length > 0) detail.Bought();
                break;
            case EVENT_TYPE.COSTUME_REFRESH when Node.Active:
                BalanceUpdate();
                InfoUpdate();
                ListChanged();
                break;
            case EVENT_TYPE.COSTUME_POPUP_OPEN:
                detail.Open((CostumeInfoCtr)sender!);
                break;
            case EVENT_TYPE.COSTUME_WEAR:
                // A change of gender posts this event too, with another sender, and must not open
                // the detail.
                if (sender is CostumeInfoCtr worn) detail.Wear(worn);
                break;
            default:
                // Balances are skipped while the tab is out of sight; OnShown catches up.
                if (Node.IsShown) BalanceUpdate();
                break;
        }
    }

    protected override void OnShown() => BalanceUpdate();

    void BalanceUpdate()
    {
        Child<Label>("Top/Cost1/Label").Text = Num.MarkNum(Data.GetMarkItemAmount(Items.HighElixir));
        Child<Label>("Top/Cost2/Label").Text = Num.MarkNum(Data.GetMarkItemAmount(Items.Elixir));
    }

    void InfoUpdate()
    {
        foreach (CostumeInfoCtr costume in costumeInfoCtrList) costume.InfoUpdate();
    }

    void ListChanged()
    {
        table.LayOut();
        Child<Scroll>("ScrollView").Reset();
    }
}
