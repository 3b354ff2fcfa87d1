namespace Engine;

public enum Ease { OutQuad, Linear, InQuad, InOutSine, OutSine, InCubic, OutCubic, OutCirc, OutBack, OutBounce }

public enum Loop { Restart, Yoyo, Incremental }

/// <summary>A value on its way from 0 to 1. It runs on hidden nodes too and takes its full time whatever it moves.</summary>
public sealed class Tween
{
    readonly Action<float> apply;
    readonly Func<Action<float>>? begin;
    Action<float>? begun;
    double elapsed, delay;
    int legs = 1, leg;
    Loop loop;
    Ease ease;
    Action? done, legDone;

    internal Tween(object? owner, double seconds, Action<float> apply, Func<Action<float>>? begin)
    {
        Owner = owner;
        Seconds = seconds;
        this.apply = apply;
        this.begin = begin;
    }

    internal object? Owner { get; }
    internal double Seconds { get; }
    internal bool Real { get; private set; }
    public bool IsRunning { get; private set; } = true;

    public Tween After(double seconds) { delay = seconds; return this; }
    public Tween Eased(Ease how) { ease = how; return this; }

    /// <summary>Runs on unscaled time.</summary>
    public Tween RealTime() { Real = true; return this; }

    /// <summary>Repeats; -1 for ever.</summary>
    public Tween Loops(int count, Loop how = Loop.Restart) { legs = count; loop = how; return this; }

    /// <summary>Called once at the natural end, not when killed.</summary>
    public Tween OnDone(Action action) { done += action; return this; }

    /// <summary>Called at the end of every leg of a loop, the last one too.</summary>
    public Tween OnLeg(Action action) { legDone += action; return this; }

    /// <summary>Stops where it is, without a callback. Safe at any time, also in its own callbacks.</summary>
    public void Kill() => IsRunning = false;

    /// <summary>Jumps to the end and calls back.</summary>
    public void Complete()
    {
        if (!IsRunning) return;
        Apply(legs < 0 ? 1 : EndOfLeg(legs - 1));
        IsRunning = false;
        done?.Invoke();
    }

    internal void Begin(double head) => elapsed = head;

    /// <summary>Moves on; <paramref name="rest"/> is the part of the step that was not needed, known before the last callback runs.</summary>
    internal void Advance(double delta, ref double rest)
    {
        elapsed += delta;
        if (elapsed < delay - 1e-9) return;
        while (IsRunning && elapsed - delay >= Seconds - 1e-9)
        {
            Apply(EndOfLeg(leg));
            elapsed -= Seconds;
            leg++;
            bool last = leg == legs;
            if (last) (IsRunning, rest) = (false, Math.Clamp(elapsed - delay, 0, delta));
            legDone?.Invoke();
            if (last) done?.Invoke();
            if (last || Seconds <= 0) return;
        }
        if (!IsRunning) return;
        float part = Easing.At(ease, (float)((elapsed - delay) / Seconds));
        Apply(loop switch
        {
            Loop.Yoyo when leg % 2 == 1 => 1 - part,
            Loop.Incremental => leg + part,
            _ => part,
        });
    }

    float EndOfLeg(int number) => loop switch
    {
        Loop.Yoyo => number % 2 == 0 ? 1 : 0,
        Loop.Incremental => number + 1,
        _ => 1,
    };

    void Apply(float part)
    {
        begun ??= begin?.Invoke() ?? apply;
        begun(part);
    }
}

/// <summary>All tweens of a game.</summary>
public sealed class Tweens
{
    readonly Clock clock;
    readonly Log log;
    readonly List<Tween> running = [];
    double head;

    internal Tweens(Clock clock, Log log) => (this.clock, this.log) = (clock, log);

    public int Count => running.Count;

    /// <summary>
    /// Gives values from 0 to 1 (eased) to <paramref name="apply"/>. A tween that starts in another's last callback takes over the
    /// rest of its step, so chains keep time. It ends with its owner (a node or component), if it has one.
    /// </summary>
    public Tween Run(object? owner, double seconds, Action<float> apply) => Add(new Tween(owner, seconds, apply, null));

    /// <summary>The same for a tween that reads its start values when it begins to move, after its delay.</summary>
    public Tween RunFrom(object? owner, double seconds, Func<Action<float>> begin) => Add(new Tween(owner, seconds, static _ => { }, begin));

    /// <summary>Stops all tweens of an owner where they are.</summary>
    public void Kill(object owner)
    {
        foreach (Tween tween in running)
            if (tween.Owner == owner) tween.Kill();
    }

    /// <summary>Brings all tweens of an owner to their end.</summary>
    public void Complete(object owner)
    {
        foreach (Tween tween in running.ToArray())
            if (tween.Owner == owner) tween.Complete();
    }

    Tween Add(Tween tween)
    {
        tween.Begin(head);
        running.Add(tween);
        return tween;
    }

    internal void Advance()
    {
        int count = running.Count;
        for (int i = 0; i < count; i++)
        {
            Tween tween = running[i];
            if (!tween.IsRunning) continue;
            if (tween.Owner is Node { IsDestroyed: true } or Component { IsDestroyed: true })
            {
                tween.Kill();
                continue;
            }
            double delta = tween.Real ? clock.RealDelta : clock.Delta;
            if (delta <= 0) continue;
            try
            {
                tween.Advance(delta, ref head);
            }
            catch (Exception e)
            {
                tween.Kill();
                log.Error("tween", e);
            }
            head = 0;
        }
        running.RemoveAll(static t => !t.IsRunning);
    }
}
