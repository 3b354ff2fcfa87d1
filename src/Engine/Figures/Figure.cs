namespace Engine;

/// <summary>
/// A figure that moves: what it plays, how far it is and what comes next. Its callbacks may start animations or replace the
/// figure itself. It costs next to nothing while nobody draws it.
/// </summary>
public sealed partial class Figure
{
    readonly record struct Entry(Animation Animation, bool Loop, float Mix);

    readonly SkeletonData.Shared shared;
    readonly Look look;
    readonly Queue<Entry> queue = new();
    Animation playing;
    float time;
    int starts;

    /// <param name="skin">Name of the skin; the first when none or unknown.</param>
    public Figure(SkeletonData data, string? skin = null)
    {
        shared = data.Figure;
        Data = data;
        look = shared.Look(skin);
        poses = new System.Numerics.Matrix3x2[look.Bones.Length];
        seenPoses = new System.Numerics.Matrix3x2[look.Bones.Length];
        seenCovers = new float[look.Pieces.Length];
        alphas = new float[look.Bones.Length];
        swings = new Swing[look.Bones.Length];
        channels = new float[look.Bones.Length * Look.Channels];
        before = new float[channels.Length];
        playing = Find("Idle");
        Looping = true;
    }

    public SkeletonData Data { get; }

    /// <summary>Called with the event's name, e.g. "Attack" at the moment of the hit.</summary>
    public Action<string>? Event { get; set; }

    /// <summary>Called with the animation's name at the end of each pass, also of a loop; never for one that was replaced.</summary>
    public Action<string>? Completed { get; set; }

    /// <summary>Name of the animation that plays, or stands at its end.</summary>
    public string Current => playing.Name;

    public bool Looping { get; private set; }
    public float TimeScale { get; set; } = 1;
    public float Alpha { get; set; } = 1;
    public bool Mirrored { get; set; }

    /// <summary>How far it shines white, 0 to 1.</summary>
    public float Flash { get; set; }

    /// <summary>
    /// Starts an animation in place of all others. One that the figure lacks falls back to "Idle".
    /// </summary>
    /// <param name="mix">Seconds over which the present pose passes into it.</param>
    public void Play(string name, bool loop, float mix = 0)
    {
        queue.Clear();
        Start(new(Find(name), loop, mix));
    }

    /// <summary>Plays an animation after the present one, or after the present pass of a loop.</summary>
    public void Queue(string name, bool loop, float mix = 0) => queue.Enqueue(new(Find(name), loop, mix));

    /// <summary>Moves on in time and calls back for everything that happens on the way.</summary>
    public void Advance(float seconds)
    {
        unseen += seconds * 1000;
        mixed += seconds * 1000;
        float left = seconds * 1000 * TimeScale;
        while (left > 0 && (time < playing.Duration || Looping || queue.Count > 0))
        {
            if (time >= playing.Duration) { Next(); continue; }
            float from = time, rest = playing.Duration - time;
            time = left < rest ? time + left : playing.Duration;
            left -= rest;
            int start = starts;
            foreach (var e in playing.Events)
            {
                if (e.Time < from || e.Time >= time && time < playing.Duration) continue;
                Event?.Invoke(e.Name);
                if (starts != start) break;
            }
            if (starts != start || time < playing.Duration) continue;
            Completed?.Invoke(playing.Name);
            if (starts == start) Next();
        }
    }

    /// <summary>After a pass: what was queued, else the loop again, else it stands.</summary>
    void Next()
    {
        if (queue.TryDequeue(out var next)) Start(next);
        else if (Looping) time = 0;
    }

    void Start(Entry entry)
    {
        starts++;
        if (entry.Mix > 0) StartMix(entry.Mix * 1000);
        else (mixLength, unseen) = (0, Math.Max(unseen, Moment)); // it may be painted before any time passes
        (playing, Looping, time) = (entry.Animation, entry.Loop, 0);
    }

    Animation Find(string name) =>
        shared.Animations.GetValueOrDefault(name) ?? shared.Animations.GetValueOrDefault("Idle") ?? shared.Skeleton.Animations[0];
}
