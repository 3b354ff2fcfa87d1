namespace Game;

// What the player writes.
public sealed partial class ChattingCtr
{
    // Who writes goes on writing.
    void inputValueSubmit()
    {
        if (ClickSend(null)) input.Focus();
    }

    void ClickSendChatBtn(Node? clicked) => ClickSend(clicked);

    /// <summary>Sends what stands in the field. It appears in the list when it has come back. False when it may not be said.</summary>
    bool ClickSend(Node? clicked)
    {
        if (!IsWanted) return false;
        if (clicked != null) Sound.Click();
        if (!ChatManager.Ins.IsConnected && input.Value != "")
        {
            PopupManager.Ins.PopupCommonMsg(Message.GetMessage("UI_CONNECTION_LOST"), backbutton: false);
            return false;
        }
        string text = input.Value.Replace("\n", "");
        bool isAllowed = Data.CheckNGWord(text), isSilent = isBan && btn_state != BTNSTATE.GUILD;
        input.Placeholder = Message.GetMessage(text == "" || isAllowed ? "UI_CHAT_INPUT" : "CHECK_WORD_BAN");
        input.Value = "";
        if (!isAllowed || isSilent) return false;
        p_account me = Data.p_account;
        ChatManager.Ins.SendMessage(Json.Text(new Fields
        {
            ["chatSend"] = new[]
            {
                new p_chat_data
                {
                    player_uid = me.player_uid, player_name = me.nickname, guild_name = Data.Guild?.guild_name ?? "", intro_txt = me.intro, char_icon = GetCharIcon(),
                    chat_text = text, chat_time = Data.serverTime.Reset_Time, channel_num = (int)btn_state, isSystemMessage = 1,
                },
            },
        }), ChatManager.Ins.channelList[Array.IndexOf(Tabs, btn_state)]);
        return isSendChat = true;
    }

    static int GetCharIcon() => ChatRule.Icon(Data.r_costume_list, Data.p_account.char_icon, Data.p_account.gender, Data.p_costume_list.ContainsKey);
}
