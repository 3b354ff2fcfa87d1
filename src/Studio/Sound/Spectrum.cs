/*
 * Measures the power of each frequency in a block of samples with an in-place fast Fourier
 * transform, whose halving steps need a length that is a power of two.
 */
namespace Studio;

/// <summary>What frequencies a sound consists of.</summary>
static class Spectrum
{
    /// <summary>Power per frequency step of one window of 2^n samples.</summary>
    public static double[] Power(ReadOnlySpan<float> x)
    {
        int n = x.Length;
        double[] re = new double[n], im = new double[n];
        // j counts with its bits reversed, for n = 8 as 0, 4, 2, 6, 1, 5, 3, 7, the order the
        // merging below needs.
        for (int i = 0, j = 0; i < n; i++)
        {
            re[j] = x[i] * (0.5 - 0.5 * Math.Cos(2 * Math.PI * i / n));
            int bit = n >> 1;
            for (; (j & bit) != 0; bit >>= 1) j ^= bit;
            j ^= bit;
        }
        for (int size = 2; size <= n; size <<= 1)
        {
            double turn = -2 * Math.PI / size;
            for (int k = 0; k < size / 2; k++)
            {
                double c = Math.Cos(turn * k), s = Math.Sin(turn * k);
                for (int i = k; i < n; i += size)
                {
                    int j = i + size / 2;
                    double a = re[j] * c - im[j] * s, b = re[j] * s + im[j] * c;
                    (re[j], im[j]) = (re[i] - a, im[i] - b);
                    (re[i], im[i]) = (re[i] + a, im[i] + b);
                }
            }
        }
        var power = new double[n / 2];
        // Scaled to undo the window and the length: a sine of amplitude 0.5 exactly on a step
        // gives 0.25.
        for (int i = 0; i < power.Length; i++) power[i] = (re[i] * re[i] + im[i] * im[i]) * 16 / ((double)n * n);
        return power;
    }
}
