namespace Engine;

/// <summary>
/// One running game: its clock, scene tree, tasks, tweens, preferences and services. All state hangs on it, so several games
/// can run side by side, one a thread.
/// </summary>
public sealed class Host : IDisposable
{
    [ThreadStatic] static Host? current;

    /// <summary>The game that runs on this thread.</summary>
    public static Host Current => current ?? throw new InvalidOperationException("No game runs on this thread.");

    readonly Dictionary<Type, object> services = [];
    readonly MainQueue queue = new();
    Stage? stage;

    public Host(HostOptions options)
    {
        if (current != null) throw new InvalidOperationException("A game runs on this thread already.");
        current = this;
        Options = options;
        Log = new Log(options.Profile);
        Clock = new Clock(options);
        Random = options.Seed is int seed ? new Random(seed) : new Random();
        Preferences = new Preferences(options.Profile, Log);
        Web = new Web(options.Transport ?? new HttpTransport(), Clock, Log);
        Routines = new Routines(this);
        Tweens = new Tweens(Clock, Log);
        Mixer = new Mixer(Log);
        Input = new Input();
        Screen = new Screen();
        stage = new Stage(this);
    }

    public HostOptions Options { get; }
    public Log Log { get; }
    public Clock Clock { get; }
    public Random Random { get; }
    public Preferences Preferences { get; }
    public Web Web { get; }
    public Routines Routines { get; }
    public Tweens Tweens { get; }
    public Mixer Mixer { get; }
    public Input Input { get; }
    public Screen Screen { get; }
    public Stage Stage => stage!;

    /// <summary>Set once the game wants to end; the loop then stops after this step.</summary>
    public bool Quitting { get; private set; }

    public void Quit() => Quitting = true;

    /// <summary>Runs before the program ends by itself or by its window: the last chance to store or send something.</summary>
    public event Action? Closing;

    /// <summary>Opens a web page in the system's browser. A game without a window opens none.</summary>
    public Action<Uri> OpenPage { get; set; } = static _ => { };

    /// <summary>Something that lives as long as the game, made when first asked for.</summary>
    public T Service<T>() where T : class, new()
    {
        if (services.TryGetValue(typeof(T), out object? found)) return (T)found;
        var made = new T();
        services.Add(typeof(T), made);
        return made;
    }

    /// <summary>Puts a service in place before anybody asks for it.</summary>
    public void Provide<T>(T service) where T : class => services[typeof(T)] = service;

    /// <summary>Runs the action on the game's thread at the start of the next step. May be called from any thread.</summary>
    public void OnMainThread(Action action) => queue.Add(action);

    /// <summary>Advances the game by one logic step.</summary>
    public void Step()
    {
        Clock.Advance();
        queue.Run(Log);
        Web.Poll();
        Input.Dispatch(Stage);
        Stage.Update();
        Routines.Resume();
        Tweens.Advance();
        Stage.Begin();
        Routines.ResumeEndOfStep();
        Mixer.Advance(Clock.RealDelta);
        Input.EndStep();
        Preferences.SaveNowAndThen(Clock.Real);
    }

    /// <summary>Work on another thread that the game can't go on without, while there is any.</summary>
    public Task? Awaited { private get; set; }

    /// <summary>
    /// Runs the game without a window, as fast as it goes, until something is done or the game ends. Its time stands still while a
    /// server thinks, or the game itself on another thread.
    /// </summary>
    public void RunUntil(Func<bool> done)
    {
        var patience = TimeSpan.FromSeconds(5);
        while (!Quitting && !done())
        {
            if (Awaited is { } work) Task.WaitAny([work], patience);
            Web.WaitForAny(patience);
            Step();
        }
    }

    /// <summary>The machine slept or the program was held: components are told, nothing is caught up.</summary>
    /// <param name="slept">For how long.</param>
    public void PauseAndResume(TimeSpan slept = default)
    {
        Clock.Sleep(slept);
        Stage.Notify(c => c.OnPaused());
        Stage.Notify(c => c.OnResumed());
    }

    /// <summary>Whether the player can see the game. The window says so; components are told when it changes.</summary>
    public bool IsSeen
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Stage.Notify(value ? c => c.OnSeen() : c => c.OnUnseen());
        }
    } = true;

    public void Dispose()
    {
        if (stage == null) return;
        foreach (Action action in Closing?.GetInvocationList().Cast<Action>() ?? [])
            Log.Guard("closing", action);
        stage.Dispose();
        stage = null;
        Preferences.Save();
        foreach (object service in services.Values) (service as IDisposable)?.Dispose();
        Mixer.Dispose();
        Web.Dispose();
        Log.Dispose();
        current = null;
    }
}

/// <summary>What a game is started with.</summary>
public sealed record HostOptions
{
    /// <summary>Folder of all the player's files; none keeps everything in memory.</summary>
    public string? Profile { get; init; }

    /// <summary>Seed of all random numbers; none takes a new one each time.</summary>
    public int? Seed { get; init; }

    /// <summary>Time comes from the steps instead of the system's clock, and starts here.</summary>
    public DateTime? StartTime { get; init; }

    /// <summary>Carries web requests; none uses the network.</summary>
    public ITransport? Transport { get; init; }
}
