using System.Numerics;

namespace Engine;

/// <summary>
/// A named place in the scene tree. Its position counts from its parent's pivot in interface units (the screen is 1080 wide),
/// x to the right, y up. Components and widgets on it say what it does and shows.
/// </summary>
public sealed partial class Node
{
    readonly List<Node> children = [];
    readonly List<Component> components = [];
    Node? parent;
    bool active = true;

    public Node(string name, Node? under = null)
    {
        Name = name;
        under?.Add(this);
    }

    public string Name { get; set; }

    public Node? Parent => parent;

    /// <summary>All children in order, hidden ones too.</summary>
    public IReadOnlyList<Node> Children => Complete();

    public IReadOnlyList<Component> Components => components;

    /// <summary>The scene tree this node hangs in; none while it hangs nowhere.</summary>
    public Stage? Stage { get; private set; }

    public bool IsDestroyed { get; private set; }

    /// <summary>Own visibility. A node is seen and runs only when its parents are shown too.</summary>
    public bool Active
    {
        get => active;
        set
        {
            if (active == value) return;
            active = value;
            Refresh();
        }
    }

    /// <summary>Shown, and all its parents too.</summary>
    public bool IsShown { get; private set; }

    /// <summary>The child at a path "A/B/C", also a hidden one; a missing one is an error that names the path.</summary>
    public Node Child(string path) => Find(path) ?? throw new KeyNotFoundException($"\"{Path}\" has no child \"{path}\"{Origin}.");

    public T Child<T>(string path) where T : Component => Child(path).Get<T>();

    /// <summary>The child at a path, or none.</summary>
    public Node? Find(string path)
    {
        Node? at = this;
        foreach (Range part in path.AsSpan().Split('/'))
        {
            at = at.FindDirect(path.AsSpan(part));
            if (at == null) return null;
        }
        return at;
    }

    public T? Find<T>(string path) where T : class => Find(path)?.TryGet<T>();

    Node? FindDirect(ReadOnlySpan<char> name)
    {
        foreach (Node child in Complete())
            if (name.SequenceEqual(child.Name)) return child;
        return null;
    }

    /// <summary>The names from the root down to this node.</summary>
    public string Path => parent is { Parent: not null } ? parent.Path + "/" + Name : Name;

    /// <summary>Puts a node under this one, at the end or at a place in the order.</summary>
    public void Add(Node child, int? at = null, bool keepPlace = false)
    {
        for (Node? up = this; up != null; up = up.parent)
            if (up == child) throw new InvalidOperationException($"\"{child.Name}\" can't hang under itself.");
        Matrix3x2 world = child.World;
        child.parent?.children.Remove(child);
        Complete().Insert(Math.Min(at ?? children.Count, children.Count), child);
        child.parent = this;
        child.Moved();
        if (keepPlace) child.SetWorld(world);
        Reordered();
        child.Refresh();
    }

    /// <summary>This node's place among its siblings.</summary>
    public int Index => parent?.children.IndexOf(this) ?? 0;

    /// <summary>Takes the node out of the tree now and ends everything on it.</summary>
    public void Destroy()
    {
        if (IsDestroyed) return;
        parent?.children.Remove(this);
        parent = null;
        Refresh();
        End();
    }

    void End()
    {
        IsDestroyed = true;
        foreach (Node child in children.ToArray()) child.End();
        foreach (Component component in components.ToArray()) component.End();
    }

    // Brings the tree and the visibility of this node and all below it up to date, top down; any callback may change the tree again.
    void Refresh()
    {
        Stage? stage = parent != null ? parent.Stage : IsRoot ? Stage : null;
        bool shown = active && stage != null && (parent?.IsShown ?? true);
        if (stage == Stage && shown == IsShown) return;
        if (shown) Complete();
        bool turned = shown != IsShown;
        if (turned) (stage ?? Stage)!.Reorder();
        Stage = stage;
        IsShown = shown;
        if (turned)
            for (int i = 0; i < components.Count && IsShown == shown; i++) components[i].TurnShown(shown);
        for (int i = 0; i < children.Count && IsShown == shown; i++) children[i].Refresh();
    }

    internal bool IsRoot { get; private set; }

    internal void MakeRoot(Stage stage)
    {
        (IsRoot, Stage, IsShown) = (true, stage, true);
    }

    public T Add<T>() where T : Component, new() => (T)Add(new T());

    public Component Add(Component component)
    {
        components.Add(component);
        component.Attach(this);
        Reordered();
        if (IsShown) component.TurnShown(true);
        return component;
    }

    /// <summary>The component of a type on this node; a missing one is an error.</summary>
    public T Get<T>() where T : Component =>
        TryGet<T>() ?? throw new KeyNotFoundException($"\"{Path}\" has no {typeof(T).Name}{Origin}.");

    public T? TryGet<T>() where T : class
    {
        foreach (Component component in components)
            if (component is T found) return found;
        return null;
    }

    /// <summary>All components of a type here and below, hidden ones too, in tree order.</summary>
    public IEnumerable<T> All<T>() where T : Component
    {
        foreach (Component component in components)
            if (component is T found) yield return found;
        foreach (Node child in Complete())
            foreach (T found in child.All<T>()) yield return found;
    }

    /// <summary>The element that the node was made from, with file and line; none for nodes made by code.</summary>
    internal IBlueprint? Blueprint { get; set; }

    string Origin => Blueprint == null ? "" : $" ({Blueprint.Place})";

    /// <summary>A new copy of this node as its layout describes it, with all below it, under a parent.</summary>
    public Node Copy(Node under)
    {
        IBlueprint from = Blueprint ?? throw new InvalidOperationException($"\"{Path}\" was made by code and can't be copied.");
        return from.Make(under);
    }

    public override string ToString() => Path;
}

/// <summary>Makes a node again and again.</summary>
public interface IBlueprint
{
    /// <summary>File and line.</summary>
    string Place { get; }

    Node Make(Node under);
}
