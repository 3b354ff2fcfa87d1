namespace Game;

/// <summary>Guilds as strangers see them, each with its master and, if it has one, the treasure that adds places.</summary>
public sealed record GuildLists(List<p_guild> Guilds, List<p_guild_treasure> Treasures, List<p_guild_member> Masters)
{
    public GuildLists(Row reply) : this(reply.Table(row => new p_guild(row)), reply.Table(row => new p_guild_treasure(row)), Members(reply)) { }

    static List<p_guild_member> Members(Row reply)
    {
        List<p_account> accounts = reply.Table(row => new p_account(row));
        return reply.Table(row => new p_guild_member(row, accounts));
    }

    /// <summary>A guild of the lists with what belongs to it; none when its master is missing.</summary>
    public GuildIntro? Of(int guild_uid) =>
        Guilds.Find(g => g.guild_uid == guild_uid) is { } guild && Masters.Find(m => m.guild_uid == guild_uid)?.memberAccount is { } master
            ? new(guild, Treasures.Find(t => t.guild_uid == guild_uid), master) : null;
}

/// <summary>A guild as it presents itself.</summary>
public sealed record GuildIntro(p_guild Guild, p_guild_treasure? Treasure, p_account Master)
{
    public int Places => GuildCtr.GetGuildMaxMemberCount(Guild, Treasure);
}

// What players without a guild ask for. The lists are none when no answer came.
public sealed partial class DataUpdateManager
{
    /// <param name="search_name">A part of the names; none asks for a choice of guilds.</param>
    public ServerRequest GuildRecommendList(string? search_name, Action<GuildLists?> done) => search_name == null
        ? AskGuildLists("GuildRecommendList", new() { player_uid, server_state }, done)
        : AskGuildLists("GuildRecommendListForSearch", new() { player_uid, server_state, search_name }, done);

    /// <summary>The guilds that the player has asked to take him in.</summary>
    public ServerRequest GuildRequestList(Action<GuildLists?> done) => AskGuildLists("GuildRequestList", new() { player_uid, server_state }, done, OwnRequestsSetting);

    /// <summary>Takes a request back.</summary>
    public ServerRequest GuildRequestCancel(int request_id, Action<GuildLists?> done) =>
        AskGuildLists("GuildRequestCancel", new() { player_uid, request_id, server_state }, done, OwnRequestsSetting);

    /// <summary>Joins a guild, or asks it.</summary>
    /// <param name="done">Gets 1 when the player is a member now, and 2, with the lists, when he has to wait for an answer.</param>
    public ServerRequest GuildRequest(int guild_uid, Action<int, GuildLists?> done)
    {
        GuildLists? lists = null;
        return Ask(new("api/Guild/GuildRequestEX")
        {
            Covers = true,
            Keys = () => new() { player_uid, guild_uid, server_state },
            Accepted = GuildUpdate,
            Replied = reply =>
            {
                if (reply.Int("RT") == 1) return;
                OwnRequestsSetting(reply);
                lists = new(reply);
            },
            Failed = -10,
            Unreadable = -10,
            Done = code => done(code, lists),
        });
    }

    static void OwnRequestsSetting(Row reply) => Data.p_guild_request_list = reply.Table(row => new p_guild_request(row));

    ServerRequest AskGuildLists(string action, Fields keys, Action<GuildLists?> done, Action<Row>? replied = null)
    {
        GuildLists? lists = null;
        return Ask(new($"api/Guild/{action}EX")
        {
            Keys = () => keys,
            Replied = reply =>
            {
                replied?.Invoke(reply);
                lists = new(reply);
            },
            Failed = 0,
            Unreadable = 0,
            Done = _ => done(lists),
        });
    }
}
