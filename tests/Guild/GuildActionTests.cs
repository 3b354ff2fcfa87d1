using Model;
using Server;
using Xunit;

namespace Tests;

public sealed class GuildActionTests : IDisposable
{
    readonly PlayTest test = PlayTest.Start();

    public void Dispose()
    {
        GuildRules.Check(test);
        test.Dispose();
    }

    TestClient Player(string name, int level = 300)
    {
        var client = name == "first" ? test.Client : test.Join(name);
        var account = test.Data.Find("p_account", client.Uid)!;
        (account["player_level"], account["nickname"]) = (level, name);
        test.Data.Save(account);
        var purse = new SavedRow(Tables.Of("p_item")) { ["player_uid"] = client.Uid, ["item_id"] = Items.Dia, ["amount"] = 1000 };
        test.Data.Save(purse);
        return client;
    }

    static Row Do(TestClient client, string action, params (string, object?)[] keys) => client.Play($"api/Guild/{action}EX", keys);

    static int Code(TestClient client, string action, params (string, object?)[] keys) => Do(client, action, keys).Int("RT");

    static Row Found(TestClient client, string name, int level = 0, int free = 0) =>
        Do(client, "GuildCreate2", ("guild_name", name), ("join_level_type", level), ("join_type", free), ("create_cost", "0"), ("log_cost", "0"));

    int GuildOf(TestClient client) => test.Data.Rows("p_guild_member", ("player_uid", client.Uid)).SingleOrDefault()?.Int("guild_uid") ?? 0;

    (string, object?) Member(TestClient client) => ("member_uid", test.Data.Rows("p_guild_member", ("player_uid", client.Uid)).Single().Int("member_uid"));

    int Ask(TestClient client, TestClient master) => Code(client, "GuildRequest", ("guild_uid", GuildOf(master)));

    (string, object?) RequestOf(TestClient client) => ("request_id", test.Data.Rows("p_guild_request", ("player_uid", client.Uid)).Single().Int("request_id"));

    /// <summary>Everybody but the first is taken into the first one's guild.</summary>
    void Gather(params TestClient[] players)
    {
        Assert.Equal(1, Found(players[0], "등대지기").Int("RT"));
        foreach (var player in players.Skip(1))
        {
            Assert.Equal(2, Ask(player, players[0]));
            Assert.Equal(1, Code(players[0], "GuildRequestConfirm", RequestOf(player)));
        }
    }

    [Fact]
    public void Five_players_live_through_a_guild_s_life()
    {
        TestClient master = Player("first"), a = Player("a"), b = Player("b"), c = Player("c"), d = Player("d", level: 250);
        Gather(master, a, b);
        Assert.Equal(800, master.Balance(Items.Dia));

        // Nobody but the master, and those to whom he gives the right, decides anything.
        Assert.Equal(2, Ask(c, master));
        Do(a, "GuildRequestConfirm", RequestOf(c));
        Do(a, "GuildRequestReject", RequestOf(c));
        Do(a, "GuildJoinConditionSet", ("join_level_type", 260), ("join_type", 1));
        Do(a, "GuildViceMasterPermission", ("permission_flag", 0));
        Assert.Equal(0, GuildOf(c));
        Assert.Equal(0, Code(a, "GuildLeave", Member(b), ("is_fire", 1)));
        Assert.NotEqual(1, Code(a, "GuildMasterAbandonment", Member(a)));
        Assert.NotEqual(1, Code(a, "GuildAppointmentViceMaster", Member(a), ("flag", 1)));
        Assert.NotEqual(1, Code(a, "GuildDismantling"));

        Assert.Equal(1, Code(master, "GuildAppointmentViceMaster", Member(a), ("flag", 1)));
        Assert.Equal(-1, Code(master, "GuildAppointmentViceMaster", Member(b), ("flag", 1)));
        Do(master, "GuildViceMasterPermission", ("permission_flag", (int)VICE_GUILD_MASTER_PERMISSION.NEW_GUILD_MEMBER_JOIN));
        Assert.Equal(0, Code(a, "GuildLeave", Member(b), ("is_fire", 1)));
        Assert.Equal(1, Code(a, "GuildRequestConfirm", RequestOf(c)));

        // Open to all from a level on.
        Do(master, "GuildJoinConditionSet", ("join_level_type", 260), ("join_type", 1));
        Assert.Equal(-2, Ask(d, master));
        Do(master, "GuildJoinConditionSet", ("join_level_type", 250), ("join_type", 1));
        Assert.Equal(1, Ask(d, master));
        Assert.Equal(3, Ask(d, master));

        // The way out, and back in on the next day.
        Assert.Equal(1, Code(master, "GuildLeave", Member(d), ("is_fire", 1)));
        Assert.Equal(-3, Ask(d, master));
        Assert.Equal(-3, Found(d, "혼자라도").Int("RT"));
        test.Now = test.Now.AddDays(1);
        Assert.Equal(1, Ask(d, master));

        Assert.NotEqual(1, Code(master, "GuildLeave", Member(master), ("is_fire", 0)));
        Assert.Equal(1, Code(master, "GuildMasterAbandonment", Member(b)));
        foreach (var player in (TestClient[])[master, a, c, d]) Assert.Equal(1, Code(player, "GuildLeave", Member(player), ("is_fire", 0)));
        Assert.Equal(1, Code(b, "GuildDismantling"));
        Assert.Empty(Do(b, "GuildDataGet").Rows("p_guild"));
        Assert.Empty(test.Data.Rows("p_guild_history", ("player_uid", b.Uid)));
    }

    [Fact]
    public void A_guild_outlives_its_master_s_account()
    {
        TestClient master = Player("first"), a = Player("a"), b = Player("b");
        Gather(master, a, b);
        Do(master, "GuildAppointmentViceMaster", Member(b), ("flag", 1));
        master.Play("api/User/AccountSecessionEX");
        Assert.Equal(b.Uid, Do(a, "GuildDataGet").Rows("p_guild").Single().Int("guild_master_uid"));
        a.Play("api/User/AccountSecessionEX");
        b.Play("api/User/AccountSecessionEX");
        Assert.DoesNotContain(test.Data.Rows("p_guild"), g => g.Text("guild_name") == "등대지기");
    }

    [Fact]
    public void Only_one_guild_has_a_name_and_a_refusal_costs_nothing()
    {
        TestClient one = Player("first"), other = Player("a"), young = Player("b", level: 199);
        Assert.Equal(1, Found(one, "NightBus").Int("RT"));
        Assert.Equal(0, Found(one, "Second").Int("RT"));
        Assert.Equal(-2, Found(other, "nightbus").Int("RT"));
        Assert.Equal(-2, Found(other, PlayTest.World.s_neighbour_guild_list[0].name).Int("RT"));
        foreach (string name in (string[])["a b", "x", "열글자가넘는이름이다", "!!"]) Assert.Equal(-1, Found(other, name).Int("RT"));
        Assert.Equal(-1, Found(young, "TooYoung").Int("RT"));
        Assert.Equal(1000, other.Balance(Items.Dia));
    }

    [Fact]
    public void Neighbours_have_guilds_that_are_open_ask_for_a_level_or_answer_later()
    {
        var player = Player("first", level: 200);
        var list = Do(player, "GuildRecommendList");
        Assert.Equal(12, list.Rows("p_guild").Count());
        var guilds = test.Data.Rows("p_guild");
        Assert.Equal(PlayTest.World.s_neighbour_guild_list.Count, guilds.Count);
        Assert.True(guilds.Count(g => g.Int("join_level_type") > 200) >= 8);
        Assert.All(guilds, g => Assert.True(g.Int("current_member_count") >= 3, $"{g.Text("guild_name")} is empty"));

        var asks = guilds.Find(g => g.Int("join_type") == 0)!;
        Assert.Equal(2, Code(player, "GuildRequest", ("guild_uid", asks["guild_uid"])));
        Assert.Empty(Do(player, "GuildDataGet").Rows("p_guild"));
        test.Now = test.Now.AddHours(1);
        Assert.Equal(asks.Text("guild_name"), Do(player, "GuildDataGet").Rows("p_guild").Single().Text("guild_name"));
        var found = Do(player, "GuildRecommendListForSearch", ("search_name", "%기사")).Rows("p_guild");
        Assert.Empty(found);
        Assert.NotEmpty(Do(player, "GuildRecommendListForSearch", ("search_name", "기사")).Rows("p_guild"));
    }

    [Fact]
    public void Neighbours_knock_at_a_new_guild()
    {
        var master = Player("first");
        Gather(master);
        Assert.NotEmpty(Do(master, "GuildRequestUserList").Rows("p_guild_request"));
        test.Now = test.Now.AddDays(1);
        var list = Do(master, "GuildRequestUserList");
        Assert.Equal(5, list.Rows("p_guild_request").Count());
        Assert.All(list.Rows("p_account"), account => Assert.Equal("", account.Text("account_id")));
        Do(master, "GuildJoinConditionSet", ("join_level_type", 0), ("join_type", 1));
        test.Now = test.Now.AddDays(3);
        Assert.True(Do(master, "GuildDataGet").Rows("p_guild_member").Count() > 5);
    }
}
