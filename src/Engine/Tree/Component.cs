using System.Collections;

namespace Engine;

/// <summary>Behaviour or look of a node. Override only the steps that are needed.</summary>
public abstract class Component
{
    List<Routine>? routines;
    bool created;

    /// <summary>The node that carries this.</summary>
    public Node Node { get; private set; } = null!;

    public bool IsDestroyed { get; private set; }

    protected static Host Host => Host.Current;

    /// <summary>Once, when the node is shown for the first time, before any first step of that moment.</summary>
    protected virtual void OnCreated() { }

    /// <summary>Once, at the next step after that.</summary>
    protected virtual void OnFirstStep() { }

    /// <summary>Every step while the node is shown.</summary>
    protected virtual void OnStep() { }

    /// <summary>Each time the node is shown, also through a parent.</summary>
    protected virtual void OnShown() { }

    /// <summary>Each time the node is hidden, also through a parent; its tasks have ended then.</summary>
    protected virtual void OnHidden() { }

    protected virtual void OnDestroyed() { }

    /// <summary>The machine or the system held the program, and let it go on.</summary>
    protected internal virtual void OnPaused() { }
    protected internal virtual void OnResumed() { }

    /// <summary>Nobody sees the window any more: it is closed to a symbol or covered, and the game goes on in it.</summary>
    protected internal virtual void OnUnseen() { }
    protected internal virtual void OnSeen() { }

    /// <summary>Starts a step-wise task that ends when this component's node is hidden or destroyed. Its first step runs at once.</summary>
    public Routine Run(IEnumerator code)
    {
        if (!Node.IsShown) throw new InvalidOperationException($"A task can't start on the hidden \"{Node.Path}\".");
        routines ??= [];
        routines.RemoveAll(static r => !r.IsRunning);
        Routine routine = Host.Routines.Start(code, routines);
        return routine;
    }

    /// <summary>Shorthand for the node's child or its component.</summary>
    public Node Child(string path) => Node.Child(path);
    public T Child<T>(string path) where T : Component => Node.Child<T>(path);
    public Node? Find(string path) => Node.Find(path);
    public T? Find<T>(string path) where T : class => Node.Find<T>(path);

    /// <summary>Sets the one click handler of a child; it receives the clicked node, or none when code calls it.</summary>
    public void OnClick(string path, Action<Node?> handler) => Node.Child(path).Clicked = handler;

    internal void Attach(Node node)
    {
        Node = node;
        OnAttached();
    }

    /// <summary>The node is known now; it may not hang in a tree yet.</summary>
    protected virtual void OnAttached() { }

    internal void TurnShown(bool shown)
    {
        Log log = Host.Log;
        if (!shown)
        {
            StopRoutines();
            Guard(log, OnHidden);
            return;
        }
        if (!created)
        {
            created = true;
            Guard(log, OnCreated);
            Host.Stage.AddStepping(this, first: true);
        }
        else Host.Stage.AddStepping(this, first: false);
        if (Node.IsShown) Guard(log, OnShown);
    }

    internal bool IsStepping { get; set; }

    internal void FirstStep() => OnFirstStep();
    internal void Step() => OnStep();

    internal void End()
    {
        if (IsDestroyed) return;
        IsDestroyed = true;
        StopRoutines();
        Guard(Host.Log, OnDestroyed);
    }

    void StopRoutines()
    {
        if (routines == null) return;
        foreach (Routine routine in routines.ToArray()) routine.Stop();
        routines.Clear();
    }

    void Guard(Log log, Action action)
    {
        try { action(); }
        catch (Exception e) { log.Error($"{GetType().Name} on {Node.Path}", e); }
    }
}
