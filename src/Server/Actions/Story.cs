using Model;

namespace Server;

static class StoryActions
{
    const int Closed = 0, Open = 1;

    /// <summary>Opens the story that waits for a chapter to be left.</summary>
    public static Reply CheckOpen(Session s, Row keys)
    {
        int chapter = keys.Int("chapter_id");
        var story = s.World.r_story_list.Find(r => r.need_stage_id == chapter && r.need_stage_id != 0);
        if (story == null || s.Get("p_info").Int("last_chapter_id") < chapter) return Reply.Refused();
        var row = s.Find("p_story", story.story_id) ?? s.New("p_story", story.story_id);
        if (row.Int("reward_type") != Closed) return Reply.Refused();
        s.Save(row, ("reward_type", Open));
        return Reply.Ok().With("story_id", story.story_id);
    }
}
