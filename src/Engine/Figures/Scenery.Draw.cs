using SkiaSharp;

namespace Engine;

public sealed partial class Scenery
{
    static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear), Exact = new(SKFilterMode.Nearest);
    readonly SKPaint paint = new();
    bool ready;

    /// <summary>A picture and where it lies in the land.</summary>
    sealed record Sheet(Page Page, SKRect OnPage, SKPoint Place)
    {
        sealed record Fit(SKImage Image, float Scale);

        Fit? fitted;
        Task<Fit?>? fitting;
        float wanted;

        /// <summary>
        /// The picture in the canvas's pixels: it is then only copied, which costs next to nothing. While the canvas's scale changes it is
        /// the one of before, and the new one is made beside the game.
        /// </summary>
        /// <param name="grain">How rough its paper is.</param>
        /// <param name="stretch">How much larger it is to be drawn.</param>
        public SKImage? Fitted(float scale, float grain, out float stretch)
        {
            if (fitted == null) fitted = Make(scale, grain);
            else if (fitting is { IsCompleted: true })
            {
                if (fitting.Result is { } done)
                {
                    fitted.Image.Dispose();
                    fitted = done;
                }
                fitting = null;
            }
            else if (scale != fitted.Scale && scale == wanted) fitting ??= Begin(scale, grain);
            wanted = scale;
            stretch = scale / (fitted?.Scale ?? scale);
            return fitted?.Image;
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
            return new(surface.Snapshot(), scale);
        }

        public SKRect Source(float pixels) => new(OnPage.Left * pixels, OnPage.Top * pixels, OnPage.Right * pixels, OnPage.Bottom * pixels);

        public void Release()
        {
            fitted?.Image.Dispose();
            fitted = null;
        }
    }

    /// <summary>Something small that moves by itself.</summary>
    sealed record Living(Sheet Sheet, string Move, SKPoint Pivot, int Number);

    sealed record Layer(string Name, float Share, float Grain)
    {
        public Sheet? Still { get; set; }
        public List<Living> Life { get; } = [];
    }

    /// <summary>Frees the land's pictures; they come back when it is drawn again.</summary>
    public void Release()
    {
        foreach (var layer in layers) layer.Still?.Release();
        ready = false;
    }

    /// <summary>Fits all sheets at once, side by side: it happens while everybody waits for the land.</summary>
    void Prepare(float scale)
    {
        Parallel.ForEach(layers, layer => layer.Still?.Fitted(scale, layer.Grain, out _));
        ready = true;
    }

    void Draw(SKCanvas canvas, int from, int to, float walked, float time)
    {
        var total = canvas.TotalMatrix;
        float scale = total.ScaleX;
        if (!ready) Prepare(scale);
        for (int i = from; i < to; i++)
        {
            var layer = layers[i];
            float x = -Left - walked * layer.Share % Width;
            if (layer.Still is { } still && still.Fitted(scale, layer.Grain, out float stretch) is { } image) Repeat(canvas, image, stretch, still.Place, x, total);
            foreach (var living in layer.Life) Draw(canvas, living, x, time);
        }
    }

    /// <summary>Copies a sheet onto whole pixels, as often as it is seen.</summary>
    static void Repeat(SKCanvas canvas, SKImage image, float stretch, SKPoint place, float x, in SKMatrix total)
    {
        canvas.Save();
        canvas.ResetMatrix();
        float top = MathF.Round(total.TransY + place.Y * total.ScaleY), width = image.Width * stretch, height = image.Height * stretch;
        for (float at = x + place.X; at < 1080 + Beside; at += Width)
        {
            float left = MathF.Round(total.TransX + at * total.ScaleX);
            if (left + width > 0) canvas.DrawImage(image, SKRect.Create(left, top, width, height), stretch == 1 ? Exact : Smooth);
        }
        canvas.Restore();
    }

    /// <summary>Goes on with one colour where the land has no pictures.</summary>
    void Fill(SKCanvas canvas, SKColor colour, float top, float bottom)
    {
        paint.Color = colour;
        canvas.DrawRect(-Beside, top, 1080 + 2 * Beside, bottom - top, paint);
    }

    void Draw(SKCanvas canvas, Living living, float x, float time)
    {
        var sheet = living.Sheet;
        float at = x + living.Pivot.X;
        if (at < -200 - Beside) at += Width;
        if (at > 1280 + Beside || sheet.Page.ImageFor(canvas.TotalMatrix.ScaleX, out float pixels) is not { } image) return;
        float phase = time + living.Number * 1.7f, wave = MathF.Sin(phase * 1.9f), slow = MathF.Sin(phase * .6f), alpha = 1;
        canvas.Save();
        canvas.Translate(at, living.Pivot.Y);
        switch (living.Move)
        {
            case "swing": canvas.RotateDegrees(3 * wave); break;
            case "sway": canvas.RotateDegrees(.7f * slow, 0, -900); break;
            case "drift": canvas.Translate(9 * slow, 7 * MathF.Sin(phase * .9f)); break;
            case "turn": canvas.RotateDegrees(phase * 9 % 360); break;
            case "back": canvas.RotateDegrees(-phase * 9 % 360); break;
            case "twinkle": alpha = .62f + .38f * MathF.Sin(phase * 2.3f); break;
            case "flicker": canvas.Scale(1, 1 + .05f * wave * MathF.Sin(phase * 7)); alpha = .94f + .06f * MathF.Sin(phase * 9); break;
            case "fly": canvas.Translate((phase * 26 + 400) % 1500 - 700 - at + 540, 18 * slow); canvas.Scale(1, .75f + .35f * MathF.Sin(phase * 8)); break;
        }
        paint.Color = SKColors.White.WithAlpha((byte)(255 * alpha));
        canvas.DrawImage(image, sheet.Source(pixels), SKRect.Create(sheet.Place.X - living.Pivot.X, sheet.Place.Y - living.Pivot.Y, sheet.OnPage.Width, sheet.OnPage.Height), Smooth, paint);
        canvas.Restore();
    }
}
