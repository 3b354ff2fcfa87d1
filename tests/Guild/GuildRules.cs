/*
 * Compares the guild tables with each other after a test: members, master, counts, names,
 * treasures and requests must agree, or an assertion fails. It only reads, so it can be called at
 * the end of a test or in the middle of one.
 */
namespace Tests;

/// <summary>What must hold in the guilds' tables whatever players do.</summary>
static class GuildRules
{
    public static void Check(PlayTest test)
    {
        var members = test.Data.Rows("p_guild_member");
        // Fails when one player has two membership rows.
        Assert.Equal(members.Count, members.DistinctBy(m => m.Int("player_uid")).Count());
        foreach (var guild in test.Data.Rows("p_guild"))
        {
            int uid = guild.Int("guild_uid");
            var own = members.FindAll(m => m.Int("guild_uid") == uid);
            Assert.Equal(own.Count, guild.Int("current_member_count"));
            // Single also fails when a guild has no master or two.
            Assert.Equal(guild.Int("guild_master_uid"), Assert.Single(own, m => m.Int("tier") == (int)GUILD_TIER.MASTER).Int("player_uid"));
            Assert.True(own.Count(m => m.Int("tier") == (int)GUILD_TIER.VICE_MASTER) <= guild.Int("vice_guild_master_count"));
            // The treasure's value is room on top of the guild's own: 20 places and a value of 5
            // allow 25 members.
            Assert.True(own.Count <= guild.Int("max_member_count") + test.Data.Rows("p_guild_treasure", ("guild_uid", uid), ("treasure_id", 7103)).Single().Int("treasure_value"));
            Assert.All(own, m => Assert.Equal(guild.Text("guild_name"), test.Data.Find("p_account", m.Int("player_uid"))!.Text("guild_name")));
            Assert.Equal(PlayTest.World.r_guild_treasure_list.Count, test.Data.Count("p_guild_treasure", ("guild_uid", uid)));
        }
        // Finds rows that point to a guild which is gone.
        var there = test.Data.Rows("p_guild").Select(g => g.Int("guild_uid")).ToHashSet();
        foreach (string table in (string[])["p_guild_member", "p_guild_request", "p_guild_treasure", "p_guild_history"])
            Assert.All(test.Data.Rows(table), row => Assert.Contains(row.Int("guild_uid"), there));
        // Whoever is a member may have no request left open.
        Assert.Empty(test.Data.Rows("p_guild_request").Select(r => r.Int("player_uid")).Intersect(members.Select(m => m.Int("player_uid"))));
    }
}
