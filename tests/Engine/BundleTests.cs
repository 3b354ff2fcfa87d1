/*
 * Writes bundles with BundleWriter to a temporary file, opens them with Bundle.Open and checks
 * what comes out. The first test covers whole content, missing names and content that can't be
 * read. The others damage the file, or the assets within it, and hold the reader to its rule:
 * opening may fail only with InvalidDataException, and a damaged skeleton or atlas must not throw
 * when it is asked for.
 */
using SkiaSharp;

namespace Tests;

public sealed class BundleTests : IDisposable
{
    /// <summary>
    /// A new name for each test, as xUnit makes a new object for each, so tests that run side by
    /// side don't share a file.
    /// </summary>
    readonly string file = Path.Combine(Path.GetTempPath(), Guid.NewGuid().ToString("N") + Bundle.Suffix);

    public void Dispose() => File.Delete(file);

    /// <summary>
    /// The size serves as a mark: the width of a loaded picture tells which of two pages it came
    /// from.
    /// </summary>
    static byte[] Picture(int size, SKColor colour)
    {
        using var bitmap = new SKBitmap(size, size);
        bitmap.Erase(colour);
        return bitmap.Encode(SKEncodedImageFormat.Png, 100).ToArray();
    }

    [Fact]
    public void A_bundle_gives_back_what_was_put_in_and_none_for_anything_else()
    {
        var writer = new BundleWriter();
        writer.Add("hello", "안녕");
        writer.Add(AssetKind.Sound, "click", [1, 2, 3]);
        writer.Add(AssetKind.Picture, Page.Asset("page", 1), Picture(20, SKColors.Red));
        // The same page at half detail, with half the pixels. The atlas is written only once, in
        // the measures of the full page.
        writer.Add(AssetKind.Picture, Page.Asset("page", .5f), Picture(10, SKColors.Blue));
        writer.Add(AssetKind.Picture, Page.Asset("broken", 1), [9]);
        writer.Add(AssetKind.Atlas, "Icons", Atlas.Write([new("coin", "page", new(4, 4, 12, 12), new(8, 8), new(1, 2, 3, 4))]));
        writer.Add(AssetKind.Atlas, "badAtlas", [5]);
        writer.Save(file);

        using var bundle = Bundle.Open(file);
        Assert.Equal("안녕", bundle.Text("hello"));
        Assert.Equal([1, 2, 3], bundle.Bytes(AssetKind.Sound, "click")!);
        // Names belong to a kind: "click" exists as a sound, so asking for a text of that name
        // gives null.
        Assert.Null(bundle.Text("click"));
        Assert.Null(bundle.Texture("nobody"));
        // A name that is there but whose picture can't be decoded gives a texture without an
        // image, whereas an unknown name gives no texture at all.
        Assert.Null(bundle.Texture("broken")!.Image);
        Assert.Null(bundle.Atlas("badAtlas"));
        Assert.Null(bundle.Sprite("nobody"));

        var coin = bundle.Sprite("coin")!;
        Assert.Equal((new Slice(1, 2, 3, 4), new SKSize(8, 8)), (coin.Slice, coin.Size));
        Assert.Equal((20, new SKRect(4, 4, 12, 12)), (coin.Page.Image!.Width, coin.Source));
        bundle.Detail = .5f;
        // The coin fetched before the change follows it: its page is now 10 wide, and its source
        // is halved from 4 4 12 12 to 2 2 6 6.
        Assert.Equal((10, new SKRect(2, 2, 6, 6)), (coin.Page.Image!.Width, coin.Source));
        bundle.ReleaseUnused([]);
        bundle.ReleaseUnused([]);
        // Whether the page was kept or is loaded again, a sprite that somebody still holds must go
        // on showing the right picture.
        Assert.Equal(10, coin.Page.Image!.Width);
    }

    [Fact]
    public void A_damaged_bundle_is_refused_when_it_is_opened()
    {
        var writer = new BundleWriter();
        writer.Add("text", new string('x', 100));
        writer.Save(file);
        // Cuts off the last 50 bytes. Opening has to notice it, so that the error doesn't come
        // later in the middle of a game.
        File.WriteAllBytes(file, File.ReadAllBytes(file)[..^50]);
        Assert.Throws<InvalidDataException>(() => Bundle.Open(file));
    }

    [Fact]
    public void Whatever_is_damaged_in_a_bundle_nothing_fails()
    {
        using var whole = Bundle.Open(Studio.Project.Build("skeletons/Unit" + Bundle.Suffix));
        byte[] figure = whole.Bytes(AssetKind.Text, SkeletonFile.Asset("111001"))!;
        byte[] atlas = Atlas.Write([.. Enumerable.Range(0, 20).Select(i => new Atlas.Entry($"coin{i}", "page", new(4, 4, 12, 12), new(8, 8), new(1, 2, 3, 4)))]);
        // A fixed seed, so that a failure comes back in the next run.
        var random = new Random(1);
        byte[] Damaged(byte[] content)
        {
            // Keeps between half and all of the bytes. The range makes a copy, so the content
            // stays whole for the next round.
            byte[] damaged = content[..random.Next(content.Length / 2, content.Length + 1)];
            // Overwrites eight bytes with one value from 250 to 255. The content must be long
            // enough that at least eight bytes are left after the cut.
            damaged.AsSpan(random.Next(damaged.Length - 8), 8).Fill((byte)random.Next(250, 256));
            return damaged;
        }
        var writer = new BundleWriter();
        for (int i = 0; i < 300; i++)
        {
            writer.Add(AssetKind.Text, SkeletonFile.Asset($"{i}"), Damaged(figure));
            writer.Add(AssetKind.Atlas, $"{i}", Damaged(atlas));
        }
        writer.Save(file);
        byte[] good = File.ReadAllBytes(file);
        // The bundle itself is in order here, only its assets are damaged. What they give doesn't
        // matter as long as nothing is thrown.
        using (var bundle = Bundle.Open(file))
            for (int i = 0; i < 300; i++) _ = (bundle.Skeleton($"{i}"), bundle.Atlas($"{i}"));

        for (int i = 0; i < 300; i++)
        {
            byte[] bad = [.. good];
            // Now the file's first part is damaged, from an offset below 5000, so the file has to
            // be longer than that.
            bad.AsSpan(random.Next(5000), 8).Fill((byte)random.Next(250, 256));
            File.WriteAllBytes(file, bad);
            // A bundle that still opens is fine, and so is InvalidDataException. Any other
            // exception fails the test.
            try { Bundle.Open(file).Dispose(); }
            catch (InvalidDataException) { }
        }
    }
}
