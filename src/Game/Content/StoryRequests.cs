using Model;

namespace Game;

// What the story asks.
public sealed partial class DataUpdateManager
{
    /// <summary>Asks whether leaving a chapter opens a story.</summary>
    /// <param name="done">Gets 1 when a story's reward waits now.</param>
    public ServerRequest CheckStoryOpen(int chapter_id, Action<int>? done = null) => Request("api/Story/CheckStoryOpenEX", failed: 0, done,
        keys: new() { player_uid, chapter_id },
        accepted: reply => Data.p_story_list.Find(s => s.Story_Id == reply.Int("story_id"))?.SetReward_Type(1));
}
