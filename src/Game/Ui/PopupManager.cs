using Engine;

namespace Game;

/// <summary>The common popups: one at a time, above everything else.</summary>
public sealed partial class PopupManager : Manager<PopupManager>
{
    const int Top = 9999;

    Node? popupObject;

    /// <summary>
    /// A message with one button. A tap beside it runs <paramref name="voidDelegate"/> and closes it. None comes back while another
    /// common popup is open.
    /// </summary>
    /// <param name="target_parent">None is the scene's popup layer.</param>
    /// <param name="backbutton">False lets the back key close the message.</param>
    public Node? PopupCommonMsg(string _message, Action<Node?>? voidDelegate = null, Node? target_parent = null, bool backbutton = true)
    {
        if (Open("PF_CommonMsg", _message, target_parent) is not Node popup) return null;
        Bind(popup, "BG", voidDelegate);
        Bind(popup, "Panel/CloseButton", null);
        if (!backbutton) Scene.PushBack(DestroyPopUpOneBtn);
        return popup;
    }

    /// <summary>A message from outside that only its button or the back key closes.</summary>
    public Node? PopupCommonMsgPush(string _message, Node? target_parent = null)
    {
        if (Open("PF_CommonMsg", _message, target_parent) is not Node popup) return null;
        Bind(popup, "Panel/CloseButton", null);
        Scene.PushBack(DestroyPopUpOneBtn);
        return popup;
    }

    /// <summary>A question. The back key closes it without an answer.</summary>
    public void PopupCommonYesNo(string _message, string _title, Action<Node?> onClickYes, Action<Node?>? onClickNo = null)
    {
        if (Open("PF_CommonYesNo", _message, null) is not Node popup) return;
        popup.Child<Label>("Panel/LabelTitle").Text = _title;
        Bind(popup, "Panel/YesButton", onClickYes);
        Bind(popup, "Panel/NoButton", onClickNo);
        Scene.PushBack(DestroyPopUpOneBtn);
    }

    /// <summary>Names the yes button of the open question.</summary>
    public void SetYesBtnTxt(string _str)
    {
        if (popupObject?.Find<Label>("Panel/YesButton/Label") is Label label) label.Text = _str;
    }

    /// <summary>Closes the open popup.</summary>
    public void DestroyPopUpOneBtn(Node? clicked)
    {
        Scene.BackButtonList.Remove(DestroyPopUpOneBtn);
        if (clicked != null) clicked.Clicked = null;
        popupObject?.Destroy();
        popupObject = null;
    }

    void Bind(Node popup, string button, Action<Node?>? action) => popup.Child(button).Clicked = clicked =>
    {
        action?.Invoke(clicked);
        DestroyPopUpOneBtn(clicked);
    };

    Node? Open(string template, string message, Node? parent)
    {
        if (popupObject is { IsDestroyed: false }) return null;
        popupObject = Make(template, parent ?? Scene.popup_top);
        popupObject.Add<Panel>().SortingOrder = Top;
        popupObject.Depth = Top;
        popupObject.Child<Label>("Panel/Label").Text = message;
        return popupObject;
    }

    static Node Make(string template, Node parent)
    {
        var popup = new Node(template, parent) { Size = Host.Screen.Size, Blocks = true };
        _ = new Node("BG", popup) { Size = popup.Size };
        var panel = new Node("Panel", popup) { Size = new(900, 500) };
        new Node("Label", panel) { Size = new(800, 300) }.Add<Label>();
        if (template == "PF_CommonMsg") _ = new Node("CloseButton", panel) { Size = new(300, 100), Y = -180 };
        else
        {
            new Node("LabelTitle", panel) { Size = new(800, 80), Y = 200 }.Add<Label>();
            foreach (string name in (string[])["YesButton", "NoButton"])
                new Node("Label", new Node(name, panel) { Size = new(300, 100), Y = -180 }).Add<Label>();
        }
        return popup;
    }
}
