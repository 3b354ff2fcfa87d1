/*
 * Checks the tables behind the places a player visits and the guild, largely for fixed ids, fixed
 * numbers of rows and values that a screen or formula expects in a certain order. Places runs
 * through them in turn and leaves the reward tables sorted by rank to Bands, which follows the
 * percent bands from row to row. Faults that concern a table as a whole go directly into the
 * shared faults list.
 */
using Model;

namespace Studio;

/// <summary>Quarry, expedition, explore, arena, hide-out and guild.</summary>
public sealed partial class DataCheck
{
    void Places()
    {
        // The order counts too: the same three items in other columns fail.
        Each("r_dungeon", "get_reward_1", "the fight pays soul stones, memory stones and essence", row =>
            Range("get_reward_{0}", 3).Select(row.Int).SequenceEqual([Items.SoulStone, Items.MemoryStone, Items.Essence]));
        Each("r_dungeon", "continent_id", "no map of a quarry", row => row.Int("continent_id") is >= Ids.FirstQuarry and <= 320101);
        Counts("r_expedition", "expedition_id", 1);
        Each("r_expedition", "get_reward_3", "the three rewards must differ", row => Range("get_reward_{0}", 3).Select(row.Int).Distinct().Count() == 3);
        // Tests the text itself, so a sign, a point or an exponent fails and the number of digits
        // is not limited. The length is tested because All is true for an empty text.
        foreach (string column in new[] { "foe_hp", "foe_atk" })
            Each("r_expedition", column, "no whole number", row => row.Text(column).All(char.IsAsciiDigit) && row.Text(column).Length > 0);

        Counts("r_explore", "reward_type", 1);
        // With the count from 1 above, four rows can only be types 1 to 4.
        if (tables["r_explore"].Count != 4) faults.Add("r_explore, reward_type: rows 1 to 4 are needed");
        Each("r_explore", "time1", "60 minutes at least, then longer, the last 600 or more", row =>
            row.Int("time1") >= 60 && row.Int("time1") < row.Int("time2") && row.Int("time2") < row.Int("time3") && row.Int("time3") >= 600);

        Each("r_arena_reward", "tier", "only 1 to 3", row => row.Int("tier") is >= 1 and <= 3);
        Bands("r_arena_reward", "arena_rank", "tier");
        // Compares each row with the best row one tier lower, so even the worst rank of tier 2
        // must get at least what the first of tier 1 gets. Tier 1 has nothing below it;
        // DefaultIfEmpty then supplies 0, where Max alone would throw.
        foreach (string column in new[] { "day_reward1_value", "day_reward2_value", "season_reward1_value", "season_reward2_value" })
            Each("r_arena_reward", column, "whoever rises would get less than the best below him", row =>
                row.Int(column) >= tables["r_arena_reward"].Where(below => below.Int("tier") == row.Int("tier") - 1).Select(below => below.Int(column)).DefaultIfEmpty().Max());
        // Without a group the whole table is one ranking.
        Bands("r_frog_shop_rank", "rank", null);
        Rises("r_arena_stat_rate", "player_level");
        if (tables["r_arena_stat_rate"][0].Int("player_level") > 1) Fault("r_arena_stat_rate", tables["r_arena_stat_rate"][0], "player_level", "a row for level 1 is needed");

        // Extra rows or another order fail as well.
        if (!tables["r_builder"].Select(row => row.Int("builder_id")).SequenceEqual([541001, 541002, 541003]))
            faults.Add("r_builder, builder_id: 541001 to 541003 are needed, in order");
        Each("r_builder", "open_lv", $"the hide-out opens at {BuildRule.FirstLevel}", row => row.Int("open_lv") >= BuildRule.FirstLevel);
        Counts("r_builder_effect", "builder_lv", 1);
        // Limits relies on the equal values: it reads only effect_1_value and uses it for time and
        // material alike.
        Each("r_builder_effect", "effect_1", "first the time (271029), then the material (271030), both equal", row =>
            ((State.OPTION)row.Int("effect_1"), (State.OPTION)row.Int("effect_2")) == (State.OPTION.SHELTER_BUILDING_TIME_DOWN, State.OPTION.SHELTER_BUILDING_MATERIAL_COST_DOWN)
            && row.Number("effect_1_value") == row.Number("effect_2_value"));
        Each("r_builder_effect", "enhance_cost", "all levels cost the same item", row => row.Int("enhance_cost") == tables["r_builder_effect"][0].Int("enhance_cost"));
        Counts("r_build", "build_lv", 1, "build_id");
        Has("r_build", "build_id", 531001, 532001, 533001);
        Each("r_build", "complete_cost2", "same as complete_cost1", row => row.Int("complete_cost1") != row.Int("complete_cost2"));
        Rises("r_hideout_step", "build_count");
        if (tables["r_hideout_step"].Count != 8 || tables["r_hideout_step"][0].Int("build_count") != 0) faults.Add("r_hideout_step, build_count: eight pictures, the first from 0");
        if (tables["r_build_effect"].Count > 12) faults.Add("r_build_effect: the screen has room for 12");

        Counts("r_guild_level", "guild_level", 1);
        Rises("r_guild_level", "guild_exp");
        Has("r_guild_treasure", "treasure_id", Ids.LongTable, p_account.ExpTreasure);
        // Works both ways: LongTable must have effect 271069, and no other treasure may have it.
        Each("r_guild_treasure", "effect_id", $"{Ids.LongTable} adds places, effect 271069", row => row.Int("treasure_id") == Ids.LongTable == (row.Int("effect_id") == 271069));
        Each("r_guild_mission", "mission_id", "the game counts only 7302, 7303, 7304 and 7306", row => MissionId.IsGuilds(row.Int("mission_id")));
        Each("r_guild_product", "product_time", "the countdown shows no days", row => row.Int("product_time") is > 0 and < 1440);
        Each("r_guild_product", "reward2_item_id", "same as reward1_item_id", row => row.Int("reward1_item_id") != row.Int("reward2_item_id"));
        Each("b_guild_system", "guild_create_need_player_rank", $"the guild opens at {b_guild_system.FirstLevel}", row =>
            row.Int("guild_create_need_player_rank") >= b_guild_system.FirstLevel);
        // The thirds are whole-number divisions: a last target of 10 needs 3 and 6 before it. From
        // 3 upwards the first target is at least 1.
        Each("b_guild_system", "group_mission3_count", "the other targets are its thirds, where the lanterns hang", row =>
            row.Int("group_mission3_count") is >= 3 and var last && (row.Int("group_mission1_count"), row.Int("group_mission2_count")) == (last / 3, 2 * last / 3));
        Each("b_guild_system", "group_mission_reset_day", "1 is Sunday, 7 Saturday", row => row.Int("group_mission_reset_day") is >= 1 and <= 7);
        foreach (string kind in new[] { "normal", "special" })
            Each("b_guild_system", $"attendance_{kind}_item_id_2", "cost and rewards must all differ", row =>
                new[] { row.Int($"attendance_{kind}_cost_item_id"), row.Int($"attendance_{kind}_item_id_1"), row.Int($"attendance_{kind}_item_id_2") }.Distinct().Count() == 3);
    }

    /// <summary>Ranks 1, 2 and 3, then bands that cover 0 to 100 percent.</summary>
    void Bands(string table, string rank, string? group)
    {
        // Grouping keeps the order of the rows, on which the checks below depend.
        foreach (var rows in tables[table].GroupBy(row => group == null ? 0 : row.Int(group)))
        {
            // The point where the next band must begin.
            int end = 0;
            // i counts within the group. The first three rows must be ranks 1, 2 and 3, and later
            // rows may not use those numbers. Ranks 1 to 3 also set end, so the first band must
            // begin at the max_value of rank 3. Bands 0 to 10, 10 to 50 and 50 to 100 pass. A
            // faulty row leaves end as it was, so if the second began at 20, the third would be
            // reported too.
            foreach (var (row, i) in rows.Select((row, i) => (row, i)))
                if (i < 3 ? row.Int(rank) != i + 1 : row.Int(rank) is >= 1 and <= 3) Fault(table, row, rank, "ranks 1, 2, 3 come first, then the bands");
                else if (i >= 3 && row.Int("min_value") != end) Fault(table, row, "min_value", $"the band before ends at {end}");
                else end = row.Int("max_value");
            // Looks at the last accepted row, so a break further up can cause this fault even if
            // the final band does end at 100.
            if (end != 100) Fault(table, rows.Last(), "max_value", "the last band ends at 100");
        }
    }
}
