using Engine;

namespace Studio;

/// <summary>Noise around one frequency.</summary>
struct NoiseBand
{
    double low, band;

    /// <summary>What <see cref="Next"/> needs to know of the frequency.</summary>
    public static double Width(double frequency) => 2 * Math.Sin(Math.PI * frequency / Recording.Rate);

    /// <summary>The next sample; the smaller the damping, the narrower the band.</summary>
    public double Next(Random random, double width, double damping)
    {
        double white = random.NextDouble() * 2 - 1;
        low += width * band;
        band += width * (white - low - damping * band);
        return band;
    }
}
