/*
 * Lets twelve players act on guilds at random from parallel threads and then checks that the
 * tables still fit together. Each round runs twenty turns for each player, waits for all of them
 * and moves the clock by half a day. A turn first asks for the player's guild and then picks an
 * action that fits what it saw. Refusals are expected and ignored, while an exception in an action
 * or a broken rule at the end fails the test.
 */
using Server;

namespace Tests;

/// <summary>Many players who found, join, lead and leave guilds at the same time, without any plan.</summary>
public sealed class GuildCrowdTests
{
    const int Players = 12;

    [Fact]
    public void The_tables_keep_their_rules() => Play(seconds: 2);

    [Fact, Trait("Length", "long")]
    public void The_tables_keep_their_rules_for_a_minute() => Play(seconds: 60);

    static void Play(double seconds)
    {
        using PlayTest test = PlayTest.Start();
        List<TestClient> clients = [.. Enumerable.Range(0, Players).Select(i => test.Join($"player {i}"))];
        foreach (var client in clients)
        {
            var account = test.Data.Find("p_account", client.Uid)!;
            // High level and plenty of dia, so that neither keeps a player from founding a guild.
            account["player_level"] = 300;
            test.Data.Save(account);
            test.Data.Save(new SavedRow(Tables.Of("p_item")) { ["player_uid"] = client.Uid, ["item_id"] = Items.Dia, ["amount"] = 1_000_000 });
        }
        // Member numbers that this first look at the guilds may use up are taken before the count
        // begins.
        clients[0].Play("api/Guild/GuildRecommendListEX");
        int before = test.Data.Next("member_uid");
        // Random must not be shared between threads, so each player has his own. The seeds are
        // fixed, but the order in which the threads meet is not.
        var random = clients.ConvertAll(client => new Random(client.Uid));
        // The clock moves only between rounds, when Parallel.For has returned and no request is
        // running.
        for (var until = DateTime.UtcNow.AddSeconds(seconds); DateTime.UtcNow < until; test.Now = test.Now.AddHours(12))
            Parallel.For(0, Players, new ParallelOptions { MaxDegreeOfParallelism = Players }, i =>
            {
                for (int action = 0; action < 20; action++) Act(clients[i], random[i]);
            });
        GuildRules.Check(test);
        // Without this the test would also pass if every action had been refused.
        Assert.True(test.Data.Next("member_uid") > before + 10, "hardly anybody has joined a guild");
    }

    /// <summary>
    /// What is read here may be out of date when the action arrives, because others act in between.
    /// Those collisions are what the test is after, so no code is looked at.
    /// </summary>
    static void Act(TestClient client, Random random)
    {
        Row state = client.Play("api/Guild/GuildDataGetEX");
        // Anybody in the guild may be picked, the player himself included, and with any rank, so
        // forbidden actions are tried as well.
        var members = state.Rows("p_guild_member").ToList();
        (string, object?) someone = ("member_uid", members.Count > 0 ? members[random.Next(members.Count)].Int("member_uid") : 0);
        void Do(string action, params (string, object?)[] keys) => client.Play($"api/Guild/{action}EX", keys);
        if (members.Count == 0)
        {
            // One time in four he founds a guild, otherwise he asks to join one. With only 99
            // names, several players will want the same.
            if (random.Next(4) == 0) Do("GuildCreate2", ("guild_name", $"Guild{random.Next(99)}"), ("join_level_type", 0), ("join_type", random.Next(2)), ("create_cost", "0"));
            else if (client.Play("api/Guild/GuildRecommendListForSearchEX", ("search_name", "Guild")).Rows("p_guild").ToList() is { Count: > 0 } guilds)
                Do("GuildRequest", ("guild_uid", guilds[random.Next(guilds.Count)].Int("guild_uid")));
            return;
        }
        // Eight numbers for six cases: 6 and 7 both fall to the default, so a quarter of the turns
        // deals with requests, without which guilds with join_type 0 would not grow.
        switch (random.Next(8))
        {
            case 0: Do("GuildLeave", someone, ("is_fire", 1)); break;
            case 1: Do("GuildLeave", someone, ("is_fire", 0)); break;
            case 2: Do("GuildMasterAbandonment", someone); break;
            case 3: Do("GuildAppointmentViceMaster", someone, ("flag", random.Next(1, 3))); break;
            case 4: Do("GuildDismantling"); break;
            case 5: Do("GuildJoinConditionSet", ("join_level_type", 0), ("join_type", random.Next(2))); break;
            default:
                var requests = client.Play("api/Guild/GuildRequestUserListEX").Rows("p_guild_request").ToList();
                // Everybody takes the first request, so two members may well answer the same one
                // at once. One in five is rejected.
                if (requests.Count > 0) Do(random.Next(5) == 0 ? "GuildRequestReject" : "GuildRequestConfirm", ("request_id", requests[0].Int("request_id")));
                break;
        }
    }
}
