using Engine;

namespace Studio;

/// <summary>A small wooden room: eight echoes that feed each other, the treble fading first.</summary>
static class Room
{
    const int Rate = Recording.Rate;
    static ReadOnlySpan<int> Lengths => [1347, 1523, 1741, 1993, 2237, 2447, 2753, 3049];

    /// <summary>Adds what the room answers to the input; <paramref name="seconds"/> until it is silent.</summary>
    public static void Sound(float[] input, float[] left, float[] right, double seconds = 1.25)
    {
        const int before = Rate / 63;
        var lines = new float[8][];
        Span<int> at = stackalloc int[8];
        Span<float> keep = stackalloc float[8], soft = stackalloc float[8], heard = stackalloc float[8];
        at.Clear();
        soft.Clear();
        for (int k = 0; k < 8; k++)
        {
            lines[k] = new float[Lengths[k]];
            keep[k] = (float)Math.Pow(10, -3.0 * Lengths[k] / (seconds * Rate));
        }
        float low = 0, high = 0;
        for (int i = 0; i < input.Length; i++)
        {
            float x = i < before ? 0 : input[i - before];
            high += 0.471f * (x - high);        // no hiss into the room
            low += 0.0202f * (high - low);      // and little bass
            float feed = (high - low) * 0.35f, sum = 0;
            for (int k = 0; k < 8; k++)
            {
                soft[k] += 0.589f * (lines[k][at[k]] - soft[k]);
                heard[k] = soft[k] * keep[k];
                sum += heard[k];
            }
            sum *= 0.25f;
            for (int k = 0; k < 8; k++)
            {
                lines[k][at[k]] = heard[k] - sum + ((k & 1) == 0 ? feed : -feed) + 1e-15f;
                if (++at[k] == lines[k].Length) at[k] = 0;
            }
            left[i] += heard[0] + heard[3] + heard[4] - heard[6];
            right[i] += heard[1] + heard[2] + heard[5] - heard[7];
        }
    }
}
