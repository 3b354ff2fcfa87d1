using System.Numerics;

namespace Game;

// What missions are told and asked.
public sealed partial class DataUpdateManager
{
    /// <summary>Reports how far a mission is.</summary>
    public ServerRequest MissionCheck(int mission_id, BigInteger count, Action<int>? done = null) => Request("api/Mission/MissionCheckEX",
        failed: 0, done, keys: new() { player_uid, mission_id, count });

    /// <summary>Loads how far all missions are.</summary>
    public ServerRequest MissionDataLoad(Action<int>? done = null) => Request("api/Mission/MissionDataLoadEX", failed: 0, done,
        keys: new() { player_uid },
        accepted: reply => Data.p_mission_list = reply.Table(row => new p_mission(row)));

    /// <summary>Takes the reward of a fulfilled mission.</summary>
    /// <param name="done">Gets the mission as it was, or none when no reply came.</param>
    public ServerRequest MissionRewardGet(p_mission mission, Action<int, p_mission?>? done = null)
    {
        int mission_uid = mission.mission_uid, item_id = mission.item_id;
        BigInteger item_amount = Data.GetMarkItemAmount(item_id) + mission.item_count;
        return Request("api/Mission/MissionRewardGetEX", failed: -1, code => done?.Invoke(code, code == -1 ? null : mission),
            keys: new() { player_uid, mission_uid, item_id, item_amount, { Num.MarkNum(item_amount), "log_item_amount" } },
            accepted: reply =>
            {
                Data.p_mission_list.Put(reply.Table(row => new p_mission(row)), m => m.mission_uid);
                ItemSetting(reply);
            }, covers: true);
    }
}
