using Model;

namespace Server;

// What a player can do about others whom he reads in the chat.
static partial class ProfileActions
{
    /// <summary>With so many reports a player rests his voice. It takes more than one other player.</summary>
    const int ReportsToRest = 5;

    /// <summary>For so many minutes.</summary>
    public const int Rest = 180;

    /// <summary>Reports a player. Reports that pile up keep him from the public channels for a while.</summary>
    public static Reply Report(Session s, Row keys)
    {
        int target = keys.Int("target_uid");
        var info = s.Get("p_info");
        if (target == s.Uid || info.Int("my_report_count") < 1 || s.Get("p_account").Int("player_level") < ChatRule.ReportLevel) return Reply.Refused();
        if (s.Data.Find("p_info", target) is not { } reported) return Reply.Refused();

        reported["report_chat_count"] = reported.Int("report_chat_count") + 1;
        if (IsEnough(s, target)) reported["ban_end_time"] = s.Now.AddMinutes(Rest);
        s.Data.Save(reported);
        s.Server.Chat.Forget(target);
        s.Save(info, ("my_report_count", info.Int("my_report_count") - 1));
        return Reply.Ok();
    }

    /// <summary>Notes the report. Whether the player has enough since his last rest; of each reporter no more count than he has in a day.</summary>
    static bool IsEnough(Session s, int target)
    {
        var own = s.FindOrNew("s_report", target);
        s.Save(own, ("count", Math.Min(own.Int("count") + 1, Newcomer.ReportsADay)));
        if (s.Data.Rows("s_report", ("target_uid", target)).Sum(one => one.Int("count")) < ReportsToRest) return false;
        s.Data.Delete("s_report", ("target_uid", target));
        return true;
    }

    /// <summary>Hides what a player says.</summary>
    public static Reply Block(Session s, Row keys)
    {
        int target = keys.Int("target_uid");
        if (target == s.Uid || s.Data.Find("p_account", target) is not { } blocked) return Reply.Refused();
        s.Save(s.New("p_chat_blacklist", target), ("ban_user_nickname", blocked.Text("nickname")));
        return Reply.Ok();
    }

    /// <summary>Shows it again.</summary>
    public static Reply Unblock(Session s, Row keys)
    {
        s.Data.Delete("p_chat_blacklist", ("player_uid", s.Uid), ("ban_user_uid", keys.Int("target_uid")));
        return Reply.Ok();
    }
}
