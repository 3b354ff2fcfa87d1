/*
 * Writes one entry of the guild's history into a label, with its time in front. Tell translates
 * the explanation first, because the places to fill, such as #value1, stand in the translated
 * text, and then puts in names found by the entry's values.
 */
namespace Game;

/// <summary>A line of the guild's news.</summary>
public sealed class GuildHistoryItemCtr : Component
{
    public void Init(p_guild_history history)
    {
        DateTime time = history.time;
        // The numbers aren't padded: three minutes and seven seconds past nine reads 9:3:7.
        Node.Get<Label>().Text = $"[{time.Year}-{time.Month}-{time.Day} {time.Hour}:{time.Minute}:{time.Second}]{Tell(history)}";
    }

    static string Tell(p_guild_history history)
    {
        string text = Translate(history.explanation);
        switch (history.event_type)
        {
            case GUILD_HISTORY_EVENT.TREASURE_LEVEL_UP:
                // The entry holds the uid of the guild's own treasure, so its treasure_id is
                // looked up first and the name by that.
                int treasure = Data.p_guild_treasure_list.Find(t => t.treasure_uid == history.event_value1)?.treasure_id ?? 0;
                return Put(text, "#value1", Data.r_guild_treasure_list.Find(t => t.treasure_id == treasure)?.treasure_name).Replace("#value2", $"{history.event_value2}", StringComparison.Ordinal);
            case GUILD_HISTORY_EVENT.GUILD_MISSION:
                return Put(text, "#value1", Data.r_guild_mission_list.Find(m => m.mission_id == history.event_value1)?.mission_name);
            case GUILD_HISTORY_EVENT.EXPEDITION or GUILD_HISTORY_EVENT.EXPEDITION_SUPPORT:
                return Put(text, "#value2", Data.r_guild_product_list.Find(p => p.product_id == history.event_value1)?.product_name);
            default:
                return text;
        }
    }

    static string Put(string text, string place, string? keyword) => text.Replace(place, Message.GetMessage(keyword), StringComparison.Ordinal);

    // The whole is a keyword, or what follows the member's name, in which there is no blank.
    static string Translate(string text)
    {
        // The search starts at the second character, so a leading blank doesn't count as the end
        // of a name. Math.Min keeps the start within an empty text.
        int behindName = text.IndexOf(' ', Math.Min(1, text.Length));
        if (Data.r_translation_dic.ContainsKey(text) || behindName < 0) return Message.GetMessage(text);
        // The blank stays part of the keyword: "Ann KEY" is split into "Ann" and " KEY". Japanese
        // then drops the blank at the start of the translation.
        string rest = Message.GetMessage(text[behindName..]);
        return text[..behindName] + (Message.Translation == Message.TRANSLATION.JP ? rest.TrimStart() : rest);
    }
}
