namespace Studio;

/// <summary>The notes of a harmony, whatever their octave: root, third and fifth first.</summary>
sealed record Chord(string Text, int Bass, int Root, int[] Tones)
{
    /// <summary>The close position that moves least from the last one and stays near a centre.</summary>
    public int[] Voices(int[]? last, int centre)
    {
        int[] order = [.. Tones.Distinct().Order()];
        int[] Position(int turn, int octave) =>
            [.. order.Select((_, i) => order[(turn + i) % order.Length] + 12 * (octave + (turn + i) / order.Length))];

        double Effort(int[] voices)
        {
            double effort = Math.Pow(voices.Average() - centre, 2) * 0.12;
            if (last != null) effort += voices.Sum(v => last.Min(l => Math.Abs(l - v)));
            return effort + 3 * voices.Zip(voices.Skip(1)).Count(pair => pair.Second - pair.First == 1);
        }

        return Enumerable.Range(0, order.Length)
            .SelectMany(turn => Enumerable.Range(centre / 12 - 1, 3).Select(octave => Position(turn, octave)))
            .MinBy(Effort)!;
    }
}
