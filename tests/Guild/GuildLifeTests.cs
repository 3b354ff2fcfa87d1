/*
 * Sends guild requests from five test players to the server, without screens, and checks the
 * answer codes and the stored rows. The constructor leaves every test with a guild of three, the
 * vice already appointed, while friend and stranger stay outside. The long test runs five steps
 * that build on each other: Knock leaves a request open, ObeyRights uses it and fills the guild,
 * Meet and Forage need those members, and Part empties the guild again. ChangeNothing serves them
 * all by showing that a forbidden order leaves the data as it was.
 */
using Server;

namespace Tests;

/// <summary>A guild of five players, from the first day to the last.</summary>
public sealed class GuildLifeTests : GuildPlayers
{
    /// <summary>
    /// The stranger's level of 250 matters: ObeyRights sets the guild's limit above it and then
    /// exactly on it.
    /// </summary>
    readonly TestClient master, vice, member, friend, stranger;

    public GuildLifeTests()
    {
        (master, vice, member, friend, stranger) = (Player("first"), Player("a"), Player("b"), Player("c"), Player("d", level: 250));
        Gather(master, vice, member);
        Assert.Equal(1, Code(master, "GuildAppointmentViceMaster", Member(vice), ("flag", 1)));
    }

    /// <summary>
    /// Found by way of the vice, so it is of use only while he is in the guild. In Part it is read
    /// before he leaves.
    /// </summary>
    SavedRow Mine => Test.Data.Find("p_guild", GuildOf(vice))!;

    (string, object?) Treasure => ("treasure_uid", Test.Data.Rows("p_guild_treasure", ("guild_uid", GuildOf(vice)))[0]["treasure_uid"]);

    /// <summary>
    /// One place is asked to stay free. After three days more than five are in, yet the friend's
    /// request returns 1, so he is taken in at once. Thirty hours later his own play must set his
    /// connection time to the present moment.
    /// </summary>
    [Fact]
    public void Neighbours_leave_a_place_for_a_friend_who_is_there_whenever_he_plays()
    {
        Found(stranger, "Home", free: 1);
        int guild = GuildOf(stranger);
        Test.Now = Test.Now.AddDays(3);
        Assert.True(Do(stranger, "GuildDataGet").Rows("p_guild_member").Count() > 5);
        Assert.Equal(1, Code(friend, "GuildRequest", ("guild_uid", guild)));
        Test.Now = Test.Now.AddHours(30);
        friend.Play("api/User/UpdateUserDataEX", friend.Progress());
        Assert.Equal(Test.Now, Do(stranger, "GuildDataGet").Rows("p_member_account").Single(a => a.Int("player_uid") == friend.Uid).Date("connect_datetime"));
    }

    /// <summary>
    /// The order of the steps can't be changed. The last check compares the paths played with all
    /// registered under api/Guild/, so a new guild action fails this test until some step plays it.
    /// </summary>
    [Fact]
    public void Five_players_do_all_that_can_be_done_in_a_guild()
    {
        Knock();
        ObeyRights();
        Meet();
        Forage();
        Part();
        Assert.Equal(Actions.All.Keys.Where(path => path.StartsWith("api/Guild/", StringComparison.Ordinal)).Order(), Played.Order());
    }

    /// <summary>Half of the gathered is his who helped, whatever becomes of the other one.</summary>
    [Fact]
    public void A_helper_gets_his_share_when_the_one_he_helped_deletes_his_account()
    {
        Row food = Do(member, "GuildExpeditionList", ("reset_flag", 0), ("reset_cost", "0"), ("expedition_unit_list", new[] { new Fields { ["unit_id"] = Ids.FirstCompanion, ["link"] = 0 } }))
            .Rows("p_guild_product").Single(p => p.Int("player_uid") == member.Uid);
        // The food must be under way before anybody can support it.
        Do(member, "GuildExpeditionSet", ("product_uid", food.Int("product_uid")));
        Assert.Equal(1, Code(vice, "GuildExpeditionSupportSet", ("product_uid", food.Int("product_uid"))));
        // The full product_time passes before the account is deleted, so the work is finished
        // though nobody has fetched it. The helper's share then has to reach him by mail.
        Test.Now = Test.Now.AddMinutes(food.Int("product_time"));
        member.Play("api/User/AccountSecessionEX");
        Assert.Single(vice.Play("api/Mail/LoadMailEX").Rows("p_mail"), mail => mail.Int("reward1_id") == food.Int("reward1_item_id"));
    }

    void Knock()
    {
        Assert.NotEmpty(Do(friend, "GuildRecommendList").Rows("p_guild"));
        Assert.Single(Do(friend, "GuildRecommendListForSearch", ("search_name", "등대지기")).Rows("p_guild"));
        Assert.Equal(2, Ask(friend, master));
        Assert.Single(Do(friend, "GuildRequestList").Rows("p_guild_request"));
        // The master tries to cancel a request that isn't his. The friend's own cancelling after
        // it still finds the request, and only then is his list empty.
        Do(master, "GuildRequestCancel", RequestOf(friend));
        Assert.Empty(Do(friend, "GuildRequestCancel", RequestOf(friend)).Rows("p_guild_request"));
        // He asks once more, because ObeyRights needs an open request to reject.
        Assert.Equal(2, Ask(friend, master));
        Assert.Contains(Do(vice, "GuildRequestUserList").Rows("p_account"), account => account.Int("player_uid") == friend.Uid);
        // A plain member gets an empty list where the vice sees who has asked.
        Assert.Empty(Do(member, "GuildRequestUserList").Rows("p_account"));
    }

    /// <summary>
    /// Sorts the orders by who may give them, then tries each group with those who may not. The
    /// places in byRight count: 0 is the join condition, 1 the rejecting, 2 the confirming and 3
    /// the sending away, and the slices below rely on that.
    /// </summary>
    void ObeyRights()
    {
        (string Action, (string, object?)[] Keys)[] ofMaster =
        [
            ("GuildViceMasterPermission", [("permission_flag", 7)]), ("GuildAppointmentViceMaster", [Member(member), ("flag", 1)]),
            ("GuildAppointmentViceMaster", [Member(vice), ("flag", 2)]), ("GuildMasterAbandonment", [Member(vice)]), ("GuildDismantling", []),
        ], ofLeaders =
        [
            ("GuildTextUpload", [("text", "집합"), ("type", 1)]), ("GuildTextUpload", [("text", "집합"), ("type", 2)]),
            ("GuildTreasureLevelUp", [Treasure, ("levelup_cost", "0"), ("cur_level", 0)]),
        ], byRight =
        [
            ("GuildJoinConditionSet", [("join_level_type", 299), ("join_type", 0)]), ("GuildRequestReject", [RequestOf(friend)]),
            ("GuildRequestConfirm", [RequestOf(friend)]), ("GuildLeave", [Member(member), ("is_fire", 1)]),
        ];
        // Enough flags are there, so a treasure order that changes nothing was stopped by rank and
        // not by its price.
        SetFlags(1000);
        Do(master, "GuildViceMasterPermission", ("permission_flag", 0));
        ChangeNothing(stranger, [.. ofMaster, .. ofLeaders, .. byRight]);
        ChangeNothing(member, [.. ofMaster, .. ofLeaders, .. byRight]);
        // The leaders' orders are left out, since a vice may give them without a special right.
        // Sending the master away is added, which he may not do.
        ChangeNothing(vice, [.. ofMaster, .. byRight, ("GuildLeave", [Member(master), ("is_fire", 1)])]);

        // Each right opens its own door and no other.
        Do(master, "GuildViceMasterPermission", ("permission_flag", (int)VICE_GUILD_MASTER_PERMISSION.GUILD_JOIN_CONDITION_SET));
        // The slice from 1 on holds rejecting, confirming and sending away, all still closed to
        // him.
        ChangeNothing(vice, byRight[1..]);
        Do(vice, "GuildJoinConditionSet", ("join_level_type", 260), ("join_type", 0));
        // The limit is now 260 and the stranger has 250, hence -2.
        Assert.Equal(-2, Ask(stranger, master));

        Do(master, "GuildViceMasterPermission", ("permission_flag", (int)VICE_GUILD_MASTER_PERMISSION.NEW_GUILD_MEMBER_JOIN));
        ChangeNothing(vice, [byRight[0], byRight[3]]);
        Do(vice, "GuildRequestReject", RequestOf(friend));
        // After the rejection he asks again. RequestOf is called afresh for the confirming,
        // because the keys in byRight were taken from the earlier request.
        Assert.Equal(2, Ask(friend, master));
        Assert.Equal(1, Code(vice, "GuildRequestConfirm", RequestOf(friend)));

        Do(master, "GuildViceMasterPermission", ("permission_flag", (int)VICE_GUILD_MASTER_PERMISSION.FIRE_GUILD_MEMBER));
        // Only the join condition is tried here, as the friend is already in and no request of his
        // is left to handle.
        ChangeNothing(vice, byRight[0]);
        Assert.Equal(1, Code(vice, "GuildLeave", Member(member), ("is_fire", 1)));
        // Whoever was sent away gets -3 for the rest of the day, both when he asks again and when
        // he founds a guild of his own.
        Assert.Equal(-3, Ask(member, master));
        Assert.Equal(-3, Found(member, "혼자라도").Int("RT"));

        // On the next day he may come back, and now anybody from a level on.
        Test.Now = Test.Now.AddDays(1);
        Do(master, "GuildJoinConditionSet", ("join_level_type", 250), ("join_type", 1));
        // With join_type 1 the answer is 1, taken in at once, where it was 2 before. The
        // stranger's 250 just meets the limit of 250, and asking again as a member gives 3.
        Assert.Equal(1, Ask(member, master));
        Assert.Equal(1, Ask(stranger, master));
        Assert.Equal(3, Ask(stranger, master));
        Do(master, "GuildJoinConditionSet", ("join_level_type", 0), ("join_type", 0));
    }

    /// <summary>All that guilds and purses hold.</summary>
    string Everything() => string.Join('\n', Tables.All.Where(table => table.Has("guild_uid") || table.Name == "p_item").SelectMany(table => Test.Data.Rows(table.Name)).Select(Json.Text));

    /// <summary>
    /// Compares the text of all guild tables and purses before and after each order. The server's
    /// answer isn't looked at, so an order counts as refused only by what it leaves behind.
    /// </summary>
    void ChangeNothing(TestClient client, params (string Action, (string, object?)[] Keys)[] orders)
    {
        foreach (var (action, keys) in orders)
        {
            string before = Everything();
            Do(client, action, keys);
            Assert.True(before == Everything(), $"{client.Nickname} may {action}");
        }
    }

    /// <summary>
    /// Writes the count straight to the stored guild, without earning it.
    /// </summary>
    void SetFlags(int count)
    {
        SavedRow guild = Mine;
        guild["guild_flag"] = count;
        Test.Data.Save(guild);
    }

    void Meet()
    {
        Do(vice, "GuildTextUpload", ("text", "비가 오면 모여요"), ("type", 1));
        Do(master, "GuildTextUpload", ("text", "雨の日も"), ("type", 2));
        Assert.Equal(("비가 오면 모여요", "雨の日も"), (Mine.Text("guild_notice"), Mine.Text("guild_comment")));
        // Three notices that must be refused: an empty one, one of 51 characters and one with a
        // forbidden word in it.
        ChangeNothing(master, [.. ((string[])["", new('가', 51), "이 " + PlayTest.World.r_ng_word_chat_list[0].Word]).Select(text => ("GuildTextUpload", ((string, object?)[])[("text", text), ("type", 1)]))]);

        // Both kinds of attendance go through on one day, but the paid one only once. Its sums of
        // 980 and 960 lie 20 apart, the price that GuildHallTests sees taken.
        Assert.Equal((1, 1), (Code(member, "GuildAttendance", ("type", 1), ("attendance_cost", "0")), Code(member, "GuildAttendance", ("type", 2), ("attendance_cost", "980"))));
        ChangeNothing(member, ("GuildAttendance", [("type", 2), ("attendance_cost", "960")]));

        SetFlags(1000);
        Assert.Equal(1, Code(vice, "GuildTreasureLevelUp", Treasure, ("levelup_cost", "0"), ("cur_level", 0)));

        Row mission = Do(friend, "GuildDataGet").Rows("p_guild_mission").First();
        (string, object?) its = ("mission_uid", mission.Int("mission_uid"));
        // The reward is tried too early, by the wrong player and a second time; only the friend's
        // own claim after reaching target_count gives 1. The guild's count must then stand at one,
        // not more.
        ChangeNothing(friend, ("GuildMissionRewardGet", [its]));
        Do(friend, "GuildMissionCheck", ("mission_id", mission.Int("mission_id")), ("count", mission.Int("target_count")));
        ChangeNothing(member, ("GuildMissionRewardGet", [its]));
        Assert.Equal(1, Code(friend, "GuildMissionRewardGet", its));
        ChangeNothing(friend, ("GuildMissionRewardGet", [its]));
        Assert.Equal(1, Mine.Int("mission_clear_count"));
    }

    void Forage()
    {
        Row food = Do(member, "GuildExpeditionList", ("reset_flag", 0), ("reset_cost", "0"), ("expedition_unit_list", new[] { new Fields { ["unit_id"] = Ids.FirstCompanion, ["link"] = 0 } }))
            .Rows("p_guild_product").Single(p => p.Int("player_uid") == member.Uid);
        (string, object?) there = ("product_uid", food.Int("product_uid"));
        // Before the member sets out, the friend can neither start the food for him nor support
        // it.
        ChangeNothing(friend, ("GuildExpeditionSet", [there]), ("GuildExpeditionSupportSet", [there]));
        Assert.Equal(1, Code(member, "GuildExpeditionSet", there));
        // Once it is under way, the member can't start it again or be his own helper.
        ChangeNothing(member, ("GuildExpeditionSet", [there]), ("GuildExpeditionSupportSet", [there]));
        Assert.Equal(1, Code(friend, "GuildExpeditionSupportSet", there));
        // The friend already helps, so there is no place for a second helper.
        ChangeNothing(stranger, ("GuildExpeditionSupportSet", [there]));

        Test.Now = Test.Now.AddMinutes(food.Int("product_time"));
        // This is the first request after the clock was moved, so whatever it settles is done
        // before ChangeNothing takes its next picture of the data.
        Do(member, "GuildHistory");
        ChangeNothing(stranger, ("GuildExpeditionRewardGet", [there, ("is_supprot", 0)]), ("GuildExpeditionRewardGet", [there, ("is_supprot", 1)]));
        // The flag is 0 for the one who gathered and 1 for his helper. Each fetches his own share
        // once, and a repeat must change nothing.
        foreach (var (who, asHelper) in ((TestClient, int)[])[(member, 0), (friend, 1)])
        {
            Assert.Equal(1, Code(who, "GuildExpeditionRewardGet", there, ("is_supprot", asHelper)));
            ChangeNothing(who, ("GuildExpeditionRewardGet", [there, ("is_supprot", asHelper)]));
        }
    }

    void Part()
    {
        // With others still in the guild the master can neither leave nor disband it, so he hands
        // it over first. From then on the member gives the master's orders.
        Assert.NotEqual(1, Code(master, "GuildLeave", Member(master), ("is_fire", 0)));
        Assert.NotEqual(1, Code(master, "GuildDismantling"));
        Assert.Equal(1, Code(master, "GuildMasterAbandonment", Member(member)));
        Assert.Equal(1, Code(member, "GuildAppointmentViceMaster", Member(vice), ("flag", 2)));
        Assert.Equal(1, Code(member, "GuildLeave", Member(stranger), ("is_fire", 1)));
        // Every kind of event except the group mission and the disbanding has happened by now, and
        // each must have left its entry. Distinct and Order make the two lists comparable.
        Assert.Equal(Enum.GetValues<GUILD_HISTORY_EVENT>().Except([GUILD_HISTORY_EVENT.GUILD_GROUP_MISSION, GUILD_HISTORY_EVENT.GUILD_DISMANTLING]).Select(e => (int)e),
            Do(vice, "GuildHistory").Rows("p_guild_history").Select(news => news.Int("event_type")).Distinct().Order());
        Assert.Empty(Do(stranger, "GuildHistory").Rows("p_guild_history"));

        friend.Play("api/User/AccountSecessionEX");
        // Of five the stranger was sent away and the friend deleted his account, which leaves
        // three.
        Assert.Equal(3, Mine.Int("current_member_count"));
        // The last two others go, and only then can the member disband the guild.
        foreach (var player in (TestClient[])[master, vice]) Assert.Equal(1, Code(player, "GuildLeave", Member(player), ("is_fire", 0)));
        Assert.Equal(1, Code(member, "GuildDismantling"));
        Assert.Empty(Do(member, "GuildDataGet").Rows("p_guild"));
        // The guild's end takes the history with it, so no entry may still name the member.
        Assert.Empty(Test.Data.Rows("p_guild_history", ("player_uid", member.Uid)));
    }
}
