namespace Game;

/// <summary>The exploration: three ways, each with somebody on it, and the popups that serve all three.</summary>
public sealed class ExploreCtr : ScreenPopup, IScreen
{
    Table Ways => Child<Table>("List/Table");

    protected override void OnCreated()
    {
        OnClick("Title/CloseButton", Close);
        foreach (Node way in Ways.Node.Children) way.Get<ExploreInfoCtr>().UISetting(this);
    }

    /// <summary>The ways show themselves as they are now.</summary>
    public void Open()
    {
        Scene.uiManager!.Raise(Node, UIManager.RaisedTop);
        Show();
    }

    /// <summary>Those who are on a way, or chosen for one.</summary>
    public IEnumerable<int> SelectUnit() => Ways.Node.Children.Select(way => way.Get<ExploreInfoCtr>().p_unit?.unit_id ?? 0);

    protected override void Close(Node? clicked)
    {
        base.Close(clicked);
        Scene.uiManager!.ContentsOpen();
    }
}

/// <summary>What the exploration is about.</summary>
public sealed class ExploreHelpCtr : ScreenPopup
{
    protected override void OnCreated() => OnClick("CloseButton", Close);

    public void Open() => Show();
}

/// <summary>Asks before somebody is called back with empty hands.</summary>
public sealed class ExploreCancelCtr : ScreenPopup
{
    Action refresh = null!;
    int explore_type;

    protected override void OnCreated()
    {
        OnClick("CloseButton", Close);
        OnClick("ButtonNo", Close);
        OnClick("ButtonYes", ExploreCancel);
    }

    /// <param name="refresh">Called when he is back.</param>
    public void Open(Action refresh, int explore_type)
    {
        (this.refresh, this.explore_type) = (refresh, explore_type);
        Show();
    }

    void ExploreCancel(Node? button)
    {
        Sound.Click();
        int unit_id = Data.p_explore_list.Find(way => way.explore_type == explore_type)!.unit_id;
        Requests.CancelExplore(explore_type, code =>
        {
            if (code == 1)
            {
                Events.PostNotification(EVENT_TYPE.EXPLORE_CANCEL, this, unit_id);
                refresh();
            }
            Node.Active = false;
        }).Frees(button!);
    }
}
