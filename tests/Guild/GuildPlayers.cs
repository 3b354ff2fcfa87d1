/*
 * Gives guild tests a running server and helpers that act for separate players, by playing the
 * guild's API paths through each one's client and reading ids back out of the tables. Do sends the
 * requests; Code, Found, Ask and Gather build on it, and Member and RequestOf supply key pairs for
 * it. When a test is disposed, the tables that it leaves are checked against GuildRules.
 */
using Server;

namespace Tests;

/// <summary>Players who found guilds, join them and act in them, each through his own client.</summary>
public abstract class GuildPlayers : IDisposable
{
    protected PlayTest Test { get; } = PlayTest.Start();

    public void Dispose()
    {
        // Comes before the disposal, since the check reads the tables that the test has left.
        GuildRules.Check(Test);
        Test.Dispose();
    }

    protected TestClient Player(string name, int level = 300)
    {
        // "first" stands for the client that Test already has; another name joins a new one.
        var client = name == "first" ? Test.Client : Test.Join(name);
        var account = Test.Data.Find("p_account", client.Uid)!;
        (account["player_level"], account["nickname"]) = (level, name);
        Test.Data.Save(account);
        var purse = new SavedRow(Tables.Of("p_item")) { ["player_uid"] = client.Uid, ["item_id"] = Items.Dia, ["amount"] = 1000 };
        Test.Data.Save(purse);
        return client;
    }

    /// <summary>Every action that somebody has asked for.</summary>
    protected HashSet<string> Played { get; } = [];

    protected Row Do(TestClient client, string action, params (string, object?)[] keys)
    {
        string path = $"api/Guild/{action}EX";
        Played.Add(path);
        return client.Play(path, keys);
    }

    protected int Code(TestClient client, string action, params (string, object?)[] keys) => Do(client, action, keys).Int("RT");

    protected Row Found(TestClient client, string name, int level = 0, int free = 0) =>
        Do(client, "GuildCreate2", ("guild_name", name), ("join_level_type", level), ("join_type", free), ("create_cost", "0"), ("log_cost", "0"));

    /// <summary>
    /// 0 stands for no guild; two memberships of one player would throw here.
    /// </summary>
    protected int GuildOf(TestClient client) => Test.Data.Rows("p_guild_member", ("player_uid", client.Uid)).SingleOrDefault()?.Int("guild_uid") ?? 0;

    /// <summary>
    /// Single throws unless he is a member, so call it only after he has joined.
    /// </summary>
    protected (string, object?) Member(TestClient client) => ("member_uid", Test.Data.Rows("p_guild_member", ("player_uid", client.Uid)).Single().Int("member_uid"));

    protected int Ask(TestClient client, TestClient master) => Code(client, "GuildRequest", ("guild_uid", GuildOf(master)));

    /// <summary>
    /// Works only while he has exactly one request open.
    /// </summary>
    protected (string, object?) RequestOf(TestClient client) => ("request_id", Test.Data.Rows("p_guild_request", ("player_uid", client.Uid)).Single().Int("request_id"));

    /// <summary>Everybody but the first is taken into the first one's guild.</summary>
    protected void Gather(params TestClient[] players)
    {
        // Found leaves join_type at 0, so asking answers 2 and leaves a request, which the founder
        // then confirms.
        Assert.Equal(1, Found(players[0], "등대지기").Int("RT"));
        foreach (var player in players.Skip(1))
        {
            Assert.Equal(2, Ask(player, players[0]));
            Assert.Equal(1, Code(players[0], "GuildRequestConfirm", RequestOf(player)));
        }
    }
}
