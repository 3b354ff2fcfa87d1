using System.Xml.Linq;

namespace Studio;

/// <summary>Short ways to read the art files, with the place of a mistake in every message.</summary>
static class Xml
{
    public static string Need(this XElement e, string name) =>
        e.Attribute(name)?.Value ?? throw new FormatException($"{e.Place()}: <{e.Name}> needs {name}=");

    public static string Place(this XElement e) =>
        $"{Path.GetFileName(new Uri(e.BaseUri).LocalPath)}:{((System.Xml.IXmlLineInfo)e).LineNumber}";

    public static IEnumerable<KeyValuePair<string, string>> Values(this XElement e) =>
        e.Attributes().Select(a => KeyValuePair.Create(a.Name.LocalName, a.Value));
}
