namespace Tests;

/// <summary>The way to a friend's server far away: requests and answers take their time, each its own, and overtake each other.</summary>
sealed class SlowWay
{
    readonly GameClient game;
    readonly Random luck;
    readonly double longest;
    readonly List<(double Due, TaskCompletionSource Arrival)> travelling = [];

    /// <param name="longest">Seconds that few of them take; most are much quicker.</param>
    public SlowWay(GameClient game, int seed, double longest)
    {
        (this.game, this.longest, luck) = (game, longest, new Random(seed));
        game.Way = Travel;
    }

    /// <summary>Otherwise what is asked from now on is quick.</summary>
    public bool IsSlow { get; set; } = true;

    /// <summary>Waits until all that is on its way has arrived. What is asked from now on is quick.</summary>
    public void Settle()
    {
        IsSlow = false;
        Run(5);
        while (travelling.Count > 0) Run(1);
        Run(20);
        game.Way = null;
    }

    Task? Travel(string path, bool back)
    {
        if (!IsSlow) return null;
        var arrival = new TaskCompletionSource();
        double part = luck.NextDouble();
        travelling.Add((game.Host.Clock.Real + 0.05 + longest / 2 * part * part * part, arrival));
        return arrival.Task;
    }

    public void Run(double seconds)
    {
        for (double end = game.Host.Clock.Real + seconds - 1e-6; game.Host.Clock.Real < end;)
        {
            game.Run(1 / 60.0);
            double now = game.Host.Clock.Real;
            foreach (var flight in travelling.Where(f => f.Due <= now).OrderBy(f => f.Due).ToList())
            {
                travelling.Remove(flight);
                flight.Arrival.SetResult();
            }
        }
    }
}
