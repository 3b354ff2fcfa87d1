using System.Numerics;

namespace Game;

/// <summary>What the next levels of something cost. They are worked out once for each level: balances change many times a second.</summary>
sealed class LevelPrices
{
    public const int MostAhead = 100;

    readonly BigInteger[] sums = new BigInteger[MostAhead + 1];
    object? of;
    int level = -1, count;

    /// <summary>Takes the prices of a thing from its present level on.</summary>
    /// <param name="thing">Whose they are.</param>
    /// <param name="next">The price of the next level.</param>
    public void Set(object thing, int at, int highest, Func<int, BigInteger> next, float growth)
    {
        if (of == thing && level == at) return;
        (of, level, count) = (thing, at, Math.Min(MostAhead, highest - at));
        if (count > 0) Num.SumPrices(next(at), growth, 0, sums.AsSpan(0, count + 1));
    }

    /// <summary>How many levels a balance buys, as many as are wanted at most; 0 when it is too small for one.</summary>
    public int Affordable(int wanted, BigInteger balance)
    {
        int levels = 0;
        while (levels < Math.Min(wanted, count) && sums[levels + 1] <= balance) levels++;
        return levels;
    }

    public BigInteger this[int levels] => sums[Math.Min(levels, Math.Max(count, 0))];
}
