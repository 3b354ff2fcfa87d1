using System.Numerics;

namespace Game;

// What levels cost and bring. Gold changes many times a second, so the prices of the next levels are worked out ahead.
public sealed partial class QuestCtr
{
    const int LevelsAhead = 100;

    /// <summary>Place k: the price of k more levels, and what the quest pays then.</summary>
    readonly BigInteger[] costGoldList = new BigInteger[LevelsAhead + 1], addRewardGoldList = new BigInteger[LevelsAhead + 1];

    /// <summary>So many levels have a price; 0 until the server's price for the present level is there.</summary>
    int prices;

    BigInteger AddRewardOpiton, ReduceOpiton, rewardGold, AddrewardGold, costGold;

    /// <summary>The levels that the player would like to buy at once, and those that the button sells now.</summary>
    int NextLevelUp, LevelUp;

    bool isLevelUpAble;

    void QuestCostValueUpdate()
    {
        r_quest_cost now = Data.r_quest_cost_list[r_quest.quest_id];
        costGold = 0;
        rewardGold = Num.MultiplyRound(now.reward, AddRewardOpiton);
        if (IsMax || now.quest_level != Level) return;

        prices = Math.Min(LevelsAhead, r_quest.quest_maxLevel - Level);
        Num.SumPrices(now.cost, r_quest.quest_cost_glowth, ReduceOpiton, costGoldList.AsSpan(0, prices + 1));
        BigInteger reward = now.reward;
        for (int k = 1; k <= prices; k++)
        {
            reward = Num.MultiplyRound(reward, r_quest.quest_reward_glowth);
            addRewardGoldList[k] = Num.MultiplyRound(reward, AddRewardOpiton);
        }
    }

    /// <summary>Chooses how many levels the gold buys, one at least. When it doesn't cover those that were shown, it is one until the next time.</summary>
    void QuestCostInfoUpdate()
    {
        if (IsMax || prices == 0) return;
        BigInteger gold = Gold;
        int most = Math.Min(Math.Min(NextLevelUp, prices), r_quest.quest_maxLevel - Level), k = 0;
        if (costGold <= gold)
            while (k < most && costGoldList[k + 1] <= gold) k++;
        LevelUp = Math.Max(1, k);
        costGold = costGoldList[LevelUp];
        AddrewardGold = addRewardGoldList[LevelUp];
    }

    /// <summary>Chooses the step: 1, 10 or 100 levels at once.</summary>
    public void QuestCostUIUpdate(int step)
    {
        NextLevelUp = step;
        costGold = LevelUp = 0;
        Refresh();
    }
}
