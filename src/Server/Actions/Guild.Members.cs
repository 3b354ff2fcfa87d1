/*
 * Runs a guild's membership: applications, dismissals, departures, vice masters and the change of
 * master. The actions find the caller's guild by his own uid, check his rank or right there, and
 * look the other player up among that guild's requests or members, so an id from another guild
 * finds nobody. Changes go through Guild, and most of those to members are also told to its
 * history. Accept and Reject answer with the applications still open.
 */
using Model;

namespace Server;

// How the guild looks after its members: who comes in, who leads, who goes.
static partial class GuildActions
{
    /// <summary>
    /// The game reads these numbers per action, so equal values differ in meaning: 0 is a vanished
    /// request in Accept but a missing right in Leave.
    /// </summary>
    const int Appoint = 1, Done = 1, Gone = 0, Refused = 0, NoPlace = -1, Elsewhere = -2;

    /// <summary>Who wants to join, with the accounts.</summary>
    public static Reply Applicants(Session s, Row keys)
    {
        if (Guild.Of(s, s.Uid) is not { } guild || !guild.IsLeader(s.Uid)) return Reply.Refused().With("p_guild_request").With("p_account");
        NeighbourGuilds.Apply(s, guild);
        return Reply.Ok().With("p_guild_request", [.. guild.Requests]).With("p_account", AccountsOf(s, guild));
    }

    /// <summary>Takes an applicant in. The request of one who has found another guild is gone.</summary>
    public static Reply Accept(Session s, Row keys)
    {
        if (Guild.Of(s, s.Uid) is not { } guild) return Remaining(s, null, Reply.Refused());
        if (!guild.May(s.Uid, VICE_GUILD_MASTER_PERMISSION.NEW_GUILD_MEMBER_JOIN)) return Remaining(s, guild, Reply.Refused());
        // When the request isn't there, applicant_uid only picks the code: -2 if he is in another
        // guild, 0 if he is in none or already in this one.
        if (guild.Requests.Find(r => r.Int("request_id") == keys.Int("request_id")) is not { } request)
            return Remaining(s, guild, Reply.Refused(Guild.Of(s, keys.Int("applicant_uid")) is { } other && other.Uid != guild.Uid ? Elsewhere : Gone));
        if (guild.IsFull) return Remaining(s, guild, Reply.Refused(NoPlace));
        // The uid comes from the stored request, not from the keys.
        guild.Welcome(request.Int("player_uid"));
        return Remaining(s, guild, Reply.Ok());
    }

    /// <summary>Sends an applicant away.</summary>
    public static Reply Reject(Session s, Row keys)
    {
        var guild = Guild.Of(s, s.Uid);
        // Without a guild, the right or a matching request nothing is declined, yet the reply is
        // still Ok and carries the list as it stands.
        if (guild != null && guild.May(s.Uid, VICE_GUILD_MASTER_PERMISSION.NEW_GUILD_MEMBER_JOIN)
            && guild.Requests.Find(r => r.Int("request_id") == keys.Int("request_id")) is { } request) guild.Decline(request);
        return Reply.Ok().With("p_guild_request", [.. guild?.Requests ?? []]).With("p_account_request", guild == null ? [] : AccountsOf(s, guild))
            .With("p_account", [.. GuildState.Rows(s, "p_member_account")]);
    }

    /// <summary>
    /// Only a leader sees the applicants; for others both tables are named without rows.
    /// </summary>
    static Reply Remaining(Session s, Guild? guild, Reply reply) => guild == null || !guild.IsLeader(s.Uid)
        ? reply.With("p_guild_request_remain").With("p_account_request")
        : reply.With("p_guild_request_remain", [.. guild.Requests]).With("p_account_request", AccountsOf(s, guild));

    static object[] AccountsOf(Session s, Guild guild) => [.. guild.Requests.Select(r => s.PublicAccount(r.Int("player_uid"))!)];

    /// <summary>Leaves the guild, or sends a member of a lower tier away.</summary>
    public static Reply Leave(Session s, Row keys)
    {
        if (Guild.Of(s, s.Uid) is not { } guild) return Reply.Refused();
        // The caller himself, unless is_fire puts a member in his place. A master can't leave this
        // way: he has to hand over first, or dissolve a guild he is alone in.
        int player = s.Uid;
        if (keys.Flag("is_fire"))
        {
            if (!guild.May(s.Uid, VICE_GUILD_MASTER_PERMISSION.FIRE_GUILD_MEMBER)) return Reply.Refused(Refused);
            // Somebody already gone counts as done, so a repeated dismissal does no harm.
            if (guild.MemberBy(keys.Int("member_uid")) is not { } member) return Reply.Ok(Done);
            // A smaller number is a higher tier. Equals are refused too, which also keeps a caller
            // from dismissing himself.
            if (member.Int("tier") <= guild.Member(s.Uid)!.Int("tier")) return Reply.Refused(Refused);
            player = member.Int("player_uid");
        }
        else if (guild.IsMaster(s.Uid)) return Reply.Refused();
        // Told before he is removed, while he is still a member.
        guild.Tell(GUILD_HISTORY_EVENT.GUILD_MEMBER_LEAVE, player);
        guild.Leave(player);
        return Reply.Ok();
    }

    /// <summary>Makes a member a vice master, or a vice master a member again.</summary>
    public static Reply SetVice(Session s, Row keys)
    {
        if (Guild.Of(s, s.Uid) is not { } guild || !guild.IsMaster(s.Uid)) return Reply.Refused(NoPlace);
        if (guild.MemberBy(keys.Int("member_uid")) is not { } member) return Reply.Refused(Gone);
        var tier = keys.Int("flag") == Appoint ? GUILD_TIER.VICE_MASTER : GUILD_TIER.MEMBER;
        // Without this the master could change his own tier and leave the guild without one.
        if (member.Int("player_uid") == s.Uid) return Reply.Refused(NoPlace);
        if (member.Int("tier") == (int)tier) return Reply.Ok();
        // Only an appointment needs a free place: with a limit of 2 and two vice masters, a third
        // is refused.
        if (tier == GUILD_TIER.VICE_MASTER && guild.Members.Count(m => m.Int("tier") == (int)tier) >= guild.Int("vice_guild_master_count")) return Reply.Refused(NoPlace);
        guild.SetTier(member, tier);
        guild.Tell(tier == GUILD_TIER.MEMBER ? GUILD_HISTORY_EVENT.VICE_GUILD_MASTER_DISMISSAL : GUILD_HISTORY_EVENT.VICE_GUILD_MASTER_PROMOTION, member.Int("player_uid"));
        return Reply.Ok();
    }

    /// <summary>Says what vice masters may do.</summary>
    public static Reply SetRights(Session s, Row keys)
    {
        // The number replaces the stored one whole, so the game must send all rights together; 0
        // is accepted.
        int rights = keys.Int("permission_flag");
        if (Guild.Of(s, s.Uid) is not { } guild || !guild.IsMaster(s.Uid) || rights < 0) return Reply.Refused();
        guild.Save(("vice_guild_master_permission", rights));
        return Reply.Ok();
    }

    /// <summary>Makes another member the master.</summary>
    public static Reply HandOver(Session s, Row keys)
    {
        if (Guild.Of(s, s.Uid) is not { } guild || !guild.IsMaster(s.Uid) || guild.MemberBy(keys.Int("member_uid")) is not { } member) return Reply.Refused(Gone);
        if (member.Int("player_uid") == s.Uid) return Reply.Ok();
        guild.MakeMaster(member.Int("player_uid"));
        guild.Tell(GUILD_HISTORY_EVENT.GUILD_MASTER_PROMOTION, member.Int("player_uid"));
        return Reply.Ok();
    }
}
