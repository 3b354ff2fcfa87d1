using System.Numerics;

namespace Game;

// What members do together: roll call, words for all, treasures and missions.
public sealed partial class DataUpdateManager
{
    /// <summary>The guild's news, the latest first.</summary>
    /// <param name="done">Gets none when no answer came.</param>
    public ServerRequest GuildHistory(int guild_uid, Action<List<p_guild_history>?> done)
    {
        List<p_guild_history>? history = null;
        return Ask(new("api/Guild/GuildHistoryEX")
        {
            Keys = () => new() { guild_uid, server_state },
            Replied = reply => history = [.. reply.Table(row => new p_guild_history(row)).OrderByDescending(h => h.history_uid)],
            Failed = 0,
            Unreadable = 0,
            Done = _ => done(history),
        });
    }

    /// <summary>Writes the guild's notice or comment.</summary>
    /// <param name="type">1 for the notice, 2 for the comment.</param>
    public ServerRequest GuildTextUpload(int guild_uid, string text, int type, Action<int> done) =>
        AskGuild("GuildTextUpload", new() { player_uid, guild_uid, text, type, server_state }, done);

    /// <summary>Answers the roll call.</summary>
    /// <param name="type">1 for the normal one, 2 for the one that costs something.</param>
    public ServerRequest GuildAttendance(int guild_uid, int member_uid, int type, Action<int> done)
    {
        b_guild_system rules = Data.GuildSystem;
        var (first, second) = type == 1
            ? (Attended(rules.attendance_normal_item_id_1, rules.attendance_normal_item_id_1_count), Attended(rules.attendance_normal_item_id_2, rules.attendance_normal_item_id_2_count))
            : (Attended(rules.attendance_special_item_id_1, rules.attendance_special_item_id_1_count), Attended(rules.attendance_special_item_id_2, rules.attendance_special_item_id_2_count));
        BigInteger cost = type == 1 ? 0 : LeftOf(rules.attendance_special_cost_item_id, rules.attendance_special_cost);
        return AskGuild("GuildAttendance", new()
        {
            player_uid, guild_uid, member_uid, type,
            { $"{cost}", "attendance_cost" }, { $"{first}", "attendance_reward_1" }, { $"{second}", "attendance_reward_2" },
            { Num.MarkNum(cost), "log_cost" }, { Num.MarkNum(first), "log_reward_1" }, { Num.MarkNum(second), "log_reward_2" }, server_state,
        }, done, accepted: ItemSetting);
    }

    /// <summary>Raises one of the guild's treasures.</summary>
    public ServerRequest GuildTreasureLevelUp(p_guild_treasure treasure, Action<int> done)
    {
        int item = Data.r_guild_treasure_list.Single(r => r.treasure_id == treasure.treasure_id).cost_item_id;
        BigInteger cost = item == Items.GuildCoin ? Data.GetMarkItemAmount(item) : LeftOf(item, treasure.next_level_cost);
        return AskGuild("GuildTreasureLevelUp", new()
        {
            treasure.guild_uid, player_uid, treasure.treasure_uid, { $"{cost}", "levelup_cost" }, { Num.MarkNum(cost), "log_cost" }, server_state,
            { treasure.treasure_level, "cur_level" },
        }, done, accepted: ItemSetting, covers: true);
    }

    /// <summary>Takes the reward of a mission that is done.</summary>
    public ServerRequest GuildMissionRewardGet(p_guild_mission mission, Action<int> done) => AskGuild("GuildMissionRewardGet", new()
    {
        player_uid, mission.mission_uid, { mission.item_count, "mission_reward" }, { Num.MarkNum(After(mission.item_id, mission.item_count)), "log_cost" }, server_state,
    }, done, accepted: reply =>
    {
        ItemSetting(reply);
        foreach (Row _ in reply.Rows("p_item")) Events.PostNotification(EVENT_TYPE.MAIL_REFRESH, this);
    });

    /// <summary>The balance with a gain.</summary>
    static BigInteger After(int item, int gain) => Data.GetMarkItemAmount(item) + gain;

    /// <summary>The same after the roll call, whose coins the server alone adds.</summary>
    static BigInteger Attended(int item, int gain) => After(item, item == Items.GuildCoin ? 0 : gain);

    // Who has never had any of it has nothing left; otherwise the server judges.
    static BigInteger LeftOf(int item, int price) => Data.item_list.ContainsKey(item) ? Data.GetMarkItemAmount(item) - price : 0;
}
