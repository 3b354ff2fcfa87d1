using System.Numerics;
using Model;
using Xunit;

namespace Tests;

public class HeroGrowthTests
{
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
}
