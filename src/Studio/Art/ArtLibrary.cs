using System.Xml.Linq;

namespace Studio;

/// <summary>Everything shared: parts, skeleton families, their animations and the common colours. Read once, then only looked at.</summary>
sealed class ArtLibrary
{
    readonly Dictionary<string, XElement> parts = [], rigs = [];
    readonly Dictionary<string, List<XElement>> motions = [];
    readonly Palette colours = Palette.Empty;
    readonly List<KeyValuePair<string, string>> forSprites = [];

    public ArtLibrary(string folder)
    {
        foreach (var e in Directory.EnumerateFiles(folder, "*.xml").Order().SelectMany(Load))
            switch (e.Name.LocalName)
            {
                case "part": Keep(parts, e); break;
                case "rig": Keep(rigs, e); break;
                case "motion": motions[e.Need("for")] = [.. e.Elements("anim")]; break;
                case "skin" when e.Attribute("for")?.Value == "sprite": forSprites.AddRange(e.Values()); break;
                case "skin": colours = colours.With(e.Values()); break;
                default: throw new FormatException($"{e.Place()}: no place for <{e.Name}> in the library");
            }

        static void Keep(Dictionary<string, XElement> shelf, XElement e)
        {
            if (!shelf.TryAdd(e.Need("id"), e)) throw new FormatException($"{e.Place()}: second {e.Name} '{e.Need("id")}'");
        }
    }

    /// <summary>The elements of a file: the children of its &lt;art&gt;, or its single root.</summary>
    public static IEnumerable<XElement> Load(string file)
    {
        try
        {
            var root = XDocument.Load(file, LoadOptions.SetLineInfo | LoadOptions.SetBaseUri).Root!;
            return root.Name == "art" ? root.Elements() : [root];
        }
        catch (System.Xml.XmlException e) { throw new FormatException($"{Path.GetFileName(file)}: {e.Message}"); }
    }

    /// <summary>What a figure, icon or sprite starts with. Sprites know some colours more.</summary>
    public Palette Colours(string kind) => kind == "sprite" ? colours.With(forSprites) : colours;

    public XElement? Part(string id) => parts.GetValueOrDefault(id);

    /// <summary>A skeleton family and those it is built on, the most general first.</summary>
    public IEnumerable<XElement> Family(string rig)
    {
        var e = rigs.GetValueOrDefault(rig) ?? throw new FormatException($"unknown rig '{rig}'");
        return e.Attribute("from") is { } from ? Family(from.Value).Append(e) : [e];
    }

    /// <summary>The animations that a figure may have: those of its family, then its own.</summary>
    public IEnumerable<XElement> Motions(XElement figure) =>
        Family(figure.Need("rig")).SelectMany(rig => motions.GetValueOrDefault(rig.Need("id")) ?? []).Concat(figure.Elements("anim"));

    /// <summary>
    /// All that a drawing is made from, as text: its own lines and those of everything it uses. It changes whenever its picture may.
    /// </summary>
    public string Sources(XElement drawing)
    {
        var texts = new System.Text.StringBuilder();
        var seen = new HashSet<XElement>();
        Add(drawing);
        if (drawing.Attribute("rig") is { } rig)
            foreach (var e in Family(rig.Value).Concat(Family(rig.Value).SelectMany(r => motions.GetValueOrDefault(r.Need("id")) ?? []))) Add(e);
        return texts.Append(string.Join(' ', Colours(drawing.Name.LocalName).Named)).ToString();

        void Add(XElement e)
        {
            if (!seen.Add(e)) return;
            texts.Append(e.ToString(SaveOptions.DisableFormatting));
            foreach (var word in e.DescendantsAndSelf().Attributes())
                if (parts.TryGetValue(word.Value, out var part)) Add(part);
        }
    }
}
