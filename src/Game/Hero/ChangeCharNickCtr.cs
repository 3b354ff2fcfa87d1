using SkiaSharp;

namespace Game;

/// <summary>
/// The hero's gender and the player's name: a popup for each, and one that asks whether it shall be so. A new player chooses both before
/// his first fight; later each change costs dia.
/// </summary>
public sealed partial class ChangeCharNickCtr : Component, IRenewed
{
    const int InUse = -3, TooFewDia = -2;

    static readonly SKColor colorBtnSelectOn = new(92, 50, 15), colorBtnSelectOff = new(65, 65, 65), colorCostOff = new(216, 65, 58);
    static readonly SKColor colorBlackBGFirst = new(0, 0, 0), colorBlackBGChange = new(0, 0, 0, 150);

    Node charPopup = null!, charConfirmPopup = null!, nickPopup = null!, nickConfirmPopup = null!;

    static bool HasDia => Data.GetMarkItemAmount(Items.Dia) >= NameRule.ChangePrice;

    protected override void OnCreated()
    {
        (charPopup, charConfirmPopup) = (Child("CharPopup"), Child("CharConfirmPopup"));
        (nickPopup, nickConfirmPopup) = (Child("NickPopup"), Child("NickConfirmPopup"));
        BindChar();
        BindNick();
    }

    public void Renew()
    {
        if (charPopup.Active) EnableChar();
        if (nickPopup.Active) EnableNick();
    }

    /// <summary>Shows a popup as new players see it, or as one that changes what there is and can be left at any time.</summary>
    static void Show(Node popup, bool first, Action<Node?> close)
    {
        popup.Child<Plain>("BlackBG").Colour = first ? colorBlackBGFirst : colorBlackBGChange;
        popup.Child("BlackBG/Night").Active = popup.Child("Popup/First").Active = first;
        popup.Child("Popup/Change").Active = !first;
        popup.Active = true;
        if (!first) Scene.PushBack(close);
    }

    static bool IsFirst(Node popup) => popup.Child("Popup/First").Active;

    static void Hide(Node popup, Action<Node?> close)
    {
        Scene.BackButtonList.Remove(close);
        popup.Active = false;
    }

    static void Enable(Node button, bool on)
    {
        button.Touchable = on;
        button.Get<Sprite>().Image = on ? "ok_btn2" : "ok_btn3";
        button.Child<Label>("Label").Colour = on ? colorBtnSelectOn : colorBtnSelectOff;
    }

    static void EnableChange(Node button, bool on)
    {
        Enable(button, on && HasDia);
        Label cost = button.Child<Label>("Cost");
        cost.SetText($"x{NameRule.ChangePrice}");
        cost.Colour = !HasDia ? colorCostOff : on ? colorBtnSelectOn : colorBtnSelectOff;
    }

    /// <summary>Shows the account anew wherever it stands.</summary>
    static void RefreshAccount(bool paid)
    {
        if (paid) Data.MinusDia(NameRule.ChangePrice, effect: false);
        UIManager ui = Scene.uiManager!;
        ui.Find<IPanel>("TopUI/TopInfo")?.Init();
        if (paid) ui.Find<IScreen>("Profile")?.Open();
    }

    /// <summary>The other gender wears the same costumes in another cut.</summary>
    void Dress()
    {
        Events.PostNotification(EVENT_TYPE.COSTUME_WEAR, this);
        Events.PostNotification(EVENT_TYPE.COSTUME_CAL_COMPLETE, this);
    }

    static void Refuse(int code, bool paid) => PopupManager.Ins.PopupCommonMsg(Message.GetMessage(code switch
    {
        InUse => "NICKNAME_BEFORE_USE",
        TooFewDia when paid => "BUY_LAKE_MONEY",
        _ => "COMMON_REQUEST_FAILED",
    }));
}
