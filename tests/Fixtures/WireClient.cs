/*
 * Speaks with a server over real HTTP, so that body, header and status travel as they do from a
 * game. Login comes first: it fills the uid and token that every later signature needs and starts
 * the request numbers anew. After that Ask seals the keys, signs the body, posts it and opens the
 * reply. Seal and Message are separate steps, so a caller can hold a sealed letter and send it on
 * its own.
 */
namespace Tests;

/// <summary>A client that speaks with a server over HTTP.</summary>
sealed class WireClient(string address, PacketKeys keys) : IDisposable
{
    readonly Packet packet = new(keys);

    public HttpClient Http { get; private set; } = new() { BaseAddress = new Uri(address) };

    string token = "";
    /// <summary>
    /// Number of the last signed request. Login sets it to 0, so the next one is signed as 1.
    /// </summary>
    long sent;
    int uid;

    public Row Reply { get; private set; } = null!;

    /// <summary>The server has another address now.</summary>
    public void Follow(string address)
    {
        // HttpClient refuses a new BaseAddress once it has sent something, hence a new one. Uid,
        // token and number stay, so the player goes on under the same login.
        Http.Dispose();
        Http = new() { BaseAddress = new Uri(address) };
    }

    public void Dispose() => Http.Dispose();

    public async Task Login(string account = "first")
    {
        // Single throws unless the reply holds exactly one account, so a refused login without one
        // ends the test here.
        Reply = await Ask("api/Start/CheckPlayerLoginEX", new Fields
        {
            ["account_id"] = account, ["pw"] = "device-one", ["store_type"] = "EDITOR", ["login_server"] = 1, ["deviceModel"] = "test",
        });
        (uid, token, sent) = (Reply.Rows("p_account").Single().Int("player_uid"), Reply.Text("token"), 0);
    }

    /// <summary>Saves this much elixir. True when the server has answered that it did.</summary>
    public async Task<bool> Save(int elixir) => (await Ask(SavePath, SaveKeys(elixir))).Int("rt_type") == 1;

    public const string SavePath = "api/Inventory/SaveItemEX";

    public Fields SaveKeys(int elixir) => new()
    {
        ["player_uid"] = uid,
        ["item_list"] = new[] { new Fields { ["reward_id"] = 710102, ["reward_amount_dia"] = 0, ["reward_amount"] = $"{elixir}", ["log_reward_amount"] = "" } },
    };

    /// <summary>A request's body, and the header that proves it.</summary>
    public (byte[] Body, string Sender) Seal(string path, Fields keys, DateTime sendTime)
    {
        byte[] body = packet.Envelope(keys, sendTime);
        // Interlocked gives requests that are sealed at the same time different numbers. Before
        // the first login there is no token and the header stays empty.
        return (body, token == "" ? "" : Sender.Of(uid, Interlocked.Increment(ref sent), token, path, body).ToString());
    }

    public static HttpRequestMessage Message(string path, (byte[] Body, string Sender) letter)
    {
        var message = new HttpRequestMessage(HttpMethod.Post, path) { Content = new ByteArrayContent(letter.Body) };
        message.Headers.TryAddWithoutValidation(Sender.Header, letter.Sender);
        return message;
    }

    public async Task<Row> Ask(string path, Fields keys)
    {
        // One time serves both ways: the reply is opened with the very time under which the
        // request was sealed.
        var sendTime = DateTime.UtcNow;
        using var answer = await Http.SendAsync(Message(path, Seal(path, keys, sendTime)));
        return packet.OpenReply(await answer.EnsureSuccessStatusCode().Content.ReadAsStringAsync(), sendTime);
    }
}
