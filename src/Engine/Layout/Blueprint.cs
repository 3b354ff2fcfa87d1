using System.Numerics;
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
    readonly List<Action<Node>> look = [];
    readonly List<(int Component, PropertyInfo Property, object Value)> settings = [];
    readonly List<Type> controllers = [];
    readonly List<Action<Node>> links = [];
    string? keyword;

    internal List<Blueprint> Children { get; } = [];

    public string Place { get; private set; } = source.Place;

    public Node Make(Node under)
    {
        var builder = new Builder(this, under);
        builder.Build(int.MaxValue);
        return builder.Finish();
    }

    /// <summary>Makes the node alone, for a parent of this size and pivot.</summary>
    internal Node MakeAlone(Vector2 room, Vector2 pivot, List<Action> links)
    {
        Compile();
        var node = new Node(name) { Blueprint = this };
        foreach (Type type in kind.Components) node.Add((Component)Activator.CreateInstance(type)!);
        foreach (var (component, property, value) in settings) property.SetValue(node.Components[component], value);
        if (keyword != null) layouts.Say(node.Get<Label>(), keyword);
        if (area.IsNatural) node.TryGet<Sprite>()?.MakePixelPerfect();
        area.Apply(node, room, pivot, Host.Current.Screen.Height);
        foreach (Action<Node> set in look) set(node);
        foreach (Type type in controllers) node.Add((Component)Activator.CreateInstance(type)!);
        foreach (Action<Node> link in this.links) links.Add(() => link(node));
        return node;
    }
}
