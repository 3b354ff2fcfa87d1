using Model;

namespace Server;

static partial class ProfileActions
{
    /// <summary>How long the player was away, asked when the game comes back to the front.</summary>
    public static Reply GetOfflineTime(Session s, Row keys) => Reply.Ok().With("OFFLINE_TIME", Away(s));

    /// <summary>
    /// Seconds since his game last saved something. Only the next save ends them: whoever asks may be gone before he has been paid for them.
    /// </summary>
    public static int Away(Session s) => (int)Math.Clamp((s.Now - s.Get("s_player").Date("seen")).TotalSeconds, 0, int.MaxValue);

    /// <summary>The game saves what the player has earned, so he is there.</summary>
    public static void See(Session s) => s.Save(s.Get("s_player"), ("seen", s.Now));

    /// <summary>Pays for a chapter that lies behind the player, once.</summary>
    public static Reply GetStageReward(Session s, Row keys)
    {
        int land = keys.Int("continent_id"), chapter = keys.Int("chapter_id");
        if (ValueActions.Chapter(s, land, chapter) is not { } place || place.chapter_id >= s.Get("p_info").Int("last_chapter_id")) return Reply.Refused();
        if (s.Find("p_stage_reward", land, chapter) is { } taken && taken.Int("get_reward") > 0) return Reply.Refused();
        foreach (var reward in s.World.s_chapter_list) s.Gain(reward.item_id, reward.amount);
        s.Save(s.New("p_stage_reward", land, chapter), ("get_reward", 1));
        return Reply.Ok();
    }

    /// <summary>Puts the player at the beginning of a chapter that he has reached before.</summary>
    public static Reply MoveStage(Session s, Row keys)
    {
        int land = keys.Int("continent_id"), chapter = keys.Int("chapter");
        if (ValueActions.Chapter(s, land, chapter) is not { } place || place.chapter_id > s.Get("p_info").Int("last_chapter_id")) return Reply.Refused();
        s.Save(s.Get("p_stage"), ("continent_id", land), ("chapter", chapter), ("cur_stage", 1));
        return Reply.Ok();
    }

    /// <summary>What another player shows of himself.</summary>
    public static Reply GetOther(Session s, Row keys)
    {
        int uid = keys.Int("player_uid");
        if (s.PublicAccount(uid) is not { } account) return Reply.Refused();
        Neighbours.Meet(s, uid);
        var known = s.Data.Find("p_info", uid)!;
        var info = new SavedRow(known.Table) { ["player_uid"] = uid, ["last_chapter_id"] = s.World.r_stage_list[0].chapter_id };
        if (account.Int("open_profile_info") > 0)
            foreach (string column in (ReadOnlySpan<string>)["last_chapter_id", "stage", "monster_kill", "play_time"]) info[column] = known[column];
        return Reply.Ok().With("p_account", account).With("p_info", info)
            .With("p_option", [.. s.Data.Rows("p_option", ("player_uid", uid)).Where(option => IsOpen(option.Int("option_id")))]);

        bool IsOpen(int id) => s.World.r_option_list.Find(o => (int)o.option_id == id) is { } option
            && account.Int(option.option_battle == 1 ? "open_profile_battle" : "open_profile_contents") > 0;
    }

    /// <summary>Keeps what the player says of himself.</summary>
    public static Reply SetIntro(Session s, Row keys)
    {
        string intro = keys.Text("intro");
        if (intro.Length > ChatRule.LongestIntro || !ChatRule.Allows(intro, s.World.r_ng_word_chat_list)) return Reply.Refused();
        s.Save(s.Get("p_account"), ("intro", intro));
        return Reply.Ok();
    }

    /// <summary>Shows the player with the face of a costume that he owns.</summary>
    public static Reply ChangeIcon(Session s, Row keys)
    {
        int family = keys.Int("icon_id");
        var account = s.Get("p_account");
        if (s.World.r_costume_list.Find(c => c.origin_id == family && c.gender == account.Int("gender")) is not { } costume) return Reply.Refused();
        if (s.Find("p_costume", costume.costume_id) == null) return Reply.Refused();
        s.Save(account, ("char_icon", family));
        return Reply.Ok();
    }

    /// <summary>Opens a section of the profile to others, or closes it.</summary>
    public static Reply OpenSection(Session s, Row keys)
    {
        string section = keys.Int("type") switch { 0 => "open_profile_info", 1 => "open_profile_battle", _ => "open_profile_contents" };
        var account = s.Get("p_account");
        s.Save(account, (section, account.Int(section) <= 0));
        return Reply.Ok();
    }
}
