using System.Numerics;
using Server;

namespace Tests;

/// <summary>
/// A game server of one test's own, without a socket, and a player who is logged in. Requests travel as real packets to the real actions.
/// Its database is a copy, in memory, of one that is made once a run. Every unknown path and every exception in an action fails the test.
/// </summary>
public sealed class PlayTest : IDisposable
{
    /// <summary>The world as it is edited now.</summary>
    public static readonly Reference World = Reference.Load(Places.Data);
    internal static readonly PacketKeys Keys = PacketKeys.Create();
    static readonly Database Template = MakeTemplate();

    internal GameServer Server { get; private set; }
    internal readonly Database Data = new(":memory:");

    readonly int luck;

    readonly bool shared;

    PlayTest(DateTime at, int luck, bool shared)
    {
        (Now, this.luck, this.shared) = (at, luck, shared);
        lock (Template) Template.CopyTo(Data);
        Server = MakeServer();
    }

    GameServer MakeServer() => new(Keys, World, Data, () => Now, Log.Add) { Random = new(luck), Strict = true, TrustsGames = !shared };

    /// <summary>The server's program is gone all at once; another one finds what it has stored.</summary>
    public void Kill() => Server = MakeServer();

    /// <summary>The server's clock. Set it to let time pass.</summary>
    public DateTime Now { get; set; }

    public List<string> Log { get; } = [];

    /// <summary>The player who was logged in at the start.</summary>
    public TestClient Client { get; private set; } = null!;

    /// <summary>Starts a server and logs this account in.</summary>
    /// <param name="at">The time at the start; noon of a Friday when nothing else is said.</param>
    /// <param name="luck">Which of all courses chance takes at the server.</param>
    /// <param name="shared">It believes a game only what can have been earned. Otherwise tests may give the player what they like.</param>
    public static PlayTest Start(string account = "first", DateTime? at = null, int luck = 1, bool shared = false)
    {
        var test = new PlayTest(at ?? new DateTime(2026, 5, 15, 12, 0, 0), luck, shared);
        test.Client = test.Join(account);
        return test;
    }

    /// <summary>Logs in another account, or the same one on another device.</summary>
    /// <param name="secret">What opens the account; none takes the right one.</param>
    public TestClient Join(string account, string? secret = null)
    {
        var client = new TestClient(this, account, secret ?? SecretOf(account));
        client.Login();
        return client;
    }

    public static string SecretOf(string account) => "secret of " + account;

    /// <summary>Puts this much of an item into the player's purse.</summary>
    public void SetItem(int item, BigInteger amount)
    {
        var row = Data.Find("p_item", Client.Uid, item) ?? new SavedRow(Tables.Of("p_item")) { ["player_uid"] = Client.Uid, ["item_id"] = item, ["item_mark"] = 1 };
        row["amount"] = amount;
        Data.Save(row);
    }

    /// <summary>Gives the player one of the things that he collects, or changes his.</summary>
    /// <param name="table">Such as "p_treasure".</param>
    public void Give(string table, int id, params (string Column, object Value)[] values)
    {
        SavedRow row = Data.Find(table, Client.Uid, id) ?? new(Tables.Of(table)) { ["player_uid"] = Client.Uid };
        row[row.Table.Keys[1]] = id;
        foreach ((string column, object value) in values) row[column] = value;
        Data.Save(row);
    }

    /// <summary>Changes the player's row in a table that has one for each.</summary>
    public void Change(string table, params (string Column, object Value)[] values)
    {
        SavedRow row = Data.Find(table, Client.Uid)!;
        foreach ((string column, object value) in values) row[column] = value;
        Data.Save(row);
    }

    /// <summary>The whole database as text, to see that nothing has changed. That a refusal is remembered is no change.</summary>
    public string Everything() => string.Join('\n', Tables.All.Where(t => t.Name != "s_answer").SelectMany(t => Data.Rows(t.Name)).Select(Json.Text));

    public void Dispose() => Server.Dispose();

    static Database MakeTemplate()
    {
        var template = new Database(":memory:");
        template.MakeTables();
        return template;
    }

    /// <summary>A request as it travels.</summary>
    public byte[] Seal(Fields keys) => new Packet(Keys).Envelope(keys, Now);

    internal Row Open(Answer answer) => new Packet(Keys).OpenReply(answer.Body, Now);
}
