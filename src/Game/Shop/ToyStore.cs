using System.Text.Json;

namespace Game;

/// <summary>
/// Stands in for a store that takes money: it asks as one would, and says that nothing is charged. What it has sold is on the disk before
/// the game hears of it.
/// </summary>
/// <param name="file">Where its open purchases are kept; none keeps them in memory.</param>
public sealed class ToyStore(string? file) : IStore
{
    /// <summary>An open purchase. A postponed one is paid at the next start.</summary>
    sealed record Sale(string Account, string Product, string Order, bool IsPaid);

    List<Sale>? sales;
    IReadOnlyList<string> products = [];
    IStoreListener listener = null!;

    /// <summary>The open question, and what it is about; none once it has its answer.</summary>
    (Node Popup, string Product)? till;

    /// <summary>How a purchase ends to which the player says yes; none for a good end. For trying out.</summary>
    public StoreFailure? Ending { get; set; }

    static string Account => Data.p_account.account_id;

    public void Initialize(IReadOnlyList<string> products, IStoreListener listener)
    {
        (this.products, this.listener) = (products, listener);
        sales ??= (file == null ? null : SafeFile.Read(file, static bytes => JsonSerializer.Deserialize<List<Sale>>(bytes)!, Host.Current.Log)) ?? [];
        if (sales.Exists(sale => !sale.IsPaid)) Keep([.. sales.Select(sale => sale with { IsPaid = true })]);
        foreach (Sale sale in sales.FindAll(sale => sale.Account == Account && sale.IsPaid)) listener.ProcessPurchase(new(sale.Product, sale.Order));
    }

    public bool Sells(string product) => products.Contains(product);

    public void Buy(string product)
    {
        if (sales!.Find(sale => sale.Account == Account && sale.Product == product) is not { } open) Ask(product);
        else if (open.IsPaid) listener.OnPurchaseFailed(product, StoreFailure.DuplicateTransaction, new(product, open.Order));
        else Fail(product, StoreFailure.Postponed);
    }

    // One that can't be struck out on the disk comes again at the next start, and the server knows it.
    public void Confirm(StorePurchase purchase)
    {
        sales!.RemoveAll(sale => sale.Order == purchase.Order);
        Keep(sales);
    }

    void Ask(string product)
    {
        r_shop goods = Data.r_shop_list.Find(s => product.EndsWith($"{s.shop_id}", StringComparison.Ordinal))!;
        Node popup = Host.Current.Service<Layouts>().Make("PF_ToyStore", Scene.popup_top);
        till = (popup, product);
        popup.Child<Sprite>("Popup/Goods/Icon").Image = $"{goods.image_id}";
        popup.Child<Label>("Popup/Question").Text = Message.GetMessage("UI_STORE_QUESTION", [Message.GetMessage(goods.shop_name_tk)]);
        popup.Child<Label>("Popup/Price/Label").Text = PF_Shop_Item_List_Ctr.Money(goods);
        popup.Child("Popup/YesButton").Clicked = _ => Answer(yes: true);
        popup.Child("Popup/NoButton").Clicked = No;
        Scene.PushBack(No);
    }

    void No(Node? clicked) => Answer(yes: false);

    void Answer(bool yes)
    {
        if (till is not var (popup, product)) return;
        till = null;
        Sound.Click();
        Scene.BackButtonList.Remove(No);
        if (yes) Sell(product);
        else Fail(product, StoreFailure.Cancelled);
        Requests.AfterWaiting(popup.Destroy);
    }

    void Sell(string product)
    {
        var sale = new Sale(Account, product, Guid.NewGuid().ToString("N"), IsPaid: Ending != StoreFailure.Postponed);
        if (Ending == StoreFailure.Refused || !Keep([.. sales!, sale])) Fail(product, StoreFailure.Refused);
        else if (sale.IsPaid) listener.ProcessPurchase(new(product, sale.Order));
        else Fail(product, StoreFailure.Postponed);
    }

    void Fail(string product, StoreFailure reason)
    {
        if (reason != StoreFailure.Cancelled)
            PopupManager.Ins.PopupCommonMsg(Message.GetMessage(reason == StoreFailure.Postponed ? "UI_STORE_POSTPONED" : "UI_STORE_FAILED"));
        listener.OnPurchaseFailed(product, reason);
    }

    // A purchase that can't be written down isn't made.
    bool Keep(List<Sale> changed)
    {
        try
        {
            if (file != null) SafeFile.Write(file, JsonSerializer.SerializeToUtf8Bytes(changed));
            sales = changed;
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Host.Current.Log.Info($"the store can't save: {e.Message}");
            return false;
        }
    }
}
