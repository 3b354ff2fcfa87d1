/*
 * Lets the player choose a companion and a time for a free way, and sends him off. ShowChoice
 * clears both choices; the two popups hand theirs back through callbacks that store it in p_unit
 * or timeType and call RewardUpdate, which draws the panel from these fields. StartExplore goes on
 * only when IsReady holds. Send asks the server and, on the answer 1, posts EXPLORE_START and
 * calls InfoUpdate.
 */
namespace Game;

// A free way: who goes, how far, and what he would bring.
public sealed partial class ExploreInfoCtr
{
    void ShowChoice()
    {
        (p_unit, timeType) = (null, None);
        // StartExplore switches the button off at the press; a way that is free again needs it
        // back.
        Child("Open/ButtonStart").Touchable = true;
        RewardUpdate();
    }

    void UnitSelectOpen(Node? button)
    {
        Sound.Click();
        panel.Child<ExploreUnitListCtr>("UnitList").Open(panel, p_explore.explore_type, unit =>
        {
            p_unit = unit;
            RewardUpdate();
        });
    }

    void TimeSelectOpen(Node? button)
    {
        Sound.Click();
        panel.Child<ExploreTimeSelectCtr>("Popup/TimeSelect").Open(time =>
        {
            timeType = time;
            RewardUpdate();
        });
    }

    /// <summary>Shows who and what is chosen, and what he would bring.</summary>
    void RewardUpdate()
    {
        (Child("Open/UnitSelect/Sprite").Active, Child("Open/UnitSelect/PF_Unit").Active) = (p_unit == null, p_unit != null);
        if (p_unit != null) Child<ExploreUnitInfoCtr>("Open/UnitSelect/PF_Unit").Init(r_unit, p_unit);

        Node time = Child("Open/TimeSelect");
        time.Child("Sprite").Active = timeType == None;
        time.Child("NameLabel").Active = time.Child("TimeLabel").Active = timeType != None;
        if (timeType != None)
        {
            int seconds = Seconds(timeType);
            // The texts are numbered one higher than timeType: 2 shows EXPLORE_NAME3.
            time.Child<Label>("NameLabel").Text = Message.GetMessage($"EXPLORE_NAME{timeType + 1}");
            // 5400 seconds give 01 : 30 : 00. Hours aren't wrapped at a day, so 90000 give 25 : 00
            // : 00.
            time.Child<Label>("TimeLabel").Text = $"{seconds / 3600:D2} : {seconds / 60 % 60:D2} : {seconds % 60:D2}";
        }

        Child("Open/ButtonStart").Get<Sprite>().Image = IsReady ? "ui_btn_main" : "character_btn1_off";
        Child<Label>("Open/ButtonStart/Label").Colour = IsReady ? Go : Off;

        Node rewards = Child("Open/GetReward");
        (rewards.Child("Sprite").Active, rewards.Child("Reward").Active) = (!IsReady, IsReady);
        // The old amounts may stay in the labels, as the Reward node that holds them is hidden.
        if (!IsReady) return;
        // Without waffles the second reward is hidden, and the parts of the first move to -45;
        // otherwise they go back to 0.
        bool isOne = Waffles == 0;
        rewards.Child<Label>("Reward/Reward1/Label").Text = $"x{Num.MarkNum(Stones)}";
        rewards.Child<Label>("Reward/Reward2/Label").Text = $"x{Waffles}";
        rewards.Child("Reward/Reward2").Active = !isOne;
        foreach (Node part in rewards.Child("Reward/Reward1").Children) part.Y = isOne ? -45 : 0;
    }

    void HelpOpen(Node? button)
    {
        Sound.Click();
        panel.Child<ExploreHelpCtr>("Popup/Help").Open();
    }

    // The server refuses only what has changed since the way was shown: it can't be sent again before that is shown anew.
    void StartExplore(Node? button)
    {
        if (!IsReady) return;
        button!.Touchable = false;
        Send();
    }

    void Send()
    {
        // Taken before the request, so that the event names the one who was sent even if p_unit
        // has changed when the answer comes.
        int unit_id = p_unit!.unit_id;
        Sound.Click();
        Requests.StartExplore(p_explore.explore_type, timeType, unit_id, Seconds(timeType), code =>
        {
            if (code != 1) return;
            Events.PostNotification(EVENT_TYPE.EXPLORE_START, this, unit_id);
            InfoUpdate();
        });
    }
}
