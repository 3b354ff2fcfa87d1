using System.Globalization;

namespace Studio;

/// <summary>Reads the text files in <c>content/sound</c>: words in lines, comments after "//".</summary>
static class SoundText
{
    /// <summary>Hands each line that says something to <paramref name="read"/>; an error in it names file and line.</summary>
    public static void Read(string file, Action<string> read)
    {
        int row = 0;
        foreach (string raw in File.ReadLines(file))
        {
            row++;
            string text = raw.Split("//")[0].Trim();
            if (text == "") continue;
            try { read(text); }
            catch (Exception e) when (e is FormatException or KeyNotFoundException or IndexOutOfRangeException)
            {
                throw new FormatException($"{Path.GetFileName(file)}, line {row}: {e.Message}");
            }
        }
    }

    public static string[] Words(string text) => text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);

    /// <summary>All words of the form name=value.</summary>
    public static Dictionary<string, string> Settings(IEnumerable<string> words) =>
        words.Where(w => w.Contains('=')).Select(w => w.Split('=', 2)).ToDictionary(p => p[0], p => p[1]);

    public static double Number(string text) => double.Parse(text, CultureInfo.InvariantCulture);

    /// <summary>A number of the same kind for the same text, on every machine.</summary>
    public static int Seed(string text) => text.Aggregate(17, (h, c) => unchecked(h * 31 + c)) & 0x7fffffff;
}
