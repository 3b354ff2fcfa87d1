namespace Studio;

/// <summary>A key such as E flat lydian, its steps and chords. Pitches count semitones, 60 is the C in the middle.</summary>
sealed class MusicKey
{
    static readonly Dictionary<string, int[]> Modes = new()
    {
        ["major"] = [0, 2, 4, 5, 7, 9, 11], ["dorian"] = [0, 2, 3, 5, 7, 9, 10],
        ["phrygian"] = [0, 1, 3, 5, 7, 8, 10], ["lydian"] = [0, 2, 4, 6, 7, 9, 11],
        ["mixolydian"] = [0, 2, 4, 5, 7, 9, 10], ["minor"] = [0, 2, 3, 5, 7, 8, 10],
    };

    /// <summary>Effects and voices are written in it; the game moves them to the key of the music.</summary>
    public static readonly MusicKey C = new("C-major");

    readonly int tonic;
    readonly int[] steps;

    /// <summary>From text such as "Eb-lydian".</summary>
    public MusicKey(string name)
    {
        string[] parts = name.Split('-');
        tonic = PitchClass(parts[0]);
        steps = Modes.TryGetValue(parts[^1], out int[]? found) ? found : throw new FormatException($"no key {name}");
    }

    /// <summary>The major key on the tonic, or on the third of a key with a minor one: it goes with the same tunes.</summary>
    public int Major => (tonic + (steps[2] == 3 ? 3 : 0)) % 12;

    static int PitchClass(string letter)
    {
        int pitch = "C D EF G A B".IndexOf(letter[0]);
        if (pitch < 0) throw new FormatException($"no note {letter}");
        return (pitch + (letter.Contains('#') ? 1 : 0) - (letter.IndexOf('b', 1) > 0 ? 1 : 0) + 12) % 12;
    }

    /// <summary>The pitch of a note such as "F#4".</summary>
    public static int Pitch(string name) => PitchClass(name) + 12 * (name[^1] - '0' + 1);

    public static string NameOf(int pitch) => "C C#D EbE F F#G AbA BbB ".Substring(pitch % 12 * 2, 2).Trim() + (pitch / 12 - 1);

    /// <summary>The pitch of a step, 1 to 7, in an octave.</summary>
    public int At(int step, int accidental, int octave) =>
        tonic + 12 * (octave + 1) + steps[(step - 1) % 7] + 12 * ((step - 1) / 7) + accidental;

    public bool Has(int pitch) => steps.Any(s => (tonic + s - pitch) % 12 == 0);

    /// <summary>Reads 1 4 5M7 6m #4d b7 2.7 5/7 …</summary>
    public Chord Chord(string text)
    {
        int i = 0, accidental = Accidental(text, ref i), step = text[i++] - '0';
        if (step is < 1 or > 7) throw new FormatException($"no chord {text}");
        int Above(int n) => steps[(step - 1 + n) % 7] + (step - 1 + n) / 7 * 12 - steps[step - 1];

        int third = Above(2), fifth = Above(4), seventh = Above(6);
        if (i < text.Length && "Mmds+t".Contains(text[i]))
            (third, fifth, seventh) = text[i++] switch
            {
                'M' => (4, 7, 10), 'm' => (3, 7, 10), 'd' => (3, 6, 10), 's' => (5, 7, 10), 't' => (2, 7, 10), _ => (4, 8, 10),
            };
        List<int> tones = [0, third, fifth];
        for (; i < text.Length && text[i] != '/'; i++)
            switch (text[i])
            {
                case '7': tones.Add(seventh); break;
                case '6': tones.Add(9); break;
                case '9': tones.Add(2); break;
                case 'x': tones.Add(11); i++; break;
                case '.': break;
                default: throw new FormatException($"no chord {text}");
            }

        int root = (tonic + steps[step - 1] + accidental + 12) % 12, bass = root;
        if (i < text.Length)
        {
            i++;
            int bassAccidental = Accidental(text, ref i);
            bass = (tonic + steps[text[i] - '1'] + bassAccidental + 12) % 12;
        }
        return new Chord(text, bass, root, [.. tones.Select(t => (root + t) % 12)]);
    }

    static int Accidental(string text, ref int i)
    {
        if (text[i] is not ('#' or 'b')) return 0;
        return text[i++] == '#' ? 1 : -1;
    }
}
