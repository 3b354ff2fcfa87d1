/*
 * Shows one offer of the frog's store and passes a tap on to whoever opened the list. Init must
 * run before Renew or Buy, since both read the offer through IsAble. Nothing is paid here: Buy
 * only calls the given callback, and only while the purse covers the price.
 */
using System.Globalization;
using SkiaSharp;

namespace Game;

/// <summary>One of the frog's goods.</summary>
public sealed class FrogStoreItemCtr : Component, IRenewed
{
    static readonly SKColor Able = new(93, 43, 1), Unable = new(56, 56, 56), Missing = new(226, 64, 75), Outline = new(246, 246, 246);

    r_shop r_shop = null!;
    Action<r_shop> buy = null!;

    protected override void OnCreated() => OnClick("BuyButton", Buy);

    /// <param name="ask">Asks whether it shall be bought.</param>
    public void Init(r_shop goods, Action<r_shop> ask)
    {
        (r_shop, buy) = (goods, ask);
        Child<Sprite>("Icon").Image = $"{goods.Item_id[0]}";
        Child<Label>("Name").Text = Message.GetMessage(goods.shop_name_tk);
        Child<Label>("Text").Text = Message.GetMessage(goods.shop_text1_tk);
        Child<Sprite>("BuyButton/PriceBG/Icon").Image = $"{goods.Price_type}";
        Child<Label>("BuyButton/PriceBG/Price").Text = goods.Price_amount.ToString("N0", CultureInfo.InvariantCulture);
        Renew();
    }

    /// <summary>
    /// Worked out anew on each read, so a tap is judged by the present purse and not by the colours
    /// last painted.
    /// </summary>
    bool IsAble => Data.GetMarkItemAmount(r_shop.Price_type) >= r_shop.Price_amount;

    public void Renew()
    {
        Child<Sprite>("BuyButton").Image = IsAble ? "btn_up_on" : "btn_up_off";
        Child<Sprite>("BuyButton/PriceBG").Image = IsAble ? "panel_btn_strength_on" : "panel_btn_strength_off";
        // Out of reach, the price turns red while the button's label only turns grey.
        Child<Label>("BuyButton/PriceBG/Price").Ink(IsAble ? Able : Missing, Outline);
        Child<Label>("BuyButton/Label").Ink(IsAble ? Able : Unable, Outline);
    }

    void Buy(Node? button)
    {
        if (!IsAble) return;
        Sound.Click();
        buy(r_shop);
    }
}
