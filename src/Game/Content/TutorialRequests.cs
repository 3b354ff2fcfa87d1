using System.Numerics;

namespace Game;

// The goals of the first days. Both requests are sent until they arrive.
public sealed partial class DataUpdateManager
{
    /// <summary>Reports how far a goal is.</summary>
    /// <param name="complete">1 when it is reached.</param>
    public ServerRequest TutorialMissionCount(int tutorial_mission_id, int cur_count, int complete, Action? done = null) => Ask(new("api/Mission/TutorialMissionCountEX")
    {
        Again = true,
        Keys = () => new() { player_uid, tutorial_mission_id, cur_count, complete },
        Unreadable = 0,
        Done = _ => done?.Invoke(),
    });

    /// <summary>Takes the reward of a goal that is reached.</summary>
    /// <param name="reward_amount">What the player has of it afterwards.</param>
    public ServerRequest TutorialReward(int tutorial_mission_id, int reward_id, BigInteger reward_amount, Action<int> done) => Ask(new("api/Mission/TutorialRewardEX")
    {
        Again = true,
        Purse = new(),
        Keys = () => new() { player_uid, tutorial_mission_id, reward_id, reward_amount, { Num.MarkNum(reward_amount), "log_reward_amount" } },
        Replied = reply =>
        {
            Data.p_tutorial_mission_list.Put(reply.Table(row => new p_tutorial_mission(row)), m => m.tutorial_mission_id);
            ItemSetting(reply);
        },
        Unreadable = 0,
        Done = done,
    });
}
