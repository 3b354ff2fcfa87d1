using System.Text;

namespace Game;

/// <summary>A page that comes with the game, in the player's language, ready for a label.</summary>
public sealed record PackagedPage(string Title, string Text)
{
    const string Heading = "[A0522E]", End = "[-]";

    /// <param name="name">Such as "terms" or "help/820101". An unknown page is empty.</param>
    public static PackagedPage Read(string name)
    {
        string language = Message.Translation == Message.TRANSLATION.JP ? "jp" : "kr";
        string file = Path.Combine(Places.Data, "texts", $"{name}.{language}.md");
        if (File.Exists(file)) return Parse(File.ReadLines(file));
        Host.Current.Log.Info($"there is no page {file}");
        return new("", "");
    }

    // The pages know two marks: "#" before the title, "##" before the heading of a part.
    static PackagedPage Parse(IEnumerable<string> lines)
    {
        string title = "";
        var text = new StringBuilder();
        foreach (string line in lines)
        {
            if (line.StartsWith("# ", StringComparison.Ordinal)) title = line[2..];
            else if (line.StartsWith("## ", StringComparison.Ordinal)) text.Append(Heading).Append(line, 3, line.Length - 3).Append(End).Append('\n');
            else text.Append(line).Append('\n');
        }
        return new(title, text.ToString().Trim());
    }
}
