/*
 * Sells and improves builders and runs the one job that each of them has. A job is the
 * p_build_effect row under the builder's id, and its "complete" field says whether it is idle or
 * running. BuyBuilder creates both rows, which the other actions need. An idle job can be redrawn
 * or started; a running one is finished when its time is over, or earlier for a price. Job finds a
 * row only in the state an action expects, and Pay settles which of the offered prices is used.
 */
using Model;

namespace Server;

/// <summary>The hide-out: its builders, and what they build.</summary>
static class HideOutActions
{
    /// <summary>Takes a builder on. He has his first job in mind.</summary>
    public static Reply BuyBuilder(Session s, Row keys)
    {
        int id = keys.Int("builder_id");
        // A builder already owned is refused, or buying him again would set him back to level 1.
        if (s.World.r_builder_list.Find(b => b.builder_id == id) is not { } rule || s.Find("p_builder", id) != null) return Reply.Refused();
        if (s.Get("p_account").Int("player_level") < rule.open_lv || !s.Pay(rule.buy_cost, rule.buy_cost_count, keys.Big("cost_amount"))) return Reply.Refused();
        s.Save(s.New("p_builder", id), ("enhance_lv", 1));
        Buildings.Offer(s, s.New("p_build_effect", id));
        return Reply.Ok();
    }

    /// <summary>
    /// Raises a builder by one level. cur_level must match the saved one, so a repeated request
    /// isn't paid twice: 3 becomes 4, and a second request with 3 is refused.
    /// </summary>
    public static Reply EnhanceBuilder(Session s, Row keys)
    {
        if (s.Find("p_builder", keys.Int("builder_id")) is not { } builder || builder.Int("enhance_lv") != keys.Int("cur_level")) return Reply.Refused();
        // No row for the next level means that he is at the top.
        if (Level(s, keys.Int("cur_level") + 1) is not { } next) return Reply.Refused();
        if (!s.Pay(next.enhance_cost, BuildRule.LevelPrice(next, s.Option(State.OPTION.BUILDER_COST_REDUCE)), keys.Big("cost_amount"))) return Reply.Refused();
        s.Save(builder, ("enhance_lv", next.builder_lv));
        return Reply.Ok();
    }

    /// <summary>Draws another building for a job that hasn't begun.</summary>
    public static Reply ChangeMaterial(Session s, Row keys)
    {
        r_build_change price = s.World.r_build_change;
        return Change(s, keys, "material", Buildings.DrawBuilding,
            (price.material_change_cost1, price.material_change_cost1_count), (price.material_change_cost2, price.material_change_cost2_count));
    }

    /// <summary>Draws another effect for a job that hasn't begun.</summary>
    public static Reply ChangeEffect(Session s, Row keys)
    {
        r_build_change price = s.World.r_build_change;
        return Change(s, keys, "effect", Buildings.DrawEffect,
            (price.stat_change_cost1, price.stat_change_cost1_count), (price.stat_change_cost2, price.stat_change_cost2_count));
    }

    // The first change of a day is free, also for a game that hasn't heard of the new day.
    static Reply Change(Session s, Row keys, string kind, Action<Session, SavedRow> draw, params (int Item, int Count)[] prices)
    {
        if (Job(s, keys, BuildRule.Idle) is not { } job) return Reply.Refused();
        // Material and effect are marked separately, so each has a free change of its own.
        var used = s.Get("p_build_change_free");
        if (used.Int(kind) == 0) s.Save(used, (kind, 1));
        else if (!Pay(s, keys, prices)) return Reply.Refused();
        draw(s, job);
        return Reply.Ok();
    }

    /// <summary>
    /// Starts the idle job: the builder's level and the player's options shape its material and
    /// time.
    /// </summary>
    public static Reply StartBuild(Session s, Row keys)
    {
        if (Job(s, keys, BuildRule.Idle) is not { } job) return Reply.Refused();
        r_build rule = Buildings.Rule(s, job);
        r_builder_effect builder = Level(s, s.Get("p_builder", job["builder_id"]).Int("enhance_lv"))!;
        // Reductions can't push the cost below nothing: -5 becomes 0. The seconds are held the
        // same way.
        int material = Math.Max(0, BuildRule.Material(rule, builder, s.Option(State.OPTION.SHELTER_BUILDING_MATERIAL_COST_DOWN)));
        int seconds = Math.Max(0, BuildRule.Seconds(rule, builder, s.Option(State.OPTION.SHELTER_BUILDING_TIME_DOWN)));
        if (!Pay(s, keys, (rule.cost, material))) return Reply.Refused();
        // The end is saved as a point in time: 90 seconds from 12:00:00 gives 12:01:30.
        s.Save(job, ("complete", BuildRule.Running), ("complete_time", s.Now.AddSeconds(seconds)));
        return Reply.Ok();
    }

    /// <summary>Finishes a running job for either of two prices. Nothing is paid for one that has been finished meanwhile.</summary>
    public static Reply NowCompleteBuild(Session s, Row keys)
    {
        if (Job(s, keys, BuildRule.Running) is not { } job) return Reply.Refused();
        r_build rule = Buildings.Rule(s, job);
        // Time is checked first, so Pay isn't even called for a job that is over.
        if (!Buildings.IsOver(s, job) && !Pay(s, keys, (rule.complete_cost1, rule.complete_cost1_count), (rule.complete_cost2, rule.complete_cost2_count))) return Reply.Refused();
        Buildings.Finish(s, job);
        return Reply.Ok();
    }

    /// <summary>
    /// Finishes a running job for nothing, but only once its time is over.
    /// </summary>
    public static Reply CompleteBuild(Session s, Row keys)
    {
        if (Job(s, keys, BuildRule.Running) is not { } job || !Buildings.IsOver(s, job)) return Reply.Refused();
        Buildings.Finish(s, job);
        return Reply.Ok();
    }

    /// <summary>Tells how far each building is.</summary>
    public static Reply GetBuildStep(Session s, Row keys) => Reply.Ok();

    /// <summary>
    /// Takes the price whose item is cost_id. With prices (5, 100) and (7, 1), a cost_id of 7 pays
    /// one of item 7; 9 matches none, gives (0, 0) and is refused.
    /// </summary>
    static bool Pay(Session s, Row keys, params (int Item, int Count)[] prices)
    {
        var (item, count) = Array.Find(prices, price => price.Item == keys.Int("cost_id"));
        return item != 0 && s.Pay(item, count, keys.Big("cost_amount"));
    }

    /// <summary>
    /// The builder's job, or null if he has none or it is in another state.
    /// </summary>
    static SavedRow? Job(Session s, Row keys, int state) => s.Find("p_build_effect", keys.Int("builder_id")) is { } job && job.Int("complete") == state ? job : null;

    static r_builder_effect? Level(Session s, int level) => s.World.r_builder_effect_list.Find(r => r.builder_lv == level);
}
