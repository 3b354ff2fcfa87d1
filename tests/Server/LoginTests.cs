using Model;
using Server;
using Xunit;

namespace Tests;

public class LoginTests
{
    [Fact]
    public void A_new_player_gets_all_that_the_first_fight_needs()
    {
        using var test = PlayTest.Start();
        var reply = test.Client.LoginReply;
        string[] tables = [.. Actions.All["api/Start/CheckPlayerLoginEX"].Tables.Split(' ').Where(t => !t.Contains('=')).Select(t => t.TrimEnd('*'))];
        Assert.Equal(49, tables.Length);
        foreach (string table in tables)
        {
            var record = typeof(p_item).Assembly.GetType("Model." + table)!;
            foreach (var row in reply.Rows(table)) Activator.CreateInstance(record, row);
        }

        var unit = new p_unit(reply.Rows("p_unit").Single());
        Assert.NotEqual(0, (int)PlayTest.World.r_unit_list.Find(u => u.unit_id == unit.unit_id)!.get_effect[0]);
        Assert.Single(reply.Rows("p_costume"), row => row.Int("wear") == 1);
        Assert.Equal(PlayTest.World.r_quest_list.Count, reply.Rows("r_quest_cost").Count());
        Assert.True(test.Client.Balance(Items.Gold) >= reply.Rows("r_quest_cost").First().Big("cost"));
        int[] currencies = [Items.Dia, Items.Elixir, Items.Gold, Items.HighElixir];
        Assert.Equal(currencies, reply.Rows("p_item").Select(row => row.Int("item_id")).Intersect(currencies));
        Assert.Equal(0, reply.Int("OFFLINE_TIME"));
        Assert.Equal(test.Now, reply.Date("serverTime"));
    }

    [Fact]
    public void The_device_that_logs_in_last_is_the_one_that_plays()
    {
        using var test = PlayTest.Start("first");
        var old = test.Client;
        Assert.Equal(1, old.State());
        test.Now = test.Now.AddMinutes(5);
        var second = test.Join("first", "device-two", "10.0.0.2");

        Assert.Equal(old.Uid, second.Uid);
        Assert.Equal(300, second.LoginReply.Int("OFFLINE_TIME"));
        Assert.Equal("device-two", second.LoginReply.Rows("p_account").Single().Text("pw"));
        Assert.Equal(-1, old.State());
        Assert.Equal(0, Save(old).Int("RT"));
        Assert.Equal(1, Save(second).Int("RT"));

        static Row Save(TestClient client) => client.Play("api/Inventory/SaveItemEX", ("item_list", Array.Empty<Fields>()));
    }

    [Fact]
    public void Nobody_acts_for_a_player_who_has_not_proved_it_from_this_address()
    {
        using var test = PlayTest.Start("first");
        var thief = test.Join("second", "device-two", "10.0.0.2");
        int dia = (int)test.Client.Balance(Items.Dia);
        var mine = new Fields { ["player_uid"] = test.Client.Uid };

        Assert.Equal(-1, thief.Ask("api/Common/verifyNetworkStateEX", new() { ["pi"] = test.Client.Uid, ["pw"] = "device-two", ["store_type"] = "" })
            .Rows("server_state").Last().Int("rt"));
        Assert.Equal(0, thief.Ask("api/User/AccountSecessionEX", mine).Int("RT"));
        Assert.False(thief.Ask("api/User/UserDayResetEX", mine).Has("p_item"));
        Assert.Equal(0, thief.Ask("api/User/UseCouponEX", new() { ["nickname"] = test.Client.Nickname, ["coupon"] = "LANTERN" }).Int("rt_type"));
        Assert.Equal(dia, test.Client.Balance(Items.Dia));
        Assert.Equal(1, test.Client.State());
    }

    [Fact]
    public void Under_maintenance_nobody_gets_in_and_everybody_is_sent_out()
    {
        using var test = PlayTest.Start();
        test.Server.Maintenance = true;
        Assert.Equal(0, test.Client.State());
        Assert.Equal(3, test.Client.Play("api/User/UpdateUserDataEX", test.Client.Progress()).Rows("lx_maintenance").Count());
        Assert.Equal(2, test.Client.Ask("api/Start/GetClientVersionEX", []).Rows("isPass").Last().Int("rt"));
        test.Client.Login();
        Assert.Equal(-2, test.Client.LoginReply.Int("rt_type"));
    }

    [Fact]
    public void An_account_that_is_deleted_leaves_nothing_behind()
    {
        using var test = PlayTest.Start();
        int uid = test.Client.Uid;
        Assert.Equal(1, test.Client.Play("api/User/AccountSecessionEX").Int("RT"));
        Assert.All(Tables.All.Where(t => t.Has("player_uid")), t => Assert.Empty(test.Data.Rows(t.Name, ("player_uid", uid))));
        Assert.NotEqual(1, test.Client.State());
        test.Client.Login();
        Assert.NotEqual(uid, test.Client.Uid);
    }
    [Fact]
    public void A_guild_shows_its_members_but_not_how_they_sign_in()
    {
        using var test = PlayTest.Start("first");
        var other = test.Join("second", "device-two", "10.0.0.2");
        test.Data.Save(new SavedRow(Tables.Of("p_guild")) { ["guild_uid"] = 5, ["guild_name"] = "Lamps" });
        foreach (int uid in new[] { test.Client.Uid, other.Uid })
            test.Data.Save(new SavedRow(Tables.Of("p_guild_member")) { ["member_uid"] = uid, ["guild_uid"] = 5, ["player_uid"] = uid });

        var reply = test.Client.Play("api/Guild/GuildDataGetEX");
        Assert.Equal(["first", ""], reply.Rows("p_member_account").Select(row => row.Text("account_id")));
        Assert.Equal(["", ""], reply.Rows("p_member_account").Select(row => row.Text("pw")));
        Assert.Equal([test.Client.Uid, other.Uid], reply.Rows("p_member_costume").Select(row => row.Int("player_uid")));
        Assert.Equal("Lamps", new p_guild(reply.Rows("p_guild").Single()).guild_name);
        Assert.Equal(new DateTime(2026, 5, 18, 5, 0, 0), new b_guild_system(reply.Rows("b_guild_system").Single()).group_mission_reset_time);
        Assert.Empty(test.Join("third", "device-three", "10.0.0.3").Play("api/Guild/GuildDataGetEX").Rows("p_guild"));
    }
}
