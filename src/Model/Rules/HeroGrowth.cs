using System.Numerics;

namespace Model;

/// <summary>How the hero grows with his levels. Each level adds a step, each tenth one many; after every ten levels the step itself has grown.</summary>
public static class HeroGrowth
{
    public const int HighestEnhance = 100, HighestEvolution = 9;

    /// <summary>What a tenth level adds beyond its number of tens, in steps.</summary>
    public const float AttackTenth = 0.9f, HitPointTenth = 1.0925f;

    /// <summary>The attack or hit points of a level.</summary>
    /// <param name="growth">The first step as a part of the first value.</param>
    /// <param name="growthOfTen">By what part the step grows every ten levels.</param>
    public static BigInteger At(int level, int first, float growth, float growthOfTen, float tenth) =>
        Levels(first, growth, growthOfTen, tenth).ElementAt(Math.Clamp(level, 1, Num.HighestLevel) - 1);

    /// <summary>The same for level 1, 2 and so on, without end.</summary>
    public static IEnumerable<BigInteger> Levels(int first, float growth, float growthOfTen, float tenth)
    {
        BigInteger value = (BigInteger)first * Num.division;
        var step = new BigInteger(MathF.Round(growth * first, MidpointRounding.ToEven)) * Num.division;
        for (int n = 2; ; n++)
        {
            yield return value / Num.division;
            if (n > 10 && n % 10 == 1) step = Num.MultiplyRound(step, 1 + growthOfTen);
            value += n % 10 == 0 ? Num.MultiplyRound(step, n / 10 + tenth) : step;
        }
    }

    /// <summary>Every tenth enhance asks for an evolution before the next one.</summary>
    public static bool IsEvolutionDue(int enhance, int evolution) => enhance / 10 > evolution;

    /// <summary>The attack that a hero shows: what his level gives, raised by enhances, evolutions and bonuses.</summary>
    /// <param name="sum">The sum of a bonus, as a fixed-point number.</param>
    public static BigInteger Attack(BigInteger basic, r_tavin_enhance enhances, int enhance, r_tavin_evolution evolutions, int evolution, Func<State.OPTION, BigInteger> sum)
    {
        if (enhance >= 1) basic = Num.MultiplyRound(basic, MathF.Pow(enhances.Add_Attack_Rate, enhance));
        if (evolution >= 1) basic = Num.MultiplyRound(basic, MathF.Pow(evolutions.Add_Attack_Rate, evolution));
        basic = Num.MultiplyRound(basic, sum(State.OPTION.ATTACK_UP) + sum(State.OPTION.ADD_ATTACK_UP));
        return Num.MultiplyRound(basic, sum(State.OPTION.FINAL_ATTACK_UP));
    }

    /// <summary>The price of the step from this enhance to the next. Every tenth step raises it twice.</summary>
    /// <param name="sections">The enhances at which the next factor begins to count.</param>
    public static BigInteger EnhanceCost(int enhance, int first, int[] sections, float[] factors)
    {
        BigInteger cost = first;
        int start = 0;
        for (int i = 0; i < sections.Length && enhance > 0 && (i == 0 || enhance + 1 >= start); start = sections[i++])
        {
            bool isPassed = enhance + 1 >= sections[i];
            int steps = isPassed ? sections[i] - start + (sections[i] - start) / 10 : enhance + 1 - start + (enhance - start) / 10;
            cost = Num.Grow(cost, factors[i], i == 0 ? steps - 1 : steps);
        }
        return cost;
    }

    /// <summary>A price after so many steps, of which each has the factor of its section. Beyond the last section it stands still.</summary>
    public static BigInteger EvolutionCost(int steps, int first, int[] sections, float[] factors)
    {
        BigInteger cost = first;
        for (int step = 1, i = 0; step <= steps; step++)
        {
            while (i < sections.Length && step >= sections[i]) i++;
            if (i == sections.Length) break;
            cost = Num.MultiplyRound(cost, factors[i]);
        }
        return cost;
    }
}
