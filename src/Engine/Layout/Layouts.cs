using System.Reflection;

namespace Engine;

/// <summary>
/// The layouts of a game: scenes, panels and templates, read from XML files when they are first asked for. The files
/// <c>Templates….xml</c> hold several; every other file holds the one that it is named after. The README beside the files
/// describes the format.
/// </summary>
public sealed partial class Layouts
{
    const int DeepestUse = 20;
    readonly Dictionary<string, string> files = [];
    readonly Dictionary<string, Markup> sources = [];
    readonly Dictionary<string, Blueprint> blueprints = [];
    readonly IReadOnlyDictionary<string, Type>? controllers;

    /// <summary>No layouts at all: every scene is an empty node.</summary>
    public Layouts() => Styles = new Styles();

    /// <summary>Without a table of controllers, any name is taken and nothing is put on the nodes.</summary>
    public Layouts(string folder, IReadOnlyDictionary<string, Type>? controllers = null, Styles? styles = null)
    {
        this.controllers = controllers;
        Styles = styles ?? Styles.Read(Path.Combine(folder, "styles.xml"));
        files = Directory.EnumerateFiles(folder, "*.xml", SearchOption.AllDirectories)
            .Where(f => Path.GetFileName(f) != "styles.xml").ToDictionary(f => Path.GetFileNameWithoutExtension(f));
        foreach (string file in files.Keys.Where(n => n.StartsWith("Templates", StringComparison.Ordinal)).ToArray()) AddTemplates(file);
    }

    /// <summary>Reads a game's layouts and puts them and their styles in place.</summary>
    public static Layouts Provide(Host host, string folder, IReadOnlyDictionary<string, Type>? controllers, Styles? styles = null) =>
        new Layouts(folder, controllers, styles).Provide(host);

    /// <summary>Puts them and their styles in place.</summary>
    public Layouts Provide(Host host)
    {
        host.Provide(this);
        host.Provide(Styles);
        return this;
    }

    public Styles Styles { get; }

    /// <summary>Names of all layouts and templates.</summary>
    public IEnumerable<string> Names => files.Keys.Concat(sources.Keys).Distinct().Order(StringComparer.Ordinal);

    /// <summary>Shows the text of a keyword on a label, for every <c>say="KEYWORD"</c>.</summary>
    public Action<Label, string> Say { get; set; } = static (label, keyword) => label.Text = keyword;

    /// <summary>A new panel or template under a parent.</summary>
    public Node Make(string name, Node under) => Find(name).Make(under);

    /// <summary>All components of an assembly, by name: the usual table of controllers.</summary>
    public static Dictionary<string, Type> ControllersOf(Assembly assembly) =>
        assembly.GetTypes().Where(t => t.IsSubclassOf(typeof(Component)) && !t.IsAbstract).ToDictionary(t => t.Name);

    internal bool KnowsControllers => controllers != null;

    internal Blueprint Find(string name)
    {
        if (blueprints.TryGetValue(name, out Blueprint? found)) return found;
        Markup source = Source(name) ?? throw new KeyNotFoundException($"There is no layout \"{name}\".");
        return blueprints[name] = new Blueprint(this, source, name);
    }

    internal Type? Controller(string name, Markup from) =>
        controllers == null ? null : controllers.GetValueOrDefault(name) ?? throw from.Error($"there is no controller \"{name}\"");

    /// <summary>What stands behind a &lt;Use&gt;: the layout's own element with the changes and additions of the place that uses it.</summary>
    internal Markup Expand(Markup element, ref int depth)
    {
        while (element.Kind == "Use")
        {
            string name = element["layout"] ?? element.Need("template");
            Markup whole = (Source(name) ?? throw element.Error($"there is no layout or template \"{name}\"")).Clone();
            if (++depth > DeepestUse) throw element.Error($"\"{name}\" uses itself");
            foreach (MarkupAttribute change in element.Attributes)
                if (change.Name is not ("layout" or "template")) Change(whole, change);
            whole.Children.AddRange(element.Children);
            element = whole;
        }
        return element;
    }

    // "Title.say" changes the attribute "say" of the child "Title".
    static void Change(Markup element, MarkupAttribute change)
    {
        int dot = change.Name.StartsWith("set.", StringComparison.Ordinal) ? -1 : change.Name.IndexOf('.');
        if (dot < 0 || element.Kind == "Use")
        {
            element.Set(change);
            return;
        }
        string child = change.Name[..dot];
        Markup below = element.Children.Find(c => (c["name"] ?? c["template"]) == child) ?? throw change.Error($"{element.Place} has no child \"{child}\"");
        Change(below, change with { Name = change.Name[(dot + 1)..] });
    }

    Markup? Source(string name)
    {
        if (sources.TryGetValue(name, out Markup? known)) return known;
        if (!files.TryGetValue(name, out string? file)) return null;
        Markup root = Markup.Read(file);
        if ((root["name"] ?? name) != name) throw root.Error($"the root of {Path.GetFileName(file)} is named \"{name}\" like its file");
        return sources[name] = root;
    }

    void AddTemplates(string file)
    {
        files.Remove(file, out string? path);
        Markup root = Markup.Read(path!);
        if (root.Kind != "Templates") throw root.Error("the root of a file of templates is <Templates>");
        foreach (Markup template in root.Children)
        {
            string name = template.Need("name");
            if (files.TryGetValue(name, out string? other)) throw template.Error($"\"{name}\" is also the name of {Path.GetFileName(other)}");
            if (!sources.TryAdd(name, template)) throw template.Error($"a second template \"{name}\"; the first is {sources[name].Place}");
        }
    }
}
