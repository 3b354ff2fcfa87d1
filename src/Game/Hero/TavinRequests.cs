using System.Numerics;
using Model;

namespace Game;

public sealed partial class DataUpdateManager
{
    /// <summary>Buys levels of the hero.</summary>
    /// <param name="tavin_level">The level before.</param>
    /// <param name="levelUp">How many.</param>
    /// <param name="gold">What is left after paying. The caller takes the price itself when the server has agreed.</param>
    public ServerRequest TavinLevelUp(int tavin_level, int levelUp, BigInteger gold, Action<int> done) =>
        Request("api/Tavin/TavinLevelUpEX", failed: 0, done,
            keys: new() { player_uid, tavin_level, levelUp, gold, { Num.MarkNum(gold), "log_gold" } },
            replied: reply =>
            {
                if (reply.Int("rt_type") <= 0) return;
                Data.p_tavin = reply.Last(row => new p_tavin(row)) ?? Data.p_tavin;
                foreach (Row row in reply.Rows("r_tavin_level_cost")) Data.r_tavin_level_cost.SettingTavinLevelCost(row);
                foreach (Row row in reply.Rows("r_tavin_stat")) Data.r_tavin_stat.SettingTavinLevel(row);
            },
            covers: true);
}
