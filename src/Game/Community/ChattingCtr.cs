namespace Game;

/// <summary>The chat window: three channels for all and the guild's own, the newest message on top.</summary>
public sealed partial class ChattingCtr : Component, IPanel, IChatWindow
{
    /// <summary>The channels, under the numbers that their messages have.</summary>
    public enum BTNSTATE { NONE, FIRST, SECOND, THIRD, GUILD = ChatRule.Guild }

    /// <summary>Room for the last message on the frame's chat button: from edge to edge, and beside a panel's handle.</summary>
    const int LongText = 946, ShortText = 308;

    static readonly BTNSTATE[] Tabs = [BTNSTATE.FIRST, BTNSTATE.SECOND, BTNSTATE.THIRD, BTNSTATE.GUILD];
    static readonly string[] TabNames = ["Channel1", "Channel2", "Channel3", "ChannelGuild"];

    Field input = null!;
    BTNSTATE btn_state;

    /// <summary>A message was just sent: its place is at the top.</summary>
    bool isSendChat;

    /// <summary>Something has come since the list was filled.</summary>
    bool isDue;

    public bool IsOpen => Node.Active;

    public bool isBan => Data.p_info.ban_end_time > Data.serverTime.Reset_Time;

    /// <summary>Whether the player wants to read this channel.</summary>
    bool IsWanted => btn_state == BTNSTATE.GUILD ? Data.optionGuildChat : Data.optionChat;

    public void Init()
    {
        (Scene.uiManager!.chatBtnTxtWidth_long, Scene.uiManager.chatBtnTxtWidth_short) = (LongText, ShortText);
        Events.AddListener((_, _, _) =>
        {
            if (Node.IsShown) Refresh(0);
            Scene.uiManager!.RefreshLastChatState();
        }, EVENT_TYPE.CHAT_REFRESH);
    }

    protected override void OnCreated()
    {
        ChatManager.Ins.chatCtr = this;
        table = Child<Table>("ScrollView/Table");
        input = Child<Field>("Input");
        input.Limit = ChatRule.Longest;
        input.Entered += inputValueSubmit;
        foreach (string tab in TabNames) OnClick("Button/" + tab, TabClick);
        OnClick("CloseButton", CloseChat);
        OnClick("InfoButton", ClickChatInfoBtn);
        OnClick("InfoPopup/Popup/CloseButton", CloseChatInfo);
        OnClick("BanListButton", ClickBanBtn);
        OnClick("SendButton", ClickSendChatBtn);
        ShowList(BTNSTATE.FIRST, is_forced: false);
    }

    public void Open()
    {
        Scene.uiManager!.OnOffChatBtn(false);
        Node.Active = true;
        Scene.PushBack(CloseChat);
        ShowList(btn_state, is_forced: true);
        Child<Scroll>("ScrollView").Reset();
    }

    public void CloseChat(Node? clicked)
    {
        Scene.BackButtonList.Remove(CloseChat);
        Scene.BackButtonList.Remove(CloseChatInfo);
        if (clicked != null) Sound.Click();
        Child("InfoPopup").Active = Node.Active = false;
        Scene.uiManager!.ChatBottomObjON();
    }

    void TabClick(Node? tab)
    {
        Sound.Click();
        ShowList(Tabs[Array.IndexOf(TabNames, tab!.Name)], is_forced: false);
        Child<Scroll>("ScrollView").Reset();
    }

    /// <summary>Something has changed in a channel; 0 stands for all. However much it is, the list is filled once.</summary>
    public void Refresh(int _n) => isDue |= _n <= 0 || _n == (int)btn_state;

    protected override void OnStep()
    {
        if (!isDue) return;
        ShowList(btn_state, is_forced: true);
        if (isSendChat) Child<Scroll>("ScrollView").Reset();
        isSendChat = false;
    }

    void ClickChatInfoBtn(Node? clicked)
    {
        Sound.Click();
        Scene.PushBack(CloseChatInfo);
        Child<Label>("InfoPopup/Popup/Label").Text = $"{Data.p_info.report_chat_count}{Message.GetMessage("COMMON_TIMES")}";
        Child("InfoPopup").Active = true;
    }

    void CloseChatInfo(Node? clicked)
    {
        Scene.BackButtonList.Remove(CloseChatInfo);
        Sound.Click();
        Child("InfoPopup").Active = false;
    }

    void ClickBanBtn(Node? clicked)
    {
        Sound.Click();
        Child<ChattingUserBanListPopupCtr>("UserBanList").OpenPopup();
    }
}
