using Model;

namespace Server;

// What members do for the guild.
static partial class GuildActions
{
    const int Running = 0, Reached = 1;

    /// <summary>What the player added to one of his guild missions. Without a guild he has none.</summary>
    public static Reply MissionCheck(Session s, Row keys)
    {
        int count = keys.Int("count");
        if (count <= 0) return Reply.Refused();
        foreach (var row in s.Data.Rows("p_guild_mission", ("player_uid", s.Uid), ("mission_id", keys.Int("mission_id"))))
        {
            int total = (int)Math.Min((long)row.Int("current_count") + count, int.MaxValue);
            bool reached = row.Int("get_reward") == Running && total >= row.Int("target_count");
            s.Save(row, ("current_count", total), ("get_reward", reached ? Reached : row.Int("get_reward")));
        }
        return Reply.Ok();
    }
}
