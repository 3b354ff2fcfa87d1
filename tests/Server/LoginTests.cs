/*
 * Plays whole server sessions in a test world and checks what login, signing, repeated requests,
 * maintenance and deletion do to a player's rows. A test starts a PlayTest, which holds the data,
 * the clock and a client, then changes rows or moves the clock, and logs in again or sends a
 * request. Replies and stored rows are compared afterwards, often as a snapshot from
 * `Everything()` taken before the act. Tests of the game itself build a GameClient on top, read
 * the static `Data` and send through `Requests`. There the rows must be spoilt before the
 * GameClient is made, and the game must run before callbacks are counted.
 */
using System.Numerics;
using Server;

namespace Tests;

public class LoginTests
{
    [Fact]
    public void A_new_player_gets_all_that_the_first_fight_needs()
    {
        using var test = PlayTest.Start();
        var reply = test.Client.LoginReply;
        // The table list is one string split at blanks. An entry with '=' is dropped and a
        // trailing '*' is cut, so "p_unit* a=b" would leave just "p_unit".
        string[] tables = [.. Actions.All["api/Start/CheckPlayerLoginEX"].Tables.Split(' ').Where(t => !t.Contains('=')).Select(t => t.TrimEnd('*'))];
        foreach (string table in tables)
        {
            // The table name doubles as the name of a class in the namespace Model. There is no
            // assertion here: a missing class or a constructor that throws on a row fails the
            // test. A table that comes without rows is not tried at all.
            var record = typeof(p_item).Assembly.GetType("Model." + table)!;
            foreach (var row in reply.Rows(table)) Activator.CreateInstance(record, row);
        }

        var unit = new p_unit(reply.Rows("p_unit").Single());
        Assert.NotEqual(0, (int)PlayTest.World.r_unit_list.Find(u => u.unit_id == unit.unit_id)!.get_effect[0]);
        Assert.Single(reply.Rows("p_costume"), row => row.Int("wear") == 1);
        Assert.Equal(PlayTest.World.r_quest_list.Count, reply.Rows("r_quest_cost").Count());
        Assert.True(test.Client.Balance(Items.Gold) >= reply.Rows("r_quest_cost").First().Big("cost"));
        int[] currencies = [Items.Dia, Items.Elixir, Items.Gold, Items.HighElixir];
        // Intersect keeps the order of the reply and drops other items, so this checks that all
        // four are there and also that they arrive in exactly this order.
        Assert.Equal(currencies, reply.Rows("p_item").Select(row => row.Int("item_id")).Intersect(currencies));
        Assert.Equal(0, reply.Int("OFFLINE_TIME"));
        Assert.Equal(test.Now, reply.Date("serverTime"));
    }

    /// <summary>The player has played before the world got these missions, goals, stories and cuts.</summary>
    [Fact]
    public void What_an_update_adds_reaches_those_who_play_already()
    {
        using var test = PlayTest.Start("first");
        // Sorted by level, so that the indexes below mean steps of one and the same mission:
        // golems[0] is the lowest.
        r_mission[] golems = [.. PlayTest.World.r_mission_list.Where(m => m.mission_id == MissionId.GolemKills).OrderBy(m => m.mission_level)];
        test.Client.Play("api/Mission/MissionCheckEX", ("mission_id", MissionId.GolemKills), ("count", "150"));
        // The lowest level gets 2 here, whereas the check at the end of this test has 1 for a
        // reward that still waits.
        test.Give("p_mission", golems[0].mission_rid, ("get_reward", 2));
        // Taken after the progress and before the damage, so the next login has to bring back just
        // this state, counts included.
        string before = All();

        // The range ends before 4, so the levels at 1, 2 and 3 vanish. The one at 4 stays but gets
        // a false goal and reward, which login must put right as well.
        foreach (r_mission level in golems[1..4]) test.Data.Delete("p_mission", ("player_uid", test.Client.Uid), ("mission_uid", level.mission_rid));
        test.Give("p_mission", golems[4].mission_rid, ("target_count", 7), ("item_count", 1));
        test.Data.Delete("p_story", ("player_uid", test.Client.Uid), ("story_id", PlayTest.World.r_story_list[^1].story_id));
        test.Data.Delete("p_tutorial_mission", ("player_uid", test.Client.Uid), ("tutorial_mission_id", PlayTest.World.r_tutorial_mission_list[^1].tutorial_mission_id));
        // Must hold exactly two costumes, as the check expects [3, 3]. Just the first is given
        // level 3, so the second can reach it solely through the login. Costumes are not part of
        // `All()`, hence they don't disturb the comparison.
        r_costume[] sold = [.. PlayTest.World.r_costume_list.Where(c => !c.IsForSale)];
        test.Give("p_costume", sold[0].costume_id, ("costume_level", 3));
        // With the other gender saved, the login must also change what he wears. Single() below
        // demands that one costume is worn and no second one.
        test.Change("p_account", ("gender", 1));
        test.Join("first");
        Assert.Equal(before, All());
        Assert.Equal([3, 3], sold.Select(c => test.Data.Find("p_costume", test.Client.Uid, c.costume_id)!.Int("costume_level")));
        int worn = test.Data.Rows("p_costume", ("player_uid", test.Client.Uid), ("wear", 1)).Single().Int("costume_id");
        Assert.Equal(1, PlayTest.World.r_costume_list.Single(c => c.costume_id == worn).gender);

        // A reward that waits is the one that was promised.
        test.Give("p_mission", golems[1].mission_rid, ("target_count", 7), ("item_count", 1));
        test.Join("first");
        // Unlike golems[4] above, this level has get_reward 1, and so the odd numbers 7 and 1
        // survive the login instead of being set right from the table.
        Assert.Equal((7, 1, 1), test.Data.Rows("p_mission", ("mission_uid", golems[1].mission_rid)).Select(m => (m.Int("target_count"), m.Int("item_count"), m.Int("get_reward"))).Single());

        // Rows become text and are sorted, so a row that was deleted and made again counts as
        // equal wherever it is stored, provided that each column has its old value.
        string All() => string.Join('\n', ((string[])["p_mission", "p_story", "p_tutorial_mission"]).SelectMany(t => test.Data.Rows(t)).Select(Json.Text).Order());
    }

    /// <summary>All that he has lies beyond the end of its table, as after an update that has shortened them.</summary>
    [Fact]
    public void Who_has_come_further_than_the_tables_go_plays_on_at_their_ends()
    {
        // Has to lie above the last level, step or id of each table used below; otherwise the test
        // would pass without reaching an end.
        const int beyond = 5000;
        using var test = PlayTest.Start();
        int builder = PlayTest.World.r_builder_list[0].builder_id;
        test.Change("p_account", ("nickname", "Tavin"), ("player_level", beyond));
        test.SetItem(Items.Dia, 10_000);
        test.Client.Play("api/HideOut/BuyBuilderEX", ("builder_id", builder), ("cost_amount", "0"));
        test.Give("p_builder", builder, ("enhance_lv", beyond));
        test.Give("p_build_effect", builder, ("step_id", beyond));
        test.Change("p_stage", ("cur_stage", beyond));
        test.Change("p_expedition", ("expedition_id", beyond));
        foreach (r_shop goods in PlayTest.World.r_shop_list.Where(r => r.buy_limit > 0)) test.Give("p_shop", goods.shop_id, ("remaining", beyond));
        GuildHome.Join(test);
        // Raises every guild there is, which spares looking up the one he has joined.
        foreach (SavedRow guild in test.Data.Rows("p_guild"))
        {
            guild["guild_level"] = beyond;
            test.Data.Save(guild);
        }
        test.Now = test.Now.AddHours(1);

        using var game = new GameClient(test);
        // Stays null until the server has answered, so the comparison with 1 fails for a refusal
        // and for a missing answer alike.
        int? saved = null;
        Data.RefreshPlayerData(code => saved = code);
        // Leads through the builder, the shop and the expedition, whose rows were all set to 5000
        // above. The answer to RefreshPlayerData is checked only after this has run.
        Script.Play(game.Host, """
            click TavinInfo/Button/Expedition
            tap HideOut/Tab/Table/Slot1
            wait 0.5
            click Builder1/ButtonStart
            back
            click ButtonShop
            click ShopObjs/Button/Item
            click ButtonContents
            click Contents/List/Expedition
            until BeforeExpedition/ButtonSweep
            """);
        Assert.Equal((1, 0), (saved, game.Host.Log.Errors));
        // The saved level 5000 has no row, so finding the client's level in the table shows that
        // it was brought back into range.
        Assert.Contains(PlayTest.World.r_guild_level_list, level => level.guild_level == Data.Guild!.guild_level);
    }

    /// <summary>All that he waits for hangs on a row that an update has taken out of its table.</summary>
    [Fact]
    public void What_was_under_way_before_an_update_ends_well_after_it()
    {
        // The number 7 plays the missing row in every table here, while the explorer and the
        // builder do exist.
        const int gone = 7, explorer = 111016, builder = 541001;
        using var test = PlayTest.Start();
        test.Change("p_account", ("nickname", "Tavin"), ("player_level", 300));
        test.Give("p_unit", explorer, ("is_join", p_unit.Away));
        // The exploration is due at once, the building further down a minute later. That is why
        // the game runs between its start and the request to complete the building.
        test.Give("p_explore", 1, ("explore", 1), ("unit_id", explorer), ("explore_time", gone), ("end_explore", test.Now));
        // Two rewards of 50 wait. Mission 7 has a known mission_id but a mission_rid that is gone;
        // mission 8 lacks even the mission_id.
        test.Give("p_mission", gone, ("mission_rid", gone), ("mission_id", MissionId.HornsGained), ("mission_type", 2), ("item_id", Items.Dia), ("item_count", 50),
            ("current_count", "1000"), ("get_reward", 1));
        test.Give("p_mission", gone + 1, ("mission_id", gone), ("mission_type", 2), ("item_id", Items.Dia), ("item_count", 50), ("current_count", "1000"), ("get_reward", 1));
        test.Client.Play("api/HideOut/BuyBuilderEX", ("builder_id", builder), ("cost_amount", 0));
        test.Give("p_build_effect", builder, ("build_id", gone), ("effect_id", gone), ("complete", BuildRule.Running), ("complete_time", test.Now.AddMinutes(1)));
        test.Give("p_tutorial_mission", gone);
        test.Change("p_special_gift", ("gift_id", gone), ("reward_time", test.Now));
        // Asked first because Single() below needs this week's row to exist before its mission can
        // be replaced.
        test.Client.Play("api/FrogShop/LoadFrogShopMissionEX");
        SavedRow week = test.Data.Rows("b_frog_shop_rank").Single();
        week["mission_id"] = gone;
        test.Data.Save(week);

        BigInteger before = test.Client.Balance(Items.Dia);
        using var game = new GameClient(test);
        game.Run(60);
        // One of the two rewards has been paid without being asked for: 50 more, not 100. Mission
        // 7 is still in the client's list and is claimed further down.
        Assert.Equal(before + 50, Data.GetMarkItemAmount(Items.Dia));
        var codes = new Dictionary<string, int>();
        // Makes a callback that notes its code under a name. A callback that never comes leaves
        // its name out, which the count of six reveals.
        Action<int> Tell(string what) => code => codes[what] = code;
        Requests.GetExploreReward(1, 0, 0, 0, 0, Tell("an exploration"));
        Requests.MissionRewardGet(Data.p_mission_list.Single(m => m.mission_uid == gone), (code, _) => Tell("a mission")(code));
        Requests.CompleteBuild(builder, Tell("a building"));
        // Single() throws if the client still holds gift 7, so this line also proves that login
        // has put a gift from the table in its place.
        r_gift_list gift = Data.r_gift_list.Single(g => g.gift_id == Data.p_special_gift.gift_id);
        Requests.SpecialRewardGift(new(gift.item_id, gift.amount, false), gift.gift_id, 0, Tell("a special gift"));
        Requests.LoadFrogShopMission(Tell("the frog's week"));
        int goal = PlayTest.World.r_tutorial_mission_list.Min(g => g.tutorial_mission_id);
        // This callback brings no code, so the stored `complete` stands in for one. The count
        // int.MaxValue is enough for any goal.
        Requests.TutorialMissionCount(goal, int.MaxValue, 1, () => Tell("a goal")(test.Data.Find("p_tutorial_mission", test.Client.Uid, goal)!.Int("complete")));
        // Lets the answers come in; without it the dictionary would be looked at too early.
        game.Run(3);
        Assert.Equal(6, codes.Count);
        Assert.All(codes, code => Assert.Equal(1, code.Value));
    }

    /// <summary>An update has made the levels before it longer. What a guild's treasure has spared him counts as earned.</summary>
    [Theory]
    [InlineData(60, 1000, 0)]
    [InlineData(230, 140_000, 0)]
    [InlineData(230, 50_000, 50_000)]
    public void Who_has_an_account_level_stands_at_its_beginning_at_least(int level, int lacks, int left)
    {
        using var test = PlayTest.Start();
        // The experience at which the level starts. The player is saved `lacks` short of it and
        // must come back `left` short of it. At level 230 a gap of 140,000 is closed entirely, but
        // a gap of 50,000 stays as it is.
        long begins = PlayTest.World.r_account_level_list.Single(r => r.account_lv == level).account_exp;
        test.Change("p_account", ("player_level", level), ("player_exp", begins - lacks));
        test.Client.Login();
        Assert.Equal(begins - left, test.Client.LoginReply.Rows("p_account").Single().Long("player_exp"));
    }

    [Fact]
    public void Who_fights_in_a_chapter_that_is_gone_plays_on_at_the_end_of_the_road()
    {
        using var test = PlayTest.Start();
        // The list's last row serves as the end of the road, and the chapter after it is the one
        // that is gone.
        r_stage last = PlayTest.World.r_stage_list[^1];
        test.Change("p_account", ("nickname", "Tavin"));
        // His place is kept twice, in p_info and in p_stage, so both are moved and both are
        // checked. Stage 7 must give way to the last row's stage.
        test.Change("p_info", ("last_chapter_id", last.chapter_id + 1), ("stage", 7));
        test.Change("p_stage", ("continent_id", last.continent_id), ("chapter", last.chapter + 1), ("cur_stage", 7));
        using var game = new GameClient(test);
        int? saved = null;
        Data.RefreshPlayerData(code => saved = code);
        game.Run(1);
        Assert.Equal((1, last.chapter_id, last.chapter, last.stage), (saved, Data.p_info.last_chapter_id, Data.p_stage.chapter, Data.p_stage.cur_stage));
    }

    [Fact]
    public void The_device_that_logs_in_last_is_the_one_that_plays()
    {
        using var test = PlayTest.Start("first");
        var old = test.Client;
        Assert.Equal(1, old.State());
        test.Now = test.Now.AddMinutes(5);
        // Joining under the same name opens the same account with a new client. From here on `old`
        // is put out: its state turns from 1 to -1 and its saves are refused.
        var second = test.Join("first");

        Assert.Equal(old.Uid, second.Uid);
        // Five minutes have passed since the first login: 5 * 60 = 300 seconds.
        Assert.Equal(300, second.LoginReply.Int("OFFLINE_TIME"));
        Assert.Equal(-1, old.State());
        Assert.Equal(0, Save(old).Int("RT"));
        Assert.Equal(1, Save(second).Int("RT"));

        // An empty list earns nothing, so the reply tells only whether the sender is still
        // accepted.
        static Row Save(TestClient client) => client.Play("api/Inventory/SaveItemEX", ("item_list", Array.Empty<Fields>()));
    }

    [Fact]
    public void An_account_opens_to_its_secret_alone()
    {
        using var test = PlayTest.Start("first");
        string before = test.Everything();
        Assert.Equal(-1, test.Join("first", secret: "a guess").LoginReply.Int("rt_type"));
        Assert.Equal(before, test.Everything());
        // The failed attempt must not put out the client that is already playing.
        Assert.Equal(1, test.Client.State());
    }

    [Fact]
    public void A_request_is_its_sender_s_whomever_it_names()
    {
        using var test = PlayTest.Start("first");
        var thief = test.Join("second");
        var mine = new Fields { ["player_uid"] = test.Client.Uid };
        // The body names the first player. Sent with his own proof it would delete his account, so
        // any proof wrongly accepted below shows up in the snapshot or in the reply.
        byte[] body = test.Seal(mine);
        string before = test.Everything(), path = "api/User/AccountSecessionEX", proof = test.Client.Sign(path, body);

        // A proof begins with the player's uid and a running number. These are an empty one, a
        // scrap, one cut short, one with tabs for blanks, one of an unknown player, and one whose
        // number was raised from 1 to 2. The last works only while the proof really has number 1;
        // otherwise Replace changes nothing and the genuine proof is sent.
        string[] forged = ["", "1", proof[..^1], proof.Replace(' ', '\t'), "99 1 x", proof.Replace($"{test.Client.Uid} 1 ", $"{test.Client.Uid} 2 ")];
        Assert.All(forged, sender => Assert.Equal(0, thief.Send(path, body, sender).Int("RT")));
        // The proof is genuine here but was made for another path, so it must not open this one.
        Assert.Equal(0, thief.Send("api/User/UserDayResetEX", body, proof).Int("RT"));
        Assert.Equal(-1, thief.Ask("api/Common/verifyNetworkStateEX", new() { ["pi"] = test.Client.Uid, ["pw"] = "", ["store_type"] = "" })
            .Rows("server_state").Last().Int("rt"));
        Assert.Equal(before, test.Everything());

        // The same fields under the thief's own proof are accepted, but they hit the thief: his
        // state becomes 2 while the player named in the body keeps 1.
        Assert.Equal(1, thief.Ask(path, mine).Int("RT"));
        Assert.Equal((1, 2), (test.Client.State(), thief.State()));
    }

    [Fact]
    public void A_request_that_comes_again_gets_the_same_answer_and_changes_nothing()
    {
        using var test = PlayTest.Start();
        const string Buy = "api/Costume/CostumeEnhanceEX", Find = "api/Inventory/SaveItemEX";
        int costume = test.Data.Rows("p_costume", ("player_uid", test.Client.Uid))[0].Int("costume_id");
        byte[] buy = test.Seal(new Fields { ["costume_id"] = costume, ["cur_level"] = 1, ["levelUp"] = 1, ["cost_id"] = Items.HighElixir, ["cost"] = "0" });
        byte[] find = test.Seal(new Fields { ["item_list"] = new[] { new Fields { ["reward_id"] = Items.Dia, ["reward_amount_dia"] = 7 } } });
        // Signing hands out the numbers, so `refused` has the lower one although it is sent
        // second.
        string refused = test.Client.Sign(Buy, buy), found = test.Client.Sign(Find, find);

        // The later number arrives first.
        var dia = test.Client.Balance(Items.Dia) + 7;
        string first = Json.Text(test.Client.Send(Find, find, found).Int("RT"));
        Assert.Equal(0, test.Client.Send(Buy, buy, refused).Int("RT"));
        // Wealth and date change after the refusal, so a repeat that was worked out afresh could
        // end differently. It must still give 0.
        test.SetItem(Items.HighElixir, 5);
        test.Now = test.Now.AddDays(1);
        // Has to be taken after the balance and the clock were changed, since just the two repeats
        // may not alter anything.
        string before = test.Everything();
        Assert.Equal(first, Json.Text(test.Client.Send(Find, find, found).Int("RT")));
        Assert.Equal(0, test.Client.Send(Buy, buy, refused).Int("RT"));
        Assert.Equal((dia, before), (test.Client.Balance(Items.Dia), test.Everything()));

        // Much later nobody remembers the answer, but it still counts no second time.
        for (int i = 0; i < 100; i++) test.Client.Ask(Find, new Fields { ["item_list"] = Array.Empty<Fields>(), ["x"] = i });
        // With the hundred before, two hundred newer requests now lie between the first answer and
        // its repeat. Then the repeat gets 0 and the 7 Dia are not added again.
        for (int i = 0; i < 100; i++) test.Client.Ask(Buy, []);
        Assert.Equal(0, test.Client.Send(Find, find, found).Int("RT"));
        Assert.Equal(dia, test.Client.Balance(Items.Dia));
    }

    [Fact]
    public void Under_maintenance_nobody_gets_in_and_everybody_is_sent_out()
    {
        using var test = PlayTest.Start();
        // Switched on after login, so the test covers a player who is already in as well as one
        // who comes anew.
        test.Server.Maintenance = true;
        Assert.Equal(0, test.Client.State());
        Assert.Equal(3, test.Client.Play("api/User/UpdateUserDataEX", test.Client.Progress()).Rows("lx_maintenance").Count());
        Assert.Equal(2, test.Client.Ask("api/Start/GetClientVersionEX", []).Rows("isPass").Last().Int("rt"));
        // Needed before the last check, because LoginReply still holds the answer from before the
        // maintenance.
        test.Client.Login();
        Assert.Equal(-2, test.Client.LoginReply.Int("rt_type"));
    }

    [Fact]
    public void The_time_away_counts_until_the_game_has_saved_what_it_earned()
    {
        using var test = PlayTest.Start();
        test.Now = test.Now.AddHours(8);
        // The clock stands still in this loop, so the second login must report the same 28,800
        // seconds. Logging in alone doesn't use them up; the save after the loop does, even with
        // an empty list.
        for (int login = 0; login < 2; login++)
        {
            test.Client.Login();
            Assert.Equal(8 * 3600, test.Client.LoginReply.Int("OFFLINE_TIME"));
        }
        test.Client.Play("api/Inventory/SaveItemEX", ("item_list", Array.Empty<Fields>()));
        Assert.Equal(0, test.Client.Play("api/Profile/GetOfflineTimeEX").Int("OFFLINE_TIME"));
    }

    [Fact]
    public void An_account_that_is_deleted_leaves_nothing_behind()
    {
        using var test = PlayTest.Start();
        int uid = test.Client.Uid;
        // The report belongs to another player and names the deleted one only in target_uid. The
        // search by player_uid misses such a row, so it has a check of its own.
        test.Data.Save(new(Tables.Of("s_report")) { ["player_uid"] = test.Join("other").Uid, ["target_uid"] = uid });
        Assert.Equal(1, test.Client.Play("api/User/AccountSecessionEX").Int("RT"));
        Assert.All(Tables.All.Where(t => t.Has("player_uid") && !Tables.Used.Contains(t.Name)), t => Assert.Empty(test.Data.Rows(t.Name, ("player_uid", uid))));
        Assert.Empty(test.Data.Rows("s_report"));
        Assert.NotEqual(1, test.Client.State());
        test.Client.Login();
        // Logging in again after the deletion must make a new account, not revive the old uid.
        Assert.NotEqual(uid, test.Client.Uid);
    }

    [Fact]
    public void A_guild_shows_its_members_but_not_how_they_sign_in()
    {
        using var test = PlayTest.Start("first");
        var other = test.Join("second");
        test.Data.Save(new SavedRow(Tables.Of("p_guild")) { ["guild_uid"] = 5, ["guild_name"] = "Lamps" });
        foreach (int uid in new[] { test.Client.Uid, other.Uid })
            test.Data.Save(new SavedRow(Tables.Of("p_guild_member")) { ["member_uid"] = uid, ["guild_uid"] = 5, ["player_uid"] = uid });

        var reply = test.Client.Play("api/Guild/GuildDataGetEX");
        // The caller sees his own account_id, and the other member's comes back empty. The
        // password is empty for both.
        Assert.Equal(["first", ""], reply.Rows("p_member_account").Select(row => row.Text("account_id")));
        Assert.Equal(["", ""], reply.Rows("p_member_account").Select(row => row.Text("pw")));
        Assert.Equal([test.Client.Uid, other.Uid], reply.Rows("p_member_costume").Select(row => row.Int("player_uid")));
        Assert.Equal("Lamps", new p_guild(reply.Rows("p_guild").Single()).guild_name);
        // A Monday at five in the morning. The value is fixed, so it depends on the time at which
        // PlayTest starts its clock.
        Assert.Equal(new DateTime(2026, 5, 18, 5, 0, 0), new b_guild_system(reply.Rows("b_guild_system").Single()).group_mission_reset_time);
        Assert.Empty(test.Join("third").Play("api/Guild/GuildDataGetEX").Rows("p_guild"));
    }
}
