using System.Numerics;

namespace Game;

public sealed partial class DataUpdateManager
{
    /// <summary>Buys a costume.</summary>
    /// <param name="cost">What is left of the price's item.</param>
    public ServerRequest BuyCostume(int costume_id, BigInteger cost, Action<int> done) => Request("api/Costume/BuyCostumeEX", failed: -1, done,
        keys: new() { player_uid, costume_id, cost, { Num.MarkNum(cost), "log_cost" } },
        accepted: OwnedCostumeSetting,
        covers: true);

    /// <summary>Puts on a costume. The one worn before comes off.</summary>
    public ServerRequest CostumeWear(int costume_id, Action<int> done) => Request("api/Costume/CostumeWearEX", failed: -1, done,
        keys: new() { player_uid, costume_id },
        accepted: CostumeSetting);

    /// <summary>Buys levels of a costume.</summary>
    /// <param name="cur_level">The level before.</param>
    /// <param name="cost_id">Elixir, or high elixir, of which a level costs one.</param>
    /// <param name="cost">What is left of it.</param>
    public ServerRequest CostumeEnhance(int costume_id, int cur_level, int levelUp, int cost_id, BigInteger cost, Action<int> done) =>
        Request("api/Costume/CostumeEnhanceEX", failed: -1, done,
            keys: new() { player_uid, costume_id, cur_level, levelUp, cost_id, cost, { Num.MarkNum(cost), "log_cost" } },
            accepted: OwnedCostumeSetting,
            busy: isCostumeEnhanceWeb, covers: true);

    void OwnedCostumeSetting(Row reply)
    {
        CostumeSetting(reply);
        ItemSetting(reply);
    }
}
