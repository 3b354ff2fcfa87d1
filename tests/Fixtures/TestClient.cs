using System.Numerics;

namespace Tests;

/// <summary>A player's device: asks the state check before each action, as the game does.</summary>
public sealed class TestClient(PlayTest test, string account, string secret)
{
    const string Device = "device-one";

    string token = "";
    long sent;

    public int Uid { get; private set; }

    /// <summary>The reply of the last login.</summary>
    public Row LoginReply { get; private set; } = null!;

    public void Login()
    {
        LoginReply = Ask("api/Start/CheckPlayerLoginEX", new Fields
        {
            ["account_id"] = account, ["pw"] = Device, ["store_type"] = "EDITOR", ["login_server"] = 1, ["deviceModel"] = "test", ["secret"] = secret,
        });
        if (LoginReply.Int("rt_type") < 0) return;
        Row player = LoginReply.Rows("p_account").Single();
        (Uid, Nickname, token, sent) = (player.Int("player_uid"), player.Text("nickname"), LoginReply.Text("token"), 0);
    }

    /// <summary>The answer of the state check: 1 when this device may play.</summary>
    public int State() => Ask("api/Common/verifyNetworkStateEX", new Fields { ["pi"] = Uid, ["pw"] = Device, ["store_type"] = "" })
        .Rows("server_state").Last().Int("rt");

    /// <summary>Plays an action as this player.</summary>
    public Row Play(string path, params (string Key, object? Value)[] keys)
    {
        State();
        var all = new Fields { ["player_uid"] = Uid };
        foreach (var (key, value) in keys) all[key] = value;
        return Ask(path, all);
    }

    /// <summary>As it was at the last login.</summary>
    public string Nickname { get; private set; } = "";

    /// <summary>The keys of a progress upload as a new player's game sends them, some of them changed.</summary>
    public (string, object?)[] Progress(params (string Key, object? Value)[] changes)
    {
        var keys = new Dictionary<string, object?>
        {
            ["account_id"] = account, ["pw"] = Device, ["player_id"] = "", ["nickname"] = "", ["player_level"] = 1, ["player_exp"] = 0L,
            ["guild_name"] = "", ["store_type"] = "EDITOR", ["continent_id"] = 310101, ["chapter"] = 1, ["cur_stage"] = 1, ["boss_kill"] = 1,
            ["play_time"] = 1, ["monster_kill"] = "0", ["last_chapter_id"] = 31010101, ["stage"] = 1, ["today_monster_kill"] = "0",
            ["gold_get"] = "0", ["dia_get"] = "0", ["elixir_get"] = "0", ["item"] = Array.Empty<Fields>(),
        };
        foreach (var (key, value) in changes) keys[key] = value;
        return [.. keys.Select(k => (k.Key, k.Value))];
    }

    /// <summary>Sends a request as it is, without a state check.</summary>
    public Row Ask(string path, Fields keys)
    {
        byte[] body = test.Seal(keys);
        return Send(path, body, Sign(path, body));
    }

    /// <summary>The header that proves a request, under its next number.</summary>
    public string Sign(string path, byte[] body) => token == "" ? "" : Sender.Of(Uid, ++sent, token, path, body).ToString();

    public Row Send(string path, byte[] body, string sender)
    {
        var answer = test.Server.Handle(path, body, sender);
        return answer.Status == 200 ? test.Open(answer) : throw new InvalidOperationException($"{path}: HTTP {answer.Status}");
    }

    /// <summary>How much of an item the server has for this player.</summary>
    public BigInteger Balance(int item) => test.Data.Find("p_item", Uid, item)?.Big("amount") ?? 0;
}
