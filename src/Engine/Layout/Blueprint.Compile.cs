/*
 * Turns an element's markup into the lists that MakeAlone replays on each node made from this
 * blueprint: settings, look, controllers and links, with a child blueprint for each child element.
 * Compile does this when the first node is wanted, and leaves the children unread until their own
 * turn. CompileAll goes down the whole tree instead, so that a check meets the errors of all
 * levels. Values are read here once; what depends on the node's size or on other nodes is kept as
 * an action for later.
 */
using System.Numerics;
using System.Reflection;

namespace Engine;

sealed partial class Blueprint
{
    void Compile()
    {
        // The source is dropped at the end of a full reading, so further calls add nothing to the
        // lists a second time.
        if (source == null) return;
        // Raises depth by one for each Use it resolves. AddChildren hands the depth on, so a
        // layout that contains itself further down also reaches the limit and ends in an error
        // rather than an endless tree.
        Markup element = layouts.Expand(source, ref depth);
        Place = element.Place;
        kind = ElementKind.Of(element);
        // Has to come before the attributes, because Fill looks for the fields of "set." among
        // these types.
        foreach (string controller in element["controller"]?.Split(' ') ?? [])
            if (layouts.Controller(controller, element) is Type type) controllers.Add(type);
        foreach (MarkupAttribute attribute in element.Attributes) Read(attribute);
        // A button without a touch attribute gets the size "touch" of the styles as its least
        // area. With 80 there, a node of 60 by 100 gets margins of 10 and 0; without such a size
        // both are 0.
        if (element["touch"] == null && kind.Has<Button>()) Reach(new(layouts.Styles.Size("touch") ?? 0));
        AddChildren(element);
        source = null;
    }

    internal void CompileAll()
    {
        Compile();
        foreach (Blueprint child in Children) child.CompileAll();
    }

    void AddChildren(Markup element)
    {
        var names = new HashSet<string>();
        foreach (Markup child in element.Children)
        {
            // A use without a name goes by the name of its layout or template, and that counts for
            // the clash below too.
            string name = child["name"] ?? child["layout"] ?? child["template"] ?? "";
            int count = child["repeat"] is null ? 1 : (int)Values.Read(child.Attributes.Find(a => a.Name == "repeat")!, typeof(int), layouts.Styles);
            for (int i = 1; i <= count; i++)
            {
                // Copies are numbered from 1: name="Row" repeat="3" gives Row1, Row2 and Row3. A
                // count of zero or less gives none.
                string own = child["repeat"] is null ? name : name + i;
                // Only unnamed elements may stand beside each other without a clash.
                if (own != "" && !names.Add(own)) throw child.Error($"a second \"{own}\" beside the first");
                Children.Add(new Blueprint(layouts, child, own, depth));
            }
        }
    }

    void Read(MarkupAttribute attribute)
    {
        T Value<T>() => (T)Values.Read(attribute, typeof(T), layouts.Styles);
        // The area is asked first, so a name that it takes never reaches the cases below.
        if (area.Read(attribute, layouts.Styles)) return;
        layouts.Note(attribute);
        switch (attribute.Name)
        {
            // Used elsewhere: the parent's AddChildren reads name and repeat, Compile the
            // controllers.
            case "name" or "controller" or "repeat": return;
            // On an element without a Label this falls through to the component properties.
            case "say" when kind.Has<Label>(): keyword = attribute.Value; return;
            case "scale": Look(Value<Vector2>(), static (n, v) => n.Scale = v); return;
            case "rotate": Look(Value<float>(), static (n, v) => n.Rotation = -v); return;
            case "alpha": Look(Value<float>(), static (n, v) => n.Alpha = v); return;
            case "depth": Look(Value<int>(), static (n, v) => n.Depth = v); return;
            case "layer": Look(Value<string>(), static (n, v) => n.Layer = v); return;
            case "active": Look(Value<bool>(), static (n, v) => n.Active = v); return;
            case "blocks": Look(Value<bool>(), static (n, v) => n.Blocks = v); return;
            // Must stand before the general case, which would try to read "off" as a vector.
            case "touch" when attribute.Value == "off": look.Add(static n => n.Touchable = false); return;
            case "touch": Reach(Value<Vector2>()); return;
            // Kept as links, which run once the nodes of the builder's tree are made.
            case "left" or "top" or "right" or "bottom": links.Add(Anchors.Link(attribute)); return;
        }
        if (attribute.Name.StartsWith("set.", StringComparison.Ordinal)) Fill(attribute, attribute.Name[4..]);
        else if (kind.Attribute(attribute.Name) is var (component, property))
        {
            // Read once; each node made from this blueprint gets this same object.
            object value = Values.Read(attribute, property.PropertyType, layouts.Styles);
            if (property.DeclaringType == typeof(Label) && property.Name == nameof(Label.Style) && !layouts.Styles.HasText(attribute.Value))
                throw attribute.Error($"there is no text style \"{attribute.Value}\"");
            settings.Add((component, property, value));
        }
        else throw attribute.Error($"unknown attribute \"{attribute.Name}\"; of its own this element has {string.Join(", ", kind.Attributes)}");
    }

    void Look<T>(T value, Action<Node, T> set) => look.Add(n => set(n, value));

    // The touch area is at least so large, with the node in its middle.
    void Reach(Vector2 least) => look.Add(n => n.TouchMargin = Vector2.Max(Vector2.Zero, (least - n.Size) / 2));

    void Fill(MarkupAttribute attribute, string field)
    {
        // Without a table the list of controllers is empty, and each "set." would end in the error
        // below.
        if (!layouts.KnowsControllers) return;
        foreach (Type type in controllers)
        {
            // The first controller in the order of the attribute that has such a public field gets
            // the value; later ones are not asked.
            if (type.GetField(field) is not FieldInfo found) continue;
            if (Values.Reads(found.FieldType))
            {
                // A plain value is read now, so a bad one fails while compiling. A path can only
                // be followed from a real node, so its errors come when the links run.
                object value = Values.Read(attribute, found.FieldType, layouts.Styles);
                links.Add(n => found.SetValue(n.Components.First(type.IsInstanceOfType), value));
            }
            else links.Add(n => found.SetValue(n.Components.First(type.IsInstanceOfType), Reached(n, attribute, found.FieldType)));
            return;
        }
        throw attribute.Error($"no controller here has a public field \"{field}\"");
    }

    /// <summary>
    /// A field of type Node gets the node itself, another type the first component on it that fits.
    /// </summary>
    static object Reached(Node from, MarkupAttribute attribute, Type type)
    {
        Node node = Reached(from, attribute.Value, attribute);
        return type == typeof(Node) ? node : node.Components.FirstOrDefault(type.IsInstanceOfType)
            ?? throw attribute.Error($"\"{attribute.Value}\" has no {type.Name}");
    }

    /// <summary>The node at a path, which may begin with ".." for the parent.</summary>
    internal static Node Reached(Node from, string path, MarkupAttribute attribute)
    {
        Node? at = from;
        string rest = path;
        // Each pass drops ".." with the slash behind it and climbs once: "../../Title" becomes
        // "../Title", then "Title", sought from the grandparent. A lone ".." leaves nothing, which
        // means the parent itself. Climbing past the top gives null and so the error.
        for (; rest.StartsWith("..", StringComparison.Ordinal); rest = rest.Length > 2 ? rest[3..] : "") at = at?.Parent;
        return (rest == "" ? at : at?.Find(rest)) ?? throw attribute.Error($"there is no \"{path}\"");
    }
}
