/*
 * Follows one story on the server: it is refused before its chapter is reached and for the chapter
 * before, told once, then refused again.
 */
using Xunit;

namespace Tests;

public class StoryTests
{
    [Fact]
    public void A_story_opens_once_when_its_chapter_is_left()
    {
        using var test = PlayTest.Start();
        // A story beyond the first stage's chapter, so that a new player cannot have reached it
        // when first asked.
        var story = PlayTest.World.r_story_list.First(s => s.need_stage_id > PlayTest.World.r_stage_list[0].chapter_id);
        Assert.Equal((0, 0), Ask(story.need_stage_id)); // not reached yet
        test.Client.Play("api/User/UpdateUserDataEX", test.Client.Progress(("last_chapter_id", story.need_stage_id)));
        Assert.Equal((0, 0), Ask(story.need_stage_id - 1)); // nobody tells a story there
        Assert.Equal((1, story.story_id), Ask(story.need_stage_id));
        Assert.Equal((0, 0), Ask(story.need_stage_id));

        (int, int) Ask(int chapter)
        {
            var reply = test.Client.Play("api/Story/CheckStoryOpenEX", ("chapter_id", chapter));
            return (reply.Int("RT"), reply.Int("story_id"));
        }
    }
}
