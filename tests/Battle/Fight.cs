namespace Tests;

/// <summary>A game in its main scene, and somebody who sees when the fight stands still.</summary>
public abstract class Fight
{
    /// <summary>Between two hits lie a walk, the curtain of a new stage and, after another kind of fight, some steps more; an interruption begins them anew.</summary>
    const double LongestPause = 15;

    double lastHit;

    public abstract Host Host { get; }

    /// <summary>Something outside the game holds the fight up.</summary>
    protected virtual bool MayStandStill => false;

    /// <summary>Lets time pass in the game.</summary>
    protected abstract void Pass(double seconds);

    /// <summary>Begins to watch; the hero is there.</summary>
    protected void Watch() => Events.AddListener(EVENT_TYPE.UNIT_ATTACK, (_, _, _) => lastHit = Host.Clock.Real);

    /// <summary>Plays on; an error or a fight that stands still ends the test.</summary>
    public void Run(double seconds)
    {
        for (double end = Host.Clock.Real + seconds - 1e-6; Host.Clock.Real < end;)
        {
            Pass(Math.Min(1, end - Host.Clock.Real));
            if (Host.Log.Errors > 0) throw new InvalidOperationException($"an error after {Host.Clock.Real:0} s; see the log");
            if (MayStandStill) lastHit = Host.Clock.Real;
            if (Host.Clock.Real - lastHit > LongestPause) throw new InvalidOperationException($"nobody has hit anybody since {lastHit:0.00}");
        }
    }

    /// <summary>Lets time pass in which nobody needs to fight.</summary>
    public void Rest(double seconds)
    {
        Pass(seconds);
        lastHit = Host.Clock.Real;
    }
}
