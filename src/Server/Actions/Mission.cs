using Model;

namespace Server;

/// <summary>Progress that the game counts and reports.</summary>
static class MissionActions
{
    /// <summary>How far a mission is by now.</summary>
    public static Reply Check(Session s, Row keys)
    {
        Missions.Report(s, keys.Int("mission_id"), keys.Big("count"));
        return Reply.Ok();
    }

    /// <summary>What was added to a mission. A count that comes again under its number has been added already.</summary>
    public static Reply CheckPlus(Session s, Row keys)
    {
        int mission = keys.Int("mission_id"), count = keys.Int("count");
        if (count <= 0) return Reply.Refused();
        if (!Missions.IsNew(s, keys)) return Reply.Ok();
        Missions.Report(s, mission, count, isMore: true);
        return Reply.Ok();
    }

    /// <summary>How far all missions are. A new day begins only when the game asks for it, and so hears of all that it changes.</summary>
    public static Reply Load(Session s, Row keys) => Reply.Ok();

    /// <summary>Pays for a fulfilled mission, once.</summary>
    public static Reply Reward(Session s, Row keys)
    {
        if (s.Find("p_mission", keys.Int("mission_uid")) is not { } mission || mission.Int("get_reward") != Missions.Reached) return Reply.Refused();
        if (!s.Earn(mission.Int("item_id"), mission.Int("item_count"), keys.Big("item_amount"))) return Reply.Refused();
        s.Save(mission, ("get_reward", Missions.Taken), ("get_date", s.Now));
        return Reply.Ok();
    }
}
