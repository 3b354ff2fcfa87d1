using SkiaSharp;

namespace Engine;

public sealed partial class Scenery
{
    static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear), Exact = new(SKFilterMode.Nearest);
    readonly SKPaint paint = new();
    volatile bool ready;
    Task? preparing;

    /// <summary>Something small that moves by itself.</summary>
    sealed record Living(Sheet Sheet, string Move, SKPoint Pivot, int Number)
    {
        /// <summary>Farther than swinging, swaying, drifting and flickering carry anything.</summary>
        const float Sway = 16;

        /// <summary>All that it may cover, from its pivot, wherever it flies.</summary>
        public SKRect Reach { get; } = ReachOf(SKRect.Create(Sheet.Place - Pivot, Sheet.OnPage.Size), Move);

        static SKRect ReachOf(SKRect own, string move)
        {
            if (move is "turn" or "back")
            {
                float far = new SKPoint(Math.Max(-own.Left, own.Right), Math.Max(-own.Top, own.Bottom)).Length;
                own = new(-far, -far, far, far);
            }
            own.Inflate(Sway, Sway + 4 + own.Height / 10);
            return own;
        }
    }

    sealed record Layer(string Name, float Share, float Grain)
    {
        public Sheet? Still { get; set; }
        public List<Living> Life { get; } = [];
    }

    /// <summary>Frees the land's pictures; they come back when it is drawn again.</summary>
    public void Release()
    {
        preparing?.Wait();
        preparing = null;
        foreach (var layer in layers) layer.Still?.Release();
        ready = false;
    }

    /// <summary>Whether it can be drawn at once. Otherwise it is fitted beside the game from now on.</summary>
    internal bool IsReady(float scale)
    {
        if (!ready) preparing ??= Task.Run(() => Prepare(scale));
        return ready;
    }

    /// <summary>Fits all sheets at once, side by side: it happens while everybody waits for the land.</summary>
    void Prepare(float scale)
    {
        Parallel.ForEach(layers, layer => layer.Still?.FitTo(scale, layer.Grain));
        LetHiddenGo();
        ready = true;
    }

    void LetHiddenGo()
    {
        for (int i = 0; i < layers.Length; i++)
            for (int k = i + 1; k < layers.Length; k++)
                if (layers[k].Still is { } before) layers[i].Still?.LeaveOut(before);
        FreedMemory.GiveBack([]);
    }

    bool Draw(SKCanvas canvas, int from, int to, float walked, double time)
    {
        bool isSharp = true;
        var total = canvas.TotalMatrix;
        preparing?.Wait();
        if (!ready) Prepare(total.ScaleX);
        for (int i = from; i < to; i++)
        {
            float x = Edge(layers[i], walked);
            if (layers[i].Still is { } still)
            {
                if (still.FitTo(total.ScaleX, layers[i].Grain)) LetHiddenGo();
                isSharp &= still.Fit == null || still.Fit.Scale == total.ScaleX;
                canvas.Save();
                canvas.ResetMatrix();
                if (canvas.Context == null) LeaveOutHidden(canvas, i + 1, total);
                Repeat(canvas, still, x, total);
                canvas.Restore();
            }
            foreach (var living in layers[i].Life) Draw(canvas, living, x, time);
        }
        return isSharp;
    }

    /// <summary>Where the layer's left edge is.</summary>
    static float Edge(Layer layer, float walked) => -Left - walked * layer.Share % Width;

    /// <summary>Adds where everything is that lives in a part; <paramref name="corner"/> is the land's upper left one.</summary>
    internal void AddLife(List<SKRect> areas, bool front, float walked, double time, SKPoint corner)
    {
        foreach (var layer in front ? layers.AsSpan(ground) : layers.AsSpan(0, ground))
            foreach (var living in layer.Life)
            {
                SKRect area = living.Reach;
                float at = living.Move == "fly" ? Flown(PhaseOf(living, time)) : PlaceOf(living, Edge(layer, walked));
                area.Offset(corner.X + at, corner.Y + living.Pivot.Y);
                areas.Add(area);
            }
    }

    /// <summary>In memory each pixel costs: none is painted where a later sheet is solid.</summary>
    void LeaveOutHidden(SKCanvas canvas, int later, in SKMatrix total)
    {
        foreach (var layer in layers.AsSpan(later))
        {
            if (layer.Still is not { IsEndless: true, Fit: { } fit } || fit.Scale != total.ScaleX) continue;
            float top = Top(layer.Still, total);
            foreach (var band in fit.Bands)
                if (band.IsSolid) canvas.ClipRect(SKRect.Create(0, top + band.Top, canvas.DeviceClipBounds.Right, band.Image.Height), SKClipOperation.Difference);
        }
    }

    /// <summary>Copies a sheet onto whole pixels, as often as it is seen.</summary>
    static void Repeat(SKCanvas canvas, Sheet still, float x, in SKMatrix total)
    {
        if (still.Fit is not { } fit) return;
        float top = Top(still, total), stretch = total.ScaleX / fit.Scale;
        // A panel that opens changes the size for a moment: nobody sees single pixels then, and in memory smooth ones take half the step.
        bool isPassing = canvas.Context == null && stretch is > 0.7f and < 1.4f;
        for (float at = x + still.Place.X; at < 1080 + Beside; at += Width)
        {
            float left = MathF.Round(total.TransX + at * total.ScaleX);
            foreach (var (image, below) in fit.Bands)
            {
                // Up to a whole pixel, or a gap may be left before the next copy.
                float width = MathF.Ceiling(image.Width * stretch);
                if (left + width > 0)
                    canvas.DrawImage(image, SKRect.Create(left, top + below * stretch, width, image.Height * stretch), isPassing || stretch == 1 ? Exact : Smooth);
            }
        }
    }

    static float Top(Sheet still, in SKMatrix total) => MathF.Round(total.TransY + still.Place.Y * total.ScaleY);

    /// <summary>Goes on with one colour where the land has no pictures.</summary>
    void Fill(SKCanvas canvas, SKColor colour, float top, float bottom)
    {
        paint.Color = colour;
        canvas.DrawRect(-Beside, top, 1080 + 2 * Beside, bottom - top, paint);
    }

    static double PhaseOf(Living living, double time) => time + living.Number * 1.7;

    /// <summary>Where something that flies has come to.</summary>
    static float Flown(double phase) => (float)((phase * 26 + 400) % 1500 - 160);

    static float PlaceOf(Living living, float x)
    {
        float at = x + living.Pivot.X;
        return at < -200 - Beside ? at + Width : at;
    }

    void Draw(SKCanvas canvas, Living living, float x, double time)
    {
        var sheet = living.Sheet;
        float at = PlaceOf(living, x);
        if (at > 1280 + Beside || sheet.Page.ImageFor(canvas.TotalMatrix.ScaleX, out float pixels) is not { } image) return;
        double phase = PhaseOf(living, time);
        float wave = Wave(1.9), slow = Wave(.6), alpha = 1;
        canvas.Save();
        canvas.Translate(at, living.Pivot.Y);
        switch (living.Move)
        {
            case "swing": canvas.RotateDegrees(3 * wave); break;
            case "sway": canvas.RotateDegrees(.7f * slow, 0, -900); break;
            case "drift": canvas.Translate(9 * slow, 7 * Wave(.9)); break;
            case "turn": canvas.RotateDegrees((float)(phase * 9 % 360)); break;
            case "back": canvas.RotateDegrees((float)(-phase * 9 % 360)); break;
            case "twinkle": alpha = .62f + .38f * Wave(2.3); break;
            case "flicker": canvas.Scale(1, 1 + .05f * wave * Wave(7)); alpha = .94f + .06f * Wave(9); break;
            case "fly": canvas.Translate(Flown(phase) - at, 18 * slow); canvas.Scale(1, .75f + .35f * Wave(8)); break;
        }
        paint.Color = SKColors.White.WithAlpha((byte)(255 * alpha));
        canvas.DrawImage(image, sheet.Source(pixels), SKRect.Create(sheet.Place.X - living.Pivot.X, sheet.Place.Y - living.Pivot.Y, sheet.OnPage.Width, sheet.OnPage.Height), Smooth, paint);
        canvas.Restore();

        float Wave(double pace) => (float)Math.Sin(phase * pace);
    }
}
