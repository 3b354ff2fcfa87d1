namespace Game;

/// <summary>
/// The line over the fight that names the player's next small goal. When it is reached, the line becomes the button for its reward.
/// </summary>
public sealed partial class TutorialInfoCtr : Component, IPanel
{
    const double Fading = 0.2, Patience = 0.4;

    p_tutorial_mission? p_tutorial_mission;
    r_tutorial_mission? r_tutorial_mission;

    Node progress = null!, complete = null!;
    bool facesBoss, givesWay;

    public void Init()
    {
        Node.Active = true;
        (progress, complete) = (Child("Progress"), Child("Complete"));
        complete.Clicked = GetReward;
        Events.AddListener(OnFight, EVENT_TYPE.BOSS_APPEAR, EVENT_TYPE.UNIT_DEAD, EVENT_TYPE.BOSS_KILL_CHANGE, EVENT_TYPE.STAGE_REFRESH, EVENT_TYPE.MONSTER_APPEAR);
        Events.AddListener(OnEvent, EVENT_TYPE.TUTORIAL_CHECK, EVENT_TYPE.GOLEMDUNGEON_JOIN, EVENT_TYPE.GOLEMDUNGEON_END_MAP_CHANGE,
            EVENT_TYPE.ARENA_BATTLE_JOIN, EVENT_TYPE.ARENA_BATTLE_END, EVENT_TYPE.EXPEDITION_JOIN, EVENT_TYPE.EXPEDITION_END_MAP_CHANGE);
        TutorialProgressCheck();
        // What counts by the player's state may have been reached already.
        if (r_tutorial_mission is { } goal) TutorialCountUpdate(QuestType(goal.tutorial_mission_id), 0);
    }

    void OnEvent(EVENT_TYPE type, Component? sender, object?[] values)
    {
        if (type == EVENT_TYPE.TUTORIAL_CHECK)
        {
            TutorialCountUpdate((TUTORIAL)values[0]!, (int)values[1]!);
            return;
        }
        Host.Tweens.Kill(Node);
        facesBoss = givesWay = false;
        (Node.Active, Node.Alpha) = (type is EVENT_TYPE.GOLEMDUNGEON_END_MAP_CHANGE or EVENT_TYPE.ARENA_BATTLE_END or EVENT_TYPE.EXPEDITION_END_MAP_CHANGE, 1);
    }

    void OnFight(EVENT_TYPE type, Component? sender, object?[] values)
    {
        facesBoss = type == EVENT_TYPE.BOSS_APPEAR;
        GiveWay();
    }

    // The player looks at a boss, unless it falls at once or a reward waits for his tap.
    void GiveWay()
    {
        if (givesWay == (facesBoss && !complete.Active)) return;
        givesWay = !givesWay;
        Host.Tweens.Kill(Node);
        if (givesWay) Node.FadeTo(0, Fading).After(Patience).RealTime();
        else if (Node.Alpha < 1) Node.FadeTo(1, Fading).RealTime();
    }

    /// <summary>Shows the goal whose reward waits, or the next one.</summary>
    public void TutorialProgressCheck()
    {
        Take(Data.p_tutorial_mission_list.Find(m => m.Complete == p_tutorial_mission.Reached) ?? Next);
        progress.Active = p_tutorial_mission?.Complete == p_tutorial_mission.Running;
        bool isNew = !complete.Active;
        complete.Active = p_tutorial_mission?.Complete == p_tutorial_mission.Reached;
        GiveWay();
        if (r_tutorial_mission is not { } goal) return;
        (complete.Active ? complete : progress).Child<LabelTranslationCtr>("LabelName").SetTranslation(goal.name_tk);
        progress.Child<Label>("LabelCount").SetText($"{p_tutorial_mission!.Cur_count}/{goal.Target_Count}");
        if (complete.Active && isNew) complete.Bounce();
    }

    static p_tutorial_mission? Next => Data.p_tutorial_mission_list.Where(m => m.Complete == p_tutorial_mission.Running).MinBy(m => m.tutorial_mission_id);

    void Take(p_tutorial_mission? mission)
    {
        p_tutorial_mission = mission;
        r_tutorial_mission = mission == null ? null : Data.r_tutorial_mission_list.Find(r => r.tutorial_mission_id == mission.tutorial_mission_id);
    }

    /// <summary>Something was done that counts for goals of this kind.</summary>
    /// <param name="count">How often; kinds that go by the player's state don't need it.</param>
    public void TutorialCountUpdate(TUTORIAL tutorial, int count)
    {
        if (p_tutorial_mission is not { Complete: p_tutorial_mission.Running } mission || r_tutorial_mission is not { } goal || !QuestTypeCompare(tutorial)) return;
        int reached = QusetCumulativeType(tutorial) ? StateOf(tutorial) : mission.Cur_count + count;
        mission.SetCur_count(Math.Min(reached, goal.Target_Count));
        if (mission.Cur_count == goal.Target_Count) mission.SetComplete(p_tutorial_mission.Reached);
        Data.TutorialDataSave(mission);
        Requests.TutorialMissionCount(mission.tutorial_mission_id, mission.Cur_count, mission.Complete, () =>
        {
            if (!IsDestroyed) TutorialProgressCheck();
        });
    }

    void GetReward(Node? clicked)
    {
        if (p_tutorial_mission is not { Complete: p_tutorial_mission.Reached } mission || r_tutorial_mission is not { } goal) return;
        mission.SetComplete(p_tutorial_mission.Taken);
        Requests.TutorialReward(mission.tutorial_mission_id, goal.Reward, Data.GetMarkItemAmount(goal.Reward) + goal.Reward_Count, code =>
        {
            if (IsDestroyed) return;
            if (code == 1) Finish(goal);
            else TutorialProgressCheck(); // the server has said how far the goal really is
        }).Frees(complete);
    }

    void Finish(r_tutorial_mission goal)
    {
        Announce(goal.Reward, goal.Reward_Count);
        reward_item reward = new(goal.Reward, goal.Reward_Count, false);
        Scene.uiManager!.getRewardLineCtr?.GetObject(reward);
        Data.CountMission([reward]);
        TutorialProgressCheck(); // another one may have been reached while the answer was on its way
        if (p_tutorial_mission is { } next) TutorialCountUpdate(QuestType(next.tutorial_mission_id), 0);
    }

    void Announce(int item, int count)
    {
        (EVENT_TYPE changed, EVENT_TYPE? effect) = item switch
        {
            Items.Dia => (EVENT_TYPE.GET_DIA, EVENT_TYPE.GET_DIA_EFFECT),
            Items.Elixir => (EVENT_TYPE.GET_ELIXIR, EVENT_TYPE.GET_ELIXIR_EFFECT),
            Items.Gold => (EVENT_TYPE.GET_GOLD, EVENT_TYPE.GET_GOLD_EFFECT),
            _ => (EVENT_TYPE.GET_ITEM, (EVENT_TYPE?)null),
        };
        Events.PostNotification(changed, this);
        if (effect is { } gained) Events.PostNotification(gained, this, count);
    }
}
