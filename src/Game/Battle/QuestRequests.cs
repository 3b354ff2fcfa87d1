using System.Numerics;

namespace Game;

public sealed partial class DataUpdateManager
{
    /// <summary>Buys levels of a quest.</summary>
    /// <param name="cur_level">The level before, 0 for none.</param>
    /// <param name="level">How many.</param>
    /// <param name="gold">What is left after paying.</param>
    public ServerRequest QuestLevelUp(int quest_id, int cur_level, int level, BigInteger gold, Action<int> done) =>
        Request("api/Quest/QuestLevelUpEX", failed: 0, done,
            keys: new() { player_uid, quest_id, cur_level, level, gold, { Num.MarkNum(gold), "log_gold" } },
            replied: reply =>
            {
                QuestSetting(reply);
                foreach (Row row in reply.Rows("r_quest_cost")) Data.r_quest_cost_list[row.Int("quest_id")] = new r_quest_cost(row);
                ItemSetting(reply);
            },
            busy: isQuestLevelupWeb, covers: true);
}
