/*
 * Checks that ids in the data tables have a picture. Art gathers the names that exist, from the
 * icon files and the figure files, and Drawn compares them with the columns listed in Icons and
 * Figures.
 */
using System.Text.RegularExpressions;

namespace Studio;

/// <summary>What a row names can be seen: as an icon or as a figure.</summary>
public sealed partial class DataCheck
{
    /// <summary>
    /// Each line is a table followed by its columns, parted by single spaces.
    /// </summary>
    const string Icons = """
        r_item item_id
        r_option option_id
        r_continent continent_id
        r_quest quest_id
        r_treasure treasure_id
        r_tavin_skill skill_id
        r_equip equip_id
        r_equip_remodeling equip_remodeling_id
        r_ancient_equip ancient_equip_id
        r_ancient_equip_set ancient_equip_set_id
        r_build build_id
        r_shop image_id
        r_guild_treasure treasure_id
        r_guild_product background
        """;

    const string Figures = """
        r_unit unit_id
        r_costume origin_id
        r_stage foe{9} foe10 foeboss{3}
        r_dungeon foe1 foeboss1
        r_expedition foe{3}
        """;

    void Art()
    {
        // One icon file can hold many icons, so ids are read from its text; a figure goes by its
        // file name.
        Drawn(Icons, "icon", Directory.GetFiles(Project.Content("art/icons"), "*.xml").SelectMany(file => Id().Matches(File.ReadAllText(file))).Select(id => id.Groups[1].Value));
        Drawn(Figures, "figure", Directory.GetFiles(Project.Content("art/figures"), "*.xml").Select(file => Path.GetFileNameWithoutExtension(file)));
    }

    void Drawn(string columns, string kind, IEnumerable<string> there)
    {
        var drawn = there.ToHashSet();
        foreach (string[] words in columns.Split('\n').Select(line => line.Split(' ')))
            foreach (string column in words[1..].SelectMany(Numbered))
                Each(words[0], column, "no such " + kind, row => drawn.Contains(row.Text(column)));
    }

    /// <summary>
    /// The word boundary keeps out attributes that merely end in _id.
    /// </summary>
    [GeneratedRegex("\\bid=\"([^\"]+)\"")]
    private static partial Regex Id();
}
