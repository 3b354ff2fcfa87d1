namespace Game;

/// <summary>Asks before an offer is bought: what it gives and costs, how often it can be had, and what the next one costs.</summary>
public sealed class PF_Shop_Item_Buy_Check_Popup_Ctr : ScreenPopup, IRenewed
{
    Offer offer = null!;

    protected override void OnCreated()
    {
        OnClick("Popup/BuyButton", ClickBuyBtn);
        OnClick("Popup/CloseBtn", Close);
    }

    /// <summary>Asks about an offer.</summary>
    public void Open(r_shop shop_data)
    {
        Fill(shop_data);
        Show();
    }

    /// <summary>Every morning prices start anew, and so does what is left.</summary>
    public void Renew() => Fill(offer.Shop);

    void Fill(r_shop shop_data)
    {
        offer = new Offer(shop_data);
        string name = Message.GetMessage(shop_data.shop_name_tk);
        if (shop_data.price_type == ShopRule.Money)
        {
            Child<Label>("About/Name").Text = name;
            Child<Label>("About/Text").Text = About();
            ShowGoods(PF_Shop_Item_List_Ctr.Money(shop_data));
        }
        else
        {
            Child<Label>("About/Text").Text = $"{name}\n{Message.GetMessage("SHOP_BUY_POPUP_TXT")}";
            Child<Label>("About/Explain").Text = About();
            ShowGoods(offer.IsForItems ? Num.MarkNum(offer.elixir_Price) : "");
        }
    }

    /// <param name="price">Empty for what is free.</param>
    void ShowGoods(string price)
    {
        var cells = Child<Table>("Popup/Rewards");
        PF_Shop_Item_List_Ctr.SetRewards(offer, i => cells.Node.Children[i].Get<Shop_Item_Ctr>());
        cells.LayOut();
        bool isFree = price == "";
        Node button = Child("Popup/BuyButton");
        button.Child("Free").Active = isFree;
        button.Child("Label").Active = button.Child("Icon").Active = button.Child("Price").Active = offer.IsForItems;
        button.Child("Money").Active = !offer.IsForItems && !isFree;
        button.Child<Sprite>("Icon").Image = $"{offer.Shop.price_type}";
        button.Child<Label>("Price").Text = price;
        button.Child<Label>("Money").Text = $"{Message.GetMessage("SHOP_BUY")}  {price}";
    }

    // What it is, and below that how often it can still be had and how the price goes on.
    string About()
    {
        string[] terms =
        [
            offer.Left < 0 ? "" : Message.GetMessage(offer.Shop.reset_type switch
            {
                1 => "UI_SHOP_LEFT_DAY",
                2 => "UI_SHOP_LEFT_WEEK",
                3 => "UI_SHOP_LEFT_MONTH",
                _ => "UI_SHOP_LEFT",
            }, [$"{offer.Left}"]),
            offer.NextPrice is { } next ? Message.GetMessage("UI_SHOP_NEXT_PRICE", [Num.MarkNum(next)]) : "",
        ];
        return $"{Message.GetMessage(offer.Shop.shop_text1_tk)}\n{string.Join(" · ", terms.Where(term => term != ""))}".TrimEnd();
    }

    void ClickBuyBtn(Node? button)
    {
        Sound.Click();
        if (offer.Shop.price_type == ShopRule.Money)
        {
            Hide(); // the store's till takes its place
            IAPManager.Ins.Purchase(offer.Shop.shop_id, isSold => { if (!isSold) Show(); });
            return;
        }
        // Prices and balances may have changed since it was opened.
        offer = new Offer(offer.Shop);
        if (!offer.IsBuyable) return;
        Requests.BuyShopItem(offer, offer.Take(), Hide).Frees(button!);
    }

    void Hide() => Node.Active = false;
}
