using System.Globalization;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Studio;

/// <summary>The texts of <c>content/texts</c>: words by keyword, help pages, forbidden words, the two long texts.</summary>
static class Texts
{
    /// <summary>Adds the tables that are nothing but text.</summary>
    public static void AddTo(Dictionary<string, List<TableRow>> tables)
    {
        tables["r_translation"] = Keywords().Select(row => new TableRow
        {
            ["keyword"] = row["keyword"], ["kr"] = ((Words)row["text"]).Kr, ["jp"] = ((Words)row["text"]).Jp,
        }).Concat(tables["r_story"].SelectMany(StoryPages)).ToList();
        tables["r_help"] = HelpPages().Select(page => Help(page.Id, page.Kr, page.Jp)).ToList();
        tables["r_ng_word_name"] = Forbidden("forbidden-names.txt");
        tables["r_ng_word_chat"] = Forbidden("forbidden-chat.txt");
    }

    /// <summary>
    /// Writes what the game reads as files: help/820101.kr.md and so on, terms and privacy in both languages, and
    /// start.json, the words that are shown before the tables are loaded.
    /// </summary>
    public static void Write(string folder)
    {
        if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
        Directory.CreateDirectory(Path.Combine(folder, "help"));
        foreach (var (id, kr, jp) in HelpPages())
        {
            File.Copy(kr, Path.Combine(folder, "help", id + ".kr.md"), overwrite: true);
            File.Copy(jp, Path.Combine(folder, "help", id + ".jp.md"), overwrite: true);
        }
        foreach (string page in Directory.GetFiles(Project.Content("texts"), "*.md"))
            File.Copy(page, Path.Combine(folder, Path.GetFileName(page)), overwrite: true);
        var early = Keywords().Where(row => row.Text("packed") != "").ToDictionary(row => row.Text("keyword"), row => (Words)row["text"]);
        var options = new JsonSerializerOptions { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping, PropertyNamingPolicy = JsonNamingPolicy.CamelCase };
        File.WriteAllText(Path.Combine(folder, "start.json"), JsonSerializer.Serialize(early, options));
    }

    static List<TableRow> Keywords() => Sheet.Read(Project.Content("texts/keywords.tsv"));

    /// <summary>What stands below the two pictures of a story: STORY_860001_1 and STORY_860001_2.</summary>
    static IEnumerable<TableRow> StoryPages(TableRow story) => new[] { 1, 2 }.Select(page =>
    {
        var text = (Words)story[$"_page{page}"];
        return new TableRow { ["keyword"] = $"STORY_{story.Text("story_id")}_{page}", ["kr"] = text.Kr, ["jp"] = text.Jp };
    });

    /// <summary>Page files begin with the page's number, which also ends its id.</summary>
    static IEnumerable<(int Id, string Kr, string Jp)> HelpPages() =>
        from kr in Directory.GetFiles(Project.Content("texts/help"), "*.kr.md").Order(StringComparer.Ordinal)
        select (820100 + int.Parse(Path.GetFileName(kr)[..2], CultureInfo.InvariantCulture), kr, kr.Replace(".kr.md", ".jp.md"));

    /// <summary>One address serves all languages: the page view of the game answers it in the player's own.</summary>
    static TableRow Help(int id, string kr, string jp)
    {
        var title = new Words(Title(kr), Title(jp));
        var row = new TableRow { ["help_id"] = id, ["help_name"] = title, ["help_name_tk"] = title };
        foreach (string language in new[] { "kr", "jp", "ch1", "ch2", "en" }) row["url_" + language] = "http://help.localhost/" + id;
        return row;
    }

    static string Title(string page) => File.ReadLines(page).First().TrimStart('#', ' ');

    static List<TableRow> Forbidden(string file) =>
        File.ReadLines(Project.Content("texts/" + file)).Select(word => new TableRow { ["word"] = word }).ToList();
}
