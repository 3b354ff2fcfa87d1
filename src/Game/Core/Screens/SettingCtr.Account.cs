/*
 * Wires the account tab: saving screen, links, long texts, logout and secession. Logout and
 * secession share one confirmation popup, and SetConfirmPopup gives its button the matching
 * handler each time. Both end in ForgetAccount and Leave, but logout runs as a routine that
 * closing the popup can stop, while secession goes on only when the request answers with 1.
 * BindAccount is called once from OnCreated, ShowSignIn on each opening.
 */
using System.Collections;

namespace Game;

// The first tab: the account, and the ways out of the game.
public sealed partial class SettingCtr
{
    const string Account = "Popup/Under/Account/", Confirm = Account + "ConfirmPopup", Coupon = Account + "CouponPopup";

    Field couponField = null!;
    /// <summary>
    /// Null until a logout is first confirmed; HideConfirm stops it.
    /// </summary>
    Routine? logout;

    void BindAccount()
    {
        OnClick(Account + "ManagementBG/SavingButton", OpenSaving);
        OnClick(Account + "ManagementBG/QuitButton", _ => PopupManager.Ins.PopupCommonMsgGameQuit(Message.GetMessage("CONFIRM_GAMEQUIT"), _ => Requests.GameQuit()));
        OnClick(Account + "ManagementBG/CommunityButton", _ => Browser.Open(Data.linkUrlNew?.cafe_url ?? ""));
        OnClick(Account + "ManagementBG/CenterButton", _ => Browser.Open(Define.Ins.HelpDesk));
        OnClick(Account + "ManagementBG/TermsButton", _ => ReadLongText(TERM_STATE.TERM));
        OnClick(Account + "ManagementBG/PolicyButton", _ => ReadLongText(TERM_STATE.PRIVACY));
        OnClick(Account + "ManagementBG/LogoutButton", _ => SetConfirmPopup("MANAGEMENT_LOGOUT", "MANAGEMENT_LOGOUT2", ClickLogoutProcess01));
        OnClick(Account + "ManagementBG/SecessButton", _ => SetConfirmPopup("MANAGEMENT_SECESSION", "MANAGEMENT_SECESSION2", Secession));
        OnClick(Confirm + "/Popup/CloseButton", CloseConfirmPopup);
        OnClick(Confirm + "/BlackBG", CloseConfirmPopup);
        BindCoupon();
    }

    void ShowSignIn()
    {
        LoginDataManager login = LoginDataManager.Ins;
        string who = login.IsGuest ? "GUEST " + Message.GetMessage("COMMON_ACCOUNT") : login.email;
        Child<Label>(Account + "ManagementBG/InfoBG/Label").Text = Message.GetMessage("LINK_MAIL") + who;
    }

    void OpenSaving(Node? clicked)
    {
        // SavingCtr listens for this event and shows itself, so the settings only have to hide.
        Events.PostNotification(EVENT_TYPE.OPEN_SAVING, this);
        Node.Active = false;
    }

    void ReadLongText(TERM_STATE which)
    {
        Sound.Click();
        longText.OpenPopup(which);
    }

    void SetConfirmPopup(string title_tk, string contents_tk, Action<Node?> confirmed)
    {
        Sound.Click();
        // HideConfirm takes the same method off the list, so the back button closes the popup only
        // while it is open.
        Scene.PushBack(CloseConfirmPopup);
        Child<Label>(Confirm + "/Popup/Title").Text = Message.GetMessage(title_tk);
        Child<Label>(Confirm + "/Popup/Label").Text = Message.GetMessage(contents_tk);
        Node button = Child(Confirm + "/Popup/ConfirmButton");
        button.Clicked = confirmed;
        // ClickLogoutProcess01 turns this same button off, so it has to be turned on for the next
        // question.
        button.Touchable = true;
        Child(Confirm).Active = true;
    }

    void CloseConfirmPopup(Node? clicked)
    {
        Sound.Click();
        HideConfirm();
    }

    void HideConfirm()
    {
        logout?.Stop(); // he has thought better of it
        Scene.BackButtonList.Remove(CloseConfirmPopup);
        Child(Confirm).Active = false;
    }

    void ClickLogoutProcess01(Node? button)
    {
        Sound.Click();
        button!.Touchable = false;
        logout = Run(ClickLogoutProcess02());
    }

    IEnumerator ClickLogoutProcess02()
    {
        // The one point where closing the popup can still stop the logout; what follows runs
        // through to Leave without a pause.
        yield return Data.CoRefreshPlayerData();
        LoginDataManager login = LoginDataManager.Ins;
        if (!login.IsGuest) login.SignOut();
        Requests.GuildMissionCheckForMonsterKill();
        ForgetAccount();
        // Written after ForgetAccount, which would erase them. A loginServer of 0 matches no open
        // server in LoginStartCheck, so the server list appears, and PrivacyTerm 1 spares the
        // player the consent popup.
        Preferences stored = Host.Preferences;
        stored.Set("loginType", "");
        stored.Set("account_id", "");
        stored.Set("loginServer", 0);
        stored.Set(Fps, UsualFps);
        stored.Set("PrivacyTerm", 1);
        Leave();
    }

    void Secession(Node? button) => Requests.AccountSecession(code =>
    {
        // Any other answer leaves the stored data and the popup as they are.
        if (code != 1) return;
        ForgetAccount();
        HideConfirm();
        Node.Active = false;
        Leave();
    }).Frees(button!);

    // The next player on this device begins with the usual choices, in the language of this one. Nobody earns anything until then.
    static void ForgetAccount()
    {
        Data.StopClock();
        Host.Preferences.DeleteAll(except: [Message.Language, .. DataUpdateManager.KeptKeys]);
        Data.ReadChoices();
    }

    void Leave()
    {
        Events.PostNotification(EVENT_TYPE.BACK_TO_START, this);
        Requests.MoveStart();
    }
}
