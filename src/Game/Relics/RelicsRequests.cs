using System.Numerics;

namespace Game;

// Relics and the tools of the old theatre. Levels are paid with elixir (type 0) or with one high elixir each (type 1).
public sealed partial class DataUpdateManager
{
    /// <summary>Searches for a relic that the player doesn't have yet.</summary>
    /// <param name="dia">What is left after paying.</param>
    /// <param name="done">Gets the result code and the relic that was found; none when there is no new one.</param>
    public ServerRequest BuyTreasure(BigInteger dia, Action<int, p_treasure?> done)
    {
        tmp_p_treasure = null;
        return Request("api/Relics/BuyTreasureEX", failed: 0, code => done(code, tmp_p_treasure),
            keys: new() { player_uid, dia, { Num.MarkNum(dia), "log_dia" } },
            accepted: reply =>
            {
                ItemSetting(reply);
                TreasureSetting(reply);
                TreasureCostSetting(reply);
            },
            covers: true);
    }

    /// <summary>Buys levels of a relic.</summary>
    /// <param name="elixir">What is left of the item that pays.</param>
    /// <param name="cur_level">The level before.</param>
    public ServerRequest TreasureLevelUp(int treasure_id, int type, int level_up, BigInteger elixir, int cur_level, Action<int> done) =>
        Request("api/Relics/TreasureLevelUpEX", failed: 0, done,
            keys: new() { player_uid, treasure_id, level_up, type, elixir, { Num.MarkNum(elixir), "log_elixir" }, cur_level },
            replied: reply =>
            {
                TreasureCostSetting(reply);
                TreasureSetting(reply);
                ItemSetting(reply);
            },
            busy: isTreasureLevelupWeb, covers: true);

    /// <summary>Buys levels of a piece. They take copies of it, too.</summary>
    /// <inheritdoc cref="TreasureLevelUp"/>
    public ServerRequest AncientEquipLevelUp(int ancient_equip_id, int type, int level_up, BigInteger elixir, int cur_level, Action<int> done) =>
        Request("api/Relics/AncientEquipLevelUpEX", failed: 0, done,
            keys: new() { player_uid, ancient_equip_id, level_up, type, elixir, { Num.MarkNum(elixir), "log_count" }, cur_level },
            replied: reply =>
            {
                foreach (Row row in reply.Rows("p_ancient_equip"))
                    Data.p_ancient_equip_list.Find(p => p.ancient_equip_id == ancient_equip_id)?.SetAncientEquip(row, Data.r_ancient_equip_list);
                ItemSetting(reply);
            },
            covers: true);

    static void TreasureCostSetting(Row reply) => Apply(reply, "r_treasure_cost", row =>
        Upsert(Data.r_treasure_cost_list, row, "treasure_id", r => new r_treasure_cost(r), (cost, r) => cost.SettingTreasureCost(r)));
}
