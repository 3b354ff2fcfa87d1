/*
 * Checks at a PlayTest server when stories open and pay, where the next start puts the player, and
 * which chapters pay or can be visited. The first test asks the server directly through
 * test.Client. The others set up the account that way and then run a GameClient on it, steered by
 * script lines or by calls to Requests. Nothing is shared between the tests, as each starts its
 * own server.
 */
using System.Numerics;

namespace Tests;

public class StoryTests
{
    [Fact]
    public void A_story_opens_once_when_its_chapter_is_left()
    {
        using var test = PlayTest.Start();
        // The story must lie beyond the first chapter, or a new player would have reached it and
        // the first question would already open it.
        var story = PlayTest.World.r_story_list.First(s => s.need_stage_id > PlayTest.World.r_stage_list[0].chapter_id);
        Assert.Equal((0, 0), Ask(story.need_stage_id)); // not reached yet
        test.Client.Play("api/User/UpdateUserDataEX", test.Client.Progress(("last_chapter_id", story.need_stage_id)));
        Assert.Equal((0, 0), Ask(story.need_stage_id - 1)); // nobody tells a story there
        // The first question after the chapter is reached opens the story and names it. The same
        // question again gives zeros, so it can't open twice.
        Assert.Equal((1, story.story_id), Ask(story.need_stage_id));
        Assert.Equal((0, 0), Ask(story.need_stage_id));

        (int, int) Ask(int chapter)
        {
            var reply = test.Client.Play("api/Story/CheckStoryOpenEX", ("chapter_id", chapter));
            return (reply.Int("RT"), reply.Int("story_id"));
        }
    }

    [Fact]
    public void Stories_that_the_game_could_not_ask_for_open_at_the_login_and_pay_for_the_first_reading()
    {
        using var test = PlayTest.Start();
        r_story[] main = [.. PlayTest.World.r_story_list.Where(s => s.story_type == 1).Take(3)];
        // The progress is set to the first chapter beyond the second story's, so the login has two
        // main stories to open while the third stays shut.
        test.Client.Play("api/User/UpdateUserDataEX", test.Client.Progress(("last_chapter_id", PlayTest.World.r_stage_list.First(c => c.chapter_id > main[1].need_stage_id).chapter_id)));
        test.Client.Play("api/User/SetNicknameGenderEX", ("gender", "1"), ("nickname", "Tavin"));
        using var game = new GameClient(test);
        // Read after the login, so that the difference further down comes from reading the story
        // alone.
        var before = Data.GetMarkItemAmount(Items.Dia);
        Assert.True(Scene.uiManager!.Child("TopLeftUI/Story/New").Active);

        // The number after # counts from one: PF_Story#2 is rows.Children[1] and belongs to
        // main[1].
        Play("click TopLeftUI/Story; wait 0.3; click Select/Main; wait 0.2; click PF_Story#2; wait 0.5");
        Node book = Scene.uiManager.Child("Story"), rows = book.Child("StoryList/ScrollView/Grid");
        Assert.Equal(before + main[1].reward_count, Data.GetMarkItemAmount(Items.Dia));
        Assert.True(book.Child("StoryPopup").IsShown);
        Assert.True(rows.Children[1].Child("Get").Active);
        // The bare keyword on the page would mean that the story's text was not found.
        Assert.NotEqual($"STORY_{main[1].story_id}_2", book.Child<Label>("StoryPopup/ScrollView/Table/Picture2/Text").Text);

        // Reading it again pays nothing, and what hasn't opened can't be read.
        Play("back; wait 0.2; click PF_Story#2; wait 0.3; back; wait 0.2");
        Assert.Equal(before + main[1].reward_count, Data.GetMarkItemAmount(Items.Dia));
        Assert.False(rows.Children[2].Touchable);
        Play("back; wait 0.2; click Select/Side; wait 0.2; click Story/CloseButton; click Story/CloseButton; wait 0.3");
        Assert.False(book.Active);
        Assert.Empty(Scene.BackButtonList);

        void Play(string steps) => Script.Play(game.Host, steps.Replace("; ", "\n"));
    }

    [Fact]
    public void The_next_start_goes_on_where_the_player_has_gone_and_against_the_monsters_there()
    {
        using var test = PlayTest.Start();
        test.Client.Play("api/User/SetNicknameGenderEX", ("gender", "1"), ("nickname", "Tavin"));
        string profile = Directory.CreateTempSubdirectory("tavin").FullName;
        r_stage first = PlayTest.World.r_stage_list[0], far = PlayTest.World.r_stage_list[5];
        test.Client.Play("api/User/UpdateUserDataEX", test.Client.Progress(("last_chapter_id", far.chapter_id), ("continent_id", far.continent_id), ("chapter", far.chapter), ("cur_stage", 2), ("stage", 2)));

        // The server knows nothing yet of what the game has changed itself.
        Play(() => Data.StageBossKillChage(0));
        // Each run first checks what the run before it has left on the server, then makes the next
        // change. Here the move to the first chapter is made, and the next line expects it at
        // stage 1.
        Play(() => Assert.Equal((far.chapter, 2, 0), Place()), () => Requests.SaveMoveStage(first, _ => Data.StageMove()));
        Play(() => Assert.Equal((first.chapter, 1, 0), Place()), () => Data.NextStage(ref first));
        Play(() => Assert.Equal((first.chapter, 2, 0), Place()));
        Directory.Delete(profile, recursive: true);

        static (int, int, int) Place() => (Data.p_stage.Chapter, Data.p_stage.Cur_Stage, Data.p_stage.boss_kill);

        void Play(params Action[] steps)
        {
            using var game = new GameClient(test, profile: profile);
            // The strength that the game has after its login must equal what the server answers
            // when asked, or the first monsters would be those of another stage.
            BigInteger strength = Data.r_stage_hp.Hp;
            Requests.GetStageHp();
            game.Run(0.2);
            Assert.Equal(Data.r_stage_hp.Hp, strength);
            foreach (Action step in steps)
            {
                step();
                game.Run(0.5);
            }
            // With the connection cut before Dispose, the closing game can't send anything late.
            // Only what each step has already sent counts for the next run.
            game.Offline = true; // it ends all at once
        }
    }

    [Fact]
    public void Chapters_pay_once_and_only_those_that_were_reached_can_be_visited()
    {
        using var test = PlayTest.Start();
        r_stage[] chapters = [.. PlayTest.World.r_stage_list.Take(4)];
        test.Client.Play("api/User/UpdateUserDataEX", test.Client.Progress(("last_chapter_id", chapters[2].chapter_id), ("chapter", 3), ("stage", 5)));
        using var game = new GameClient(test);
        // The first chapter pays once and then refuses, and the second pays too. The third is
        // where the player stands and hasn't been left yet, so it pays nothing.
        Assert.Equal([1, 0, 1, 0], [Reward(chapters[0]), Reward(chapters[0]), Reward(chapters[1]), Reward(chapters[2])]);
        Assert.Equal(2, Data.p_stage_reward_list.Count);
        // The second chapter has been reached and can be visited. The fourth lies beyond
        // last_chapter_id and is refused, so the place stays at chapter 2, stage 1.
        Assert.Equal([1, 0], [Move(chapters[1]), Move(chapters[3])]);
        Assert.Equal((2, 1), (Data.p_stage.Chapter, Data.p_stage.Cur_Stage));

        int Reward(r_stage place) => Ask(done => Requests.GetStageReward(place.continent_id, place.chapter, done));
        int Move(r_stage place) => Ask(done => Requests.SaveMoveStage(place, done));

        int Ask(Action<Action<int>> ask)
        {
            // This value stays if no answer comes, so silence can't pass for a refusal, which is
            // 0.
            int answer = -9;
            ask(code => answer = code);
            // The same request is made again while the first is under way. It has to be dropped,
            // as its callback fails the test.
            ask(_ => Assert.Fail("two at once"));
            game.Run(0.2);
            return answer;
        }
    }
}
