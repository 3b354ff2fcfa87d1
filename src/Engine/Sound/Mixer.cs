namespace Engine;

/// <summary>
/// Brings all sounds together. With a window it plays them through the system's sound device, which is open only while
/// something can be heard; without one, or without a device, they run on in silence on the game's clock.
/// </summary>
public sealed class Mixer(Log log) : IDisposable
{
    /// <summary>Seconds of silence after which the device closes.</summary>
    const double Patience = 20;

    /// <summary>Seconds after which it looks again for a device that is missing, at most.</summary>
    const double LongestPause = 480;

    /// <summary>Seconds between two starts of the same effect at the same height; more often it would only get loud.</summary>
    const double Apart = 0.12;

    const float MusicFade = 1.5f, MusicPause = 1;

    // Sounds follow the music's key by at most two semitones up or down: to it or to its neighbour, which shares all the notes they use.
    static readonly sbyte[] Steps = [0, 1, 2, -2, -1, 0, 1, 0, 1, 2, -2, -1];

    readonly Lock gate = new();
    readonly Playback[] playbacks = Array.ConvertAll(new int[32], _ => new Playback());
    readonly Random chance = new(1);
    AudioOutput? output;
    double now, heard, nextTry, pause = 60;
    int key;

    /// <summary>Whether sounds shall come out of the machine.</summary>
    public bool Aloud { get; set; }

    /// <summary>The factor by which a clip is now played faster and higher, to fit the music.</summary>
    public float TuneOf(Clip clip) => clip.Key < 0 ? MathF.Pow(2, Steps[key] / 12f) : 1;

    internal void Start(SoundSource source, Clip clip, bool oneShot)
    {
        if (source.Kind == SoundKind.Effect)
        {
            if (now < clip.Started + Apart && source.Pitch == clip.StartedPitch) return;
            (clip.Started, clip.StartedPitch) = (now, source.Pitch);
        }
        lock (gate)
        {
            if (clip.Key >= 0) key = clip.Key;
            bool fading = false;
            Playback? free = null;
            foreach (Playback p in playbacks)
                if (p.Free) free ??= p;
                else fading |= p.Fading && source.Kind == SoundKind.Music;
            free?.Start(source, clip.Choose(chance), oneShot, TuneOf(clip), fading ? MusicPause : 0);
        }
    }

    internal void Stop(SoundSource source)
    {
        lock (gate)
            foreach (Playback p in playbacks) p.Stop(source, source.Kind == SoundKind.Music ? MusicFade : 0);
    }

    /// <summary>Once a step: lets sounds run on that no device plays, and opens or closes the device.</summary>
    internal void Advance(double seconds)
    {
        now += seconds;
        bool audible;
        lock (gate) audible = Array.Exists(playbacks, static p => p.Audible);
        if (audible) heard = now;
        if (output != null && (!Aloud || now > heard + Patience)) Close();
        else if (output == null && Aloud && audible && now >= nextTry) Open(); // before a sound runs on, or its beginning would be missing
        if (output != null) return;
        lock (gate)
            foreach (Playback p in playbacks)
                if (!p.Free) p.Advance((int)(seconds * Clip.Rate), []);
    }

    /// <summary>Fills the buffer, in which left and right take turns, with what comes next. Any thread may ask.</summary>
    public void Mix(Span<float> buffer)
    {
        buffer.Clear();
        lock (gate)
            foreach (Playback p in playbacks)
                if (!p.Free) p.Advance(buffer.Length / 2, buffer);
        foreach (ref float sample in buffer) sample = Soften(sample);
    }

    /// <summary>Leaves usual levels as they are and bends the rare sum above them below 1.</summary>
    static float Soften(float x)
    {
        const float knee = 0.8f;
        float over = MathF.Abs(x) - knee;
        return over <= 0 ? x : MathF.CopySign(knee + over / (1 + over / (1 - knee)), x);
    }

    void Open()
    {
        output = AudioOutput.Open(this, log, out string problem);
        if (output != null) return;
        if (nextTry == 0) log.Info($"No sound device: {problem}");
        nextTry = now + (pause = Math.Min(2 * pause, LongestPause));   // one may be plugged in later
    }

    void Close()
    {
        output?.Dispose();
        output = null;
    }

    public void Dispose() => Close();
}
