namespace Studio;

/// <summary>A sounding note. Start and End count beats; Time and Length are seconds, Loud is in decibels, Force from 0 to 1.</summary>
sealed record Note(Player Player, int Pitch, double Time, double Length, double Loud, double Force, bool Slurred, bool Written, double Start, double End);

/// <summary>A chord from one beat to another.</summary>
readonly record struct Harmony(double Start, double End, Chord Chord, MusicKey Key);

/// <summary>How a score is played: every note with its time and touch, and the harmony below it.</summary>
sealed class Performance
{
    readonly double[] times;
    readonly int beatsInBar;

    public Performance(Score score)
    {
        Score = score;
        beatsInBar = score.Beats.Length;
        times = Clock();
        LoopStart = times[(int)Parts[score.LoopFrom].Beat];
        foreach (var (beat, section) in Parts) ReadHarmony((int)beat, section);
        foreach (Player player in score.Players)
        {
            var line = new Playing(this, player);
            for (int i = 0; i < Parts.Count; i++)
                if (Parts[i].Section.Lines.TryGetValue(player.Name, out ScoreLine? part)) line.Play(part, Parts[i].Section, (int)Parts[i].Beat, i);
        }
        Notes.Sort((a, b) => a.Time.CompareTo(b.Time));
    }

    public Score Score { get; }
    public List<Note> Notes { get; } = [];
    public List<Harmony> Harmonies { get; } = [];

    /// <summary>The sections with the beats on which they begin.</summary>
    public List<(double Beat, ScoreSection Section)> Parts { get; } = [];

    /// <summary>Seconds to the place where the loop returns, and to the end.</summary>
    public double LoopStart { get; }
    public double End => times[^1];

    double[] Clock()
    {
        List<double> clock = [0];
        foreach (ScoreSection section in Score.Form)
        {
            Parts.Add((clock.Count - 1, section));
            int bars = section.Chords.Length;
            for (int beat = 0; beat < bars * beatsInBar; beat++)
            {
                double late = Math.Max(0, (double)beat / beatsInBar - bars + 1.5) / 1.5;   // only the last bar or so gives way
                clock.Add(clock[^1] + Score.Beats[beat % beatsInBar] * 60 / (section.Tempo ?? Score.Tempo) * (1 + section.Slower / 100 * late));
            }
        }
        return [.. clock];
    }

    public double TimeAt(double beat)
    {
        int whole = Math.Clamp((int)beat, 0, times.Length - 2);
        double part = beat - whole, swing = Score.Swing / 100;
        if (part is > 0 and < 1) part = part < 0.5 ? part * 2 * swing : swing + (part - 0.5) * 2 * (1 - swing);
        return times[whole] + part * (times[whole + 1] - times[whole]);
    }

    public Harmony HarmonyAt(double beat) => Harmonies[Harmonies.FindLastIndex(h => h.Start <= beat + 1e-6)];

    /// <summary>The next harmony; after the last one comes the loop's first.</summary>
    public Harmony HarmonyAfter(Harmony harmony) => HarmonyAt(harmony.End >= times.Length - 1 ? Parts[Score.LoopFrom].Beat : harmony.End);

    void ReadHarmony(int beat, ScoreSection section)
    {
        foreach (string[] bar in section.Chords)
        {
            double each = (double)beatsInBar / bar.Length;
            for (int i = 0; i < bar.Length; i++)
                if (bar[i] == "-") Harmonies[^1] = Harmonies[^1] with { End = beat + (i + 1) * each };
                else Harmonies.Add(new(beat + i * each, beat + (i + 1) * each, section.Key.Chord(bar[i]), section.Key));
            beat += beatsInBar;
        }
    }

    /// <summary>The line that leads: in each section the loudest written one, and its highest notes.</summary>
    public List<Note> Melody()
    {
        var melody = new List<Note>();
        for (int i = 0; i < Parts.Count; i++)
        {
            double from = Parts[i].Beat, to = i + 1 < Parts.Count ? Parts[i + 1].Beat : double.MaxValue;
            var lines = Notes.Where(n => n.Written && !n.Player.Instrument.Drum && n.Start >= from && n.Start < to).GroupBy(n => n.Player);
            if (lines.MaxBy(l => l.Average(n => n.Loud) + Math.Min(30, l.Count()) * 0.1) is { } lead)
                melody.AddRange(lead.GroupBy(n => n.Start).Select(g => g.MaxBy(n => n.Pitch)!).OrderBy(n => n.Start));
        }
        return melody;
    }
}
