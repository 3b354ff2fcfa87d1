namespace Engine;

/// <summary>Effects are kept for the next time, voices are not, and music fades when it ends.</summary>
public enum SoundKind { Effect, Voice, Music }

/// <summary>A place from which sound comes: one clip of its own, and any number of one-shots above it. It falls silent when it is destroyed.</summary>
public sealed class SoundSource : Component
{
    internal int Playing;

    public SoundKind Kind { get; init; }
    public Clip? Clip { get; set; }

    /// <summary>0 to 1. The clip follows it at once; a one-shot keeps the volume and pitch of its start.</summary>
    public float Volume { get; set; } = 1;

    /// <summary>Speed and height: 2 is twice as fast and an octave higher.</summary>
    public float Pitch { get; set; } = 1;

    public bool Loop { get; set; }

    /// <summary>Seconds that the clip takes as it would be played now; 0 without a clip.</summary>
    public float Length => Clip == null ? 0 : Clip.Length / (Pitch * Host.Mixer.TuneOf(Clip));

    /// <summary>True until the clip and all one-shots have ended.</summary>
    public bool IsPlaying => Volatile.Read(ref Playing) > 0;

    /// <summary>Plays the clip from its start, or nothing when there is none.</summary>
    public void Play()
    {
        Stop();
        if (Clip != null) Host.Mixer.Start(this, Clip, oneShot: false);
    }

    /// <summary>Plays a clip once, over everything that this source plays already.</summary>
    public void PlayOneShot(Clip? clip)
    {
        if (clip != null) Host.Mixer.Start(this, clip, oneShot: true);
    }

    public void Stop()
    {
        if (IsPlaying) Host.Mixer.Stop(this);
    }

    protected override void OnDestroyed() => Stop();
}
