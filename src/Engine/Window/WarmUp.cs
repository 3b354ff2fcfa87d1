using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>
/// While the window opens, a tiny game on another thread paints one widget of each kind. So fonts are found and code is compiled when
/// the first picture needs them.
/// </summary>
static class WarmUp
{
    public static void Start()
    {
        Task.Run(Blit);
        Task.Run(Paint);
    }

    // A figure's pixels have code of their own, which takes a while to compile.
    static unsafe void Blit()
    {
        uint* colours = stackalloc uint[16];
        var pixels = new Blitter.Pixels((nint)colours, 16, 4, 4);
        Blitter.Draw(pixels, pixels, new(0, 0, 4, 4), Matrix3x2.Identity, 256);
    }

    static void Paint()
    {
        using var host = new Host(new HostOptions { Seed = 0, StartTime = DateTime.UnixEpoch });
        using SKSurface surface = SKSurface.Create(new SKImageInfo(8, 8));
        SpriteImage picture = new("", new Page(surface.Snapshot()), new(0, 0, 8, 8), new(8, 8), new(1, 1, 1, 1));
        var root = new Node("Warm") { Size = new Vector2(400) };
        for (int i = 0; i < 2; i++)
        {
            var node = new Node("Node" + i, root) { Size = new Vector2(300, 100) };
            node.Add<Plain>();
            node.Add<Sprite>().Picture = picture;
            var label = node.Add<Label>();
            (label.Text, label.Outline) = ("가나 Aa 12", SKColors.Black);
        }
        root.Add<Panel>().Clips = true;
        host.Stage.Show(root, "Warm");
        host.Step();
        Renderer.Shoot(host).Dispose();
    }
}
