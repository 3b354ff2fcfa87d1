/*
 * Plays a member's day in the guild hall with scripted clicks and compares what the client holds
 * with what the server has stored. The constructor puts the player into a neighbours' guild as
 * vice master; Play starts the client at its first call, so a test can still change server data
 * before that. The clock begins a minute before the weekly change, which the mission test lets
 * pass. Between scripts the tests reach into the server through guild and test.Data, to do what
 * other players or long waiting would do.
 */
using Server;

namespace Tests;

/// <summary>What a member does in his guild's screen.</summary>
public sealed class GuildHallTests : IDisposable
{
    const string Lobby = "Lobby/Info/Bottom/Buttons/";

    // A minute before the week ends.
    readonly PlayTest test = PlayTest.Start(at: new(2026, 5, 18, 4, 59, 0));
    readonly Guild guild;
    /// <summary>
    /// Stays null until the first Play, and Dispose allows for a test that never got so far.
    /// </summary>
    GameClient? game;

    /// <summary>
    /// The 100 Dia pay for the special attendance and the 400 flags for the treasure. Both are set
    /// before any client exists.
    /// </summary>
    public GuildHallTests()
    {
        test.SetItem(Items.Dia, 100);
        test.Change("p_account", ("nickname", "walker"), ("player_level", 300));
        guild = GuildHome.Join(test, GUILD_TIER.VICE_MASTER);
        guild.Save(("guild_flag", 400));
    }

    public void Dispose()
    {
        game?.Dispose();
        test.Dispose();
    }

    /// <summary>
    /// The first call makes the client and opens the guild screen, giving each a second to load.
    /// Later calls go on with the same client, wherever the last script left it.
    /// </summary>
    void Play(string steps)
    {
        if (game == null)
        {
            game = new(test);
            game.Run(1);
            Scene.uiManager!.GuildOpen();
            game.Run(1);
        }
        Script.Play(game.Host, steps);
    }

    /// <summary>
    /// Looked up at each use, so a check after a script reads the member's present row.
    /// </summary>
    SavedRow Me => guild.Member(test.Client.Uid)!;

    [Fact]
    public void He_attends_and_raises_a_treasure()
    {
        Play($"""
            click {Lobby}AttendanceButton
            click AttendanceCheckPopup/Panel/Main/Buttons/SpecialAttendance
            click SpecialAttendancePopup/Panel/Main/ConfirmButton
            wait 2
            back
            wait 0.5
            click {Lobby}TreasureButton
            wait 0.5
            click GuildTreasurePopup/Panel/Main/Scrollview/Grid/TreasureItem/UseableButton
            wait 0.5
            click Panel/YesButton
            wait 1
            """);
        // The special attendance takes 20 of the 100 Dia, which leaves 80.
        Assert.Equal((1, 80), (Me.Int("attendance_special"), (int)Data.GetMarkItemAmount(Items.Dia)));
        // The client's level must match the stored one, and the history must name him and carry
        // the treasure's uid in event_value1.
        p_guild_treasure raised = Data.p_guild_treasure_list[0];
        Assert.Equal(raised.treasure_level, test.Data.Find("p_guild_treasure", raised.treasure_uid)!.Int("treasure_level"));
        Assert.Contains(test.Data.Rows("p_guild_history", ("guild_uid", guild.Uid)), h => h.Int("event_value1") == raised.treasure_uid && h.Int("player_uid") == test.Client.Uid);
    }

    [Fact]
    public void He_takes_a_missions_reward_and_sees_the_next_days_missions_by_themselves()
    {
        // The first mission gets an id the game no longer knows. The list must still open, and the
        // test goes on with the second one.
        SavedRow gone = test.Data.Rows("p_guild_mission", ("player_uid", test.Client.Uid))[0];
        gone["mission_id"] = 7; // an update has taken it out
        test.Data.Save(gone);
        Play("click TabButton/MissionButton/Normal\nwait 1");
        // The progress is reported by a direct request, so the script leaves the tab and comes
        // back to see the button.
        Requests.GuildMissionCheck(MissionId.GuildWaffles, 3);
        game!.Run(1);
        Play("""
            click TabButton/LobbyButton/Normal
            click TabButton/MissionButton/Normal
            wait 1
            click Mission/Scrollview/Grid/GuildMissionItem#2/GetButton
            wait 2
            back
            """);
        // 2 stands for a reward already taken. Index 1 is the same mission as GuildMissionItem#2
        // in the script.
        Assert.Equal(2, Data.p_guild_mission_list[1].get_reward);
        int done = Data.Guild!.mission_clear_count;
        Assert.NotEqual(0, done);

        // The clock began at 4:59:00, so 70 seconds alone carry it past 5:00. Without a tap the
        // missions must be new, the guild's count lower and the next weekly reset more than six
        // days off.
        game.Run(70);
        Assert.All(Data.p_guild_mission_list, mission => Assert.Equal(0, mission.get_reward));
        Assert.True(Data.Guild!.mission_clear_count < done);
        Assert.True(Data.SecondsUntil(Data.GuildSystem.group_mission_reset_time) > 6 * 86400);
    }

    [Fact]
    public void Who_gathers_food_walks_on_when_there_is_news()
    {
        Play("""
            click TabButton/FoodGatheringButton/Normal
            wait 1
            click Expedition/Scrollview/Grid/ExpeditionItem/Buttons/FoodGatheringButton
            wait 3
            """);
        // The node is kept across Reload, so the same friend must have walked on. Had the stage
        // been built anew or the walk begun again, X would not have grown past the noted place.
        Node friend = Scene.uiManager!.Child("Guild/BasePanel/FoodGatheringPanel/Expedition/Scrollview/Grid/ExpeditionItem/ExpeditionStage/Friend");
        float way = friend.X;
        Scene.uiManager.Reload();
        game!.Run(1);
        Assert.True(friend.X > way);
    }

    /// <summary>What the other tests of guilds don't tap.</summary>
    [Theory]
    [InlineData("KR")]
    [InlineData("JP")]
    public void Every_other_button_up_to_the_guilds_end(string language)
    {
        const string places = "Expedition/Scrollview/Grid/ExpeditionItem/Buttons/", close = "wait 3\nback\nwait 0.5\n";
        // A script that only waits, because the client has to exist before its language and
        // MayDiffer can be set.
        Play("wait 0.1");
        game!.MayDiffer = true; // the clock is turned under his feet
        game.Host.Preferences.Set("Translation", language);
        // Replaces the vice master's rank from the constructor, since disbanding at the end is for
        // a master.
        guild.MakeMaster(test.Client.Uid);
        guild.Save(("join_type", (int)JOIN_TYPE.NEED_PERMISSION)); // nobody comes in unasked
        SavedRow other = guild.Members.Find(m => m.Int("player_uid") != test.Client.Uid)!;
        // Old food is cleared away, so that the Single below and the count of rows in state 1 meet
        // only what this test makes.
        foreach (var food in test.Data.Rows("p_guild_product")) test.Data.Delete("p_guild_product", ("product_uid", food["product_uid"]));
        // The screen was opened by the first Play, before the guild was changed on the server, so
        // it is opened again.
        Scene.uiManager!.GuildOpen();
        Play($"""
            wait 1
            click {Lobby}EffectButton
            click LevelSelecter/RightButton
            click LevelSelecter/LeftButton
            click LevelSelecter/LeftButton
            back
            click Lobby/Info/Master/MasterButton/GuildNoticeButton
            wait 0.5
            click WriteNoticePopup/Panel/Main/InputText
            type 雨の日も\n
            click WriteNoticePopup/Panel/Main/ConfirmButton
            wait 1
            click GuildManagementButton
            wait 1
            click GuildCommentSet/SettingButton
            wait 0.5
            click WriteCommentPopup/Panel/Main/InputText
            type [ff0000]집합\n
            click WriteCommentPopup/Panel/Main/ConfirmButton
            wait 1
            back
            click {Lobby}AttendanceButton
            click AttendanceCheckPopup/Panel/Main/Buttons/NormalAttendance
            {close}
            click TabButton/FoodGatheringButton/Normal
            wait 1
            click {places}FoodGatheringButton
            wait 1
            """);
        // The other member offers food and sets out on the server, which gives the support tab an
        // expedition to help with.
        guild.OfferFood(other, [(Ids.FirstCompanion, 0)]); // nobody else was gathering when he came
        guild.Start(other, test.Data.Rows("p_guild_product", ("player_uid", other["player_uid"])).Single());
        Play($"""
            click TabButton/SupportButton/Normal
            wait 1
            click {places}GatheringSupportButton
            wait 1
            click TabButton/GatheringButton/Normal
            wait 0.5
            click Time/ReflashButton
            wait 0.5
            click InitGatheringListPopup/Panel/Main/ConfirmButton
            wait 1
            """);
        // Both expeditions under way, his own and the one he supports, are moved a day back so
        // that they count as finished without waiting.
        foreach (var food in test.Data.Rows("p_guild_product", ("product_state", 1)))
        {
            food["product_start_time"] = test.Now.AddDays(-1);
            test.Data.Save(food);
        }
        Play($"""
            back
            wait 0.5
            click TabButton/FoodGatheringButton/Normal
            wait 1
            click {places}FoodGatheringCompleteButton
            {close}
            click TabButton/SupportButton/Normal
            wait 1
            click {places}GatheringSupportCompleteButton
            {close}
            back
            """);
        Assert.Equal(1, Assert.Single(test.Data.Rows("p_guild_product", ("product_state", 1))).Int("supprot_get_reward")); // the other one's share waits for him
        // The script typed this with \n behind it, but the stored notice ends without a line
        // break.
        Assert.Equal("雨の日も", Data.Guild!.guild_notice);
        // Only the end is compared, so an earlier comment may stand in front of what was typed.
        Assert.EndsWith("[ff0000]집합", Data.Guild.guild_comment);

        // A master can't disband while others are in the guild, so they leave first.
        foreach (var member in guild.Members.Where(m => m.Int("player_uid") != test.Client.Uid)) guild.Leave(member.Int("player_uid"));
        Play("""
            wait 1
            click GuildManagementButton
            wait 1
            click GuildDisband/SettingButton
            wait 0.5
            click GuildDismantlingConfirmPopup/Panel/Main/ConfirmButton
            wait 1
            """);
        Assert.Null(Data.Guild);
        Assert.Equal(0, game.Host.Log.Errors);
    }
}
