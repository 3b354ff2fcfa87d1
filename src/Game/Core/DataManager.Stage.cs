namespace Game;

// The player's place in the world, and the experience of the account.
public sealed partial class DataManager
{
    const string ReviewDue = "STORE_POPUP_DUE";

    static readonly int[] ReviewLevels = [10, 30, 50];

    /// <summary>A stage's last field is cleared: moves on.</summary>
    /// <param name="row">The chapter that the fight is in, and afterwards the one to go on in.</param>
    /// <returns>The event that the fight goes on with.</returns>
    public EVENT_TYPE NextStage(ref r_stage row)
    {
        p_stage place = p_stage;
        if (place.cur_stage == row.stage)
        {
            if ((Chapter(row.continent_id, row.chapter + 1) ?? Chapter(row.continent_id + 1, 1)) is not r_stage next)
            {
                StageDataSave();
                return EVENT_TYPE.NEXT_STAGE;
            }
            row = next;
            EnterChapter(next);
            StageDataSave();
            LastStageSave(next);
            Scene.uiManager?.StageClearRewardNewMark();
            return EVENT_TYPE.NEXT_CONTINENT;
        }
        place.SetCur_Stage(place.cur_stage + 1);
        StageDataSave();
        LastStageSave(row);
        return EVENT_TYPE.NEXT_STAGE;
    }

    /// <summary>Records how far the player ever came, if this is as far or further.</summary>
    public void LastStageSave(r_stage row)
    {
        p_info info = p_info;
        int stage = p_stage.cur_stage, before = info.last_chapter_id;
        if ((row.chapter_id, stage).CompareTo((before, info.stage)) < 0) return;
        (info.last_chapter_id, info.stage) = (row.chapter_id, stage);
        InfoDataSave();
        AttributionManager.Ins.SendStageProgress();
        Events.PostNotification(EVENT_TYPE.TUTORIAL_CHECK, null, TUTORIAL.STAGE, 0);
        if (before < row.chapter_id) RefreshPlayerData();
    }

    /// <summary>The server has put the player into another chapter: begins there.</summary>
    public void StageMove()
    {
        if (Chapter(p_stage.continent_id, p_stage.chapter) is not r_stage row) return;
        EnterChapter(row);
        Scene.uiManager?.StageClearRewardNewMark(); // the reward of the chapter that he has left can be taken
        StageDataSave(); // the copy of the place before may be further on
        Requests.GetStageHp(() => Events.PostNotification(EVENT_TYPE.STAGE_REFRESH, null, p_stage.continent_id, row));
    }

    /// <param name="value">1 goes on to the boss, 0 stays on the stage.</param>
    public void StageBossKillChage(int value)
    {
        p_stage.boss_kill = value;
        StageDataSave();
    }

    /// <summary>Experience for a kill. It lifts the account by one level at most.</summary>
    public void AddAccountExp(int exp)
    {
        p_account account = p_account;
        if (account.player_level >= account.maxLevel) return;
        account.SetPlayer_Exp(account.player_exp + exp);
        if (account.player_exp >= account.next_exp)
        {
            account.SetPlayer_Level(account.player_level + 1);
            SetNextExp();
            if (ReviewLevels.Contains(account.player_level)) Host.Preferences.Set(ReviewDue, 1);
            Scene.uiManager?.Renew();
            Scene.uiManager?.stageInfoCtr?.ShowOpened(account.player_level);
            RefreshPlayerData(); // what has just opened is open at the server too
        }
        Events.PostNotification(EVENT_TYPE.GET_EXP, null, exp);
        AccountDataSave();
    }

    /// <summary>A level has earned a question for a review, and the player hasn't been asked since.</summary>
    public bool IsReviewDue => linkUrlNew != null && Host.Preferences.Int(ReviewDue) > 0 && Host.Preferences.Int("STORE_POPUP") == 0;

    /// <summary>Asks for a review if one is due. However the player closes the question, he has been asked.</summary>
    public void OfferReview()
    {
        if (!IsReviewDue || PopupManager.Ins.IsOpen) return;
        Host.Preferences.Delete(ReviewDue);
        lx_LinkUrlNew links = linkUrlNew!;
        PopupManager.Ins.PopupCommonYesNo(Message.GetMessage("REVIEW_POPUP2"), Message.GetMessage("REVIEW_POPUP1"), _ =>
        {
            Host.Preferences.Set("STORE_POPUP", 1);
            Browser.Open(Define.Ins.store_type == STORE_TYPE.APPSTORE ? links.appstore_url : links.playstore_url);
        }, yes: "REVIEW_POPUP3");
    }

    void EnterChapter(r_stage row)
    {
        p_stage.SetContinent_Id(row.continent_id);
        p_stage.SetChapter(row.chapter);
        p_stage.SetCur_Stage(1);
    }

    r_stage? Chapter(int continent_id, int chapter) => r_stage_list.Find(r => r.continent_id == continent_id && r.chapter == chapter);
}
