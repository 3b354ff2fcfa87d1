/*
 * Shows the sender of a chat message and offers to report him, block him or open his profile.
 * OpenPopup keeps the message in userData, from which the buttons take the player's id and name.
 * Reporting and blocking first ask through a popup of their own, whose confirm button sends the
 * request; Done then closes both the question and this window.
 */
namespace Game;

/// <summary>Who has written a message: his profile, and what one can do about him.</summary>
public sealed class ChattingUserInfoPopupCtr : ScreenPopup, IRenewed
{
    p_chat_data userData = null!;
    ChatPopupSimpleCtr report = null!, block = null!;

    /// <summary>
    /// Needs both a report left to spend and the level from ChatRule.
    /// </summary>
    static bool MayReport => Data.p_info.my_report_count > 0 && Data.p_account.Player_Level >= ChatRule.ReportLevel;

    protected override void OnCreated()
    {
        report = Child<ChatPopupSimpleCtr>("chattingReportPopup");
        block = Child<ChatPopupSimpleCtr>("chattingUserBanPopup");
        OnClick("Panel/reportBtn", ClickReportBtn);
        OnClick("Panel/banBtn", ClickBanBtn);
        OnClick("Panel/BtnProfile", ClickProfileBtn);
        OnClick("Panel/BtnClose", Close);
    }

    /// <summary>Opens for a message, unless it is the player's own.</summary>
    public void OpenPopup(p_chat_data _data)
    {
        // Returns before userData changes, so the window never holds the player's own message.
        if (_data.player_uid == Data.p_account.player_uid) return;
        userData = _data;
        Show();
        Child<Label>("Panel/nickName").Text = PF_ChatCtr.TitleOf(_data);
        Child<Label>("Panel/introTxt").Text = ProfileCtr.IntroOf(_data.intro_txt);
        ProfileIcon.ShowCostume(Child<Sprite>("Panel/Portrait/charIcon"), Child<Sprite>("Panel/Portrait"), _data.char_icon);
        Renew();
    }

    /// <summary>
    /// Changes only the picture. The button can still be clicked, which is why ClickReportBtn asks
    /// MayReport again.
    /// </summary>
    public void Renew() => Child<Sprite>("Panel/reportBtn").Image = MayReport ? "ok_btn2" : "ok_btn3";

    void ClickReportBtn(Node? clicked)
    {
        if (!MayReport) return;
        Sound.Click();
        report.OpenPopup(Message.GetMessage("COMMON_REPORT_NICKNAME", [userData.player_name]), Message.GetMessage("COMMON_REPORT_COUNT", [$"{Data.p_info.my_report_count}"]),
            button => Requests.ChatUserReport(userData.player_uid, _ => Done(report)).Frees(button!));
    }

    void ClickBanBtn(Node? clicked)
    {
        Sound.Click();
        block.OpenPopup(Message.GetMessage("COMMON_USERBAN_NICKNAME", [userData.player_name]), button => Requests.ChatUserBan(userData.player_uid, _ =>
        {
            Done(block);
            // ChattingCtr listens for this and fills its list again, which leaves out senders on
            // the blacklist.
            Events.PostNotification(EVENT_TYPE.CHAT_REFRESH, this);
        }).Frees(button!));
    }

    void ClickProfileBtn(Node? clicked)
    {
        Sound.Click();
        Requests.GetTestInfo(userData.player_uid, (code, account, info, options) =>
        {
            if (code == 1) Scene.uiManager?.OtherUserPopupOpen(account!, info!, options);
            // Closes this window whatever the code; the profile opens only after code 1.
            Node.Active = false;
        }).Frees(clicked!);
    }

    void Done(ChatPopupSimpleCtr question)
    {
        question.Close();
        Node.Active = false;
    }
}
