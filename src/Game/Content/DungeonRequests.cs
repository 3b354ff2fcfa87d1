using System.Numerics;

namespace Game;

// What the golems' quarries ask. Amounts are new totals.
public sealed partial class DataUpdateManager
{
    /// <summary>Opens a fight.</summary>
    /// <param name="amount">The tickets that are left.</param>
    /// <param name="done">Gets the fight's number, or 0 or less when there is none.</param>
    public ServerRequest GolemDungeonJoin(int dungeon_id, BigInteger amount, Action<int> done) => Request("api/Dungeon/GolemDungeonJoinEX",
        failed: 0, done,
        keys: new() { player_uid, dungeon_id, amount, { Num.MarkNum(amount), "log_amount" } },
        replied: ItemSetting, covers: true);

    /// <summary>Reports a fight and what it has brought. The report is never lost.</summary>
    /// <param name="amounts">Soul stones, memory stones and essence.</param>
    /// <param name="done">None while the fight goes on: how it stands is kept then, and counts if the game ends before it.</param>
    public void GolemDungeonResult(int dungeon_battle_uid, int dungeon_id, int golem_kill, int cristalgolem_kill, BigInteger[] amounts, Action<int>? done) =>
        FightResult("api/Dungeon/GolemDungeonResultEX", new()
        {
            player_uid, dungeon_battle_uid, dungeon_id, golem_kill, cristalgolem_kill,
            { amounts[0], "amount1" }, { amounts[1], "amount2" }, { amounts[2], "amount3" },
            { Num.MarkNum(amounts[0]), "log_amount1" }, { Num.MarkNum(amounts[1]), "log_amount2" }, { Num.MarkNum(amounts[2]), "log_amount3" },
        }, done);

    /// <summary>Takes the gifts of the player's best fight without fighting.</summary>
    /// <param name="count">How often.</param>
    /// <param name="cost">The tickets that are left.</param>
    /// <param name="amounts">Soul stones, memory stones and essence.</param>
    public ServerRequest GolemDungeonSweep(int dungeon_id, int count, BigInteger cost, BigInteger[] amounts, Action<int> done) => Request("api/Dungeon/GolemDungeonSweepEX",
        failed: 0, done,
        keys: new()
        {
            player_uid, dungeon_id, count, cost,
            { amounts[0], "amount1" }, { amounts[1], "amount2" }, { amounts[2], "amount3" }, { Num.MarkNum(cost), "log_cost" },
            { Num.MarkNum(amounts[0]), "log_amount1" }, { Num.MarkNum(amounts[1]), "log_amount2" }, { Num.MarkNum(amounts[2]), "log_amount3" },
        },
        accepted: ItemSetting, covers: true);
}
