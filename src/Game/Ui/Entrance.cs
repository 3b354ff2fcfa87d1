namespace Game;

/// <summary>Lets something come forward each time it is shown: it rises into its place and fades in, which needs no picture in another size.</summary>
public sealed class Entrance : Component
{
    const double Time = 0.2;

    /// <summary>How it begins: so far below its place, and so faint. What can't be seen at all couldn't be touched.</summary>
    const float Below = 72, Faint = 0.1f;

    /// <summary>What comes forward, with all below it; none for this node itself.</summary>
    public Node? whole;

    float below;
    long shown;

    sealed class Last
    {
        /// <summary>The step in which something that had come forward went.</summary>
        public long Gone = -1;
    }

    protected override void OnShown()
    {
        shown = Host.Clock.Steps;
        Show(0);
        Host.Tweens.Run(this, Time, Show).Eased(Ease.OutCubic).RealTime();
    }

    protected override void OnHidden()
    {
        Host.Tweens.Kill(this);
        Show(1);
        MakeWay();
    }

    /// <summary>Something that has covered the screen is gone: what comes forward in this step takes its place.</summary>
    public static void MakeWay() => Host.Service<Last>().Gone = Host.Clock.Steps;

    /// <summary>That was just now, in this step or the one before.</summary>
    public static bool IsWayFree => Host.Service<Last>().Gone >= Host.Clock.Steps - 1;

    // Whoever gives it another place meanwhile is heeded.
    void Show(float part)
    {
        Node node = whole ?? Node;
        float now = Below * (1 - part);
        node.Y += below - now;
        below = now;
        // What takes another's place at once only rises: between two veils the screen would flash.
        node.Alpha = Host.Service<Last>().Gone >= shown ? 1 : Math.Min(1, Faint + 2 * part);
    }
}
