using System.Numerics;

namespace Model;

/// <summary>What golems and the expedition's bosses give the player.</summary>
public static class FightPay
{
    /// <summary>Golems' gifts, in the order of <see cref="Of"/>.</summary>
    public static readonly int[] GolemGifts = [Items.SoulStone, Items.MemoryStone, Items.Essence];

    /// <summary>Bosses on each step of the expedition.</summary>
    public const int Bosses = 3;

    /// <summary>Essence comes with every tenth golem of either kind; for the other gifts a crystal golem counts twice.</summary>
    /// <param name="bonus">The player's sum of an option.</param>
    public static BigInteger[] Of(r_dungeon quarry, int golems, int crystals, Func<State.OPTION, BigInteger> bonus)
    {
        BigInteger counted = (BigInteger)golems + 2 * (BigInteger)crystals, tens = ((BigInteger)golems + crystals) / 10;
        return
        [
            Num.MultiplyFloor(quarry.get_reward_1_count, bonus(State.OPTION.GOLEM_KILL_SOULSTONE_UP)) * counted,
            quarry.get_reward_2_count * counted,
            Num.MultiplyFloor(quarry.get_reward_3_count, bonus(State.OPTION.GOLEM_ESSENCE_GET_UP)) * tens,
        ];
    }

    /// <summary>Seconds that a visit to the golems lasts.</summary>
    public static int SecondsOf(r_dungeon quarry, BigInteger bonus) => quarry.battle_time + Num.OptionValueConversionInt(bonus);

    /// <summary>The whole reward of a step. It is the same for each of its three items.</summary>
    public static BigInteger Of(r_expedition step, BigInteger bonus) => Num.MultiplyRound(step.get_reward_1_count, bonus);

    /// <summary>What of a step's reward is earned with so many bosses beaten.</summary>
    public static BigInteger Part(BigInteger reward, int beaten) => beaten >= Bosses ? reward : reward / Bosses * beaten;
}
