using System.Reflection;

namespace Engine;

/// <summary>The scene tree: the running scene, and what outlives a change of scene.</summary>
public sealed class Stage : IDisposable
{
    static readonly System.Collections.Concurrent.ConcurrentDictionary<Type, bool> StepsEach = new();

    readonly Host host;
    readonly List<Component> stepping = [], first = [];
    bool isComplete;

    internal Stage(Host host)
    {
        this.host = host;
        Root = new Node("Root");
        Root.MakeRoot(this);
        Lasting = new Node("Lasting", Root);
        Order = new PaintOrder(this);
    }

    public Node Root { get; }

    /// <summary>Nodes under this one live on when the scene changes.</summary>
    public Node Lasting { get; }

    /// <summary>Counts up whenever something that is shown looks different.</summary>
    public long Version { get; internal set; }

    /// <summary>Counts up whenever nodes or widgets come, go or change their order.</summary>
    internal long OrderVersion { get; private set; }

    internal void Reorder()
    {
        OrderVersion++;
        Version++;
    }

    internal PaintOrder Order { get; }

    /// <summary>Name of the running scene.</summary>
    public string SceneName { get; private set; } = "";

    /// <summary>The running scene; none before the first.</summary>
    public Node? Scene { get; private set; }

    /// <summary>Ends the running scene and shows the new one, a node that hangs nowhere yet or is hidden.</summary>
    public void Show(Node scene, string name)
    {
        foreach (Node old in Root.Children.ToArray())
            if (old != Lasting && old != scene) old.Destroy();
        (Scene, SceneName) = (scene, name);
        isComplete = false;
        if (scene.Parent != Root) Root.Add(scene, at: 0);
        scene.Active = true;
    }

    /// <summary>
    /// For moments in which nothing else is to be done: makes some nodes that the scene hides as yet, in a fraction of a millisecond;
    /// false when it has them all.
    /// </summary>
    public bool PrepareSome()
    {
        const int slice = 24;
        if (!isComplete) isComplete = Scene?.PrepareSome(slice) != true;
        return !isComplete;
    }

    /// <summary>The first component of a type in the tree; none when there is none, or when its node isn't made yet.</summary>
    public T? FindFirst<T>() where T : Component => Root.Made<T>().FirstOrDefault();

    internal void AddStepping(Component component, bool first)
    {
        if (first) this.first.Add(component);
        if (component.IsStepping || !StepsEach.GetOrAdd(component.GetType(), OverridesStep)) return;
        component.IsStepping = true;
        stepping.Add(component);
    }

    static bool OverridesStep(Type type) =>
        type.GetMethod("OnStep", BindingFlags.Instance | BindingFlags.NonPublic)!.DeclaringType != typeof(Component);

    /// <summary>The first step of all that has come since. Nothing is painted before it.</summary>
    internal void Begin()
    {
        for (int i = 0; i < first.Count; i++)
            if (!first[i].IsDestroyed) Guarded(first[i], static c => c.FirstStep());
        first.Clear();
    }

    internal void Update()
    {
        Begin();
        int count = stepping.Count, kept = 0;
        for (int i = 0; i < count; i++)
        {
            Component component = stepping[i];
            if (component.IsDestroyed || !component.Node.IsShown)
            {
                component.IsStepping = false;
                continue;
            }
            stepping[kept++] = component;
            Guarded(component, static c => c.Step());
        }
        stepping.RemoveRange(kept, count - kept);
    }

    internal void Notify(Action<Component> tell)
    {
        foreach (Component component in Root.Made<Component>().ToArray())
            if (!component.IsDestroyed) Guarded(component, tell);
    }

    void Guarded(Component component, Action<Component> action)
    {
        try { action(component); }
        catch (Exception e) { host.Log.Error($"{component.GetType().Name} on {component.Node.Path}", e); }
    }

    public void Dispose() => Root.Destroy();
}
