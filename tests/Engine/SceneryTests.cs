/*
 * Builds small lands and checks how Scenery and SceneryView paint them: moving things, sheets
 * prepared in the background, seams, and long running times. The path is the same in nearly all
 * tests: pictures and a land text go into a BundleWriter, which saves them to the temporary file;
 * the host's Bundles service opens it, and Scenery.Load reads the land by name. The picture is
 * then judged from a surface that a Renderer paints, or straight from the land's own drawing
 * methods. Steps of the host move time on between paints.
 */
using SkiaSharp;
using Studio;

namespace Tests;

/// <summary>A land in which something lives.</summary>
public sealed class SceneryTests : IDisposable
{
    static readonly SKSizeI Size = new(540, 960);
    readonly string file = Path.GetTempFileName();
    readonly TestScene scene = new();

    public void Dispose()
    {
        // The host has opened the file, so it ends first; Windows refuses to delete a file that is
        // held open.
        scene.Dispose();
        File.Delete(file);
    }

    [Theory]
    [InlineData("swing 900 310")]
    [InlineData("sway 900 700")]
    [InlineData("drift 900 300")]
    [InlineData("turn 880 290")]
    [InlineData("back 900 300")]
    [InlineData("twinkle 900 300")]
    [InlineData("flicker 900 400")]
    [InlineData("fly 900 300")]
    public void What_lives_leaves_nothing_behind_when_only_its_places_are_painted(string move)
    {
        var bundle = new BundleWriter();
        var area = SKRectI.Create(840, 250, 130, 140);
        SKRectI place = PageMaker.Add(bundle, "life", [new(area, canvas => canvas.Clear(SKColors.Red))], new([1], 100))[0];
        // A line for something living names its picture, then gives the rectangle on the page, the
        // place in the land, and the move with its point.
        bundle.Add(Scenery.Asset("land"), $"sky #204060\nsoil #204060\nlayer sky .2 0\nlife {place.Left} {place.Top} {place.Width} {place.Height} {area.Left} {area.Top} {move}\nlayer ground 1 0\n");
        bundle.Save(file);
        var land = scene.Add("land", 0, 0, 1080, 1100).Add<SceneryView>();
        land.Land = Scenery.Load(scene.Host.Service<Bundles>().Open(file), "land");

        using SKSurface kept = SKSurface.Create(new SKImageInfo(Size.Width, Size.Height)), whole = SKSurface.Create(new SKImageInfo(Size.Width, Size.Height));
        using var renderer = new Renderer(scene.Host);
        for (int i = 0; i < 300; i++)
        {
            // Halfway the land is walked on by 900 at once, so the places painted before no longer
            // fit those to be painted now.
            if (i == 150) land.Walked = 900;
            for (int step = 0; step < 12; step++) scene.Host.Step();
            renderer.Paint(kept.Canvas, Size);
            // Comparing each tenth time is enough, since a trace left on the kept surface stays
            // until something paints over it. The bytes must be equal, without any tolerance.
            if (i % 10 != 0) continue;
            using var fresh = new Renderer(scene.Host);
            fresh.Paint(whole.Canvas, Size);
            using SKPixmap a = kept.PeekPixels(), b = whole.PeekPixels();
            Assert.True(a.GetPixelSpan().SequenceEqual(b.GetPixelSpan()), $"the picture differs after {i} changes");
        }
    }

    [Fact]
    public void What_surrounds_the_screen_fits_a_narrow_window_of_any_height()
    {
        using SKSurface surface = SKSurface.Create(new SKImageInfo(40, 300));
        var bundle = new BundleWriter();
        bundle.Add(AssetKind.Picture, Page.Asset("page", 1), surface.Snapshot().Encode().ToArray());
        bundle.Add(AssetKind.Atlas, "Pictures", Atlas.Write([new("valley", "page", new(0, 0, 20, 50), new(20, 50), null)]));
        bundle.Save(file);
        scene.Host.Service<Bundles>().Open(file);
        scene.Host.Screen.Around = "valley";
        using var renderer = new Renderer(scene.Host);
        // Each height differs from the last, so each paint has work to do and must return true.
        for (int height = 100; height < 300; height++) Assert.True(renderer.Paint(surface.Canvas, new(40, height)));
    }

    [Fact]
    public void The_game_need_not_wait_for_a_land()
    {
        var bundle = new BundleWriter();
        PageMaker.Add(bundle, "hill", [new(SKRectI.Create(Scenery.Width, 400), canvas => canvas.Clear(SKColors.Green))], new([1], 100));
        bundle.Add(Scenery.Asset("land"), $"sky #204060\nsoil #204060\nlayer sky .2 0\nhill 0 0 {Scenery.Width} 400 0 350\nlayer ground 1 0\n");
        bundle.Save(file);
        // The tuple assigns from left to right, so Late is already set when the view receives its
        // land.
        var view = scene.Add("land", 0, 0, 1080, 1100).Add<SceneryView>();
        (view.Late, view.Land) = (true, Scenery.Load(scene.Host.Service<Bundles>().Open(file), "land"));
        // Half transparent, so painting the sign anew means painting the land behind it too.
        Node sign = scene.AddPlain("sign", 0, 0, 100, 100, SKColors.Red.WithAlpha(99));
        using SKSurface surface = SKSurface.Create(new SKImageInfo(Size.Width, Size.Height));
        using var renderer = new Renderer(scene.Host);
        scene.Host.Step();
        renderer.Paint(surface.Canvas, Size);
        // The first paint must not wait for the hill, which is still missing here.
        Assert.NotEqual(SKColors.Green, Seen());
        // Readiness goes by scale, so this asks for the scale the renderer has just painted at.
        Assert.True(SpinWait.SpinUntil(() => view.Land!.IsReady(renderer.Scale), 10_000));

        // Something before it is painted anew first, and the land with it there.
        sign.Get<Plain>().Colour = SKColors.Blue.WithAlpha(99);
        renderer.Paint(surface.Canvas, Size);
        // Gives the view some steps to notice that its land is ready and have all of it painted,
        // not just the part behind the sign.
        for (int step = 0; step < 8; step++) scene.Host.Step();
        renderer.Paint(surface.Canvas, Size);
        Assert.Equal(SKColors.Green, Seen());

        SKColor Seen()
        {
            using SKPixmap seen = surface.PeekPixels();
            // This pixel lies far left of the sign, which covers only about 245 to 295 across, so
            // it shows whether the land appeared outside the sign's area.
            return seen.GetPixelColor(100, 480);
        }
    }

    [Fact]
    public void A_land_that_stands_is_soon_sharp_again_when_the_window_has_changed()
    {
        var bundle = new BundleWriter();
        PageMaker.Add(bundle, "fence", [new(SKRectI.Create(Scenery.Width, 400), canvas =>
        {
            using var paint = new SKPaint { Color = SKColors.Green };
            // Bars 3 wide at each 7 units are fine enough that a sheet made for another scale
            // gives visibly different pixels.
            for (int x = 0; x < Scenery.Width; x += 7) canvas.DrawRect(x, 0, 3, 400, paint);
        })], new([1], 100));
        bundle.Add(Scenery.Asset("land"), $"sky #204060\nsoil #204060\nlayer sky .2 0\nfence 0 0 {Scenery.Width} 400 0 350\nlayer ground 1 0\n");
        bundle.Save(file);
        Bundle opened = scene.Host.Service<Bundles>().Open(file);
        var view = scene.Add("land", 0, 0, 1080, 1100).Add<SceneryView>();
        using SKSurface surface = SKSurface.Create(new SKImageInfo(Size.Width, Size.Height));
        using var renderer = new Renderer(scene.Host);
        view.Land = Scenery.Load(opened, "land");
        byte[] sharp = Seen(Size);

        // Loaded anew and first painted for a smaller window, the land then has to begin the full
        // size with sheets of the wrong scale.
        view.Land = Scenery.Load(opened, "land");
        Seen(new(450, 800));
        Assert.NotEqual(sharp, Seen(Size));
        // Steps and paints belong inside the wait: the land stands still, so the view itself has
        // to ask for a new paint once the sharp sheets are there.
        Assert.True(SpinWait.SpinUntil(() =>
        {
            for (int step = 0; step < 4; step++) scene.Host.Step();
            return Seen(Size).SequenceEqual(sharp);
        }, 10_000));

        byte[] Seen(SKSizeI size)
        {
            renderer.Paint(surface.Canvas, size);
            using SKPixmap seen = surface.PeekPixels();
            // A copy is needed, because the next paint writes over the same pixels.
            return seen.GetPixelSpan().ToArray();
        }
    }

    [Fact]
    public void No_gap_opens_where_a_sheet_goes_on_behind_another()
    {
        var bundle = new BundleWriter();
        foreach (var (name, colour) in new[] { ("back", SKColors.Blue), ("front", SKColors.Green) })
            PageMaker.Add(bundle, name, [new(SKRectI.Create(Scenery.Width, 400), canvas => canvas.Clear(colour))], new([1], 100));
        // The front sheet begins at 201 while the back one reaches down to 400, so they overlap
        // and no row should be left open.
        bundle.Add(Scenery.Asset("land"), $"sky #204060\nsoil #204060\nlayer sky .2 0\nback 0 0 {Scenery.Width} 400 0 0\nlayer ground 1 0\nfront 0 0 {Scenery.Width} 400 0 201\n");
        bundle.Save(file);
        Scenery land = Scenery.Load(scene.Host.Service<Bundles>().Open(file), "land")!;

        using SKSurface surface = SKSurface.Create(new SKImageInfo(Size.Width, 300));
        // At scale .47 the front's edge falls at about 94.5, inside a row of pixels. Moving it on
        // by fifths of a pixel tries different coverings of that row; a gap would show as alpha
        // below 255.
        for (float place = 0; place < 2; place += .2f)
        {
            surface.Canvas.Clear();
            surface.Canvas.SetMatrix(SKMatrix.CreateScaleTranslation(.47f, .47f, 0, place));
            land.DrawBehind(surface.Canvas, 300, 0);
            land.DrawFront(surface.Canvas, 300, 0);
            using SKPixmap seen = surface.PeekPixels();
            // The first three rows are left out, as the shift of up to 2 pixels uncovers them.
            for (int y = 3; y < 270; y++) Assert.True(seen.GetPixelColor(200, y).Alpha == 255, $"row {y} is empty at {place}");
        }
    }

    [Fact]
    public void What_lives_moves_as_smoothly_when_the_game_has_been_open_for_weeks()
    {
        var bundle = new BundleWriter();
        PageMaker.Add(bundle, "bird", [new(SKRectI.Create(50, 50), canvas => canvas.Clear(SKColors.Red))], new([1], 100));
        bundle.Add(Scenery.Asset("land"), "sky #204060\nsoil #204060\nlayer sky .2 0\nbird 0 0 50 50 900 300 fly 925 325\nlayer ground 1 0\n");
        bundle.Save(file);
        var land = scene.Add("land", 0, 0, 1080, 1100).Add<SceneryView>();
        land.Land = Scenery.Load(scene.Host.Service<Bundles>().Open(file), "land");
        // With this scale a single step carries the clock 40 days on, or 3,456,000 seconds. A
        // float of that size can only move by quarters of a second, which would make the flight
        // jerk.
        scene.Host.Clock.Scale = TimeSpan.FromDays(40).TotalSeconds * scene.Host.Clock.Rate;
        scene.Host.Step();
        scene.Host.Clock.Scale = 1;

        HashSet<float> places = [];
        for (int step = 0; step < 60; step++)
        {
            scene.Host.Step();
            places.Add(land.Stirring[0].Left);
        }
        // Sixty steps give 15 places, a new one at each fourth step, or 16 when the first and last
        // are cut short.
        Assert.InRange(places.Count, 15, 16);
    }
}
