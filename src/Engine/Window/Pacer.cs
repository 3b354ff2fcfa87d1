namespace Engine;

/// <summary>Turns the time that has passed into logic steps.</summary>
sealed class Pacer
{
    /// <summary>Seconds after which the machine must have slept.</summary>
    const double Sleep = 10;

    // The first step is due at once.
    double rest = 0.5;

    /// <summary>
    /// Steps that are due after so many seconds. Frames that come about as often as steps bring one each, though the display's rhythm
    /// wavers; what that adds up to is made good in one go. After a sleep nothing is caught up.
    /// </summary>
    public int Due(double seconds, int rate, out bool slept)
    {
        slept = seconds > Sleep;
        if (slept)
        {
            rest = 0;
            return 1;
        }
        double passed = seconds * rate, total = rest + passed;
        bool inRhythm = Math.Abs(passed - 1) < 0.25 && Math.Abs(total - 1) < 1;
        int steps = inRhythm ? 1 : Math.Max(0, (int)Math.Round(total));
        rest = total - steps;
        return steps;
    }

    /// <summary>Seconds until the next step is due.</summary>
    public double UntilNext(int rate) => Math.Max(0, 0.5 - rest) / rate;
}
