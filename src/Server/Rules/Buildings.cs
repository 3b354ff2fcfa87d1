using Model;

namespace Server;

/// <summary>The jobs of the hide-out's builders. Each builder has one: offered, under way or finished.</summary>
static class Buildings
{
    /// <summary>Offers a builder his next job: the step at which some building is, and something that it adds.</summary>
    public static void Offer(Session s, SavedRow job)
    {
        DrawBuilding(s, job);
        DrawEffect(s, job);
        s.Save(job, ("complete", BuildRule.Idle), ("complete_time", s.Now));
    }

    /// <summary>Draws a building other than the present one.</summary>
    public static void DrawBuilding(Session s, SavedRow job)
    {
        int[] others = [.. s.World.r_build_list.Select(b => b.build_id).Distinct().Where(id => id != job.Int("build_id"))];
        int id = others[s.Server.Random.Next(others.Length)];
        s.Save(job, ("build_id", id), ("step_id", Step(s, id)));
    }

    /// <summary>Draws an effect of those that can still grow: another than the present one, unless that is the only one left.</summary>
    public static void DrawEffect(Session s, SavedRow job)
    {
        var open = s.World.s_build_list.FindAll(e => Free(s, job, e) > 0);
        var others = (open.Count > 0 ? open : s.World.s_build_list).FindAll(e => e.effect_id != job.Int("effect_id"));
        var drawn = others.Count > 0 ? others[s.Server.Random.Next(others.Count)] : open[0];
        s.Save(job, ("effect_id", drawn.effect_id), ("effect_value", Math.Min(drawn.effect_value, Free(s, job, drawn))));
    }

    /// <summary>Whether a builder can add what he has promised.</summary>
    public static bool IsPossible(Session s, SavedRow job) =>
        s.World.s_build_list.Find(e => e.effect_id == job.Int("effect_id")) is { } effect && job.Int("effect_value") <= Free(s, job, effect);

    /// <summary>Adds a finished building to the hide-out and offers its builder the next job.</summary>
    public static void Finish(Session s, SavedRow job)
    {
        int effect = job.Int("effect_id"), building = job.Int("build_id");
        var rule = s.World.s_build_list.Find(e => e.effect_id == effect)!;
        var sum = s.FindOrNew("p_build_effect_value", effect);
        s.Save(sum, ("effect_value", sum.Int("effect_value") + Math.Min(job.Int("effect_value"), Room(s, rule))), ("build_count", sum.Int("build_count") + 1));
        s.Save(s.New("p_build_step", building), ("step_id", Math.Min(Step(s, building) + 1, s.World.r_build_list.Where(b => b.build_id == building).Max(b => b.build_lv))));
        Offer(s, job);
    }

    public static bool IsOver(Session s, SavedRow job) => Waits.IsOver(s, job.Date("complete_time"), Rule(s, job).build_time);

    public static r_build Rule(Session s, SavedRow job) => s.World.r_build_list.Find(b => b.build_id == job.Int("build_id") && b.build_lv == job.Int("step_id"))!;

    static int Step(Session s, int building) => s.Find("p_build_step", building)?.Int("step_id") ?? 1;

    // What the other builders have promised is left for them.
    static int Free(Session s, SavedRow job, s_build effect) => Math.Max(0, Room(s, effect) - s.Rows("p_build_effect")
        .Where(other => other.Int("builder_id") != job.Int("builder_id") && other.Int("effect_id") == effect.effect_id).Sum(other => other.Int("effect_value")));

    static int Room(Session s, s_build effect) => Math.Max(0, effect.cap - (s.Find("p_build_effect_value", effect.effect_id)?.Int("effect_value") ?? 0));
}
