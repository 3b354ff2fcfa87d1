/*
 * Shows the goals the guild shares, the player's own missions and a countdown to the reset. Open
 * draws what is already known, asks for the check of kills, reloads, and starts ResetTimeCount,
 * which looks every half second whether the day has turned and then reloads. Reload notes the day
 * in dayEnd and draws again once the data is there. Each row is a GuildMissionItemCtr, which hands
 * its mission and button back to Claim.
 */
using System.Collections;

namespace Game;

/// <summary>The guild's missions: what all walk towards together in a week, and what the player can do for it today.</summary>
public sealed class GuildMainMissionCtr : GuildPanel
{
    const string Goals = "CooperationMission/Achievement/ProgressBar/", Prizes = "CooperationMission/GuildExpirience/";

    /// <summary>Seconds by which the game's clock may be ahead of the server's.</summary>
    const int Ahead = 3;

    static readonly Wait Tick = Wait.RealSeconds(0.5);

    /// <summary>The end of the day whose missions are shown.</summary>
    DateTime dayEnd;

    /// <summary>
    /// The clock is set back by Ahead, so a new day starts here three seconds late. Two seconds
    /// into it, this still gives the old day's end, and the server is not asked before it has
    /// turned the day too.
    /// </summary>
    static DateTime EndOfDay => Days.Next(Data.serverTime.Reset_Time.AddSeconds(-Ahead));

    public void Open()
    {
        Node.Active = true;
        UpdateMissionPanel();
        // What was done since the last upload counts too.
        Requests.GuildMissionCheckForMonsterKill(Reload);
        // Sets dayEnd before the countdown first compares it; otherwise the first tick would
        // already take the day for a new one and ask again.
        Reload();
        Run(ResetTimeCount());
    }

    void Reload()
    {
        if (!Node.IsShown || Data.Guild == null) return;
        // Noted before the answer comes, so that the ticks in between do not send the same request
        // again.
        dayEnd = EndOfDay;
        Action<int> then = Guild.ForMember(_ => UpdateMissionPanel());
        Requests.GuildDataGet(() => then(1));
    }

    void UpdateMissionPanel()
    {
        if (!Node.IsShown || Data.Guild is not { } guild) return;
        b_guild_system rules = Data.GuildSystem;
        (string Goal, string Prize, int Count, int Exp)[] goals =
        [
            ("Point33", "GXP_1", rules.group_mission1_count, rules.group_mission1_guild_exp),
            ("Point66", "GXP_2", rules.group_mission2_count, rules.group_mission2_guild_exp),
            ("Point100", "GXP_3", rules.group_mission3_count, rules.group_mission3_guild_exp),
        ];
        foreach ((string goal, string prize, int count, int exp) in goals)
        {
            // A goal is reached at its count exactly: with a count of 30, the 30th clear marks it.
            Child(Goals + goal + "/Get").Mark(guild.mission_clear_count >= count);
            Child<Label>(Goals + goal + "/Label").SetText($"{count}");
            Child<Label>(Prizes + prize + "/TimeLabel").SetText($"x{exp}");
        }
        // The whole bar stands for the third goal, so 30 clears of 120 fill a quarter. The cast
        // keeps the fraction.
        Child<Bar>("CooperationMission/Achievement/ProgressBar").Value = (float)guild.mission_clear_count / rules.group_mission3_count;
        FillRows("Scrollview", "GuildMissionItem", Data.p_guild_mission_list, (row, mission) => row.Get<GuildMissionItemCtr>().Init(mission, Claim));
    }

    void Claim(p_guild_mission mission, Node button) => Requests.GuildMissionRewardGet(mission, Guild.ForMember(code =>
    {
        // Drawn before the code is looked at, so the rows are up to date after a refusal as well
        // as after a reward.
        UpdateMissionPanel();
        if (code == 1) GuildCtr.Receive(new reward_item(mission.item_id, mission.item_count, true));
        else GuildCtr.ShowNoReward();
    })).Frees(button);

    IEnumerator ResetTimeCount()
    {
        Label label = Child<Label>("RemainTime/TimeLabel");
        while (true)
        {
            if (dayEnd != EndOfDay) Reload();
            int left = Math.Max(0, Data.SecondsUntil(Data.GuildSystem.group_mission_reset_time));
            // 3725 seconds left are shown as 1:02:05. Hours are not wrapped at 24, so two days
            // read 48:00:00.
            label.SetText($"{left / 3600}:{left / 60 % 60:D2}:{left % 60:D2}");
            yield return Tick;
        }
    }
}

/// <summary>One of the player's missions for his guild.</summary>
public sealed class GuildMissionItemCtr : Component
{
    /// <summary>
    /// Values of get_reward. Init shows whatever is neither of them as a reward already collected.
    /// </summary>
    const int Running = 0, Reached = 1;

    /// <param name="claim">Gets the mission and the button when its reward is asked for.</param>
    public void Init(p_guild_mission mission, Action<p_guild_mission, Node> claim)
    {
        Child<Label>("Line/NameLabel").Text = Message.GetMessage(Data.r_guild_mission_list.Find(r => r.mission_id == mission.mission_id)?.mission_name);
        // The label stops at the target, so 12 of 10 reads 10/10, while the bar below is given the
        // uncapped 1.2.
        Child<Label>("Line/ProgressBar/Label").SetText($"{Math.Min(mission.current_count, mission.target_count)}/{mission.target_count}");
        Child<Bar>("Line/ProgressBar").Value = (float)mission.current_count / mission.target_count;
        Child<Sprite>("ItemBox/Sprite").Image = $"{mission.item_id}";
        Child<Label>("ItemBox/Count/Label").SetText($"{mission.item_count}");
        // Label and button exclude each other: a reached mission shows only the button, the others
        // only the label.
        Child("StateLabel").Alpha = mission.get_reward == Reached ? 0 : 1;
        Child<Label>("StateLabel").Text = Message.GetMessage(mission.get_reward == Running ? "COMMON_ONGOING" : "COMMON_REWARD_COMPLTE");
        Child("GetButton").Active = mission.get_reward == Reached;
        OnClick("GetButton", button =>
        {
            Sound.Click();
            claim(mission, button!);
        });
    }
}
