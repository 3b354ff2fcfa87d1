using System.Numerics;

namespace Game;

// What the expedition asks.
public sealed partial class DataUpdateManager
{
    /// <summary>Opens a fight on the player's step.</summary>
    /// <param name="cost_amount">The tickets that are left.</param>
    public ServerRequest JoinExpedition(int expedition_id, int cost_id, BigInteger cost_amount, Action<int> done) => Request("api/Expedition/JoinExpeditionEX",
        failed: 0, done,
        keys: new() { player_uid, expedition_id, cost_id, cost_amount, { Num.MarkNum(cost_amount), "log_cost_amount" } },
        accepted: ItemSetting, covers: true);

    /// <summary>Reports a fight. The report is never lost.</summary>
    /// <param name="reward">What it has brought.</param>
    /// <param name="isWin">1 when all bosses are beaten: the player's next step is open then.</param>
    /// <param name="done">None while the fight goes on: how it stands is kept then, and counts if the game ends before it.</param>
    public void ExpeditionResult(int expedition_id, reward reward, int isWin, Action<int>? done)
    {
        BigInteger reward_amount = Data.GetMarkItemAmount(reward.Item_Id) + reward.Item_Count;
        FightResult("api/Expedition/ExpeditionResultEX", new()
        {
            player_uid, expedition_id, { reward.Item_Id, "reward_id" }, reward_amount, { Num.MarkNum(reward_amount), "log_reward_amount" }, isWin,
        }, done);
    }

    /// <summary>Takes the reward of the step below the player's without fighting.</summary>
    /// <param name="cost_amount">The tickets that are left.</param>
    /// <param name="rewards">What was drawn of the step's three items.</param>
    public ServerRequest SweepExpedition(int expedition_id, int cost_id, BigInteger cost_amount, List<reward> rewards, Action<int> done)
    {
        var keys = new Fields { player_uid, expedition_id, cost_id, cost_amount, { Num.MarkNum(cost_amount), "log_cost_amount" } };
        for (int i = 0; i < FightPay.Bosses; i++)
        {
            string name = $"reward{i + 1}";
            BigInteger total = Data.GetMarkItemAmount(rewards[i].Item_Id) + rewards[i].Item_Count;
            keys.Add(rewards[i].Item_Id, name + "_id");
            keys.Add(total, name + "_amount");
            keys.Add(Num.MarkNum(total), $"log_{name}_amount");
        }
        return Request("api/Expedition/SweepExpeditionEX", failed: 0, done, keys, accepted: ItemSetting, covers: true);
    }
}
