using Model;

namespace Server;

/// <summary>The goals of the first days. They come one after the other, so only the first whose reward isn't taken can be under way.</summary>
static class TutorialActions
{
    /// <summary>How far a goal is. Reports may overtake each other, so none takes anything back. Its target may have been higher once.</summary>
    public static Reply Count(Session s, Row keys)
    {
        int id = keys.Int("tutorial_mission_id");
        if (UnderWay(s) is not { } goal || goal.Int("tutorial_mission_id") != id || goal.Int("complete") != p_tutorial_mission.Running) return Reply.Refused();
        int target = Rule(s, id).target_count, count = Math.Min(Math.Max(keys.Int("cur_count"), goal.Int("cur_count")), target);
        s.Save(goal, ("cur_count", count), ("complete", count == target ? p_tutorial_mission.Reached : p_tutorial_mission.Running));
        return Reply.Ok();
    }

    /// <summary>Pays for a goal that is reached, once. A refusal tells how far it really is.</summary>
    public static Reply Reward(Session s, Row keys)
    {
        int id = keys.Int("tutorial_mission_id");
        if (s.Find("p_tutorial_mission", id) is not { } goal) return Reply.Refused();
        var rule = Rule(s, id);
        if (goal.Int("complete") != p_tutorial_mission.Reached || !s.Earn(rule.reward, rule.reward_count, keys.Big("reward_amount"))) return Reply.Refused().With("p_tutorial_mission", goal);
        s.Save(goal, ("complete", p_tutorial_mission.Taken));
        return Reply.Ok();
    }

    static SavedRow? UnderWay(Session s) => s.Rows("p_tutorial_mission").Where(row => row.Int("complete") != p_tutorial_mission.Taken).MinBy(row => row.Int("tutorial_mission_id"));

    static r_tutorial_mission Rule(Session s, int id) => s.World.r_tutorial_mission_list.First(r => r.tutorial_mission_id == id);
}
