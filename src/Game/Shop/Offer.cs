using System.Numerics;

namespace Game;

/// <summary>An offer of a shop as it stands for the player now: what it costs and gives, how many are left, and what keeps him from buying it.</summary>
public sealed class Offer
{
    readonly p_shop? bought;
    readonly r_shop_price_up? rise;
    readonly int purchases;

    public Offer(r_shop shop)
    {
        Shop = shop;
        bought = Data.p_shop_list.Find(s => s.shop_id == shop.shop_id);
        rise = Data.r_shop_price_up_list.Find(r => r.goods_id == shop.shop_id);
        purchases = bought == null ? 0 : ShopRule.Purchases(shop, bought.buy_amount, bought.remaining);
        elixir_Price = ShopRule.Price(shop, rise, purchases);
        elixir_Reward = ShopRule.IsIncome(shop) ? Data.CalcGoldShopItem(shop.item_amount[0]) : ShopRule.FirstGoods(shop, rise, purchases);
    }

    /// <summary>The offers of a page, as they stand below each other.</summary>
    public static List<r_shop> On(int sub_category) => [.. Data.r_shop_list.Where(s => s.sub_category == sub_category).OrderBy(s => s.category_order)];

    public r_shop Shop { get; }

    /// <summary>The price now, and how many of the first goods it buys.</summary>
    public BigInteger elixir_Price { get; }

    /// <inheritdoc cref="elixir_Price"/>
    public BigInteger elixir_Reward { get; }

    /// <summary>The price after this purchase; none when it stays.</summary>
    public BigInteger? NextPrice => rise != null && ShopRule.Price(Shop, rise, purchases + 1) is var next && next != elixir_Price && Left != 1 ? next : null;

    /// <summary>How often it has been bought, and how often it still can be; -1 for as often as one likes.</summary>
    public int Count => bought?.buy_amount ?? 0;

    /// <inheritdoc cref="Count"/>
    public int Left => Shop.buy_limit <= 0 ? -1 : bought?.remaining ?? Shop.buy_limit;

    public bool IsSoldOut => Left == 0;

    /// <summary>It gives a buff that never ends for the player already.</summary>
    public bool IsOwned => Shop.item_id[0] switch
    {
        Items.AttackCandy => Data.p_buff.attack_up_unlimit,
        Items.SpringHeel => Data.p_buff.speed_up_unlimit,
        Items.GoldPurse => Data.p_buff.get_gold_unlimit,
        _ => 0,
    } > 0;

    /// <summary>It is paid with something that the player holds.</summary>
    public bool IsForItems => Shop.price_type is not (ShopRule.Money or ShopRule.Ad or ShopRule.Free);

    /// <summary>How much of the price the player lacks; 0 for none.</summary>
    public BigInteger Missing => IsForItems ? BigInteger.Max(0, elixir_Price - Data.GetMarkItemAmount(Shop.price_type)) : 0;

    /// <summary>It sells quest income to a player whose quests earn nothing yet.</summary>
    public bool IsEmpty => ShopRule.IsIncome(Shop) && Data.QuestIncome.IsZero;

    public bool IsBuyable => !IsSoldOut && !IsOwned && !IsEmpty && Missing.IsZero;

    /// <summary>When an advertisement pays again, a running period ends, or sold-out goods are filled up; none when that is never, or has been.</summary>
    public DateTime? Opens
    {
        get
        {
            DateTime now = Data.serverTime.Reset_Time;
            DateTime? end = bought == null ? null
                : Shop.price_type == ShopRule.Ad ? bought.buyTime.AddMinutes(Shop.term)
                : bought.shelf_life > 0 ? Days.Next(now).AddMinutes(bought.shelf_life)
                : IsSoldOut ? ShopRule.NextReset(Shop, now) : null;
            return end is { } time && Data.SecondsUntil(time) > 0 ? end : null;
        }
    }

    /// <summary>A daily period of it runs: it can be bought again when that is over.</summary>
    public bool IsRunning => Shop.price_type == ShopRule.Money && bought is { shelf_life: > 0 };

    /// <summary>What a purchase gives, slot by slot; of a lucky bag it is drawn now, and slots may stay empty.</summary>
    public List<reward_item> Take()
    {
        var counts = new BigInteger[Shop.item_id.Length];
        for (int i = 0; i < counts.Length; i++)
            counts[i] = Shop.random_goods_amount > 0 && i < Shop.random_goods_range ? 0 : i == 0 ? elixir_Reward : Shop.item_amount[i];
        for (int draw = 0; draw < Shop.random_goods_amount; draw++)
        {
            int slot = Data.GetRandomShopItemReward(Shop);
            counts[slot] += Shop.item_amount[slot];
        }
        return [.. counts.Select((count, i) => new reward_item(count.IsZero ? 0 : Shop.item_id[i], count, false))];
    }
}
