/*
 * Shows the arena's reward table, narrowed by two independent choices: daily or season rewards,
 * and the tier. A tap changes one choice and keeps the other, and both go through Choose, which
 * marks the tabs, sets the info text and refills the table. Open starts again at the daily rewards
 * of the first tier.
 */
namespace Game;

/// <summary>What the places of each tier earn: every day, and at the season's end.</summary>
public sealed class ArenaRewardInfoCtr : ScreenPopup
{
    /// <summary>
    /// These are the names of the tabs' nodes, and their order counts: the first reward tab is the
    /// daily one, and a tier's number is its index plus 1. WeeklyButton leads to the season's
    /// rewards.
    /// </summary>
    static readonly string[] Rewards = ["DailyButton", "WeeklyButton"], Tiers = ["One", "Two", "Three"];

    /// <summary>
    /// The chosen tabs by node name, empty until Open makes the first choice.
    /// </summary>
    string reward = "", tier = "";

    protected override void OnCreated()
    {
        OnClick("CloseButton", Close);
        OnClick("BlackBG", Close);
        foreach (string tab in Rewards) OnClick("Popup/Reward/" + tab, Click);
        foreach (string tab in Tiers) OnClick("Popup/Tier/" + tab, Click);
    }

    public void Open()
    {
        Show();
        Sound.Click();
        Choose(Rewards[0], Tiers[0]);
    }

    void Click(Node? tab)
    {
        Sound.Click();
        // One handler serves both rows of tabs and tells them apart by name, so no name may occur
        // in both arrays.
        if (Rewards.Contains(tab!.Name)) Choose(tab.Name, tier);
        else Choose(reward, tab.Name);
    }

    void Choose(string chosenReward, string chosenTier)
    {
        (reward, tier) = (chosenReward, chosenTier);
        // Both fields must be set by now, since the marks, IsDaily and SetContents read them.
        foreach (string name in Rewards) TabLook.Strip.Show(Child("Popup/Reward/" + name), name == reward, "btn_division_on");
        foreach (string name in Tiers) TabLook.Tiers.Show(Child("Popup/Tier/" + name), name == tier, "arena_tab_on");
        Child<Label>("Popup/Info").Text = Message.GetMessage(IsDaily ? "ARENA_DAILY_INFO" : "ARENA_WEEKLY_INFO", [$"{ArenaRule.Rising}"]);
        SetContents();
    }

    bool IsDaily => reward == Rewards[0];

    void SetContents()
    {
        // "Two" has index 1, so it selects the rules with Tier 2.
        List<r_arena_reward> r_arena_reward_list = Data.r_arena_reward_list.FindAll(r => r.Tier == Array.IndexOf(Tiers, tier) + 1);
        Child<Table>("Popup/ScrollView/Grid").Fill(r_arena_reward_list, Show);
    }

    void Show(Node row, r_arena_reward rule)
    {
        // A rule with an Arena_Rank above 0 is for one place and gets that place's medal; the
        // others cover a range from Min_Value to Max_Value and show it as text.
        bool medal = rule.Arena_Rank > 0;
        row.Child("InRank").Active = medal;
        row.Child("OutRank").Active = !medal;
        if (medal)
        {
            row.Child<Sprite>("InRank").Image = $"arena_rank_{rule.Arena_Rank}";
            Sprite icon = row.Child<Sprite>("InRank/Icon");
            icon.Image = $"rank{rule.Arena_Rank}_icon";
            icon.MakePixelPerfect();
        }
        else row.Child<Label>("OutRank/Label").Text = Message.GetMessage("FROGSHOP_RANK_PERCENT", [$"{rule.Min_Value}", $"{rule.Max_Value}"]);
        ShowGain("Reward1", IsDaily ? (rule.day_reward1_id, rule.day_reward1_value) : (rule.season_reward1_id, rule.season_reward1_value));
        ShowGain("Reward2", IsDaily ? (rule.day_reward2_id, rule.day_reward2_value) : (rule.season_reward2_id, rule.season_reward2_value));

        void ShowGain(string place, (int Item, int Amount) gain)
        {
            row.Child<Sprite>(place + "/Icon").Image = $"{gain.Item}";
            row.Child<Label>(place + "/Label").Text = Num.MarkNum(gain.Amount);
        }
    }
}
