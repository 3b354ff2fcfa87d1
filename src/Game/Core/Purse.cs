using System.Numerics;

namespace Game;

/// <summary>What the player had of each item when a request was put together. Its totals are those of that moment.</summary>
sealed class Purse
{
    readonly Dictionary<int, BigInteger> held = Data.item_list.ToDictionary(item => item.Key, item => item.Value.AmountList);

    /// <summary>What has come in, or gone out, since then.</summary>
    public BigInteger Since(int item) => Data.GetMarkItemAmount(item) - held.GetValueOrDefault(item);

    /// <summary>The same of all items of which there is more or less now.</summary>
    public IEnumerable<Fields> Changes => Data.item_list.Keys.Where(item => !Since(item).IsZero).Select(item => new Fields { { item, "item_id" }, { Since(item), "amount" } });
}
