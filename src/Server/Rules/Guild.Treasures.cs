using Model;

namespace Server;

// What the guild owns together. It is paid from the coins that its members have brought in.
sealed partial class Guild
{
    public List<p_guild_treasure> Treasures => [.. s.Data.Rows("p_guild_treasure", ("guild_uid", Uid)).Select(row => row.To(r => new p_guild_treasure(r)))];

    public SavedRow? Treasure(int treasure_uid) => s.Data.Rows("p_guild_treasure", ("guild_uid", Uid), ("treasure_uid", treasure_uid)).SingleOrDefault();

    /// <summary>Every guild has every treasure of the world, at first without a level. What a level gives may have changed since it was bought.</summary>
    void CompleteTreasures()
    {
        var known = s.Data.Rows("p_guild_treasure", ("guild_uid", Uid));
        foreach (var rule in s.World.r_guild_treasure_list)
        {
            if (known.Find(t => t.Int("treasure_id") == rule.treasure_id) is not { } treasure)
                SetLevel(new(Tables.Of("p_guild_treasure")) { ["treasure_uid"] = s.Data.Next("treasure_uid"), ["guild_uid"] = Uid, ["treasure_id"] = rule.treasure_id }, 0);
            else if (treasure.Int("treasure_level") is var level && treasure.Int("treasure_value") != rule.ValueAt(level)) SetLevel(treasure, level);
        }
    }

    public bool CanGrow(SavedRow treasure) => treasure.Int("treasure_level") < s.World.r_guild_treasure_list.Single(t => t.treasure_id == treasure.Int("treasure_id")).max_level;

    /// <summary>Brings a treasure to its next level; false when the guild can't pay for it.</summary>
    public bool Raise(SavedRow treasure, int player, DateTime at)
    {
        int left = Int("guild_flag") - treasure.Int("next_level_cost"), level = treasure.Int("treasure_level") + 1;
        if (left < 0) return false;
        Save(("guild_flag", left));
        SetLevel(treasure, level);
        Tell(GUILD_HISTORY_EVENT.TREASURE_LEVEL_UP, player, treasure.Int("treasure_uid"), level, at);
        return true;
    }
}
