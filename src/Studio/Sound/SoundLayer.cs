/*
 * Renders effects and drums from layers written as words, whose settings stay text until a variant
 * asks for them. Mix has each layer make its own samples, then places them by start time and pan
 * in one stereo pair. Make hands an instrument's note to Played, and for a tone or noise it sizes
 * a buffer from the envelope and lets AddTo fill it. AddTo adds to its buffer, so a caller can
 * also lay a layer over samples it already has.
 */
using System.Globalization;
using Engine;

namespace Studio;

/// <summary>One layer of an effect or drum: a tone or noise with an envelope and a sweep, or an instrument's note.</summary>
sealed class SoundLayer
{
    const int Rate = Recording.Rate;

    readonly string kind, shape = "";
    readonly Instrument? instrument;
    readonly Dictionary<string, string> settings;

    public SoundLayer(string[] words, Orchestra orchestra)
    {
        kind = words[0];
        if (kind is not ("tone" or "noise" or "note")) throw new FormatException($"no layer {kind}");
        if (kind != "noise") shape = words[1];
        if (kind == "note") instrument = orchestra[shape];
        settings = SoundText.Settings(words);
        // The first bare word after the kind, and after the shape or instrument if there is one,
        // is the frequency; it replaces an f= setting.
        if (words.Skip(kind == "noise" ? 1 : 2).FirstOrDefault(w => !w.Contains('=')) is { } frequency) settings["f"] = frequency;
    }

    /// <summary>
    /// Leaves shape empty and instrument null, which is enough for the noise that Knock builds.
    /// </summary>
    SoundLayer(string kind, Dictionary<string, string> settings) => (this.kind, this.settings) = (kind, settings);

    /// <summary>The short noise of a finger or hammer, falling a little in height.</summary>
    public static SoundLayer Knock(double frequency, double milliseconds) => new("noise", new()
    {
        ["f"] = string.Create(CultureInfo.InvariantCulture, $"{frequency}>{frequency * 0.6}"),
        ["env"] = string.Create(CultureInfo.InvariantCulture, $"0.5,0,{milliseconds}"),
        ["q"] = "0.9",
    });

    /// <summary>a|b|c gives each variant its own value.</summary>
    string Text(string name, string usual, int variant)
    {
        if (!settings.TryGetValue(name, out string? value)) return usual;
        string[] choices = value.Split('|');
        // Variants beyond the list start again: with a|b|c, variant 4 takes b.
        return choices[variant % choices.Length];
    }

    double Value(string name, double usual, int variant) => settings.ContainsKey(name) ? SoundText.Number(Text(name, "", variant)) : usual;

    /// <summary>
    /// Milliseconds of rise, stay and fall, turned into samples. The callers index all three, so a
    /// shorter list throws.
    /// </summary>
    double[] Envelope(int variant) => [.. Text("env", "1,0,100", variant).Split(',').Select(ms => SoundText.Number(ms) * Rate / 1000)];

    static int Pitch(string text, MusicKey key)
    {
        Tone tone = Sign.ReadGroup(text)[0].Tones[0];
        return key.At(tone.What - '0', tone.Accidental, 4 + tone.Octave);
    }

    /// <summary>From 20 on it is written in Hz, below in steps of the key.</summary>
    static double Frequency(string text, MusicKey key) =>
        double.TryParse(text, CultureInfo.InvariantCulture, out double hz) && hz >= 20 ? hz : 440 * Math.Pow(2, (Pitch(text, key) - 69) / 12.0);

    /// <summary>Left and right of all layers together.</summary>
    public static float[][] Mix(List<SoundLayer> layers, int variant, MusicKey key)
    {
        // Start times become sample offsets, and the latest end sets the common length. The list
        // must not be empty, since Max throws on it.
        var parts = layers.Select(l => (Layer: l, At: (int)(l.Value("at", 0, variant) * Rate / 1000), Samples: l.Make(variant, key))).ToList();
        int length = parts.Max(p => p.At + p.Samples.Length);
        float[] left = new float[length], right = new float[length];
        foreach (var (layer, at, samples) in parts)
        {
            // Pan runs from -100 to 100 and only lowers the far side: 50 gives left 0.5 and right
            // 1, while 0 leaves both at full level.
            double pan = layer.Value("pan", 0, variant) / 100;
            float l = (float)Math.Min(1, 1 - pan), r = (float)Math.Min(1, 1 + pan);
            for (int i = 0; i < samples.Length; i++)
            {
                left[at + i] += samples[i] * l;
                right[at + i] += samples[i] * r;
            }
        }
        return [left, right];
    }

    float[] Make(int variant, MusicKey key)
    {
        // Decibels to a factor: 0 gives 1 and -20 gives 0.1.
        double volume = Math.Pow(10, Value("vol", 0, variant) / 20);
        if (instrument != null) return Played(instrument, volume, variant, key);
        double[] env = Envelope(variant);
        // The fall is exponential and has not reached zero after env[2], so the buffer leaves 1.3
        // times that length for it.
        var output = new float[(int)(env[0] + env[1] + env[2] * 1.3) + 1];
        AddTo(output, volume, variant, key);
        return output;
    }

    float[] Played(Instrument instrument, double volume, int variant, MusicKey key)
    {
        double seconds = Value("for", 200, variant) / 1000;
        int pitch = instrument.Drum ? 60 : Pitch(Text("f", "1", variant), key);
        float[] note = instrument.Note(pitch, seconds, Value("force", 0.6, variant), false, variant % 3);
        // Only an instrument that rings is cut off after the wanted time and damped. For others
        // hold is the whole note, so the fade below stays 1.
        int release = (int)(instrument.Damper * Rate), hold = instrument.Rings ? (int)(seconds * Rate) : note.Length;
        var samples = new float[Math.Min(note.Length, hold + release)];
        for (int i = 0; i < samples.Length; i++)
        {
            double fade = i < hold ? 1 : 1 - (double)(i - hold) / release;
            samples[i] = (float)(note[i] * fade * fade * volume * 4);
        }
        return samples;
    }

    /// <summary>Adds a tone or noise to what is there.</summary>
    public void AddTo(float[] output, double volume, int variant, MusicKey key)
    {
        double[] env = Envelope(variant), way = [.. Text("f", "1", variant).Split('>').Select(f => Frequency(f, key))];
        // At least a millisecond of fall, because the level below divides by it.
        double rise = env[0], stay = rise + env[1], fall = Math.Max(Rate / 1000, env[2]);
        // Without a sweep setting, the glide lasts through the rise, the stay and 60 % of the
        // fall.
        double sweep = settings.ContainsKey("sweep") ? Value("sweep", 0, variant) * Rate / 1000 : stay + fall * 0.6;
        double vibrato = Value("vib", 0, variant), q = Value("q", 1, variant);
        double[] ring = [.. Text("ring", "0:0", variant).Split(':').Select(SoundText.Number)];   // ratio:depth of a second tone that bends the first
        int end = Math.Min(output.Length, (int)(stay + fall * 1.3)), soft = Rate / 220;
        // The seed comes from the variant and the first frequency, so a layer gives the same noise
        // on each run.
        var random = new Random(variant * 977 + (int)way[0]);
        var noise = new NoiseBand();
        double phase = 0, f = way[0], width = 0;
        for (int i = 0; i < end; i++)
        {
            if ((i & 15) == 0)
            {
                // Staying just under 1 keeps the next index inside the list. For 400>800>200 at
                // three quarters of the sweep, place is 1.5 and f is 800 * (200/800)^0.5 = 400 Hz,
                // equal steps for the ear.
                double place = Math.Min(0.99999, i / sweep) * (way.Length - 1);
                f = way.Length == 1 ? way[0] : way[(int)place] * Math.Pow(way[(int)place + 1] / way[(int)place], place - (int)place);
                if (vibrato > 0) f *= Math.Pow(2, vibrato / 1200 * Math.Sin(2 * Math.PI * 6 * i / Rate));
                width = NoiseBand.Width(Math.Min(f, 7000));
            }
            double value;
            if (kind == "noise") value = noise.Next(random, width, 1 / q) / Math.Sqrt(q);
            else
            {
                // Phase is summed step by step, so a change of f bends the wave without a jump.
                phase += f / Rate;
                double turn = 2 * Math.PI * phase;
                // The bending fades to about 5 % by the end of the fall, so the tone starts rich
                // and ends plainer.
                if (ring[1] > 0) turn += ring[1] * Math.Exp(-3 * i / (stay + fall)) * Math.Sin(turn * ring[0]);
                value = Shape(turn);
            }
            // The factor 6.9 brings the level to a thousandth, -60 dB, after one fall. A rise of 0
            // skips the first case and its division.
            double level = i < rise ? i / rise : i < stay ? 1 : Math.Exp(-6.9 * (i - stay) / fall);
            // The last few milliseconds go down in a straight line, so that the cut at the end
            // does not click.
            if (i > end - soft) level *= (double)(end - i) / soft;
            output[i] += (float)(value * level * volume);
        }
    }

    /// <summary>
    /// A name other than these two gives a plain sine and raises no error.
    /// </summary>
    double Shape(double turn) => shape switch
    {
        "soft" => Math.Sin(turn) + Math.Sin(3 * turn) / 9 + Math.Sin(5 * turn) / 30,
        "reed" => Math.Sin(turn) + Math.Sin(2 * turn) / 2.5 + Math.Sin(3 * turn) / 4 + Math.Sin(4 * turn) / 8,
        _ => Math.Sin(turn),
    };
}
