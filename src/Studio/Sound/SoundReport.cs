using System.Globalization;
using Engine;

namespace Studio;

/// <summary>What can be told of a recording without hearing it.</summary>
/// <param name="Seconds">Length, or that of the loop.</param>
/// <param name="Peak">Highest sample, decibels.</param>
/// <param name="Loud">Loudness of the whole, or of the loudest tenth of a second of a short sound.</param>
/// <param name="Seam">How far what follows a loop's end differs from what follows its start, against the usual level.</param>
/// <param name="Bite">Share above 2.5 kHz, which tires when it is above -16.</param>
/// <param name="Phone">What a small speaker without tones below 300 Hz loses.</param>
/// <param name="Centre">Middle of all frequencies, Hz.</param>
readonly record struct SoundReport(double Seconds, double Peak, double Loud, double Seam, double Bite, double Phone, double Centre)
{
    const int Rate = Recording.Rate, Window = 4096;

    public static SoundReport Of(Recording sound)
    {
        float[] left = sound.Channels[0], right = sound.Channels[^1];
        bool loops = sound.LoopEnd > 0;
        Range heard = loops ? sound.LoopStart..sound.LoopEnd : ..;
        float[] middle = [.. left.Zip(right, (l, r) => (l + r) / 2)];
        double loud = loops ? Loudness.Whole(left[heard], right[heard]) : Loudness.Peak(middle, 100) + 3;
        double phone = loops ? Loudness.Whole(HighPass(left[heard]), HighPass(right[heard])) - loud : Loudness.Peak(HighPass(middle), 100) + 3 - loud;
        double all = 1e-20, bite = 0, centre = 0;
        float[] part = middle[heard];
        Array.Resize(ref part, part.Length / Window * Window + Window);
        for (int at = 0; at < part.Length; at += Window)
        {
            double[] power = Spectrum.Power(part.AsSpan(at, Window));
            for (int i = 3; i < power.Length; i++)
            {
                double f = i * (double)Rate / Window;
                (all, centre, bite) = (all + power[i], centre + power[i] * f, bite + (f > 2500 ? power[i] : 0));
            }
        }
        return new(part.Length / (double)Rate, Decibels(Math.Max(left.Max(Math.Abs), right.Max(Math.Abs))), loud, loops ? SeamOf(sound) : -99,
            Decibels(Math.Sqrt(bite / all)), phone, centre / all);
    }

    static double Decibels(double x) => 20 * Math.Log10(x + 1e-9);

    static double SeamOf(Recording sound)
    {
        float[] left = sound.Channels[0];
        int tested = left.Length - sound.LoopEnd;
        double gap = left[^tested..].Zip(left[sound.LoopStart..], (a, b) => Math.Pow(a - b, 2)).Average();
        return Decibels(Math.Sqrt(gap / left.Average(x => x * x)));
    }

    /// <summary>Without everything below 300 Hz.</summary>
    static float[] HighPass(float[] x)
    {
        double k = Math.Tan(Math.PI * 300 / Rate), n = 1 + Math.Sqrt(2) * k + k * k, s1 = 0, s2 = 0;
        var output = new float[x.Length];
        for (int i = 0; i < x.Length; i++)
        {
            double y = x[i] / n + s1;
            s1 = -2 * x[i] / n - 2 * (k * k - 1) / n * y + s2;
            s2 = x[i] / n - (1 - Math.Sqrt(2) * k + k * k) / n * y;
            output[i] = (float)y;
        }
        return output;
    }

    public override string ToString() => string.Create(CultureInfo.InvariantCulture,
        $"{Seconds,6:0.0} s  peak {Peak:0.0}  loud {Loud:0.0}  seam {Seam:0}  bite {Bite:0}  phone {Phone:0.0}  centre {Centre:0} Hz");
}
