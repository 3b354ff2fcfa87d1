using System.Numerics;
using SkiaSharp;

namespace Engine;

public sealed partial class Sprite
{
    (SKImage Of, SKRect Source, SKImage Part)? cut;

    protected override void OnDestroyed() => cut?.Part.Dispose();

    protected internal override void Paint(Painter on)
    {
        if (fill <= 0 || Picture is not { } own || own.Page.Image is not { } page) return;
        SKRect area = Node.Area;
        if (fill < 1)
        {
            on.Canvas.Save();
            Clip(on.Canvas, area);
        }
        if (offset != default || tiles != Vector2.One) PaintRepeated(on, own, page, area);
        else if (own.Slice is { } slice) PaintSliced(on, own, slice, area);
        else on.Picture(page, own.Source, area, Colour);
        if (fill < 1) on.Canvas.Restore();
    }

    void Clip(SKCanvas canvas, SKRect area)
    {
        if (fillKind is FillKind.Clockwise or FillKind.CounterClockwise)
        {
            float radius = area.Width + area.Height, angle = 360 * fill * (fillKind == FillKind.Clockwise ? 1 : -1);
            using var builder = new SKPathBuilder();
            builder.MoveTo(area.MidX, area.MidY);
            builder.ArcTo(new(area.MidX - radius, area.MidY - radius, area.MidX + radius, area.MidY + radius), -90, angle, false);
            builder.Close();
            using SKPath wedge = builder.Detach();
            canvas.ClipPath(wedge, antialias: true);
            return;
        }
        switch (fillKind)
        {
            case FillKind.Right: area.Right = area.Left + area.Width * fill; break;
            case FillKind.Left: area.Left = area.Right - area.Width * fill; break;
            case FillKind.Up: area.Top = area.Bottom - area.Height * fill; break;
            case FillKind.Down: area.Bottom = area.Top + area.Height * fill; break;
        }
        canvas.ClipRect(area, antialias: true);
    }

    // The edges keep their size; an area that is smaller than they are makes them smaller together.
    void PaintSliced(Painter on, SpriteImage own, Slice slice, SKRect area)
    {
        SKRect from = own.Source;
        float pixels = own.Page.Scale, part = Math.Min(1, Math.Min(area.Width / (slice.Left + slice.Right), area.Height / (slice.Top + slice.Bottom)));
        ReadOnlySpan<float> fromX = [from.Left, from.Left + slice.Left * pixels, from.Right - slice.Right * pixels, from.Right];
        ReadOnlySpan<float> fromY = [from.Top, from.Top + slice.Top * pixels, from.Bottom - slice.Bottom * pixels, from.Bottom];
        ReadOnlySpan<float> toX = [area.Left, area.Left + slice.Left * part, area.Right - slice.Right * part, area.Right];
        ReadOnlySpan<float> toY = [area.Top, area.Top + slice.Top * part, area.Bottom - slice.Bottom * part, area.Bottom];
        for (int y = 0; y < 3; y++)
            for (int x = 0; x < 3; x++)
            {
                var source = new SKRect(fromX[x], fromY[y], fromX[x + 1], fromY[y + 1]);
                var target = new SKRect(toX[x], toY[y], toX[x + 1], toY[y + 1]);
                if (source.Width > 0 && source.Height > 0 && target.Width > 0 && target.Height > 0) on.Picture(own.Page.Image!, source, target, Colour);
            }
    }

    void PaintRepeated(Painter on, SpriteImage own, SKImage page, SKRect area)
    {
        if (cut is not var (of, source, part) || of != page || source != own.Source)
        {
            cut?.Part.Dispose();
            part = page.Subset(SKRectI.Round(own.Source))!;
            cut = (page, own.Source, part);
        }
        float width = area.Width / tiles.X, height = area.Height / tiles.Y;
        SKMatrix place = SKMatrix.CreateScaleTranslation(width / part.Width, height / part.Height, area.Left - offset.X * width, area.Bottom + offset.Y * height);
        on.Pattern(part, place, area, Colour);
    }
}
