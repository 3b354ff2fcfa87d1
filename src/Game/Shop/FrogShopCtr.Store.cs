/*
 * Lists the frog's goods and sells them through a confirmation popup. StoreSetting gives each row
 * OpenConfirmPopup as its callback; that keeps the chosen offer in selected_item, from which
 * BuyConfirmPopup builds the request. An accepted purchase ends in Received, which shows the
 * goods, counts them for missions and tells the listeners.
 */
namespace Game;

// What cakes buy.
public sealed partial class FrogShopCtr
{
    /// <summary>
    /// Set by OpenConfirmPopup, and read only once the popup's buy button is tapped; null before
    /// the first choice.
    /// </summary>
    r_shop selected_item = null!;

    void FindStore()
    {
        OnClick("Confirm/Popup/CloseButton", CloseConfirmPopup);
        OnClick("Confirm/BlackBG", CloseConfirmPopup);
        OnClick("Confirm/Popup/BuyButton", BuyConfirmPopup);
    }

    void StoreSetting()
    {
        SetCake();
        Child<Table>("Exchange/ScrollView/Grid").Fill(Data.r_shop_list.Where(r => r.category == ShopRule.Frog),
            (row, goods) => row.Get<FrogStoreItemCtr>().Init(goods, OpenConfirmPopup));
        Child<Scroll>("Exchange/ScrollView").Reset();
    }

    void SetCake() => Child<Label>("Exchange/Cake/Label").Text = Num.MarkNum(Data.GetMarkItemAmount(Items.Cake));

    void OpenConfirmPopup(r_shop goods)
    {
        selected_item = goods;
        Scene.PushBack(CloseConfirmPopup);
        Node popup = Child("Confirm/Popup");
        popup.Child<Sprite>("Icon").Image = $"{goods.Item_id[0]}";
        popup.Child<Sprite>("BuyButton/Icon").Image = $"{goods.Price_type}";
        popup.Child<Label>("BuyButton/Price").Text = $"{goods.Price_amount}";
        popup.Child<Label>("Text").Text = Message.GetMessage("FROGSHOP_SHOP_MESSAGE", [Message.GetMessage(goods.shop_name_tk)]);
        Child("Confirm").Active = true;
    }

    void CloseConfirmPopup(Node? clicked)
    {
        Sound.Click();
        HideConfirmPopup();
    }

    /// <summary>
    /// Kept apart from CloseConfirmPopup so that the popup can also go without a click sound when
    /// the server answers.
    /// </summary>
    void HideConfirmPopup()
    {
        Scene.BackButtonList.Remove(CloseConfirmPopup);
        Child("Confirm").Active = false;
    }

    void BuyConfirmPopup(Node? button)
    {
        Sound.Click();
        // Only the first item of an offer is sold here. The local keeps it for the answer,
        // whatever selected_item holds by then.
        reward_item reward = new(selected_item.Item_id[0], selected_item.Item_amount[0], false);
        Requests.BuyFrogShopStore(selected_item.shop_id, reward, code =>
        {
            // The popup closes on a refusal or a missing answer too; only code 1 brings the goods.
            HideConfirmPopup();
            if (code == 1) Received(reward);
        }).Frees(button!);
    }

    void Received(reward_item reward)
    {
        Scene.uiManager!.getRewardLineCtr?.GetObject(reward);
        Data.CountMission([reward]);
        Events.PostNotification(DataManager.EventOf(reward.Item_Id), this);
    }
}
