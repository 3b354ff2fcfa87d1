namespace Studio;

/// <summary>A companion and all that it says, gathered from the tables and from how it speaks into one small file.</summary>
sealed class Speaker
{
    public static string Rules => Project.Content("sound/voice-words.txt");

    public Manner Manner { get; }

    /// <summary>Each line with the id of its voice.</summary>
    public List<(string Id, string Korean, string Japanese)> Lines { get; }

    Speaker(Manner manner, List<(string, string, string)> lines) => (Manner, Lines) = (manner, lines);

    /// <summary>How each companion speaks, by its id.</summary>
    public static Dictionary<string, string> Descriptions()
    {
        var all = new Dictionary<string, string>();
        SoundText.Read(Project.Content("sound/companions.txt"), text =>
        {
            string[] parts = text.Split(' ', 2);
            all.Add(parts[0], parts[1].Trim());
        });
        return all;
    }

    /// <summary>Writes a file for every companion that speaks and answers their paths.</summary>
    public static List<string> WriteAll(string folder)
    {
        Directory.CreateDirectory(folder);
        var descriptions = Descriptions();
        var files = new List<string>();
        foreach (var lines in Series.All["r_voice"](Sheet.Read(Project.Content("tables/r_voice.tsv"))).GroupBy(line => line.Text("unit_id")))
        {
            files.Add(Path.Combine(folder, lines.Key + ".txt"));
            File.WriteAllLines(files[^1], lines.Select(line => $"{line.Text("voice_id")}\t{((Words)line["text"]).Kr}\t{((Words)line["text"]).Jp}").Prepend(descriptions[lines.Key]));
        }
        return files;
    }

    public static Speaker Read(string file)
    {
        string[] lines = File.ReadAllLines(file);
        return new(new Manner(lines[0], Manner.ReadRules(Rules)), [.. lines.Skip(1).Select(l => l.Split('\t')).Select(l => (l[0], l[1], l[2]))]);
    }
}
