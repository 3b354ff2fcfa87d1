using Model;

namespace Server;

/// <summary>One request at work: who asks, what time it is, and the player's rows. All of it happens in one transaction.</summary>
sealed partial class Session(GameServer server, Database data, Passwords passwords)
{
    readonly List<SavedRow> changed = [];

    public GameServer Server => server;

    /// <summary>The rules and prices of the world.</summary>
    public Reference World => server.World;

    /// <summary>The rows of all players. <see cref="Find"/>, <see cref="Rows"/> and <see cref="Save"/> are for the one who asks.</summary>
    public Database Data => data;

    /// <summary>Hashes and checks passwords.</summary>
    public Passwords Passwords => passwords;

    /// <summary>The time by which players live.</summary>
    public DateTime Now { get; } = server.Now;

    /// <summary>Where the one who asks reaches this server, for the links that it sends him.</summary>
    public string Address { get; init; } = server.Address;

    /// <summary>The player who asks, as his token proves, whatever the keys say; 0 while nobody has proved it.</summary>
    public int Uid { get; private set; }

    public IReadOnlyList<SavedRow> Changed => changed;

    /// <summary>Makes the request its sender's, if the proof holds and he may play.</summary>
    public void Recognise(Sender sender, string path, ReadOnlySpan<byte> body)
    {
        if (IsFrom(data, sender, path, body)) Uid = sender.Player;
    }

    /// <summary>Whether the proof holds and its player may play.</summary>
    public static bool IsFrom(Database data, Sender sender, string path, ReadOnlySpan<byte> body) =>
        data.Find("s_player", sender.Player) is { } player && player.Int("banned") == 0
        && player.Text("token") is { Length: > 0 } token && sender.Holds(token, path, body);

    /// <summary>Logs the player in and gives the token by which his game proves itself from now on. Another device's holds no more.</summary>
    public string Enter(SavedRow player)
    {
        Uid = player.Int("player_uid");
        string token = Sender.NewToken();
        Save(player, ("token", token));
        Answered.Forget(this);
        return token;
    }

    /// <summary>From here on the request is nobody's.</summary>
    public void Leave() => Uid = 0;

    /// <summary>The player's row with these keys, or none. A table with one row for each player needs no key.</summary>
    public SavedRow? Find(string table, params object[] keys) => data.Find(table, [Uid, .. keys]);

    /// <summary>The player's row, which is always there.</summary>
    public SavedRow Get(string table, params object[] keys) =>
        Find(table, keys) ?? throw new InvalidOperationException($"player {Uid} has no row {string.Join(' ', keys)} in {table}");

    /// <summary>Any player's account as others may see it, or none. By whose sign-in it opens is no other's business.</summary>
    public SavedRow? PublicAccount(int uid)
    {
        var account = data.Find("p_account", uid);
        if (account != null && uid != Uid) account["account_id"] = "";
        return account;
    }

    /// <summary>All of the player's rows of a table.</summary>
    public List<SavedRow> Rows(string table) => data.Rows(table, ("player_uid", Uid));

    /// <summary>The same as the records with which game and server reckon.</summary>
    public List<T> Records<T>(Func<Row, T> read) => [.. Rows(typeof(T).Name).Select(row => row.To(read))];

    /// <summary>All that the player may see of a table whose list his client clears first.</summary>
    public IEnumerable<object> Whole(string table) =>
        table == "p_mail" ? Mailbox.Waiting(this) : GuildState.Has(table) ? GuildState.Rows(this, table) : Rows(table);

    /// <summary>An empty row of the player's, with these keys. It is there once it is saved.</summary>
    public SavedRow New(string table, params object[] keys)
    {
        var row = new SavedRow(Tables.Of(table));
        foreach (var (column, key) in row.Table.Keys.Zip([Uid, .. keys])) row[column] = key;
        return row;
    }

    /// <summary>The player's row with these keys, or an empty one for him.</summary>
    public SavedRow FindOrNew(string table, params object[] keys) => Find(table, keys) ?? New(table, keys);

    /// <summary>Writes these values into the row, stores it and sends it along with the answer.</summary>
    public void Save(SavedRow row, params (string Column, object Value)[] values)
    {
        foreach (var (column, value) in values) row[column] = value;
        data.Save(row);
        if (row.Table.Name == "p_option") options = null;
        changed.RemoveAll(row.IsSame);
        changed.Add(row);
    }
}
