/*
 * Stores uploaded series of values in s_value, one row for each level. The four requests differ
 * only in the series name and the fields they read, and all end in Insert.
 */
using Model;

namespace Server;

/// <summary>Series of values from the developers' tool. They are kept to be looked at; the game's own come from its rules.</summary>
static partial class ValueActions
{
    public static Reply InsertHeroCosts(Session s, Row keys) => Insert(s, "hero costs", keys, "levelcost", "cost");

    public static Reply InsertHeroStats(Session s, Row keys) => Insert(s, "hero hit points", keys, "tavinstat_list", "hp");

    /// <summary>
    /// The only series with a reward beside its value. Three requests share the list name
    /// tavinstat_list, so the series name alone tells their rows apart.
    /// </summary>
    public static Reply InsertQuestCosts(Session s, Row keys) => Insert(s, "quests", keys, "tavinstat_list", "cost", "reward");

    public static Reply InsertRelicCosts(Session s, Row keys) => Insert(s, "relics", keys, "tavinstat_list", "cost");

    static Reply Insert(Session s, string series, Row keys, string list, string value, string? reward = null)
    {
        int count = 0;
        foreach (Row row in keys.Rows(list))
        {
            // A row without an id is stored under 0, and so is the reward of a series that has
            // none.
            s.Data.Save(new(Tables.Of("s_value"))
            {
                ["series"] = series, ["id"] = row.Has("id") ? row.Int("id") : 0, ["level"] = row.Int("level"),
                ["value"] = row.Big(value), ["reward"] = reward == null ? 0 : row.Big(reward),
            });
            count++;
        }
        s.Server.Log($"{series}: {count} levels have come");
        return Reply.Ok();
    }
}
