using Model;

namespace Server;

static class QuestActions
{
    /// <summary>As many levels as a purchase may bring.</summary>
    const int LargestStep = 100;

    /// <summary>
    /// Sells levels of a quest. When an answer has got lost, the game asks again from the level that it knows: the levels it paid for are
    /// there then, and stay.
    /// </summary>
    public static Reply LevelUp(Session s, Row keys)
    {
        int id = keys.Int("quest_id"), before = keys.Int("cur_level"), step = keys.Int("level");
        var saved = s.FindOrNew("p_quest", id);
        if (s.World.r_quest_list.Find(q => q.quest_id == id) is not { } quest || before < 0 || before > saved.Int("quest_level")) return Reply.Refused();
        if (step is < 1 or > LargestStep || before + step > quest.quest_maxLevel) return Reply.Refused();
        int now = saved.Int("quest_level"), level = Math.Max(now, before + step);
        var price = Num.SumPrices(quest.CostAt(now), quest.quest_cost_glowth, s.Option(State.OPTION.QUEST_UPGRADE_COST_DOWN), level - now);
        if (!s.Pay(Items.Gold, price, keys.Big("gold"))) return Reply.Refused();

        s.Save(saved, ("quest_level", level));
        return Reply.Ok().With("r_quest_cost", Prices.Quest(quest, level));
    }
}
