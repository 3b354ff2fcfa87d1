namespace Game;

// Gathering food, and helping others with it. Every answer brings all places where the guild gathers.
public sealed partial class DataUpdateManager
{
    /// <summary>Lists where the guild gathers.</summary>
    /// <param name="reset_flag">0 to look, 1 for new places at once, which costs something, 2 when it is time for new ones.</param>
    /// <param name="done">Gets -1 or -2 when there are no new places now.</param>
    public ServerRequest GuildExpeditionList(p_guild_member member, int reset_flag, Action<int> done)
    {
        p_unit[] all = [.. Data.p_unit_list.Values];
        Fields[] expedition_unit_list = all.Length == 0 ? [] : [.. Host.Random.GetItems(all, CompanionRule.Gatherers).Select(unit => new Fields { unit.unit_id, { unit.Link, "link" } })];
        string cost = "0", log_cost = "0";
        if (reset_flag == 1)
        {
            var left = LeftOf(Data.GuildSystem.expedition_reflash_item_id, Data.GuildSystem.expedition_reflash_item_cost);
            (cost, log_cost) = ($"{left}", Num.MarkNum(left));
        }
        return AskFood("GuildExpeditionList", new()
        {
            player_uid, member.guild_uid, member.member_uid, reset_flag, { cost, "reset_cost" }, log_cost, server_state, expedition_unit_list,
        }, done);
    }

    /// <summary>Sends a companion off.</summary>
    public ServerRequest GuildExpeditionSet(int member_uid, int product_uid, Action<int> done) =>
        AskFood("GuildExpeditionSet", new() { player_uid, member_uid, product_uid, server_state }, done);

    /// <summary>Helps another member.</summary>
    public ServerRequest GuildExpeditionSupportSet(int member_uid, int product_uid, Action<int> done) =>
        AskFood("GuildExpeditionSupportSet", new() { player_uid, member_uid, product_uid, server_state }, done);

    /// <summary>Takes what was gathered.</summary>
    /// <param name="is_supprot">As the helper.</param>
    public ServerRequest GuildExpeditionRewardGet(int member_uid, p_guild_product product, bool is_supprot, Action<int> done)
    {
        var (first, second) = (After(product.reward1_item_id, product.reward1_count), After(product.reward2_item_id, product.reward2_count));
        return AskFood("GuildExpeditionRewardGet", new()
        {
            player_uid, member_uid, product.product_uid, { is_supprot ? 1 : 0, "is_supprot" }, { $"{first}", "item1_amount" }, { $"{second}", "item2_amount" },
            { Num.MarkNum(first), "log_cost1" }, { Num.MarkNum(second), "log_cost2" }, server_state,
        }, done);
    }

    ServerRequest AskFood(string action, Fields keys, Action<int> done) => AskGuild(action, keys, done, accepted: ItemSetting,
        replied: reply =>
        {
            if (Data.Guild != null) Data.p_guild_product_list = reply.Table(row => new p_guild_product(row));
        });
}
