/*
 * Parses a piece of music from its text form into settings, players, sections and a playing order.
 * Read has each line passed to ReadLine, which goes by the first word; words it doesn't know are
 * taken as chords or a player's name and go to ReadPart. The order of lines matters: players, key
 * and meter come before the sections that use them, chords before melodies, and a section before
 * the form or another section names it.
 */
namespace Studio;

/// <summary>What one player has in a section: bars of groups of signs. A pattern repeats through it and follows the chords.</summary>
sealed record ScoreLine(bool Pattern, double Volume, int Octave, List<Sign>[][] Bars);

sealed class ScoreSection
{
    public string Name = "";
    public double DynamicFrom, DynamicTo, Slower, Level;
    public double? Tempo;
    public MusicKey Key = null!;
    public string[][] Chords = [];
    public Dictionary<string, ScoreLine> Lines = [];
}

sealed record Player(string Name, Instrument Instrument, int Octave, double Volume, double Pan, double Room);

/// <summary>A piece of music as written; <c>content/sound/FORMAT.md</c> explains how.</summary>
sealed class Score
{
    readonly Orchestra orchestra;
    readonly Dictionary<string, ScoreSection> sections = [];
    /// <summary>
    /// The section that chords and lines are added to; null until the first section line.
    /// </summary>
    ScoreSection? section;

    public string Id { get; private set; } = "";
    public MusicKey Key { get; private set; } = MusicKey.C;
    public double Tempo { get; private set; } = 100;

    /// <summary>Percent of a beat at which its second half begins.</summary>
    public double Swing { get; private set; } = 50;

    /// <summary>Unevenness in milliseconds, and percent of the room that is heard.</summary>
    public double Human { get; private set; } = 7;
    public double Room { get; private set; } = 35;

    /// <summary>Length of each beat of a bar.</summary>
    public double[] Beats { get; private set; } = [1, 1, 1, 1];

    public List<Player> Players { get; } = [];

    /// <summary>The sections as they are played, and the one to which the loop returns.</summary>
    public List<ScoreSection> Form { get; } = [];
    /// <summary>
    /// Index in Form, 0 when no section is starred: A *B C gives 1.
    /// </summary>
    public int LoopFrom { get; private set; }

    Score(Orchestra orchestra) => this.orchestra = orchestra;

    public static Score Read(string file, Orchestra orchestra)
    {
        var score = new Score(orchestra);
        SoundText.Read(file, score.ReadLine);
        return score.Form.Count > 0 ? score : throw new FormatException($"{Path.GetFileName(file)} has no form");
    }

    void ReadLine(string text)
    {
        string[] words = SoundText.Words(text);
        var settings = SoundText.Settings(words);
        double Set(string name, double usual) => settings.TryGetValue(name, out string? v) ? SoundText.Number(v) : usual;

        switch (words[0])
        {
            case "music": Id = words[1]; break;
            case "set":
                // The key is required here, while the other settings keep their present value when
                // left out.
                Key = new MusicKey(settings["key"]);
                (Tempo, Swing, Human, Room) = (Set("tempo", Tempo), Set("swing", Swing), Set("human", Human), Set("room", Room));
                if (settings.TryGetValue("meter", out string? meter)) Beats = ReadMeter(meter);
                break;
            case "player":
                Players.Add(new Player(words[1], orchestra[words[2]], (int)Set("oct", 4), Set("vol", 0), Set("pan", 0), Set("room", 100)));
                break;
            case "section": ReadSection(words[1], settings, Set); break;
            case "form":
                foreach (string word in words.Skip(1))
                {
                    if (word[0] == '*') LoopFrom = Form.Count;
                    Form.Add(sections[word.TrimStart('*')]);
                }
                break;
            default: ReadPart(text, words, Set); break;
        }
    }

    void ReadSection(string name, Dictionary<string, string> settings, Func<string, double, double> set)
    {
        // A section like another starts from its chords, lines and settings. The dictionary of
        // lines is copied, so replacing or removing a line here leaves the model unchanged.
        var like = settings.TryGetValue("like", out string? model) ? sections[model] : new ScoreSection { Key = Key };
        section = sections[name] = new ScoreSection
        {
            Name = name, Chords = like.Chords, Lines = new(like.Lines), DynamicFrom = like.DynamicFrom, DynamicTo = like.DynamicTo,
            Key = settings.TryGetValue("key", out string? key) ? new MusicKey(key) : like.Key,
            Tempo = settings.TryGetValue("tempo", out string? tempo) ? SoundText.Number(tempo) : like.Tempo,
            Level = set("level", like.Level), Slower = set("slower", like.Slower),
        };
        // Without dyn both ends stay as inherited. p>f runs from -4 to 1.5, and a lone mf has one
        // part, which serves as both ends.
        if (!settings.TryGetValue("dyn", out string? dynamic)) return;
        string[] ends = dynamic.Split('>');
        (section.DynamicFrom, section.DynamicTo) = (Dynamic(ends[0]), Dynamic(ends[^1]));
    }

    /// <summary>The chords of the section, or a player's line.</summary>
    void ReadPart(string text, string[] words, Func<string, double, double> set)
    {
        if (section == null) throw new FormatException($"{words[0]} outside a section");
        int start = text.IndexOfAny(['|', '~']);
        if (start < 0)
        {
            // With off, a line that came along from the model section is dropped.
            if (words[^1] != "off") throw new FormatException("expected | or ~");
            section.Lines.Remove(words[0]);
            return;
        }
        string[][] bars = [.. text[(start + 1)..].Split('|', StringSplitOptions.TrimEntries).Where(b => b != "").Select(SoundText.Words)];
        // Going forward lets several % in a row all repeat the last written bar.
        for (int i = 1; i < bars.Length; i++)
            if (bars[i] is ["%"]) bars[i] = bars[i - 1];
        if (words[0] == "chords")
        {
            section.Chords = bars;
            return;
        }

        Player player = Players.Find(p => p.Name == words[0]) ?? throw new FormatException($"no player {words[0]}");
        bool pattern = text[start] == '~';
        // A melody needs a bar for each chord bar, so the chords must be read first; a pattern may
        // be shorter, since it repeats.
        if (!pattern && bars.Length != section.Chords.Length)
            throw new FormatException($"{words[0]} has {bars.Length} bars, the chords {section.Chords.Length}");
        if (bars.FirstOrDefault(b => !Fits(b.Length)) is { } odd)
            throw new FormatException($"{words[0]} has {odd.Length} groups in the bar {string.Join(' ', odd)}");
        section.Lines[words[0]] = new ScoreLine(pattern, set("vol", 0), (int)set("oct", player.Octave),
            [.. bars.Select(bar => bar.Select(Sign.ReadGroup).ToArray())]);
    }

    /// <summary>
    /// With four equal beats a bar may have 1, 2 or 4 groups. With unequal beats only one group or
    /// one per beat will do, as other groups would straddle beats of different length.
    /// </summary>
    bool Fits(int groups) => groups == 1 || groups == Beats.Length || (Beats.Length % groups == 0 && Beats.Distinct().Count() == 1);

    /// <summary>
    /// Offsets from mf, which go into the loudness of the notes.
    /// </summary>
    static double Dynamic(string mark) => mark switch
    {
        "pp" => -6, "p" => -4, "mp" => -2, "mf" => 0, "f" => 1.5, _ => throw new FormatException($"no dynamic {mark}"),
    };

    /// <summary>4/4 has four beats, 6/8 two; 2+2+3/8 has unequal ones.</summary>
    static double[] ReadMeter(string text)
    {
        string[] parts = text.Split('/');
        // Each summand counts eighths, and a beat of 1 is two of them: 2+2+3 gives 1, 1 and 1.5.
        if (parts[0].Contains('+')) return [.. parts[0].Split('+').Select(p => SoundText.Number(p) / 2)];
        int count = int.Parse(parts[0]);
        // In eighths, a count divisible by three is grouped: 9/8 gives three beats of 1, but 5/8
        // gives five.
        return [.. Enumerable.Repeat(1.0, parts[1] == "8" && count % 3 == 0 ? count / 3 : count)];
    }
}
