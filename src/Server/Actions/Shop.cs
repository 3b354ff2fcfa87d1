using System.Numerics;
using Model;

namespace Server;

/// <summary>The shops: what is bought with things that the player holds, taken for nothing or for an advertisement, and what the store has sold for money.</summary>
static class ShopActions
{
    const int LongestOrder = 64;

    /// <summary>The game's clock may be so much ahead.</summary>
    static readonly TimeSpan Tolerance = TimeSpan.FromSeconds(10);

    /// <summary>Sells an offer that costs no money.</summary>
    public static Reply Buy(Session s, Row keys)
    {
        if (Offer(s, keys) is not { } offer || offer.price_type == ShopRule.Money || offer.price_type != keys.Int("goods_id")) return Reply.Refused();
        if (s.Now < offer.open_time || s.Now >= offer.close_time) return Reply.Refused();
        var bought = Bought(s, offer);
        if (offer.price_type == ShopRule.Ad && s.Now < bought.Date("buyTime").AddMinutes(offer.term) - Tolerance) return Reply.Refused();

        var rise = s.World.r_shop_price_up_list.Find(r => r.goods_id == offer.shop_id);
        int purchases = ShopRule.Purchases(offer, bought.Int("buy_amount"), bought.Int("remaining"));
        if (Amounts(s, offer, keys, ShopRule.FirstGoods(offer, rise, purchases)) is not { } amounts) return Reply.Refused();
        bool isPaid = offer.price_type is ShopRule.Ad or ShopRule.Free || s.Pay(offer.price_type, ShopRule.Price(offer, rise, purchases), keys.Big("goods_amount"));
        if (!isPaid || !Count(s, offer, bought)) return Reply.Refused();
        for (int slot = 0; slot < amounts.Length; slot++)
        {
            if (amounts[slot].IsZero) continue;
            bool isGiven = Give(s, offer, offer.item_id[slot]) ?? s.Earn(offer.item_id[slot], amounts[slot], keys.Big($"item_amount_{slot + 1}"));
            if (!isGiven) return Reply.Refused();
        }
        return Reply.Ok();
    }

    /// <summary>
    /// Delivers what the store has sold. It asks again until it has heard that an order is delivered, so that is true for ever. What a
    /// purse holds comes by mail. Nobody asks when it was paid: an offer may have ended meanwhile.
    /// </summary>
    public static Reply BuyOrder(Session s, Row keys)
    {
        string order = keys.Text("order");
        if (Offer(s, keys) is not { price_type: ShopRule.Money } offer || order.Length is 0 or > LongestOrder) return Reply.Refused();
        if (s.Data.Find("s_order", order) is { } known)
            return known.Int("player_uid") == s.Uid && known.Int("shop_id") == offer.shop_id ? Reply.Ok() : Reply.Refused();
        if (!Count(s, offer, Bought(s, offer))) return Reply.Refused();
        List<(int, BigInteger)> parcel = [];
        foreach (var (item, amount) in offer.item_id.Zip(offer.item_amount).Where(goods => goods.First > 0))
        {
            if (Give(s, offer, item) is not { } isGiven) parcel.Add((item, amount));
            else if (!isGiven) return Reply.Refused();
        }
        if (parcel.Count > 0) Mailbox.Send(s, s.Uid, "shop", [.. parcel]);
        s.Data.Save(new SavedRow(Tables.Of("s_order")) { ["order_id"] = order, ["player_uid"] = s.Uid, ["shop_id"] = offer.shop_id });
        return Reply.Ok();
    }

    static r_shop? Offer(Session s, Row keys) => s.World.r_shop_list.Find(r => r.shop_id == keys.Int("shop_id") && r.category != ShopRule.Frog);

    static SavedRow Bought(Session s, r_shop offer)
    {
        if (s.Find("p_shop", offer.shop_id) is { } known) return known;
        var first = s.New("p_shop", offer.shop_id);
        first["remaining"] = offer.buy_limit;
        return first;
    }

    /// <summary>Writes one more purchase down. False when there can't be one.</summary>
    static bool Count(Session s, r_shop offer, SavedRow bought)
    {
        int remaining = bought.Int("remaining");
        if (offer.buy_limit > 0 && remaining <= 0) return false;
        s.Save(bought, ("buy_amount", bought.Int("buy_amount") + 1), ("remaining", Math.Max(0, remaining - 1)), ("buyTime", s.Now));
        return true;
    }

    /// <summary>How much each slot gives. A lucky bag was drawn by the game: none when it can't have held that.</summary>
    static BigInteger[]? Amounts(Session s, r_shop offer, Row keys, BigInteger first)
    {
        BigInteger[] amounts = [first, .. offer.item_amount.Skip(1).Select(amount => (BigInteger)amount)];
        if (offer.random_goods_amount == 0) return amounts;
        BigInteger draws = 0;
        for (int slot = 0; slot < offer.random_goods_range; slot++)
        {
            bool isDrawn = keys.Int($"item_id_{slot + 1}") == offer.item_id[slot];
            amounts[slot] = isDrawn ? s.Gained(offer.item_id[slot], keys.Big($"item_amount_{slot + 1}")) : 0;
            if (amounts[slot].Sign < 0 || amounts[slot] % offer.item_amount[slot] != 0) return null;
            draws += amounts[slot] / offer.item_amount[slot];
        }
        if (draws != offer.random_goods_amount) return null;
        for (int slot = 0; slot < offer.random_goods_range; slot++)
        {
            var (item, amount) = (offer.item_id[slot], offer.item_amount[slot]);
            double chance = s.World.r_shop_reward_rate_list[offer.shop_id].Find(r => r.item_id == item && r.item_amount == amount)!.rate / 100;
            amounts[slot] = Earnings.CutLuck(s, $"bag {offer.shop_id}", item, amounts[slot], offer.random_goods_amount * chance * amount, amount);
        }
        return amounts;
    }

    /// <summary>Gives what no purse holds: a buff, a piece of equipment, or a costume. None for other things; false when the player has it.</summary>
    static bool? Give(Session s, r_shop offer, int item)
    {
        if (ShopRule.IsBuff(item)) return Buffs.Start(s, item, s.World.s_buff_list.Single(b => b.shop_id == offer.shop_id).minutes);
        if (s.World.r_equip_list.Find(e => e.equip_id == item) is { } piece)
        {
            if (s.Find("p_equip", item) != null) return false;
            EquipActions.Give(s, piece);
            return true;
        }
        return s.World.r_costume_list.Exists(c => c.origin_id == item) ? CostumeActions.Give(s, item) : null;
    }
}
