using Model;

namespace Server;

/// <summary>What every client asks all the time.</summary>
static class CommonActions
{
    const int Serves = 1, UnderMaintenance = 0, PlaysElsewhere = -1, Unknown = 2, Banned = 5;
    const int SecondsBetweenUploads = 60, LongestMessage = 200;

    /// <summary>The question before every action: does the server serve this player on this device?</summary>
    public static Reply VerifyNetworkState(Session s, Row keys)
    {
        int uid = keys.Int("pi");
        return Reply.Ok()
            .With("server_state", new Fields { ["rt"] = uid == 0 ? Serves : State(s, uid) })
            .With("b_data_save_time", new Fields { ["delaytime_sec"] = SecondsBetweenUploads });
    }

    static int State(Session s, int uid)
    {
        if (s.Data.Find("s_player", uid) is not { } player) return Unknown;
        return player.Int("banned") != 0 ? Banned
            : player.Text("token") == "" ? Unknown // a copy has taken the place of what he played in
            : s.Uid != uid ? PlaysElsewhere : s.Server.Maintenance ? UnderMaintenance : Serves;
    }

    /// <summary>
    /// The player's bonuses have changed, by which others meet him in the arena and see him in his profile. They are worked out here; what the
    /// game says of his strength is shown as it is.
    /// </summary>
    public static Reply SaveOptionInfo(Session s, Row keys)
    {
        Bonuses.Refill(s);
        var power = keys.Big("attack_power");
        if (power.Sign < 0) return Reply.Refused();
        s.Save(s.Get("p_account"), ("attack_power", power));
        return Reply.Ok();
    }

    public static Reply AdsLoadFail(Session s, Row keys)
    {
        string message = new([.. keys.Text("message").Take(LongestMessage)]);
        s.Server.Complain("advertisement", $"player {s.Uid}: no advertisement: {message}");
        return Reply.Ok();
    }
}
