using static Tests.EngineMeasures;

namespace Tests;

/// <summary>Half a year of three players, through the real game and the real server: day by day where each is and what he could do.</summary>
public static class JourneyMeasures
{
    const int Days = 180, Month = 30;
    const double Never = double.PositiveInfinity;

    static readonly int[] Levels = [100, 150, 200];

    /// <summary>How far a day may lie from the planned one.</summary>
    const double Tolerance = 0.25;

    /// <summary>At the beginning luck counts by days: so many players tell when they are through the first land and have their account's levels.</summary>
    const int Lucks = 8;

    [Trait("Length", "long")]
    public static IEnumerable<(string name, double value, string goal, bool ok)> JourneySteady() =>
        Live(new("steady", 8, 2, [0, 3, 0, 3, 0, 4, 0], 17, [5, 24, 106], [1, 1, 22]));

    [Trait("Length", "long")]
    public static IEnumerable<(string name, double value, string goal, bool ok)> JourneyKeen() =>
        Live(new("keen", 15, 4, [6, 6, 6, 6, 6, 6, 6], 17, [3, 16, 81], [1, 1, 9]));

    [Trait("Length", "long")]
    public static IEnumerable<(string name, double value, string goal, bool ok)> JourneyLazy() =>
        Live(new("lazy", 6, 1, [0, 0, 0, 0, 0, 2, 0], 24, [12, 44, 152], [5, 5, 47]));

    static IEnumerable<(string name, double value, string goal, bool ok)> Live(Habit habit)
    {
        using var journey = new Journey(habit, luck: 1);
        while (journey.Day < Days)
        {
            journey.LiveThroughDay();
            Grown.Write(habit.Name, journey.Growth);
            yield return ($"{habit.Name}, day {journey.Day}: {journey.Standing}, {journey.Bought} purchases; stage", journey.Best, "reported", true);
            if (journey.Day == Month) yield return Most($"{habit.Name}: longest hours without a new stage in a month", journey.Wall, habit.Night * (1 + Tolerance));
        }
        // The plan leaves him more days for the last land than are told one by one.
        while (!journey.Lands.ContainsKey(10) && journey.Day < habit.Lands[^1] * (1 + Tolerance)) journey.LiveThroughDay();
        List<double[]> beginnings = [.. Enumerable.Range(2, Lucks - 1).AsParallel().Select(luck => Begin(habit, luck)), Beginning(journey)];
        yield return Within($"{habit.Name}: days to land 2", beginnings.Average(days => days[0]), habit.Lands[0]);
        foreach ((int land, int planned) in ((int[])[5, 10]).Zip(habit.Lands[1..])) yield return Within($"{habit.Name}: days to land {land}", journey.Lands.GetValueOrDefault(land, Never), planned);
        foreach ((int i, int level) in Levels.Index()) yield return Within($"{habit.Name}: days to account level {level}", beginnings.Average(days => days[i + 1]), habit.Levels[i]);
        var (kind, room) = journey.Honesty.Room.MinBy(earned => earned.Value);
        yield return Least($"{habit.Name}: times as strict as the server could be with him ({kind})", room, 2);
        var (place, part) = journey.Honesty.Luck;
        yield return Most($"{habit.Name}: part of the luck that the server believes ({place})", part, 1);
        yield return Least($"{habit.Name}: purchases in the poorest visit", journey.Fewest, 1);
        yield return Most($"{habit.Name}: kinds of things without use for a month ({string.Join(' ', journey.Idle(Month))})", journey.Idle(Month).Count(), 0);
    }

    static double[] Begin(Habit habit, int luck)
    {
        using var journey = new Journey(habit, luck);
        while (Beginning(journey).Contains(Never) && journey.Day < Days) journey.LiveThroughDay();
        return Beginning(journey);
    }

    /// <summary>The days until the journey's second land and each of the account's levels.</summary>
    static double[] Beginning(Journey journey) => [journey.Lands.GetValueOrDefault(2, Never), .. Levels.Select(level => journey.Levels.GetValueOrDefault(level, Never))];

    static (string name, double value, string goal, bool ok) Within(string name, double days, int planned)
    {
        // The first days are too short to be told apart more finely.
        double room = Math.Max(1, planned * Tolerance);
        return (name, days, $"{planned - room:0.#} to {planned + room:0.#}", Math.Abs(days - planned) <= room);
    }
}
