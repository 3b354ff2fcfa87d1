/*
 * Checks the tables that pace the game: account levels, stages, quests, skills, missions, stories
 * and timed events. Journey mostly tests order, such as ids that count without gaps and costs or
 * targets that rise, because later rows build on earlier ones. Two checks carry a value from row
 * to row in a captured variable, so they depend on rows being visited once and in table order.
 * Faults about a whole table go straight into the shared faults list, as no single row is to
 * blame.
 */
using Model;

namespace Studio;

/// <summary>Levels, stages, quests, skills, and the goals along the way.</summary>
public sealed partial class DataCheck
{
    static readonly string[] OneRow =
    [
        "r_tavin_level", "r_tavin_enhance", "r_tavin_evolution", "r_gift_appear", "r_build_change", "r_ancient_power", "b_guild_system", "p_tavin", "s_gate", "s_guild",
    ];

    void Journey()
    {
        Counts("r_account_level", "account_lv", 1);
        Rises("r_account_level", "account_exp");
        Each("r_account_level", "account_exp", "the first level begins at 0", row => row.Int("account_lv") > 1 || row.Number("account_exp") == 0);
        // An empty table is reported as well as one with extra rows.
        foreach (string table in OneRow)
            if (tables[table].Count != 1) faults.Add($"{table}: {tables[table].Count} rows, but only one counts");
        if (!tables["r_tavin_growth_rate"].Select(row => row.Int("lv_section")).SequenceEqual([1, 10]))
            faults.Add("r_tavin_growth_rate, lv_section: rows 1 and 10 are needed, no others");
        Each("r_tavin_enhance", "item_id", "the screen names soul stones", row => row.Int("item_id") == Items.SoulStone);
        Each("r_tavin_enhance", "ev3_section", "sections must rise to 100", row =>
            row.Int("ev1_section") < row.Int("ev2_section") && row.Int("ev2_section") < 100 && row.Int("ev3_section") == 100);
        Each("r_tavin_evolution", "item_id", "the screen names essence", row => row.Int("item_id") == Items.Essence);
        Each("r_tavin_evolution", "ev2_section", "sections must rise to 9", row => row.Int("ev1_section") < 9 && row.Int("ev2_section") == 9);
        Each("p_tavin", "move_speed", "must be above 1000", row => row.Int("move_speed") > 1000);
        Each("p_tavin", "attack_speed", "must be above 280", row => row.Int("attack_speed") > 280);

        Counts("r_continent", "continent_id", Ids.FirstLand);
        Counts("r_stage", "chapter", 1, "continent_id");
        // No group is given, so chapter_id must rise through the whole table, across continents,
        // while chapter above starts again at 1 in each.
        Rises("r_stage", "chapter_id");
        Each("r_stage", "stage", "the goals count 100 stages for each chapter", row => row.Int("stage") == 100);
        // Four fields less two leaves two. Limits holds MONSTER_APPEAR_REDUCE to 2, so the two
        // numbers must change together.
        Each("r_stage", "field", "bonuses can take two fields away, and two must be left", row => row.Int("field") >= 4);
        Each("r_stage", "boss_time", "no time for the boss", row => row.Int("boss_time") > 0);
        Each("r_stage", "foe_hp", "a monster could be born without hit points", row => row.Int("foe_hp") >= 11);
        // Holds what the last stage of the previous row pays. It starts at 0, so the first row
        // must pay more than 0.
        int paid = 0;
        // A row with 10 and 100 stages ends at 10 + 2 * 99 = 208, so the next row must start at
        // 209 or more.
        Each("r_stage", "get_soulstone", "monsters would pay less elixir than on the last stage before", row =>
        {
            // The old value is kept before paid is overwritten. The update also happens for a row
            // that fails, so the next row is measured against it.
            int before = paid;
            paid = row.Int("get_soulstone") + 2 * (row.Int("stage") - 1);
            return row.Int("get_soulstone") > before;
        });
        Rises("s_growth", "stage");
        if (tables["s_growth"][0].Int("stage") != 1) Fault("s_growth", tables["s_growth"][0], "stage", "the first row is a newcomer's");

        // The cost is a mantissa and a power of 1000, and only the product can be compared: 1 with
        // unit 2 is 1,000,000 and comes after 900 with unit 1, which is 900,000.
        Rises("r_quest", "quest_cost", row => row.Number("quest_cost") * Math.Pow(1000, row.Int("quest_cost_num")));
        Each("r_quest", "quest_time", "needs a second at least", row => row.Int("quest_time") >= 1);
        foreach (string column in new[] { "quest_cost", "quest_reward" })
        {
            Each("r_quest", column, "no mantissa", row => row.Number(column) is > 0 and < 2_000_000);
            Each("r_quest", column + "_glowth", "must grow", row => row.Number(column + "_glowth") > 1);
        }

        Each("r_tavin_skill", "need_enhance", "the game looks at the level alone when both are set", row => row.Int("need_level") == 0 || row.Int("need_enhance") == 0);
        Each("r_tavin_skill", "cost_num", "all skills cost the same item", row => row.Int("cost_num") == tables["r_tavin_skill"][0].Int("cost_num"));
        // Other skills pass untested. The Has check below is needed because a missing row would
        // raise no fault here.
        Each("r_tavin_skill", "ccol_time", "the active skill needs a duration and a pause", row =>
            row.Int("skill_id") != Ids.AnimaRise || (row.Int("maintain_time") > 0 && row.Number("ccol_time") > 0));
        Has("r_tavin_skill", "skill_id", Ids.AnimaRise);

        Counts("r_mission", "mission_level", 1, "mission_id");
        Rises("r_mission", "target_count", row =>
            row.Number("target_count") * Math.Pow(1000, row.Int("target_count_unit")), "mission_id");
        Each("r_mission", "target_count", "must be above 0", row => row.Int("target_count") > 0);
        Each("r_mission", "target_count_unit", "only 0 to 15 can be written", row => row.Int("target_count_unit") is >= 0 and <= 15);
        // Collects the item and count of each level of a mission; more than one distinct pair
        // means that some level pays differently.
        var rewards = tables["r_mission"].ToLookup(row => row.Int("mission_id"), row => (row.Int("item_id"), row.Int("item_count")));
        Each("r_mission", "item_count", "the screen shows the reward of level 1", row => rewards[row.Int("mission_id")].Distinct().Count() == 1);
        Has("r_mission", "mission_id", MissionId.AllDone, MissionId.AttackersToday, MissionId.Waffles, MissionId.KillsToday, MissionId.CommunityVisit,
            MissionId.GolemKills, MissionId.HornsGained, MissionId.NameplatesGained);

        // With the 80 rows demanded next, the ids run from 891001 to 891080.
        Counts("r_tutorial_mission", "tutorial_mission_id", 891001);
        if (tables["r_tutorial_mission"].Count != 80) faults.Add("r_tutorial_mission: the game knows the kinds of 80 goals");
        Each("r_story", "story_type", "1 is a main story, 2 a side story", row => row.Int("story_type") is 1 or 2);
        Counts("r_story", "story_order", 1, "story_type");
        Each("r_story", "need_stage_id", "a side story can be read at once, so its reward must be there too", row => row.Int("story_type") == 1 || row.Int("need_stage_id") == 0);
        Counts("r_attendance", "attendance_day", 1);
        string before = "";
        Each("r_hot_time", "open_time", "begins before the last one ends", row =>
        {
            // Times are compared as text, which follows the clock only if they are written alike
            // with the largest unit first: "9:00" would sort after "10:00". One event may open at
            // the moment the last one closes, but must itself close later than it opens.
            bool holds = string.CompareOrdinal(before, row.Text("open_time")) <= 0 && string.CompareOrdinal(row.Text("open_time"), row.Text("close_time")) < 0;
            before = row.Text("close_time");
            return holds;
        });
    }
}
