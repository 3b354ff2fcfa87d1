using System.Numerics;

namespace Game;

/// <summary>What the hero has earned while the player was away. It is saved as soon as it is shown; an advertisement pays it once more.</summary>
public sealed partial class PF_OfflinePopupCtr : Component
{
    static readonly SkiaSharp.SKColor Done = new(52, 52, 52);

    /// <summary>A save is under way. The advertisement was watched.</summary>
    bool commu, adViewed;

    /// <summary>How often the reward was saved and kept out of the counters.</summary>
    int kept;

    AwayReward gains = null!;
    Table grid = null!;
    Node goItem = null!;

    /// <summary>Works out, saves and shows the reward.</summary>
    /// <param name="goldPerSecond">What the quests earn.</param>
    public void OpenPopup(BigInteger goldPerSecond)
    {
        grid = Child<Table>("Panel/Rewards/Table");
        goItem = grid.Node.Children[0];
        goItem.Active = false;
        OnClick("Panel/GetButton", _ => ClosePopup(null));
        OnClick("Panel/AdButton", _ => Click_Ad_Btn());

        gains = AwayReward.Of(Data.offline_time, goldPerSecond);
        Child<Label>("Panel/Place/Label").Text = PlaceText();
        Child<Label>("Panel/Kills/Value").Text = $"{gains.Kills}";
        Child<Label>("Panel/Time/Value").ShowHours(Math.Min(Data.offline_time, AwayReward.Longest));
        SetRewardObj();
        ShowParty();
        Save();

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

    void SetRewardObj()
    {
        foreach (reward_item reward in gains.All)
        {
            Node cell = goItem.Copy(grid.Node);
            cell.Active = true;
            cell.Get<Shop_Item_Ctr>().SetData(reward.Item_Id, reward.Item_Count);
        }
        grid.LayOut();
    }

    // The second half stands below the first: its first row comes to the top. The template is the first cell.
    void ShowMore()
    {
        IReadOnlyList<Node> cells = grid.Node.Children;
        Child<Scroll>("Panel/Rewards").MoveTo(cells[1].Y - cells[1 + gains.All.Count].Y);
        foreach (Node cell in cells.TakeLast(gains.All.Count)) cell.Bounce();
    }

    void Save()
    {
        commu = true;
        Requests.SaveItem(gains.All, code =>
        {
            commu = false;
            Data.offline_time = 0;
            if (code != 1) return;
            kept++;
            if (!IsDestroyed) Scene.uiManager!.topInfoCtr?.Keep(gains.All);
            Events.PostNotifications(this, EVENT_TYPE.GET_DIA, EVENT_TYPE.GET_ELIXIR, EVENT_TYPE.GET_GOLD);
            Data.CountMission(gains.Finds);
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
            SetRewardObj();
            ShowMore();
            Save();
        });
    }

    void ClosePopup(Node? clicked)
    {
        Sound.Click();
        Scene.BackButtonList.Remove(ClosePopup);
        for (int i = 0; i < gains.All.Count; i++) Scene.uiManager!.topInfoCtr?.Pour(gains.All[i].Item_Id, kept * gains.All[i].Item_Count, grid.Node.Children[i + 1]);
        Node.Destroy();
    }
}
