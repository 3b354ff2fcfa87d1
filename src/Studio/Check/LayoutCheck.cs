using Engine;

namespace Studio;

/// <summary>Reads all layouts, and looks whether the texts and pictures that they name exist.</summary>
public static class LayoutCheck
{
    /// <param name="controllers">The game's controllers; none takes any name.</param>
    public static List<string> Faults(Tables tables, IReadOnlyDictionary<string, Type>? controllers = null)
    {
        var faults = new List<string>();
        var keywords = tables["r_translation"].Select(row => row.Text("keyword")).ToHashSet();
        using var pictures = new Bundles();
        foreach (string bundle in Directory.EnumerateFiles(Project.Build("skeletons"), "*" + Bundle.Suffix)) pictures.Open(bundle);
        foreach (LayoutName name in new Layouts(Project.Content("layouts"), controllers).Check(faults))
            if (name.Attribute == "say" ? !keywords.Contains(name.Value) : pictures.Sprite(name.Value) == null)
                faults.Add($"{name.Place}: there is no {(name.Attribute == "say" ? "text" : "picture")} \"{name.Value}\"");
        return faults;
    }
}
