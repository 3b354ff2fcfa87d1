using Model;

namespace Server;

// What members do together: roll call, words for all, and treasures.
static partial class GuildActions
{
    const int Normal = 1, Notice = 1;
    const int NotEnough = -1, DoneToday = -2;

    /// <summary>The news of the player's guild go along with the reply.</summary>
    public static Reply History(Session s, Row keys) => Reply.Ok();

    /// <summary>The roll call, once a day in each of its two ways.</summary>
    public static Reply Attend(Session s, Row keys)
    {
        if (Guild.Of(s, s.Uid) is not { } guild) return Reply.Refused();
        var rules = s.World.GuildSystem;
        bool isNormal = keys.Int("type") == Normal;
        string flag = isNormal ? "attendance_normal" : "attendance_special";
        var me = guild.Member(s.Uid)!;
        if (me.Int(flag) != 0) return Reply.Refused(DoneToday);
        if (!isNormal && !s.Pay(rules.attendance_special_cost_item_id, rules.attendance_special_cost, keys.Big("attendance_cost"))) return Reply.Refused(NotEnough);

        me[flag] = 1;
        s.Data.Save(me);
        (int Item, int Count)[] rewards = isNormal
            ? [(rules.attendance_normal_item_id_1, rules.attendance_normal_item_id_1_count), (rules.attendance_normal_item_id_2, rules.attendance_normal_item_id_2_count)]
            : [(rules.attendance_special_item_id_1, rules.attendance_special_item_id_1_count), (rules.attendance_special_item_id_2, rules.attendance_special_item_id_2_count)];
        foreach (var (item, count) in rewards) guild.Pay(item, guild.WithBonus(item, count));
        guild.Earn(isNormal ? rules.attendance_normal_exp : rules.attendance_special_exp);
        guild.Tell(isNormal ? GUILD_HISTORY_EVENT.ATTENDANCE_NORMAL : GUILD_HISTORY_EVENT.ATTENDANCE_SPECIAL, s.Uid);
        return Reply.Ok();
    }

    /// <summary>Writes the notice for members, or the comment for everybody else.</summary>
    public static Reply Write(Session s, Row keys)
    {
        string text = keys.Text("text");
        if (Guild.Of(s, s.Uid) is not { } guild || !guild.IsLeader(s.Uid) || text.Length is 0 or > ChatRule.LongestNotice) return Reply.Refused();
        if (ChatRule.HasForbiddenWord(text, s.World.r_ng_word_chat_list)) return Reply.Refused();
        guild.Save((keys.Int("type") == Notice ? "guild_notice" : "guild_comment", text));
        return Reply.Ok();
    }

    /// <summary>Raises a treasure by a level, which the guild pays. Two who do it at once raise it once.</summary>
    public static Reply RaiseTreasure(Session s, Row keys)
    {
        if (Guild.Of(s, s.Uid) is not { } guild) return Reply.Refused(-2);
        if (!guild.IsLeader(s.Uid) || guild.Treasure(keys.Int("treasure_uid")) is not { } treasure) return Reply.Refused();
        if (treasure.Int("treasure_level") != keys.Int("cur_level") || !guild.CanGrow(treasure)) return Reply.Refused();
        return guild.Raise(treasure, s.Uid, s.Now) ? Reply.Ok() : Reply.Refused(NotEnough);
    }
}
