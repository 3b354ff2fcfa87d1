using System.Numerics;

namespace Game;

// What makes the hero stronger for good. The number of the level before tells the server whether an answer has got lost.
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
                TavinSetting(reply);
                foreach (Row row in reply.Rows("r_tavin_level_cost")) Data.r_tavin_level_cost.SettingTavinLevelCost(row);
                foreach (Row row in reply.Rows("r_tavin_stat")) Data.r_tavin_stat.SettingTavinLevel(row);
            },
            covers: true);

    /// <summary>Buys the next enhance.</summary>
    /// <param name="tavin_enhance">The one before.</param>
    /// <param name="soul_stone">What is left after paying.</param>
    public ServerRequest TavinEnhance(int tavin_enhance, BigInteger soul_stone, Action<int> done) =>
        Request("api/Tavin/TavinEnhanceEX", failed: 0, done,
            keys: new() { player_uid, tavin_enhance, soul_stone, { Num.MarkNum(soul_stone), "log_soul_stone" } },
            replied: GrowthSetting,
            covers: true);

    /// <summary>Buys the next evolution.</summary>
    /// <param name="tavin_evolution">The one before.</param>
    /// <inheritdoc cref="TavinEnhance"/>
    public ServerRequest TavinEvolution(int tavin_evolution, BigInteger soul_stone, BigInteger essence, Action<int> done) =>
        Request("api/Tavin/TavinEvolutionEX", failed: 0, done,
            keys: new()
            {
                player_uid, tavin_evolution, soul_stone, essence, { Num.MarkNum(soul_stone), "log_soul_stone" }, { Num.MarkNum(essence), "log_essence" },
            },
            replied: GrowthSetting,
            covers: true);

    /// <summary>Buys levels of a skill.</summary>
    /// <param name="cost">What is left of the skill's item after paying.</param>
    /// <param name="cur_level">The level before, 0 for a skill that isn't learned yet.</param>
    public ServerRequest TavinSkillLevelUp(int skill_id, int level_up, BigInteger cost, int cur_level, Action<int> done) =>
        Request("api/Tavin/TavinSkillLevelUpEX", failed: 0, done,
            keys: new() { player_uid, skill_id, level_up, cost, { Num.MarkNum(cost), "log_cost" }, cur_level },
            accepted: reply =>
            {
                TavinSkillSettingSetting(reply);
                ItemSetting(reply);
            },
            busy: isSkillLevelupWeb, covers: true);

    static void TavinSetting(Row reply) => Data.p_tavin = reply.Last(row => new p_tavin(row)) ?? Data.p_tavin;

    void GrowthSetting(Row reply)
    {
        if (reply.Int("rt_type") <= 0) return;
        TavinSetting(reply);
        ItemSetting(reply);
    }
}
