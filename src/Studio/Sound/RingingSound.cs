/*
 * Synthesizes plucked and struck notes by adding decaying sines. Make works out brightness and
 * decay from pitch and force, draws the overtones from the subclass, string or bar, and lets
 * AddSine add each one into a single buffer. A knock may join them, and Soften then smooths both
 * ends, which has to come last so that it covers everything in the buffer.
 */
using System.Numerics;

namespace Studio;

/// <summary>What is plucked or struck: a sum of overtones that fade, the higher the sooner.</summary>
abstract class RingingSound(string[] words) : Instrument(words)
{
    public override bool Rings => true;

    /// <summary>The overtones: how many times the frequency, how loud, and their share of the ring.</summary>
    protected abstract IEnumerable<(double Ratio, double Level, double Time)> Overtones(int variant);

    protected override float[] Make(int pitch, double seconds, double force, bool slurred, int variant)
    {
        double frequency = Frequency(pitch), bright = Value("bright", 0.5) * (force - 0.6);
        double decay = Value("decay", 3) * Math.Pow(220 / frequency, Value("fall", 0.5));
        var output = new float[(int)(Rate * Math.Min(seconds, decay * 1.05)) / 8 * 8 + 8];
        foreach (var (ratio, share, time) in Overtones(variant))
        {
            double f = frequency * ratio;
            if (f > 11000 || share < 0.0005) continue;
            // Brightness works per octave above the fundamental: at force 1 and 0.5 bright, each
            // doubling of the ratio multiplies the level by 1.22. Above 4000 Hz the level also
            // falls, to half at 8000.
            double level = share * Math.Exp(bright * Math.Log2(ratio)) * Math.Min(1, 4000 / f);
            AddSine(output, f, level, decay * time);
        }
        if (Groups("knock") is [[var at, var loud, var length]])   // finger, hammer or felt
            SoundLayer.Knock(at, length).AddTo(output, loud * (0.5 + force), variant + 7, MusicKey.C);
        Soften(output);
        return output;
    }

    void Soften(float[] output)
    {
        // The note may be cut while its sines still ring, so the last 45 ms fade to zero; a hard
        // edge would click.
        int attack = (int)(Rate * Value("attack", 1.2) / 1000), tail = Math.Min(output.Length, Rate / 22);
        for (int i = 0; i < attack; i++) output[i] *= 0.5f - 0.5f * MathF.Cos(MathF.PI * i / attack);
        for (int i = 0; i < tail; i++) output[^(i + 1)] *= i / (float)tail;
    }

    /// <summary>A sine that falls by 60 dB in the given time, several samples at once.</summary>
    static void AddSine(float[] output, double frequency, double level, double time)
    {
        int lanes = Vector<float>.Count;
        // The exponent is ln 1000, so after the given time the level is down to a thousandth,
        // which is the 60 dB.
        double turn = 2 * Math.PI * frequency / Rate, fall = Math.Exp(-6.9078 / (time * Rate));
        Span<float> a = stackalloc float[lanes], b = stackalloc float[lanes];
        for (int i = 0; i < lanes; i++)
        {
            double size = level * Math.Pow(fall, i);
            (a[i], b[i]) = ((float)(size * Math.Sin(turn * i)), (float)(size * Math.Cos(turn * i)));
        }
        Vector<float> sin = new(a), cos = new(b);
        double jump = Math.Pow(fall, lanes);
        // Turning and shrinking the sine and cosine pair by one whole vector gives the next
        // samples without computing a sine for each.
        Vector<float> c = new((float)(jump * Math.Cos(turn * lanes))), s = new((float)(jump * Math.Sin(turn * lanes)));
        int end = Math.Min(output.Length, (int)(time * Rate * 1.15)) / lanes * lanes;
        for (int i = 0; i < end; i += lanes)
        {
            (new Vector<float>(output, i) + sin).CopyTo(output, i);
            (sin, cos) = (sin * c + cos * s, cos * c - sin * s);
        }
    }
}

sealed class StringSound(string[] words) : RingingSound(words)
{
    protected override IEnumerable<(double, double, double)> Overtones(int variant)
    {
        double pick = Value("pick", 0.3) + variant * 0.012, slope = Value("slope", 1.4), damp = Value("damp", 0.3), pair = Value("pair", 0);
        for (int n = 1; n <= (int)Value("parts", 16); n++)
        {
            // A partial with a node at the picking point is silent: with pick 0.25, every fourth.
            // The root stretches high partials as stiffness does, the 16th to 16.06.
            double level = Math.Abs(Math.Sin(n * Math.PI * pick)) / Math.Pow(n, slope), ratio = n * Math.Sqrt(1 + 0.00003 * n * n);
            double time = 1 / (1 + damp * (n - 1));
            if (pair > 0 && n <= 8)   // two strings to a note beat softly
            {
                double apart = Math.Pow(2, pair / 2400);
                yield return (ratio * apart, level * 0.6, time * 0.7);
                yield return (ratio / apart, level * 0.5, time);
            }
            else
            {
                yield return (ratio, level * 0.65, time * 0.5);   // a quick first fall, a long quiet ring
                yield return (ratio * 1.0002, level * 0.4, time);
            }
        }
    }
}

sealed class BarSound(string[] words) : RingingSound(words)
{
    /// <summary>
    /// Variants shift only the modes above 1, so the pitch itself stays put.
    /// </summary>
    protected override IEnumerable<(double, double, double)> Overtones(int variant) =>
        Groups("modes").Select(m => (m[0] > 1 ? m[0] * (1 + variant * 0.001) : m[0], m[1], m[2]));
}
