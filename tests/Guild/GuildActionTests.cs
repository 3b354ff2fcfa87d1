/*
 * Plays the guild actions as several players on one server and checks both the codes they get and
 * the rows that are stored. Players are made and gathered into a guild by the helpers of the base
 * class, and the tests move the server's clock to let neighbours act. Nothing runs in the
 * background here: what neighbours did in the meantime is looked at with a request after the clock
 * has moved.
 */
namespace Tests;

/// <summary>How guilds begin and find their members, among players and with neighbours.</summary>
public sealed class GuildActionTests : GuildPlayers
{
    [Fact]
    public void A_guild_outlives_its_master_s_account()
    {
        TestClient master = Player("first"), a = Player("a"), b = Player("b");
        Gather(master, a, b);
        // With b as vice master it is settled who follows: once the master's account is gone, a
        // must see b's uid as the master's.
        Do(master, "GuildAppointmentViceMaster", Member(b), ("flag", 1));
        master.Play("api/User/AccountSecessionEX");
        Assert.Equal(b.Uid, Do(a, "GuildDataGet").Rows("p_guild").Single().Int("guild_master_uid"));
        a.Play("api/User/AccountSecessionEX");
        b.Play("api/User/AccountSecessionEX");
        // The last two members have gone as well, and the guild's row has to go with them.
        Assert.DoesNotContain(Test.Data.Rows("p_guild"), g => g.Text("guild_name") == "등대지기");
    }

    [Fact]
    public void Only_one_guild_has_a_name_and_a_refusal_costs_nothing()
    {
        TestClient one = Player("first"), other = Player("a"), young = Player("b", level: 199);
        // Codes in turn: 1 founds the guild, 0 refuses somebody who already has one, and -2
        // refuses a name that is taken, whatever its capitals, by players or by neighbours.
        Assert.Equal(1, Found(one, "NightBus").Int("RT"));
        Assert.Equal(0, Found(one, "Second").Int("RT"));
        Assert.Equal(-2, Found(other, "nightbus").Int("RT"));
        Assert.Equal(-2, Found(other, PlayTest.World.s_neighbour_guild_list[0].name).Int("RT"));
        // Names with a blank, of one letter, of ten Korean letters or of signs alone get -1, and
        // so does a founder of level 199.
        foreach (string name in (string[])["a b", "x", "열글자가넘는이름이다", "!!"]) Assert.Equal(-1, Found(other, name).Int("RT"));
        Assert.Equal(-1, Found(young, "TooYoung").Int("RT"));
        // Six refusals lie behind this player, and his dia are still whole.
        Assert.Equal(1000, other.Balance(Items.Dia));
    }

    [Fact]
    public void Neighbours_have_guilds_that_are_open_ask_for_a_level_or_answer_later()
    {
        var player = Player("first", level: 200);
        var list = Do(player, "GuildRecommendList");
        Assert.Equal(12, list.Rows("p_guild").Count());
        var guilds = Test.Data.Rows("p_guild");
        // Twelve guilds are shown, but one is stored for each neighbour guild that is not marked
        // jp.
        Assert.Equal(PlayTest.World.s_neighbour_guild_list.Count(home => !home.jp), guilds.Count);
        // The player has level 200, so at least eight guilds must be out of his reach.
        Assert.True(guilds.Count(g => g.Int("join_level_type") > 200) >= 8);
        Assert.All(guilds, g => Assert.True(g.Int("current_member_count") >= 3, $"{g.Text("guild_name")} is empty"));

        // A guild with join_type 0 lets nobody in at once: the request gets code 2, the player has
        // no guild yet, and an hour later he is a member.
        var asks = guilds.Find(g => g.Int("join_type") == 0)!;
        Assert.Equal(2, Code(player, "GuildRequest", ("guild_uid", asks["guild_uid"])));
        Assert.Empty(Do(player, "GuildDataGet").Rows("p_guild"));
        Test.Now = Test.Now.AddHours(1);
        Assert.Equal(asks.Text("guild_name"), Do(player, "GuildDataGet").Rows("p_guild").Single().Text("guild_name"));
        // The percent sign must count as a plain letter. If it worked as a wildcard of the
        // database, this search would find what the next one finds.
        var found = Do(player, "GuildRecommendListForSearch", ("search_name", "%기사")).Rows("p_guild");
        Assert.Empty(found);
        Assert.NotEmpty(Do(player, "GuildRecommendListForSearch", ("search_name", "기사")).Rows("p_guild"));
    }

    /// <summary>Everybody gets it whole, and others wait meanwhile.</summary>
    [Fact]
    public void The_log_stays_short_however_fast_its_lines_come()
    {
        TestClient master = Player("first"), member = Player("a");
        Gather(master, member);
        // The flag goes 1, 0, 1, 0, so that each call changes something. 120 changes must leave
        // just 100 lines.
        for (int i = 0; i < 120; i++) Do(master, "GuildAppointmentViceMaster", Member(member), ("flag", (i + 1) % 2));
        Assert.Equal(100, Test.Data.Rows("p_guild_history", ("guild_uid", GuildOf(master))).Count);
    }

    [Fact]
    public void A_neighbour_who_leads_a_guild_spends_what_comes_in()
    {
        var player = Player("first");
        // The guild starts with 5000 flags, so at least 4000 must have been spent a day later,
        // even with the day's income.
        GuildHome.Join(Test).Save(("guild_flag", 5_000));
        Test.Now = Test.Now.AddDays(1);
        Assert.InRange(Do(player, "GuildDataGet").Rows("p_guild").Single().Int("guild_flag"), 0, 1_000);
    }

    [Fact]
    public void Neighbours_do_not_wait_for_ever_at_guilds_that_nobody_looks_after()
    {
        // Each round leaves one more guild whose master answers nobody. The twentieth still gets
        // its five requests only if neighbours give up waiting at the earlier ones.
        for (int i = 0; i < 20; i++)
        {
            TestClient master = Player(i == 0 ? "first" : $"m{i}");
            Found(master, $"Guild{i}");
            Test.Now = Test.Now.AddDays(2);
            Assert.Equal(5, Do(master, "GuildRequestUserList").Rows("p_guild_request").Count());
        }
    }

    [Fact]
    public void Neighbours_knock_at_a_new_guild()
    {
        var master = Player("first");
        Gather(master);
        Assert.NotEmpty(Do(master, "GuildRequestUserList").Rows("p_guild_request"));
        Test.Now = Test.Now.AddDays(1);
        var list = Do(master, "GuildRequestUserList");
        Assert.Equal(5, list.Rows("p_guild_request").Count());
        // The master sees who asks, but the account_id of each must reach him empty.
        Assert.All(list.Rows("p_account"), account => Assert.Equal("", account.Text("account_id")));
        // From now on nobody has to be confirmed, so the guild grows past five while the master
        // does nothing.
        Do(master, "GuildJoinConditionSet", ("join_level_type", 0), ("join_type", 1));
        Test.Now = Test.Now.AddDays(3);
        Assert.True(Do(master, "GuildDataGet").Rows("p_guild_member").Count() > 5);
    }
}
