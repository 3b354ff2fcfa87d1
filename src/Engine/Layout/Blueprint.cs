using System.Reflection;

namespace Engine;

/// <summary>
/// An element of a layout, read once and made into nodes again and again. It is read when it is first needed. The depth counts
/// how many uses of other layouts it stands in.
/// </summary>
sealed partial class Blueprint(Layouts layouts, Markup source, string name, int depth = 0) : IBlueprint
{
    Markup? source = source;
    ElementKind kind = null!;
    readonly Area area = new();
    readonly List<Blueprint> children = [];
    readonly List<Action<Node>> look = [];
    readonly List<(int Component, PropertyInfo Property, object Value)> settings = [];
    readonly List<Type> controllers = [];
    readonly List<Action<Node>> links = [];
    string? keyword;

    public string Place { get; private set; } = source.Place;

    public Node Make(Node under)
    {
        var builder = new Builder(this, under);
        builder.Build(int.MaxValue);
        return builder.Finish();
    }

    /// <summary>Makes the node alone, which doesn't hang under its parent yet.</summary>
    Node MakeAlone(Node under, List<Action> links)
    {
        Compile();
        var node = new Node(name) { Blueprint = this };
        foreach (Type type in kind.Components) node.Add((Component)Activator.CreateInstance(type)!);
        foreach (var (component, property, value) in settings) property.SetValue(node.Components[component], value);
        if (keyword != null) layouts.Say(node.Get<Label>(), keyword);
        if (area.IsNatural) node.TryGet<Sprite>()?.MakePixelPerfect();
        area.Apply(node, under, Host.Current.Screen.Height);
        foreach (Action<Node> set in look) set(node);
        foreach (Type type in controllers) node.Add((Component)Activator.CreateInstance(type)!);
        foreach (Action<Node> link in this.links) links.Add(() => link(node));
        return node;
    }

    /// <summary>
    /// Makes a whole tree, some nodes at a time. Nothing of it runs before it is finished.
    /// </summary>
    internal sealed class Builder
    {
        readonly Stack<(Blueprint Blueprint, Node Under)> waiting = new();
        readonly List<Action> links = [];
        readonly Node under;
        Node? root;

        public Builder(Blueprint blueprint, Node under)
        {
            this.under = under;
            waiting.Push((blueprint, under));
        }

        /// <summary>Nodes made so far, and those known to come.</summary>
        public int Made { get; private set; }
        public int Waiting => waiting.Count;

        /// <summary>Makes at most so many nodes; true when all are made.</summary>
        public bool Build(int most)
        {
            for (; most > 0 && waiting.TryPop(out var next); most--)
            {
                Node node = next.Blueprint.MakeAlone(next.Under, links);
                if (root == null) root = node;
                else next.Under.Add(node);
                for (int i = next.Blueprint.children.Count - 1; i >= 0; i--) waiting.Push((next.Blueprint.children[i], node));
                Made++;
            }
            return waiting.Count == 0;
        }

        public Node Finish()
        {
            bool active = root!.Active;
            root.Active = false;
            under.Add(root);
            try { Link(); }
            catch
            {
                root.Destroy();
                throw;
            }
            root.Active = active;
            return root;
        }

        /// <summary>Fills the fields that name other nodes, and gives the tree as it is, hanging nowhere.</summary>
        public Node Link()
        {
            foreach (Action link in links) link();
            return root!;
        }
    }
}
