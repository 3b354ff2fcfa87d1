using System.Numerics;

namespace Game;

// Purchases.
public sealed partial class DataUpdateManager
{
    /// <summary>Buys an offer that costs no money, and shows what came.</summary>
    /// <param name="goods">What it gives, slot by slot.</param>
    /// <param name="ended">Happens before that, and also when nothing was bought.</param>
    internal ServerRequest BuyShopItem(Offer offer, List<reward_item> goods, Action? ended = null) => Request("api/Shop/BuyShopItemEX", failed: 0,
        code =>
        {
            ended?.Invoke();
            BuyShopEndFunc(code, offer.Shop, goods);
        },
        keys: Keys(offer, goods),
        accepted: reply =>
        {
            BoughtSetting(reply);
            ItemSetting(reply);
        },
        covers: true);

    // Every balance as it will be.
    static Fields Keys(Offer offer, List<reward_item> goods)
    {
        BigInteger left = offer.IsForItems ? Data.GetMarkItemAmount(offer.Shop.price_type) - offer.elixir_Price : 0;
        BigInteger[] totals = [.. goods.Select(one => one.item_id == 0 ? 0 : Data.GetMarkItemAmount(one.item_id) + one.item_count)];
        var keys = new Fields { player_uid, offer.Shop.shop_id, { offer.Shop.price_type, "goods_id" }, { left, "goods_amount" } };
        for (int i = 0; i < totals.Length; i++)
        {
            keys.Add(goods[i].item_id, $"item_id_{i + 1}");
            keys.Add(totals[i], $"item_amount_{i + 1}");
        }
        keys.Add(Num.MarkNum(left), "log_goods_amount");
        for (int i = 0; i < totals.Length; i++) keys.Add(Num.MarkNum(totals[i]), $"log_item_amount_{i + 1}");
        return keys;
    }

    void BuyShopEndFunc(int rt, r_shop shop, List<reward_item> goods)
    {
        if (rt != 1) return;
        List<reward_item> shown = [.. goods.Where(one => one.item_id > 0 && !ShopRule.IsBuff(one.item_id))];
        if (shown.Count > 0) Scene.uiManager?.itemGetPopUpCtr?.Open(false, shown, ItemGetPopUpCtr.TITLE_TYPE.ITEM_GET);
        Events.PostNotifications(this, EVENT_TYPE.GET_DIA, EVENT_TYPE.GET_ELIXIR, EVENT_TYPE.GET_GOLD);
        AfterPurchase(shop);
        Data.CountMission(shown);
    }

    /// <summary>Has the server deliver what the store has sold. It does so once, however often it is asked.</summary>
    /// <param name="order">The store's name for the purchase.</param>
    /// <param name="endAction">Gets 1 when it is delivered; 0 when the server couldn't say; else it won't deliver it now.</param>
    public ServerRequest BuyShopItemOrder(int shop_id, string order, Action<int> endAction) => Request("api/Shop/BuyOrderShopItemEX", failed: 0,
        code =>
        {
            if (code == 1)
            {
                r_shop? goods = Data.r_shop_list.Find(s => s.shop_id == shop_id);
                if (goods != null) PopupManager.Ins.PopupBought(goods);
                AfterPurchase(goods);
                AttributionManager.Ins.SendEvent(ATTRIBUTION_EVENT.BUY_SHOP_ITEM, shop_id);
            }
            endAction(code);
        },
        keys: new() { player_uid, shop_id, order },
        accepted: BoughtSetting,
        covers: true);

    void BoughtSetting(Row reply)
    {
        Data.p_shop_list.Put(reply.Table(row => new p_shop(row)), s => s.shop_id);
        Data.p_buff = reply.Last(row => new p_buff(row)) ?? Data.p_buff;
        CostumeSetting(reply);
        Data.p_equip_list = reply.Table(row => new p_equip(row));
        Data.p_equip_remodeling_list.Put(reply.Table(row => new p_equip_remodeling(row)), r => r.equip_remodeling_id);
        Data.p_equip_memorystone = reply.Last(row => new p_equip_memorystone(row)) ?? Data.p_equip_memorystone;
        Data.SetServerTime(reply);
    }

    // Whoever shows what the offer sells hears of it.
    void AfterPurchase(r_shop? shop)
    {
        Events.PostNotification(EVENT_TYPE.GET_GIFT, this);
        Scene.uiManager?.CheckMail();
        foreach (int id in shop?.item_id ?? [])
            if (Data.r_equip_list.Find(e => e.equip_id == id) is { } piece) Events.PostNotification(EVENT_TYPE.EQUIP_BUY, this, piece);
        if (shop?.item_id.Any(id => Data.r_costume_list.Exists(c => c.origin_id == id)) == true)
        {
            Events.PostNotification(EVENT_TYPE.COSTUME_CAL_COMPLETE, this);
            Events.PostNotification(EVENT_TYPE.COSTUME_REFRESH, this);
        }
        Events.PostNotification(EVENT_TYPE.SHOP_BUY_END, this);
    }
}
