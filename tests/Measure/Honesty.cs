namespace Tests;

/// <summary>How much stricter a server could be with somebody who plays honestly, before it cut off anything that he has earned.</summary>
sealed class Honesty
{
    static readonly double[] Factors = [1, 1.5, 2, 3, 4, 6, 8, 12, 16, 24, 32];

    /// <summary>Up to when he would have been paid, if everything took so many times as long.</summary>
    readonly Dictionary<(int Kind, double Factor), DateTime> paid = [];
    readonly Dictionary<int, double> room = [];

    public Honesty(PlayTest test)
    {
        test.Server.Achieved = (kind, part) => room[kind] = Math.Min(room.GetValueOrDefault(kind, 1e9), 1 / part);
        test.Server.Drawn = (place, part) =>
        {
            if (part > Luck.Part) Luck = (place, part);
        };
        test.Server.Earned = (kind, seconds, spare) =>
        {
            room.TryAdd(kind, Factors[^1]);
            DateTime earliest = test.Now.AddSeconds(-spare);
            foreach (double factor in Factors)
            {
                DateTime before = paid.GetValueOrDefault((kind, factor), earliest);
                DateTime now = (before > test.Now ? earliest : before).AddSeconds(Math.Min(factor * seconds, 1e9)); // a clock may be set back
                if (now > test.Now) room[kind] = Math.Min(room[kind], Array.FindLast(Factors, f => f < factor));
                paid[(kind, factor)] = now < earliest || now > test.Now ? earliest : now;
            }
        };
    }

    /// <summary>The factor that would still have cut off nothing, by what was earned; 0 when something was cut off.</summary>
    public IReadOnlyDictionary<int, double> Room => room;

    /// <summary>Where he was luckiest, and which part that is of the luck that counts; above 1 when something was cut off.</summary>
    public (string Place, double Part) Luck { get; private set; }
}
