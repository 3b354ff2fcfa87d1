using System.Numerics;

namespace Model;

/// <summary>How the hero grows with his levels. Each level adds a step, each tenth one many; after every ten levels the step itself has grown.</summary>
public static class HeroGrowth
{
    /// <summary>What a tenth level adds beyond its number of tens, in steps.</summary>
    public const float AttackTenth = 0.9f, HitPointTenth = 1.0925f;

    /// <summary>The attack or hit points of a level.</summary>
    /// <param name="growth">The first step as a part of the first value.</param>
    /// <param name="growthOfTen">By what part the step grows every ten levels.</param>
    public static BigInteger At(int level, int first, float growth, float growthOfTen, float tenth)
    {
        BigInteger value = (BigInteger)first * Num.division;
        var step = new BigInteger(MathF.Round(growth * first, MidpointRounding.ToEven)) * Num.division;
        for (int n = 2; n <= level; n++)
        {
            if (n > 10 && n % 10 == 1) step = Num.MultiplyRound(step, 1 + growthOfTen);
            value += n % 10 == 0 ? Num.MultiplyRound(step, n / 10 + tenth) : step;
        }
        return value / Num.division;
    }
}
