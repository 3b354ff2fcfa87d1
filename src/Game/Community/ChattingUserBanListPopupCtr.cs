/*
 * Lists the blocked players and unblocks one after a question. OpenPopup fills the table from
 * Data.p_chat_blacklist_list, and each row's action leads to Ask. When the server has agreed, the
 * list is filled again and CHAT_REFRESH lets the chat window show that player's messages.
 */
namespace Game;

/// <summary>The players whose messages are hidden, and the way to read them again.</summary>
public sealed class ChattingUserBanListPopupCtr : ScreenPopup
{
    ChatPopupSimpleCtr question = null!;

    protected override void OnCreated()
    {
        question = Child<ChatPopupSimpleCtr>("chattingUserBanCancelPopup");
        OnClick("Panel/BtnClose", Close);
    }

    public void OpenPopup()
    {
        Show();
        Refresh();
    }

    void Refresh()
    {
        List<p_chat_blacklist> blocked = Data.p_chat_blacklist_list;
        Child<Table>("Panel/ScrollView/Grid").Fill(blocked, (row, player) =>
        {
            row.Get<PF_BanListCtr>().SetAction(Ask);
            // The first row gets no line.
            row.Get<PF_BanListCtr>().SetData(player, _lined: player != blocked[0]);
        });
        Child("Panel/Empty").Active = blocked.Count == 0;
        Child<Scroll>("Panel/ScrollView").Reset();
    }

    void Ask(p_chat_blacklist blocked) => question.OpenPopup(
        Message.GetMessage("COMMON_USERBAN_CANCEL_INFO_01", [blocked.ban_user_nickname]),
        button => Requests.ChatUserBanCancel(blocked.ban_user_uid, code =>
        {
            // The question closes whatever the answer; the list is filled again only after code 1
            // and while this window is still shown.
            question.Close();
            if (code != 1 || !Node.IsShown) return;
            Refresh();
            Events.PostNotification(EVENT_TYPE.CHAT_REFRESH, this);
        }).Frees(button!));
}
