using System.Xml;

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
    public static Markup Read(string path)
    {
        using var stream = File.OpenRead(path);
        return Read(stream, Path.GetFileName(path));
    }

    public static Markup Read(Stream stream, string file)
    {
        using var reader = XmlReader.Create(stream, new XmlReaderSettings { IgnoreComments = true, IgnoreWhitespace = true });
        var lines = (IXmlLineInfo)reader;
        var open = new Stack<Markup>();
        Markup? root = null;
        try
        {
            while (reader.Read())
            {
                string place = $"{file}({lines.LineNumber})";
                if (reader.NodeType == XmlNodeType.EndElement) open.Pop();
                if (reader.NodeType is XmlNodeType.Text or XmlNodeType.CDATA) throw new LayoutException(place, $"text \"{reader.Value.Trim()}\" outside of an attribute");
                if (reader.NodeType != XmlNodeType.Element) continue;
                var element = new Markup(reader.Name, place);
                if (open.TryPeek(out Markup? parent)) parent.Children.Add(element);
                root ??= element;
                if (!reader.IsEmptyElement) open.Push(element);
                while (reader.MoveToNextAttribute()) element.Attributes.Add(new(reader.Name, reader.Value, $"{file}({lines.LineNumber})"));
            }
        }
        catch (XmlException e) { throw new LayoutException($"{file}({e.LineNumber})", e.Message); }
        return root!;
    }
}

sealed record MarkupAttribute(string Name, string Value, string Place)
{
    public LayoutException Error(string message) => new(Place, message);
}
