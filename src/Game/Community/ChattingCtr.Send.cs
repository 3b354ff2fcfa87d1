/*
 * Checks what the player has typed and sends it through ChatManager to the open channel. Enter and
 * the send button both lead to ClickSendChatBtn, and only the button, which passes its node,
 * clicks. Nothing is added to the list here; isSendChat makes OnStep scroll to the top at the next
 * fill.
 */
namespace Game;

// What the player writes.
public sealed partial class ChattingCtr
{
    void inputValueSubmit() => ClickSendChatBtn(null);

    /// <summary>Sends what stands in the field. It appears in the list when it has come back.</summary>
    void ClickSendChatBtn(Node? clicked)
    {
        if (!IsWanted) return;
        if (clicked != null) Sound.Click();
        // Returns before the field is emptied, so the player keeps his text while the connection
        // is away.
        if (!ChatManager.Ins.IsConnected && input.Value != "")
        {
            PopupManager.Ins.PopupCommonMsg(Message.GetMessage("UI_CONNECTION_LOST"), backbutton: false);
            return;
        }
        string text = input.Value.Replace("\n", "");
        bool isAllowed = text == "" || Data.CheckNGWord(text), isSilent = isBan && btn_state != BTNSTATE.GUILD;
        // The field is emptied for a refused text too, so the placeholder can tell the reason.
        input.Placeholder = Message.GetMessage(isAllowed ? "UI_CHAT_INPUT" : "CHECK_WORD_BAN");
        input.Value = "";
        if (!isAllowed || isSilent) return;
        input.Focus(); // who writes goes on writing, also after a double click
        if (text == "") return;
        p_account me = Data.p_account;
        // The message goes as an array of one, because ShowChannel reads the rows of "chatSend"
        // and takes the last. Tabs and channelList have the same order, so the tab's index finds
        // the channel's name.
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
        isSendChat = true;
    }

    static int GetCharIcon() => ChatRule.Icon(Data.r_costume_list, Data.p_account.char_icon, Data.p_account.gender, Data.p_costume_list.ContainsKey);
}
