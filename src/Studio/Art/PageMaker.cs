using Engine;
using SkiaSharp;

namespace Studio;

/// <summary>Turns drawings into the pages of a bundle, in every size in which the game may need them.</summary>
static class PageMaker
{
    /// <summary>One picture for a page: what it covers of its drawing, and how it is drawn.</summary>
    public sealed record Shot(SKRectI Area, Action<SKCanvas> Draw);

    /// <summary>Packs the shots on one page, adds its pictures and answers where each shot lies, in units.</summary>
    public static SKRectI[] Add(BundleWriter bundle, string name, IReadOnlyList<Shot> shots, Picture kind)
    {
        const int gap = 2; // a pixel in the smallest size
        var (places, size) = Packer.Pack([.. shots.Select(s => new SKSizeI(Even(s.Area.Width) + gap, Even(s.Area.Height) + gap))]);
        foreach (float step in kind.Steps)
        {
            using var bitmap = new SKBitmap((int)(size.Width * step), (int)(size.Height * step));
            using (var canvas = new SKCanvas(bitmap))
                for (int i = 0; i < shots.Count; i++)
                {
                    canvas.Save();
                    canvas.Scale(step);
                    canvas.Translate(places[i].X - shots[i].Area.Left, places[i].Y - shots[i].Area.Top);
                    canvas.ClipRect(shots[i].Area);
                    shots[i].Draw(canvas);
                    canvas.Restore();
                }
            bundle.Add(AssetKind.Picture, Page.Asset(name, step), kind.Encode(bitmap, step));
        }
        return [.. shots.Select((s, i) => SKRectI.Create(places[i].X, places[i].Y, s.Area.Width, s.Area.Height))];
    }

    static int Even(int n) => n + (n & 1);

    /// <summary>What a piece really covers, with a clear margin so that its edges stay smooth when it turns.</summary>
    public static SKRectI Covered(SKPicture picture)
    {
        const int margin = 2, farthest = 2400;
        var area = SKRectI.Ceiling(SKRect.Intersect(picture.CullRect, new(-farthest, -farthest, farthest, farthest)), outwards: true);
        if (area.Width <= 0 || area.Height <= 0) return default;
        using var bitmap = new SKBitmap(new SKImageInfo(area.Width, area.Height, SKColorType.Alpha8));
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Translate(-area.Left, -area.Top);
            canvas.DrawPicture(picture);
        }
        var pixels = bitmap.GetPixelSpan();
        int stride = bitmap.RowBytes, left = area.Width, top = -1, right = 0, bottom = 0;
        for (int y = 0; y < area.Height; y++)
        {
            var row = pixels.Slice(y * stride, area.Width);
            int first = row.IndexOfAnyExcept((byte)0);
            if (first < 0) continue;
            if (top < 0) top = y;
            (left, right, bottom) = (Math.Min(left, first), Math.Max(right, row.LastIndexOfAnyExcept((byte)0) + 1), y + 1);
        }
        return top < 0 ? default : new(area.Left + left - margin, area.Top + top - margin, area.Left + right + margin, area.Top + bottom + margin);
    }
}

/// <summary>How a kind of picture is stored: its sizes in pixels for one unit, and how closely it is kept (100: exactly).</summary>
sealed record Picture(float[] Steps, float Quality)
{
    public byte[] Encode(SKBitmap bitmap, float step)
    {
        const float effort = 20;
        float quality = step > 1 ? Quality - 18 : Quality; // in the large size nobody sees a single pixel
        using var pixels = bitmap.PeekPixels()!;
        using var data = pixels.Encode(quality >= 100 ? new(SKWebpEncoderCompression.Lossless, effort) : new SKWebpEncoderOptions(SKWebpEncoderCompression.Lossy, quality));
        return data!.ToArray();
    }
}
