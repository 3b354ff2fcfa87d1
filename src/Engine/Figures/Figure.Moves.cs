using System.Numerics;
using SkiaSharp;

namespace Engine;

public sealed partial class Figure
{
    /// <summary>Part of a pixel by which something may move unnoticed.</summary>
    const float Unnoticed = .5f;

    readonly Matrix3x2[] seenPoses;
    readonly float[] seenCovers;

    /// <summary>Whether anybody can see that it looks different than when this was last true.</summary>
    internal bool HasMoved()
    {
        Pose();
        if (!IsDifferent()) return false;
        poses.CopyTo(seenPoses, 0);
        for (int i = 0; i < seenCovers.Length; i++) seenCovers[i] = Seen(i);
        return true;
    }

    bool IsDifferent()
    {
        float far = Unnoticed / Detail;
        for (int i = 0; i < seenCovers.Length; i++)
        {
            float cover = Seen(i);
            if (MathF.Abs(cover - seenCovers[i]) > .01f || cover > 0 && Way(look.Pieces[i]) > far * far) return true;
        }
        return false;
    }

    float Seen(int piece) => Shows(piece) ? Cover(piece) : 0;

    /// <summary>How far the corner of a piece has gone that has gone farthest, squared.</summary>
    float Way(in Look.Drawn piece)
    {
        Matrix3x2 change = poses[piece.Bone] - seenPoses[piece.Bone];
        SKRect area = piece.Figure;
        return MathF.Max(MathF.Max(At(area.Left, area.Top), At(area.Right, area.Top)), MathF.Max(At(area.Left, area.Bottom), At(area.Right, area.Bottom)));

        float At(float x, float y) => Vector2.Transform(new(x, y), change).LengthSquared();
    }
}
