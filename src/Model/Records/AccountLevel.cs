namespace Model;

public sealed partial class p_account
{
    /// <summary>The guild treasure that brings the next account level nearer.</summary>
    public const int ExpTreasure = 7105;

    /// <summary>Finds out where the current level begins and ends.</summary>
    public void NextExpSetting(IReadOnlyList<r_account_level> levels)
    {
        cur_exp = Record.One(levels, level => level.account_lv == player_level, $"r_account_level {player_level}").account_exp;
        next_exp = Record.OneOrNone(levels, level => level.account_lv == player_level + 1, $"r_account_level {player_level + 1}")?.account_exp ?? cur_exp;
        maxLevel = levels.Max(level => level.account_lv);
    }

    /// <summary>The same for a member of a guild with these treasures.</summary>
    public void NextExpSettingAddTreasure(IReadOnlyList<r_account_level> levels, IEnumerable<p_guild_treasure> treasures)
    {
        NextExpSetting(levels);
        if (Record.OneOrNone(treasures, treasure => treasure.treasure_id == ExpTreasure, $"p_guild_treasure {ExpTreasure}") is { } found)
            next_exp = Math.Max(cur_exp + 1, Math.Min(next_exp, next_exp - found.treasure_value));
    }

    /// <summary>What the device keeps of the account: everything but the password.</summary>
    public Fields Written => new()
    {
        Player_Level, Player_Exp, player_uid, account_id, player_id, nickname, guild_name, store_type, cur_exp, next_exp, maxLevel,
        gender, attack_power, { Json.CopyDate(create_datetime), "create_datetime" }, { Json.CopyDate(connect_datetime), "connect_datetime" },
        intro, char_icon, open_profile_info, open_profile_battle, open_profile_contents,
    };
}
