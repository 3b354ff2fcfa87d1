namespace Engine;

/// <summary>How a curve reaches a key from the one before.</summary>
public enum Way : byte { Smooth, Even, In, Out, Back, Jump }

/// <summary>One point of a curve; times are milliseconds.</summary>
public readonly record struct CurveKey(float Time, float Value, Way Way = Way.Smooth);

/// <summary>A value over time. Between smooth keys it runs without a corner and rests at its turning points.</summary>
public sealed class Curve
{
    readonly CurveKey[] keys;
    readonly float[] slopes;

    /// <summary>Length of a loop whose last key leads on to the first; 0 when it stands at both ends, and for what plays once.</summary>
    readonly float round;

    public Curve(CurveKey[] keys, float duration, bool loop)
    {
        if (loop && keys[^1].Time < keys[0].Time + duration) (keys, round) = ([.. keys, keys[0] with { Time = keys[0].Time + duration }], duration);
        this.keys = keys;
        slopes = new float[keys.Length];
        int last = keys.Length - 1;
        for (int i = 1; i < last; i++) slopes[i] = Slope(Gradient(i - 1), Gradient(i));
        if (loop && last > 0 && keys[0].Value == keys[last].Value) slopes[0] = slopes[last] = Slope(Gradient(last - 1), Gradient(0));
    }

    float Gradient(int i) => (keys[i + 1].Value - keys[i].Value) / Math.Max(keys[i + 1].Time - keys[i].Time, 1);

    /// <summary>Harmonic mean of the neighbouring gradients: no overshoot, flat at extremes.</summary>
    static float Slope(float a, float b) => a * b <= 0 ? 0 : 2 * a * b / (a + b);

    public float At(float time)
    {
        int i = keys.Length - 1;
        while (i >= 0 && keys[i].Time > time) i--;
        if (i < 0) return round > 0 ? At(time + round) : keys[0].Value;
        if (i == keys.Length - 1) return keys[i].Value;
        ref readonly var from = ref keys[i];
        ref readonly var to = ref keys[i + 1];
        float span = to.Time - from.Time, t = (time - from.Time) / span;
        if (to.Way == Way.Smooth)
        {
            float t2 = t * t, t3 = t2 * t;
            return (2 * t3 - 3 * t2 + 1) * from.Value + (t3 - 2 * t2 + t) * span * slopes[i]
                 + (3 * t2 - 2 * t3) * to.Value + (t3 - t2) * span * slopes[i + 1];
        }
        float back = t - 1;
        t = to.Way switch
        {
            Way.In => t * t * t,
            Way.Out => 1 + back * back * back,
            Way.Back => 1 + 2.7f * back * back * back + 1.7f * back * back,
            Way.Jump => 0,
            _ => t,
        };
        return from.Value + (to.Value - from.Value) * t;
    }
}
