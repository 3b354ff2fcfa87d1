using System.Runtime.InteropServices;

namespace Game;

/// <summary>What the server wants of a client.</summary>
/// <param name="minor_no">The minor version that it must have.</param>
/// <param name="sqlite_ver">Number of the current reference data.</param>
/// <param name="emergency_refdata_load">Not 0: the reference data comes from the game server instead of the file.</param>
public sealed record ClientVersion(int major_no, int minor_no, int sqlite_ver, int emergency_refdata_load);

// What the start asks, up to the login.
public sealed partial class DataUpdateManager
{
    /// <summary>What <see cref="Login"/> answers when the reply can't be used.</summary>
    public const int UnreadableLogin = -99;

    /// <summary>Asks whether this client plays elsewhere; the answer is none when nobody says so.</summary>
    public ServerRequest GetClientState(Action<b_client_service_state?> done)
    {
        b_client_service_state? state = null;
        return Ask(new("api/ClientState/ClientServiceStateEX")
        {
            Gate = Gate.Server,
            Keys = () => new() { Define.Ins.clientIdentity },
            Replied = reply => state = new(reply.Rows("b_client_service_state").First()),
            Failed = 0,
            Unreadable = 0,
            Done = _ => done(state),
        });
    }

    /// <summary>Asks for the required version, the links, the open servers and the bundles; none when no usable answer comes.</summary>
    public ServerRequest GetClientVersion(Action<ClientVersion?> done)
    {
        ClientVersion? version = null;
        return Ask(new("api/Start/GetClientVersionEX")
        {
            Gate = Gate.None,
            Keys = () => new() { { LoginDataManager.Password, "account_id" }, { Define.Ins.StoreName, "store_type" } },
            Replied = reply =>
            {
                Row row = reply.Rows("lx_client_version").First();
                Data.SetLauncher(reply);
                version = new(row.Int("major_no"), row.Int("minor_no"), row.Int("sqlite_ver"), row.Int("emergency_refdata_load"));
            },
            Failed = 0,
            Unreadable = 0,
            Done = _ => done(version),
        });
    }

    /// <summary>Loads the reference data from the game server.</summary>
    /// <param name="done">Gets whether all of it is there.</param>
    public ServerRequest UpdateInitData(Action<bool> done) => Ask(new("api/Start/UpdateInitDataEX")
    {
        Gate = Gate.None,
        Again = true,
        Replied = Data.Load,
        Unreadable = 0,
        Done = code => done(code != 0),
    });

    /// <summary>Logs the account in and fills all the player's records.</summary>
    /// <param name="login_server">Number of the server, from 1.</param>
    /// <param name="done">
    /// Gets 0 to 3 when the player is in, -2 during maintenance, <see cref="UnreadableLogin"/>, or another refusal.
    /// </param>
    public ServerRequest Login(string account_id, string pw, int login_server, Action<int> done) => Ask(new("api/Start/CheckPlayerLoginEX")
    {
        Gate = Gate.Server,
        Again = true,
        Keys = () => new()
        {
            account_id, pw, { Define.Ins.StoreName, "store_type" }, login_server, { RuntimeInformation.OSDescription, "deviceModel" },
            { LoginDataManager.Ins.Secret, "secret" }, { $"{Message.Translation}", "language" },
        },
        Replied = reply =>
        {
            if (reply.Int("rt_type") is not (>= 0 and <= 3)) return;
            Data.Login(reply, account_id);
            LoginDataManager.Ins.Enter(reply.Text("token"));
            // The device knew better where the player is; the answer tells how strong the monsters are where the server saw him last.
            if (DataManager.StageCompare(new p_stage(reply.Rows("p_stage").Last()), Data.p_stage)) GetStageHp();
            Host.Log.Guard("what an earlier game has kept", () =>
            {
                SendKeptResults();
                SendCounts();
                Data.mission_count.ReportGolems();
            });
        },
        Unreadable = UnreadableLogin,
        Done = done,
    });
}
