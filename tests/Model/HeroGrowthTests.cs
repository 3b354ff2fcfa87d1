/*
 * Checks a hero's hit points and costs against worked values; the cost tests build theirs with
 * After, which chains Num.Grow from 20 over three sections, so they show how often each factor
 * counts, not how Grow rounds.
 */
using System.Numerics;

namespace Tests;

public class HeroGrowthTests
{
    /// <summary>
    /// Levels 2 to 9 add 400 each, 11 to 19 add 450 and 21 adds 506, each step 1.125 times the one
    /// before; reaching 10 and 20 adds larger jumps of 837 and 1391.
    /// </summary>
    [Theory]
    [InlineData(1, 4000)]
    [InlineData(2, 4400)]
    [InlineData(9, 7200)]
    [InlineData(10, 8037)]
    [InlineData(12, 8937)]
    [InlineData(19, 12087)]
    [InlineData(20, 13478)]
    [InlineData(21, 13984)]
    public void Hit_points_grow_in_steps(int level, int hitPoints) =>
        Assert.Equal((BigInteger)hitPoints, HeroGrowth.At(level, 4000, 0.1f, 0.125f, HeroGrowth.HitPointTenth));

    /// <summary>How often each section's factor counts.</summary>
    [Theory]
    [InlineData(0, 0, 0, 0)]
    [InlineData(9, 9, 0, 0)]
    [InlineData(10, 11, 0, 0)]
    [InlineData(28, 30, 0, 0)]
    [InlineData(29, 32, 0, 0)]
    [InlineData(30, 32, 1, 0)]
    [InlineData(59, 32, 33, 0)]
    [InlineData(60, 32, 33, 1)]
    [InlineData(99, 32, 33, 44)]
    public void Enhances_cost_more_in_each_section(int enhance, int first, int second, int third) =>
        Assert.Equal(After(first, second, third), HeroGrowth.EnhanceCost(enhance, 20, [30, 60, 100], [1.5f, 1.3f, 1.1f]));

    /// <summary>
    /// The sections take 29, 30 and 40 steps: 32 steps split into 29 and 3, and 120 count as 99.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, 0)]
    [InlineData(10, 10, 0, 0)]
    [InlineData(32, 29, 3, 0)]
    [InlineData(120, 29, 30, 40)]
    public void Evolutions_cost_more_in_each_section(int steps, int first, int second, int third) =>
        Assert.Equal(After(first, second, third), HeroGrowth.EvolutionCost(steps, 20, [30, 60, 100], [1.5f, 1.3f, 1.1f]));

    static BigInteger After(int first, int second, int third) => Num.Grow(Num.Grow(Num.Grow(20, 1.5f, first), 1.3f, second), 1.1f, third);
}
