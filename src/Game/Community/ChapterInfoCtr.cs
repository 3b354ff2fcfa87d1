/*
 * Draws one chapter's entry and handles its button. StateOf derives the state from the player's
 * current stage, the furthest chapter and the rewards taken; SetBtnState keeps it in btn_state and
 * draws it, and ClickBtn then either claims the reward or asks about moving. init has to run
 * before Renew or a tap, as all of them need the stage.
 */
using System.Numerics;
using SkiaSharp;

namespace Game;

/// <summary>A chapter: whether the player is there, has yet to come there, can take its reward, or can go back to it.</summary>
public sealed class ChapterInfoCtr : Component, IRenewed
{
    const string getStr = "stage_reward_btn", moveStr = "stage_restart_btn";

    static readonly SKColor nowColor = new(255, 114, 0), noNowColor = new(91, 109, 198);

    r_stage stage = null!;
    /// <summary>
    /// The state drawn last. A tap goes by this, so it does what the button's picture says.
    /// </summary>
    PROFILE_CHAPTER_STATE btn_state;

    protected override void OnCreated() => OnClick("Button", ClickBtn);

    public void init(r_stage _stage)
    {
        stage = _stage;
        Child<Label>("ChapterLabel").Text = Message.GetMessage("CHAPTER_STAGE", [$"{stage.chapter}"]);
        SetBtnState();
    }

    public void Renew() => SetBtnState();

    /// <summary>Whether the reward of a chapter can be taken now.</summary>
    public static bool HasReward(r_stage stage) => StateOf(stage) == PROFILE_CHAPTER_STATE.GETABLE;

    /// <summary>
    /// The current chapter is tested first, so its reward isn't offered while the player is in it.
    /// With last_chapter_id 5 and the player elsewhere, chapter_id 6 is NO_REACH, 5 is GET_END, and
    /// 4 is GETABLE until its reward is taken, then GET_END.
    /// </summary>
    static PROFILE_CHAPTER_STATE StateOf(r_stage stage)
    {
        if (Data.p_stage.Continent_Id == stage.continent_id && Data.p_stage.Chapter == stage.chapter) return PROFILE_CHAPTER_STATE.NOW;
        int furthest = Data.p_info.last_chapter_id;
        if (furthest < stage.chapter_id) return PROFILE_CHAPTER_STATE.NO_REACH;
        // Matched by continent and stage.chapter, the same pair that Claim sends. A missing row
        // counts as not taken, like a Get_reward of 0.
        bool isTaken = Data.p_stage_reward_list.Find(r => r.Continent_id == stage.continent_id && r.Chapter_id == stage.chapter) is { Get_reward: > 0 };
        return stage.chapter_id < furthest && !isTaken ? PROFILE_CHAPTER_STATE.GETABLE : PROFILE_CHAPTER_STATE.GET_END;
    }

    // Nobody can leave the last chapter behind, so its reward can't be claimed yet.
    bool IsAtTheEnd => stage == Data.r_stage_list[^1] && Data.p_stage.Cur_Stage == stage.stage;

    void SetBtnState()
    {
        btn_state = StateOf(stage);
        // NOW and NO_REACH show only a text; GETABLE and GET_END show only the button.
        bool now = btn_state == PROFILE_CHAPTER_STATE.NOW, isPlain = now || btn_state == PROFILE_CHAPTER_STATE.NO_REACH;
        (Child("Button").Active, Child("StateLabel").Active) = (!isPlain, isPlain);
        Label label = Child<Label>("StateLabel");
        (label.Text, label.Colour) = (Message.GetMessage(!now ? "COMMON_FAIL_GOAL" : IsAtTheEnd ? "CHAPTER_ROAD_GOES_ON" : "COMMON_ONGOING"), now ? nowColor : noNowColor);
        Child<Sprite>("Button/Icon").Image = btn_state == PROFILE_CHAPTER_STATE.GETABLE ? getStr : moveStr;
    }

    void ClickBtn(Node? button)
    {
        Sound.Click();
        if (btn_state == PROFILE_CHAPTER_STATE.GETABLE) Claim(button!);
        else AskToMove();
    }

    void Claim(Node button)
    {
        // Read before the request, because the gain is worked out as the difference: 100 before
        // and 150 after shows a reward of 50.
        BigInteger before = Data.GetMarkItemAmount(Items.Dia);
        Requests.GetStageReward(stage.continent_id, stage.chapter, code =>
        {
            if (code != 1) return;
            Events.PostNotification(EVENT_TYPE.GET_DIA, this);
            reward_item reward = new(Items.Dia, Data.GetMarkItemAmount(Items.Dia) - before, false);
            Scene.uiManager!.getRewardLineCtr?.GetObject(reward);
            Data.CountMission([reward]);
            // Works the state out again from Data, so that the button can change from claiming to
            // moving without the list being rebuilt.
            SetBtnState();
            Host.Input.Meant = Node; // the same button leads back there now
            Scene.uiManager.StageClearRewardNewMark();
        }).Frees(button);
    }

    void AskToMove()
    {
        string land = Message.GetMessage(Data.r_continent_list.Find(c => c.continent_id == stage.continent_id)?.continent_name);
        string place = $"{land} {Message.GetMessage("COMMON_CHAPTER")} {stage.chapter}";
        // Nothing is sent until the player agrees, and StageMove runs only after the server has
        // confirmed the saved stage with 1.
        PopupManager.Ins.PopupCommonYesNo(Message.GetMessage("STAGE_MOVE_TXT").Replace("#value", place), Message.GetMessage("STAGE_MOVE_TITLE"),
            _ => Requests.SaveMoveStage(stage, code => { if (code == 1) Data.StageMove(); }));
    }
}
