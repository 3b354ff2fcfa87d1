using Model;

namespace Server;

// What players without a guild ask for.
static partial class GuildActions
{
    const int Joined = 1, Asked = 2, Member = 3, LevelTooLow = -2, Full = -1, LongestList = 12, LongestFound = 50;

    /// <summary>Some guilds, others each time. Those that would take the player come first.</summary>
    public static Reply Recommend(Session s, Row keys)
    {
        NeighbourGuilds.Gather(s);
        int level = s.Get("p_account").Int("player_level");
        var guilds = s.Data.Rows("p_guild").ConvertAll(row => Guild.Of(s, row)).FindAll(g => !g.IsFull).ToArray();
        s.Server.Random.Shuffle(guilds);
        return Introduce(s, Reply.Ok(), guilds.OrderBy(g => g.Int("join_level_type") > level).Take(LongestList));
    }

    /// <summary>The guilds whose name has this in it, the best match first.</summary>
    public static Reply Search(Session s, Row keys)
    {
        NeighbourGuilds.Gather(s);
        string name = keys.Text("search_name").Trim();
        var found = s.Data.Rows("p_guild").ConvertAll(row => Guild.Of(s, row)).FindAll(g => g.Name.Contains(name, StringComparison.OrdinalIgnoreCase));
        return Introduce(s, Reply.Ok(), found.OrderBy(g => g.Name.Length).Take(LongestFound));
    }

    /// <summary>Joins a guild that is open, or asks one that wants to be asked.</summary>
    public static Reply Request(Session s, Row keys)
    {
        if (Guild.Of(s, s.Uid) != null) return WithRequests(s, Reply.Refused(Member));
        if (Guild.Find(s, keys.Int("guild_uid")) is not { } guild) return WithRequests(s, Reply.Refused());
        if (!Guild.MayEnter(s, s.Uid)) return WithRequests(s, Reply.Refused(TooSoon));
        if (s.Get("p_account").Int("player_level") < guild.Int("join_level_type")) return WithRequests(s, Reply.Refused(LevelTooLow), guild);
        if (guild.Int("join_type") == (int)JOIN_TYPE.NEED_PERMISSION)
        {
            guild.Ask(s.Uid);
            return WithRequests(s, Reply.Ok(Asked));
        }
        if (guild.IsFull) return WithRequests(s, Reply.Refused(Full));
        guild.Welcome(s.Uid);
        return Reply.Ok(Joined);
    }

    /// <summary>The player's own requests that nobody has answered yet.</summary>
    public static Reply RequestList(Session s, Row keys)
    {
        NeighbourGuilds.Answer(s, s.Uid);
        return WithRequests(s, Reply.Ok());
    }

    /// <summary>Takes a request of his own back.</summary>
    public static Reply CancelRequest(Session s, Row keys)
    {
        s.Data.Delete("p_guild_request", ("request_id", keys.Int("request_id")), ("player_uid", s.Uid));
        return WithRequests(s, Reply.Ok());
    }

    /// <param name="others">Further guilds that the game shall know as they are now.</param>
    static Reply WithRequests(Session s, Reply reply, params Guild[] others)
    {
        var requests = s.Rows("p_guild_request");
        return Introduce(s, reply, requests.Select(r => Guild.Find(s, r.Int("guild_uid"))!).Concat(others).DistinctBy(g => g.Uid)).With("p_guild_request", [.. requests]);
    }

    /// <summary>Guilds as strangers see them: each with its master and the treasure that adds places.</summary>
    static Reply Introduce(Session s, Reply reply, IEnumerable<Guild> some)
    {
        Guild[] guilds = [.. some];
        return reply.With("p_guild", [.. guilds.Select(g => g.Row)])
            .With("p_guild_treasure", [.. guilds.SelectMany(g => g.Extensions)])
            .With("p_guild_member", [.. guilds.Select(g => g.Member(g.Int("guild_master_uid")))])
            .With("p_account", [.. guilds.Select(g => s.PublicAccount(g.Int("guild_master_uid"))!)]);
    }
}
