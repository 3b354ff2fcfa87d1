using System.Numerics;
using Model;

namespace Server;

/// <summary>
/// The player's purse. Gold and elixir are earned by the game between two uploads, so their totals come from there; all else is counted here.
/// </summary>
sealed partial class Session
{
    Dictionary<int, BigInteger>? options;

    public BigInteger Balance(int item) => Find("p_item", item)?.Big("amount") ?? 0;

    readonly Dictionary<int, BigInteger> heard = [];

    /// <summary>The game tells what has come in, or gone out, since it worked out the request's totals.</summary>
    public void Hear(IEnumerable<Row> changes)
    {
        foreach (var row in changes) heard[row.Int("item_id")] = row.Big("amount");
    }

    // A negative total says that there isn't enough, or nothing.
    BigInteger Told(int item, BigInteger total) => total.Sign < 0 ? total : total + heard.GetValueOrDefault(item);

    /// <summary>By how much a total that the game tells is more than the balance.</summary>
    public BigInteger Gained(int item, BigInteger total) => Told(item, total) - Balance(item);

    // What the game has earned since its last report comes on top.
    BigInteger After(int item, BigInteger counted, BigInteger total)
    {
        if (!IsEarnedByGame(item)) return counted;
        var earned = Told(item, total) - counted;
        return total.Sign < 0 ? total : counted + (earned.Sign < 0 ? earned : Earnings.Cut(this, item, earned));
    }

    /// <summary>Takes over the total of gold or elixir that the game tells.</summary>
    public bool Report(int item, BigInteger total) => IsEarnedByGame(item) && Earn(item, 0, total);

    /// <summary>Adds to a balance.</summary>
    public void Gain(int item, BigInteger amount)
    {
        SetBalance(item, Balance(item) + amount);
        Earnings.SeeGain(this, item, amount);
    }

    /// <summary>
    /// Takes a price. False when it can't be paid. <paramref name="total"/> is what the game says is left; it counts for gold and elixir.
    /// </summary>
    public bool Pay(int item, BigInteger price, BigInteger total)
    {
        var left = After(item, Balance(item) - price, total);
        if (price < 0 || left < 0) return false;
        SetBalance(item, left);
        return true;
    }

    /// <summary>Pays out. <paramref name="total"/> is what the game says the player has now; it counts for gold and elixir.</summary>
    public bool Earn(int item, BigInteger amount, BigInteger total)
    {
        amount = Earnings.Worth(this, item, amount);
        var now = After(item, Balance(item) + amount, total);
        if (amount < 0 || now < 0) return false;
        Earnings.SeeGain(this, item, amount);
        SetBalance(item, now);
        return true;
    }

    /// <summary>
    /// A list of things among the keys. A game names each of them once; all other players would wait while a longer one is worked through.
    /// </summary>
    public List<Row> List(Row keys, string name)
    {
        int most = World.r_item_list.Count;
        List<Row> rows = [.. keys.Rows(name).Take(most + 1)];
        return rows.Count <= most ? rows : throw new InvalidDataException($"{name}: more rows than there are things");
    }

    /// <summary>What a list of rewards says the player has of an item now; -1 when it says nothing.</summary>
    public static BigInteger TotalIn(IEnumerable<Row> rewards, int item) =>
        rewards.Where(row => row.Int("reward_id") == item).Select(row => row.Big("reward_amount")).LastOrDefault(-1);

    public void SetBalance(int item, BigInteger amount)
    {
        var rule = World.r_item_list.Find(r => r.item_id == item) ?? throw new InvalidOperationException($"no item {item}");
        Save(New("p_item", item), ("item_mark", rule.item_mark), ("item_category", rule.item_category), ("amount", amount));
    }

    public static bool IsEarnedByGame(int item) => item is Items.Gold or Items.Elixir;

    /// <summary>The sum of the player's bonuses of this kind, as <see cref="Bonuses"/> last worked it out; 1,000,000 is 1.</summary>
    public BigInteger Option(State.OPTION option) => (options ??= Rows("p_option").ToDictionary(row => row.Int("option_id"), row => row.Big("value"))).GetValueOrDefault((int)option);
}
