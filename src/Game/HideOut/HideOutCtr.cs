namespace Game;

/// <summary>The hide-out: a house that grows with every building, its builders, and what they need.</summary>
public sealed class HideOutCtr : Component, IScreen, IRenewed
{
    /// <summary>How far the builders' places slide out, and how long that takes.</summary>
    const float Way = 475;
    const double Sliding = 0.35, Growing = 1.6;

    static readonly int[] Materials = [Items.Plank, Items.Nail, Items.Brick];

    /// <summary>The step that is shown; 0 before the first one.</summary>
    int step;

    /// <summary>The builders' places are out of the picture, or on their way.</summary>
    bool isHide, isHidingCheck;

    protected override void OnCreated()
    {
        OnClick("ButtonHelp", Help);
        OnClick("Tab/Sprite", Tab);
        foreach (IBuildPopup popup in Child("Popup").Children.Select(popup => popup.TryGet<IBuildPopup>()).OfType<IBuildPopup>()) popup.Init();
        Child<BuilderPopupCtr>("Popup/BuilderPopup").Closed = ShowGrowth;
        foreach ((string id, Node place) in BuildPieces.Figures.Zip(Child("Builder").Children))
            place.Child<FigureView>("Builder").Show(LoadAssetBundle.GetSkeletonData("Unit", id) ?? StandIn.New(), "Char_1", 0.4f);
        Events.AddListener(OnEvent, EVENT_TYPE.BUILDER_BUY_RESULT, EVENT_TYPE.BUILD_START_RESULT, EVENT_TYPE.BUILD_NOW_COMPLETE_RESULT);
    }

    public void Open() => Node.Active = true;

    public void Renew()
    {
        ShowLock();
        PlayerCostUpdate();
    }

    protected override void OnShown()
    {
        Refresh();
        ShowGrowth();
    }

    void OnEvent(EVENT_TYPE type, Component? sender, object?[] values)
    {
        if (Node.IsShown) Refresh();
    }

    void ShowLock()
    {
        bool isOpen = Data.p_account.Player_Level >= BuildRule.FirstLevel;
        Child("Lock").Active = !isOpen;
        foreach (string part in (ReadOnlySpan<string>)["ButtonHelp", "Tab", "Builder", "HideOut"]) Child(part).Active = isOpen;
        if (!isOpen) Child<Label>("Lock/Label").Text = Message.GetMessage("PLAYER_LEVEL_CONDTIOIN", [$"{BuildRule.FirstLevel}"]);
    }

    void Refresh()
    {
        ShowLock();
        foreach ((int i, r_builder builder) in Data.r_builder_list.Index())
            Child("Tab/Table").Children[i].Get<BuilderInfoCtr>().Init(builder, Child("Builder").Children[i]);
        Child<Table>("Builder").LayOut();
        ShowRoom();
        PlayerCostUpdate();
    }

    /// <summary>Shows the house as it is. A picture that has been seen stays above the new one for a while.</summary>
    void ShowRoom()
    {
        Sprite room = Child<Sprite>("HideOut/View/Room"), before = Child<Sprite>("HideOut/View/Before");
        int now = BuildPieces.HideOutStep.Step;
        if (step != 0 && step != now)
        {
            (before.Atlas, before.Image, before.Node.Size) = (room.Atlas, room.Image, room.Node.Size);
            before.Node.Alpha = 1;
        }
        step = now;
        room.ShowRoom(step);
        room.Node.Width = room.Node.Height * room.Picture!.Size.Width / room.Picture.Size.Height;
    }

    /// <summary>Nobody sees the house while he talks to the builders: it changes when he looks at it again.</summary>
    void ShowGrowth()
    {
        Node before = Child("HideOut/View/Before");
        if (before.Alpha == 0) return;
        before.FadeTo(0, Growing);
        Sound.PlaySFX(SoundManager.SFX_STATE.SFX_ENHANCE_EFFECT);
    }

    void PlayerCostUpdate()
    {
        foreach ((int i, int item) in Materials.Index()) Child<Label>($"HideOut/Cost/Cost{i + 1}/Label").Text = Num.MarkNum(Data.GetMarkItemAmount(item));
    }

    void Help(Node? button)
    {
        Sound.Click();
        Child<HideOutInfoPopupCtr>("Popup/HideOutInfoPopup").Open(button!);
    }

    /// <summary>Slides the builders' places out of the picture, or back.</summary>
    void Tab(Node? button)
    {
        if (isHidingCheck) return;
        Sound.Click();
        isHidingCheck = true;
        float way = isHide ? -Way : Way;
        button!.Get<Sprite>().Image = isHide ? "myroom_slot_2" : "myroom_slot";
        button.MoveXTo(button.X + way, Sliding);
        Node places = Child("Tab/Table");
        places.MoveXTo(places.X + way, Sliding).OnDone(() => (isHide, isHidingCheck) = (!isHide, false));
    }
}

/// <summary>A popup that opens when it is told of something.</summary>
interface IBuildPopup
{
    void Init();
}
