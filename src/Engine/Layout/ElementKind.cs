/*
 * Maps the name of an element to the component types its node gets, and finds by reflection which
 * of their properties a layout can set. The table is built once and shared by all blueprints.
 * Blueprint.Compile picks a kind through Of, checks attributes against it, and MakeAlone later
 * creates the components in the same order.
 */
using System.Reflection;

namespace Engine;

/// <summary>What an element of a layout puts on its node. The public properties of those components are its attributes.</summary>
sealed class ElementKind
{
    /// <summary>
    /// The order of the types in a kind matters: it gives the index kept for each property. Use is
    /// absent because Layouts.Expand replaces it beforehand.
    /// </summary>
    static readonly Dictionary<string, ElementKind> All = new()
    {
        ["Scene"] = new(),
        ["Node"] = new(),
        ["Panel"] = new(typeof(Panel)),
        ["Sprite"] = new(typeof(Sprite)),
        ["Plain"] = new(typeof(Plain)),
        ["Label"] = new(typeof(Label)),
        ["Button"] = new(typeof(Sprite), typeof(Button)),
        ["Scroll"] = new(typeof(Panel), typeof(Scroll)),
        ["Table"] = new(typeof(Table)),
        ["Grid"] = new(typeof(Grid)),
        ["Bar"] = new(typeof(Sprite), typeof(Bar)),
        ["Field"] = new(typeof(Sprite), typeof(Field)),
        ["Figure"] = new(typeof(FigureView)),
        ["Land"] = new(typeof(SceneryView)),
        ["Effect"] = new(typeof(Effect)),
        ["Camera"] = new(typeof(Camera)),
    };

    readonly Dictionary<string, (int Component, PropertyInfo Property)> attributes = [];

    ElementKind(params Type[] components)
    {
        Components = components;
        // Keeps properties with a public setter and a type that Values can read, with a small
        // first letter: Style becomes "style". Where two components share a name, TryAdd leaves it
        // to the earlier one.
        for (int i = 0; i < components.Length; i++)
            foreach (PropertyInfo property in components[i].GetProperties(BindingFlags.Instance | BindingFlags.Public))
                if (property.SetMethod is { IsPublic: true } && Values.Reads(property.PropertyType))
                    attributes.TryAdd(char.ToLowerInvariant(property.Name[0]) + property.Name[1..], (i, property));
    }

    /// <summary>
    /// MakeAlone adds these to a new node before the controllers, so an index here is also the
    /// index in the node's Components.
    /// </summary>
    public Type[] Components { get; }

    public IEnumerable<string> Attributes => attributes.Keys;

    /// <summary>
    /// Compares exact types; a subclass of T doesn't count.
    /// </summary>
    public bool Has<T>() => Components.Contains(typeof(T));

    /// <summary>The component (by its place) and property that an attribute sets; none for an unknown one.</summary>
    public (int Component, PropertyInfo Property)? Attribute(string name) => attributes.TryGetValue(name, out var found) ? found : null;

    public static ElementKind Of(Markup element) => All.GetValueOrDefault(element.Kind)
        ?? throw element.Error($"unknown element <{element.Kind}>; there are {string.Join(", ", All.Keys)} and Use");
}
