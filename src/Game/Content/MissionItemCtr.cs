using System.Globalization;
using System.Numerics;

namespace Game;

/// <summary>A mission in its list: how far it is, what it pays, and the button for that.</summary>
public sealed class MissionItemCtr : Component
{
    const string Prize = "MissionItem/Background", Count = "Progress/Bar/MissionProgressCount/";

    /// <summary>Behind the row that is never seen.</summary>
    const int Top = 1;

    r_mission refMission = null!;
    p_mission? playerMission;
    Action<p_mission> OnClickReward = null!;

    protected override void OnCreated()
    {
        OnClick("RewardGetButton", RewardButtonClick);
        OnClick("GoCafeButton", GoCafe);
    }

    /// <summary>Shows the mission's level that matters now: one whose reward waits, otherwise the one under way, otherwise the last.</summary>
    /// <param name="reference">The mission's first level.</param>
    /// <param name="levels">How far the player is in each of its levels.</param>
    public void InitItem(Action<p_mission> claim, r_mission reference, List<p_mission> levels)
    {
        (OnClickReward, refMission) = (claim, reference);
        playerMission = Lowest(REWARD_STATE.COMPLETE) ?? Lowest(REWARD_STATE.INCOMPLETE) ?? levels.MaxBy(m => m.Mission_level);
        REWARD_STATE state = playerMission?.get_reward ?? REWARD_STATE.INCOMPLETE;
        if (state == REWARD_STATE.COMPLETE && refMission.mission_id is not (MissionId.CommunityVisit or MissionId.AllDone)) Node.Parent!.Add(Node, Top);
        ShowGoal();
        ShowState(state);
        Child<Sprite>(Prize + "/Icon").Image = $"{refMission.item_id}";
        Child<Label>(Prize + "/LabelBG/Label").SetText($"{refMission.item_count}");
        Child<Sprite>(Prize).Image = ItemBoxCtr.BoxOf(refMission.item_id);
        Node.Active = true;

        p_mission? Lowest(REWARD_STATE state) => levels.Where(m => m.get_reward == state).MinBy(m => m.Mission_level);
    }

    void ShowGoal()
    {
        int target = playerMission?.target_count ?? refMission.target_count, unit = playerMission?.target_count_unit ?? refMission.target_count_unit;
        r_mission level = Data.r_mission_list.Find(r => r.mission_id == refMission.mission_id && r.Mission_level == playerMission?.Mission_level) ?? refMission;
        Child<Label>("Progress/Name").Text = Message.GetMessage(level.mission_name_tk).Replace("#value", GetMissionTargetCount(target, unit));
        BigInteger reached = BigInteger.Parse(playerMission?.current_count ?? "0", CultureInfo.InvariantCulture);
        if (refMission.mission_id == MissionId.AllDone) reached = BigInteger.Min(reached, target);
        Child<Label>(Count + "Current").Text = Num.MarkNum(reached);
        Child<Label>(Count + "Max").Text = GetMissionTargetCount(target, unit);
    }

    void ShowState(REWARD_STATE state)
    {
        bool visits = refMission.mission_id == MissionId.CommunityVisit, runs = state == REWARD_STATE.INCOMPLETE, taken = state == REWARD_STATE.GET_REWARD;
        Child("RewardGetButton").Active = state == REWARD_STATE.COMPLETE;
        Child("GoCafeButton").Active = runs && visits;
        Child("State/NowProgressLabel").Active = runs && !visits;
        Child("State/CompleteLabel").Active = taken;
        Child("Seal").Mark(taken);
        Child<Bar>("Progress/Bar").Value = !runs ? 1 : playerMission?.GetProgressRatio() ?? 0;
    }

    /// <summary>A target as it is written: 5 with the unit 1 is "5.0a".</summary>
    public static string GetMissionTargetCount(int count, int unit) =>
        $"{count}" + (unit is >= 1 and <= 15 ? $".0{(char)('a' + unit - 1)}" : "");

    void RewardButtonClick(Node? button)
    {
        Sound.Click();
        OnClickReward(playerMission!);
    }

    /// <summary>The visit itself fulfils the mission.</summary>
    void GoCafe(Node? button)
    {
        Sound.Click();
        if (Data.linkUrlNew is { } links) Browser.Open(links.cafe_url);
        if (playerMission == null) return;
        Requests.MissionCheckPlus(MissionId.CommunityVisit, 1);
        playerMission.ClearCount();
        InitItem(OnClickReward, refMission, [playerMission]);
    }
}
