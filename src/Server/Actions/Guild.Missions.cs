using Model;

namespace Server;

// The missions that members do for the guild.
static partial class GuildActions
{
    /// <summary>What the player added to one of his guild missions, once for each number. Without a guild he has none.</summary>
    public static Reply MissionCheck(Session s, Row keys)
    {
        int count = keys.Int("count");
        if (count <= 0 || Guild.Of(s, s.Uid) == null) return Reply.Refused();
        if (!Missions.IsNew(s, keys)) return Reply.Ok();
        count = (int)Earnings.CutDeeds(s, keys.Int("mission_id"), count);
        foreach (var row in s.Data.Rows("p_guild_mission", ("player_uid", s.Uid), ("mission_id", keys.Int("mission_id"))))
        {
            int total = (int)Math.Min((long)row.Int("current_count") + count, int.MaxValue);
            bool reached = row.Int("get_reward") == Missions.Running && total >= row.Int("target_count");
            s.Save(row, ("current_count", total), ("get_reward", reached ? Missions.Reached : row.Int("get_reward")));
        }
        return Reply.Ok();
    }

    /// <summary>Pays a mission that the player has done, which counts for all.</summary>
    public static Reply MissionReward(Session s, Row keys)
    {
        if (Guild.Of(s, s.Uid) is not { } guild) return Reply.Refused(-1);
        if (s.Data.Find("p_guild_mission", keys.Int("mission_uid")) is not { } mission) return Reply.Refused();
        if (mission.Int("player_uid") != s.Uid || mission.Int("get_reward") != Missions.Reached) return Reply.Refused();
        s.Save(mission, ("get_reward", Missions.Taken), ("get_date", s.Now));
        guild.Pay(mission.Int("item_id"), mission.Int("item_count"));
        guild.CountMission(s.Uid, mission.Int("mission_id"), s.Now);
        return Reply.Ok();
    }
}
