/*
 * Plays sustained notes by reading two stored waves per pitch, a soft and a loud one, and blending
 * them by force. Wave builds each from the instrument's overtone lists on first use and keeps it
 * for later notes. Make then runs one reader per detuned voice and renews loudness, blend and
 * pitch bend every 32 samples, while the waves are read for each sample.
 */
using System.Collections.Concurrent;

namespace Studio;

/// <summary>What is blown, bowed or hummed: a wave that grows brighter with force, with vibrato and breath.</summary>
sealed class WaveSound : Instrument
{
    const int Size = 2048;

    /// <summary>
    /// Keyed by pitch and loudness. Two threads may build the same wave at once, but one is kept
    /// and both are equal.
    /// </summary>
    readonly ConcurrentDictionary<(int, bool), float[]> waves = new();
    readonly double[] vibrato, detune;   // vibrato: cents, times a second, milliseconds until it starts

    public WaveSound(string[] words) : base(words)
    {
        vibrato = List("vibrato") is { Length: 3 } given ? given : [0, 5, 300];
        // At least one voice, detuned by 0, since without any the note would have no tone.
        detune = List("voices") is { Length: > 0 } voices ? voices : [0];
    }

    float[] Wave(int pitch, bool loud) => waves.GetOrAdd((pitch, loud), _ =>
    {
        // One sample more than a turn, a copy of the first, so that reading at + 1 stays inside
        // the table.
        var wave = new float[Size + 1];
        double frequency = Frequency(pitch);
        double[] levels = List(loud ? "loud" : "soft");
        double[][] body = Groups("body");
        for (int n = 1; n <= levels.Length && n * frequency < 9000; n++)
        {
            // The shift keeps the overtones from peaking together. It depends on n alone, so the
            // soft and loud waves line up and do not cancel when blended.
            double level = levels[n - 1], shift = n * n * 0.7;
            // A bump is centre in Hz, decibels and width in octaves: 1000, 6 and 1 lift 1000 Hz by
            // 6 dB and 2000 Hz by about 2.2 dB.
            foreach (double[] bump in body) level *= Math.Pow(10, bump[1] / 20 * Math.Exp(-Math.Pow(Math.Log2(n * frequency / bump[0]) / bump[2], 2)));
            for (int i = 0; i < Size; i++) wave[i] += (float)(level * Math.Sin(2 * Math.PI * (n * i % Size) / Size + shift));
        }
        wave[Size] = wave[0];
        return wave;
    });

    protected override float[] Make(int pitch, double seconds, double force, bool slurred, int variant)
    {
        float[] dark = Wave(pitch, false), light = Wave(pitch, true);
        double frequency = Frequency(pitch), release = Value("release", 90) / 1000;
        // Capped at 60 % of the note, so that even a short one reaches full level.
        double attack = Math.Min(Value("attack", 50) / 1000 * (slurred ? 0.7 : 1), seconds * 0.6);
        double breath = Value("breath", 0) * (slurred ? 0.7 : 1), chiff = slurred ? 0 : Value("chiff", 0), swell = Value("swell", 0.12);
        var output = new float[(int)((seconds + release) * Rate)];
        // Phases, vibrato rate and breath draw from this in turn; a change in their order changes
        // the sound of existing notes.
        var random = new Random(pitch * 31 + variant);
        double[] phases = [.. detune.Select(_ => random.NextDouble())];
        double rate = vibrato[1] * (0.96 + 0.08 * random.NextDouble()), bend = 1;
        var noise = new NoiseBand();
        double noiseWidth = NoiseBand.Width(Math.Min(frequency * 2, 5000));
        float level = 0, mix = 0;
        for (int i = 0; i < output.Length; i++)
        {
            if ((i & 31) == 0)
            {
                double t = (double)i / Rate;
                double rise = t < attack ? 0.5 - 0.5 * Math.Cos(Math.PI * t / attack) : 1;
                double fall = t < seconds ? 1 : 0.5 + 0.5 * Math.Cos(Math.PI * (t - seconds) / release);
                double arc = 1 - swell + swell * Math.Sin(Math.PI * Math.Min(1, t / seconds));
                double wobble = Math.Sin(2 * Math.PI * rate * t) * Math.Clamp((t - vibrato[2] / 1000) / 0.4, 0, 1);
                // A note that is not slurred starts 12 cents flat and reaches its pitch in 60 ms.
                double scoop = slurred || t > 0.06 ? 0 : -12 * (1 - t / 0.06);
                bend = Math.Pow(2, (vibrato[0] * wobble + scoop) / 1200);
                level = (float)(rise * fall * arc * (1 + 0.05 * wobble * Math.Min(1, vibrato[0])));
                // Follows the rise and the arc, so the tone brightens as it swells.
                mix = (float)Math.Clamp(force * rise * arc, 0, 1);
            }
            float sum = 0;
            for (int k = 0; k < phases.Length; k++)
            {
                // The factor is close to ln 2 / 1200 and turns cents into a ratio: 10 cents give
                // 1.00578.
                double phase = phases[k] + frequency * bend * (1 + detune[k] * 0.00057779) / Rate;
                phases[k] = phase -= (int)phase;
                int at = (int)(phase * Size);
                float part = (float)(phase * Size - at);
                float a = dark[at] + part * (dark[at + 1] - dark[at]), b = light[at] + part * (light[at + 1] - light[at]);
                sum += a + mix * (b - a);
            }
            // The chiff is extra breath at the start that dies away within a few times 30 ms; it
            // needs a breath above 0 to sound.
            if (breath > 0) sum += (float)(noise.Next(random, noiseWidth, 0.8) * (breath + chiff * Math.Exp(-i / (0.03 * Rate))));
            output[i] = sum * level;
        }
        return output;
    }
}
