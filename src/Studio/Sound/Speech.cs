/*
 * Turns a line of text into a short hummed recording. Say reads and thins out the syllables, then
 * gives each a length, a note and a glide from its place in the phrase and the mark after it. Hum
 * adds the syllable to a shared buffer as a stack of overtones, which Shape weights by the vowel's
 * two tones from Formants. At the end Say trims the buffer, passes it through Room and Master and
 * averages the two sides into one channel.
 */
using Engine;

namespace Studio;

/// <summary>Playful talk: the syllables of a line, hummed with its own vowels on five notes.</summary>
static class Speech
{
    const int Rate = Recording.Rate;

    /// <summary>Seconds at most.</summary>
    const int Longest = 5;

    /// <summary>
    /// Pitches in semitones, where 69 is 440 Hz: steps 0, 2, 4, 7 and 9 of each octave, from 12 to
    /// 105.
    /// </summary>
    static readonly double[] Notes = [.. Enumerable.Range(1, 8).SelectMany(octave => new[] { 0, 2, 4, 7, 9 }.Select(step => (double)(step + 12 * octave)))];

    /// <summary>The two tones that make each vowel, in Hz.</summary>
    static (double, double) Formants(char vowel) => vowel switch
    {
        'a' => (850, 1350), 'O' => (620, 1050), 'o' => (470, 830), 'u' => (350, 780), 'x' => (390, 1350), 'i' => (310, 2300), _ => (500, 1950),
    };

    /// <summary>Says a line in one channel.</summary>
    public static Recording Say(string text, Manner manner)
    {
        // Seeded by the text, so the same line in the same manner draws the same chances.
        var random = new Random(SoundText.Seed(text));
        var output = new float[Rate * Longest];
        double at = 0.01;
        int inPhrase = 0;
        foreach (Syllable s in Syllable.Shorten(Syllable.Read(text), manner.Pace))
        {
            double beat = 1 / manner.Pace * (s.Closes ? manner.Last : 1) * (0.94 + 0.12 * random.NextDouble());
            // Syllables swing up and then half as far down in turn, counted from the start of the
            // phrase.
            double wave = (inPhrase % 2 == 0 ? 1 : -0.5) * (random.NextDouble() * 0.5 + 0.5);
            double wish = 58 + manner.Pitch + manner.Lilt * wave + manner.Trend * inPhrase * 0.4 + (s.After == '!' ? 2 : 0);
            double glide = s.After switch { '?' => 5, '!' => 1, '…' => -3, '.' => -2, _ => 0.4 * wave };
            double loud = (s.After is '.' or '…' ? 0.75 : 1) * (inPhrase == 0 ? 1.1 : 1);
            var part = output.AsSpan((int)(at * Rate));
            // The gap is cut from the sounding part, not added to the beat, so it leaves the pace
            // alone.
            Hum(part, beat * (1 - Math.Clamp(manner.Gap, 0.02, 0.6)), Notes.MinBy(n => Math.Abs(n - wish)), glide, s, manner, loud, random);
            double pause = s.After switch { ',' => 0.07, '.' or '!' or '?' => 0.11, '…' => 0.2, _ => 0 };
            // Pauses shrink for fast talkers: at pace 10 a full stop takes 0.077 s, and from pace
            // 5 down it stays at 0.154 s.
            at += beat + pause * Math.Min(1.4, 7 / manner.Pace);
            inPhrase = s.Closes ? 0 : inPhrase + 1;
            // Leaves the next syllable at least 0.6 s of buffer to start in.
            if (at > Longest - 0.6) break;
        }
        Array.Resize(ref output, (int)((at + 0.35) * Rate));
        float[] left = [.. output], right = [.. output];
        Room.Sound([.. output.Select(v => v * 0.1f)], left, right, 0.6);
        Recording said = Master.FinishShort(left, right, -23 + manner.Loud);
        return new Recording([[.. said.Channels[0].Zip(said.Channels[1], (l, r) => (l + r) / 2)]]);
    }

    static void Hum(Span<float> output, double seconds, double pitch, double glide, Syllable s, Manner m, double loud, Random random)
    {
        // The tail runs past the given length and may overlap the next syllable, which is why
        // samples are added and not set.
        int length = (int)(seconds * Rate), tail = (int)(0.035 * Rate);
        double softness = s.Onset switch { 'n' or 'm' => 0.35, 'r' => 0.5, '.' => 0, _ => 0.2 };
        int burst = s.Onset switch { 'k' or 't' or 'p' => (int)(0.014 * Rate), 's' or 'h' => (int)(0.045 * Rate), _ => 0 };
        double hiss = NoiseBand.Width(s.Onset switch { 's' => 4200, 'h' => 1500, 't' => 2800, 'k' => 1900, _ => 900 });
        double breath = NoiseBand.Width(Formants(s.Vowel).Item2 * m.Size);
        var noise = new NoiseBand();
        Span<double> overtones = stackalloc double[30];
        double phase = 0, step = 0, jitter = 0, envelope = 0, frequency = 440 * Math.Pow(2, (pitch - 69) / 12);
        // Keeps overtones up to 5500 Hz, at most 30: a hum at 220 Hz gets 25.
        overtones = overtones[..Math.Min(overtones.Length, (int)(5500 / frequency))];
        for (int i = 0; i < Math.Min(length + tail, output.Length); i++)
        {
            if ((i & 63) == 0)
            {
                jitter = (random.NextDouble() - 0.5) * m.Rough;
                // The mouth opens from 0.35 to 1 in 45 ms; after 50 ms the overtones stay as they
                // are, which spares the work.
                if (i < 0.05 * Rate) Shape(overtones, s.Vowel, m, frequency, Math.Min(1, 0.35 + i / (0.045 * Rate) * 0.65));
            }
            if ((i & 7) == 0)
            {
                double t = (double)i / length;
                // In semitones. The square holds the glide back to the end: a question's 5 has
                // reached only 1.25 halfway.
                double slide = glide * t * t + m.Vibrato * Math.Sin(i * 2 * Math.PI * 5.5 / Rate) * Math.Min(1, t * 2) + jitter;
                step = frequency * Math.Pow(2, slide / 12) / Rate;
                envelope = Math.Min(1, i / (0.018 * Rate)) * (1 - softness * Math.Exp(-i / (0.02 * Rate))) * (1 - 0.3 * t);
                if (i > length) envelope *= 1 - (double)(i - length) / tail;
            }
            phase += step;
            // Each overtone's sine follows from the two before it, sin((n+1)x) = 2 cos x sin nx -
            // sin((n-1)x), so one sine and one cosine serve the whole stack.
            double value = 0, turn = 2 * Math.PI * phase, twice = 2 * Math.Cos(turn), now = Math.Sin(turn), before = 0;
            foreach (double level in overtones)
            {
                value += level * now;
                (now, before) = (twice * now - before, now);
            }
            // The consonant's hiss swells and dies within the burst, apart from the envelope,
            // which is still near zero at the start. With a burst of 0 its division is not
            // reached.
            double rustle = noise.Next(random, i < burst ? hiss : breath, 0.7) * (m.Breath * envelope + (i < burst ? 0.1 * Math.Sin(Math.PI * i / burst) : 0));
            output[i] += (float)((value * envelope * 0.3 + rustle) * loud);
        }
    }

    /// <summary>The overtones of a vowel while the mouth opens into it.</summary>
    static void Shape(Span<double> overtones, char vowel, Manner m, double frequency, double open)
    {
        var (low, high) = Formants(vowel);
        for (int n = 1; n <= overtones.Length; n++)
        {
            double f = n * frequency;
            // The lower tone climbs as the mouth opens: for 'a' at size 1 from 629 to 850 Hz. The
            // last term keeps overtones far from a peak faintly heard.
            double level = Near(f, low * m.Size * (0.6 + 0.4 * open), 110) + 0.6 * Near(f, high * m.Size, 190) * open + 0.16 * Near(f, 2900 * m.Size, 320) + 0.015;
            overtones[n - 1] = level / Math.Pow(n, 0.75 - m.Bright);
        }
    }

    /// <summary>
    /// 1 at the centre, 0.5 one width away, 0.2 at two.
    /// </summary>
    static double Near(double f, double centre, double width) => 1 / (1 + Math.Pow((f - centre) / width, 2));
}
