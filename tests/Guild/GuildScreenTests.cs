/*
 * Plays the guild's panels in a running game client against a test server, mostly by scripts of
 * clicks, waits and typing. A test prepares the server's rows first, then starts the client,
 * drives the screen and compares what is shown with the tables or the game's Data. The scripts
 * name buttons by their paths in the scene and depend on the step before, so a renamed node or a
 * step left out breaks what follows. Time passes in the game through Run, Sleep and the scripts'
 * waits.
 */
using static Model.State;

namespace Tests;

/// <summary>The guild's screens, played through the buttons.</summary>
public sealed class GuildScreenTests
{
    [Fact]
    public void The_player_is_never_absent_in_his_own_row()
    {
        using PlayTest test = PlayTest.Start();
        test.Change("p_account", ("nickname", "me"), ("player_level", 300));
        GuildHome.Join(test);
        using var game = new GameClient(test);
        // Three hours go by without a click, so a row that reckoned from an old connect time would
        // show more than an hour.
        game.Sleep(TimeSpan.FromHours(3));
        Scene.uiManager!.GuildOpen();
        Script.Play(game.Host, "wait 1\nclick MemberCount\nwait 1");
        // The nickname given above finds his own row; Single fails if it is missing or shown
        // twice.
        var own = Scene.uiManager.Node.All<GuildMemberItemCtr>().Single(row => row.Node.IsShown && row.Child<Label>("Line/Top/NameLabel").Text == "me");
        Assert.Equal(Message.GetMessage("COMMON_WITHIN_AN_HOUR"), own.Child<Label>("Line/Bottom/ConnectTimeLabel").Text);
    }

    [Fact]
    public void The_hall_is_there_before_the_server_has_answered()
    {
        using PlayTest test = PlayTest.Start();
        GuildHome.Join(test);
        int costume = PlayTest.World.r_costume_list[^1].costume_id;
        test.Give("p_costume", costume, ("wear", 0));
        // Just the price of the new nickname below.
        test.SetItem(Items.Dia, 300);
        using var game = new GameClient(test, bundles: [Studio.Project.Build("skeletons")]);
        game.Run(1);
        Requests.CostumeWear(costume, static _ => { });
        // Sent without the buttons, so the callback itself takes the 300 off the game's purse.
        Requests.UpdateNickname(300, "Tavin7", static _ => Data.MinusDia(300));
        game.Run(1);
        Assert.Equal("Tavin7", GuildCtr.Me.player_name);
        Scene.uiManager!.GuildOpen();
        Node hall = Scene.uiManager.Child("Guild/BasePanel/MainPanel/Lobby");
        Assert.True(hall.Child("Info").IsShown);
        // Taken before the game runs on, so it holds what the hall shows without an answer from
        // the server.
        var people = People();
        game.Run(1);
        Assert.Equal(people, People()); // nobody turns round, starts or changes when the answer comes

        Scroll log = hall.Child<Scroll>("EventLog/Log/Scrollview");
        // Scrolled to the end, so that a reload which goes back to the start would be noticed.
        log.MoveTo(log.Most);
        // In a log too short to scroll, the check after the reload would say nothing about being
        // thrown back.
        Assert.True(log.Offset > 0);
        Scene.uiManager.Reload();
        game.Run(1);
        Assert.True(log.Offset > 0, "who reads on is thrown back");

        (Figure?, bool)[] People() => [.. hall.Child("Room/Member").All<FigureView>().Where(f => f.Node.IsShown).Select(f => (f.Figure, f.Mirrored))];
    }

    [Theory]
    [InlineData("KR")]
    [InlineData("JP")]
    public void Every_button_from_the_door_to_the_last_good_bye(string language)
    {
        using PlayTest test = PlayTest.Start();
        test.SetItem(Items.Dia, 5000);
        test.Change("p_account", ("nickname", "불씨지기"), ("player_level", 320));
        using var game = new GameClient(test);
        // Set before the main scene is loaded, so that the scene starts in the language under
        // test.
        game.Host.Preferences.Set("Translation", language);
        Scene.LoadScene(SceneManager.S_MAIN_SCENE);
        game.Run(3);
        void Play(string steps) => Script.Play(game.Host, steps);
        Scene.uiManager!.GuildOpen();
        Play("""
        wait 1
        click JoinSelect/GuildJoinButton
        wait 1
        click GuildListPanel/Buttons/SearchButton
        wait 1
        click GuildSearchPopup/Panel/Main/TextInput
        type 기사
        wait 0.5
        click GuildSearchPopup/Panel/Main/SearchButton
        wait 1
        click GuildListPanel/Buttons/RefreshButton
        wait 1
        """);
        // A guild with join_type 0 only takes requests, so the join below waits in the list, where
        // it can be looked at and cancelled. A guild that is open to all would make him a member
        // at once and end the way to founding his own.
        var ask = test.Data.Rows("p_guild").Find(g => g.Int("join_type") == 0)!.Text("guild_name");
        Play($"""
        click GuildListPanel/Buttons/SearchButton
        wait 0.5
        click GuildSearchPopup/Panel/Main/TextInput
        type {ask}
        click GuildSearchPopup/Panel/Main/SearchButton
        wait 1
        click GuildListPanel/Scrollview/Table/GuildListItem/JoinButton
        wait 1
        click GuildInfoPopup/Panel/Main/JoinButton
        wait 1
        click GuildJoinConfirmPopup/Panel/Main/ConfirmButton
        wait 1
        click WaitToJoinGuildListPanel/Scrollview/Table/WaitToJoinItem/Buttons/InfoButton
        wait 1
        click GuildInfoPopup/Panel/CloseButton
        wait 0.5
        click WaitToJoinGuildListPanel/Scrollview/Table/WaitToJoinItem/Buttons/CancelButton
        wait 1
        click GuildJoinCancelPopup/Panel/Main/ConfirmButton
        wait 1
        click WaitToJoinGuildListPanel/Title/CloseButton
        wait 1
        click GuildListPanel/Title/CloseButton
        wait 1
        click JoinSelect/GuildCreateButton
        wait 1
        click GuildCreatePopup/Panel/Main/GuildNameInput/NameInput
        type 등대!
        wait 0.5
        """);
        // Replaces the typed name, whose "!" is not allowed, with a valid one; typing again would
        // start from the text already there.
        Scene.uiManager!.Node.All<GuildCreatePopupCtr>().Single().Child<Field>("Panel/Main/GuildNameInput/NameInput").Value = "등대지기들";
        // The level is typed twice, first as a plain 1 and then in full-width digits, with the
        // check box clicked on and back after each. The second entry is the one that must count
        // when the guild is created.
        Play("""
        click GuildCreatePopup/Panel/Main/JoinCondition/LimitLevel/LevelInput
        type 1
        click GuildCreatePopup/Panel/Main/JoinCondition/Condition/CheckBox
        wait 0.3
        click GuildCreatePopup/Panel/Main/JoinCondition/Condition/CheckBox
        click GuildCreatePopup/Panel/Main/JoinCondition/LimitLevel/LevelInput
        type ２５０
        click GuildCreatePopup/Panel/Main/JoinCondition/Condition/CheckBox
        wait 0.3
        click GuildCreatePopup/Panel/Main/JoinCondition/Condition/CheckBox
        wait 0.5
        click GuildCreatePopup/Panel/Main/CreateButton
        wait 2
        """);
        var row = test.Data.Find("p_guild", Data.Guild!.guild_uid)!;
        // ２５０ in full-width digits must arrive in the table as the number 250.
        Assert.Equal(250, row.Int("join_level_type"));
        // With these times a day in the past, applicants are there for the next script, though no
        // client in this test asks to join. The row has to be saved before the management panel is
        // opened.
        row["guild_create_time"] = row["next_applicant"] = test.Now.AddDays(-1);
        test.Data.Save(row);
        GuildCtr ctr = Scene.uiManager!.Panel<GuildCtr>()!;
        ctr.Panel<GuildManagementPopupCtr>().Open();
        Play("""
        wait 1
        click GuildJoinConditionSet/SettingButton
        wait 1
        click GuildJoinConditionPopup/Panel/Main/ConfirmButton
        wait 1
        click ViceMasterAuthoritySetting/SettingButton
        wait 1
        click FireMember/CheckBox
        click ViceGuildMasterManagementPopup/Panel/Main/ConfirmButton
        wait 1
        click JoinManaging/SettingButton
        wait 1
        click RequestJoinUesrListPanel/Scrollview/Table/RequestJoinUserItem/Buttons/ConfirmButton
        wait 1
        click RequestJoinUesrListPanel/Scrollview/Table/RequestJoinUserItem/Buttons/CancelButton
        wait 1
        """);
        // How many applicants are left is not fixed, so they are confirmed one by one until no row
        // is shown; Find may also give null, which ends the loop as well.
        while (Scene.uiManager!.Find("Guild/BasePanel/RequestJoinUesrListPanel/Scrollview/Table/RequestJoinUserItem") is { IsShown: true }) Play("""
        click RequestJoinUesrListPanel/Scrollview/Table/RequestJoinUserItem/Buttons/ConfirmButton
        wait 1
        """);
        // The order matters: the founder dismisses a member, appoints a vice master and hands over
        // the mastership while he still has the master's buttons, and only then leaves by the
        // member's button. This takes at least two other members, as one is gone after the first
        // step.
        Play("""
        click RequestJoinUesrListPanel/Title/CloseButton
        wait 1
        click MemberManagement/SettingButton
        wait 1
        click GuildMasterButton/FireButton
        wait 0.5
        click GuildMemberPopup/Panel/Main/Scrollview/Grid/GuildMemberItem/SelectButton
        wait 1
        click GuildManagingConfirmPopup/Panel/Main/ConfirmButton
        wait 1
        click GuildMasterButton/ViceMasterManaging
        wait 0.5
        click GuildMemberPopup/Panel/Main/Scrollview/Grid/GuildMemberItem/SelectButton
        wait 1
        click GuildManagingConfirmPopup/Panel/Main/ConfirmButton
        wait 1
        click GuildMemberPopup/Panel/Main/SortButton
        wait 1
        click RankButton/NormalButton
        click DecendingButton/NormalButton
        wait 0.5
        click GuildSortPopup/Panel/Main/ConfirmButton
        wait 1
        click GuildMasterButton/GuildMasterAbandonment
        wait 0.5
        click GuildMemberPopup/Panel/Main/Scrollview/Grid/GuildMemberItem/SelectButton
        wait 1
        click GuildManagingConfirmPopup/Panel/Main/ConfirmButton
        wait 1
        click GuildMemberButton/Leave
        wait 1
        click GuildLeaveConfirmPopup/Panel/Main/ConfirmButton
        wait 1
        """);
        Assert.Null(Data.Guild);
        // The guild lives on without its founder, so its master, its counts and its members' names
        // must still agree.
        GuildRules.Check(test);
        Assert.Equal(0, game.Host.Log.Errors);
    }

    [Fact]
    public void The_treasures_of_the_guild_work_from_the_first_moment_to_the_last()
    {
        using PlayTest test = PlayTest.Start();
        test.Change("p_account", ("nickname", "불씨지기"), ("player_level", 320));
        // Played for its effect on the server, as the answer is dropped: the search in p_guild
        // below needs guilds to choose from.
        test.Client.Play("api/Guild/GuildRecommendListEX");
        using var game = new GameClient(test);
        List<OPTION> told = [];
        // Collects the option that each notice carries as its first value, so the test sees which
        // bonuses were announced.
        Events.AddListener(EVENT_TYPE.GUILD_TREASURE_UPDATE, (_, _, values) => told.Add((OPTION)values[0]!));
        // join_type 1 and level 0 let him in at once, so the single request below already makes
        // him a member.
        int open = test.Data.Rows("p_guild").Find(g => g.Int("join_type") == 1 && g.Int("join_level_type") == 0 && g.Int("guild_level") == 8)!.Int("guild_uid");
        Requests.GuildRequest(open, (_, _) => { });
        game.Run(1);
        Assert.Contains(OPTION.ATTACK_UP, told);
        // Emptied so that the last check can only be met by a notice that came with the leaving.
        told.Clear();
        Requests.GuildLeave(GuildCtr.Me, isFire: false, _ => { });
        game.Run(1);
        Assert.Contains(OPTION.ATTACK_UP, told);
    }
}
