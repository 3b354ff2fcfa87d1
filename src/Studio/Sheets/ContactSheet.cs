/*
 * Save renders each picture into a cell of its own, places the cells from left to right in rows
 * and writes the sheet as a PNG. Cells share one height but not one width, so a row may hold fewer
 * or more than the given columns.
 */
using SkiaSharp;

namespace Studio;

/// <summary>One picture of a sheet: the part that it shows, how it is drawn, and what is written below.</summary>
sealed record Shown(string Label, SKRect Frame, Action<SKCanvas> Draw);

/// <summary>Lays pictures out in rows, as many of the usual width as there are columns.</summary>
static class ContactSheet
{
    const int Gap = 8, Text = 18;
    static readonly SKColor Page = SKColor.Parse("#2B1C50"), Board = SKColor.Parse("#5F3A70"), Ink = SKColor.Parse("#FFF9EA");

    public static void Save(IReadOnlyList<Shown> all, string file, int size, int columns)
    {
        var cells = new SKImage[all.Count];
        // Each turn writes only its own slot, so the order stays that of the list.
        Parallel.For(0, all.Count, i => cells[i] = Render(all[i], size));
        // Size 100 and 4 columns give 4 * 108 + 8 = 440. A wider cell widens the sheet, so that
        // each fits into a row. Max needs at least one picture.
        int width = Math.Max(columns * (size + Gap), cells.Max(c => c.Width) + Gap) + Gap, height = size + Text + Gap;
        var places = new SKPointI[cells.Length];
        var next = new SKPointI(Gap, Gap);
        for (int i = 0; i < cells.Length; i++)
        {
            if (next.X + cells[i].Width > width) next = new(Gap, next.Y + height);
            places[i] = next;
            next.X += cells[i].Width + Gap;
        }
        using var surface = SKSurface.Create(new SKImageInfo(width, next.Y + height));
        surface.Canvas.Clear(Page);
        for (int i = 0; i < cells.Length; i++) surface.Canvas.DrawImage(cells[i], places[i].X, places[i].Y, default(SKSamplingOptions));
        using var picture = surface.Snapshot();
        using var stream = File.Create(file);
        picture.Encode(SKEncodedImageFormat.Png, 100)!.SaveTo(stream);
    }

    static SKImage Render(Shown shown, int size)
    {
        // Fits the height, but caps the width at three sizes: a frame of 400 by 100 at size 100 is
        // scaled by 0.75.
        float scale = Math.Min(size / shown.Frame.Height, 3 * size / shown.Frame.Width);
        using var surface = SKSurface.Create(new SKImageInfo((int)(shown.Frame.Width * scale) + 1, size + Text));
        var canvas = surface.Canvas;
        canvas.Clear(Board);
        canvas.Save();
        canvas.Scale(scale);
        // Comes after Scale, so the offset counts in the frame's own units and its corner lands at
        // 0, 0.
        canvas.Translate(-shown.Frame.Left, -shown.Frame.Top);
        shown.Draw(canvas);
        canvas.Restore();
        using var paint = new SKPaint { IsAntialias = true, Color = Page };
        // Drawn after the picture, to cover what reaches below its frame into the label.
        canvas.DrawRect(0, size, surface.Canvas.DeviceClipBounds.Width, Text, paint);
        paint.Color = Ink;
        using var font = new SKFont(SKTypeface.Default, Text * .72f);
        canvas.DrawText(shown.Label, 2, size + Text * .75f, SKTextAlign.Left, font, paint);
        return surface.Snapshot();
    }
}
