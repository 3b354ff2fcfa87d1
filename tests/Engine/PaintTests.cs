/*
 * Checks what a Renderer puts on a canvas for scenes built with TestScene: the order of nodes,
 * repainting of changes, widgets that fail, odd window shapes and the memory a frame takes. Simple
 * tests read single pixels through At, which shoots a picture of the host. The others keep one
 * Renderer and one surface together over several paints, because the renderer repaints only what
 * has changed and relies on the earlier pixels still being there. Where a kept picture has to be
 * judged, a new Renderer paints the same scene in full beside it.
 */
using System.Diagnostics;
using System.Numerics;
using SkiaSharp;

namespace Tests;

/// <summary>The picture: what is above what, and that painting only the changes gives the same as painting all.</summary>
public sealed class PaintTests : IDisposable
{
    static readonly SKSizeI Size = new(270, 480);
    readonly TestScene scene = new();

    public void Dispose() => scene.Dispose();

    SKColor At(float x, float y)
    {
        using SKImage picture = Renderer.Shoot(scene.Host);
        using SKBitmap bitmap = SKBitmap.FromImage(picture);
        // Turns scene places, counted from the middle with y up, into pixels counted from the
        // upper left: At(0, 12) reads pixel 540, 948.
        return bitmap.GetPixel((int)(540 + x), (int)(960 - y));
    }

    [Fact]
    public void Groups_lie_above_depth_and_depth_above_the_tree()
    {
        Node low = scene.Add("low", 0, 0, 100, 100), high = scene.Add("high", 0, 0, 100, 100);
        Node red = scene.AddPlain("red", 0, 0, 50, 50, SKColors.Red, low);
        Node blue = scene.AddPlain("blue", 0, 0, 50, 50, SKColors.Blue, high);
        var hits = new List<string>();
        foreach (Node node in new[] { red, blue }) node.Clicked = n => hits.Add(n!.Name);
        // Looks at the picture and clicks the same spot, so the order of painting and the order in
        // which input finds nodes must agree.
        void Expect(Node top)
        {
            Assert.Equal(top.Get<Plain>().Colour, At(0, 0));
            scene.Host.Input.Meant = null;
            scene.Click(0, 0);
            Assert.Equal(top.Name, hits[^1]);
        }
        // Nothing but the order in the tree decides here: `high` was added after `low`, so its
        // child lies on top.
        Expect(blue);
        // The depth is set on the parent, yet it has to lift the child as well.
        low.Depth = 1;
        Expect(red);
        // A panel's sorting order outweighs depth: `high` still has the lower depth but comes out
        // on top.
        high.Add<Panel>().SortingOrder = 5;
        Expect(blue);
        low.Add<Panel>().SortingOrder = 6;
        Expect(red);
        var camera = scene.Add("camera", 0, 0, 0, 0).Add<Camera>();
        camera.Layers = "Other Saving";
        red.Layer = "Saving";
        Expect(red);
        // Without the camera that shows its layer, red is neither painted nor hit, so blue appears
        // although red's panel has the higher order.
        camera.Enabled = false;
        Expect(blue);
    }

    [Fact]
    public void The_frame_of_a_picture_keeps_its_colour_when_the_picture_shrinks()
    {
        using SKSurface surface = SKSurface.Create(new SKImageInfo(400, 400));
        surface.Canvas.Clear(SKColors.Red);
        surface.Canvas.DrawRect(new SKRect(10, 10, 390, 390), new SKPaint { Color = SKColors.Blue });
        using SKImage image = surface.Snapshot();
        // The 400-pixel picture has a red frame 10 wide and is squeezed into a box of 40, which
        // reaches 20 from its middle. If the frame keeps its width, it covers 10 to 20, so 12 is
        // red. Shrunk with the rest it would be 1 wide, and 12 would be blue.
        scene.Add("box", 0, 0, 40, 40).Add<Sprite>().Picture = new SpriteImage("", new Page(image), new(0, 0, 400, 400), new(400, 400), new Slice(10, 10, 10, 10));
        Assert.Equal(new[] { SKColors.Red, SKColors.Red, SKColors.Blue }, new[] { At(0, 12), At(-12, 0), At(0, 0) });
    }

    [Fact]
    public void Painting_the_changes_gives_the_same_picture_as_painting_all()
    {
        // The fixed seed makes a failure come back at the same change.
        var random = new Random(7);
        var nodes = new List<Node>();
        Node Any() => nodes[random.Next(nodes.Count)];
        Vector2 Place() => new(random.Next(-500, 500), random.Next(-900, 900));
        for (int i = 0; i < 60; i++)
        {
            // The first ten nodes hang on the root, the later ones on any earlier node, which
            // gives trees of varying depth.
            Node node = scene.Add("n" + i, 0, 0, random.Next(50, 400), random.Next(50, 300), i < 10 ? null : Any());
            // Children get an eighth of the range, about 62 across and 112 up, so that they mostly
            // overlap their parents.
            node.Position = i < 10 ? Place() : Place() / 8;
            if (i % 3 == 0) node.Add<Label>().Text = "글자 ランタン " + i;
            else node.Add<Plain>().Colour = new SKColor((uint)random.Next() | 0xFF000000);
            if (i % 7 == 0) node.Add<Panel>().Clips = true;
            // Multiples of 14 are multiples of 7 too, so the panel is already there.
            if (i % 14 == 0) node.Get<Panel>().Fades = new(20, 30);
            nodes.Add(node);
        }
        // Any() draws a new node at each call. A change that needs a label, panel or widget the
        // node lacks does nothing, so some rounds may alter nothing at all.
        Action[] changes =
        [
            () => Any().Position += new Vector2(random.Next(-40, 40), 3), () => Any().Active = random.Next(4) > 0, () => Any().Alpha = random.Next(1, 4) / 3f,
            () => Any().Depth = random.Next(3), () => Any().Rotation += 10, () => Any().Size *= 1.1f, () => Any().Pivot = new(random.Next(3) / 2f), () => Any().TryGet<Label>()?.SetText($"{random.Next()}"),
            () => { if (Any().TryGet<Panel>() is { } panel) panel.SortingOrder = random.Next(3); },
            () => { if (Any().TryGet<Widget>() is { } widget) widget.Colour = new SKColor((uint)random.Next() | 0xFF000000); },
            () => { (Node a, Node b) = (Any(), Any()); if (!IsUnder(b, a)) b.Add(a, at: random.Next(3)); },
        ];
        using SKSurface kept = SKSurface.Create(new SKImageInfo(Size.Width, Size.Height)), whole = SKSurface.Create(new SKImageInfo(Size.Width, Size.Height));
        using var renderer = new Renderer(scene.Host);
        long saved = 0;
        for (int i = 0; i < 200; i++)
        {
            // Counts down to 0 inclusive, so one to three changes fall between two paints.
            for (int n = random.Next(3); n >= 0; n--) changes[random.Next(changes.Length)]();
            renderer.Paint(kept.Canvas, Size);
            // Adds up the pixels that were spared. Without the check on the sum at the end, a
            // renderer that repaints everything each time would pass as well.
            foreach (SKRectI area in renderer.Areas) saved -= area.Width * area.Height;
            saved += Size.Width * Size.Height;
            // This renderer has no earlier picture to build on and must paint the whole scene.
            using var fresh = new Renderer(scene.Host);
            fresh.Paint(whole.Canvas, Size);
            using SKPixmap a = kept.PeekPixels(), b = whole.PeekPixels();
            // The limit counts bytes, not pixels: 12 channel values are used up by three or four
            // differing pixels.
            Assert.True(Difference(a.GetPixelSpan(), b.GetPixelSpan()) <= 12, $"the picture differs after change {i}");
        }
        Assert.True(saved > 0);
    }

    // Single pixels on the edge of a turned area may come out another way where the painted part ends.
    static int Difference(ReadOnlySpan<byte> a, ReadOnlySpan<byte> b)
    {
        int count = 0;
        for (int i = 0; i < a.Length; i++)
            if (Math.Abs(a[i] - b[i]) > 16) count++;
        return count;
    }

    /// <summary>
    /// A node counts as under itself. The change that moves `a` into `b` is therefore skipped when
    /// both are the same or `b` lies below `a`, either of which would close the tree into a ring.
    /// </summary>
    static bool IsUnder(Node node, Node other)
    {
        for (Node? up = node; up != null; up = up.Parent)
            if (up == other) return true;
        return false;
    }

    /// <summary>The game is left open all day: no odd picture may end it.</summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(float.NaN, false)]
    [InlineData(float.NaN, true)]
    public void What_cannot_be_painted_is_left_out(float place, bool clips)
    {
        Node odd = scene.Add("odd", place, 0, 50, 50);
        odd.Add<Odd>();
        odd.Add<Panel>().Clips = clips;
        scene.AddPlain("above", 0, 0, 50, 50, SKColors.Red);
        Assert.Equal(SKColors.Red, At(0, 0));
        Assert.True(scene.Host.Log.Errors > 0);
        scene.Host.Log.ForgetErrors();
    }

    [Fact]
    public void What_was_odd_for_a_moment_is_shown_again()
    {
        Node list = scene.Add("list", 0, 0, 50, 50);
        list.Add<Panel>().Clips = true;
        scene.AddPlain("row", 0, 0, 50, 50, SKColors.Red, list);
        using SKSurface surface = SKSurface.Create(new SKImageInfo(Size.Width, Size.Height));
        using var renderer = new Renderer(scene.Host);
        // Renderer and surface stay the same throughout, so the last paint must bring back what
        // the NaN in the middle made disappear.
        foreach (float place in new[] { 0, float.NaN, 0 })
        {
            list.X = place;
            renderer.Paint(surface.Canvas, Size);
        }
        using SKPixmap seen = surface.PeekPixels();
        Assert.Equal(SKColors.Red, seen.GetPixelColor(Size.Width / 2, Size.Height / 2));
        scene.Host.Log.ForgetErrors();
    }

    sealed class Odd : Widget
    {
        protected internal override void Paint(Painter on)
        {
            // Leaves an unmatched Save and an empty clip behind when it throws. Unless the
            // renderer restores the canvas, nothing painted later can be seen, and the red node
            // above would be missing.
            on.Canvas.Save();
            on.Canvas.ClipRect(default);
            throw new InvalidOperationException();
        }
    }

    [Fact]
    public void In_a_wide_window_the_game_keeps_to_its_screen()
    {
        Node wide = scene.AddPlain("wide", 0, 0, 5000, 500, SKColors.Green);
        var window = new SKSizeI(900, 400);
        using SKSurface surface = SKSurface.Create(new SKImageInfo(window.Width, window.Height));
        using var renderer = new Renderer(scene.Host);
        // The first round paints all, the second only what moving the node by 10 has changed;
        // neither may spill over the sides. At 400 high, a 9:16 screen is 225 wide and spans about
        // 337 to 562, so 300 and 600 lie outside it and 450 inside.
        for (int i = 0; i < 2; i++, wide.Y += 10)
        {
            renderer.Paint(surface.Canvas, window);
            using SKPixmap seen = surface.PeekPixels();
            Assert.Equal([renderer.Background, SKColors.Green, renderer.Background], [seen.GetPixelColor(300, 200), seen.GetPixelColor(450, 200), seen.GetPixelColor(600, 200)]);
        }
        // Takes up the last move made by the loop, so that the new surroundings alone can make the
        // next paint return true.
        renderer.Paint(surface.Canvas, window);
        scene.Host.Screen.Around = "another";
        Assert.True(renderer.Paint(surface.Canvas, window)); // though nothing else has changed
    }

    /// <summary>Popups lie above each other, each with some panels: what changes below them is soon found to be hidden.</summary>
    [Fact]
    public void Much_may_lie_above_each_other()
    {
        scene.AddPlain("lowest", 0, 0, 50, 50, SKColors.Red);
        for (int i = 0; i < 30; i++) scene.AddPlain("plain" + i, 0, 0, 400, 400, SKColors.Blue);
        long begun = Stopwatch.GetTimestamp();
        Assert.Equal(SKColors.Blue, At(0, 0));
        Assert.InRange(Stopwatch.GetElapsedTime(begun).TotalSeconds, 0, 5); // half a minute, if each panel cut it into more parts
    }

    [Fact]
    public void A_frame_without_changes_allocates_and_paints_nothing()
    {
        for (int i = 0; i < 50; i++)
        {
            scene.AddPlain("p" + i, i * 5, 0, 100, 50, SKColors.Green).Clicked = _ => { };
            scene.Add("l" + i, i * 5, 60, 100, 50).Add<Label>().Text = "수량 " + i;
        }
        var changing = scene.Add("changing", 0, 400, 400, 100).Add<Label>();
        using SKSurface surface = SKSurface.Create(new SKImageInfo(Size.Width, Size.Height));
        using var renderer = new Renderer(scene.Host);
        long Frames(Action<int> change)
        {
            long before = 0;
            for (int i = 0; i < 400; i++)
            {
                // The first 200 frames may fill caches and compile code; only the second 200 are
                // measured.
                if (i == 200) before = GC.GetAllocatedBytesForCurrentThread();
                change(i);
                scene.Host.Step();
                renderer.Paint(surface.Canvas, Size);
            }
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
        Assert.Equal(0, Frames(_ => { }));
        Assert.False(renderer.Paint(surface.Canvas, Size));
        // The text differs in each frame, so even the interpolated string must reach the label
        // without a new string being made.
        Assert.Equal(0, Frames(i => changing.SetText($"{i:D4}/{i * 0.5f:F1}")));
    }
}
