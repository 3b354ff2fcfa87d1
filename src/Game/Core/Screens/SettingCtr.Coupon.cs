/*
 * Opens the coupon popup with an empty field, sends the number typed into it and turns the
 * answer's code into a message. OnCoupon hides the popup whatever the code is. It and the close
 * buttons go through HideCoupon, which also takes away the back button's entry.
 */
namespace Game;

// A coupon's number is exchanged for a gift in the mailbox.
public sealed partial class SettingCtr
{
    void BindCoupon()
    {
        couponField = Child<Field>(Coupon + "/Popup/Input");
        OnClick(Account + "ManagementBG/CouponButton", ClickUseCoupon);
        OnClick(Coupon + "/Popup/ConfirmButton", UseCoupon);
        OnClick(Coupon + "/Popup/CloseButton", CloseUseCoupon);
        OnClick(Coupon + "/BlackBG", CloseUseCoupon);
    }

    void ClickUseCoupon(Node? clicked)
    {
        Scene.PushBack(CloseUseCoupon);
        Sound.Click();
        couponField.Value = "";
        couponField.Placeholder = Message.GetMessage("COUPON_ENTER_CODE2");
        Child(Coupon).Active = true;
    }

    void UseCoupon(Node? button)
    {
        Sound.Click();
        // An empty field sends nothing and leaves the popup open.
        if (couponField.Value != "") Requests.UseCoupon(couponField.Value, OnCoupon).Frees(button!);
    }

    void OnCoupon(int code)
    {
        if (code == 1) Scene.uiManager?.CheckMail();
        HideCoupon();
        // Codes from -5 to -1 have texts of their own: -3 becomes COUPON_ALERT_03. Others, such as
        // 2 or -6, close the popup without a word.
        string? message = code switch
        {
            1 => "COMMON_SEND_REWARD",
            0 => "COMMON_REQUEST_FAILED",
            >= -5 and < 0 => $"COUPON_ALERT_{-code:00}",
            _ => null,
        };
        if (message != null) PopupManager.Ins.PopupCommonMsg(Message.GetMessage(message));
    }

    void CloseUseCoupon(Node? clicked)
    {
        Sound.Click();
        HideCoupon();
    }

    void HideCoupon()
    {
        Scene.BackButtonList.Remove(CloseUseCoupon);
        Child(Coupon).Active = false;
    }
}
