using Engine;
using SkiaSharp;

namespace Studio;

/// <summary>
/// "picture LAYOUT FILE.png [SAMPLE.txt]": shows a layout alone, as it stands in its file, with Korean texts. A sample fills it as the game
/// would; each further state in it becomes a picture FILE-STATE.png.
/// </summary>
static class PictureCommand
{
    public static int Run(string[] args)
    {
        if (args.Length is not (2 or 3))
        {
            Console.Error.WriteLine("picture LAYOUT FILE.png [SAMPLE.txt]");
            return 2;
        }
        Dictionary<string, string> texts = Tables.Build()["r_translation"].ToDictionary(row => row.Text("keyword"), row => row.Text("kr"));
        string type = Path.GetExtension(args[1]);
        foreach (var (state, lines) in args.Length == 3 ? PictureSample.Read(args[2]) : [("", [])])
            Show(args[0], lines, texts, state == "" ? args[1] : args[1][..^type.Length] + "-" + state + type);
        return 0;
    }

    static void Show(string layout, List<string> sample, Dictionary<string, string> texts, string path)
    {
        using var host = new Host(new HostOptions { Seed = 1, StartTime = new DateTime(2026, 1, 1) });
        foreach (string folder in new[] { "packaged", "assetbundle" })
            foreach (string bundle in Directory.EnumerateFiles(Project.Build(folder), "*" + Bundle.Suffix)) host.Service<Bundles>().Open(bundle);
        var layouts = Layouts.Provide(host, Project.Content("layouts"), null);
        layouts.Say = (label, keyword) => label.Text = texts.GetValueOrDefault(keyword, keyword);

        var screen = new Node("Screen") { Size = host.Screen.Size };
        host.Stage.Show(screen, layout);
        Node shown = layouts.Make(layout, screen);
        shown.Active = true;
        new PictureSample(host, shown).Fill(sample);
        for (int i = 0; i < 60; i++) host.Step();
        using SKImage picture = Renderer.Shoot(host);
        using SKData data = picture.Encode(Path.GetExtension(path) == ".jpg" ? SKEncodedImageFormat.Jpeg : SKEncodedImageFormat.Png, 90);
        using FileStream file = File.Create(path);
        data.SaveTo(file);
    }
}
