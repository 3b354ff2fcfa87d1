namespace Game;

/// <summary>The missions: what there is to do today, and in the long run.</summary>
public sealed class MissionCtr : ScreenPopup, IScreen, INews, IRenewed
{
    public enum MISSION_STATE { NONE, DAILY_MISSION, ACHIEVEMENTS }

    const string Tabs = "Popup/TabButton/", Panels = "Popup/Panel/";

    MISSION_STATE state;

    /// <summary>Whether the player has not chosen a tab yet since he opened the screen.</summary>
    bool isFirst = true;

    MissionItemCtr dailyMissionComplete = null!;

    /// <summary>Each mission's row, in the order of the table.</summary>
    readonly Dictionary<int, MissionItemCtr> rows = [];

    static IEnumerable<r_mission> Missions(MISSION_TYPE type) => Data.r_mission_list.Where(r => r.mission_type == type && r.Mission_level == 1);

    protected override void OnCreated()
    {
        dailyMissionComplete = Child<MissionItemCtr>(Panels + "DailyMission/DailyMissionComplete");
        OnClick("Popup/CloseButton", Close);
        OnClick(Tabs + "DailyMissionButton/Normal", ClickTabButton);
        OnClick(Tabs + "AchievementsButton/Normal", ClickTabButton);
        MakeRows(MISSION_TYPE.DAILY_MISSION, "DailyMission");
        MakeRows(MISSION_TYPE.ACHIEVEMENTS, "Achievements");
    }

    // The first row stays hidden: those whose reward waits move to the place behind it.
    void MakeRows(MISSION_TYPE type, string panel)
    {
        Node template = Child(Panels + "PF_MissionItem"), grid = Child($"{Panels}{panel}/Scrollview/Grid");
        template.Copy(grid).Active = false;
        foreach (r_mission mission in Missions(type))
            rows.Add(mission.mission_id, mission.mission_id == MissionId.AllDone ? dailyMissionComplete : template.Copy(grid).Get<MissionItemCtr>());
    }

    public void Open()
    {
        Show();
        Sound.Click();
        Select(MISSION_STATE.DAILY_MISSION);
        isFirst = false;
        Data.RefreshPlayerData(); // what was earned since the last upload counts too
    }

    public void Renew() => UpdatePanel();

    /// <summary>Asks how far everything is, and shows it if the screen is still open.</summary>
    public void Reload() => Requests.MissionDataLoad(_ =>
    {
        if (IsDestroyed) return;
        if (state == MISSION_STATE.NONE) Scene.uiManager!.MissionNewMark();
        else UpdatePanel();
    });

    void ClickTabButton(Node? button)
    {
        if (!isFirst) Sound.Click();
        Select(button!.Parent!.Name == "DailyMissionButton" ? MISSION_STATE.DAILY_MISSION : MISSION_STATE.ACHIEVEMENTS);
    }

    void Select(MISSION_STATE tab)
    {
        if (state == tab) return;
        state = tab;
        Show("DailyMission", tab == MISSION_STATE.DAILY_MISSION);
        Show("Achievements", tab == MISSION_STATE.ACHIEVEMENTS);
        UpdatePanel();

        void Show(string name, bool on)
        {
            Child($"{Tabs}{name}Button/Highlight").Active = Child(Panels + name).Active = on;
            Child($"{Tabs}{name}Button/Normal").Active = !on;
        }
    }

    /// <summary>Fills the open tab.</summary>
    void UpdatePanel()
    {
        bool daily = state == MISSION_STATE.DAILY_MISSION;
        var missions = Missions(daily ? MISSION_TYPE.DAILY_MISSION : MISSION_TYPE.ACHIEVEMENTS);
        foreach (r_mission mission in daily ? missions : missions.Reverse())
            rows[mission.mission_id].InitItem(Claim, mission, Data.p_mission_list.FindAll(m => m.mission_id == mission.mission_id));
        Table grid = Child<Table>($"{Panels}{(daily ? "DailyMission" : "Achievements")}/Scrollview/Grid");
        grid.LayOut();
        Child(Tabs + "DailyMissionButton/New").Mark(Waits(MISSION_TYPE.DAILY_MISSION));
        Child(Tabs + "AchievementsButton/New").Mark(Waits(MISSION_TYPE.ACHIEVEMENTS));
        Scene.uiManager!.MissionNewMark();
    }

    public bool NewMarkCheck() => Waits(MISSION_TYPE.DAILY_MISSION) || Waits(MISSION_TYPE.ACHIEVEMENTS);

    static bool Waits(MISSION_TYPE type) => Data.p_mission_list.Exists(m => m.mission_type == type && m.get_reward == REWARD_STATE.COMPLETE);

    void Claim(p_mission mission) => Requests.MissionRewardGet(mission, RewardGetFinish);

    void RewardGetFinish(int code, p_mission? mission)
    {
        if (code >= 1)
        {
            Scene.uiManager!.getRewardLineCtr?.GetObject(new reward_item(mission!.item_id, mission.item_count, false));
            Events.PostNotifications(this, EVENT_TYPE.GET_DIA, EVENT_TYPE.GET_GOLD, EVENT_TYPE.GET_GIFT);
            if (mission!.item_id == Items.Dia) Data.mission_count.CountDiaGet(mission.item_count);
        }
        if (state == MISSION_STATE.NONE) return;
        UpdatePanel();
        // Who taps his rewards away means the next one, too, which has moved up.
        if (Input.Hit(Host.Stage, Host.Input.Position) is { Name: "RewardGetButton" } next) Host.Input.Meant = next;
    }

    protected override void Close(Node? clicked)
    {
        (isFirst, state) = (true, MISSION_STATE.NONE);
        base.Close(clicked);
    }
}
