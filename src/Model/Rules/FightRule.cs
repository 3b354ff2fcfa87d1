using System.Numerics;
using static Model.State;

namespace Model;

/// <summary>The fight on the road: how fast one monster follows the other, and what quests and kills earn.</summary>
public static class FightRule
{
    /// <summary>How much more gold there is while it is raised, and when luck pays tenfold.</summary>
    public const int GoldBuff = 4, Tenfold = 10;

    /// <summary>Bosses that the notebook pays for at a time.</summary>
    public const int PayoutBosses = 20;

    /// <summary>Seconds away that are paid.</summary>
    public const int LongestAway = 8 * 60 * 60;

    const float ShortestWalk = 0.12f, SpeedBuff = 3900, PlainSpeed = 1000;

    /// <summary>Seconds of the walk to the next monster. A hero slower than the plain speed walks as one who is just above it.</summary>
    public static float WalkTime(float speed, bool isBuffed)
    {
        float above = Math.Max((speed + (isBuffed ? SpeedBuff : 0) - PlainSpeed) * 0.005f, 0.005f);
        return Math.Max(1 - (float)Math.Log(above, 95), ShortestWalk);
    }

    /// <summary>The gold that quests bring in a second.</summary>
    /// <param name="taken">The quests, and what each pays at the player's level.</param>
    /// <param name="bonus">The player's sum of an option.</param>
    public static BigInteger QuestIncome(IEnumerable<(r_quest Quest, BigInteger Reward)> taken, Func<OPTION, BigInteger> bonus)
    {
        BigInteger more = bonus(OPTION.QUEST_REWARD_UP), sum = 0;
        int faster = Num.OptionValueConversionInt(bonus(OPTION.QUEST_TIME_DOWN));
        foreach (var (quest, reward) in taken) sum += Num.MultiplyRound(reward, more) / quest.SecondsWith(faster);
        return sum;
    }

    /// <summary>The gold of a gift or an offer that gives seconds of income.</summary>
    public static BigInteger GoldOf(int seconds, BigInteger income, Func<OPTION, BigInteger> bonus)
    {
        BigInteger all = bonus(OPTION.QUEST_REWARD_UP) + Num.division;
        foreach (OPTION option in (ReadOnlySpan<OPTION>)[OPTION.MONSTER_KILL_GOLD_UP, OPTION.BOSS_KILL_GOLD_UP, OPTION.GOLDGIA_KILL_GOLD_UP])
            all = Num.MultiplyRound(all, bonus(option));
        return Num.MultiplyRound(seconds / 2 * income, all);
    }
}

/// <summary>What a monster of each kind pays.</summary>
public readonly struct KillPay
{
    KillPay(BigInteger plain, Func<OPTION, BigInteger> bonus, OPTION all, OPTION bosses, OPTION goldGias, OPTION tenfold)
    {
        Monster = Num.MultiplyFloor(plain, bonus(all));
        Boss = Num.MultiplyFloor(Monster, bonus(bosses));
        GoldGia = Num.MultiplyFloor(Monster, bonus(goldGias));
        EachOfTwenty = Num.MultiplyFloor(Boss, bonus(OPTION.BOSS_20_GET_UP));
        Tenfold = Num.OptionValueConversionFloat(bonus(tenfold));
    }

    public BigInteger Monster { get; }

    public BigInteger Boss { get; }

    public BigInteger GoldGia { get; }

    /// <summary>What each of the bosses pays that the notebook counts.</summary>
    public BigInteger EachOfTwenty { get; }

    /// <summary>The chance of ten times as much, in percent.</summary>
    public float Tenfold { get; }

    /// <param name="income">What the quests bring in a second.</param>
    /// <param name="bonus">The player's sum of an option.</param>
    public static KillPay Gold(BigInteger income, Func<OPTION, BigInteger> bonus) => new(income, bonus,
        OPTION.MONSTER_KILL_GOLD_UP, OPTION.BOSS_KILL_GOLD_UP, OPTION.GOLDGIA_KILL_GOLD_UP, OPTION.GET_GOLD_10_MULTIPLY);

    public static KillPay Elixir(r_stage chapter, int stage, Func<OPTION, BigInteger> bonus) => new(2 * stage + chapter.get_soulstone - 2, bonus,
        OPTION.ELIXIR_GET_UP, OPTION.BOSS_KILL_ELIXIR_UP, OPTION.GOLDGIA_KILL_ELIXIR_UP, OPTION.GET_ELIXIR_10_MULTIPLY);

    public BigInteger Of(PlAYER_TYPE dead) => dead switch
    {
        PlAYER_TYPE.MONSTER => Monster,
        PlAYER_TYPE.GOLDGIA => GoldGia,
        _ => Boss,
    };
}
