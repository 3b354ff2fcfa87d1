/*
 * Holds chat messages, which are read from a Row and written back out through Written, and the
 * entries of a player's blacklist, which are only read.
 */
namespace Model;

/// <summary>A chat message.</summary>
public sealed class p_chat_data(Row row) : IWritten
{
    public p_chat_data() : this(Row.Blank) { }

    public int player_uid = row.Int();
    public string player_name = row.Text();
    public string guild_name = row.Text();
    public string intro_txt = row.Text();
    public int char_icon = row.Int();
    public string chat_text = row.Text();
    public DateTime chat_time = row.Date();
    public int channel_num = row.Int(); // 1 to 3, or 100 for the guild
    /// <summary>
    /// A row without this column gives 1; a value that is there is kept, even 0.
    /// </summary>
    public int isSystemMessage = row.Has("isSystemMessage") ? row.Int() : 1;

    /// <summary>
    /// Built afresh on each read, so it carries the fields as they are at that moment.
    /// </summary>
    public Fields Written => new()
    {
        player_uid, player_name, guild_name, intro_txt, char_icon, chat_text, { Json.CopyDate(chat_time), "chat_time" }, channel_num, isSystemMessage,
    };
}

/// <summary>A player whose messages the player does not want to see.</summary>
public sealed class p_chat_blacklist(Row row)
{
    public int player_uid = row.Int();
    public int ban_user_uid = row.Int();
    public string ban_user_nickname = row.Text();
}
