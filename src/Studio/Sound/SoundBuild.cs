using Engine;

namespace Studio;

/// <summary>
/// Makes the bundles with music, effects and voices from <c>content/sound</c>. Each piece, effect and speaker is recorded
/// on its own, in a folder of <c>build/sound</c>, and again only when it has changed.
/// </summary>
static class SoundBuild
{
    /// <summary>Bits a second.</summary>
    const int MusicBits = 96000, EffectBits = 96000, VoiceBits = 40000;

    /// <summary>Heard before the bundles are loaded, and therefore also packaged with the program.</summary>
    static readonly string[] Packaged = ["921001", "922001"];

    /// <summary>A new one for each piece, since it keeps all the notes it has played.</summary>
    static Orchestra NewOrchestra() => new(Content("instruments.txt"));

    static string Content(string path) => Project.Content("sound/" + path);

    /// <summary>The bundle of a piece: what the first hours need comes with the effects, the rest after it.</summary>
    static string BundleOf(string music) => int.Parse(music) switch { <= 921004 => "Audio", <= 921014 => "Audio_1", _ => "Audio_2" };

    /// <summary>Records and packs what has changed. Answers how many sounds, speakers and bundles were made.</summary>
    public static int Run()
    {
        List<Job> jobs =
        [
            .. Directory.GetFiles(Content("music")).Select(file => new Job(file, Content("instruments.txt"), Music)),
            .. Directory.GetFiles(Content("effects")).Select(file => new Job(file, Content("instruments.txt"), Effect)),
            .. Speaker.WriteAll(Project.Build("sound/speakers")).Select(file => new Job(file, Speaker.Rules, Voices)),
        ];
        string tools = Step.Hash([Project.Source("Studio/Sound"), Project.Source("Engine/Sound/ClipWriter.cs")]);
        int made = Progress.Make("sounds", jobs, job => job.Run(tools));

        string[] clips = [.. jobs.SelectMany(job => Directory.GetFiles(job.Folder, "*.clip", SearchOption.AllDirectories))];
        var bundles = clips.GroupBy(clip => "assetbundle/" + Path.GetFileName(Path.GetDirectoryName(clip)))
            .Concat(clips.Where(clip => Packaged.Contains(Path.GetFileNameWithoutExtension(clip))).GroupBy(_ => "packaged/Sound"));
        lock (BundleList.Turn)
        {
            Parallel.ForEach(bundles, bundle =>
            {
                string file = Project.Build(bundle.Key + Bundle.Suffix);
                if (Step.Run(file, bundle, () => Pack(bundle, file))) Interlocked.Increment(ref made);
            });
            BundleList.Write();
        }
        return made;
    }

    /// <summary>A clip and the bundle that it belongs to.</summary>
    readonly record struct Made(string Bundle, string Name, byte[] Clip);

    /// <summary>Records what one file describes into a folder named like it.</summary>
    sealed record Job(string File, string Library, Func<string, IEnumerable<Made>> Record)
    {
        public string Folder { get; } = Project.Build("sound/" + Path.GetFileNameWithoutExtension(File));

        public bool Run(string tools) => Step.Run(Folder, tools + Step.Hash([File, Library]), () =>
        {
            if (Directory.Exists(Folder)) Directory.Delete(Folder, recursive: true);
            foreach (var (bundle, name, clip) in Record(File))
            {
                Directory.CreateDirectory(Path.Combine(Folder, bundle));
                System.IO.File.WriteAllBytes(Path.Combine(Folder, bundle, name + ".clip"), clip);
            }
        });
    }

    static IEnumerable<Made> Music(string file)
    {
        Score score = Score.Read(file, NewOrchestra());
        byte[] clip = ClipWriter.Write([Ensemble.Record(new Performance(score))], MusicBits, score.Key.Major);
        yield return new(BundleOf(score.Id), score.Id, clip);
    }

    static IEnumerable<Made> Effect(string file)
    {
        EffectRecipe effect = EffectRecipe.Read(file, NewOrchestra());
        yield return new("Audio", effect.Id, ClipWriter.Write([.. Enumerable.Range(0, effect.Variants).Select(effect.Record)], EffectBits));
    }

    static IEnumerable<Made> Voices(string file)
    {
        Speaker speaker = Speaker.Read(file);
        foreach (var (id, korean, japanese) in speaker.Lines)
        {
            yield return new("Voice", id, ClipWriter.Write([Speech.Say(korean, speaker.Manner)], VoiceBits));
            yield return new("Voice_jp", id, ClipWriter.Write([Speech.Say(japanese, speaker.Manner)], VoiceBits));
        }
    }

    static void Pack(IEnumerable<string> clips, string file)
    {
        var bundle = new BundleWriter();
        foreach (string clip in clips) bundle.Add(AssetKind.Sound, Path.GetFileNameWithoutExtension(clip), File.ReadAllBytes(clip));
        bundle.Save(file);
    }
}
