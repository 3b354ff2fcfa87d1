using Model;

namespace Server;

static partial class ProfileActions
{
    /// <summary>How long the player was away, asked when the game comes back to the front.</summary>
    public static Reply GetOfflineTime(Session s, Row keys) => Reply.Ok().With("OFFLINE_TIME", Away(s));

    /// <summary>Seconds since the player was last seen: at a login, an upload or this very question. Now he is seen again.</summary>
    public static int Away(Session s)
    {
        var player = s.Get("s_player");
        double away = (s.Now - player.Date("seen")).TotalSeconds;
        s.Save(player, ("seen", s.Now));
        return (int)Math.Clamp(away, 0, int.MaxValue);
    }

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
}
