using Engine;
using SkiaSharp;

namespace Studio;

/// <summary>Pictures that are cut from a figure: head, bust, and the whole of it for cards.</summary>
sealed class Portraits(Jointed figure, int skin)
{
    readonly Figure pose = new(figure.Data, figure.Skeleton.Skins[skin].Name);

    /// <summary>The head in a circle, for portrait rings and cells.</summary>
    public Cut Head(string name, float size = 120) => new(name, new(size, size), canvas =>
    {
        using var round = new SKPathBuilder();
        round.AddOval(new(1, 1, size - 1, size - 1));
        canvas.ClipPath(round.Detach(), antialias: true);
        var face = Face;
        Show(canvas, face, SKRect.Create(size, size));
    });

    /// <summary>Head and shoulders, cut off below.</summary>
    public Cut Bust(string name, float width, float height) => new(name, new(width, height), canvas =>
    {
        var face = Face;
        face.Offset(0, face.Height * .16f);
        face.Inflate(face.Width * .1f, face.Height * .1f);
        canvas.ClipRect(new(0, 0, width, height));
        Show(canvas, face, new(0, 0, width, height));
    });

    /// <summary>The whole figure on its shadow, as large as the given part of the picture lets it be.</summary>
    public Cut Whole(string name, SKSize size, SKRect within) => new(name, size, canvas =>
    {
        var covered = pose.Covered;
        covered.Bottom = Math.Max(covered.Bottom, 6);
        float scale = Math.Min(within.Width / covered.Width, within.Height / covered.Height);
        canvas.Translate(within.MidX - covered.MidX * scale, within.Bottom - covered.Bottom * scale);
        canvas.Scale(scale);
        using var shadow = new SKPaint { IsAntialias = true, Color = SKColor.Parse("#5A140A2A"), MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 5) };
        canvas.DrawOval(0, 0, 88, 13, shadow);
        pose.Draw(canvas);
    });

    /// <summary>A square around the face: the head without what rises from it or hangs down.</summary>
    SKRect Face
    {
        get
        {
            var eyes = Around(figure.Skins[skin].Where(p => p.State.StartsWith("eyes:open", StringComparison.Ordinal)));
            var head = Around(figure.Skins[skin].Where(p => p.Bone == "head"));
            if (eyes.IsEmpty) eyes = head;
            float side = Math.Clamp(Math.Max(head.Width, head.Height) * 1.04f, eyes.Width * 1.7f, eyes.Width * 2.7f);
            return SKRect.Create(eyes.MidX - side / 2, eyes.MidY - side * .56f, side, side);
        }
    }

    static SKRect Around(IEnumerable<Painted> pieces) => pieces.Select(p => (SKRect)PageMaker.Covered(p.Picture)).Where(r => r.Width > 0)
        .Aggregate(SKRect.Empty, (all, r) => all.IsEmpty ? r : SKRect.Union(all, r));

    void Show(SKCanvas canvas, SKRect part, SKRect target)
    {
        float scale = Math.Max(target.Width / part.Width, target.Height / part.Height);
        canvas.Translate(target.MidX, target.MidY);
        canvas.Scale(scale);
        canvas.Translate(-part.MidX, -part.MidY);
        pose.Draw(canvas);
    }
}
