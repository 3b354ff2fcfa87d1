/*
 * Plays one take into the mix, following its source's volume and pitch until it ends or is
 * stopped. The Mixer calls Start on a free playback, then Advance for each stretch of output,
 * always under its lock, as this class has none. Stop cuts the tie to the source and leaves a fade
 * that Advance finishes. End then frees the object for the next Start.
 */
namespace Engine;

/// <summary>One sound on its way through the mixer. The objects are reused.</summary>
sealed class Playback
{
    const float ClickFree = 0.005f;

    SoundSource? source;
    Take? take;
    bool loop, oneShot, forget;
    /// <summary>
    /// gain is the volume reached so far; fade falls from 1 to 0 by fadeStep a sample once stopped.
    /// </summary>
    float volume, pitch, tune, gain, fade, fadeStep;
    double position;
    int wait;

    public bool Free => take == null;
    /// <summary>
    /// Stays true after End until the next Start, so ask Free first.
    /// </summary>
    public bool Fading => fadeStep > 0;
    public bool Audible => take != null && (gain > 0 || Volume > 0);

    /// <summary>
    /// A one-shot keeps the volume it started with; other sounds follow their source while they
    /// play.
    /// </summary>
    float Volume => oneShot ? volume : source!.Volume;

    /// <summary>Begins; <paramref name="tune"/> is a factor of the pitch, <paramref name="wait"/> seconds of silence before.</summary>
    public void Start(SoundSource source, Take take, bool oneShot, float tune, float wait)
    {
        (this.source, this.take, this.oneShot, this.tune) = (source, take, oneShot, tune);
        (volume, pitch, loop, forget) = (source.Volume, source.Pitch, source.Loop && !oneShot, source.Kind != SoundKind.Effect);
        (gain, fade, fadeStep, position, this.wait) = (volume, 1, 0, 0, (int)(wait * Clip.Rate));
        take.Listen();
        Interlocked.Increment(ref source.Playing);
    }

    /// <summary>Lets go of the source and fades out in the given time.</summary>
    public void Stop(SoundSource from, float seconds)
    {
        if (source != from) return;
        (volume, pitch, oneShot) = (Volume, oneShot ? pitch : from.Pitch, true);
        // At 24,000 samples a second, a stop in 0 seconds still fades over 120 samples, and one in
        // 1.5 over 36,000.
        fadeStep = 1 / (Math.Max(ClickFree, seconds) * Clip.Rate);
        LeaveSource();
        // Still in its opening silence, there is nothing to fade.
        if (wait > 0) End();
    }

    /// <summary>Goes on by a number of samples and adds them to the output, in which left and right take turns; an empty output hears nothing.</summary>
    public void Advance(int count, Span<float> output)
    {
        int done = Math.Min(wait, count);
        wait -= done;
        // Spreads a change of volume over the whole stretch, so that it doesn't click.
        float target = Volume, change = (target - gain) / count;
        bool silent = output.IsEmpty || (gain == 0 && target == 0);
        double speed = (oneShot ? pitch : source!.Pitch) * tune;
        while (done < count)
        {
            int end = loop ? take!.LoopEnd : take!.Length;
            if (position >= end)
            {
                if (!loop) { End(); return; }
                position -= end - take.LoopStart;
            }
            // The output samples left before the end: from 990 to 1000 at speed 1.5 that is 7,
            // reaching 1000.5. With a loop start of 200 the next round goes on at 200.5, keeping
            // the fraction.
            int run = Math.Clamp((int)Math.Ceiling((end - position) / Math.Max(speed, 0.01)), 1, count - done);
            // Unheard sounds skip the samples, but their fade and position still move on.
            if (!silent) Add(output.Slice(done * 2, run * 2), speed, change);
            else fade -= fadeStep * run;
            position += run * speed;
            done += run;
            if (fade <= 0) { End(); return; }
        }
        gain = target;
    }

    void Add(Span<float> output, double speed, float change)
    {
        // For one channel right is 0, so both sides get the same samples.
        int count = output.Length / 2, channels = take!.Channels, right = channels - 1;
        ReadOnlySpan<short> samples = take.Samples((int)(position + count * speed) + 1);
        double at = position;
        for (int i = 0; i < output.Length; i += 2, at += speed)
        {
            // Squaring makes a half-done fade a quarter as loud; the last factor brings 16-bit
            // samples to within 1.
            float level = gain * fade * fade * (1f / 32768), part = (float)(at - (int)at);
            int index = (int)at * channels;
            if (part == 0)
            {
                // The span holds one frame of lead-in: position n is heard from frame n + 1, which
                // gives Between its earlier neighbour.
                output[i] += samples[index + channels] * level;
                output[i + 1] += samples[index + channels + right] * level;
            }
            else
            {
                output[i] += Between(samples[index..], channels, part) * level;
                output[i + 1] += Between(samples[(index + right)..], channels, part) * level;
            }
            gain += change;
            fade = Math.Max(0, fade - fadeStep);
        }
    }

    /// <summary>The curve through four neighbours, between the middle two.</summary>
    static float Between(ReadOnlySpan<short> s, int step, float t)
    {
        float a = s[0], b = s[step], c = s[2 * step], d = s[3 * step];
        // Yields b at t = 0 and c at t = 1, so neighbouring pieces join without a step.
        return b + 0.5f * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));
    }

    void End()
    {
        LeaveSource();
        take!.Leave(forget);
        take = null;
    }

    void LeaveSource()
    {
        // Clearing source afterwards keeps End from counting down a second time after Stop.
        if (source != null) Interlocked.Decrement(ref source.Playing);
        source = null;
    }
}
