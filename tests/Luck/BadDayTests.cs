/*
 * Plays a seeded BadDay and fails on the faults it recorded, showing at most twenty, or when too
 * few purchases or answers came about.
 */
namespace Tests;

public sealed class BadDayTests
{
    [Fact]
    [Trait("Length", "long")]
    public void Whatever_breaks_down_nothing_confirmed_is_lost_and_the_game_goes_on()
    {
        using var day = new BadDay(seed: 1, hours: 2, kills: 16);
        day.Run();
        Assert.True(day.Faults.Count == 0, string.Join("\n", day.Faults.Take(20)));
        Assert.True(day.Purchases > 50 && day.Confirmed > 100, $"{day.Purchases} purchases, {day.Confirmed} answers, {day.Lives} lives");
    }
}
