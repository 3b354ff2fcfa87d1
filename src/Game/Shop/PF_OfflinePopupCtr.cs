using System.Numerics;

namespace Game;

/// <summary>What the hero has earned while the player was away. It is saved as soon as it is shown; an advertisement pays it once more.</summary>
public sealed partial class PF_OfflinePopupCtr : Component
{
    static readonly SkiaSharp.SKColor Done = new(52, 52, 52);

    /// <summary>What was saved and kept out of the counters.</summary>
    readonly Dictionary<int, BigInteger> kept = [];

    /// <summary>A save is under way.</summary>
    bool commu;

    /// <summary>The advertisement was watched.</summary>
    public bool adViewed { get; private set; }

    /// <summary>Seconds away that were paid.</summary>
    int seconds;

    AwayReward gains = new(0, 0, 0, []);
    Table grid = null!;

    /// <summary>Works out, saves and shows the reward. When nobody has looked since the absence before, it tells of both.</summary>
    /// <param name="goldPerSecond">What the quests earn.</param>
    public void OpenPopup(BigInteger goldPerSecond)
    {
        grid = Child<Table>("Panel/Rewards/Table");
        OnClick("Panel/GetButton", _ => ClosePopup(null));
        OnClick("Panel/AdButton", _ => Click_Ad_Btn());

        AwayReward now = AwayReward.Of(Data.offline_time, goldPerSecond);
        gains += now;
        seconds += Math.Min(Data.offline_time, FightRule.LongestAway);
        Child<Label>("Panel/Place/Label").Text = PlaceText();
        Child<Label>("Panel/Kills/Value").Text = $"{gains.Kills}";
        Child<Label>("Panel/Time/Value").ShowHours(seconds);
        SetRewardObj(times: 1);
        ShowParty();
        Save(now);

        Scene.PushBack(ClosePopup);
        Node.Active = true;
        CentreAdButton();
        Sound.Click();
    }

    void CentreAdButton() => TextLine.Centre(Child("Panel/AdButton/Sign"), Child<Label>("Panel/AdButton/Label"));

    // The hero and his first companion, where they fight.
    void ShowParty()
    {
        BattleSceneManager fight = BattleSceneManager.Ins;
        foreach (SceneryView view in Child("Panel/View").All<SceneryView>()) view.Land = fight.battleBackGroundCtr.Land;
        Child("Panel/View/Land").Scale = fight.Node.Parent!.Scale; // fitted in turn for two sizes, it would keep the processors busy
        Take(Child<FigureView>("Panel/View/Hero"), fight.unitCtr_Player.Node.Get<FigureView>());
        Take(Child<FigureView>("Panel/View/Friend"), fight.Child<FigureView>("Unit/Friend_0"));

        static void Take(FigureView mine, FigureView other)
        {
            mine.Show(other.Data, other.Skin, other.Data?.Scale ?? 1);
            mine.Play("Idle", loop: true);
        }
    }

    static string PlaceText()
    {
        p_stage place = Data.p_stage;
        string land = Message.GetMessage(Data.r_continent_list.Find(c => c.continent_id == place.Continent_Id)?.continent_name_tk);
        return $"{land} {Message.GetMessage("COMMON_CHAPTER")}{place.Chapter} {Message.GetMessage("COMMON_STAGE")}{place.Cur_Stage}";
    }

    void SetRewardObj(int times) => grid.Fill(Enumerable.Repeat(gains.All, times).SelectMany(static all => all),
        static (cell, reward) => cell.Get<Shop_Item_Ctr>().SetData(reward.Item_Id, reward.Item_Count));

    // The second half stands below the first: its first row comes to the top.
    void ShowMore()
    {
        SetRewardObj(times: 2);
        IReadOnlyList<Node> cells = grid.Node.Children;
        Child<Scroll>("Panel/Rewards").MoveTo(cells[0].Y - cells[gains.All.Count].Y);
        foreach (Node cell in cells.Skip(gains.All.Count)) cell.Bounce();
    }

    void Save(AwayReward part)
    {
        commu = true;
        Requests.SaveItem(part.All, code =>
        {
            commu = false;
            Data.offline_time = 0;
            if (code != 1) return;
            foreach (reward_item reward in part.All) kept[reward.Item_Id] = kept.GetValueOrDefault(reward.Item_Id) + reward.Item_Count;
            if (!IsDestroyed) Scene.uiManager!.topInfoCtr?.Keep(part.All);
            Events.PostNotifications(this, EVENT_TYPE.GET_DIA, EVENT_TYPE.GET_ELIXIR, EVENT_TYPE.GET_GOLD);
            Data.CountMission(part.Finds);
        });
    }

    void Click_Ad_Btn()
    {
        if (adViewed || commu) return;
        Sound.Click();
        Scene.BackKeyStateChange(false);
        AdsManager.Ins.Ads_Play(ADS_TYPE.OFFLINE_REWARD, () =>
        {
            Scene.BackKeyStateChange(true);
            if (IsDestroyed || adViewed) return;
            adViewed = true;
            Child<Sprite>("Panel/AdButton").Image = "ok_btn3";
            var label = Child<Label>("Panel/AdButton/Label");
            (label.Text, label.Colour) = (Message.GetMessage("COMMON_REWARD_COMPLTE"), Done);
            CentreAdButton();
            ShowMore();
            Save(gains);
        });
    }

    void ClosePopup(Node? clicked)
    {
        Sound.Click();
        Scene.BackButtonList.Remove(ClosePopup);
        for (int i = 0; i < gains.All.Count; i++) Scene.uiManager!.topInfoCtr?.Pour(gains.All[i].Item_Id, kept.GetValueOrDefault(gains.All[i].Item_Id), grid.Node.Children[i]);
        Node.Destroy();
    }
}
