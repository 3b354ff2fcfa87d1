/*
 * Runs one BadDay to its end and then turns its counters into measures: three that are only
 * reported, the faults by name, and last their number, which must be 0.
 */
using static Tests.EngineMeasures;

namespace Tests;

/// <summary>A whole day on which everything breaks down, again and again.</summary>
public static class LuckMeasures
{
    const int Kills = 200;

    [Trait("Length", "long")]
    public static IEnumerable<(string name, double value, string goal, bool ok)> UnluckyDay()
    {
        using var day = new BadDay(seed: 2, hours: 24, Kills);
        day.Run();
        yield return ("unlucky day: lives of the game", day.Lives, "reported", true);
        yield return ("unlucky day: purchases", day.Purchases, "reported", true);
        yield return ("unlucky day: confirmed answers", day.Confirmed, "reported", true);
        // At most 20 faults are named; the count below covers them all.
        foreach (string fault in day.Faults.Take(20)) yield return (fault, 1, "none", false);
        yield return Most("unlucky day: lost or paid twice", day.Faults.Count, 0);
    }
}
