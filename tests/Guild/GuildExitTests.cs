/*
 * Runs the guild screen in a GameClient while the player's membership is ended straight on the
 * server, and checks that the client notices, drops its guild data and closes the screen. The two
 * tables hold the taps that open a screen and the last tap that meets the lost guild; Lose plays
 * one row of them. The other tests let him learn of it without such a tap: by chat, by a
 * membership check after sleep, or not at all when he left of his own will. The client lives for a
 * whole test, so Lose has to bring it back outside before the next row starts.
 */
using Server;

namespace Tests;

/// <summary>Who is sent away, or whose guild is closed, while he is looking at it.</summary>
public sealed class GuildExitTests : IDisposable
{
    /// <summary>
    /// These are keys for Message.GetMessage, not texts. IsTold fills in the guild's name before it
    /// compares.
    /// </summary>
    const string TakenIn = "UI_GUILD_TAKEN_IN", SentAway = "GUILD_TEXT_FIRE_FROM_GUILD";
    const string Lobby = "Lobby/Info/Bottom/", Attendance = "AttendanceCheckPopup/Panel/Main/Buttons/", Members = "GuildMemberPopup/Panel/Main/";
    const string Chosen = Members + "Scrollview/Grid/GuildMemberItem#2/SelectButton", Places = "FoodGatheringPanel/Expedition/Scrollview/Grid/ExpeditionItem/Buttons/";

    /// <summary>What he has opened, and the tap by which he finds out.</summary>
    static readonly (string[] Opened, string Tap)[] OfLeaders =
    [
        ([], "TabButton/MissionButton/Normal"),
        (["TabButton/MissionButton/Normal"], "Mission/Scrollview/Grid/GuildMissionItem/GetButton"),
        ([], "TabButton/FoodGatheringButton/Normal"),
        (["TabButton/FoodGatheringButton/Normal"], Places + "FoodGatheringButton"),
        (["TabButton/FoodGatheringButton/Normal", "Time/ReflashButton"], "InitGatheringListPopup/Panel/Main/ConfirmButton"),
        (["TabButton/FoodGatheringButton/Normal", "TabButton/SupportButton/Normal"], Places + "GatheringSupportButton"),
        ([Lobby + "Buttons/AttendanceButton"], Attendance + "NormalAttendance"),
        ([Lobby + "Buttons/AttendanceButton", Attendance + "SpecialAttendance"], "SpecialAttendancePopup/Panel/Main/ConfirmButton"),
        ([Lobby + "Buttons/TreasureButton", "GuildTreasurePopup/Panel/Main/Scrollview/Grid/TreasureItem/UseableButton"], "PF_CommonYesNo/Panel/YesButton"),
        ([Lobby + "Buttons/EffectButton", "GuildLevelEffectPopup/Panel/CloseButton"], "TabButton/MissionButton/Normal"),
        ([Lobby + "MemberCount", Members + "GuildViceMasterButton/FireButton", Chosen], "GuildManagingConfirmPopup/Panel/Main/ConfirmButton"),
        ([Lobby + "MemberCount", Members + "GuildViceMasterButton/Leave"], "GuildLeaveConfirmPopup/Panel/Main/ConfirmButton"),
        (["GuildManagementButton", "GuildJoinConditionSet/SettingButton"], "GuildJoinConditionPopup/Panel/Main/ConfirmButton"),
        (["GuildManagementButton", "JoinManaging/SettingButton"], "RequestJoinUserItem/Buttons/ConfirmButton"),
        (["GuildManagementButton", "JoinManaging/SettingButton"], "RequestJoinUserItem/Buttons/CancelButton"),
    ],
    OfMaster =
    [
        ([Lobby + "MemberCount", Members + "GuildMasterButton/ViceMasterManaging", Chosen], "GuildManagingConfirmPopup/Panel/Main/ConfirmButton"),
        ([Lobby + "MemberCount", Members + "GuildMasterButton/GuildMasterAbandonment", Chosen], "GuildManagingConfirmPopup/Panel/Main/ConfirmButton"),
        (["GuildManagementButton", "ViceMasterAuthoritySetting/SettingButton"], "ViceGuildMasterManagementPopup/Panel/Main/ConfirmButton"),
        (["GuildManagementButton", "GuildDisband/SettingButton"], "GuildDismantlingConfirmPopup/Panel/Main/ConfirmButton"),
    ];

    readonly PlayTest test = PlayTest.Start();
    readonly GameClient game;

    /// <summary>
    /// The purse and account are written before the client is made, so it starts with them.
    /// MayDiffer is on throughout, since the tests change the guild on the server behind the
    /// client's back.
    /// </summary>
    public GuildExitTests()
    {
        test.SetItem(Items.Dia, 1000);
        test.Change("p_account", ("nickname", "walker"), ("player_level", 300));
        game = new(test) { MayDiffer = true };
    }

    /// <summary>
    /// The client goes first, because it was built on the PlayTest.
    /// </summary>
    public void Dispose()
    {
        game.Dispose();
        test.Dispose();
    }

    /// <summary>
    /// Each row ends with Leave called on the server's Guild, so the client has sent nothing itself
    /// and still believes he is a member when the last tap comes.
    /// </summary>
    [Fact]
    public void Who_is_sent_away_is_led_out_from_every_screen_to_the_guilds_door()
    {
        foreach (var (opened, tap) in OfLeaders) Lose(GUILD_TIER.VICE_MASTER, opened, tap, guild => guild.Leave(test.Client.Uid));
    }

    /// <summary>
    /// A master loses his guild through Close instead of Leave. The rows are screens for a master's
    /// own orders; in the last one he confirms the disbanding of a guild that is already gone.
    /// </summary>
    [Fact]
    public void So_is_a_master_whose_guild_was_closed_elsewhere()
    {
        foreach (var (opened, tap) in OfMaster) Lose(GUILD_TIER.MASTER, opened, tap, guild => guild.Close());
    }

    /// <summary>So does who is taken in, even if his connection was gone just then.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_only_looks_on_hears_of_it_through_the_chat(bool isAtTheGuilds)
    {
        // Null means that he joins later, once the chat is connected. In the other case he is a
        // member before the chat connects, so the connection itself has to bring the news.
        Guild? guild = isAtTheGuilds ? null : GuildHome.Join(test);
        if (isAtTheGuilds) Scene.uiManager!.GuildOpen();
        game.Chats = true;
        ChatManager.Ins.Connect();
        ChatPlayer.Until(() => ChatManager.Ins.IsConnected, () => game.Run(0.02));
        game.Run(1);
        guild ??= GuildHome.Join(test);
        // Entry 3 of the channel list is filled while he is in a guild and empty after he has
        // left, so it shows here that the news has come. Waiting on the condition in steps of 0.02
        // avoids guessing how long the chat takes.
        ChatPlayer.Until(() => ChatManager.Ins.channelList[3] != "", () => game.Run(0.02));
        game.Run(0.1);
        // The guild's data arrives in both cases, but the main panel may only show if he had the
        // guild screen open. Being taken in must not open it for him.
        Assert.Equal((guild.Uid, isAtTheGuilds), (Data.Guild!.guild_uid, Scene.uiManager!.Child("Guild/BasePanel/MainPanel").IsShown));
        game.Run(1);
        guild.Leave(test.Client.Uid);
        ChatPlayer.Until(() => Data.Guild == null, () => game.Run(0.02));
        game.Run(0.1);
        Assert.False(Scene.uiManager.Panel<GuildCtr>()!.Node.IsShown);
        Assert.Equal("", ChatManager.Ins.channelList[3]);
        // Whoever stood at the guilds sees the main panel appear, so the message is expected only
        // in the other case. It has to be closed before the next check, which looks for a popup of
        // the same name.
        if (!isAtTheGuilds) IsTold(TakenIn, guild);
        IsTold(SentAway, guild);
    }

    [Fact]
    public void Who_has_asked_neighbours_hears_of_it_while_he_plays()
    {
        var s = new Session(test.Server, test.Data, new Passwords());
        NeighbourGuilds.Gather(s);
        // A guild that needs permission is picked so that Ask leaves a request behind instead of
        // taking him in at once.
        Guild guild = Guild.Of(s, test.Data.Rows("p_guild").First(row => row.Int("join_type") == (int)JOIN_TYPE.NEED_PERMISSION));
        guild.Ask(test.Client.Uid);
        game.Chats = true;
        ChatManager.Ins.Connect();
        ChatPlayer.Until(() => ChatManager.Ins.IsConnected, () => game.Run(0.02));
        // Two hours are 7200 seconds of play, in which the neighbours can answer the request.
        game.Run(2 * 60 * 60);
        ChatPlayer.Until(() => PopupManager.Ins.IsOpen, () => game.Run(0.02));
        IsTold(TakenIn, guild);
    }

    /// <summary>Once, though the chat finds the server again, too.</summary>
    [Fact]
    public void Whose_machine_has_slept_hears_of_it_when_he_is_back()
    {
        // The client was started in the constructor, so it knows nothing of this joining until
        // Wake.
        Guild guild = GuildHome.Join(test);
        Wake();
        IsTold(TakenIn, guild);
        // IsTold has closed the one message, so a popup still open here would be a second telling.
        Assert.False(PopupManager.Ins.IsOpen);
        guild.Leave(test.Client.Uid);
        Wake();
        IsTold(SentAway, guild);

        // Sleeps for an hour, calls the membership check directly, then runs two seconds so that
        // the answer and its message can arrive.
        void Wake()
        {
            game.Sleep(TimeSpan.FromHours(1));
            Scene.uiManager!.Panel<GuildCtr>()!.CheckMembership();
            game.Run(2);
        }
    }

    /// <summary>
    /// Compares the whole text and then closes the message, so that the next check can't find this
    /// one again.
    /// </summary>
    void IsTold(string keyword, Guild guild)
    {
        Assert.Equal(Message.GetMessage(keyword, [guild.Name]), Scene.popup_top.Child<Label>("PF_CommonMsg/Panel/Label").Text);
        Tap("PF_CommonMsg/Panel/CloseButton");
    }

    /// <summary>Whoever leaves isn't told afterwards that he was sent away: neither when he taps on, nor by what he had asked before.</summary>
    /// <param name="slow">What the server takes long to answer.</param>
    [Theory]
    [InlineData("GuildLeave", "AnchorCenter/GuildMemberPopup/Panel/CloseButton", "MainPanel/" + Lobby + "Buttons/AttendanceButton", "AnchorCenter/" + Attendance + "NormalAttendance")]
    [InlineData("GuildMissionCheck")]
    public void Who_leaves_on_a_slow_line_has_done_so_himself(string slow, params string[] then)
    {
        GuildHome.Join(test);
        Scene.uiManager!.GuildOpen();
        game.Run(1);
        Node guild = Scene.uiManager.Panel<GuildCtr>()!.Node.Child("BasePanel");
        var answer = new TaskCompletionSource();
        // Only the way back of one path is held, for instance api/Guild/GuildLeaveEX. The request
        // still reaches the server, and null lets all else pass.
        game.Way = (path, back) => back && path == $"api/Guild/{slow}EX" ? answer.Task : null;
        Data.GuildMissionMonsterKill = 5;
        // The mission tab comes before the leaving, so that a held GuildMissionCheck is already
        // under way when he goes. The taps in "then" follow the confirmation, while the answer to
        // GuildLeave is still out.
        foreach (string button in (string[])["MainPanel/TabButton/MissionButton/Normal", "MainPanel/TabButton/LobbyButton/Normal", "MainPanel/" + Lobby + "MemberCount",
            "AnchorCenter/" + Members + "GuildMemberButton/Leave", "AnchorCenter/GuildLeaveConfirmPopup/Panel/Main/ConfirmButton", .. then]) game.Touch(guild.Child(button), 0.5);
        // The hold is lifted before the answer is released, so whatever the client asks next isn't
        // caught by it.
        game.Way = null;
        answer.SetResult();
        game.Run(2);
        Assert.True(Data.Guild == null && !guild.IsShown);
        // The attendance he tapped while his leaving was unanswered must not have been sent, or
        // the server would have refused it as from a stranger.
        Assert.DoesNotContain("api/Guild/GuildAttendanceEX", game.Sent);
        Assert.Null(Scene.popup_top.Find("PF_CommonMsg"));
    }

    /// <summary>
    /// Plays one row: joins, prepares something to tap for every screen, opens the screen, ends the
    /// membership, taps once more, then checks the way out and back in.
    /// </summary>
    void Lose(GUILD_TIER tier, string[] opened, string tap, Action<Guild> end)
    {
        Guild guild = GuildHome.Join(test);
        if (tier == GUILD_TIER.MASTER) guild.MakeMaster(test.Client.Uid);
        else guild.SetTier(guild.Member(test.Client.Uid)!, tier);
        guild.Save(("guild_flag", 10_000));
        // A neighbour without a guild asks to join, so that the rows about requests find a
        // RequestJoinUserItem.
        guild.Ask(test.Data.Rows("s_neighbour").First(n => test.Data.Count("p_guild_member", ("player_uid", n["player_uid"])) == 0).Int("player_uid"));
        // With get_reward at 1 a mission's reward is ready to take, which gives the GetButton row
        // something to ask for.
        foreach (var mission in test.Data.Rows("p_guild_mission", ("player_uid", test.Client.Uid)))
        {
            mission["get_reward"] = 1;
            test.Data.Save(mission);
        }
        Scene.uiManager!.GuildOpen();
        game.Run(1);
        foreach (string button in opened) Tap(button);
        // The end must fall between the opening taps and the last one; any earlier and the screen
        // might never open.
        end(guild);
        Tap(tap);

        Assert.True(Data.Guild == null && !Scene.uiManager.Panel<GuildCtr>()!.Node.IsShown, $"{tap} leads nowhere");
        // The message may be absent, but if it is there it must name this guild. It is closed so
        // that it doesn't lie over the next taps.
        if (Scene.popup_top.Find("PF_CommonMsg") is { } message)
        {
            Assert.Contains(guild.Name, message.Child<Label>("Panel/Label").Text);
            Tap("PF_CommonMsg/Panel/CloseButton");
        }
        // Opening the guild screen again must lead to the choice of guilds, not to the old hall.
        // Closing it afterwards leaves the client ready for the next row.
        Scene.uiManager.GuildOpen();
        game.Run(1);
        Tap("JoinSelect/GuildJoinButton");
        Tap("GuildListPanel/Title/CloseButton");
        Scene.uiManager.Panel<GuildCtr>()!.CloseGuildPanel();
        Assert.Equal(0, game.Host.Log.Errors);
    }

    /// <summary>
    /// The second of waiting gives the request and its answer time before the next step.
    /// </summary>
    void Tap(string button) => Script.Play(game.Host, $"click {button}\nwait 1");
}
