/*
 * Leads from the server list to the login request. ServerSelect fills the list, and
 * LoginStartCheck either goes straight on with the stored account or shows the list; from there
 * ClickServer and ClickLoginBtn lead into LoginProcess. These ways meet in Enter, which stores the
 * account, begins to load the main scene and sends the login. OnLogin lets the scene appear, or
 * reports the failure. isLogin guards the sign-in and isEntering the login, so that neither is
 * started twice at once.
 */
using System.Globalization;

namespace Game;

// Which server, which account, and the login.
public sealed partial class StartSceneManager
{
    const int RowHeight = 150, Margins = 100, Maintenance = -2;

    Node goServerSelect = null!, goLogin = null!, btnGoogle = null!;
    Table tableServer = null!;
    string account_id = "", loginType = "";
    int loginServer;
    bool isLogin, isEntering;
    SceneLoad? asyncOperation;

    void FindSignIn()
    {
        goServerSelect = Child("AnchorCenter/ServerSelect");
        tableServer = goServerSelect.Child<Table>("Table");
        goLogin = Child("AnchorCenter/LoginAndroid");
        btnGoogle = goLogin.Child("btnGoogle");
        btnGoogle.Clicked = ClickLoginBtn;
    }

    void ServerSelect()
    {
        List<int> active = Data.server_state?.server_active ?? [];
        int rows = 0;
        for (int i = 0; i < active.Count; i++)
        {
            // Rows close up over hidden servers, while name and label keep the place in the list:
            // for [1, 0, 2] two rows appear, named 1 and 3, and the background is 150 * 2 + 100 =
            // 400 high.
            if (active[i] == 0) continue;
            Node row = tableServer.Row(rows++);
            row.Child<Label>("Label").Text = Message.GetMessage($"SERVER_NAME_{i + 1:00}");
            row.Name = $"{i + 1}";
            row.Clicked = ClickServer;
            row.Active = true;
        }
        tableServer.LayOut();
        goServerSelect.Child("BG").Height = RowHeight * rows + Margins;
        LoginStartCheck();
    }

    // A server that is closed would send the player back here, so its player chooses anew.
    void LoginStartCheck()
    {
        Preferences stored = Host.Preferences;
        account_id = stored.Text("account_id");
        loginType = stored.Text("loginType");
        loginServer = stored.Int("loginServer");
        // Only state 1 counts as open. With server 0 the index is -1, which gives 0 and so the
        // list.
        bool isOpen = Data.server_state?.server_active.ElementAtOrDefault(loginServer - 1) == 1;
        if (account_id != "" && loginType != "" && isOpen) OnClickLoginBtn(loginType);
        else goServerSelect.Active = true;
    }

    void ClickServer(Node? row)
    {
        Sound.Click();
        loginServer = int.Parse(row!.Name, CultureInfo.InvariantCulture);
        goServerSelect.Active = false;
        goLogin.Active = true;
    }

    void ClickLoginBtn(Node? clicked)
    {
        Sound.Click();
        btnGoogle.Touchable = false;
        loginType = Message.loginGoogle;
        LoginProcess();
    }

    void LoginProcess()
    {
        if (isLogin || isEntering) return;
        isLogin = true;
        if (loginType == Message.loginGuest) Enter(LoginDataManager.Password);
        else LoginDataManager.Ins.OnSignIn(() => OnClickLoginBtn(loginType), LoginEnd);
    }

    void OnClickLoginBtn(string type)
    {
        LoginDataManager known = LoginDataManager.Ins;
        known.Secret = "";
        // A signed-in user replaces the account read from the preferences; without one that
        // account is kept, and an empty one isn't entered.
        if (type == Message.loginGoogle && known.Service?.CurrentUser is SignedInUser user)
            (known.email, known.Secret, account_id) = (user.Email, user.Secret, user.Id);
        if (account_id != "") Enter(account_id);
        LoginEnd();
    }

    void LoginEnd()
    {
        isLogin = false;
        btnGoogle.Touchable = true;
    }

    void Enter(string account)
    {
        if (isEntering) return;
        isEntering = true;
        goLogin.Active = false;
        AdsManager.Ins.LoadEffect();
        account_id = account;
        Host.Preferences.Set("loginType", loginType);
        Host.Preferences.Set("account_id", account_id);
        Host.Preferences.Set("loginServer", loginServer);
        LoginDataManager known = LoginDataManager.Ins;
        (known.accountID, known.deviceID) = (account_id, LoginDataManager.Password);
        // The scene loads while the login is under way and is let through by IsAllowed in OnLogin.
        // After a failed login the same load is used again.
        asyncOperation ??= Host.Service<Layouts>().LoadScene(SceneManager.S_MAIN_SCENE);
        Requests.Login(account_id, known.deviceID, loginServer, OnLogin);
    }

    void OnLogin(int code)
    {
        // isEntering stays true here, so no second login can begin while the guild data is fetched
        // and the scene changes.
        if (code is >= 0 and <= 3)
        {
            Requests.GuildDataGet(() => asyncOperation!.IsAllowed = true);
            return;
        }
        // Opens the way for another try. Code -2 shows the maintenance notice; others, such as -1
        // or 4, bring the message and the server list.
        isEntering = false;
        AdsManager.Ins.EndLoadingEffect();
        if (code == Maintenance) Stop("PopUp_GameCheck", Data.maintenance_text?.maintenance);
        else
        {
            PopupManager.Ins.PopupCommonMsg(Message.GetMessage("COMMON_REQUEST_FAILED"), null, Node);
            goServerSelect.Active = true;
        }
    }
}
