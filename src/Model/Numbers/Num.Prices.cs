using System.Numerics;

namespace Model;

public static partial class Num
{
    /// <summary>What the next levels cost together: place k gets the price of k more levels, 1 at least.</summary>
    /// <param name="next">The price of the next level, without reduction.</param>
    /// <param name="growth">The factor from each level's price to that of the one after it.</param>
    /// <param name="reduction">The percent by which prices are lowered.</param>
    /// <param name="sums">Place 0 stays 0.</param>
    public static void SumPrices(BigInteger next, float growth, BigInteger reduction, Span<BigInteger> sums)
    {
        sums[0] = 0;
        for (int k = 1; k < sums.Length; k++)
        {
            sums[k] = BigInteger.Max(1, sums[k - 1] + ReduceValue(next, reduction));
            next = MultiplyRound(next, growth);
        }
    }

    /// <summary>What so many levels cost together.</summary>
    /// <inheritdoc cref="SumPrices(BigInteger, float, BigInteger, Span{BigInteger})"/>
    public static BigInteger SumPrices(BigInteger next, float growth, BigInteger reduction, int levels)
    {
        var sums = new BigInteger[levels + 1];
        SumPrices(next, growth, reduction, sums);
        return sums[levels];
    }
}
