using System.Collections.Concurrent;
using Engine;

namespace Studio;

/// <summary>
/// Makes single notes. All come out equally loud, so that a volume in a score means the same for every instrument.
/// </summary>
abstract class Instrument
{
    protected const int Rate = Recording.Rate;

    /// <summary>Force and length are rounded, so that a note once made serves many times.</summary>
    const int Forces = 5, Lengths = 50;

    readonly Dictionary<string, string> settings;
    readonly ConcurrentDictionary<(int, int, int, int, bool), Lazy<float[]>> notes = new();

    protected Instrument(string[] words)
    {
        settings = SoundText.Settings(words);
        string[] range = settings.GetValueOrDefault("range", "C0-C9").Split('-');
        (Low, High) = (MusicKey.Pitch(range[0]), MusicKey.Pitch(range[1]));
        Damper = Value("damper", 150) / 1000;
        Wide = Value("wide", 0) > 0;
    }

    public int Low { get; }
    public int High { get; }

    /// <summary>Its notes fade by themselves, and fall silent in this many seconds when they are released.</summary>
    public virtual bool Rings => false;
    public double Damper { get; }

    public virtual bool Drum => false;

    /// <summary>Two of it, left and right.</summary>
    public bool Wide { get; }

    protected double Value(string name, double usual) => settings.TryGetValue(name, out string? v) ? SoundText.Number(v) : usual;
    protected string Text(string name) => settings.GetValueOrDefault(name, "");
    protected double[] List(string name) => Numbers(Text(name), ',');

    /// <summary>Groups such as 700:3:.8,3500:-8:1</summary>
    protected double[][] Groups(string name) => [.. Text(name).Split(',', StringSplitOptions.RemoveEmptyEntries).Select(g => Numbers(g, ':'))];

    static double[] Numbers(string text, char separator) => [.. text.Split(separator, StringSplitOptions.RemoveEmptyEntries).Select(SoundText.Number)];

    protected static double Frequency(int pitch) => 440 * Math.Pow(2, (pitch - 69) / 12.0);

    /// <summary>A note. One that rings does so for longer than asked, and whoever plays it lays the damper on.</summary>
    public float[] Note(int pitch, double seconds, double force, bool slurred, int variant)
    {
        int touch = (int)Math.Round(force * Forces);
        int length = Drum ? 0 : Rings ? (int)Math.Ceiling(seconds + Damper) * Lengths : (int)Math.Round(seconds * Lengths);
        slurred &= !Rings && !Drum;
        return notes.GetOrAdd((pitch, length, touch, variant, slurred), _ => new(() =>
        {
            float[] note = Make(pitch, (double)length / Lengths, (double)touch / Forces, slurred, variant);
            SetLoudness(note, pitch);
            return note;
        })).Value;
    }

    protected abstract float[] Make(int pitch, double seconds, double force, bool slurred, int variant);

    void SetLoudness(float[] note, int pitch)
    {
        var heard = note.AsSpan(0, Math.Min(note.Length, Rate * (Rings || Drum ? 1 : 2)));
        double aim = -23 - Math.Max(0, pitch - 79) * 0.22 - (Drum ? 0 : Math.Max(0, 50 - pitch) * 0.25);   // high notes need less
        float gain = (float)Math.Pow(10, (aim - Loudness.Peak(heard, Drum ? 50 : 150)) / 20);
        foreach (ref float sample in note.AsSpan()) sample *= gain;
    }
}

/// <summary>A drum is a few layers of tone and noise.</summary>
sealed class DrumSound(string[] words) : Instrument(words)
{
    readonly List<SoundLayer> layers = [];

    public override bool Drum => true;

    public void Add(SoundLayer layer) => layers.Add(layer);

    protected override float[] Make(int pitch, double seconds, double force, bool slurred, int variant) =>
        SoundLayer.Mix(layers, variant + 1, MusicKey.C)[0];
}
