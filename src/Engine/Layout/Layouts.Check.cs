namespace Engine;

public sealed partial class Layouts
{
    List<LayoutName>? names;

    /// <summary>
    /// Reads everything, without making any node. Adds to <paramref name="faults"/> what can't be followed, and gives all pictures and
    /// texts that are asked for by name.
    /// </summary>
    public IReadOnlyList<LayoutName> Check(ICollection<string> faults)
    {
        names = [];
        foreach (string name in Names)
        {
            try { new Blueprint(this, new Markup("Use", name) { Attributes = { new("layout", name, name) } }, name).CompileAll(); }
            catch (LayoutException e) { faults.Add(e.Message); }
        }
        var found = names.Distinct().ToList();
        names = null;
        return found;
    }

    internal void Note(MarkupAttribute attribute)
    {
        if (attribute.Name is "image" or "say" && attribute.Value != "") names?.Add(new(attribute.Name, attribute.Value, attribute.Place));
    }
}

/// <summary>A picture ("image") or a text ("say") that a layout names, with file and line.</summary>
public sealed record LayoutName(string Attribute, string Value, string Place);
