/*
 * Sends the equipment purchases, upgrades and the collecting of memory stones to the server. Each
 * method names its address and keys and hands them to Request, with -1 as the code for failure and
 * done for the caller's own reaction. Accepted replies go through EquipSetting, which brings the
 * player's data up to date; GetMemoryStone and BuyEquip also take the server's time from them.
 * Callers work out cost themselves before they call.
 */
using System.Numerics;

namespace Game;

// Equipment. "cost" is always what is left, or there is then, of the item that is paid or gathered.
public sealed partial class DataUpdateManager
{
    /// <summary>Takes the memory stones that have gathered.</summary>
    public ServerRequest GetMemoryStone(BigInteger cost, Action<int> done) => Request("api/Equip/GetMemoryStoneEX", failed: -1, done,
        keys: new() { player_uid, cost, { Num.MarkNum(cost), "log_cost" } },
        accepted: reply =>
        {
            EquipSetting(reply);
            Data.SetServerTime(reply);
        });

    /// <summary>
    /// With 900 held and a price of 250, cost is 650, and log_cost is that same 650 as Num.MarkNum
    /// writes it. In the two-part entries the value stands before its name.
    /// </summary>
    public ServerRequest BuyEquip(int equip_id, BigInteger cost, Action<int> done) => Request("api/Equip/BuyEquipEX", failed: -1, done,
        keys: new() { player_uid, equip_id, cost, { Num.MarkNum(cost), "log_cost" } },
        accepted: reply =>
        {
            EquipSetting(reply);
            Data.SetServerTime(reply);
        },
        covers: true);

    public ServerRequest EquipLimitBreak(int equip_id, BigInteger cost, Action<int> done) => Request("api/Equip/EquipLimitBreakEX", failed: -1, done,
        keys: new() { player_uid, equip_id, cost, { Num.MarkNum(cost), "log_cost" } },
        accepted: EquipSetting,
        covers: true);

    /// <summary>Buys the next level of one of the three effects.</summary>
    /// <param name="cur_level">The level before.</param>
    public ServerRequest EquipEffectLevelUp(int equip_id, OPTION effect_id, int cur_level, BigInteger cost, Action<int> done) =>
        Request("api/Equip/EquipEffectLevelUpEX", failed: -1, done,
            keys: new() { player_uid, equip_id, { (int)effect_id, "effect_id" }, cur_level, cost, { Num.MarkNum(cost), "log_cost" } },
            accepted: EquipSetting,
            busy: isEquipLevelupWeb, covers: true);

    public ServerRequest BuyEquipRemodeling(int equip_remodeling_id, BigInteger cost, Action<int> done) =>
        Request("api/Equip/BuyEquipRemodelingEX", failed: -1, done,
            keys: new() { player_uid, equip_remodeling_id, cost, { Num.MarkNum(cost), "log_cost" } },
            accepted: EquipSetting,
            covers: true);

    /// <summary>Buys the next level of a remodeling.</summary>
    /// <param name="cur_level">The level before.</param>
    public ServerRequest EquipRemodelingLevelUp(int equip_remodeling_id, BigInteger cost, int cur_level, Action<int> done) =>
        Request("api/Equip/EquipRemodelingLevelUpEX", failed: -1, done,
            keys: new() { player_uid, equip_remodeling_id, cost, { Num.MarkNum(cost), "log_cost" }, cur_level },
            accepted: EquipSetting,
            covers: true);

    /// <summary>
    /// Shared by all the requests here, so one reply may bring pieces, remodelings, items and the
    /// memory stone together. Pieces are filed by equip_id and remodelings by equip_remodeling_id,
    /// the same ids by which the rows look them up.
    /// </summary>
    void EquipSetting(Row reply)
    {
        Data.p_equip_list.Put(reply.Table(row => new p_equip(row)), e => e.equip_id);
        Data.p_equip_remodeling_list.Put(reply.Table(row => new p_equip_remodeling(row)), r => r.equip_remodeling_id);
        ItemSetting(reply);
        // A reply without a memory stone row gives null, and the record already held stays.
        Data.p_equip_memorystone = reply.Last(row => new p_equip_memorystone(row)) ?? Data.p_equip_memorystone;
    }
}
