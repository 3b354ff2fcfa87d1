using System.Collections;

namespace Engine;

/// <summary>What a routine can yield besides nothing (the next step), another routine or a web request.</summary>
public sealed class Wait
{
    Wait(double seconds, bool real) => (Length, Real) = (seconds, real);

    internal double Length { get; }
    internal bool Real { get; }

    /// <summary>So many seconds of game time. The object can be kept and yielded again.</summary>
    public static Wait Seconds(double seconds) => new(seconds, false);

    /// <summary>So many seconds of unscaled time.</summary>
    public static Wait RealSeconds(double seconds) => new(seconds, true);

    /// <summary>Until everything else of this step has run.</summary>
    public static Wait EndOfStep { get; } = new(0, false);
}

/// <summary>A running step-wise task. It ends with its code, when stopped, or when its owner is hidden or destroyed.</summary>
public sealed class Routine
{
    readonly Stack<IEnumerator> calls = new();
    readonly string name;
    Wait? wait;
    object? awaited;
    double due;
    bool running, dueIsKnown;
    long resumedAt = -1;

    internal Routine(IEnumerator code)
    {
        name = code.GetType().Name;
        calls.Push(code);
    }

    public bool IsRunning { get; private set; } = true;

    /// <summary>The task that it waited for has ended.</summary>
    internal bool IsReleased => awaited is Routine { IsRunning: false };

    /// <summary>Ends the routine where it stands. Stopping an ended one does nothing.</summary>
    public void Stop()
    {
        if (!IsRunning) return;
        IsRunning = false;
        if (!running) Unwind();
    }

    internal void Resume(Host host, bool endOfStep = false)
    {
        if (!IsRunning || running || (!endOfStep && resumedAt == host.Clock.Steps) || !IsDue(host.Clock, endOfStep)) return;
        resumedAt = host.Clock.Steps;
        awaited = null;
        running = true;
        try { Advance(host); }
        catch (Exception e)
        {
            host.Log.Error("task " + name, e);
            IsRunning = false;
        }
        running = false;
        if (!IsRunning) Unwind();
    }

    bool IsDue(Clock clock, bool endOfStep)
    {
        if (wait == Wait.EndOfStep) return endOfStep;
        if (endOfStep) return false;
        if (wait != null) return (wait.Real ? clock.Real : clock.Now) >= due - 1e-6;
        return awaited switch
        {
            Routine other => !other.IsRunning,
            WebRequest request => request.IsDone,
            _ => true,
        };
    }

    void Advance(Host host)
    {
        while (IsRunning)
        {
            IEnumerator code = calls.Peek();
            if (!code.MoveNext())
            {
                calls.Pop();
                (code as IDisposable)?.Dispose();
                if (calls.Count > 0) continue;
                IsRunning = false;
                return;
            }
            if (code.Current is IEnumerator inner) calls.Push(inner);
            else
            {
                Await(host.Clock, code.Current);
                return;
            }
        }
    }

    // A wait that follows a wait counts from when that one was due, so clocks don't lose the rest of a step.
    void Await(Clock clock, object? what)
    {
        Wait? before = wait;
        wait = what as Wait;
        awaited = what;
        if (wait == null || wait == Wait.EndOfStep)
        {
            dueIsKnown = false;
            return;
        }
        double now = wait.Real ? clock.Real : clock.Now;
        double from = dueIsKnown && before?.Real == wait.Real ? due : now;
        due = Math.Max(from + wait.Length, now);
        dueIsKnown = true;
    }

    void Unwind()
    {
        while (calls.Count > 0) (calls.Pop() as IDisposable)?.Dispose();
    }
}

/// <summary>All step-wise tasks of a game.</summary>
public sealed class Routines
{
    readonly Host host;
    readonly List<Routine> running = [];

    internal Routines(Host host) => this.host = host;

    public int Count => running.Count;

    /// <summary>Starts a task that belongs to nobody: it ends only by itself or when stopped. Its first step runs at once.</summary>
    public Routine Start(IEnumerator code) => Start(code, null);

    /// <summary>The same for a task that <paramref name="owned"/> knows before its first step runs.</summary>
    internal Routine Start(IEnumerator code, List<Routine>? owned)
    {
        var routine = new Routine(code);
        owned?.Add(routine);
        routine.Resume(host);
        if (routine.IsRunning) running.Add(routine);
        return routine;
    }

    internal void Resume()
    {
        int count = running.Count;
        for (int i = 0; i < count; i++) running[i].Resume(host);
        // Who waited for a task that has just ended goes on in the same step. Tasks mostly wait for younger ones.
        for (int i = count - 1; i >= 0; i--)
            if (running[i].IsReleased) running[i].Resume(host);
    }

    internal void ResumeEndOfStep()
    {
        for (int i = 0; i < running.Count; i++) running[i].Resume(host, endOfStep: true);
        running.RemoveAll(static r => !r.IsRunning);
    }
}
