/*
 * Checks the arithmetic of ExploreRule and BuildRule with small tables built by hand, so that each
 * expected number can be worked out on paper. World and Way make an exploration table whose
 * weights are neutral or zero, a test sets the weights it is about, and Percent turns a bonus into
 * the scaled whole number that the rules take. Two tests use PlayTest.World instead, because they
 * are about the rows the game really plays with. Nothing is shared between the tests, and no
 * server or client is started.
 */
using System.Numerics;

namespace Tests;

/// <summary>How long explorations and buildings take, what they bring and what they cost. Game and server must agree on every second.</summary>
public class WorkRuleTests
{
    /// <summary>
    /// Scaled before the conversion cuts the fraction off, which lets 12.5 percent arrive as 12.5
    /// and not as 12.
    /// </summary>
    static BigInteger Percent(double percent) => new(percent * Num.division);

    static ReferenceData World(params r_explore[] rows) => new() { r_explore_list = [.. rows] };

    /// <summary>
    /// The rank weights start at zero, so a test that counts a reward has to set the one for its
    /// rank.
    /// </summary>
    static r_explore Way(int minutes, int kind = 1) => new(Row.Blank) { reward_type = kind, time = [minutes, 60, 60], time_weight = [1, 1, 1], rare_weight = new float[8], lv_weight = 1 };

    /// <summary>
    /// The buff takes 25 percent and is added to the bonus, not multiplied with it: 5 and 25 leave
    /// 70 percent of 3600, which is 2520. Fractions round up, hence 2521.
    /// </summary>
    [Theory]
    [InlineData(60, 0, false, 3600)]
    [InlineData(60, 0, true, 2700)]
    [InlineData(60, 10, false, 3240)]
    [InlineData(60, 12.5, false, 3150)]
    [InlineData(60, 5, true, 2521)] // single precision leaves a trace, which counts as a second
    [InlineData(240, 30, false, 10081)]
    [InlineData(720, 35, false, 28080)]
    public void Bonuses_shorten_a_way(int minutes, double percent, bool hasBuff, int seconds) =>
        Assert.Equal(seconds, ExploreRule.Seconds(World(Way(minutes)), 0, Percent(percent), hasBuff));

    /// <summary>
    /// Whole hours × rank weight × rank × level weight × level × way weight: 4 × 1.5 × 3 × 2 × 10 ×
    /// 1.25 = 450, and 10 percent more is 495. In 59 minutes there is no whole hour, so no bonus
    /// helps.
    /// </summary>
    [Theory]
    [InlineData(240, 1.5f, 3, 2, 10, 1.25f, 0, 450)]
    [InlineData(240, 1.5f, 3, 2, 10, 1.25f, 10, 495)]
    [InlineData(60, 2.5f, 1, 1, 1, 1, 0, 2)] // a half goes to the even neighbour
    [InlineData(60, 3.5f, 1, 1, 1, 1, 0, 4)]
    [InlineData(59, 2, 1, 1, 1, 1, 50, 0)]
    public void Stones_grow_with_rank_level_and_way(int minutes, float ofRank, int rank, int ofLevel, int level, float ofWay, double more, int stones)
    {
        // Ranks count from 1, the weights from 0.
        r_explore way = Way(minutes);
        (way.rare_weight[rank - 1], way.lv_weight, way.time_weight[0]) = (ofRank, ofLevel, ofWay);
        Assert.Equal(stones, ExploreRule.Stones(World(way), new(Row.Blank) { rare_type = rank }, level, 0, Percent(more)));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(100)]
    public void Everybody_brings_something_and_the_rarer_no_less(int level) => Assert.All([0, 1, 2], time =>
    {
        var brought = PlayTest.World.r_unit_list.OrderBy(unit => unit.rare_type).Select(unit => ExploreRule.Stones(PlayTest.World, unit, level, time, 0)).ToList();
        Assert.True(brought[0] > 0);
        Assert.Equal(brought.Order(), brought);
    });

    [Theory]
    [InlineData(240, 1.5f, 1)]
    [InlineData(720, 1.5f, 2)]
    [InlineData(60, 0.6f, 0)]
    public void Waffles_come_from_long_ways_and_good_companions(int minutes, float ofRank, int waffles)
    {
        // Only the row of kind 2 gets a rank weight. Waffles reckoned from the row of kind 1 would
        // be zero.
        r_explore second = Way(minutes, kind: 2);
        second.rare_weight[0] = ofRank;
        Assert.Equal(waffles, ExploreRule.Waffles(World(Way(minutes), second), new(Row.Blank) { rare_type = 1 }, 0));
    }

    /// <summary>One way in a hundred is lucky, and each percent of the bonus adds another one.</summary>
    [Theory]
    [InlineData(0, 0.01)]
    [InlineData(5, 0.06)]
    public void Luck_is_what_the_bonus_says(double luck, double share)
    {
        // The fixed seed repeats the same draws in every run. At one percent about 2000 finds are
        // expected, and 1900 to 2100 pass.
        const int ways = 200_000;
        var random = new Random(1);
        var finds = Enumerable.Range(0, ways).Select(_ => ExploreRule.Find(PlayTest.World, 2, Percent(luck), random)).Where(find => find.Item != 0).ToList();
        Assert.InRange((double)finds.Count / ways, share * 0.95, share * 1.05);
        Assert.All(finds, find => Assert.True(ExploreRule.CanFind(PlayTest.World, 2, find.Item, find.Count)));
        Assert.Equal([Items.Cake, Items.RoadsideBox], finds.Select(find => find.Item).Distinct().Order());
    }

    /// <summary>
    /// The builder's percent and the bonus add up: 39 and 10 leave 51 percent, so 25 pieces become
    /// 12.75, cut to 12, and 3600 seconds become 1836.
    /// </summary>
    [Theory]
    [InlineData(1000, 90, 10, 0, 900, 4860)]
    [InlineData(1000, 600, 0, 0, 1000, 36000)]
    [InlineData(25, 60, 39, 10, 12, 1836)]
    public void Builders_save_time_and_material(int count, int minutes, float percent, double bonus, int material, int seconds)
    {
        r_build job = new(Row.Blank) { cost_count = count, build_time = minutes };
        r_builder_effect builder = new(Row.Blank) { effect_1_value = percent, effect_2_value = percent };
        Assert.Equal((material, seconds), (BuildRule.Material(job, builder, Percent(bonus)), BuildRule.Seconds(job, builder, Percent(bonus))));
    }
}
