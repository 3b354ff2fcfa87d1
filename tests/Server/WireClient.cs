/*
 * Seals requests and opens replies with one Packet, so both sides need the same keys. Login must
 * come before Save, because it stores the uid that SaveKeys puts into the request; until then it
 * is 0. Login and Save both go through Ask, while Seal gives out the sealed bytes without sending
 * them.
 */
using Model;

namespace Tests;

/// <summary>A client that speaks with a server over HTTP.</summary>
sealed class WireClient(HttpClient http, PacketKeys keys)
{
    readonly Packet packet = new(keys);
    int uid;

    public Row Reply { get; private set; } = null!;

    public async Task Login(string account = "first")
    {
        Reply = await Ask("api/Start/CheckPlayerLoginEX", new Fields
        {
            ["account_id"] = account, ["pw"] = "device-one", ["store_type"] = "EDITOR", ["login_server"] = 1, ["deviceModel"] = "test",
        });
        uid = Reply.Rows("p_account").Single().Int("player_uid");
    }

    /// <summary>Saves this much elixir. True when the server has answered that it did.</summary>
    public async Task<bool> Save(int elixir) => (await Ask(SavePath, SaveKeys(elixir))).Int("rt_type") == 1;

    public const string SavePath = "api/Inventory/SaveItemEX";

    public Fields SaveKeys(int elixir) => new()
    {
        ["player_uid"] = uid,
        ["item_list"] = new[] { new Fields { ["reward_id"] = 710102, ["reward_amount_dia"] = 0, ["reward_amount"] = $"{elixir}", ["log_reward_amount"] = "" } },
    };

    public byte[] Seal(Fields keys, DateTime sendTime) => packet.Envelope(keys, sendTime);

    public async Task<Row> Ask(string path, Fields keys)
    {
        // Taken once, because the reply is opened with the same time that the request was sealed
        // with.
        var sendTime = DateTime.UtcNow;
        using var answer = await http.PostAsync(path, new ByteArrayContent(Seal(keys, sendTime)));
        // An error status throws HttpRequestException, which carries the code for a test to
        // compare.
        return packet.OpenReply(await answer.EnsureSuccessStatusCode().Content.ReadAsStringAsync(), sendTime);
    }
}
