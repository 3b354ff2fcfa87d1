using System.Numerics;
using Model;

namespace Game;

/// <summary>
/// What the player had of gold and elixir when a request was put together. The reply brings the totals of that moment, but he has earned on.
/// </summary>
readonly record struct Purse(BigInteger Gold, BigInteger Elixir)
{
    public static Purse Now => new(Data.GetMarkItemAmount(Items.Gold), Data.GetMarkItemAmount(Items.Elixir));

    /// <summary>What has come in, or gone out, since then.</summary>
    public BigInteger Since(int item) => item switch
    {
        Items.Gold => Data.GetMarkItemAmount(item) - Gold,
        Items.Elixir => Data.GetMarkItemAmount(item) - Elixir,
        _ => 0,
    };
}
