/*
 * Follows one guild, the player and six neighbours, through days and weeks: roll call, missions,
 * gathering, treasures and news. The constructor builds the guild directly through the server's
 * own classes, and the tests then play through requests and move the clock. Neighbours' deeds are
 * worked out when somebody asks, so a test has to play an action after moving the clock before it
 * reads the stored rows. xUnit makes a new instance for each test, so no test sees another's
 * server.
 */
using Server;

namespace Tests;

/// <summary>What members do together, and how days and weeks pass among neighbours.</summary>
public sealed class GuildDaysTests : IDisposable
{
    // A Monday, an hour after the week has begun.
    static readonly DateTime Monday = new(2026, 5, 18, 6, 0, 0);

    readonly PlayTest test = PlayTest.Start(at: Monday);
    readonly int guild;

    public GuildDaysTests()
    {
        var s = Ask();
        Neighbours.Gather(s);
        // Founded and joined without requests, so that neither level, price nor waiting plays a
        // part. Only accounts without a guild are taken, and never the player's own.
        var mine = Guild.Found(s, "walkers", test.Client.Uid, 0, JOIN_TYPE.FREE_JOIN);
        foreach (var neighbour in test.Data.Rows("p_account", ("guild_name", "")).Where(a => a.Int("player_uid") != test.Client.Uid).Take(6)) mine.Enter(neighbour.Int("player_uid"));
        guild = mine.Uid;
    }

    public void Dispose() => test.Dispose();

    Session Ask() => new(test.Server, test.Data, new Passwords());

    Row Play(string action, params (string, object?)[] keys) => test.Client.Play($"api/Guild/{action}EX", keys);

    int Code(string action, params (string, object?)[] keys) => Play(action, keys).Int("RT");

    Row Mine(Row reply) => reply.Rows("p_guild").Single();

    /// <summary>
    /// Single also proves that the player is listed exactly once.
    /// </summary>
    Row Me(Row reply) => reply.Rows("p_guild_member").Single(m => m.Int("player_uid") == test.Client.Uid);

    /// <summary>
    /// Looked up again at each use, so it shows what the last action has stored. To change the row,
    /// keep it in a variable and save it.
    /// </summary>
    SavedRow Stored => test.Data.Find("p_guild", guild)!;

    [Fact]
    public void The_roll_call_pays_the_member_his_flags_and_the_guild_once_a_day()
    {
        test.SetItem(Items.Dia, 30);
        int before = Stored.Int("guild_flag");
        Row reply = Play("GuildAttendance", ("type", 1), ("attendance_cost", "0"));
        // The free roll call gives 20 flags to the member's count, 20 to the guild and 20 coins to
        // the purse.
        Assert.Equal((1, 20, before + 20, 20), (reply.Int("RT"), Me(reply).Int("get_flag_count"), Mine(reply).Int("guild_flag"), (int)test.Client.Balance(Items.GuildCoin)));
        Assert.Equal(1, Code("GuildAttendance", ("type", 2), ("attendance_cost", "10")));
        // The paid one takes 20 of the 30 dia and adds 60 coins to the 20.
        Assert.Equal((10, 80), ((int)test.Client.Balance(Items.Dia), (int)test.Client.Balance(Items.GuildCoin)));
        Assert.NotEqual(1, Code("GuildAttendance", ("type", 1), ("attendance_cost", "0")));

        test.Now = Monday.AddDays(1);
        Assert.Equal(1, Code("GuildAttendance", ("type", 1), ("attendance_cost", "0")));
        // A new day allows the free one again, but the 10 dia left do not pay for the other. The
        // coins end at 80 + 20 = 100.
        Assert.Equal(-1, Code("GuildAttendance", ("type", 2), ("attendance_cost", "0")));
        Assert.Equal(100, (int)test.Client.Balance(Items.GuildCoin));
    }

    [Fact]
    public void With_the_neighbours_a_player_alone_reaches_the_second_goal_and_with_some_effort_the_third()
    {
        // Plays seven days, doing the first few missions of each day to their full count, and
        // returns the guild's count after the last claim. The clock ends up in the next week, so a
        // second call starts from a new count.
        int Week(int missions)
        {
            int reached = 0;
            for (int day = 0; day < 7; day++, test.Now = test.Now.AddDays(1))
            {
                foreach (Row mission in Play("GuildDataGet").Rows("p_guild_mission").Take(missions).ToList())
                {
                    Play("GuildMissionCheck", ("mission_id", mission.Int("mission_id")), ("count", mission.Int("target_count")));
                    Row reply = Play("GuildMissionRewardGet", ("mission_uid", mission.Int("mission_uid")));
                    Assert.Equal(1, reply.Int("RT"));
                    reached = Mine(reply).Int("mission_clear_count");
                }
            }
            return reached;
        }
        var rules = PlayTest.World.GuildSystem;
        // One mission a day has to reach the second goal but not the third; four a day reach the
        // third, yet not twice as much.
        Assert.InRange(Week(missions: 1), rules.group_mission2_count, rules.group_mission3_count - 1);
        Assert.InRange(Week(missions: 4), rules.group_mission3_count, 2 * rules.group_mission3_count);
        // At least 1000: the first two goals in both weeks, 2 × 300, and the third in one of them,
        // 400.
        Assert.InRange(Stored.Int("guild_exp"), 2 * (100 + 200) + 400, int.MaxValue);
    }

    [Fact]
    public void Neighbours_gather_help_and_tell_of_it_however_long_nobody_looked()
    {
        // A hundred days are worked out at the first request that follows.
        test.Now = Monday.AddDays(100);
        Row list = Play("GuildExpeditionList", ("reset_flag", 0), ("reset_cost", "0"), ("expedition_unit_list", new[] { Unit(Ids.FirstCompanion), Unit(111020), Unit(Ids.FirstCompanion), Unit(Ids.FirstCompanion) }));
        List<Row> mine = [.. list.Rows("p_guild_product").Where(p => p.Int("player_uid") == test.Client.Uid)];
        // The second unit asked for is not accepted and comes back as 0, while its place stays in
        // the list.
        Assert.Equal([Ids.FirstCompanion, 0, Ids.FirstCompanion, Ids.FirstCompanion], mine.Select(p => p.Int("unit_id")));
        Assert.Equal(6, list.Rows("p_guild_product").Count(p => p.Int("player_uid") != test.Client.Uid));

        // The longest of his own is certain to be unfinished when its reward is asked for too
        // early.
        Row longest = mine.MaxBy(p => p.Int("product_time"))!;
        Assert.Equal(1, Code("GuildExpeditionSet", ("product_uid", longest.Int("product_uid"))));
        Assert.NotEqual(1, Code("GuildExpeditionRewardGet", ("product_uid", longest.Int("product_uid")), ("is_supprot", 0)));
        // The one that ends last among the neighbours' is the likeliest to be still under way, as
        // help needs.
        Row running = list.Rows("p_guild_product").Where(p => p.Int("player_uid") != test.Client.Uid)
            .MaxBy(p => p.Date("product_start_time").AddMinutes(p.Int("product_time")))!;
        Assert.Equal(1, Code("GuildExpeditionSupportSet", ("product_uid", running.Int("product_uid"))));

        test.Now = test.Now.AddMinutes(longest.Int("product_time"));
        list = Play("GuildExpeditionList", ("reset_flag", 2), ("reset_cost", "0"), ("expedition_unit_list", new[] { Unit(Ids.FirstCompanion) }));
        Assert.Equal(1, list.Int("RT"));
        // Nobody but neighbours could have helped, so a helper's uid here shows that they did.
        Assert.NotEqual(0, list.Rows("p_guild_product").Single(p => p.Int("product_uid") == longest.Int("product_uid")).Int("support_player_uid"));
        Assert.Equal(1, Code("GuildExpeditionRewardGet", ("product_uid", longest.Int("product_uid")), ("is_supprot", 0)));
        Assert.Equal(1, Code("GuildExpeditionRewardGet", ("product_uid", running.Int("product_uid")), ("is_supprot", 1)));
        Assert.NotEqual(1, Code("GuildExpeditionRewardGet", ("product_uid", running.Int("product_uid")), ("is_supprot", 1)));
        // Owner and helper are each paid the first reward in full, and the repeated claim has
        // added nothing.
        Assert.Equal(longest.Int("reward1_count") + running.Int("reward1_count"), (int)test.Client.Balance(Items.Waffle));

        List<Row> news = [.. Play("GuildHistory", ("guild_uid", guild)).Rows("p_guild_history")];
        Assert.InRange(news.Count, 20, 100);
        var accounts = Play("GuildDataGet").Rows("p_member_account").ToDictionary(a => a.Int("player_uid"), a => a.Date("connect_datetime"));
        // A neighbour's last visit in the news and the time he was last connected must be the same
        // moment.
        Assert.All(news.Where(n => n.Int("event_type") == 2).GroupBy(n => n.Int("player_uid")), visits => Assert.Equal(visits.Max(n => n.Date("time")), accounts[visits.Key]));
        Assert.All([2, 5, 7, 8], kind => Assert.Contains(news, n => n.Int("event_type") == kind));
        // In the order of their numbers the lines must also be in the order of their times.
        Assert.Equal(news.OrderBy(n => n.Int("history_uid")).Select(n => n.Date("time")), news.Select(n => n.Date("time")).Order());
    }

    /// <summary>Their time may come while he is asked whether he wants to pay.</summary>
    [Fact]
    public void New_places_cost_dia_only_before_their_time()
    {
        int price = PlayTest.World.GuildSystem.expedition_reflash_item_cost;
        test.SetItem(Items.Dia, price);
        int List(int reset_flag) => Code("GuildExpeditionList", ("reset_flag", reset_flag), ("reset_cost", "0"), ("expedition_unit_list", new[] { Unit(Ids.FirstCompanion) }));
        // The tuple is worked out from left to right, so the balance is read after the request.
        // The first list is free, the second takes the whole purse, and the third is refused with
        // -1.
        Assert.Equal((1, price), (List(0), (int)test.Client.Balance(Items.Dia)));
        Assert.Equal((1, 0), (List(1), (int)test.Client.Balance(Items.Dia)));
        Assert.Equal(-1, List(1));
        test.Now = test.Now.AddMinutes(PlayTest.World.s_guild.new_food_minutes);
        // The purse is still empty and the request still offers to pay, but the time has come and
        // the places are free.
        Assert.Equal(1, List(1));
    }

    static Fields Unit(int unit_id) => new() { ["unit_id"] = unit_id, ["link"] = 0 };

    /// <summary>Neighbours' visits are worked out later than they happen.</summary>
    [Fact]
    public void The_news_run_forwards_whoever_makes_them()
    {
        var row = Stored;
        // Enough flags for sixty levels, so that no raise fails for want of them.
        row["guild_flag"] = 1_000_000;
        test.Data.Save(row);
        int treasure = test.Data.Rows("p_guild_treasure", ("guild_uid", guild))[0].Int("treasure_uid");
        // Sixty raises, 23 minutes apart, stretch over 23 hours, so that neighbours' visits fall
        // between them. Each request must name the level reached so far.
        for (int level = 0; level < 60; level++, test.Now = test.Now.AddMinutes(23))
            Assert.Equal(1, Code("GuildTreasureLevelUp", ("treasure_uid", treasure), ("cur_level", level), ("levelup_cost", "0")));
        var times = Play("GuildHistory", ("guild_uid", guild)).Rows("p_guild_history").OrderBy(n => n.Int("history_uid")).Select(n => n.Date("time")).ToList();
        Assert.Equal(times.Order(), times);
    }

    /// <summary>An update has made the levels before it longer.</summary>
    [Fact]
    public void A_guild_keeps_its_level()
    {
        SavedRow row = Stored;
        (row["guild_level"], row["guild_exp"]) = (7, PlayTest.World.r_guild_level_list[4].guild_exp);
        test.Data.Save(row);
        test.Now = Monday.AddHours(1);
        Play("GuildDataGet");
        Assert.Equal((7, PlayTest.World.r_guild_level_list[6].guild_exp), (Stored.Int("guild_level"), Stored.Int("guild_exp")));
    }

    [Fact]
    public void Treasures_are_paid_by_the_guild_and_raised_once()
    {
        var treasure = test.Data.Rows("p_guild_treasure", ("guild_uid", guild))[0];
        (string, object?)[] keys = [("treasure_uid", treasure["treasure_uid"]), ("cur_level", 0), ("levelup_cost", "0")];
        // The new guild cannot pay yet. With 500 flags the same request succeeds.
        Assert.NotEqual(1, Code("GuildTreasureLevelUp", keys));
        var row = Stored;
        row["guild_flag"] = 500;
        test.Data.Save(row);
        Assert.Equal(1, Code("GuildTreasureLevelUp", keys));
        // The keys still name level 0, which is no longer the treasure's level. A request that
        // arrives twice therefore raises and costs only once.
        Assert.NotEqual(1, Code("GuildTreasureLevelUp", keys));
        Assert.Equal(500 - treasure.Int("next_level_cost"), Stored.Int("guild_flag"));
    }

    [Fact]
    public void Who_leaves_gets_what_he_had_gathered()
    {
        Row food = Play("GuildExpeditionList", ("reset_flag", 0), ("reset_cost", "0"), ("expedition_unit_list", new[] { Unit(Ids.FirstCompanion) }))
            .Rows("p_guild_product").Single(p => p.Int("player_uid") == test.Client.Uid);
        Play("GuildExpeditionSet", ("product_uid", food.Int("product_uid")));
        // A day is enough for the gathering to be finished before he leaves.
        test.Now = Monday.AddDays(1);
        Guild.Find(Ask(), guild)!.Leave(test.Client.Uid);
        // The reward comes by mail, and the claim that follows gets -1, so it cannot be had twice.
        Assert.Contains(test.Client.Play("api/Mail/LoadMailEX").Rows("p_mail"), mail => mail.Int("reward1_id") == food.Int("reward1_item_id"));
        Assert.Equal(-1, Code("GuildExpeditionRewardGet", ("product_uid", food.Int("product_uid")), ("is_supprot", 0)));
    }
}
