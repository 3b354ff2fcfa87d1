namespace Engine;

/// <summary>The game's three times: scaled game time, unscaled time, and the time of day. Read once a step.</summary>
public sealed class Clock
{
    DateTime? start;

    internal Clock(HostOptions options)
    {
        start = options.StartTime;
        UtcNow = start ?? DateTime.UtcNow;
    }

    /// <summary>Logic steps a second: 60, 45 or 30.</summary>
    public int Rate { get; set; } = 60;

    /// <summary>How fast game time runs against unscaled time; 0 stands still.</summary>
    public double Scale { get; set; } = 1;

    /// <summary>Steps since the start.</summary>
    public long Steps { get; private set; }

    /// <summary>Seconds of game time since the start.</summary>
    public double Now { get; private set; }

    /// <summary>Seconds since the start, whatever the scale.</summary>
    public double Real { get; private set; }

    /// <summary>Seconds of game time in this step.</summary>
    public float Delta { get; private set; }

    /// <summary>Seconds of unscaled time in this step.</summary>
    public float RealDelta { get; private set; }

    /// <summary>The time of day. It follows the steps when the game was started with a time of its own.</summary>
    public DateTime UtcNow { get; private set; }

    /// <summary>How long the machine slept when it did so last. No other time here counts that, but the time of day.</summary>
    public TimeSpan Slept { get; private set; }

    internal void Sleep(TimeSpan time)
    {
        Slept = time;
        start += time;
    }

    internal void Advance()
    {
        double real = 1.0 / Rate;
        Steps++;
        Real += real;
        Now += real * Scale;
        RealDelta = (float)real;
        Delta = (float)(real * Scale);
        UtcNow = start is DateTime from ? from.AddSeconds(Real) : DateTime.UtcNow;
    }
}
