/*
 * Tests how missions are counted, shown and paid, by playing the screens and by comparing them
 * with the rows on the server. Each test begins with a running game two minutes before the day
 * changes at five. Several tests close this game and start another one on the same server and the
 * same profile directory, to see that work the server hasn't confirmed is neither lost nor counted
 * twice. Row, Name and Count read what the player sees, while the local Counted and Done functions
 * read what the server has stored.
 */
using System.Numerics;

namespace Tests;

/// <summary>The missions in the game, against a real server.</summary>
public sealed class MissionTests : GameTest
{
    const string Daily = "Mission/Popup/Panel/DailyMission/", Achievements = "Mission/Popup/Panel/Achievements/";

    /// <summary>
    /// Each test has a directory of its own. A second GameClient that is given the same one carries
    /// on with what the first has left there.
    /// </summary>
    readonly string profile = Directory.CreateTempSubdirectory("profile").FullName;

    public MissionTests() : base(at: new DateTime(2026, 5, 16, 4, 58, 0)) => Begin(new(test, profile: profile));

    public override void Dispose()
    {
        // The game has to end first, as it may still use the directory.
        base.Dispose();
        Directory.Delete(profile, recursive: true);
    }

    /// <summary>
    /// The script wants one step per line, so "; " stands for a line break here.
    /// </summary>
    void Play(string steps) => Script.Play(game.Host, steps.Replace("; ", "\n"));

    /// <summary>
    /// Rows change places when rewards are waiting or taken, so a row is found by the name it
    /// shows. First throws if there is none.
    /// </summary>
    Node Row(string panel, int mission) =>
        Ui.Child(panel + "Scrollview/Grid").Children.First(row => row.Active && row.Child<Label>("Progress/Name").Text == Name(mission));

    static string Name(int mission)
    {
        r_mission first = Data.r_mission_list.First(r => r.mission_id == mission);
        // The shown name contains the target, taken from the first rule with this id.
        return first.mission_name.Replace("#value", MissionItemCtr.GetMissionTargetCount(first.target_count, first.target_count_unit));
    }

    string Count(int mission) => Row(Daily, mission).Child<Label>("Progress/Bar/MissionProgressCount/Current").Text;

    static BigInteger Dia => Data.GetMarkItemAmount(Items.Dia);

    [Fact]
    public void What_was_done_is_shown_at_once_and_pays_once()
    {
        Data.mission_count.CountMonsterKill(200);
        Requests.MissionCheckPlus(MissionId.Waffles, 1);
        Play("click ButtonIconView; wait 0.5; click ButtonMission; wait 0.5");
        Assert.Equal(["200", "1"], [Count(MissionId.KillsToday), Count(MissionId.Waffles)]);
        // The 200 kills complete a mission, one waffle doesn't, so the sum is 1.
        Assert.Equal("1", Ui.Child<Label>(Daily + "DailyMissionComplete/Progress/Bar/MissionProgressCount/Current").Text);
        Assert.Equal(1, Row(Daily, MissionId.KillsToday).Index);

        BigInteger before = Dia;
        Node claim = Row(Daily, MissionId.KillsToday).Child("RewardGetButton");
        // Both clicks come before the game runs on, so the second finds the first still
        // unanswered. The 20 dia must come once.
        claim.Clicked!(claim);
        claim.Clicked!(claim);
        game.Run(0.5);
        Assert.Equal(before + 20, Dia);
        Assert.False(claim.IsShown);
        Assert.False(Ui.Child("TopRightUI/TopRightInfo/Button/Object/ButtonMission/Sprite").Active);
    }

    /// <summary>The next one has moved up into the place of the one that was taken.</summary>
    [Fact]
    public void Rewards_can_be_tapped_away_quickly()
    {
        Data.mission_count.CountMonsterKill(200);
        Requests.MissionCheckPlus(MissionId.Waffles, 99);
        Play("click ButtonIconView; wait 0.5; click ButtonMission; wait 0.5");
        // The place is looked up anew for each touch. Holding on to the first row would touch the
        // same mission twice.
        for (int i = 0; i < 2; i++) game.Touch(Ui.Child(Daily + "Scrollview/Grid").Children[1].Child("RewardGetButton"));
        Assert.Equal(2, game.Sent.Count(path => path.EndsWith("MissionRewardGetEX", StringComparison.Ordinal)));
    }

    /// <summary>The first goal pays 20 dia, the first story and a chapter 100 each; a horn is the thanks for many summons.</summary>
    [Fact]
    public void What_is_received_counts_wherever_it_comes_from()
    {
        // The game that the constructor began is closed, so that the next one loads the rows
        // changed here from the start.
        game.Dispose();
        test.Give("p_tutorial_mission", PlayTest.World.r_tutorial_mission_list[0].tutorial_mission_id, ("complete", p_tutorial_mission.Reached));
        test.Give("p_mileage", 9000, ("gacha_count", 100));
        test.Give("p_mileage_reward", 101);
        test.Change("p_info", ("last_chapter_id", PlayTest.World.r_stage_list[1].chapter_id));
        test.Change("p_stage", ("chapter", 2));
        Begin();
        Tap(Ui.Child("TopUI/TutorialInfoCtr/Complete"));
        // The total grows with each source: 20 from the goal, 120 with the story and 220 with the
        // chapter.
        Assert.Equal(20, Data.mission_count.Total_dia_get_count);
        Ui.OpenScreen("Story");
        Tap(Ui.Child("Story/Select/Main"));
        Tap(Ui.Child("Story").All<StoryCtr.StoryButtonCtr>().First().Node);
        Assert.Equal(120, Data.mission_count.Total_dia_get_count);
        Ui.OpenScreen("Profile");
        Tap(Ui.Child("Profile/Button/Stage"));
        Tap(Ui.Child("Profile").All<ChapterInfoCtr>().First().Child("Button"));
        Assert.Equal(220, Data.mission_count.Total_dia_get_count);
        Ui.OpenScreen("Gacha");
        Tap(Ui.Child("Gacha/ButtonAttacker"));
        Tap(Ui.Child("Gacha/AttackerSummon/Mileage"), 1);
        Assert.All(test.Data.Rows("p_mission", ("mission_id", MissionId.HornsGained)), row => Assert.Equal("1", row.Text("current_count")));
    }

    [Fact]
    public void The_visit_to_the_community_is_a_mission()
    {
        Play("click ButtonIconView; wait 0.5; click ButtonMission; click AchievementsButton/Normal; wait 0.2");
        Node row = Row(Achievements, MissionId.CommunityVisit);
        row.Child("GoCafeButton").Clicked!(null);
        game.Run(0.2);
        Assert.True(row.Child("RewardGetButton").IsShown);
        row.Child("RewardGetButton").Clicked!(null);
        game.Run(0.2);
        Assert.True(row.Child("Seal").IsShown);
        Play("back; wait 0.2");
        Assert.False(Ui.Child("Mission").Active);
    }

    /// <summary>At five in the morning, while the screen is open: yesterday's kills belong to yesterday.</summary>
    [Fact]
    public void A_new_day_begins_while_the_player_looks_on()
    {
        Data.mission_count.CountMonsterKill(150);
        Play("click ButtonIconView; wait 0.5; click ButtonMission; wait 60");
        // It is still about a minute before five. Together with the 150 these are 210 kills,
        // enough for the reward if yesterday's were carried over.
        Data.mission_count.CountMonsterKill(60);
        // 60 and 75 seconds go beyond the two minutes that were left of the day.
        game.Run(75);
        Assert.Equal("0", Count(MissionId.KillsToday));
        Assert.False(Ui.Panel<MissionCtr>()!.NewMarkCheck());
        Data.mission_count.CountMonsterKill(7);
        Play("back; click ButtonMission; wait 0.5");
        Assert.Equal("7", Count(MissionId.KillsToday));
    }

    [Fact]
    public void An_answer_that_gets_lost_counts_once()
    {
        // The server counts but the game doesn't hear of it and asks again. The result has to be 3
        // and not 6.
        game.LosesAnswers = true;
        Requests.MissionCheckPlus(MissionId.HornsGained, 3);
        game.Run(5);
        game.LosesAnswers = false;
        game.Run(10);
        Assert.All(test.Data.Rows("p_mission", ("mission_id", MissionId.HornsGained)), row => Assert.Equal(3, row.Big("current_count")));
    }

    /// <summary>
    /// The game ends while the server is away, or before it has heard that the server has counted. The next one makes up for it.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_an_earlier_game_has_done_counts_once(bool heard)
    {
        Requests.MissionCheckPlus(MissionId.HornsGained, 1);
        game.Run(1);
        (game.LosesAnswers, game.Offline) = (heard, !heard);
        // The reports go out one after the other. If only the answers are lost, the server counts
        // the 2 and the others wait behind it: 1 + 2 = 3. If it is away, the 1 remains.
        foreach (int horns in (ReadOnlySpan<int>)[2, 3, 4]) Requests.MissionCheckPlus(MissionId.HornsGained, horns);
        Requests.MissionCheckPlus(MissionId.NameplatesGained, 5);
        Data.mission_count.CountGolemKill(6);
        Events.PostNotification(EVENT_TYPE.TUTORIAL_CHECK, null, State.TUTORIAL.MONSTER_KILL, 4);
        game.Run(5);
        Assert.Equal(heard ? 3 : 1, Counted(MissionId.HornsGained));
        game.Dispose();
        game = new GameClient(test, profile: profile);
        game.Run(2);
        // The next game delivers the rest: 1 + 2 + 3 + 4 = 10, whether or not the 2 had been
        // counted before.
        Assert.Equal((10, 5, 6), (Counted(MissionId.HornsGained), Counted(MissionId.NameplatesGained), Counted(MissionId.GolemKills)));
        Assert.InRange(test.Data.Rows("p_tutorial_mission")[0].Int("cur_count"), 4, 5);
        // A new report after the repeated ones must not be mistaken for one of them.
        Requests.MissionCheckPlus(MissionId.HornsGained, 1);
        game.Run(1);
        Assert.Equal(11, Counted(MissionId.HornsGained));

        int Counted(int mission) => (int)test.Data.Rows("p_mission", ("mission_id", mission))[0].Big("current_count");
    }

    [Fact]
    public void What_was_done_for_the_guild_outlasts_the_game_too()
    {
        GuildHome.Join(test);
        game.Offline = true;
        Requests.GuildMissionCheck(MissionId.GuildWaffles, 2);
        Data.mission_count.CountMonsterKill(50);
        Data.RefreshPlayerData();
        game.Run(2);
        // The game ends knowing more than the server, so the two are allowed to differ before it
        // is closed.
        game.MayDiffer = true;
        game.Dispose();
        game = new GameClient(test, profile: profile);
        game.Run(2);
        Assert.Equal((2, 50), (Counted(MissionId.GuildWaffles), Counted(MissionId.GuildKills)));

        // The player is part of the search, since each member of a guild has rows of his own.
        int Counted(int mission) => test.Data.Rows("p_guild_mission", ("player_uid", Data.player_uid), ("mission_id", mission))[0].Int("current_count");
    }

    /// <summary>While the server was away, somebody else has sat down at the device.</summary>
    [Fact]
    public void What_one_player_has_done_is_not_anothers()
    {
        game.MayDiffer = game.Offline = true;
        int first = Data.player_uid;
        Requests.MissionCheckPlus(MissionId.HornsGained, 3);
        Requests.MissionCheck(MissionId.GolemKills, 3);
        game.Run(1);
        // The connection returns only with the change of player, so the first one's reports are
        // still waiting when the second logs in.
        game.Offline = false;
        Login("second");
        Assert.NotEqual(first, Data.player_uid);
        Assert.All(test.Data.Rows("p_mission", ("player_uid", Data.player_uid)), row => Assert.Equal(0, row.Big("current_count")));
        Login("first");
        // His reports have waited for him and are counted once he is back.
        Assert.Contains(test.Data.Rows("p_mission", ("player_uid", first), ("mission_id", MissionId.HornsGained)), row => row.Big("current_count") == 3);

        void Login(string account)
        {
            // The secret belongs to the account and has to be in place before the login is sent.
            LoginDataManager.Ins.Secret = PlayTest.SecretOf(account);
            Requests.Login(account, LoginDataManager.Password, login_server: 1, _ => { });
            game.Run(5);
        }
    }

    /// <summary>Of a mission's levels the one is shown whose reward waits, then the one under way, then the last.</summary>
    [Theory]
    [InlineData("2 1 0", 2, "RewardGetButton")]
    [InlineData("2 2 0", 3, "State/NowProgressLabel")]
    [InlineData("2 2 2", 3, "Seal")]
    public void The_level_that_matters_is_shown(string states, int level, string shown)
    {
        Ui.OpenScreen("Mission");
        r_mission rule = Data.r_mission_list.First(r => r.mission_id == MissionId.GolemKills);
        // The states are 2 for taken, 1 for waiting and 0 for under way. The targets are 100, 200
        // and 300, so the shown maximum tells which level was chosen: "2 1 0" gives level 2 and
        // 200.
        List<p_mission> levels = [.. states.Split(' ').Select((state, i) => new p_mission(Model.Row.Blank)
        {
            mission_id = rule.mission_id, mission_level = i + 1, target_count = 100 * (i + 1), current_count = "1500", get_reward = (REWARD_STATE)int.Parse(state),
        })];
        Node row = Ui.Child(Daily + "Scrollview/Grid").Children[2];
        // A row that is on the screen already is filled again with the levels made up here.
        row.Get<MissionItemCtr>().InitItem(_ => { }, rule, levels);
        Assert.True(row.Child(shown).IsShown);
        Assert.Equal($"{100 * level}", row.Child<Label>("Progress/Bar/MissionProgressCount/Max").Text);
    }

    [Fact]
    public void Five_missions_make_a_sixth()
    {
        // These four counts complete a mission each, and the 200 kills below add the fifth.
        foreach ((int mission, int count) in (ReadOnlySpan<(int, int)>)[(MissionId.AttackersToday, 1), (MissionId.GolemVisits, 2), (MissionId.Waffles, 9), (MissionId.MemoryBoxes, 1)])
            Requests.MissionCheckPlus(mission, count);
        game.Run(0.5);
        Assert.Equal((4, 0), Done());
        Data.mission_count.CountMonsterKill(200);
        Data.RefreshPlayerData();
        game.Run(0.5);
        // The fifth completes the sixth mission, whose state goes from 0 to 1: its reward is
        // waiting.
        Assert.Equal((5, 1), Done());

        (int, int) Done() => test.Data.Rows("p_mission", ("mission_id", MissionId.AllDone)).Select(row => ((int)row.Big("current_count"), row.Int("get_reward"))).Single();
    }
}
