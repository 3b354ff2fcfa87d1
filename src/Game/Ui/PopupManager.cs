using System.Numerics;

namespace Game;

/// <summary>
/// The common popups: one at a time, above everything else. Another one that is asked for meanwhile doesn't come.
/// </summary>
public sealed partial class PopupManager : Manager<PopupManager>
{
    const int Top = 9999;

    Node? popupObject;
    Action<Node?>? OnClickNo;

    public bool IsOpen => popupObject is { IsDestroyed: false };

    /// <summary>
    /// A message with one button. A tap beside it runs <paramref name="voidDelegate"/> and closes it. None comes back while another
    /// common popup is open.
    /// </summary>
    /// <param name="target_parent">None is the scene's popup layer.</param>
    /// <param name="backbutton">False lets the back key close the message.</param>
    public Node? PopupCommonMsg(string _message, Action<Node?>? voidDelegate = null, Node? target_parent = null, bool backbutton = true)
    {
        if (Open(Prefabs.PF_CommonMsg, _message, target_parent) is not Node popup) return null;
        Bind("BG", voidDelegate);
        Bind("Panel/CloseButton");
        if (!backbutton) Scene.PushBack(DestroyPopUpOneBtn);
        return popup;
    }

    /// <summary>The same message on a drawing layer of its own.</summary>
    public Node? PopupCommonMsg(string _message, string layer, Action<Node?>? voidDelegate = null)
    {
        Node? popup = PopupCommonMsg(_message, voidDelegate);
        if (popup != null) popup.Layer = layer;
        return popup;
    }

    /// <summary>A message from outside that only its button or the back key closes.</summary>
    public Node? PopupCommonMsgPush(string _message, Node? target_parent = null)
    {
        if (Open(Prefabs.PF_CommonMsg, _message, target_parent) is not Node popup) return null;
        Bind("Panel/CloseButton");
        Scene.PushBack(DestroyPopUpOneBtn);
        return popup;
    }

    /// <summary>Asks whether the player really wants to leave.</summary>
    public Node? PopupCommonMsgGameQuit(string _message, Action<Node?>? voidDelegate = null, Node? target_parent = null)
    {
        if (Open(Prefabs.PF_CommonMsg_GameQuit, _message, target_parent) is not Node popup) return null;
        Bind("Panel/OkButton", voidDelegate);
        Bind("Panel/CloseButton");
        Scene.PushBack(DestroyPopUpOneBtn);
        return popup;
    }

    /// <summary>A question. The back key closes it without an answer.</summary>
    /// <param name="yes">What the yes button says instead, as a keyword.</param>
    public void PopupCommonYesNo(string _message, string _title, Action<Node?> onClickYes, Action<Node?>? onClickNo = null, string? yes = null)
    {
        if (!Ask(_message, _title)) return;
        if (yes != null) popupObject!.Child<Label>("Panel/YesButton/Label").Text = Message.GetMessage(yes);
        Bind("Panel/YesButton", onClickYes);
        Bind("Panel/NoButton", onClickNo);
        Scene.PushBack(DestroyPopUpOneBtn);
    }

    /// <summary>A question that always gets an answer: the back key means no.</summary>
    public void PopupCommonYesNoTypeDestoryIsNO(string _message, string _title, Action<Node?>? onClickYes, Action<Node?>? onClickNo = null)
    {
        if (!Ask(_message, _title)) return;
        OnClickNo = onClickNo;
        popupObject!.Child("Panel/YesButton").Clicked = clicked =>
        {
            OnClickNo = null;
            onClickYes?.Invoke(clicked);
            DestroyPopUpOneBtn2(clicked);
        };
        popupObject.Child("Panel/NoButton").Clicked = DestroyPopUpOneBtn2;
        Scene.PushBack(DestroyPopUpOneBtn2);
    }

    /// <summary>Asks before levels are paid with high elixir.</summary>
    /// <param name="name">Whose levels they are, as a keyword.</param>
    /// <param name="pay">Gets the number that the question has named: the purse may have grown meanwhile.</param>
    public void AskForHighElixir(string name, int levels, Action<int> pay) => PopupCommonYesNoTypeDestoryIsNO(
        Message.GetMessage("CONFIRM_USE_HIGH_ELIXER", [Message.GetMessage(name), Num.MarkNum(levels)]), Message.GetMessage("COMMON_ENHANCE"), _ => pay(levels));

    /// <summary>Asks before something is bought.</summary>
    /// <param name="name">What it is, as a keyword.</param>
    /// <param name="item">What it is paid with.</param>
    public void AskToBuy(string name, int item, BigInteger price, Action buy) => PopupCommonYesNo(
        Message.GetMessage("CONFIRM_BUY", [Message.GetMessage(name), Message.GetMessage(Data.r_item_list.Find(r => r.item_id == item)?.item_name_tk), Num.MarkNum(price)]),
        Message.GetMessage("UI_SHOP_CONFIRM_TITLE"), _ => buy(), yes: "SHOP_BUY");

    /// <summary>The end of a purchase for money: the goods are on their way to the mailbox.</summary>
    public void PopupBought(r_shop goods)
    {
        if (Open(Prefabs.PF_Bought, Message.GetMessage(goods.shop_name_tk), null) is not Node popup) return;
        popup.Child<Sprite>("Panel/Goods/Icon").Image = $"{goods.image_id}";
        Bind("BG");
        Bind("Panel/CloseButton");
        Scene.PushBack(DestroyPopUpOneBtn);
    }

    /// <summary>Closes the open popup. A question gets no answer then.</summary>
    public void DestroyPopUpOneBtn(Node? go)
    {
        OnClickNo = null;
        Close(go);
    }

    /// <summary>Answers the open question with no, unless it was answered, and closes it.</summary>
    public void DestroyPopUpOneBtn2(Node? go)
    {
        Action<Node?>? no = OnClickNo;
        OnClickNo = null;
        no?.Invoke(go);
        Close(go);
    }

    void Close(Node? clicked)
    {
        Sound.Click();
        Scene.BackButtonList.RemoveAll(close => close.Target == this);
        if (clicked != null) clicked.Clicked = null;
        popupObject?.Destroy();
        popupObject = null;
    }

    static PrefabManager Prefabs => PrefabManager.Ins;

    bool Ask(string message, string title)
    {
        if (Open(Prefabs.PF_CommonYesNo, message, null) is not Node popup) return false;
        popup.Child<Label>("Panel/LabelTitle").Text = title;
        return true;
    }

    void Bind(string button, Action<Node?>? action = null) => popupObject!.Child(button).Clicked = clicked =>
    {
        action?.Invoke(clicked);
        DestroyPopUpOneBtn(clicked);
    };

    Node? Open(PrefabManager.Template? template, string message, Node? parent)
    {
        if (IsOpen) return null;
        popupObject = template!.Make(parent ?? Scene.popup_top);
        popupObject.Get<Panel>().SortingOrder = Top;
        popupObject.Depth = Top;
        popupObject.Child<Label>("Panel/Label").Text = message;
        return popupObject;
    }
}
