using Model;

namespace Server;

// How guilds begin, grow and end, and how players come and go.
sealed partial class Guild
{
    /// <summary>How many can be in it.</summary>
    public int Places => row.Int("max_member_count") + Extensions.Sum(t => t.Int("treasure_value"));

    /// <summary>The treasure that adds places.</summary>
    public List<SavedRow> Extensions => s.Data.Rows("p_guild_treasure", ("guild_uid", Uid), ("treasure_id", Ids.LongTable));

    public int FreePlaces => Places - row.Int("current_member_count");

    public bool IsFull => FreePlaces <= 0;

    /// <summary>Founds a guild of which the player is the master.</summary>
    public static Guild Found(Session s, string name, int master, int join_level, JOIN_TYPE join_type)
    {
        int uid = s.Data.Next("guild_uid");
        var since = NeighbourGuilds.IsNeighbour(s, master) ? s.Now.AddDays(-1) : s.Now; // where neighbours are at home there is something to tell
        var guild = new Guild(s, new SavedRow(Tables.Of("p_guild")) { ["guild_uid"] = uid });
        guild.Save(("guild_name", name), ("join_level_type", join_level), ("join_type", (int)join_type), ("guild_create_time", since), ("lived", since), ("live_flag", 1),
            ("vice_guild_master_permission", (int)VICE_GUILD_MASTER_PERMISSION.ALL_PERMISSION));
        guild.Earn(0);
        guild.CompleteTreasures();
        guild.Enter(master, since);
        guild.MakeMaster(master);
        guild.Tell(GUILD_HISTORY_EVENT.GUILD_CREATE, master, at: since);
        return guild;
    }

    /// <summary>Adds to the guild's experience; its level brings places and bonuses. It never falls behind the beginning of the level that it has.</summary>
    public void Earn(int exp)
    {
        int total = row.Int("guild_exp") + exp;
        var level = s.World.r_guild_level_list.Last(l => l.guild_exp <= total || l.guild_level <= row.Int("guild_level"));
        Save(("guild_exp", Math.Max(total, level.guild_exp)), ("guild_level", level.guild_level), ("max_member_count", level.member_count),
            ("vice_guild_master_count", level.vice_guild_master_count), ("box_product_bonus", level.make_box_count),
            ("support_product_bonus", level.box_make_support), ("guild_coin_ratio_bonus", level.guild_coin_ratio_bonus));
    }

    /// <summary>Brings one of the guild's treasures to a level.</summary>
    public void SetLevel(SavedRow treasure, int level)
    {
        var rule = s.World.r_guild_treasure_list.Single(t => t.treasure_id == treasure.Int("treasure_id"));
        Store(s, treasure, ("treasure_level", level), ("treasure_value", rule.ValueAt(level)),
            ("next_level_cost", rule.cost + rule.cost_per_level * level));
    }

    /// <summary>Takes a new member in, and tells the others.</summary>
    public void Welcome(int player)
    {
        Enter(player);
        Tell(GUILD_HISTORY_EVENT.MEMBER_JOIN, player);
    }

    /// <summary>Takes a player in who is in no guild. What he has asked of others is void.</summary>
    /// <param name="since">For who has long been at home there; none for now.</param>
    public void Enter(int player, DateTime? since = null)
    {
        var account = s.Data.Find("p_account", player)!;
        Store(s, NewRow("p_guild_member"), ("member_uid", s.Data.Next("member_uid")), ("guild_uid", Uid), ("player_uid", player),
            ("player_name", account["nickname"]), ("tier", (int)GUILD_TIER.MEMBER), ("join_time", since ?? s.Now), ("live_flag", 1));
        Store(s, account, ("guild_name", Name));
        s.Server.Chat.Forget(player);
        if (player != s.Uid) s.Server.Chat.LeadIn(player);
        s.Data.Delete("p_guild_request", ("player_uid", player));
        if (!NeighbourGuilds.IsNeighbour(s, player)) GiveMissions(player);
        Count();
    }

    /// <summary>Lets a member go. He may join another guild when the next day begins, so that nobody attends twice a day.</summary>
    public void Leave(int player)
    {
        SendFoodAfter(player);
        s.Data.Delete("p_guild_member", ("player_uid", player));
        s.Data.Delete("p_guild_mission", ("player_uid", player));
        Store(s, s.Data.Find("p_account", player)!, ("guild_name", ""));
        s.Server.Chat.Forget(player);
        if (player != s.Uid) s.Server.Chat.LeadOut(player);
        if (s.Data.Find("s_player", player) is { } person) Store(s, person, ("left_guild", s.Now));
        Count();
    }

    /// <summary>Whether the day on which the player left a guild is over.</summary>
    public static bool MayEnter(Session s, int player) =>
        s.Data.Find("s_player", player)?.Date("left_guild") is not { } left || left < Days.Next(s.Now).AddDays(-1) || left > s.Now;

    /// <summary>Who has asked to join, in the order in which they came.</summary>
    public List<SavedRow> Requests => s.Data.Rows("p_guild_request", ("guild_uid", Uid));

    /// <summary>Writes down that a player wants to join, once.</summary>
    public void Ask(int player)
    {
        if (Requests.Exists(r => r.Int("player_uid") == player)) return;
        Store(s, NewRow("p_guild_request"), ("request_id", s.Data.Next("request_id")), ("guild_uid", Uid), ("player_uid", player), ("request_time", s.Now));
    }

    public void Decline(SavedRow request) => s.Data.Delete("p_guild_request", ("request_id", request["request_id"]));

    public void SetTier(SavedRow member, GUILD_TIER tier) => Store(s, member, ("tier", (int)tier));

    /// <summary>Gives the guild a new master. The one before stays as a member.</summary>
    public void MakeMaster(int player)
    {
        foreach (var before in Members.Where(m => m.Int("tier") == (int)GUILD_TIER.MASTER)) SetTier(before, GUILD_TIER.MEMBER);
        SetTier(Member(player)!, GUILD_TIER.MASTER);
        Save(("guild_master_uid", player));
    }

    /// <summary>A player goes for good. Whoever is next in his guild takes his place, a real player before a neighbour.</summary>
    public static void Forsake(Session s, int player)
    {
        if (Of(s, player) is not { } guild) return;
        var heirs = guild.Members.Where(m => m.Int("player_uid") != player)
            .OrderBy(m => NeighbourGuilds.IsNeighbour(s, m.Int("player_uid"))).ThenBy(m => m.Int("tier")).ThenByDescending(m => m.Int("get_flag_count"));
        if (heirs.FirstOrDefault() is not { } heir)
        {
            guild.Close();
            return;
        }
        if (guild.IsMaster(player))
        {
            guild.MakeMaster(heir.Int("player_uid"));
            guild.Tell(GUILD_HISTORY_EVENT.GUILD_MASTER_PROMOTION, heir.Int("player_uid"));
        }
        guild.Leave(player);
    }

    /// <summary>Closes the guild for good, with all that belongs to it.</summary>
    public void Close()
    {
        foreach (var member in Members) Leave(member.Int("player_uid"));
        foreach (var table in Tables.All.Where(t => t.Has("guild_uid"))) s.Data.Delete(table.Name, ("guild_uid", Uid));
    }

    static SavedRow NewRow(string table) => new(Tables.Of(table));

    void Count() => Save(("current_member_count", s.Data.Count("p_guild_member", ("guild_uid", Uid))));
}
