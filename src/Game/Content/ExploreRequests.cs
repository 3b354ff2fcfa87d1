using System.Numerics;

namespace Game;

// What the exploration asks.
public sealed partial class DataUpdateManager
{
    /// <summary>Buys another way. The server takes the price.</summary>
    public ServerRequest BuyExploreSlot(int explore_type, Action<int> done) => Request("api/Explore/BuyExploreSlotEX", failed: 0, done,
        keys: new() { player_uid, explore_type, { Num.MarkNum(Data.GetMarkItemAmount(Items.Dia) - ExploreRule.WayPrice), "log_item_amount" } },
        accepted: ExploreSetting);

    /// <summary>Sends a companion off.</summary>
    /// <param name="time_type">Which of the three lengths, from 0.</param>
    public ServerRequest StartExplore(int explore_type, int time_type, int unit_id, int totalSecond, Action<int> done) => Request("api/Explore/StartExploreEX",
        failed: 0, done, keys: new() { player_uid, explore_type, time_type, unit_id, totalSecond },
        accepted: reply =>
        {
            ExploreSetting(reply);
            Data.SetServerTime(reply);
        });

    /// <summary>Calls a companion back before his time.</summary>
    public ServerRequest CancelExplore(int explore_type, Action<int> done) => Request("api/Explore/CancelExploreEX", failed: 0, done,
        keys: new() { player_uid, explore_type },
        accepted: ExploreSetting);

    /// <summary>Takes what a companion has brought.</summary>
    /// <param name="reward1_amount">The memory stones that there are then.</param>
    /// <param name="reward2_amount">The waffles that come.</param>
    /// <param name="reward3">What he has found besides; 0 for nothing.</param>
    /// <param name="reward3_amount">How many of these come.</param>
    public ServerRequest GetExploreReward(int explore_type, BigInteger reward1_amount, BigInteger reward2_amount, int reward3, int reward3_amount, Action<int> done) =>
        Request("api/Explore/GetExploreRewardEX", failed: 0, done, keys: new()
        {
            player_uid, explore_type, { reward1_amount, "item1_amount" }, { (int)reward2_amount, "item2_amount" }, { reward3, "item3" }, { reward3_amount, "item3_amount" },
            { Num.MarkNum(reward1_amount), "log_item1_amount" }, { Num.MarkNum(Data.GetMarkItemAmount(Items.Waffle) + reward2_amount), "log_item2_amount" },
            { Num.MarkNum(Data.GetMarkItemAmount(reward3) + reward3_amount), "log_item3_amount" },
        }, accepted: ExploreSetting);

    void ExploreSetting(Row reply)
    {
        Data.p_explore_list.Put(reply.Table(row => new p_explore(row)), way => way.explore_type);
        Data.p_explore_list.Sort((a, b) => a.explore_type.CompareTo(b.explore_type));
        if (reply.Has("p_unit")) UnitSetting(reply);
        if (reply.Has("p_item")) ItemSetting(reply);
    }
}
