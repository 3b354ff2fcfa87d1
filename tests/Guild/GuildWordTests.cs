/*
 * Checks which message the guild's screens show when the server's state has changed behind the
 * game's back. The game on the screen plays for me, while other and further players act through
 * their own clients, directly at the server. Most tests follow one path: build the guild, open the
 * game, bring up a question or a list, change something at the server, then click on and read
 * Said. Whatever the game should know from the start has to be done before Open, and whatever it
 * should not know yet after it.
 */
using Server;
using SkiaSharp;

namespace Tests;

/// <summary>Whoever is sent away, turned down or too late in a guild's matters is told what isn't so, or nothing at all.</summary>
public sealed class GuildWordTests : GuildPlayers
{
    readonly TestClient me, other;

    /// <summary>
    /// The name "first" makes me the test's own client, the one that GameClient plays for.
    /// </summary>
    public GuildWordTests() => (me, other) = (Player("first"), Player("other"));

    static GuildCtr Screen => Scene.uiManager!.Panel<GuildCtr>()!;

    /// <summary>
    /// Null when no message is open, which some cases expect.
    /// </summary>
    static string? Said => Scene.popup_top.Find("PF_CommonMsg")?.Child<Label>("Panel/Label").Text;

    GameClient Open()
    {
        // Other players and rows written by hand change the server while this game runs, so the
        // two may disagree for a while.
        var game = new GameClient(Test) { MayDiffer = true };
        Scene.uiManager!.GuildOpen();
        game.Run(1);
        return game;
    }

    [Fact]
    public void A_question_does_not_outlive_the_membership()
    {
        Gather(other, me);
        // A plain member may not raise a treasure, so he is made vice master to get as far as the
        // question.
        Code(other, "GuildAppointmentViceMaster", Member(me), ("flag", 1));
        using GameClient game = Open();
        // Changed in the game alone, which is enough to bring up the question; the purchase is
        // never confirmed.
        Data.Guild!.guild_flag = 1000;
        Script.Play(game.Host, "click TreasureButton\nwait 0.5\nclick Grid/TreasureItem/UseableButton\nwait 0.5");
        Code(other, "GuildLeave", Member(me), ("is_fire", 1));
        Assert.NotNull(Scene.popup_top.Find("PF_CommonYesNo"));
        // Read now, while the membership is still known to the game; the message must name the
        // guild that he was in.
        string guild = Data.Guild.guild_name;
        Screen.CheckMembership(); // as the server says
        game.Run(1);
        Assert.Null(Scene.popup_top.Find("PF_CommonYesNo"));
        Assert.Equal(Message.GetMessage("GUILD_TEXT_FIRE_FROM_GUILD", [guild]), Said);
        // A question closed from outside must also give up its place in the list for the back
        // button.
        Assert.Empty(Scene.BackButtonList);
    }

    [Fact]
    public void An_applicant_who_has_found_another_guild_is_said_to_have()
    {
        TestClient applicant = Player("applicant");
        Found(me, "등대지기");
        Found(other, "불씨지기");
        Ask(applicant, me);
        Ask(applicant, other);
        using GameClient game = Open();
        // The list is opened first, so it still shows the applicant when the other guild takes
        // him.
        Script.Play(game.Host, "click GuildManagementButton\nwait 0.5\nclick JoinManaging/SettingButton\nwait 0.5");
        // He has two requests open, so RequestOf would throw; the guild's id picks the right one.
        Code(other, "GuildRequestConfirm", ("request_id", Test.Data.Rows("p_guild_request", ("player_uid", applicant.Uid), ("guild_uid", GuildOf(other))).Single().Int("request_id")));
        Script.Play(game.Host, "click RequestJoinUserItem/Buttons/ConfirmButton\nwait 0.5");
        Assert.Equal(Message.GetMessage("GUILD_MEMBER_ALREADY"), Said);
    }

    /// <summary>The next one in the list has taken his place by then.</summary>
    [Fact]
    public void A_double_click_turns_one_applicant_down()
    {
        Found(me, "등대지기");
        foreach (string name in (string[])["someone", "next"]) Ask(Player(name), me);
        using GameClient game = Open();
        Script.Play(game.Host, "click GuildManagementButton\nwait 0.5\nclick JoinManaging/SettingButton\nwait 0.5");
        Node button = Screen.Child("BasePanel/RequestJoinUesrListPanel/Scrollview/Table/RequestJoinUserItem/Buttons/CancelButton");
        // Counted rather than taken as two, so that further requests do no harm: of 2 waiting, 1
        // must be left and not 0.
        int waiting = Test.Data.Rows("p_guild_request", ("guild_uid", GuildOf(me))).Count();
        // No time is given between the touches, so the second one falls on the same button after
        // the first has been handled.
        for (int i = 0; i < 2; i++) game.Touch(button);
        Assert.Equal(waiting - 1, Test.Data.Rows("p_guild_request", ("guild_uid", GuildOf(me))).Count());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_is_too_young_reads_from_which_level_he_may_join(bool hasAskedBefore)
    {
        // The two cases start from different guilds: one takes requests, so that he can have one
        // open already, the other lets anybody in.
        Found(other, "등대지기", free: hasAskedBefore ? 0 : 1);
        if (hasAskedBefore) Ask(me, other);
        using GameClient game = Open();
        GuildLists? known = null;
        // Fetched before the condition is changed, so the game still believes that level 0 is
        // enough.
        Requests.GuildRecommendList("등대지기", lists => known = lists);
        game.Run(0.5);
        // Player gives him level 300, so 310 shuts him out.
        Do(other, "GuildJoinConditionSet", ("join_level_type", 310), ("join_type", 1));
        Screen.Join(known!.Guilds.Single());
        game.Run(0.5);
        // The list that the game holds knows nothing of 310, so the number must have come with the
        // server's refusal.
        Assert.Contains("310", Said);
    }

    [Fact]
    public void Who_is_made_master_while_he_leaves_finds_the_masters_buttons()
    {
        Gather(other, me);
        using GameClient game = Open();
        Script.Play(game.Host, "click MemberCount\nwait 0.5\nclick GuildMemberButton/Leave\nwait 0.5");
        // Happens while the question about leaving is open, so the game confirms as a member what
        // the server now judges as a master.
        Code(other, "GuildMasterAbandonment", Member(me));
        Script.Play(game.Host, "click GuildLeaveConfirmPopup/Panel/Main/ConfirmButton\nwait 1\nclick PF_CommonMsg/Panel/CloseButton\nwait 0.5");
        Assert.True(Screen.Panel<GuildMemberPopupCtr>().Child("Panel/Main/GuildMasterButton").Active);
    }

    [Theory]
    [InlineData(false, "GUILD_EXPEDITION_REFLASH_FAIL")]
    [InlineData(true, null)]
    public void New_places_fail_for_want_of_dia_alone(bool givesUp, string? said)
    {
        Gather(other, me);
        Test.SetItem(Items.Dia, 0);
        using GameClient game = Open();
        Script.Play(game.Host, "click TabButton/FoodGatheringButton/Normal\nwait 1\nclick Time/ReflashButton\nwait 0.5");
        // Without a connection the request is never refused, only given up, and must not be blamed
        // on the missing dia.
        game.Offline = givesUp;
        Script.Play(game.Host, "click InitGatheringListPopup/Panel/Main/ConfirmButton\nwait 1");
        // Closes the message about the connection and goes back instead of trying again.
        if (givesUp) Script.Play(game.Host, "click PF_CommonMsg/Panel/CloseButton\nwait 0.5\nback\nwait 0.5");
        game.Offline = false;
        // Leaves time for a late message to show up after the connection is there again.
        game.Run(3);
        // Being offline belongs to the case, so the errors logged until here are not held against
        // it.
        game.Host.Log.ForgetErrors();
        Assert.Equal(said == null ? null : Message.GetMessage(said), Said);
    }

    /// <summary>An update has made it worth more than it was when it was raised.</summary>
    [Fact]
    public void The_calendar_brings_the_next_level_nearer_as_long_as_he_is_a_member()
    {
        Gather(other, me);
        using GameClient game = Open();
        // The experience that the next level needs before the calendar is raised, to compare with
        // later.
        long alone = Data.p_account.next_exp;
        SavedRow calendar = Test.Data.Rows("p_guild_treasure", ("guild_uid", GuildOf(me)), ("treasure_id", p_account.ExpTreasure)).Single();
        (calendar["treasure_level"], calendar["treasure_value"]) = (40, 2000);
        Test.Data.Save(calendar);
        Test.Now = Test.Now.AddMinutes(10);
        // The level counts, not the value in the row: 40 levels at 1350 make 54000, although
        // treasure_value says 2000.
        Assert.Equal(alone - 40 * 1350, NextLevel());
        Data.AddAccountExp((int)(Data.p_account.cur_exp - Data.p_account.player_exp)); // the last level was as much nearer
        game.Run(1);
        Assert.InRange(Scene.uiManager!.Child("TopUI/TopInfo/AccountExp/ForeSprite").Get<Sprite>().Fill, 0.2, 0.3);
        Code(other, "GuildLeave", Member(me), ("is_fire", 1));
        // Once he is dismissed, the bonus is gone and the old threshold is back.
        Assert.Equal(alone, NextLevel());

        long NextLevel()
        {
            // Asks the server anew and lets a second pass for the answer, as next_exp would
            // otherwise still be the old one.
            Requests.GuildDataGet(null);
            game.Run(1);
            return Data.p_account.next_exp;
        }
    }

    /// <summary>A plain member may not raise the treasures, however much there is.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1_000_000)]
    public void A_treasures_price_is_red_when_the_guild_is_short_of_it(int coins)
    {
        Gather(other, me);
        SavedRow guild = Test.Data.Find("p_guild", GuildOf(me))!;
        guild["guild_flag"] = coins;
        Test.Data.Save(guild);
        using GameClient game = Open();
        Script.Play(game.Host, "click TreasureButton\nwait 0.5");
        // Taken from DisableButton, the one that a plain member sees.
        SKColor price = Screen.Child("BasePanel/AnchorCenter").All<TreasureItemCtr>().First(row => row.Node.IsShown).Child<Label>("DisableButton/Price/Label").Colour;
        // Red is judged by its channels, more than twice as much red as green, so the exact shade
        // may change.
        Assert.Equal(coins == 0, price.Red > 2 * price.Green);
    }

    [Fact]
    public void What_was_given_up_was_not_refused()
    {
        // Here me founds the guild, as only a master can appoint a vice master.
        Gather(me, other);
        using GameClient game = Open();
        Script.Play(game.Host, "click MemberCount\nwait 0.5\nclick GuildMasterButton/ViceMasterManaging\nwait 0.5");
        Node choices = Scene.uiManager!.Panel<GuildCtr>()!.Panel<GuildMemberPopupCtr>().Child("Panel/Main/GuildMasterButton");
        // Of the three buttons only the second, for vice masters, may be marked as chosen.
        Assert.Equal([false, true, false], choices.Children.Select(choice => choice.Get<Sprite>().Image == "btn_division_on"));
        Script.Play(game.Host, "click GuildMemberItem/SelectButton\nwait 0.5");
        game.Offline = true;
        Script.Play(game.Host, "click GuildManagingConfirmPopup/Panel/Main/ConfirmButton\nwait 1\nclick PF_CommonMsg/Panel/CloseButton\nwait 0.5\nback\nwait 0.5");
        // The request never got an answer, so the screen may not claim that there are too many
        // vice masters.
        Assert.NotEqual(Message.GetMessage("GUILD_TEXT_FAIL_VICE_GUILD_MASTER_EXCESS_CAPACITY"), Said);
    }

    [Theory]
    [InlineData("바다건너등대지기", null)]
    [InlineData("바다건너등대지기들", "UI_GUILD_NAME_LONG")]
    [InlineData("등대!", "NICKNAME_ERROR_MESSAGE")]
    [InlineData("등대 지기", "NICKNAME_ERROR_MESSAGE")]
    [InlineData("등", null)]
    [InlineData("", null)]
    public void Who_founds_a_guild_reads_what_is_wrong_with_its_name(string name, string? why)
    {
        using GameClient game = Open();
        Script.Play(game.Host, "click GuildCreateButton\nwait 0.5");
        Node input = Screen.Panel<GuildCreatePopupCtr>().Child("Panel/Main/GuildNameInput");
        // A name of nine syllables goes in first, so a warning is already up when the real one is
        // written and must change or go away. Eight syllables still fit, nine are too long.
        foreach (string written in (string[])["바다건너등대지기둘", name]) input.Child<Field>("NameInput").Value = written;
        Label warning = input.Child<Label>("WarningLabel");
        // A hidden label counts as no warning, whatever text it still holds.
        Assert.Equal(why == null ? null : Message.GetMessage(why), warning.Node.Active ? warning.Text : null);
    }

    [Fact]
    public void Members_stand_by_the_levels_that_they_show()
    {
        Gather(other, me);
        using GameClient game = Open();
        game.Host.Preferences.Set("GUILD_SORT", (int)GuildSortPopupCtr.SORT.RANK);
        // Both players start at level 300; the game now says 299 for his own account while the
        // server still says 300, so it matters which level the sorting goes by.
        Data.p_account.player_level--; // before anybody else knows
        Assert.Equal(me.Uid, GuildSortPopupCtr.Sorted(Data.p_guild_member_list)[0].player_uid);
    }
}
