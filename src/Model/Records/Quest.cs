using System.Numerics;

namespace Model;

/// <summary>A quest, which pays gold again and again.</summary>
public sealed class r_quest(Row row)
{
    public int quest_id = row.Int(); public int Quest_Id => quest_id;
    public float quest_cost = row.Float(); public float Quest_Cost => quest_cost; // times 1,000 to the power of quest_cost_num
    public int quest_cost_num = row.Int(); public int Quest_Cost_Num => quest_cost_num;
    public float quest_cost_glowth = row.Float(); public float Quest_Cost_Glowth => quest_cost_glowth;
    public float quest_reward = row.Float(); public float Quest_Reward => quest_reward; // times 1,000 to the power of quest_reward_num
    public int quest_reward_num = row.Int(); public int Quest_Reward_Num => quest_reward_num;
    public float quest_reward_glowth = row.Float(); public float Quest_Reward_Glowth => quest_reward_glowth;
    public int quest_time = row.Int(); public int Quest_Time => quest_time; // seconds between two payments
    public int quest_maxLevel = row.Int(); public int Quest_MaxLevel => quest_maxLevel;
    public string quest_name_tk = row.Text();

    /// <summary>The gold for the step from this level to the next.</summary>
    public BigInteger CostAt(int level) => Num.Grow(
        new BigInteger(MathF.Round(quest_cost * 1000, MidpointRounding.ToEven)) * BigInteger.Pow(1000, quest_cost_num) / 1000, quest_cost_glowth, level);

    /// <summary>The seconds between two payments when bonuses take off so many.</summary>
    public int SecondsWith(int faster) => Math.Max(1, quest_time - faster);

    /// <summary>The gold of one payment at this level.</summary>
    public BigInteger RewardAt(int level) => Num.Grow(Num.Unmark(quest_reward, quest_reward_num), quest_reward_glowth, level - 1);
}

/// <summary>Price and payment of a quest at the player's level of it, which the server works out.</summary>
public sealed class r_quest_cost(Row row)
{
    public int quest_level = row.Int(); public int Quest_Level => quest_level;
    public BigInteger cost = row.Big(); public BigInteger Cost => cost;
    public BigInteger reward = row.Big(); public BigInteger Reward => reward;
}

/// <summary>The player's level of a quest.</summary>
public sealed class p_quest(Row row)
{
    public int quest_id = row.Int(); public int Quest_Id => quest_id;
    public int quest_level = row.Level(); public int Quest_Level => quest_level;

    public void SetQuest(Row row) => Record.Refill(this, new p_quest(row));
}
