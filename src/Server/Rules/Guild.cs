using Model;

namespace Server;

/// <summary>A guild and who belongs to it. It keeps the rules that hold whatever its members do: one master, nobody in two guilds, counts that agree.</summary>
sealed partial class Guild
{
    const int LongestLog = 100;

    /// <summary>What is longer ago isn't told any more.</summary>
    static readonly TimeSpan Memory = TimeSpan.FromDays(1);

    readonly Session s;
    readonly SavedRow row;

    Guild(Session s, SavedRow row) => (this.s, this.row) = (s, row);

    public static Guild Of(Session s, SavedRow row) => new(s, row);

    /// <summary>The guild with this number, or none.</summary>
    public static Guild? Find(Session s, int guild_uid) => s.Data.Find("p_guild", guild_uid) is { } row ? new Guild(s, row).Live() : null;

    /// <summary>The guild to which a player belongs, or none.</summary>
    public static Guild? Of(Session s, int player) => MemberRow(s, player) is { } member ? Find(s, member.Int("guild_uid")) : null;

    /// <summary>Its row of p_guild, to be sent.</summary>
    public SavedRow Row => row;

    public int Uid => row.Int("guild_uid");

    public string Name => row.Text("guild_name");

    public int Int(string column) => row.Int(column);

    public void Save(params (string Column, object Value)[] values) => Store(s, row, values);

    public List<SavedRow> Members => s.Data.Rows("p_guild_member", ("guild_uid", Uid));

    /// <summary>The player as a member; none when he isn't one.</summary>
    public SavedRow? Member(int player) => MemberRow(s, player) is { } member && member.Int("guild_uid") == Uid ? member : null;

    /// <summary>The member with this number; none when he has left.</summary>
    public SavedRow? MemberBy(int member_uid) => s.Data.Find("p_guild_member", member_uid) is { } member && member.Int("guild_uid") == Uid ? member : null;

    /// <summary>Whether a player may do what only the master may.</summary>
    public bool IsMaster(int player) => TierOf(player) == GUILD_TIER.MASTER;

    /// <summary>Whether a player may do what master and vice masters may.</summary>
    public bool IsLeader(int player) => TierOf(player) is GUILD_TIER.MASTER or GUILD_TIER.VICE_MASTER;

    /// <summary>Whether a player may do what vice masters may only with this right.</summary>
    public bool May(int player, VICE_GUILD_MASTER_PERMISSION right) => TierOf(player) switch
    {
        GUILD_TIER.MASTER => true,
        GUILD_TIER.VICE_MASTER => ((VICE_GUILD_MASTER_PERMISSION)row.Int("vice_guild_master_permission")).HasFlag(right),
        _ => false,
    };

    GUILD_TIER? TierOf(int player) => (GUILD_TIER?)Member(player)?.Int("tier");

    /// <summary>
    /// Writes into the guild's log: " Name went on." or " Something happened." Both sentences begin with a blank, and what follows the
    /// name is a keyword of its own.
    /// </summary>
    /// <param name="player">Whom it is about.</param>
    /// <param name="at">When it happened, if not just now.</param>
    public void Tell(GUILD_HISTORY_EVENT what, int player, int value1 = 0, int value2 = 0, DateTime? at = null)
    {
        if (at < s.Now - Memory) return;
        // What neighbours did is worked out later than it happened. The log still runs forwards.
        if (at != null && s.Data.Highest("p_guild_history", "history_uid", 1, ("guild_uid", Uid)) is [var last] && at < last.Date("time") && last.Date("time") <= s.Now)
            at = last.Date("time");
        var text = s.World.s_guild_history_list.Single(h => h.event_type == what);
        Store(s, NewRow("p_guild_history"),
            ("history_uid", s.Data.Next("history_uid")), ("guild_uid", Uid), ("player_uid", player), ("member_uid", Member(player)?.Int("member_uid") ?? 0),
            ("event_type", (int)what), ("event_value1", value1), ("event_value2", value2), ("time", at ?? s.Now),
            ("explanation", (text.named ? " " + s.Data.Find("p_account", player)!.Text("nickname") : "") + text.explanation));
        if (at == null) ShortenLog(); // Live does it after many lines at once
    }

    void ShortenLog()
    {
        foreach (var old in s.Data.Rows("p_guild_history", ("guild_uid", Uid)).SkipLast(LongestLog)) s.Data.Delete("p_guild_history", ("history_uid", old["history_uid"]));
    }

    static SavedRow? MemberRow(Session s, int player) => s.Data.Rows("p_guild_member", ("player_uid", player)).SingleOrDefault();

    // Not through the session: the guild's tables go along whole, and nobody else's rows may.
    static void Store(Session s, SavedRow row, params (string Column, object Value)[] values)
    {
        foreach (var (column, value) in values) row[column] = value;
        s.Data.Save(row);
    }
}
