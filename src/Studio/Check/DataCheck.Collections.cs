/*
 * Tests the tables of collectable things against rules the game's screens and formulas take for
 * granted, and reports rows that break one. Collections hands each check a table, a column, a
 * message and mostly a predicate that is true for a good row; the message may state the rule or
 * the fault, so the predicate decides what is allowed. Rules across rows use groups, lookups or
 * Slots, which fetches the values of the piece behind a limit break.
 */
using Model;

namespace Studio;

/// <summary>What a player collects: companions, costumes, equipment, relics, ancient pieces.</summary>
public sealed partial class DataCheck
{
    void Collections()
    {
        Unique("r_unit", "unit_class", "rare_type", "grade");
        Each("r_unit", "unit_class", "attackers have ids up to 119999, defenders above", row => row.Int("unit_class") == (row.Int("unit_id") <= 119999 ? 1 : 2));
        Each("r_unit", "rare_type", "only 1 to 7 have a name", row => row.Int("rare_type") is >= 1 and <= 7);
        Each("r_unit", "grade", "grades run from 1 to 5 without a gap", row => row.Int("grade") is >= 1 and <= 5);
        // The highest grade equals the number of rows only if no grade is left out: 1, 2, 4 has
        // maximum 4 but three rows. Grades 1, 3, 3 would slip through, which is why the Unique
        // check above is needed too.
        foreach (var rank in tables["r_unit"].GroupBy(row => (row.Int("unit_class"), row.Int("rare_type"))))
            if (rank.Max(row => row.Int("grade")) != rank.Count()) Fault("r_unit", rank.Last(), "grade", "a grade below it is missing");
        Each("r_unit", "cost_num", "the panel shows memory stones", row => row.Int("cost_num") == Items.MemoryStone);
        Each("r_unit", "exceed_num", "the panel shows ladders", row => row.Int("exceed_num") == Items.Ladder);
        Each("r_unit", "link_num2", "same as link_num1", row => row.Int("link_num1") != row.Int("link_num2"));
        Each("r_unit", "get_effect1", "needs an effect while owned: the first fight waits for one", row => Range("get_effect{0}", 4).Any(column => row.Int(column) != 0));
        Has("r_unit", "unit_id", Ids.FirstCompanion);

        // A lookup gives an empty group for a missing key, so a companion without lines counts 0
        // and is reported.
        var lines = tables["r_voice"].ToLookup(row => (row.Int("unit_id"), row.Int("type")));
        // Types 1, 16 and 20 need exactly one line, the other four types two to nine.
        foreach (int type in new[] { 1, 11, 15, 16, 17, 20, 25 })
            Each("r_unit", "unit_id", $"wrong number of lines of type {type} in r_voice", row =>
                lines[(row.Int("unit_id"), type)].Count() is var count && (type is 1 or 16 or 20 ? count == 1 : count is > 1 and < 10));
        Unique("r_voice", "voice_text_tk");

        Unique("r_costume", "origin_id", "gender");
        // Together with the Unique check on origin_id and gender, two rows for one origin_id must
        // be two different genders.
        Each("r_costume", "gender", "the other cut is missing", row => tables["r_costume"].Count(other => other.Int("origin_id") == row.Int("origin_id")) == 2);
        Each("r_costume", "costume_amount", "no frame for this price", row => row.Int("costume_amount") is 0 or 500 or 1000 or 2000);
        Has("r_costume", "origin_id", Ids.BaseCostume, 1000028);

        Has("r_equip", "equip_id", Ids.GiftNet, Ids.FistOfPatience, Ids.NotebookOfTwenty);
        // 0 counts as a value here, so two empty slots also fail.
        Each("r_equip", "equip_effect3", "an effect stands twice on one piece", row => Range("equip_effect{0}", 3).Select(row.Int).Distinct().Count() == 3);
        // The reduction is taken for the full last level: 30 with a growth of 0.2 and 150 levels
        // leaves 0 and fails.
        Each("r_equip", "cool_time_1", "reaches 0 at the last level", row => row.Int("cool_time_1") > row.Number("cool_time_1_glowth") * row.Int("equip_effect1_max_level"));
        Counts("r_equip_limitbreak", "upgrade_level", 1, "equip_id");
        Rises("r_equip_limitbreak", "limitbreak_effect_level", group: "equip_id");
        Each("r_equip", "equip_id", "needs six limit breaks", row => tables["r_equip_limitbreak"].Count(step => step.Int("equip_id") == row.Int("equip_id")) == 6);
        // All is true for an empty sequence, so a step whose piece does not exist passes here;
        // Links reports that id.
        Each("r_equip_limitbreak", "limitbreak_effect_level", "above a slot's last level", step =>
            Slots(step, "equip_effect{0}_max_level").All(level => level >= step.Int("limitbreak_effect_level")));
        Each("r_equip_limitbreak", "equip_limitbreak_need_effect", "not an effect of its piece", step =>
            Slots(step, "equip_effect{0}").Contains(step.Int("equip_limitbreak_need_effect")));
        // A cost of 5 with growth 1.1 gives 5.5, rounded down to 5, and fails; growth 1.25 gives 6
        // and passes.
        Each("r_equip_remodeling", "cost", "the price is rounded down and would stand still", row => Math.Floor(row.Int("cost") * row.Number("cost_glowth")) > row.Int("cost"));
        Each("r_equip_remodeling", "max_level", "ends at 1000", row => row.Int("max_level") is >= 1 and <= 1000);

        Each("r_treasure", "cost_num", "the screen shows elixir", row => row.Int("cost_num") == Items.Elixir);
        Each("r_ancient_equip", "ancient_equip_id", "collides with the companions' ids", row => row.Int("ancient_equip_id") > 199999);
        Each("r_ancient_equip", "upgrade_count", "must cost a copy", row => row.Int("upgrade_count") >= 1);
        Each("r_ancient_equip", "cost_num_1", "the screen shows elixir and high elixir", row => (row.Int("cost_num_1"), row.Int("cost_num_2")) == (Items.Elixir, Items.HighElixir));
        Each("r_ancient_equip_set", "ancient_equip_set_id", "a set has six pieces", row =>
            tables["r_ancient_equip"].Count(piece => piece.Int("ancient_equip_set_id") == row.Int("ancient_equip_set_id")) == 6);
        Each("r_ancient_equip_set", "set_effect3_equip_count", "bonuses come with 2, 4 and 6 pieces", row =>
            Range("set_effect{0}_equip_count", 3).Select(row.Int).SequenceEqual([2, 4, 6]));
        Counts("r_ancient_power_data", "ancient_power_level", 0);
        Rises("r_ancient_power_data", "ancient_power_exp");
        // Levels count from 0, so this row is level 0. The table must hold at least one row.
        var first = tables["r_ancient_power_data"][0];
        if (first.Int("ancient_power_exp") > 0) Fault("r_ancient_power_data", first, "ancient_power_exp", "the first level needs 0 points");
    }

    /// <summary>The three values of a limit break's piece.</summary>
    IEnumerable<int> Slots(TableRow step, string column) =>
        tables["r_equip"].Where(piece => piece.Int("equip_id") == step.Int("equip_id")).SelectMany(piece => Range(column, 3).Select(piece.Int));
}
