/*
 * Works out four series of numbers, one for each button, and posts them to the development server.
 * Each button's method computes its rows in full and then starts a coroutine that leads to Send,
 * which packs them under a key and posts them to an address ending in the series' name. Hero costs
 * and hero stats go out in one request each, quests and treasures in one request for each quest or
 * treasure. The server's answer isn't read here.
 */
using System.Collections;
using System.Numerics;

namespace Game;

/// <summary>
/// A developer's tool, no part of the game: works out series of prices and values and sends them to a server that takes them.
/// Set the numbers in its layout.
/// </summary>
public sealed class Test : Component
{
    const int HeroLevels = 20_000, QuestLevels = 1000;
    const float QuestCostGrowth = 1.014996f, QuestRewardGrowth = 1.0100042f;

    public sealed class levelcost
    {
        public int level;
        public BigInteger cost;
    }

    public sealed class tavinstat
    {
        public int level;
        public string attack = "";
        public BigInteger hp;
    }

    public sealed class cost_data
    {
        public int id, level;
        public BigInteger cost;
        /// <summary>
        /// Declared as object because quest rows put a BigInteger here, while treasure rows leave
        /// the default.
        /// </summary>
        public object reward = "";
    }

    public int basicGold = 500, maxlevel = 6000;
    public float rate = 1.048f;

    /// <summary>Each press adds a series.</summary>
    public List<levelcost> levelcost_list = [];

    protected override void OnCreated()
    {
        OnClick("Button1", _ => InsertTavinCostData());
        OnClick("Button2", _ => InsertTavinStatData());
        OnClick("Button3", _ => InsertQuestCostData());
        OnClick("Button4", _ => InsertTreasureCostData());
    }

    void InsertTavinCostData()
    {
        BigInteger cost = basicGold;
        // Level 1 costs basicGold itself, and each further level multiplies the price already
        // rounded, so rounding carries on up the series: 500, then about 524 at a rate of 1.048.
        // The loop goes one level past maxlevel, which makes 6001 rows with the default numbers.
        for (int level = 1; level <= maxlevel + 1; level++, cost = Num.MultiplyRound(cost, rate)) levelcost_list.Add(new() { level = level, cost = cost });
        Run(CoInsertTavinCostData());
    }

    /// <summary>
    /// Take sets the length of the series; the index starts at 0, hence i + 1 for the level.
    /// </summary>
    void InsertTavinStatData() => Run(CoInsertTavinStatData([.. HeroGrowth.Levels(first: 4000, growth: 0.1f, growthOfTen: 0.125f, HeroGrowth.HitPointTenth)
        .Take(HeroLevels).Select((hp, i) => new tavinstat { level = i + 1, hp = hp })]));

    void InsertQuestCostData()
    {
        foreach (r_quest quest in Data.r_quest_list)
        {
            (BigInteger cost, BigInteger reward) = (quest.CostAt(0), quest.RewardAt(1));
            // This first row keeps level 0, so a quest sends QuestLevels + 1 rows.
            List<cost_data> rows = [new() { id = quest.quest_id, cost = cost, reward = reward }];
            for (int level = 1; level <= QuestLevels; level++)
            {
                cost = Num.MultiplyRound(cost, QuestCostGrowth);
                // The reward starts from RewardAt(1), so rows 0 and 1 carry the same one and
                // growth begins at level 2. The cost starts from CostAt(0) and grows from level 1
                // on.
                if (level > 1) reward = Num.MultiplyRound(reward, QuestRewardGrowth);
                rows.Add(new() { id = quest.quest_id, level = level, cost = cost, reward = reward });
            }
            Run(CoInsertQuestCostData(rows));
        }
    }

    void InsertTreasureCostData()
    {
        foreach (r_treasure relic in Data.r_treasure_list)
        {
            BigInteger cost = relic.cost;
            var rows = new List<cost_data>();
            // A treasure whose max_level is 0 or less still gets one row, with its base cost.
            for (int level = 1; level <= Math.Max(1, relic.max_level); level++, cost = Num.MultiplyRound(cost, relic.cost_glowth))
                rows.Add(new() { id = relic.treasure_id, level = level, cost = cost });
            Run(CoInsertTreasureCostData(rows));
        }
    }

    IEnumerator CoInsertTavinCostData() => Send("InsertTavinCostData", new() { ["levelcost"] = levelcost_list });

    static IEnumerator CoInsertTavinStatData(List<tavinstat> rows) => Send("InsertTavinStatData", new() { ["tavinstat_list"] = rows });

    static IEnumerator CoInsertQuestCostData(List<cost_data> rows) => Send("InsertQuestCostData", new() { ["tavinstat_list"] = rows });

    static IEnumerator CoInsertTreasureCostData(List<cost_data> rows) => Send("InsertTreasureCostData", new() { ["tavinstat_list"] = rows });

    /// <summary>What becomes of it, the server says on its own screen.</summary>
    static IEnumerator Send(string series, Fields keys)
    {
        Common.CallPacketContaner(keys, out byte[] body);
        // Uri resolves the path against the base address, of which it keeps only what stands up to
        // the last slash.
        yield return Host.Web.Post(new Uri(new Uri(Define.Ins.DevelopmentServer), "api/Value/" + series).ToString(), body);
    }
}
