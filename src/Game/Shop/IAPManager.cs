using System.Globalization;

namespace Game;

/// <summary>
/// Purchases for money. The store keeps a purchase open until the server has said that it is delivered, and hands it over again at every
/// start; the server delivers an order once. So all of it may break off anywhere.
/// </summary>
public sealed class IAPManager : Manager<IAPManager>, IStoreListener
{
    const string Prefix = "g_";

    /// <summary>What the screen does that asked for a product, once the purchase has ended.</summary>
    (string Product, Action<bool> Run)? SuccessAction;

    public IStore Service { get; set; } = new ToyStore(null);

    /// <summary>Opens the store. What was paid earlier and never arrived is delivered now.</summary>
    public void InitIAP()
    {
        SuccessAction = null;
        Service.Initialize(Data.tmp_shop_id_list, this);
    }

    /// <param name="productId">The offer's shop_id.</param>
    /// <param name="ended">Gets true when the store has sold it and the server has been asked, false when nothing was sold.</param>
    public void Purchase(int productId, Action<bool> ended)
    {
        string product = $"{Prefix}{productId}";
        if (!Service.Sells(product))
        {
            PopupManager.Ins.PopupCommonMsg(Message.GetMessage("IAP_FAILED_TXT"));
            ended(false);
            return;
        }
        SuccessAction = (product, ended);
        AttributionManager.Ins.SendEvent(ATTRIBUTION_EVENT.CLICK_SHOP_ITEM, productId);
        Service.Buy(product);
    }

    public void ProcessPurchase(StorePurchase purchase)
    {
        int shop = int.Parse(purchase.Product.AsSpan(Prefix.Length), CultureInfo.InvariantCulture);
        Requests.BuyShopItemOrder(shop, purchase.Order, code =>
        {
            if (code == 1) Service.Confirm(purchase);
            if (End(purchase.Product, isSold: true) && code != 1) PopupManager.Ins.PopupCommonMsg(Message.GetMessage("UI_STORE_LATE"));
        });
    }

    public void OnPurchaseFailed(string product, StoreFailure reason, StorePurchase? open = null)
    {
        if (open != null) ProcessPurchase(open);
        else End(product, isSold: false);
    }

    /// <summary>Tells the screen that has asked for this product; false when none has.</summary>
    bool End(string product, bool isSold)
    {
        if (SuccessAction is not { } asked || asked.Product != product) return false;
        SuccessAction = null;
        asked.Run(isSold);
        return true;
    }
}
