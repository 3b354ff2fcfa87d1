using Model;

namespace Server;

/// <summary>
/// The guild as a whole. Who may do something is asked of his <see cref="Guild"/>: <c>Guild.Of(s, s.Uid)</c>, then <c>IsMaster</c>,
/// <c>IsLeader</c> or <c>May</c>. What the keys say about the guild and the one who asks doesn't count.
/// </summary>
static partial class GuildActions
{
    const int InGuild = 0, NameTaken = -2, TooSoon = -3, Unfit = -1;

    /// <summary>The guild's tables go along with every reply of this kind.</summary>
    public static Reply DataGet(Session s, Row keys)
    {
        NeighbourGuilds.Answer(s, s.Uid);
        if (Guild.Of(s, s.Uid) is { } guild) NeighbourGuilds.Apply(s, guild);
        return Reply.Ok();
    }

    /// <summary>Founds a guild. The founder is its master.</summary>
    public static Reply Create(Session s, Row keys)
    {
        string name = keys.Text("guild_name");
        int price = (int)s.World.GuildRules["guild_create_cost"], item = (int)s.World.GuildRules["guild_create_use_item_id"];
        if (Guild.Of(s, s.Uid) != null) return Reply.Refused(InGuild);
        if (!Guild.MayEnter(s, s.Uid)) return Reply.Refused(TooSoon);
        if (s.Get("p_account").Int("player_level") < (int)s.World.GuildRules["guild_create_need_player_rank"]
            || NameRule.Check(name, "", s.World.r_ng_word_name_list) != NameRule.Fits || !IsCondition(s, keys)) return Reply.Refused(Unfit);
        NeighbourGuilds.Gather(s);
        if (s.Data.Rows("p_guild").Exists(g => g.Text("guild_name").Equals(name, StringComparison.OrdinalIgnoreCase))) return Reply.Refused(NameTaken);
        if (!s.Pay(item, price, keys.Big("create_cost"))) return Reply.Refused(Unfit);
        Guild.Found(s, name, s.Uid, keys.Int("join_level_type"), (JOIN_TYPE)keys.Int("join_type"));
        return Reply.Ok();
    }

    /// <summary>Closes the guild of a master who is alone in it.</summary>
    public static Reply Dissolve(Session s, Row keys)
    {
        if (Guild.Of(s, s.Uid) is not { } guild || !guild.IsMaster(s.Uid) || guild.Members.Count > 1) return Reply.Refused();
        guild.Close();
        return Reply.Ok();
    }

    /// <summary>Says who may come in.</summary>
    public static Reply SetCondition(Session s, Row keys)
    {
        if (Guild.Of(s, s.Uid) is not { } guild || !guild.May(s.Uid, VICE_GUILD_MASTER_PERMISSION.GUILD_JOIN_CONDITION_SET) || !IsCondition(s, keys)) return Reply.Refused();
        guild.Save(("join_level_type", keys.Int("join_level_type")), ("join_type", keys.Int("join_type")));
        return Reply.Ok();
    }

    static bool IsCondition(Session s, Row keys) =>
        keys.Int("join_level_type") >= 0 && keys.Int("join_level_type") <= s.World.r_account_level_list[^1].account_lv && Enum.IsDefined((JOIN_TYPE)keys.Int("join_type"));
}
