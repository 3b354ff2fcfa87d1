/*
 * Bounds the posed figure by carrying the rectangle of each piece whose bone isn't faded out
 * through that bone's pose and the figure's scale, then joining them.
 */
using System.Numerics;
using SkiaSharp;

namespace Engine;

public sealed partial class Figure
{
    /// <summary>All that the figure covers in its present pose, feet at 0,0, in units of the screen, y down.</summary>
    public SKRect Covered
    {
        get
        {
            // Must come first: it brings alphas and poses up to date.
            Pose();
            float size = Data.Scale * shared.Skeleton.Size;
            Matrix3x2 here = Matrix3x2.CreateScale(Mirrored ? -size : size, size);
            SKRect all = default;
            for (int i = 0; i < look.Pieces.Length; i++)
            {
                ref readonly Look.Drawn piece = ref look.Pieces[i];
                if (alphas[piece.Bone] <= .01f) continue;
                Matrix3x2 m = poses[piece.Bone] * here;
                SKRect own = new SKMatrix(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1).MapRect(look.Pictures?[i].CullRect ?? piece.Figure);
                // The first rectangle replaces the empty one, as a union would pull in 0,0.
                if (own.Width > 0) all = all.IsEmpty ? own : SKRect.Union(all, own);
            }
            return all;
        }
    }
}
