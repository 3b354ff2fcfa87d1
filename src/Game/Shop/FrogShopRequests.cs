namespace Game;

// What the frog's shop asks.
public sealed partial class DataUpdateManager
{
    /// <summary>Feeds the frog waffles, one for each draw.</summary>
    /// <param name="gains">What he gives for them.</param>
    /// <param name="done">Gets 1 when the player has it, 0 when no answer came, else the refusal.</param>
    public ServerRequest GachaFrogShop(int count, IEnumerable<reward_item> gains, Action<int> done) => Request("api/FrogShop/GachaFrogShopEX", failed: 0, done,
        keys: new() { player_uid, count, { Gains(gains), "reward_list" } },
        accepted: ItemSetting, covers: true);

    /// <summary>Loads the week's errand, the ranking and the player's own place. It is asked until it comes.</summary>
    public ServerRequest LoadFrogShopMission(Action<int> done) => Ask(new("api/FrogShop/LoadFrogShopMissionEX")
    {
        Again = true,
        Done = done,
        Keys = () => new() { player_uid },
        Replied = reply =>
        {
            Data.b_frog_shop_rank = reply.Last(row => new b_frog_shop_rank(row));
            Data.p_account_frogshop_list = reply.Table(row => new p_account_frogshop(row));
            Data.p_mission_my_rank = reply.Last(row => new p_mission_my_rank(row));
        },
    });

    /// <summary>Buys one of the frog's goods.</summary>
    /// <param name="done">Gets 1 when the player has it, 0 when no answer came, else the refusal.</param>
    public ServerRequest BuyFrogShopStore(int shop_id, reward_item goods, Action<int> done) => Request("api/FrogShop/BuyFrogShopStoreEX", failed: 0, done,
        keys: new() { shop_id, player_uid, { Gains([goods], noTotal: ""), "reward_list" } },
        accepted: ItemSetting);

    /// <summary>Reports progress of an errand.</summary>
    /// <param name="done">Gets 1 when the server has heard it, else 0.</param>
    public ServerRequest MissionFrogCheck(int mission_id, int count, Action<int>? done = null) => Request("api/FrogShop/MissionFrogCheckEX", failed: 0,
        code => done?.Invoke(code == 0 ? 0 : 1), keys: new() { player_uid, mission_id, count });
}
