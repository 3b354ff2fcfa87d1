using static Tests.EngineMeasures;

namespace Tests;

/// <summary>Half a year of three players, through the real game and the real server: day by day where each is and what he could do.</summary>
public static class JourneyMeasures
{
    const int Days = 180, Month = 30;
    const double Never = double.PositiveInfinity;

    /// <summary>How far a day may lie from the planned one.</summary>
    const double Tolerance = 0.25;

    /// <summary>The first land goes by so fast that luck counts: so many players tell its day.</summary>
    const int Lucks = 3;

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
        double first = Enumerable.Range(2, Lucks - 1).Select(luck => DaysInFirstLand(habit, luck)).Append(journey.Lands.GetValueOrDefault(2, Never)).Average();
        yield return Within($"{habit.Name}: days to land 2", first, habit.Lands[0]);
        foreach ((int land, int planned) in ((int[])[5, 10]).Zip(habit.Lands[1..])) yield return Within($"{habit.Name}: days to land {land}", journey.Lands.GetValueOrDefault(land, Never), planned);
        foreach ((int level, int planned) in ((int[])[100, 150, 200]).Zip(habit.Levels)) yield return Within($"{habit.Name}: days to account level {level}", journey.Levels.GetValueOrDefault(level, Never), planned);
        var (kind, room) = journey.Honesty.Room.MinBy(earned => earned.Value);
        yield return Least($"{habit.Name}: times as strict as the server could be with him ({kind})", room, 2);
        var (place, part) = journey.Honesty.Luck;
        yield return Most($"{habit.Name}: part of the luck that the server believes ({place})", part, 1);
        yield return Least($"{habit.Name}: purchases in the poorest visit", journey.Fewest, 1);
        yield return Most($"{habit.Name}: kinds of things without use for a month ({string.Join(' ', journey.Idle(Month))})", journey.Idle(Month).Count(), 0);
    }

    static double DaysInFirstLand(Habit habit, int luck)
    {
        using var journey = new Journey(habit, luck);
        while (!journey.Lands.ContainsKey(2) && journey.Day < Month) journey.LiveThroughDay();
        return journey.Lands.GetValueOrDefault(2, Never);
    }

    static (string name, double value, string goal, bool ok) Within(string name, double days, int planned)
    {
        // The first days are too short to be told apart more finely.
        double room = Math.Max(1, planned * Tolerance);
        return (name, days, $"{planned - room:0.#} to {planned + room:0.#}", Math.Abs(days - planned) <= room);
    }
}
