using System.Numerics;

namespace Game;

// Summons of companions and ancient pieces.
public sealed partial class DataUpdateManager
{
    /// <summary>Summons from one of the offers. Who came stands in <see cref="DataManager.gacha_unit_result_list"/>, the best last.</summary>
    /// <param name="cost_amount">What is left of the price's item.</param>
    /// <param name="reward_amount">The memory stones, those that come along included.</param>
    /// <param name="cur_amount">How often the offer was bought, when its price depends on that; else -1.</param>
    /// <param name="endAction">Gets the result code and, at 1, the companions and the ancient pieces that came.</param>
    public ServerRequest Gacha(int gacha_id, int cost_item, BigInteger cost_amount, BigInteger reward_amount, int cur_amount,
        Action<int, List<int>, List<p_ancient_equip>> endAction)
    {
        List<int> units = [];
        List<p_ancient_equip> pieces = [];
        return Request("api/Gacha/GachaEX", failed: 0, code => endAction(code, units, pieces),
            keys: new()
            {
                player_uid, gacha_id, cost_item, cost_amount, { Num.MarkNum(cost_amount), "log_cost_amount" },
                reward_amount, { Num.MarkNum(reward_amount), "log_reward_amount" },
                { cur_amount == -1 ? Data.GetMarkItemAmount(cost_item) : (object)cur_amount, "cur_amount" },
            },
            accepted: reply =>
            {
                pieces = [.. reply.Rows("p_ancient_equip").Select(row => new p_ancient_equip(row, Data.r_ancient_equip_list))];
                units = [.. reply.Rows("p_unit").Select(row => row.Int("unit_id"))];
                HashSet<int> known = [.. Data.p_unit_list.Keys, .. Data.p_ancient_equip_list.Select(p => p.ancient_equip_id)];
                UnitSetting(reply);
                ItemSetting(reply);
                Data.p_gacha_list.Put(reply.Table(row => new p_gacha(row)), g => g.gacha_id);
                Data.p_mileage_list.Put(reply.Table(row => new p_mileage(row)), m => m.gacha_origin_id);
                Data.p_ancient_equip_list.Put(pieces, p => p.ancient_equip_id);
                SummonSetting(reply, known);
            },
            busy: isGacha, covers: true);
    }

    /// <summary>Takes the reward for many summons of one family. The claims come back with it: after the last one they are forgotten.</summary>
    /// <param name="endAction">Gets the result code and, at 1, the reward.</param>
    public ServerRequest GachaMileage(int gacha_origin_id, Action<int, List<reward_item>> endAction)
    {
        List<reward_item> rewards = [];
        return Request("api/Gacha/GachaMileageEX", failed: 0, code => endAction(code, rewards),
            keys: new() { player_uid, gacha_origin_id },
            accepted: reply =>
            {
                rewards = [.. reply.Rows("reward_list").Select(row => new reward_item(row))];
                ItemSetting(reply);
                Data.p_mileage_list.Put(reply.Table(row => new p_mileage(row)), m => m.gacha_origin_id);
                Data.p_mileage_reward_list = reply.Table(row => new p_mileage_reward(row));
            });
    }

    /// <summary>Uses summon tickets of the bag.</summary>
    /// <param name="current_count">How many there are.</param>
    /// <param name="item_amount">How many are left.</param>
    /// <param name="reward_amount">The memory stones, those that come along included.</param>
    public ServerRequest GachaSummons(BigInteger current_count, int count, int item_id, BigInteger item_amount, BigInteger reward_amount, Action<int> endAction) =>
        Request("api/Gacha/GachaSummonsEX", failed: 0, endAction,
            keys: new()
            {
                player_uid, { $"{current_count}", "current_count" }, count, item_id, item_amount, reward_amount,
                { Num.MarkNum(item_amount), "log_item_amount" }, { Num.MarkNum(reward_amount), "log_reward_amount" },
            },
            accepted: reply =>
            {
                HashSet<int> known = [.. Data.p_unit_list.Keys];
                UnitSetting(reply);
                ItemSetting(reply);
                SummonSetting(reply, known);
            });

    // Of somebody new who came more than once, the first is marked.
    static void SummonSetting(Row reply, HashSet<int> known)
    {
        Data.gacha_unit_result_list = reply.Table(row => new gacha_unit_result(row));
        foreach (gacha_unit_result one in Data.gacha_unit_result_list) one.isNew = known.Add(one.unit_id);
    }
}
