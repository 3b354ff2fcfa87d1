using SkiaSharp;

namespace Engine;

/// <summary>A figure that stands with its feet at its node's pivot and moves in game time.</summary>
public sealed class FigureView : Widget
{
    /// <summary>Steps after which a view that isn't painted counts as unseen: nothing is got ready for it.</summary>
    const int Lately = 120;

    SkeletonData? data;
    string skin = "";
    bool mirrored;
    float timeScale = 1, flash, detail;
    long painted = -Lately;
    Figure? seen;
    bool isAwaited;

    /// <summary>What is shown; none shows nothing. A new one begins anew.</summary>
    public SkeletonData? Data { get => data; set { data = value; Rebuild(); } }

    /// <summary>Name of the skin; an unknown one is the first.</summary>
    public string Skin { get => skin; set { if (skin != value) { skin = value; Rebuild(); } } }

    public bool Mirrored { get => mirrored; set { mirrored = value; Adjust(); } }

    /// <summary>How fast it moves against game time.</summary>
    public float TimeScale { get => timeScale; set { timeScale = value; Adjust(); } }

    /// <summary>How far it shines white, 0 to 1, as from a hit.</summary>
    public float Flash { get => flash; set { if (flash != value) { flash = value; Adjust(); } } }

    /// <summary>The game goes on while its picture is decoded; it appears then. Otherwise the next picture waits for it.</summary>
    public bool Late { get; set; }

    /// <summary>Called with the name of each event of an animation, e.g. "Attack" at the moment of the hit.</summary>
    public Action<string>? Event { get; set; }

    /// <summary>Called with the animation's name at the end of each pass, also of a loop; never for one that was replaced.</summary>
    public Action<string>? Completed { get; set; }

    /// <summary>What moves; none without data.</summary>
    public Figure? Figure { get; private set; }

    /// <summary>Name of the animation that plays; "" without data.</summary>
    public string Current => Figure?.Current ?? "";

    /// <summary>Starts an animation; <paramref name="mix"/> seconds pass until the present pose has become its own.</summary>
    public void Play(string name, bool loop = false, float mix = 0)
    {
        Figure?.Play(name, loop, mix);
        Changed();
    }

    /// <summary>Plays an animation after the present one, or after the present pass of a loop.</summary>
    public void Queue(string name, bool loop = false, float mix = 0) => Figure?.Queue(name, loop, mix);

    /// <summary>Shows a figure in a skin and size; it begins anew.</summary>
    public void Show(SkeletonData? data, string skin, float scale)
    {
        if (data != null) data.Scale = scale;
        (this.data, this.skin) = (data, skin);
        Rebuild();
    }

    /// <summary>Shows a figure that repeats one animation. One that does so already isn't disturbed.</summary>
    /// <returns>Whether it has begun anew.</returns>
    public bool ShowIdle(SkeletonData? data, string skin, float scale, string idle = "Idle")
    {
        if (Figure is { Looping: true } same && same.Data.Figure == data?.Figure && same.Data.Scale == scale && this.skin == skin && same.Current == idle) return false;
        Show(data, skin, scale);
        Play(idle, loop: true);
        return true;
    }

    /// <summary>Makes the figure anew, as it stands at its start.</summary>
    public void Rebuild()
    {
        Figure = data == null ? null : new Figure(data, skin) { Event = name => Event?.Invoke(name), Completed = name => Completed?.Invoke(name) };
        if (IsWatched) Figure?.Decode(detail);
        Adjust();
    }

    bool IsWatched => Host.Clock.Steps - painted < Lately;

    void Adjust()
    {
        if (Figure != null) (Figure.Mirrored, Figure.TimeScale, Figure.Flash) = (mirrored, timeScale, flash);
        Changed();
    }

    protected override void OnHidden() => seen = null;

    protected override void OnStep()
    {
        if (isAwaited)
        {
            isAwaited = false;
            Changed();
        }
        if (Figure == null || timeScale == 0 || Host.Clock.Delta == 0) return;
        Figure.Advance(Host.Clock.Delta);
        if (!IsWatched || Figure?.HasMoved() != false) Changed();
    }

    protected internal override SKRect Reach
    {
        get
        {
            if (Figure == null) return default;
            SKRect covered = Figure.Covered;
            covered.Inflate(2, 2); // it may move a little before it is painted anew
            return covered;
        }
    }

    protected internal override void Paint(Painter on)
    {
        if (Figure == null) return;
        if (Late && !on.IsLast && seen != Figure && !Figure.IsReady(on.Canvas))
        {
            isAwaited = true; // until all of it is painted anew, as a land
            return;
        }
        seen = Figure;
        Figure.Alpha = on.Alpha;
        Figure.Draw(on.Canvas);
        (detail, painted) = (Figure.Detail, Host.Clock.Steps);
    }
}
