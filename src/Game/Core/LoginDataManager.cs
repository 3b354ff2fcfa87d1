namespace Game;

/// <summary>Who has signed in with the device's account service.</summary>
/// <param name="Id">The game's account id.</param>
/// <param name="Secret">What opens the account, on every device that knows it.</param>
public sealed record SignedInUser(string Id, string Email, string Secret = "");

/// <summary>The account service of the device or system.</summary>
public interface ISignInService
{
    /// <summary>Who is signed in, also from an earlier run; none after signing out.</summary>
    SignedInUser? CurrentUser { get; }

    /// <summary>Lets the player sign in. May answer on any thread; none means that the player didn't want to, or that it failed.</summary>
    Task<SignedInUser?> SignIn();

    void SignOut();
}

/// <summary>Who is signed in.</summary>
public sealed class LoginDataManager : Manager<LoginDataManager>
{
    SignedInUser? user;
    bool isReady;
    string token = "";
    long sent;

    /// <summary>This device's password for every account. It is never stored.</summary>
    public static string Password => Secrets.DevicePassword(Define.Ins.DeviceId);

    /// <summary>The password of the account that is logged in.</summary>
    public string deviceID { get; set; } = "";

    /// <summary>Equal to the password for a guest.</summary>
    public string accountID { get; set; } = "";

    public string email { get; set; } = "";

    /// <summary>Opens the account that is logged in; none for a guest's, which opens to the password.</summary>
    public string Secret { get; set; } = "";

    public bool IsGuest => accountID == deviceID;

    /// <summary>None signs nobody in.</summary>
    public ISignInService? Service { get; set; }

    /// <summary>Makes signing in and messages ready, once.</summary>
    public void init()
    {
        if (isReady || Service == null) return;
        isReady = true;
        PushManager.Ins.init();
    }

    /// <summary>Lets the player sign in; one of the two actions runs on the game's thread.</summary>
    public void OnSignIn(Action action, Action endAction) => _ = SignIn(Host, action, endAction);

    async Task SignIn(Host host, Action action, Action endAction)
    {
        SignedInUser? answer = null;
        Exception? fault = null;
        try { if (Service != null) answer = await Service.SignIn().ConfigureAwait(false); }
        catch (Exception e) { fault = e; }
        host.OnMainThread(() =>
        {
            if (fault != null) host.Log.Error("signing in", fault);
            user = answer;
            if (user == null) endAction();
            else
            {
                email = user.Email;
                action();
            }
        });
    }

    /// <summary>Signs out, when somebody signed in during this run.</summary>
    public void SignOut()
    {
        if (user == null) return;
        user = null;
        Service?.SignOut();
    }

    /// <summary>The server has logged the player in. Requests are his from now on, numbered from 1.</summary>
    public void Enter(string token) => (this.token, sent) = (token, 0);

    /// <summary>Proves that a request is the player's; none before the first login.</summary>
    /// <param name="changes">Whether the request needs a number, because it can change something.</param>
    public Sender? Sign(string path, byte[] body, bool changes) => token == "" ? null : Sender.Of(Data.player_uid, changes ? ++sent : 0, token, path, body);
}
