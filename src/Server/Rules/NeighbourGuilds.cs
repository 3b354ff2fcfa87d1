using Model;

namespace Server;

/// <summary>
/// The guilds in which neighbours are at home, and the neighbours who knock at those of players. What they do is worked out when somebody looks.
/// </summary>
static class NeighbourGuilds
{
    /// <summary>Highest level that a neighbours' guild has at first, and the most account levels above the least that one asks for.</summary>
    const int HighestLevel = 10, MostAsked = 120;

    /// <summary>So many stay free for the players' guilds.</summary>
    const int Reserve = 60;

    /// <summary>So many places they leave free in a player's guild that is open to all: a friend of his may come.</summary>
    const int ForFriends = 3;

    /// <summary>Minutes until neighbours answer a request.</summary>
    const int Quick = 10, Slow = 60;

    /// <summary>Minutes between two applicants for each member that a guild has, and how many wait at its door at most.</summary>
    const int Pause = 10, Queue = 5;

    /// <summary>All guilds are there, and neighbours who have come far enough since have found one in which their language is spoken.</summary>
    public static void Gather(Session s)
    {
        Neighbours.Gather(s);
        foreach (var people in Free(s).GroupBy(account => IsJapanese(s, account.Int("player_uid")))) Gather(s, people.Key, [.. people]);
    }

    static void Gather(Session s, bool jp, List<SavedRow> free)
    {
        List<SavedRow> Homes() => s.Data.Rows("p_guild").FindAll(g => IsNeighbour(s, g.Int("guild_master_uid")) && IsJapanese(s, g.Int("guild_master_uid")) == jp);
        bool isNew = Homes().Count == 0;
        if (isNew)
            foreach (var (i, home) in s.World.s_neighbour_guild_list.Where(home => home.jp == jp).Index()) Found(s, home, i, free);
        if (free.Count <= Reserve) return;
        var guilds = Homes().ConvertAll(row => Guild.Of(s, row));
        foreach (var newcomer in free.SkipLast(Reserve)) Settle(newcomer, guilds);
        if (isNew)
            foreach (var guild in guilds)
                foreach (var vice in guild.Members.Skip(1).Take(guild.Int("vice_guild_master_count"))) guild.SetTier(vice, GUILD_TIER.VICE_MASTER);
    }

    static void Found(Session s, s_neighbour_guild home, int i, List<SavedRow> free)
    {
        int least = Opening(s), asked = home.joining == "level" ? least + 20 + i * 37 % (MostAsked - 20) : 0;
        if (s.Data.Rows("p_guild", ("guild_name", home.name)).Count > 0 || free.Find(f => f.Int("player_level") >= asked) is not { } master) return;
        free.Remove(master);
        var guild = Guild.Found(s, home.name, master.Int("player_uid"), asked, home.joining == "ask" ? JOIN_TYPE.NEED_PERMISSION : JOIN_TYPE.FREE_JOIN);
        int level = 1 + i * 7 % HighestLevel;
        guild.Earn(s.World.r_guild_level_list[level - 1].guild_exp);
        guild.Save(("guild_notice", home.notice), ("guild_comment", home.notice));
        foreach (var (t, treasure) in s.Data.Rows("p_guild_treasure", ("guild_uid", guild.Uid)).Index()) guild.SetLevel(treasure, Math.Max(0, level - t));
    }

    /// <summary>He goes where the most places are free. One always stays free for a player.</summary>
    static void Settle(SavedRow newcomer, List<Guild> guilds)
    {
        var home = guilds.Where(g => g.Int("join_level_type") <= newcomer.Int("player_level") && g.FreePlaces > 1)
            .MinBy(g => (double)g.Int("current_member_count") / g.Places);
        home?.Enter(newcomer.Int("player_uid"), home.Row.Date("guild_create_time"));
    }

    /// <summary>Neighbours answer the player's requests after a while. They say yes if they still have a place; true when they have just taken him in.</summary>
    public static bool Answer(Session s, int player)
    {
        foreach (var request in s.Data.Rows("p_guild_request", ("player_uid", player)))
        {
            int minutes = Quick + request.Int("request_id") * 17 % (Slow - Quick);
            var guild = Guild.Find(s, request.Int("guild_uid"))!;
            if (!IsNeighbour(s, guild.Int("guild_master_uid")) || !Waits.IsOver(s, request.Date("request_time").AddMinutes(minutes), minutes)) continue;
            if (!guild.IsFull)
            {
                guild.Welcome(player);
                return true;
            }
            guild.Decline(request);
        }
        return false;
    }

    /// <summary>Neighbours without a guild come to the players' guilds in which their language is spoken: a new one has its first guests soon, and the fuller it is the fewer come.</summary>
    public static void Apply(Session s, Guild guild)
    {
        if (IsNeighbour(s, guild.Int("guild_master_uid"))) return;
        var next = guild.Row.Date("next_applicant");
        if (next > s.Now && next <= s.Now.AddMinutes(Pause * guild.Places)) return;
        if (next < guild.Row.Date("guild_create_time")) next = guild.Row.Date("guild_create_time");
        bool isOpen = guild.Int("join_type") == (int)JOIN_TYPE.FREE_JOIN;
        bool isJapanese = s.Data.Find("s_player", guild.Int("guild_master_uid"))?.Int("jp") == 1;
        List<SavedRow>? free = null;
        for (; next <= s.Now; next = next.AddMinutes(Pause * guild.Members.Count))
        {
            if (isOpen ? guild.FreePlaces <= ForFriends : guild.IsFull || guild.Requests.Count >= Queue)
            {
                next = s.Now;
                continue;
            }
            free ??= Free(s).FindAll(f => f.Int("player_level") >= guild.Int("join_level_type") && IsJapanese(s, f.Int("player_uid")) == isJapanese);
            if (free.Count == 0) break;
            int who = s.Server.Random.Next(free.Count), player = free[who].Int("player_uid");
            free.RemoveAt(who);
            if (isOpen) guild.Welcome(player);
            else guild.Ask(player);
        }
        guild.Save(("next_applicant", next));
    }

    public static bool IsNeighbour(Session s, int player) => s.Data.Find("s_neighbour", player) != null;

    static bool IsJapanese(Session s, int neighbour) => s.Data.Find("s_neighbour", neighbour)!.Int("jp") == 1;

    /// <summary>The accounts of neighbours who may be in a guild, are in none and don't wait for an answer, in a mixed order. After a day they look elsewhere too.</summary>
    static List<SavedRow> Free(Session s)
    {
        var waiting = s.Data.Rows("p_guild_request").Where(request => !Waits.IsOver(s, request.Date("request_time").AddDays(1), 24 * 60));
        var taken = s.Data.Rows("p_guild_member").Concat(waiting).Select(m => m.Int("player_uid")).ToHashSet();
        return [.. s.Data.Rows("s_neighbour").Select(n => n.Int("player_uid")).Where(uid => !taken.Contains(uid))
            .Select(uid => s.Data.Find("p_account", uid)!).Where(account => account.Int("player_level") >= Opening(s))
            .OrderBy(account => account.Int("player_uid") * 7919L % 1009)];
    }

    /// <summary>The account level that opens the guild.</summary>
    static int Opening(Session s) => (int)s.World.GuildRules["guild_create_need_player_rank"];
}
