/*
 * Adds up a voice from a list of descriptive words. ReadRules loads the table from words to
 * settings; the constructor looks up each word in it and passes the settings to Add, which changes
 * the starting values of the properties. A word without a rule throws, and so does a setting that
 * Add does not know.
 */
namespace Studio;

/// <summary>How somebody speaks: what the words that describe a voice add up to. Each word is explained in <c>content/sound/voice-words.txt</c>.</summary>
sealed class Manner
{
    public double Pitch { get; private set; }
    public double Size { get; private set; } = 1;
    public double Pace { get; private set; } = 7;
    public double Breath { get; private set; } = 0.02;
    public double Rough { get; private set; }
    public double Bright { get; private set; }
    public double Lilt { get; private set; } = 3;
    public double Trend { get; private set; } = -1;
    public double Gap { get; private set; } = 0.15;
    public double Last { get; private set; } = 1.3;
    public double Vibrato { get; private set; }
    public double Loud { get; private set; }

    /// <summary>From a description such as "low, slow, earnest" and the rules for its words.</summary>
    public Manner(string description, IReadOnlyDictionary<string, string[]> rules)
    {
        // Pieces are trimmed but empty ones are kept, so a stray comma is looked up as a word too.
        foreach (string word in description.Split(',', StringSplitOptions.TrimEntries))
        {
            if (!rules.TryGetValue(word, out string[]? settings)) throw new FormatException($"no rule for a voice that is {word}");
            foreach (var (name, value) in SoundText.Settings(settings)) Add(name, SoundText.Number(value));
        }
    }

    public static Dictionary<string, string[]> ReadRules(string file)
    {
        var rules = new Dictionary<string, string[]>();
        SoundText.Read(file, text =>
        {
            string[] words = SoundText.Words(text);
            // A rule's name is a single word in the file, so an underscore there stands for a
            // space in the description. A second rule for the same name throws.
            rules.Add(words[0].Replace('_', ' '), words[1..]);
        });
        return rules;
    }

    void Add(string name, double value)
    {
        // Some settings multiply and others add, but each sticks to one way, so the order of words
        // does not matter: two words with pace 0.9 give 7 × 0.9 × 0.9 = 5.67.
        switch (name)
        {
            case "pitch": Pitch += value; break;
            case "size": Size *= value; break;
            case "pace": Pace *= value; break;
            case "breath": Breath += value; break;
            case "rough": Rough += value; break;
            case "bright": Bright += value; break;
            case "lilt": Lilt *= value; break;
            case "trend": Trend += value; break;
            case "gap": Gap += value; break;
            case "last": Last *= value; break;
            case "vib": Vibrato += value; break;
            case "loud": Loud += value; break;
            default: throw new FormatException($"no setting {name} for voices");
        }
    }
}
