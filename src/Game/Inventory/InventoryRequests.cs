using System.Numerics;

namespace Game;

public sealed partial class DataUpdateManager
{
    /// <summary>Opens boxes of the bag.</summary>
    /// <param name="item_amount">How many are left.</param>
    /// <param name="reward_amount">What there is then of what was in them.</param>
    public ServerRequest UseInventoryItem(int item_id, BigInteger item_amount, int reward_id, BigInteger reward_amount, Action<int> done) =>
        Request("api/Inventory/UseInventoryItemEX", failed: 0, done,
            keys: new()
            {
                player_uid, item_id, item_amount, reward_id, reward_amount,
                { Num.MarkNum(item_amount), "log_item_amount" }, { Num.MarkNum(reward_amount), "log_reward_amount" },
            },
            accepted: ItemSetting);
}
