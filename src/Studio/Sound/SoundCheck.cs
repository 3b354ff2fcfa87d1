/*
 * Gathers faults in the sound content as readable messages, without recording anything. Faults
 * calls Look, which works out the notes of every score, checks names, loop length and range,
 * compares the melodies in Copies, reads the effects, and has Names check that the ids in the
 * tables exist. Copies turns melodies into strings with letters for the steps, so that finding a
 * borrowed tune becomes a search for a substring.
 */
namespace Studio;

/// <summary>Looks over scores, effects and voices as they are written, without playing them.</summary>
static class SoundCheck
{
    /// <summary>Steps that two melodies may share by chance.</summary>
    const int Alike = 9;

    public static List<string> Faults(Tables tables)
    {
        var faults = new List<string>();
        // The first such exception to arrive here ends the whole look, and its message follows the
        // faults found until then.
        try { Look(tables, faults); }
        catch (Exception e) when (e is FormatException or InvalidDataException) { faults.Add(e.Message); }
        return faults;
    }

    static void Look(Tables tables, List<string> faults)
    {
        var orchestra = new Orchestra(Project.Content("sound/instruments.txt"));
        // Sorting and AsOrdered keep the order of file names, so the list of faults doesn't depend
        // on which score is ready first.
        var music = Directory.GetFiles(Project.Content("sound/music")).Order().AsParallel().AsOrdered()
            .Select(file => (Name: Path.GetFileNameWithoutExtension(file), Played: new Performance(Score.Read(file, orchestra)))).ToList();
        foreach (var (name, played) in music)
        {
            if (name != played.Score.Id) faults.Add($"{name}.txt holds the music {played.Score.Id}");
            if (played.End - played.LoopStart is < 55 or > 125) faults.Add($"{name}: a loop lasts one to two minutes");
            // Low and High themselves are still playable. Grouping by player gives one fault for
            // each, with each note named once.
            foreach (var wrong in played.Notes.Where(n => !n.Player.Instrument.Drum && (n.Pitch < n.Player.Instrument.Low || n.Pitch > n.Player.Instrument.High)).GroupBy(n => n.Player))
                faults.Add($"{name}: {wrong.Key.Name} can't play {string.Join(' ', wrong.Select(n => MusicKey.NameOf(n.Pitch)).Distinct())}");
        }
        Copies(music, faults);

        var effects = Directory.GetFiles(Project.Content("sound/effects")).Select(Path.GetFileNameWithoutExtension).ToHashSet();
        foreach (string file in Directory.GetFiles(Project.Content("sound/effects")))
            if (EffectRecipe.Read(file, orchestra) is var effect && (effect.Id != Path.GetFileNameWithoutExtension(file) || effect.Longest > 2000))
                faults.Add($"{Path.GetFileName(file)}: holds another effect, or one of more than two seconds");
        Names(tables, [.. music.Select(m => m.Name)], effects!, faults);
    }

    /// <summary>Everything that the tables name can be heard.</summary>
    static void Names(Tables tables, HashSet<string> music, HashSet<string> effects, List<string> faults)
    {
        foreach (string table in new[] { "r_stage", "r_dungeon", "r_expedition" })
            foreach (string id in tables[table].Select(row => row.Text("sound_no")).Distinct())
                if (id != "0" && !music.Contains(id)) faults.Add($"{table}, sound_no: no music {id}");
        foreach (int id in Enumerable.Range(922001, 18))
            if (!effects.Contains(id.ToString())) faults.Add($"no effect {id}");

        var rules = Manner.ReadRules(Speaker.Rules);
        var descriptions = Speaker.Descriptions();
        foreach (string unit in tables["r_voice"].Select(row => row.Text("unit_id")).Distinct())
            if (!descriptions.ContainsKey(unit)) faults.Add($"companions.txt doesn't say how {unit} speaks");
        // Built and dropped: a description is judged here only by whether the constructor throws.
        foreach (string description in descriptions.Values) _ = new Manner(description, rules);
    }

    /// <summary>No melody repeats another piece's, except the theme's, or a tune that everybody knows.</summary>
    static void Copies(List<(string Name, Performance Played)> music, List<string> faults)
    {
        var known = new List<(string Name, string Steps)>();
        SoundText.Read(Project.Content("sound/known.txt"), text =>
        {
            string[] parts = text.Split(':');
            // Only the first tone of a sign counts. C major in octave 4 serves as a common ground,
            // since just the distances between tones are compared.
            var tones = Sign.ReadGroup(parts[1].Replace(" ", "")).Select(s => s.Tones[0]);
            known.Add((parts[0], Steps(tones.Select(t => MusicKey.C.At(t.What - '0', t.Accidental, 4 + t.Octave)))));
        });
        var shapes = music.ToDictionary(m => m.Name, m => Shape(m.Played.Melody()));
        string theme = Melody(shapes["921001"]);
        foreach (var (name, played) in music)
        {
            string steps = Steps(played.Melody().Select(n => n.Pitch));
            faults.AddRange(known.Where(k => steps.Contains(k.Steps)).Select(k => $"{name}: the melody is {k.Name}"));
            // A run is left out if its first or last seven of nine steps occur in the theme, so
            // quoting the theme is allowed even with two steps changed at one end.
            var own = Runs(shapes[name]).Where(run => !theme.Contains(Melody(run)[2..]) && !theme.Contains(Melody(run)[..^2])).ToHashSet();
            // Compares only with names that sort later, so a pair is reported once.
            faults.AddRange(shapes.Where(other => string.CompareOrdinal(other.Key, name) > 0 && Runs(other.Value).Any(own.Contains)).Select(other => $"{name}: a melody like in {other.Key}"));
        }
    }

    /// <summary>The way from note to note, a letter for each.</summary>
    static string Steps(IEnumerable<int> pitches) => string.Concat(pitches.Zip(pitches.Skip(1), (a, b) => (char)('m' + b - a)));

    /// <summary>The same in steps of the scale, each with how the note's length compares with the one before: key, mode and pace don't matter.</summary>
    static string Shape(List<Note> melody) => string.Concat(melody.Zip(melody.Skip(1), (a, b) =>
        $"{(char)('m' + Math.Round((b.Pitch - a.Pitch) * 7 / 12.0))}{(char)('M' + Math.Round(2 * Math.Log2((b.Start - a.Start + 0.01) / (a.End - a.Start))))}"));

    /// <summary>
    /// Shape writes two letters per step; the even places, kept here, hold the distance and the odd
    /// ones the timing.
    /// </summary>
    static string Melody(string shape) => string.Concat(shape.Where((_, i) => i % 2 == 0));

    /// <summary>
    /// Windows of nine steps, so 18 letters, moving on one step at a time: 12 steps give 4 windows,
    /// fewer than 9 none. Those with just one or two different distances, such as repeated notes,
    /// are passed over, as they would match by chance.
    /// </summary>
    static IEnumerable<string> Runs(string shape) =>
        Enumerable.Range(0, Math.Max(0, shape.Length / 2 - Alike + 1)).Select(i => shape.Substring(2 * i, 2 * Alike)).Where(run => Melody(run).Distinct().Count() > 2);
}
