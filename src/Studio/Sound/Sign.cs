namespace Studio;

/// <summary>One written tone of a sign: a step of the key, or a letter that stands for one.</summary>
readonly record struct Tone(char What, int Accidental, int Octave);

/// <summary>One written sign: a note, notes together, a hold or a rest.</summary>
sealed record Sign(List<Tone> Tones, bool Accent, bool Short, bool Grace)
{
    public bool Hold => Tones is [{ What: '-' }];
    public bool Rest => Tones is [{ What: '.' }];

    /// <summary>Reads a group such as 5,-6 or (135)!</summary>
    public static List<Sign> ReadGroup(string text)
    {
        var signs = new List<Sign>();
        for (int i = 0; i < text.Length;)
        {
            var tones = new List<Tone>();
            bool together = text[i] == '(';
            if (together) i++;
            do tones.Add(ReadTone(text, ref i));
            while (together && text[i] != ')');
            if (together) i++;
            int from = i;
            while (i < text.Length && "!*^".Contains(text[i])) i++;
            string marks = text[from..i];
            signs.Add(new Sign(tones, marks.Contains('!'), marks.Contains('*'), marks.Contains('^')));
        }
        return signs;
    }

    static Tone ReadTone(string text, ref int i)
    {
        int accidental = 0, octave = 0;
        while (text[i] is '#' or 'b') accidental += text[i++] == '#' ? 1 : -1;
        char what = text[i++];
        if (!"123456789-.xXosSrRfta".Contains(what)) throw new FormatException($"no sign {what} in {text}");
        for (; i < text.Length && text[i] is '\'' or ','; i++) octave += text[i] == '\'' ? 1 : -1;
        return new Tone(what, accidental, octave);
    }
}
