namespace Game;

/// <summary>The chat window, as the chat button knows it.</summary>
public interface IChatWindow : IScreen
{
    bool IsOpen { get; }

    /// <summary>The player may only write and read in the guild's channel.</summary>
    bool isBan { get; }

    void CloseChat(Node? clicked);
}

// The button above the open panel that shows the last chat message.
public sealed partial class UIManager
{
    const int AbovePanel = 16, BesideEdge = 20;

    /// <summary>Widths of the message beside a plain panel, and beside one with a handle. The chat window sets them.</summary>
    public int chatBtnTxtWidth_long, chatBtnTxtWidth_short;

    p_chat_data? lastChatData;
    Node chatBtn = null!, panelEdge = null!;
    Label chatBtnTxt = null!;

    public IChatWindow? chatCtr { get; private set; }

    void FindChat()
    {
        chatCtr = Find<IChatWindow>("Chatting");
        panelEdge = Child("ChatPanel/PanelEdge");
        chatBtn = Child("ChatPanel/ChatBtn");
        chatBtnTxt = chatBtn.Child<Label>("Txt");
        chatBtn.Clicked = OpenChat;
    }

    // A panel that can be raised takes the button along.
    void HoldChat(IRisingTab? panel)
    {
        if (panel != null) panel.SetChatBtnAnchorTarget(chatBtn.Get<Sprite>());
        else
        {
            Anchors place = chatBtn.Get<Anchors>();
            (place.Top, place.Bottom, place.Right) = (null, new Edge(panelEdge, Side.Top, AbovePanel), new Edge(panelEdge, Side.Right, -BesideEdge));
        }
    }

    /// <summary>Sets the width that the message may take.</summary>
    public void ChatWidthSetting(bool width) => chatBtnTxt.Node.Width = width ? chatBtnTxtWidth_long : chatBtnTxtWidth_short;

    /// <summary>Opens the chat window in place of the tabs. The tab that was open comes back when it closes.</summary>
    public void OpenChat(Node? clicked)
    {
        if (chatCtr is not { IsOpen: false }) return;
        chatCtr.Open();
        AllClose();
        ChatWidthSetting(true);
    }

    /// <summary>The chat window has closed.</summary>
    public void ChatBottomObjON()
    {
        OnOffChatBtn(true);
        Open(state);
    }

    public void OnOffChatBtn(bool t) => chatBtn.Active = t;

    /// <summary>Shows a message, if it is newer than the last one and the player wants to see its channel.</summary>
    public void SetChatBtnTxt(p_chat_data data)
    {
        if (chatCtr is { isBan: true } && data.channel_num != ChatRule.Guild) return;
        if (lastChatData?.chat_time >= data.chat_time) return;
        if (IsWanted(data)) lastChatData = data;
        Show(data);
    }

    /// <summary>Shows the last message again: what the player wants to see, or may, has changed.</summary>
    public void RefreshLastChatState()
    {
        if (lastChatData != null) Show(lastChatData);
    }

    void Show(p_chat_data data) => chatBtnTxt.Text = IsWanted(data) ? $"{data.player_name}: {data.chat_text}" : "";

    static bool IsWanted(p_chat_data data) => !ChatManager.IsBlocked(data)
        && (data.channel_num == ChatRule.Guild ? Data.optionGuildChat && data.guild_name == Data.Guild?.guild_name : Data.optionChat);
}
