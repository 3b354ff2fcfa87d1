namespace Game;

/// <summary>Who is signed in.</summary>
public sealed partial class LoginDataManager : Manager<LoginDataManager>
{
    /// <summary>This device's password for every account. It is never stored.</summary>
    public static string Password => Define.Ins.DeviceId.Substring(1, 10);

    /// <summary>The password of the account that is logged in.</summary>
    public string deviceID { get; set; } = "";

    /// <summary>Equal to the password for a guest.</summary>
    public string accountID { get; set; } = "";

    public string email { get; set; } = "";
}
