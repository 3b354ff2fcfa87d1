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

    /// <summary>What a purse buys: as many levels as it can pay and are wanted. When it can't pay one, that one is offered all the same.</summary>
    public (bool IsAble, int Levels, BigInteger Cost) Offer(int wanted, BigInteger balance)
    {
        int levels = 0;
        while (levels < Math.Min(wanted, count) && sums[levels + 1] <= balance) levels++;
        int offered = Math.Max(1, levels);
        return (levels > 0, offered, sums[Math.Min(offered, Math.Max(count, 0))]);
    }

    /// <summary>The same for high elixir, of which each level costs one.</summary>
    public (bool IsAble, int Levels) OfferForHighElixir(int wanted)
    {
        int levels = (int)BigInteger.Min(Math.Min(wanted, count), Data.GetMarkItemAmount(Items.HighElixir));
        return (levels > 0, Math.Max(1, levels));
    }
}
