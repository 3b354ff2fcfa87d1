namespace Game;

// Bosses don't walk up: they leap out of a darkening sky, and the ground shakes.
public partial class UnitCtr
{
    /// <summary>How high the longest leap goes, and from how many seconds on.</summary>
    const float Highest = 420, Longest = 0.6f;

    Tween? leap;

    void Leap(float seconds)
    {
        StopLeap();
        BattleSceneManager.Ins.Darken(seconds);
        float height = Highest * Math.Min(1, seconds / Longest);
        leap = Host.Tweens.Run(this, seconds, part => Rise(4 * height * part * (1 - part))).Eased(Ease.Linear).RealTime().OnDone(() =>
        {
            Child<Effect>("Landing").Play();
            BattleSceneManager.Ins.Tremble();
        });
    }

    void StopLeap()
    {
        if (leap is not { IsRunning: true }) return;
        leap.Kill();
        Rise(0);
    }

    // The shadow stays on the ground.
    void Rise(float height)
    {
        Node.Nudge = new(0, height);
        Child("Shadow").Nudge = new(0, -height);
    }
}
