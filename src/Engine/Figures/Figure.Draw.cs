using System.Numerics;
using SkiaSharp;

namespace Engine;

public sealed partial class Figure
{
    static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);
    readonly SKPaint paint = new(), shining = new();
    MemoryCanvas? memory;
    Task? decoding;

    /// <summary>Pixels of its picture for one unit, as it was drawn last.</summary>
    internal float Detail { get; private set; }

    /// <summary>Decodes the picture beside the game, for a figure that will soon be seen.</summary>
    internal Task Decode(float detail) => Task.Run(() => look.Page?.ImageFor(detail, out _));

    /// <summary>Whether it can be drawn here at once. Otherwise its picture is decoded beside the game from now on.</summary>
    internal bool IsReady(SKCanvas canvas)
    {
        Detail = DetailOn(canvas.TotalMatrix);
        if (look.Page?.Has(Detail) != false) return true;
        if (decoding is not { IsCompleted: false }) decoding = Decode(Detail);
        return false;
    }

    float DetailOn(in SKMatrix total) => Data.Scale * shared.Skeleton.Size * MathF.Sqrt(MathF.Abs(total.ScaleX * total.ScaleY - total.SkewX * total.SkewY));

    /// <summary>Draws the figure with its feet at 0,0, in units of the screen, y down.</summary>
    public void Draw(SKCanvas canvas)
    {
        if (Alpha <= 0) return;
        float size = Data.Scale * shared.Skeleton.Size, pixels = 1;
        var total = canvas.TotalMatrix;
        Detail = DetailOn(total);
        var image = look.Page?.ImageFor(Detail, out pixels);
        if (image == null && look.Pictures == null) return;

        Pose();
        var here = Matrix3x2.CreateScale(Mirrored ? -size : size, size);
        if (image != null && canvas.Context == null)
        {
            here *= new Matrix3x2(total.ScaleX, total.SkewY, total.SkewX, total.ScaleY, total.TransX, total.TransY);
            (memory ??= new()).Begin(image, canvas.DeviceClipBounds);
            for (int i = 0; i < look.Pieces.Length; i++)
                if (Shows(i)) memory.Add(look.Pieces[i], pixels, poses[look.Pieces[i].Bone] * here, Cover(i));
            memory.End(canvas, Alpha, Math.Clamp(Flash, 0, 1));
            return;
        }
        bool asOne = Alpha < 1 || Flash > 0;
        if (asOne) canvas.SaveLayer(Shining());
        for (int i = 0; i < look.Pieces.Length; i++)
        {
            if (!Shows(i)) continue;
            ref readonly var piece = ref look.Pieces[i];
            var m = poses[piece.Bone] * here;
            canvas.Save();
            canvas.Concat(new SKMatrix(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1));
            float cover = Cover(i);
            if (image != null) canvas.DrawImage(image, piece.On(pixels), piece.Figure, Smooth, Faded(cover));
            else canvas.DrawPicture(look.Pictures![i], cover < 1 ? Faded(cover) : null);
            canvas.Restore();
        }
        if (asOne) canvas.Restore();
    }

    /// <summary>For the whole figure: its opacity, and the white of a flash.</summary>
    SKPaint Shining()
    {
        if (Flash <= 0) return Faded(Alpha);
        byte light = (byte)(255 * Math.Min(Flash, 1));
        using var filter = SKColorFilter.CreateBlendMode(SKColors.White.WithAlpha(light), SKBlendMode.SrcATop);
        shining.ColorFilter = filter;
        shining.Color = SKColors.White.WithAlpha((byte)(255 * Alpha + .5f));
        return shining;
    }

    float Cover(int piece) => Math.Min(alphas[look.Pieces[piece].Bone], 1);

    SKPaint Faded(float alpha)
    {
        paint.Color = SKColors.White.WithAlpha((byte)(255 * alpha + .5f));
        return paint;
    }

    bool Shows(int i)
    {
        ref readonly var piece = ref look.Pieces[i];
        if (piece.Slot >= 0 && (look.Of(playing).State(piece.Slot, time) & piece.States) == 0) return false;
        return alphas[piece.Bone] > .01f && (look.Pictures != null || piece.Page.Width > 0);
    }
}
