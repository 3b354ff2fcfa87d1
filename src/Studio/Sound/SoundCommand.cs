/*
 * Sorts the command's words into bundle building, speech, or scores and effects to record. With no
 * words, Run goes through SoundBuild; a companion's id as first word sends the rest to Speech;
 * otherwise the words are files. Speech and files end in the Hear that takes a Recording, which
 * prints the SoundReport and writes a 16-bit WAV file.
 */
using System.Diagnostics;
using System.Globalization;
using System.Runtime.InteropServices;
using Engine;

namespace Studio;

/// <summary>
/// "sound": makes the bundles with music, effects and voices. "sound FILE…" records single scores and effects, and
/// "sound ID WORDS…" lets a companion speak: into <c>build/hear</c>, to listen to, with what can be measured.
/// </summary>
static class SoundCommand
{
    public static int Run(string[] args)
    {
        if (args.Length == 0) return MakeBundles();
        if (Speaker.Descriptions().TryGetValue(args[0], out string? voice))
            Hear(args[0], Speech.Say(string.Join(' ', args[1..]), new Manner(voice, Manner.ReadRules(Speaker.Rules))));
        else
            foreach (string file in args) Hear(file);
        return 0;
    }

    static int MakeBundles()
    {
        var watch = Stopwatch.StartNew();
        int made = SoundBuild.Run();
        Console.WriteLine(made == 0 ? "sound: unchanged" : string.Create(CultureInfo.InvariantCulture, $"sound: {made} made in {watch.Elapsed.TotalSeconds:0.0} s"));
        return 0;
    }

    static void Hear(string file)
    {
        var orchestra = new Orchestra(Project.Content("sound/instruments.txt"));
        string name = Path.GetFileNameWithoutExtension(file);
        // The parent folder, not the file's ending, tells a score from an effect; GetFullPath
        // supplies that folder even for a bare file name.
        if (Path.GetFileName(Path.GetDirectoryName(Path.GetFullPath(file))) == "music")
        {
            Hear(name, Ensemble.Record(new Performance(Score.Read(file, orchestra))));
            return;
        }
        EffectRecipe effect = EffectRecipe.Read(file, orchestra);
        for (int v = 0; v < effect.Variants; v++) Hear($"{name}-{v + 1}", effect.Record(v));
    }

    static void Hear(string name, Recording sound)
    {
        Console.WriteLine($"{name,-8} {SoundReport.Of(sound)}");
        Directory.CreateDirectory(Project.Build("hear"));
        using var w = new BinaryWriter(File.Create(Project.Build($"hear/{name}.wav")));
        // Channels are interleaved, left then right for each moment. Clamping comes before the
        // cast, so a sample of 1.2 becomes 32767 and does not wrap to a negative number.
        short[] samples = [.. Enumerable.Range(0, sound.Length).SelectMany(i => sound.Channels, (i, c) => (short)Math.Clamp(c[i] * 32767, -32768, 32767))];
        int frame = 2 * sound.Channels.Length;
        w.Write("RIFF"u8); w.Write(36 + 2 * samples.Length); w.Write("WAVEfmt "u8); w.Write(16);
        // The casts choose the two-byte overload; a plain int would write four bytes and shift the
        // rest of the header.
        w.Write((short)1); w.Write((short)sound.Channels.Length); w.Write(Recording.Rate); w.Write(Recording.Rate * frame); w.Write((short)frame); w.Write((short)16);
        w.Write("data"u8); w.Write(2 * samples.Length); w.Write(MemoryMarshal.AsBytes<short>(samples));
    }
}
