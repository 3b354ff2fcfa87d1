using Model;

namespace Server;

/// <summary>The guild as its member sees it: eight tables that always travel together and complete.</summary>
static class GuildState
{
    public static bool Has(string table) =>
        table is "b_guild_system" or "p_member_account" or "p_member_costume" || table.StartsWith("p_guild", StringComparison.Ordinal);

    /// <summary>The complete rows of one of the eight tables. The player's own requests and missions are there without a guild too.</summary>
    public static IEnumerable<object> Rows(Session s, string table)
    {
        if (table == "b_guild_system") return [Rules(s)];
        if (table is "p_guild_request" or "p_guild_mission") return s.Rows(table);

        if (Guild.Of(s, s.Uid) is not { Uid: var guild }) return [];
        return table switch
        {
            "p_member_account" => Members(s, guild).Select(m => Account(s, m)),
            "p_guild_member" => Members(s, guild).Select(m => Named(s, m)),
            "p_member_costume" => Members(s, guild).SelectMany(m => s.Data.Rows("p_costume", ("player_uid", m.Int("player_uid")), ("wear", 1))),
            _ => s.Data.Rows(table, ("guild_uid", guild)),
        };
    }

    static List<SavedRow> Members(Session s, int guild) => s.Data.Rows("p_guild_member", ("guild_uid", guild));

    // A player was here when he last played, a neighbour when the log says so.
    static SavedRow Account(Session s, SavedRow member)
    {
        int player = member.Int("player_uid");
        SavedRow account = s.PublicAccount(player)!;
        var (came, played) = NeighbourGuilds.IsNeighbour(s, player) ? (member.Date("join_time"), Guild.LastVisit(player, s.Now))
            : (account.Date("connect_datetime"), s.Data.Find("s_player", player)!.Date("seen"));
        account["connect_datetime"] = came > played ? came : played;
        return account;
    }

    // Under the name that he has now.
    static SavedRow Named(Session s, SavedRow member)
    {
        member["player_name"] = s.Data.Find("p_account", member.Int("player_uid"))!["nickname"];
        return member;
    }

    /// <summary>The rules of guilds, with the time of the next weekly reset.</summary>
    static Fields Rules(Session s)
    {
        var row = new Fields();
        foreach (var (column, value) in s.World.GuildRules) row[column] = value;
        var reset = Days.Next(s.Now);
        while ((int)reset.DayOfWeek != (int)s.World.GuildRules["group_mission_reset_day"] - 1) reset = reset.AddDays(1);
        row["group_mission_reset_time"] = reset;
        return row;
    }
}
