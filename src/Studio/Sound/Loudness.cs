/*
 * Measures how loud samples sound. Powers filters the signal and gives one mean square per step;
 * Whole and Peak join these steps into longer windows, and Db turns power into decibels. Whole
 * judges a stereo piece and leaves out its quiet parts, while Peak finds the loudest window of a
 * single channel.
 */
using Engine;

namespace Studio;

/// <summary>Loudness as broadcasters measure it (ITU-R BS.1770).</summary>
static class Loudness
{
    const int Rate = Recording.Rate;

    /// <summary>Mean square of the ear-weighted signal, in steps of the given number of samples.</summary>
    public static double[] Powers(ReadOnlySpan<float> x, int step)
    {
        const double f1 = 1681.974, q1 = 0.7071752, f2 = 38.1355, q2 = 0.5003270;
        // Two filters follow each other: a shelf that lifts high tones by about 4 dB, then a
        // high-pass near 38 Hz. Their coefficients are worked out from Rate.
        double k = Math.Tan(Math.PI * f1 / Rate), vh = Math.Pow(10, 3.99984 / 20), vb = Math.Pow(vh, 0.4996667);
        double n = 1 + k / q1 + k * k;
        double b0 = (vh + vb * k / q1 + k * k) / n, b1 = 2 * (k * k - vh) / n, b2 = (vh - vb * k / q1 + k * k) / n;
        double a1 = 2 * (k * k - 1) / n, a2 = (1 - k / q1 + k * k) / n;
        k = Math.Tan(Math.PI * f2 / Rate);
        n = 1 + k / q2 + k * k;
        double c1 = 2 * (k * k - 1) / n, c2 = (1 - k / q2 + k * k) / n;

        var powers = new double[x.Length / step + 1];
        double s1 = 0, s2 = 0, t1 = 0, t2 = 0;
        for (int i = 0, block = 0; i < x.Length; block++)
        {
            double sum = 0;
            int end = Math.Min(x.Length, i + step);
            for (; i < end; i++)
            {
                double v = x[i], y = b0 * v + s1;
                s1 = b1 * v - a1 * y + s2;
                s2 = b2 * v - a2 * y;
                double z = y + t1;
                t1 = -2 * y - c1 * z + t2;
                t2 = y - c2 * z;
                sum += z * z;
            }
            // A partly filled last block is still divided by the full step, as if padded with
            // silence. When the length is a multiple of step, the spare last entry stays 0.
            powers[block] = sum / step;
        }
        return powers;
    }

    /// <summary>
    /// The tiny addend keeps the logarithm finite: silence gives about -120.7.
    /// </summary>
    public static double Db(double power) => -0.691 + 10 * Math.Log10(power + 1e-12);

    /// <summary>Gated loudness of a whole piece, LUFS.</summary>
    public static double Whole(float[] left, float[] right)
    {
        int step = Rate / 10;
        double[] l = Powers(left, step), r = Powers(right, step);
        // Four steps of 100 ms make a block, and blocks start 100 ms apart. One second gives 11
        // powers, the last one empty, and so 7 blocks.
        var blocks = Enumerable.Range(0, Math.Max(1, l.Length - 4)).Select(i =>
            Enumerable.Range(i, Math.Min(4, l.Length - i)).Average(j => l[j] + r[j])).Where(p => Db(p) > -70).ToArray();
        if (blocks.Length == 0) return -99;
        double gate = Db(blocks.Average()) - 10;
        return Db(blocks.Where(p => Db(p) > gate).Average());
    }

    /// <summary>Loudest moment of a short sound.</summary>
    public static double Peak(ReadOnlySpan<float> x, int milliseconds)
    {
        int step = Rate / 100, width = Math.Max(1, milliseconds / 10);
        var p = Powers(x, step);
        double best = 0;
        for (int i = 0; i < p.Length; i++)
        {
            double sum = 0;
            for (int j = i; j < Math.Min(p.Length, i + width); j++) sum += p[j];
            best = Math.Max(best, sum / width);
        }
        return Db(best);
    }
}
