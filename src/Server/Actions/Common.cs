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
        return player.Int("banned") != 0 ? Banned : s.Uid != uid ? PlaysElsewhere : s.Server.Maintenance ? UnderMaintenance : Serves;
    }

    /// <summary>Keeps the player's bonuses and strength, by which others meet him in the arena and see him in his profile.</summary>
    public static Reply SaveOptionInfo(Session s, Row keys)
    {
        foreach (var option in keys.Rows("p_option"))
        {
            int id = option.Int("option_id");
            if (s.World.r_option_list.Find(r => (int)r.option_id == id) == null) continue;
            var value = option.Big("value");
            if (value.Sign < 0) return Reply.Refused();
            s.Save(s.New("p_option", id), ("value", value));
        }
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
