using Server;

namespace Tests;

/// <summary>Puts the player into a guild of neighbours.</summary>
static class GuildHome
{
    /// <summary>The largest of their guilds takes him in.</summary>
    public static Guild Join(PlayTest test, GUILD_TIER tier = GUILD_TIER.MEMBER)
    {
        var s = new Session(test.Server, test.Data, new Passwords());
        NeighbourGuilds.Gather(s);
        Guild guild = Guild.Find(s, test.Data.Highest("p_guild", "current_member_count", 1).Single().Int("guild_uid"))!;
        guild.Welcome(test.Client.Uid);
        guild.SetTier(guild.Member(test.Client.Uid)!, tier);
        return guild;
    }
}
