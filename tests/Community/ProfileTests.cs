/*
 * Checks the profile window, the chapter rewards behind it and the server's answers about both. A
 * test first changes saved rows, then calls Open, which starts the game and opens the profile, and
 * then sends it clicks and typing through Play. Results are read on both sides: in the nodes of
 * the window and, through Account or test.Data, in what the server has saved. Tests that only
 * question the server never call Open.
 */
using Server;

namespace Tests;

/// <summary>What players show of themselves, and the chapters behind them.</summary>
public sealed class ProfileTests : IDisposable
{
    const int Rabbit = 1000012;

    readonly PlayTest test = PlayTest.Start();
    /// <summary>
    /// Stays null until Open has run, so Play may only be used after it, and Dispose has to allow
    /// for tests without a game.
    /// </summary>
    GameClient? game;

    public void Dispose()
    {
        // The game goes first, since it still plays on the server that belongs to test.
        game?.Dispose();
        test.Dispose();
    }

    /// <summary>
    /// Turns a line of steps into a script with one step per line: "click A; wait 0.3" becomes two.
    /// A typed text must therefore not contain a semicolon followed by a blank.
    /// </summary>
    void Play(string steps) => Engine.Script.Play(game!.Host, steps.Replace("; ", "\n"));

    void Open()
    {
        test.Change("p_account", ("nickname", "Tavin"));
        game = new GameClient(test);
        game.Run(1);
        Play("click TavinIconSprite; wait 0.3");
    }

    /// <summary>
    /// Reads the saved row at each use, so it shows what the server holds now and not what it held
    /// when the test began.
    /// </summary>
    SavedRow Account => test.Data.Find("p_account", test.Client.Uid)!;

    [Theory]
    [InlineData("open_profile_info")]
    [InlineData("open_profile_battle")]
    [InlineData("open_profile_contents")]
    public void Others_see_what_a_player_has_opened_and_never_his_account(string closed)
    {
        // One option belongs to the battle part of the profile and the other to the contents part,
        // so each switch can be seen to hide its own and leave the other.
        foreach (var option in (State.OPTION[])[State.OPTION.ATTACK_UP, State.OPTION.QUEST_REWARD_UP]) test.Give("p_option", (int)option, ("value", 7_000_000));
        test.Change("p_info", ("play_time", 4000), ("report_chat_count", 3));
        test.Change("p_account", (closed, 0));
        Row seen = test.Join("second").Play("api/Profile/GetOtherPlayerInfoEX", ("player_uid", test.Client.Uid));

        Assert.Equal("", seen.Rows("p_account").Single().Text("account_id"));
        Assert.Equal(0, seen.Rows("p_info").Single().Int("report_chat_count"));
        // The play time disappears only with the info part. The account's id and the number of
        // reports, checked above, stay hidden whichever part is closed.
        Assert.Equal(closed == "open_profile_info" ? 0 : 4000, seen.Rows("p_info").Single().Int("play_time"));
        Assert.Equal(closed != "open_profile_battle", seen.Rows("p_option").Any(o => o.Int("option_id") == (int)State.OPTION.ATTACK_UP));
        Assert.Equal(closed != "open_profile_contents", seen.Rows("p_option").Any(o => o.Int("option_id") == (int)State.OPTION.QUEST_REWARD_UP));
    }

    [Fact]
    public void The_profile_of_a_neighbour_tells_how_far_he_is()
    {
        Open();
        Requests.LoadStageRanking(_ => { });
        game!.Run(0.3);
        p_stage_ranking best = Data.p_stage_ranking_list[0];
        // The ranking is searched by nickname, and Single demands that no second account bears the
        // same one.
        int uid = test.Data.Rows("p_account", ("nickname", best.nickname)).Single().Int("player_uid");
        Requests.GetTestInfo(uid, (code, account, info, options) => Scene.uiManager!.OtherUserPopupOpen(account!, info!, options));
        game.Run(0.3);
        ProfileCtr profile = Scene.uiManager!.otherUserProfileCtr!;
        Assert.Equal(best.nickname, profile.Child<Engine.Label>("StatView/Table/Player/Nickname").Text);
        Assert.EndsWith($"10-{best.stage}", profile.Child<Engine.Label>("StatView/Table/PlayInfo/Stage/Value").Text);
        Play("click OtherProfile/BtnClose");
        Assert.False(profile.Node.Active);
    }

    [Fact]
    public void The_player_changes_face_words_and_what_others_see()
    {
        // Rabbit is the origin of a costume that has its own id for each gender. The player is
        // given the costume by costume_id, but the saved face is the origin, as the check of
        // char_icon shows.
        int rabbit = PlayTest.World.r_costume_list.Find(c => c.origin_id == Rabbit && c.gender == 0)!.costume_id;
        test.Give("p_costume", rabbit, ("costume_level", 1));
        Open();
        // The first click closes the info part to others, which is saved as 0. The remaining ones
        // pick the second face in the list, and the choice closes the popup by itself.
        Play("click Profile/StatView/Table/Info/OpenButton; wait 0.2; click IconButton; wait 0.3; click IconPopup/Panel/ScrollView/Grid/ProfileIconList#2/Button; wait 0.3");
        Assert.Equal((0, Rabbit), (Account.Int("open_profile_info"), Account.Int("char_icon")));
        Assert.False(Scene.uiManager!.Child("Profile/IconPopup").Active);

        Play("click IntroButton; wait 0.3; click IntroPopup/Panel/Input; type Hello; click IntroPopup/Panel/BtnConfirm; wait 0.3");
        Assert.Equal("Hello", Account.Text("intro"));
        Assert.Equal("Hello", Scene.uiManager.Child<Engine.Label>("Profile/StatView/Table/Player/Intro").Text);
        Play("click IntroButton; wait 0.3; click IntroPopup/Panel/Input; type ☠; wait 0.1");
        // A sign that is not allowed already locks the button, so the text cannot even be sent.
        Assert.False(Scene.uiManager.Child("Profile/IntroPopup/Panel/BtnConfirm").Touchable);
        Play("back; back; back"); // the input, the popup, the profile
        Assert.Empty(Scene.BackButtonList);
    }

    [Fact]
    public void The_mark_of_a_chapters_reward_leads_to_its_land()
    {
        test.Change("p_stage", ("continent_id", 310102), ("chapter", 1), ("cur_stage", 3));
        // The chapter's id is the continent's followed by two digits for the chapter: 310102 and
        // 01. Having reached it, the player has the ten chapters of 310101 behind him.
        test.Change("p_info", ("last_chapter_id", 31010201));
        Open();
        // Fetches the reward of chapter 1 by request, so that nine are left for the clicks below
        // and the land is still marked at first.
        Requests.GetStageReward(310101, 1, _ => { });
        Play("click Profile/Button/Stage; wait 0.2");
        Node lands = Scene.uiManager!.Child("Profile/StageView/Continent");
        Assert.Equal("310101", string.Join(' ', Marked()));
        Play("click ContinentInfo; wait 0.2");
        for (int chapter = 2; chapter <= 10; chapter++) Play($"click ChapterInfo#{chapter}/Button; wait 0.2");
        Assert.Empty(Marked());

        // Pairs the nodes with the continents by position, so both must have the same order. Each
        // call looks at the marks anew.
        IEnumerable<int> Marked() => lands.Children.Zip(Data.r_continent_list).Where(land => land.First.Child("New").Active).Select(land => land.Second.continent_id);
    }

    [Fact]
    public void A_chapters_reward_is_marked_once_the_player_has_left_it_again()
    {
        test.Change("p_info", ("last_chapter_id", 31010102));
        Open();
        Node mark = Scene.uiManager!.Child("TopUI/TopInfo/TavinIconSprite/New");
        Assert.False(mark.Active);
        // Goes to the second chapter and confirms with yes. The mark is looked at on the same node
        // before and after, so it has to change without the profile being opened again.
        Play("click Profile/Button/Stage; wait 0.2; click ChapterInfo#2/Button; wait 0.2; click YesButton; wait 0.5");
        Assert.True(mark.Active);
    }

    [Fact]
    public void Who_has_not_begun_to_write_is_not_corrected()
    {
        Open();
        Play("click IntroButton; wait 0.3; click IntroPopup/Panel/Input; wait 0.1");
        Node popup = Scene.uiManager!.Child("Profile/IntroPopup/Panel"), warning = popup.Child("Warning");
        // An empty field that was only touched gives no warning, though there is nothing to
        // confirm yet.
        Assert.Equal((false, false), (warning.Active, popup.Child("BtnConfirm").Touchable));
        popup.Child<Field>("Input").Value = "a";
        Assert.False(warning.Active);
        // Empty once more, but now after a letter was written, and this time the warning appears.
        // No frame runs in between, so it has to follow the change of the value at once.
        popup.Child<Field>("Input").Value = "";
        Assert.True(warning.Active);
    }

    /// <summary>The guild's calendar gives points of experience.</summary>
    [Fact]
    public void No_bonus_of_a_guilds_member_is_two_thousand_per_cent()
    {
        Guild guild = GuildHome.Join(test);
        SavedRow calendar = test.Data.Rows("p_guild_treasure", ("guild_uid", guild.Uid), ("treasure_id", p_account.ExpTreasure)).Single();
        (calendar["treasure_level"], calendar["treasure_value"]) = (40, 2000);
        // Saved before Open, so that the game starts with the calendar at level 40 and value 2000.
        // Shown as a percentage, that value would read 2000%.
        test.Data.Save(calendar);
        Open();
        Assert.DoesNotContain("2000%", Scene.uiManager!.Child("Profile").All<Engine.Label>().Select(label => label.Text));
    }

    /// <summary>
    /// A sign that is not allowed, an empty text, and a face whose costume this player was not
    /// given.
    /// </summary>
    [Theory]
    [InlineData("SetIntroEX", "intro", "☠")]
    [InlineData("SetIntroEX", "intro", "")]
    [InlineData("ChangeIconEX", "icon_id", Rabbit)]
    public void The_server_keeps_no_word_and_no_face_that_a_player_may_not_have(string action, string key, object value)
    {
        // Kept as text, because Account reads the row again and the two states can then be
        // compared column by column.
        string before = Json.Text(Account);
        Assert.NotEqual(1, test.Client.Play("api/Profile/" + action, (key, value)).Int("rt_type"));
        Assert.Equal(before, Json.Text(Account));
    }

    [Fact]
    public void A_chapter_pays_once_and_can_be_walked_again()
    {
        // The player stands in chapter 3, so chapters 1 and 2 are finished and their rewards still
        // open: two payments are expected.
        test.Change("p_info", ("last_chapter_id", 31010103), ("stage", 4));
        test.Change("p_stage", ("chapter", 3), ("cur_stage", 4));
        Open();
        int dia = (int)test.Client.Balance(Items.Dia), reward = PlayTest.World.s_chapter_list.Single(r => r.item_id == Items.Dia).amount;
        Engine.Node mark = Scene.uiManager!.Child("TopUI/TopInfo/TavinIconSprite/New");
        Assert.True(mark.Active);
        Play("click Profile/Button/Stage; wait 0.2; click Chapter/ChapterInfo/Button; wait 0.3; click Chapter/ChapterInfo#2/Button; wait 0.3");
        Assert.Equal(dia + 2 * reward, test.Client.Balance(Items.Dia));
        Assert.False(mark.Active);

        // The first chapter is clicked again after it was paid. Now the click leads to a question,
        // and yes sends the player back to stage 1 of chapter 1.
        Play("click Chapter/ChapterInfo/Button; wait 0.3; click YesButton; wait 0.5");
        Assert.Equal((1, 1), (Data.p_stage.Chapter, Data.p_stage.Cur_Stage));
        // The game's own data was checked above; this asks whether the server has saved the step
        // back too.
        Assert.Equal(1, test.Data.Find("p_stage", test.Client.Uid)!.Int("chapter"));
        // Going back must not open the reward again, so the balance is still that of two payments.
        Assert.Equal(dia + 2 * reward, test.Client.Balance(Items.Dia));
    }
}
