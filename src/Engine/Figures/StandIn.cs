/*
 * Builds a small figure in code, with one bone, one skin and one picture, so it needs no bundle.
 * The skeleton and the drawing are made once, at the first call of New, and shared by all that it
 * returns; each of those has only its own Scale.
 */
using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>A plain paper shape that takes the place of a figure which is missing: it has every animation, and its attacks hit.</summary>
public static class StandIn
{
    static readonly Lazy<SkeletonData.Shared> Figure = new(() => new(Skeleton(), null, "", [[Draw()]]));

    public static SkeletonData New() => new(Figure.Value);

    /// <summary>
    /// The single skin and its single piece must match the one picture given beside them. A size of
    /// 1 / .4 is 2.5, so at a Scale of 0.4 the frame is 200 by 270 again.
    /// </summary>
    static Skeleton Skeleton()
    {
        var body = new Bone("body", -1, new(0, -20), default, -1, 0);
        Animation[] all =
        [
            Move("Idle", 1600, true, BoneChannel.Squash, (0, 1), (800, 1.03f)),
            Move("Idle_Basic", 1600, true, BoneChannel.Squash, (0, 1), (800, 1.03f)),
            Move("Run", 400, true, BoneChannel.Y, (0, 0), (200, -24)),
            Move("Attack", 560, false, BoneChannel.X, (0, 0), (120, -20), (190, 50), (560, 0)),
            Move("Attack_Critical", 560, false, BoneChannel.X, (0, 0), (120, -30), (190, 70), (560, 0)),
            Move("Level_Up", 900, false, BoneChannel.Y, (0, 0), (450, -60), (900, 0)),
            Move("Damage", 300, false, BoneChannel.Squash, (0, 1), (90, .85f), (300, 1)),
            Move("Die", 500, false, BoneChannel.Alpha, (0, 1), (500, 0)),
        ];
        return new(1 / .4f, Vector2.One, new(-100, -260, 200, 270), [], [new("Char_1", [body], [new(0, "", [])])], all);
    }

    /// <summary>
    /// Names that begin with "Attack" get an event at 190 ms, the very key where both attacks reach
    /// furthest forward (50 and 70); shift one and the other must follow. The track finds its bone
    /// by the id "body".
    /// </summary>
    static Animation Move(string name, float duration, bool loop, BoneChannel channel, params (float Time, float Value)[] keys) =>
        new(name, duration, loop, name.StartsWith("Attack", StringComparison.Ordinal) ? [new(190, "Attack")] : [],
            [new("body", channel, [.. keys.Select(k => new CurveKey(k.Time, k.Value))])], []);

    /// <summary>
    /// Feet are at 0,0 and y runs down, so the body reaches from -220 to 0. One paint serves all:
    /// filled shape, then its outline, then the eyes, filled in the outline's colour.
    /// </summary>
    static SKPicture Draw()
    {
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(new(-100, -250, 100, 10), useRTree: true);
        using var paint = new SKPaint { IsAntialias = true, Color = SKColor.Parse("#F2DFBE") };
        canvas.DrawRoundRect(new(-70, -220, 70, 0), 60, 60, paint);
        (paint.Style, paint.StrokeWidth, paint.Color) = (SKPaintStyle.Stroke, 5, SKColor.Parse("#6A4A5A"));
        canvas.DrawRoundRect(new(-70, -220, 70, 0), 60, 60, paint);
        paint.Style = SKPaintStyle.Fill;
        canvas.DrawOval(-26, -130, 9, 16, paint);
        canvas.DrawOval(26, -130, 9, 16, paint);
        return recorder.EndRecording();
    }
}
