using System.Numerics;

namespace Game;

public sealed partial class DataUpdateManager
{
    /// <summary>Puts a companion into the party. Whose place he takes comes back with him.</summary>
    public ServerRequest UnitJoin(int unit_id, Action<int> endAction) => Request("api/Unit/UnitJoinEX", failed: 0, endAction,
        keys: new() { player_uid, unit_id },
        replied: UnitSetting);

    /// <summary>Links a companion.</summary>
    /// <param name="cost1">What is left of the first item.</param>
    /// <param name="cost2">What is left of the second.</param>
    public ServerRequest UnitLink(int unit_id, BigInteger cost1, BigInteger cost2, Action<int, p_unit?> endAction) => AskForUnit("api/Unit/UnitLinkEX", unit_id,
        new() { player_uid, unit_id, cost1, cost2, { Num.MarkNum(cost1), "log_cost1" }, { Num.MarkNum(cost2), "log_cost2" } }, endAction);

    /// <summary>Buys a companion's next level.</summary>
    /// <param name="cost">What is left of the price's item.</param>
    /// <param name="cost_exceed">What is left of the item that linked ones pay besides.</param>
    /// <param name="cur_level">The level before.</param>
    public ServerRequest UnitEnhance(int unit_id, BigInteger cost, BigInteger cost_exceed, int cur_level, Action<int, p_unit?> endAction) => AskForUnit(
        "api/Unit/UnitEnhanceEX", unit_id, new()
        {
            player_uid, unit_id, cost, cost_exceed, { Num.MarkNum(cost), "log_cost" }, { Num.MarkNum(cost_exceed), "log_cost_exceed" }, cur_level,
        }, endAction, covers: true);

    /// <summary>Exchanges copies for copies of the next companion.</summary>
    /// <param name="change_count">How many of the next one come.</param>
    /// <param name="cost">The memory stones that are left.</param>
    public ServerRequest UnitChange(int unit_id, int change_count, BigInteger cost, Action<int, p_unit?> endAction) => AskForUnit("api/Unit/UnitChangeEX", unit_id,
        new() { player_uid, unit_id, change_count, cost, { Num.MarkNum(cost), "log_cost" } }, endAction, busy: isUnitWeb);

    /// <summary>Sees copies off.</summary>
    /// <param name="amount">How many.</param>
    /// <param name="reward_amount">How much of the reward's item there is then.</param>
    public ServerRequest UnitGoodbye(int unit_id, int amount, BigInteger reward_amount, Action<int, p_unit?> endAction) => AskForUnit("api/Unit/UnitGoodbyeEX", unit_id,
        new() { player_uid, unit_id, amount, reward_amount, { Num.MarkNum(reward_amount), "log_reward_amount" } }, endAction, busy: isUnitWeb);

    /// <param name="endAction">Gets the result code and the companion as he is now; nobody when the server wasn't reached.</param>
    ServerRequest AskForUnit(string path, int unit_id, Fields keys, Action<int, p_unit?> endAction, BusyFlag? busy = null, bool covers = false) =>
        Request(path, failed: 0, code => endAction(code, code == 0 ? null : Data.p_unit_list.GetValueOrDefault(unit_id)), keys, busy: busy, covers: covers, replied: reply =>
        {
            UnitSetting(reply);
            ItemSetting(reply);
        });
}
