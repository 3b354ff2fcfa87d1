using Model;

namespace Server;

// What members do for their guild: roll call and missions.
sealed partial class Guild
{
    /// <summary>Guild coins that a member receives count for him and for the guild, which pays its treasures with them.</summary>
    public void Collect(SavedRow member, int coins)
    {
        Store(s, member, ("get_flag_count", member.Int("get_flag_count") + coins));
        Save(("guild_flag", Int("guild_flag") + coins));
    }

    /// <summary>Gives the player who asks something that he has earned in the guild.</summary>
    public void Pay(int item, int count)
    {
        s.Gain(item, count);
        if (item == Items.GuildCoin) Collect(Member(s.Uid)!, count);
    }

    /// <summary>The guild's level adds to the coins of the roll call.</summary>
    public int WithBonus(int item, int count) => item == Items.GuildCoin ? count + count * Int("guild_coin_ratio_bonus") / 100 : count;

    /// <summary>Gives a player the missions of the day.</summary>
    public void GiveMissions(int player)
    {
        s.Data.Delete("p_guild_mission", ("player_uid", player));
        foreach (var mission in s.World.r_guild_mission_list)
            Store(s, new(Tables.Of("p_guild_mission")), ("mission_uid", s.Data.Next("guild_mission_uid")), ("player_uid", player), ("guild_uid", Uid),
                ("mission_id", mission.mission_id), ("target_count", mission.target_count), ("item_id", mission.reward_item_id),
                ("item_count", mission.reward_count), ("get_date", s.Now), ("live_flag", 1));
    }

    /// <summary>A member has done one of his missions, which brings all nearer to the week's goals.</summary>
    public void CountMission(int player, int mission, DateTime at)
    {
        var rules = s.World.GuildSystem;
        int count = Int("mission_clear_count") + 1;
        Save(("mission_clear_count", count));
        Tell(GUILD_HISTORY_EVENT.GUILD_MISSION, player, mission, at: at);
        int exp = count == rules.group_mission1_count ? rules.group_mission1_guild_exp
            : count == rules.group_mission2_count ? rules.group_mission2_guild_exp
            : count == rules.group_mission3_count ? rules.group_mission3_guild_exp : 0;
        if (exp == 0) return;
        Earn(exp);
        Tell(GUILD_HISTORY_EVENT.GUILD_GROUP_MISSION, player, at: at);
    }
}
