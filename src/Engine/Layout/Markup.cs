namespace Engine;

/// <summary>A layout or styles file says something that can't be followed. The message begins with file and line.</summary>
public sealed class LayoutException(string place, string message) : Exception($"{place}: {message}");

/// <summary>One element of a layout or styles file. It remembers where it stands, and its attributes where they stand.</summary>
sealed class Markup(string kind, string place)
{
    public string Kind { get; } = kind;

    /// <summary>File and line.</summary>
    public string Place { get; } = place;

    public List<MarkupAttribute> Attributes { get; } = [];
    public List<Markup> Children { get; } = [];

    public string? this[string name] => Attributes.Find(a => a.Name == name)?.Value;

    public string Need(string name) => this[name] ?? throw Error($"<{Kind}> needs {name}=\"…\"");

    public void Set(MarkupAttribute attribute)
    {
        int at = Attributes.FindIndex(a => a.Name == attribute.Name);
        if (at < 0) Attributes.Add(attribute);
        else Attributes[at] = attribute;
    }

    public LayoutException Error(string message) => new(Place, message);

    public Markup Clone()
    {
        var copy = new Markup(Kind, Place);
        copy.Attributes.AddRange(Attributes);
        copy.Children.AddRange(Children.Select(c => c.Clone()));
        return copy;
    }

    /// <summary>The root element of a file.</summary>
    public static Markup Read(string path) => new MarkupReader(File.ReadAllText(path), Path.GetFileName(path)).Read();
}

sealed record MarkupAttribute(string Name, string Value, string Place)
{
    public LayoutException Error(string message) => new(Place, message);
}
