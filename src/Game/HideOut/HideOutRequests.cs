using System.Numerics;

namespace Game;

// What the hide-out asks. All amounts are what is left of the price's item.
public sealed partial class DataUpdateManager
{
    /// <summary>Takes a builder on.</summary>
    public ServerRequest BuyBuilder(int builder_id, BigInteger cost_amount, Action<int> endAction) => AskBuilder("BuyBuilder", endAction,
        new() { player_uid, builder_id, cost_amount, { Num.MarkNum(cost_amount), "log_cost_amount" } });

    /// <summary>Buys a builder's next level.</summary>
    /// <param name="cur_level">The level before.</param>
    public ServerRequest EnhanceBuilder(int builder_id, BigInteger cost_amount, int cur_level, Action<int> endAction) => AskBuilder("EnhanceBuilder", endAction,
        new() { player_uid, builder_id, cost_amount, { Num.MarkNum(cost_amount), "log_cost_amount" }, cur_level });

    /// <summary>Has another building drawn for an idle builder.</summary>
    /// <param name="cost_id">What is paid with; 0 for the free change.</param>
    public ServerRequest ChangeBuildMaterial(int builder_id, int cost_id, BigInteger cost_amount, Action<int> endAction) =>
        AskBuilder("ChangeBuildMaterial", endAction, Price(builder_id, cost_id, cost_amount));

    /// <summary>Has another effect drawn for an idle builder.</summary>
    /// <param name="cost_id">What is paid with; 0 for the free change.</param>
    public ServerRequest ChangeBuildGetEffect(int builder_id, int cost_id, BigInteger cost_amount, Action<int> endAction) =>
        AskBuilder("ChangeBuildGetEffect", endAction, Price(builder_id, cost_id, cost_amount));

    /// <param name="time">How long it takes in seconds.</param>
    public ServerRequest StartBuild(int builder_id, int cost_id, BigInteger cost_amount, int time, Action<int> endAction) => AskBuilder("StartBuild", endAction,
        new() { player_uid, builder_id, cost_id, cost_amount, { $"{time}", "time" }, { Num.MarkNum(cost_amount), "log_cost_amount" } }, setsClock: true);

    /// <summary>Finishes a running build at once.</summary>
    public ServerRequest NowCompleteBuild(int builder_id, int cost_id, BigInteger cost_amount, Action<int> endAction) =>
        AskBuilder("NowCompleteBuild", endAction, Price(builder_id, cost_id, cost_amount), setsClock: true);

    /// <summary>Takes over what a builder has finished.</summary>
    public ServerRequest CompleteBuild(int builder_id, Action<int> endAction) => AskBuilder("CompleteBuild", endAction, new() { player_uid, builder_id });

    /// <summary>Asks how far each building is.</summary>
    /// <param name="endAction">Isn't called when no answer came, or when nobody waits for it any more.</param>
    public ServerRequest GetBuildStep(Action<List<p_build_step>> endAction)
    {
        List<p_build_step> steps = [];
        return Request("api/HideOut/GetBuildStepEX", failed: null, _ => endAction(steps), keys: new() { player_uid },
            replied: reply => steps = reply.Table(row => new p_build_step(row)));
    }

    static Fields Price(int builder_id, int cost_id, BigInteger cost_amount) =>
        new() { player_uid, builder_id, cost_id, cost_amount, { Num.MarkNum(cost_amount), "log_cost_amount" } };

    /// <param name="setsClock">From the reply's time on, a countdown runs.</param>
    ServerRequest AskBuilder(string action, Action<int> endAction, Fields keys, bool setsClock = false) => Request($"api/HideOut/{action}EX", failed: 0, endAction, keys,
        accepted: reply =>
        {
            if (reply.Has("p_builder")) Data.p_builder_list.Put(reply.Table(row => new p_builder(row)), builder => builder.builder_id);
            if (reply.Has("p_build_effect")) Data.p_build_effect_list.Put(reply.Table(row => new p_build_effect(row)), job => job.builder_id);
            if (reply.Has("p_item")) ItemSetting(reply);
            if (reply.Has("p_build_change_free")) Data.p_build_change_free = reply.Last(row => new p_build_change_free(row)) ?? Data.p_build_change_free;
            if (setsClock) Data.SetServerTime(reply);
            if (!reply.Has("p_build_effect_value")) return;
            Data.p_build_effect_value_list = reply.Table(row => new p_build_effect_value(row));
        });
}
