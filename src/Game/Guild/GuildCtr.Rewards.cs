namespace Game;

// What members get for what they do.
public sealed partial class GuildCtr
{
    /// <summary>Shows what has come in, and tells everybody who counts it.</summary>
    public static void Receive(params List<reward_item> rewards)
    {
        Data.CountMission(rewards);
        foreach (reward_item reward in rewards) Events.PostNotification(DataManager.EventOf(reward.item_id), null);
        RewardPopup(rewards);
    }

    /// <summary>Says that a reward hasn't come.</summary>
    public static void ShowNoReward() => PopupManager.Ins.PopupCommonMsg(Message.GetMessage("GUILD_MISSION_REWARD_GET_FAIL"));
}
