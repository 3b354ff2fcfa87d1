/*
 * Paints a sprite's picture into its node, stretched or repeated, and tells which area it surely
 * covers. Paint first clips to the filled part, then either hands the picture to the painter or
 * repeats a piece cut from its page. That piece is kept between paintings and belongs to the
 * sprite, which disposes it when it is replaced or the sprite is destroyed.
 */
using System.Numerics;
using SkiaSharp;

namespace Engine;

public sealed partial class Sprite
{
    PrintSize before;
    (SKImage Of, SKRect Source, SKImage Part)? cut;

    protected override void OnDestroyed() => cut?.Part.Dispose();

    // Without its edges a panel's picture is often solid, a small one is not worth the question.
    protected internal override SKRect Solid
    {
        get
        {
            const float least = 300;
            if (Node.Width < least || Node.Height < least || fill < 1 || tiles != Vector2.One || offset != default || Colour.Alpha < 255) return default;
            if (Picture is not { } own || !Host.Service<Pictures>().IsSolid(own)) return default;
            SKRect area = Node.Area;
            // Sliced edges are left out, as they may be see-through: a node 400 wide with edges of
            // 20 counts as solid over 360.
            return own.Slice is { } s ? new(area.Left + s.Left, area.Top + s.Top, area.Right - s.Right, area.Bottom - s.Bottom) : area;
        }
    }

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
        else on.Sprite(own, area, Colour, ref before);
        if (fill < 1) on.Canvas.Restore();
    }

    void Clip(SKCanvas canvas, SKRect area)
    {
        if (fillKind is FillKind.Clockwise or FillKind.CounterClockwise)
        {
            // Width plus height reaches beyond the corners from the middle, so the arc itself
            // never cuts the area. The wedge starts at the top (-90); a fill of 0.25 sweeps 90
            // degrees.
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

    void PaintRepeated(Painter on, SpriteImage own, SKImage page, SKRect area)
    {
        // Cut anew only when the page's image or the place in it has changed.
        if (cut is not var (of, source, part) || of != page || source != own.Source)
        {
            cut?.Part.Dispose();
            part = page.Subset(SKRectI.Round(own.Source))!;
            cut = (page, own.Source, part);
        }
        float width = area.Width / tiles.X, height = area.Height / tiles.Y;
        // With 4 tiles over 200 units, each is 50 wide, and an offset of 0.25 moves the pattern
        // 12.5 to the left. Vertically it starts from the bottom edge and moves down, since y
        // grows downwards here while Offset counts from the lower left corner.
        SKMatrix place = SKMatrix.CreateScaleTranslation(width / part.Width, height / part.Height, area.Left - offset.X * width, area.Bottom + offset.Y * height);
        on.Pattern(part, place, area, Colour);
    }
}
