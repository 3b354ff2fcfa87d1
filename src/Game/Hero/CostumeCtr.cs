using System.Globalization;
using Engine;
using Model;

namespace Game;

/// <summary>The list of costumes for the hero's gender, and a larger picture of one of them.</summary>
public sealed class CostumeCtr : Component, ITab
{
    readonly List<CostumeInfoCtr> costumeInfoCtrList = [];

    Table table = null!;

    public void Open()
    {
        if (costumeInfoCtrList.Count == 0) UISetting();
        else InfoUpdate();
        BalanceUpdate();
        Node.Active = true;
    }

    public void Close() => Node.Active = false;

    void UISetting()
    {
        table = Child<Table>("ScrollView/Table");
        OnClick("Detail/BlackBG", CloseCostumeDetail);
        OnClick("Detail/Figure", CloseCostumeDetail);
        foreach (r_costume costume in Data.r_costume_list.Where(c => c.gender == Data.p_account.gender))
        {
            int i = costumeInfoCtrList.Count;
            Node row = i < table.Node.Children.Count ? table.Node.Children[i] : table.Node.Children[0].Copy(table.Node);
            costumeInfoCtrList.Add(row.Get<CostumeInfoCtr>());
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
                CostumeBonus.Refill();
                Data.AllOption();
                Events.PostNotification(EVENT_TYPE.COSTUME_CAL_COMPLETE, this);
                break;
            case EVENT_TYPE.COSTUME_REFRESH when Node.Active:
                BalanceUpdate();
                InfoUpdate();
                ListChanged();
                break;
            case EVENT_TYPE.COSTUME_POPUP_OPEN:
                OpenCostumeDetail((r_costume)values[0]!);
                break;
            // With another gender other costumes are for sale.
            case EVENT_TYPE.COSTUME_WEAR:
                table.LayOutSoon();
                break;
            default:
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

    void OpenCostumeDetail(r_costume costume)
    {
        var figure = Child<FigureView>("Detail/Figure");
        r_costume usual = Data.r_costume_list.Find(c => c.origin_id == Ids.BaseCostume && c.gender == Data.p_account.gender)!;
        figure.Show(FigureOf(costume) ?? FigureOf(usual) ?? StandIn.New(), "default", 0.85f);
        figure.Play("Idle", loop: true);
        Child("Detail").Active = true;
        Scene.PushBack(CloseCostumeDetail);
    }

    static SkeletonData? FigureOf(r_costume costume) =>
        LoadAssetBundle.GetSkeletonData("Costume", costume.costume_id.ToString(CultureInfo.InvariantCulture));

    void CloseCostumeDetail(Node? clicked)
    {
        Sound.Click();
        Scene.BackButtonList.Remove(CloseCostumeDetail);
        Child("Detail").Active = false;
    }

    protected override void OnHidden()
    {
        Scene.BackButtonList.Remove(CloseCostumeDetail);
        Child("Detail").Active = false;
    }
}
