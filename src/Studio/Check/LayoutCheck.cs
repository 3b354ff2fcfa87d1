using Engine;

namespace Studio;

/// <summary>Reads all layouts, and looks whether the texts that they name exist.</summary>
public static class LayoutCheck
{
    /// <param name="controllers">The game's controllers; none takes any name.</param>
    public static List<string> Faults(Tables tables, IReadOnlyDictionary<string, Type>? controllers = null)
    {
        var faults = new List<string>();
        var keywords = tables["r_translation"].Select(row => row.Text("keyword")).ToHashSet();
        foreach (LayoutName name in new Layouts(Project.Content("layouts"), controllers).Check(faults))
            if (name.Attribute == "say" && !keywords.Contains(name.Value)) faults.Add($"{name.Place}: there is no text \"{name.Value}\"");
        return faults;
    }
}
