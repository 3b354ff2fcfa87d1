using System.Numerics;
using SkiaSharp;

namespace Engine;

public sealed partial class Figure
{
    static readonly SKSamplingOptions Sampling = new(SKFilterMode.Linear);
    readonly SKPaint paint = new();

    /// <summary>Draws the figure with its feet at 0,0, in units of the screen, y down.</summary>
    public void Draw(SKCanvas canvas)
    {
        if (Alpha <= 0) return;
        float size = Data.Scale * shared.Skeleton.Size, pixels = 1;
        var total = canvas.TotalMatrix;
        float detail = size * MathF.Sqrt(MathF.Abs(total.ScaleX * total.ScaleY - total.SkewX * total.SkewY));
        var image = look.Page?.ImageFor(detail, out pixels);
        if (image == null && look.Pictures == null) return;

        Pose();
        var here = Matrix3x2.CreateScale(Mirrored ? -size : size, size);
        var motion = look.Of(playing);
        for (int i = 0; i < look.Pieces.Length; i++)
        {
            ref readonly var piece = ref look.Pieces[i];
            if (piece.Slot >= 0 && (motion.State(piece.Slot, time) & piece.States) == 0) continue;
            float alpha = Math.Min(alphas[piece.Bone], 1) * Alpha;
            if (alpha <= .01f) continue;
            var m = poses[piece.Bone] * here;
            canvas.Save();
            canvas.Concat(new SKMatrix(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1));
            paint.Color = SKColors.White.WithAlpha((byte)(255 * alpha));
            if (image == null) canvas.DrawPicture(look.Pictures![i], alpha < 1 ? paint : null);
            else if (piece.Page.Width > 0)
            {
                var from = new SKRect(piece.Page.Left * pixels, piece.Page.Top * pixels, piece.Page.Right * pixels, piece.Page.Bottom * pixels);
                canvas.DrawImage(image, from, piece.Figure, Sampling, paint);
            }
            canvas.Restore();
        }
    }
}
