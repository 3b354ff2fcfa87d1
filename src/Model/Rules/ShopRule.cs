using System.Numerics;

namespace Model;

/// <summary>What an offer of a shop costs and gives now, and when it can be bought again.</summary>
public static class ShopRule
{
    /// <summary>Ways to pay; any other number is the item that pays.</summary>
    public const int Money = 0, Ad = 1, Free = 2;

    /// <summary>Kinds of offers: of the frog, who keeps his own shop, and for new players.</summary>
    public const int Welcome = 3, Frog = 4;

    const int Daily = 1, Weekly = 2, Monthly = 3;

    /// <summary>Whether the offer sells seconds of income, which only the game knows.</summary>
    public static bool IsIncome(r_shop offer) => offer.shop_id is 7814004 or 7814005;

    /// <summary>Whether the item isn't kept but works for a time.</summary>
    public static bool IsBuff(int item) => item is >= Items.AttackCandy and <= Items.ExploreShortcut;

    /// <summary>How many purchases have raised the price.</summary>
    /// <param name="bought">How often it was bought since it was last filled up, and <paramref name="remaining"/> how often it still can be.</param>
    public static int Purchases(r_shop offer, int bought, int remaining) => offer.buy_limit <= 0 ? bought : offer.buy_limit - remaining;

    /// <param name="rise">How the price rises; none for a fixed one.</param>
    public static BigInteger Price(r_shop offer, r_shop_price_up? rise, int purchases) => rise?.PriceAfter(purchases, offer.price_amount) ?? offer.price_amount;

    /// <summary>How many of the first goods there are.</summary>
    public static BigInteger FirstGoods(r_shop offer, r_shop_price_up? rise, int purchases) =>
        rise?.GoodsAfter(purchases, offer.item_amount[0]) ?? offer.item_amount[0];

    /// <summary>When a sold-out offer is filled up; none when it never is.</summary>
    public static DateTime? NextReset(r_shop offer, DateTime now)
    {
        DateTime day = Days.Next(now);
        return offer.reset_type switch
        {
            Daily => day,
            Weekly => day.AddDays((DayOfWeek.Monday - day.DayOfWeek + 7) % 7),
            Monthly => day.Day == 1 ? day : day.AddDays(1 - day.Day).AddMonths(1),
            _ => null,
        };
    }
}
