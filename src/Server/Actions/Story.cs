using Model;

namespace Server;

static class StoryActions
{
    /// <summary>Opens the story that waits for a chapter to be left.</summary>
    public static Reply CheckOpen(Session s, Row keys)
    {
        int chapter = keys.Int("chapter_id");
        var story = s.World.r_story_list.Find(r => r.need_stage_id == chapter && r.need_stage_id != 0);
        if (story == null || s.Get("p_info").Int("last_chapter_id") < chapter) return Reply.Refused();
        var row = s.FindOrNew("p_story", story.story_id);
        if (row.Int("reward_type") != p_story.Closed) return Reply.Refused();
        s.Save(row, ("reward_type", p_story.Open));
        return Reply.Ok().With("story_id", story.story_id);
    }

    /// <summary>Opens every story whose chapter lies behind the player, in case the game could not ask.</summary>
    public static void OpenAll(Session s)
    {
        int reached = s.Get("p_info").Int("last_chapter_id");
        foreach (var story in s.World.r_story_list.Where(r => r.need_stage_id < reached))
        {
            var row = s.FindOrNew("p_story", story.story_id);
            if (row.Int("reward_type") == p_story.Closed) s.Save(row, ("reward_type", p_story.Open));
        }
    }

    /// <summary>Pays for reading a story, once.</summary>
    public static Reply Reward(Session s, Row keys)
    {
        int id = keys.Int("story_id");
        if (s.Find("p_story", id) is not { } row || row.Int("reward_type") != p_story.Open) return Reply.Refused();
        var story = s.World.r_story_list.First(r => r.story_id == id);
        if (!s.Earn(story.reward_id, story.reward_count, keys.Big("item_amount"))) return Reply.Refused();
        s.Save(row, ("reward_type", p_story.Taken));
        return Reply.Ok();
    }
}
