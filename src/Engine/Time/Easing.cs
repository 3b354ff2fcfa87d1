/*
 * Turns linear progress into eased progress by one stateless formula per curve; all run from 0 to
 * 1, though OutBack overshoots 1 on its way.
 */
namespace Engine;

/// <summary>
/// Input isn't clamped: below 0, OutCirc gives NaN.
/// </summary>
public static class Easing
{
    /// <summary>The eased value of a part of the way, from 0 to 1.</summary>
    public static float At(Ease ease, float t) => ease switch
    {
        Ease.Linear => t,
        Ease.InQuad => t * t,
        Ease.InOutSine => (1 - MathF.Cos(MathF.PI * t)) / 2,
        Ease.OutSine => MathF.Sin(MathF.PI * t / 2),
        Ease.InCubic => t * t * t,
        Ease.OutCubic => 1 - (1 - t) * (1 - t) * (1 - t),
        Ease.OutCirc => MathF.Sqrt(1 - (t - 1) * (t - 1)),
        Ease.OutBack => 1 + 2.70158f * (t - 1) * (t - 1) * (t - 1) + 1.70158f * (t - 1) * (t - 1),
        Ease.OutBounce => Bounce(t),
        _ => 1 - (1 - t) * (1 - t),
    };

    static float Bounce(float t)
    {
        // Strength is part squared, so the first arc reaches 1 at t = 1 / part.
        const float strength = 7.5625f, part = 2.75f;
        if (t < 1 / part) return strength * t * t;
        float middle = t < 2 / part ? 1.5f : t < 2.5f / part ? 2.25f : 2.625f;
        float low = t < 2 / part ? 0.75f : t < 2.5f / part ? 0.9375f : 0.984375f;
        // Centres the arc on its lowest point; neighbours meet at 1, as at t = 2 / 2.75: 7.5625 *
        // (0.5 / 2.75)² + 0.75 = 1.
        t -= middle / part;
        return strength * t * t + low;
    }
}
