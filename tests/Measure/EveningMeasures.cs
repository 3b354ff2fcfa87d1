using static Tests.EngineMeasures;

namespace Tests;

/// <summary>
/// The first hours of a player who buys whenever he can, of one who looks in once a minute, and of one who soon leaves the game open. Several
/// courses of luck tell each value.
/// </summary>
public static class EveningMeasures
{
    const int Hour = 60, Minutes = 2 * Hour, Lucks = 72;

    [Trait("Length", "long")]
    public static IEnumerable<(string name, double value, string goal, bool ok)> FirstEvening() => Live("busy", 5).Concat(Live("saver", 60)).Concat(Leave());

    static Evening[] Play(double pause, int minutes = Minutes, int leaves = int.MaxValue) => [.. Enumerable.Range(1, Lucks).AsParallel().AsOrdered().Select(luck =>
    {
        using var evening = new Evening(pause, luck, leaves);
        evening.Play(minutes);
        return evening;
    })];

    /// <summary>Whoever leaves the game open comes to the arena by kills alone, weaker than all others.</summary>
    static IEnumerable<(string name, double value, string goal, bool ok)> Leave()
    {
        Evening[] evenings = Play(5, 3 * Hour, leaves: 15);
        Grown.Write("left", evenings.Select(e => e.Growth).OfType<string>());
        yield return Least("left open: average wins in the arena", evenings.Average(e => e.Wins), 2);
    }

    static IEnumerable<(string name, double value, string goal, bool ok)> Live(string name, double pause)
    {
        Evening[] evenings = Play(pause);
        foreach (int minute in (int[])[5, 10, 20, 30, 45, 60, 90, 120])
            yield return ($"{name}, after {minute} min: stage", evenings.Average(e => e.Stages.Last(s => s.Minute <= minute).Stage), "reported", true);
        foreach ((string hour, int from, int goal) in ((string, int, int)[])[("the first hour", 0, 3), ("the second", Hour, 10)])
        {
            double[] pauses = [.. evenings.Select(e => Longest(e.Stages.Select(s => s.Minute), from, from + Hour))];
            // The worst of all would wait the longer, the more are asked.
            yield return Most($"{name}: longest minutes of the worst of twelve without a new stage in {hour}", pauses.Chunk(12).Average(twelve => twelve.Max()), goal);
            yield return ($"{name}: the worst run's longest minutes without a new stage in {hour}", pauses.Max(), "reported", true);
        }
        (string What, Func<Evening, double> Longest, int Goal)[] waits =
        [
            ("without anything new in the first hour", e => Longest(e.News.Select(n => n.Minute), 0, Hour), 10),
            ("without anything new in the second", e => Longest(e.News.Select(n => n.Minute), Hour, Minutes), 10),
            ("with one goal", e => e.Goals.Max(g => g.Length), 8),
        ];
        foreach ((string what, Func<Evening, double> longest, int goal) in waits)
        {
            yield return Most($"{name}: average of the runs' longest minutes {what}", evenings.Average(longest), goal);
            yield return ($"{name}: the worst run's longest minutes {what}", evenings.Max(longest), "reported", true);
        }
        yield return Most($"{name}: minutes to the golems", evenings.Max(e => When(e, "quarry 1")), 25);
        yield return Most($"{name}: minutes to arena and exploration", evenings.Max(e => When(e, "arena and exploration")), Minutes);
        yield return Least($"{name}: average wins in the arena", evenings.Average(e => e.Wins), 2);
    }

    /// <summary>The longest pause that began in this time.</summary>
    static double Longest(IEnumerable<double> times, int from, int to) =>
        times.Prepend(0).Pairs().Where(pair => pair.From >= from && pair.From < to).Select(pair => pair.To - pair.From).DefaultIfEmpty(to - from).Max();

    static IEnumerable<(double From, double To)> Pairs(this IEnumerable<double> times) => times.Zip(times.Skip(1));

    static double When(Evening evening, string what) => evening.News.Where(n => n.What == what).Select(n => n.Minute).DefaultIfEmpty(double.PositiveInfinity).First();
}
