using Model;

namespace Server;

/// <summary>What others read of a player beside his words. It comes from his records, whatever his game says about him.</summary>
/// <param name="Silent">Until when he may only speak in the guild.</param>
sealed record Speaker(string Name, string Guild, string Intro, int Icon, DateTime Silent)
{
    /// <summary>None when there is no such player any more, or when he may not play.</summary>
    public static Speaker? Find(Database data, Reference world, int player)
    {
        if (data.Find("s_player", player) is not { } state || state.Int("banned") != 0 || data.Find("p_account", player) is not { } account) return null;
        int icon = ChatRule.Icon(world.r_costume_list, account.Int("char_icon"), account.Int("gender"), costume => data.Find("p_costume", player, costume) != null);
        return new(account.Text("nickname"), account.Text("guild_name"), account.Text("intro"), icon, data.Find("p_info", player)!.Date("ban_end_time"));
    }

    /// <summary>The message as everybody gets it.</summary>
    public string Says(int player, string text, int channel, DateTime now) => Json.Text(new Fields
    {
        ["chatSend"] = new[]
        {
            new p_chat_data
            {
                player_uid = player, player_name = Name, guild_name = Guild, intro_txt = Intro, char_icon = Icon,
                chat_text = text, chat_time = now, channel_num = channel, isSystemMessage = 1,
            },
        },
    });
}
