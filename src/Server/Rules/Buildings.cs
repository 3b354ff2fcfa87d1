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

    /// <summary>Draws an effect other than the present one, of those that can still grow.</summary>
    public static void DrawEffect(Session s, SavedRow job)
    {
        var others = s.World.s_build_list.FindAll(e => e.effect_id != job.Int("effect_id"));
        var open = others.FindAll(e => Room(s, e) > 0);
        var drawn = (open.Count > 0 ? open : others)[s.Server.Random.Next(open.Count > 0 ? open.Count : others.Count)];
        s.Save(job, ("effect_id", drawn.effect_id), ("effect_value", Math.Min(drawn.effect_value, Room(s, drawn))));
    }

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

    static int Room(Session s, s_build effect) => Math.Max(0, effect.cap - (s.Find("p_build_effect_value", effect.effect_id)?.Int("effect_value") ?? 0));
}
