/*
 * Builds one named layout in a host of its own, steps it 60 times and saves what is then on the
 * stage as a PNG.
 */
using Engine;
using SkiaSharp;

namespace Studio;

/// <summary>"picture LAYOUT FILE.png": shows a layout alone, as it stands in its file, with Korean texts.</summary>
static class PictureCommand
{
    public static int Run(string[] args)
    {
        if (args.Length != 2)
        {
            Console.Error.WriteLine("picture LAYOUT FILE.png");
            return 2;
        }
        Dictionary<string, string> texts = Tables.Build()["r_translation"].ToDictionary(row => row.Text("keyword"), row => row.Text("kr"));
        // The fixed seed and start time keep chance and the clock from changing the picture
        // between runs.
        using var host = new Host(new HostOptions { Seed = 1, StartTime = new DateTime(2026, 1, 1) });
        foreach (string folder in new[] { "packaged", "assetbundle" })
            foreach (string bundle in Directory.EnumerateFiles(Project.Build(folder), "*" + Bundle.Suffix)) host.Service<Bundles>().Open(bundle);
        var layouts = Layouts.Provide(host, Project.Content("layouts"), null);
        // Checked before the output file is created; Program.Main prints the message and returns
        // 1.
        if (!layouts.Names.Contains(args[0])) throw new FormatException($"There is no layout \"{args[0]}\".");
        // A keyword without a translation appears as itself. This is set before Make, so that it
        // is in place when the layout's labels are built.
        layouts.Say = (label, keyword) => label.Text = texts.GetValueOrDefault(keyword, keyword);

        var screen = new Node("Screen") { Size = host.Screen.Size };
        host.Stage.Show(screen, args[0]);
        layouts.Make(args[0], screen).Active = true;
        for (int i = 0; i < 60; i++) host.Step();
        using SKImage picture = Renderer.Shoot(host);
        using SKData data = picture.Encode(SKEncodedImageFormat.Png, 100);
        using FileStream file = File.Create(args[1]);
        data.SaveTo(file);
        return 0;
    }
}
