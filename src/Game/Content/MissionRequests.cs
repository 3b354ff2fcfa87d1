using System.Numerics;
using Model;

namespace Game;

// What missions are told.
public sealed partial class DataUpdateManager
{
    /// <summary>Reports how far a mission is.</summary>
    public ServerRequest MissionCheck(int mission_id, BigInteger count, Action<int>? done = null) => Request("api/Mission/MissionCheckEX",
        failed: 0, done, keys: new() { player_uid, mission_id, count });

    /// <summary>Reports progress of a mission.</summary>
    public ServerRequest MissionCheckPlus(int mission_id, int count, Action<int>? done = null) => Request("api/Mission/MissionCheckPlusEX",
        failed: 0, done, keys: new() { player_uid, mission_id, count });
}
