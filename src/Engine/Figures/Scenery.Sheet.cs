using SkiaSharp;

namespace Engine;

public sealed partial class Scenery
{
    /// <summary>Neighbouring rows of a sheet. They are all solid, which the picture says itself, or none is.</summary>
    readonly record struct Band(SKImage Image, int Top)
    {
        public bool IsSolid => Image.AlphaType == SKAlphaType.Opaque;

        public int Bottom => Top + Image.Height;

        /// <summary>The same rows without those from one to another, which are copied so that the memory of the rest is free.</summary>
        public IEnumerable<Band> Without(int from, int to)
        {
            if (from >= Bottom || to <= Top || from >= to) return [this];
            Band[] rest = [.. Part(Top, from), .. Part(to, Bottom)];
            Image.Dispose();
            return rest;
        }

        IEnumerable<Band> Part(int from, int to)
        {
            if (from >= to) yield break;
            using var all = Image.PeekPixels();
            yield return Copy(all, from - Top, to - from, Image.AlphaType, from);
        }

        public static Band Copy(SKPixmap all, int row, int rows, SKAlphaType alpha, int top) =>
            new(SKImage.FromPixelCopy(new SKImageInfo(all.Width, rows, all.ColorType, alpha), all.GetPixels(0, row), all.RowBytes), top);
    }

    /// <summary>A sheet in a canvas's own pixels: it is then only copied, which costs next to nothing.</summary>
    sealed record Fit(Band[] Bands, float Scale);

    /// <summary>A picture and where it lies in the land.</summary>
    sealed record Sheet(Page Page, SKRect OnPage, SKPoint Place)
    {
        Task<Fit?>? fitting;
        float wanted;

        /// <summary>As it is drawn now; none before the first time and without a picture.</summary>
        public Fit? Fit { get; private set; }

        /// <summary>No gap is left when it is repeated.</summary>
        public bool IsEndless => OnPage.Width >= Width;

        /// <summary>Fits it to a canvas. While the canvas's scale changes it stays as it was, and the new one is made beside the game.</summary>
        /// <param name="scale">The canvas's pixels for one unit.</param>
        /// <param name="grain">How rough its paper is.</param>
        /// <returns>Whether it is another one than before.</returns>
        public bool FitTo(float scale, float grain)
        {
            var before = Fit;
            if (Fit == null) Fit = Make(scale, grain);
            else if (fitting is { IsCompleted: true })
            {
                if (fitting.Result is { } done)
                {
                    Release();
                    Fit = done;
                }
                fitting = null;
            }
            else if (scale != Fit.Scale && scale == wanted) fitting ??= Begin(scale, grain);
            wanted = scale;
            return Fit != before;
        }

        Task<Fit?> Begin(float scale, float grain) => Task.Run(() => Make(scale, grain));

        Fit? Make(float scale, float grain)
        {
            if (Page.ImageFor(scale, out float pixels) is not { } image) return null;
            var size = new SKImageInfo((int)MathF.Ceiling(OnPage.Width * scale), (int)MathF.Ceiling(OnPage.Height * scale));
            using var surface = SKSurface.Create(size);
            // Full pixels up to the edge, where the next copy begins.
            surface.Canvas.DrawImage(image, Source(pixels), SKRect.Create(size.Width, size.Height), Smooth);
            Grain.Lay(surface.Canvas, SKRect.Create(size.Width, size.Height), grain);
            Page.Release();
            using var made = surface.PeekPixels();
            return new([.. Cut(made)], scale);
        }

        /// <summary>Solid rows are quicker to copy and hide what lies behind them. Empty ones are left out.</summary>
        static IEnumerable<Band> Cut(SKPixmap all)
        {
            for (int top = 0, end; top < all.Height; top = end)
            {
                SKAlphaType? kind = KindOf(all, top);
                for (end = top + 1; end < all.Height && KindOf(all, end) == kind;) end++;
                if (kind is { } alpha) yield return Band.Copy(all, top, end - top, alpha, top);
            }
        }

        static SKAlphaType? KindOf(SKPixmap all, int row)
        {
            var pixels = all.GetPixelSpan<uint>(0, row)[..all.Width];
            return !pixels.ContainsAnyInRange(0u, 0xFEFFFFFF) ? SKAlphaType.Opaque : pixels.ContainsAnyExcept(0u) ? SKAlphaType.Premul : null;
        }

        /// <summary>Lets go of the rows that another sheet before it hides wherever both have come to.</summary>
        public void LeaveOut(Sheet before)
        {
            const int rounding = 2; // the land's place may move a sheet by a pixel against another
            if (!before.IsEndless || Fit is not { } fit || before.Fit is not { } other || other.Scale != fit.Scale) return;
            int lower = (int)MathF.Round((before.Place.Y - Place.Y) * fit.Scale);
            Band[] bands = fit.Bands;
            foreach (var solid in other.Bands.Where(b => b.IsSolid))
                bands = [.. bands.SelectMany(b => b.Without(lower + solid.Top + rounding, lower + solid.Bottom - rounding))];
            Fit = fit with { Bands = bands };
        }

        public SKRect Source(float pixels) => new(OnPage.Left * pixels, OnPage.Top * pixels, OnPage.Right * pixels, OnPage.Bottom * pixels);

        public void Release()
        {
            foreach (var band in Fit?.Bands ?? []) band.Image.Dispose();
            Fit = null;
        }
    }
}
