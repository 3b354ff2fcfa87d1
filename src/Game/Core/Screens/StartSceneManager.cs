/*
 * Runs the start scene in two halves. OnCreated prepares the frame rate, texts, sound and nodes,
 * and Boot then works through its steps one after another: server, notices, version, game data.
 * Only at its end does the background react to a tap, which leads through UserLogin, with consent
 * and permission where they are still missing, to the server list in GoOn. Version and game data
 * are asked for until they arrive, with a message in between, because the later steps rely on
 * them.
 */
using System.Collections;

namespace Game;

/// <summary>The start scene: from the first picture to the tap, and through consent and sign-in to the main scene.</summary>
public sealed partial class StartSceneManager : Component
{
    const string Agreed = "PrivacyTerm";

    /// <summary>How the prompt breathes: its least opacity, and the seconds until then.</summary>
    const float Dim = 0.45f, Breath = 1.1f;

    Node goBackground = null!, uiTexture = null!, gameDataLoading = null!;
    PF_TermPopupCtr termPopupCtr = null!;
    PF_PermissionCtr permissionPopupCtr = null!;
    ClientVersion? version;

    protected override void OnCreated()
    {
        Host.Clock.Rate = FrameRate();
        Message.LoadStartTexts();
        LoginDataManager.Ins.init();
        Sound.InitSoundManager();
        goBackground = Child("BoxCollider");
        uiTexture = Child("AnchorBottom/TouchToPlay");
        uiTexture.Position = new(0, -Child("AnchorBottom").Y / 3);
        Child("AnchorTop/Logo").Position = new(0, -Child("AnchorTop").Y / 3);
        gameDataLoading = Child("AnchorBottom/GameDataLoading");
        termPopupCtr = Child<PF_TermPopupCtr>("AnchorCenter/PF_TermPopup");
        permissionPopupCtr = Child<PF_PermissionCtr>("AnchorCenter/Permission");
        FindSignIn();
        BindNotices();
    }

    protected override void OnFirstStep() => Run(Boot());

    // At any other rate nobody could play, and so set it right.
    static int FrameRate()
    {
        // A stored 5 becomes 60; 144 stays.
        if (Host.Preferences.Int(SettingCtr.Fps) is < 10 or > 1000) Host.Preferences.Set(SettingCtr.Fps, SettingCtr.UsualFps);
        return Host.Preferences.Int(SettingCtr.Fps);
    }

    IEnumerator Boot()
    {
        Define define = Define.Ins;
        define.SetServer();
        Label label = Child<Label>("AnchorBottomLeft/LabelVersion");
        label.Text = $"v1.{define.client_major_version}{define.client_minor_version}";
        label.Node.Active = true;
        AttributionManager.Ins.init();
        SayWhyBack();

        LocalDataManager.Ins.ReadAhead();
        b_client_service_state? elsewhere = null;
        // elsewhere stays null when the callback brings nothing, and then the server set above is
        // kept.
        yield return Requests.GetClientState(state => elsewhere = state).Task;
        // Comes before version and data are asked for, which are to come from the new address.
        if (define.server_type == SERVER_TYPE.LIVE && elsewhere is { state: 2 }) define.Redirect(elsewhere.url, elsewhere.cdn);
        SayNotice();
        yield return Requests.GetNetworkState(onlySeverCheck: true);
        yield return GetVersion();
        Sound.PlayBGM(SoundManager.BGM_STATE.BGM_START);
        // The background has no click handler yet, so the scene rests on the notice.
        if (StopsHere()) yield break;

        Node progress = Child("AnchorBottom/ProgressBar");
        yield return LoadAssetBundle.Ins.LoadFromMemoryAsync(progress);
        yield return ServerComunication();
        progress.Active = false;
        goBackground.Clicked = UserLogin;
        gameDataLoading.Active = false;
        uiTexture.Active = true;
        uiTexture.FadeTo(Dim, Breath).Eased(Ease.InOutSine).Loops(-1, Loop.Yoyo);
    }

    void SayWhyBack()
    {
        string? reason = SceneManager.serviceState switch
        {
            -1 => "MULTYDEVICE_GO_START",
            5 => "BANUSER_GO_START",
            0 => "MIANTENANCE_GO_START",
            _ => null,
        };
        // Set back to 1, for which there is no message, so a reason is told only once.
        SceneManager.serviceState = 1;
        if (reason != null) PopupManager.Ins.PopupCommonMsg(Message.GetMessage(reason), null, Node);
    }

    void SayNotice()
    {
        if (Define.Ins.Notice is not { } notice) return;
        // The notice is forgotten only if a popup really came up; otherwise it is kept for another
        // try.
        if (PopupManager.Ins.PopupCommonMsg(Message.GetMessage(notice.Keyword, [notice.Value]), null, Node) != null) Define.Ins.Notice = null;
    }

    IEnumerator GetVersion()
    {
        // Ends only with an answer, so StopsHere and ServerComunication can count on version.
        while (true)
        {
            yield return Requests.GetClientVersion(answer => version = answer).Task;
            if (version != null) yield break;
            yield return SayTrouble();
        }
    }

    IEnumerator ServerComunication()
    {
        yield return Requests.GetNetworkState(onlySeverCheck: true);
        while (true)
        {
            // Any other number passes over the local file, so missing data is requested from the
            // server below.
            if (version!.emergency_refdata_load == 0)
            {
                yield return LocalDataManager.Ins.InstallDB(version.sqlite_ver);
                yield return LocalDataManager.Ins.LoadRefInitData();
            }
            // Without a usable file the data comes from the game server itself.
            if (!IsDataThere) yield return Requests.UpdateInitData(static _ => { }).Task;
            if (IsDataThere) yield break;
            yield return SayTrouble();
        }
    }

    /// <summary>
    /// An empty level list is taken as the sign that the data is missing.
    /// </summary>
    static bool IsDataThere => Data.r_account_level_list.Count > 0;

    // The player can't go on without this answer, so the game says so before it asks again.
    IEnumerator SayTrouble()
    {
        // Null when no message came up, and then only the second's pause remains before the next
        // try.
        Node? message = PopupManager.Ins.PopupCommonMsg(Message.GetMessage("UI_CONNECTION_LOST"), null, Node);
        while (message is { IsDestroyed: false }) yield return null;
        yield return Wait.RealSeconds(1);
    }

    void UserLogin(Node? clicked)
    {
        Sound.Click();
        if (Host.Preferences.Int(Agreed) != 0) GoOn();
        else termPopupCtr.OpenPopup(() => permissionPopupCtr.init(() =>
        {
            // Consent is stored only once the permission is there too, so a player whose game ends
            // at that point is asked again next time.
            Host.Preferences.Set(Agreed, 1);
            GoOn();
        }));
    }

    void GoOn()
    {
        // Keeps a second tap from running ServerSelect again.
        goBackground.Touchable = false;
        uiTexture.Active = false;
        ServerSelect();
    }
}
