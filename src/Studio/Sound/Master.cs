using Engine;

namespace Studio;

/// <summary>The last hand on a recording: an even loudness, no peaks, clean ends.</summary>
static class Master
{
    const int Rate = Recording.Rate;

    /// <summary>Brings music to a loudness, without rumble below the lowest string.</summary>
    public static void Finish(float[] left, float[] right, double loud)
    {
        foreach (float[] channel in new[] { left, right })
        {
            float slow = 0;
            foreach (ref float sample in channel.AsSpan())
            {
                slow += 0.00368f * (sample - slow);
                sample -= slow;
            }
        }
        Scale(left, right, loud - Loudness.Whole(left, right));
        Limit(left, right);
    }

    /// <summary>Brings the loudest moment of a short sound to a loudness, cuts silence and fades the end.</summary>
    public static Recording FinishShort(float[] left, float[] right, double loud)
    {
        float[] middle = [.. left.Zip(right, (a, b) => (a + b) * 0.7071f)];
        Scale(left, right, loud - Loudness.Peak(middle, 100));
        Limit(left, right);
        int length = left.Length;
        while (length > Rate / 50 && Math.Abs(left[length - 1]) + Math.Abs(right[length - 1]) < 0.0006f) length--;
        int fade = length / 3;
        for (int i = 0; i < fade; i++)
        {
            float gain = 0.5f - 0.5f * MathF.Cos(MathF.PI * i / fade);
            left[length - 1 - i] *= gain;
            right[length - 1 - i] *= gain;
        }
        return new Recording([left[..length], right[..length]]);
    }

    static void Scale(float[] left, float[] right, double decibels)
    {
        float gain = (float)Math.Pow(10, decibels / 20);
        foreach (ref float sample in left.AsSpan()) sample *= gain;
        foreach (ref float sample in right.AsSpan()) sample *= gain;
    }

    /// <summary>Turns the sound down around each peak, quickly before it and slowly after.</summary>
    static void Limit(float[] left, float[] right)
    {
        const float ceiling = 0.86f;
        if (left.Max(Math.Abs) <= ceiling && right.Max(Math.Abs) <= ceiling) return;
        var gain = new float[left.Length];
        float hold = 1;
        for (int i = 0; i < gain.Length; i++)
        {
            float need = Math.Min(1, ceiling / Math.Max(1e-6f, Math.Max(Math.Abs(left[i]), Math.Abs(right[i]))));
            gain[i] = hold = Math.Min(need, hold + (1 - hold) * 0.000276f);
        }
        hold = 1;
        for (int i = gain.Length - 1; i >= 0; i--)
        {
            hold = Math.Min(gain[i], hold + (1 - hold) * 0.00735f);
            left[i] *= hold;
            right[i] *= hold;
        }
    }
}
