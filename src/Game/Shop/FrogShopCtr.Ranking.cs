/*
 * Shows the weekly ranking, the player's own place, the time that is left and a popup with the
 * rewards of the places. LoadWeeklyRank only reads what LoadFrogShopMission has stored in Data, so
 * that answer must have come first. The countdown is held in cRemain, and the popup keeps its
 * entry in the scene's back list for as long as it is open.
 */
using System.Collections;

namespace Game;

// Who did most of the week's errand, and what the places earn.
public sealed partial class FrogShopCtr
{
    Routine? cRemain;

    void FindRanking()
    {
        OnClick("Ranking/My/RewardButton", OpenRewardDetail);
        OnClick("RewardDetail/Popup/CloseButton", CloseRewardDetail);
        OnClick("RewardDetail/BlackBG", CloseRewardDetail);
    }

    void LoadWeeklyRank()
    {
        Child<Label>("Ranking/Mission").Text = Message.GetMessage("FROGSHOP_WEEKLY_MISSION", [Message.GetMessage(Data.b_frog_shop_rank!.mission_name_tk)]);
        SetWeeklyTotalRank();
        Child<WeeklyRankingItemCtr>("Ranking/My").Init(Data.p_mission_my_rank!);
        // The page is loaded again when newer data comes, so the old countdown has to stop or two
        // would write to the same label.
        cRemain?.Stop();
        cRemain = Run(SetRemainTime());
    }

    void SetWeeklyTotalRank()
    {
        List<p_account_frogshop> players = Data.p_account_frogshop_list;
        Child("Ranking/ScrollView").Active = players.Count > 0;
        Child("Ranking/Empty").Active = players.Count == 0;
        Child<Table>("Ranking/ScrollView/Grid").Fill(players, (row, player) => row.Get<WeeklyRankingItemCtr>().Init(player));
    }

    /// <summary>Counts down to the beginning of the week, or to its end.</summary>
    IEnumerator SetRemainTime()
    {
        // Without a yield of its own this method is no iterator: the title is set at once, and
        // only the returned countdown runs on.
        b_frog_shop_rank week = Data.b_frog_shop_rank!;
        bool isOpen = Data.serverTime.Reset_Time >= week.Open_Time;
        Child<Label>("Ranking/RemainTitle").Text = Message.GetMessage(isOpen ? "MISSION_FINISH_REMAIN" : "MISSION_OPEN_REMAIN");
        Label remain = Child<Label>("Ranking/Remain");
        remain.Text = "000:00:00";
        // The hours are not split into days: 90061 seconds read 025:01:01.
        return Hud.CountDown(isOpen ? week.Close_Time : week.Open_Time, s => remain.SetText($"{s / 3600:D3}:{s / 60 % 60:D2}:{s % 60:D2}"));
    }

    void OpenRewardDetail(Node? clicked)
    {
        Sound.Click();
        Scene.PushBack(CloseRewardDetail);
        Child("RewardDetail").Active = true;
        Child<Table>("RewardDetail/Popup/ScrollView/Grid").Fill(Data.r_frog_shop_rank_list.OrderBy(r => r.rank).ThenBy(r => r.Min_Value),
            (row, reward) => row.Get<WeeklyRankingRewardCtr>().Init(reward, Data.p_mission_my_rank!));
    }

    void CloseRewardDetail(Node? clicked)
    {
        // Button, background and back key all end here, so the entry pushed on opening is taken
        // off again.
        Scene.BackButtonList.Remove(CloseRewardDetail);
        Sound.Click();
        Child("RewardDetail").Active = false;
    }
}
