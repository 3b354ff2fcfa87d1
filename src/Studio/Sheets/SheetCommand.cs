/*
 * Turns command-line words into pictures for a contact sheet. Sheet sends each file to Finished
 * when its name has the bundle ending and to Drawn otherwise; Strip samples one animation at
 * several moments. All of them describe a picture as a label, a frame and a drawing delegate, and
 * Moment makes these for figures. Both commands end in Save, which writes the sheet and gives the
 * exit code.
 */
using System.Globalization;
using Engine;
using SkiaSharp;

namespace Studio;

/// <summary>
/// "sheet FILE…" shows the drawings of art files, or everything in a finished bundle as the game sees it; "strip FILE ANIMATION"
/// shows how a figure moves. Both write a PNG: -o FILE. Further: --anim NAME, --time MS, --skin NAME, --only ID,ID…, --size PIXELS,
/// --columns N, --frames N.
/// </summary>
static class SheetCommand
{
    sealed class Options
    {
        public readonly List<string> Words = [];
        readonly Dictionary<string, string> named = [];

        public Options(string[] args)
        {
            // An option takes the next argument whatever it looks like, so "--time -5" works, and
            // a later use of the same name wins. A dashed word at the very end has no value and is
            // kept as a plain word.
            for (int i = 0; i < args.Length; i++)
                if (args[i].StartsWith('-') && i + 1 < args.Length) named[args[i].TrimStart('-')] = args[++i];
                else Words.Add(args[i]);
        }

        public string Text(string name, string usual) => named.GetValueOrDefault(name, usual);
        public int Number(string name, int usual) => named.TryGetValue(name, out string? text) ? int.Parse(text, CultureInfo.InvariantCulture) : usual;
        /// <summary>
        /// Without --only every id is wanted. Ids are compared exactly and not trimmed, so a space
        /// after a comma spoils the match.
        /// </summary>
        public bool Wants(string id) => !named.TryGetValue("only", out string? only) || only.Split(',').Contains(id);
    }

    public static int Sheet(string[] args)
    {
        var options = new Options(args);
        var shown = options.Words.SelectMany(file => file.EndsWith(Bundle.Suffix, StringComparison.Ordinal) ? Finished(file, options) : Drawn(file, options)).ToList();
        return Save(shown, options, 8);
    }

    public static int Strip(string[] args)
    {
        var options = new Options(args);
        if (options.Words.Count < 2) return Save([], options, 5);
        var library = new ArtLibrary(Project.Content("art/lib"));
        string skin = options.Text("skin", "Char_1"), animation = options.Words[1];
        var figure = Jointed.Of(library, ArtLibrary.Load(options.Words[0]).First(e => options.Wants(e.Need("id"))), [skin]);
        int count = options.Number("frames", 10);
        // An animation that the skeleton does not have ends in the "nothing to show" message and
        // exit code 1, not in an exception.
        if (figure.Skeleton.Animations.FirstOrDefault(a => a.Name == animation) is not { } played) return Save([], options, 5);
        return Save([.. Enumerable.Range(0, count).Select(i =>
        {
            // A loop leads back to its start, so its end is left out: 1000 ms in 10 frames gives
            // 0, 100 … 900. Otherwise the last frame falls on the end: 0, 111 … 1000.
            float time = played.Duration * i / (played.Loop ? count : count - 1);
            return Moment(figure.Data, skin, animation, time, string.Create(CultureInfo.InvariantCulture, $"{time:0} ms"));
        })], options, 5);
    }

    static int Save(List<Shown> shown, Options options, int columns)
    {
        string file = options.Text("o", "sheet.png");
        if (shown.Count > 0) ContactSheet.Save(shown, file, options.Number("size", 260), options.Number("columns", columns));
        Console.WriteLine(shown.Count > 0 ? $"{shown.Count} pictures in {file}" : "There is nothing to show.");
        return shown.Count > 0 ? 0 : 1;
    }

    static Shown Moment(SkeletonData data, string? skin, string animation, float time, string label)
    {
        var frame = data.Frame;
        // A tenth is added on each side, so a frame 100 wide becomes 120.
        frame.Inflate(frame.Width * .1f, frame.Height * .1f);
        return new(label, frame, canvas =>
        {
            // Each picture builds its own figure, so none shares playing state with another. Time
            // comes in milliseconds and Advance gets seconds.
            var figure = new Figure(data, skin);
            figure.Play(animation, figure.Data.Loops(animation));
            figure.Advance(time / 1000);
            figure.Draw(canvas);
        });
    }

    static IEnumerable<Shown> Drawn(string file, Options options)
    {
        var library = new ArtLibrary(Project.Content("art/lib"));
        foreach (var source in ArtLibrary.Load(file).Where(e => options.Wants(e.Need("id"))))
        {
            string id = source.Need("id"), skin = options.Text("skin", "Char_1");
            if (source.Name == "figure") yield return Moment(Jointed.Of(library, source, [skin]).Data, skin, options.Text("anim", "Idle"), options.Number("time", 0), id);
            else
                foreach (var drawing in source.Name == "sprite" ? Drawing.Sprites(library, source) : [new Drawing(library, source, [skin])])
                    yield return new(drawing.Id, drawing.Frame, drawing.Draw);
        }
    }

    static IEnumerable<Shown> Finished(string file, Options options)
    {
        var bundle = Bundle.Open(file);
        // 260 is also the default of --size in Save, so plain use gives detail 1 and --size 520
        // gives 2.
        bundle.Detail = options.Number("size", 260) / 260f;
        foreach (string id in bundle.Names(AssetKind.Text).Where(n => n.EndsWith(SkeletonFile.Asset(""), StringComparison.Ordinal)).Select(n => n.Split('.')[0]).Where(options.Wants))
            foreach (string skin in bundle.Skeleton(id)!.Skins)
            {
                var data = bundle.Skeleton(id)!;
                data.Scale = 1 / data.Size;
                yield return Moment(data, skin, options.Text("anim", "Idle"), options.Number("time", 0), $"{id} {skin}");
            }
        foreach (string id in bundle.Names(AssetKind.Text).Where(n => n.EndsWith(Scenery.Asset(""), StringComparison.Ordinal)).Select(n => n.Split('.')[0]).Where(options.Wants))
            yield return new(id, new(0, 0, 1080, Scenery.Height), canvas =>
            {
                // The scenery is loaded only when the picture is drawn. What lies behind goes
                // first so that the front covers it, and both get the same values.
                var land = Scenery.Load(bundle, id)!;
                land.DrawBehind(canvas, options.Number("walked", 0), options.Number("time", 0) / 1000f);
                land.DrawFront(canvas, options.Number("walked", 0), options.Number("time", 0) / 1000f);
            });
        // Sprites whose page has no image are filtered out here, which lets the delegate use Image
        // without a null check.
        foreach (string atlas in bundle.Names(AssetKind.Atlas))
            foreach (var sprite in bundle.Atlas(atlas)!.Sprites.Where(s => s.Page.Image != null && options.Wants(s.Name)))
                yield return new(sprite.Name, SKRect.Create(sprite.Size.Width, sprite.Size.Height), canvas =>
                    canvas.DrawImage(sprite.Page.Image!, sprite.Source, SKRect.Create(sprite.Size.Width, sprite.Size.Height), new SKSamplingOptions(SKFilterMode.Linear)));
    }
}
