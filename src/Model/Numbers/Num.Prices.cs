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
}
