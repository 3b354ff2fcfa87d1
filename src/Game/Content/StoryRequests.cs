using System.Numerics;

namespace Game;

// What the story asks.
public sealed partial class DataUpdateManager
{
    /// <summary>Asks whether leaving a chapter opens a story.</summary>
    public ServerRequest CheckStoryOpen(int chapter_id) => Request("api/Story/CheckStoryOpenEX", failed: null, done: null,
        keys: new() { player_uid, chapter_id },
        accepted: reply =>
        {
            Data.p_story_list.Find(s => s.Story_Id == reply.Int("story_id"))?.SetReward_Type(p_story.Open);
            Scene.uiManager?.NewMarkCheck();
            Scene.uiManager?.Renew();
        });

    /// <summary>Takes the present for a story that has opened.</summary>
    /// <param name="item_amount">What the player has of it afterwards.</param>
    public ServerRequest StoryReward(int story_id, int item_id, BigInteger item_amount, Action<int> done) => Request("api/Story/StoryRewardEX", failed: 0, done,
        keys: new() { player_uid, story_id, item_id, item_amount, { Num.MarkNum(item_amount), "log_item_amount" } },
        accepted: reply =>
        {
            ItemSetting(reply);
            Data.p_story_list.Find(s => s.Story_Id == story_id)?.SetReward_Type(p_story.Taken);
        });
}
