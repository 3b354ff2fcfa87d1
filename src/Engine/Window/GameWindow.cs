using System.Diagnostics;
using System.Runtime;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;

namespace Engine;

/// <summary>The window in which a game runs, and its loop.</summary>
public sealed unsafe partial class GameWindow : IDisposable
{
    /// <summary>Part of the usable screen's height that the window takes at most.</summary>
    const float MostOfScreen = 0.9f;

    /// <summary>Seconds between two looks at the game while nobody sees it.</summary>
    const double Doze = 0.25;

    const SDL_WindowFlags Unseen = SDL_WindowFlags.SDL_WINDOW_HIDDEN | SDL_WindowFlags.SDL_WINDOW_MINIMIZED | SDL_WindowFlags.SDL_WINDOW_OCCLUDED;

    readonly Host host;
    readonly SDL_Window* window;
    readonly WindowSurface surface;
    readonly Renderer renderer;
    readonly Pacer pacer = new();
    readonly Overlay overlay;
    GCHandle self;
    long lastTurn = Stopwatch.GetTimestamp();
    DateTime lastTime = DateTime.UtcNow;

    internal GameWindow(Host host, SDL_Window* window, WindowSurface surface)
    {
        this.host = host;
        this.window = window;
        this.surface = surface;
        renderer = new Renderer(host);
        overlay = new Overlay(host, renderer);
        host.Input.Clipboard = new SystemClipboard();
        host.OpenPage = OpenPage;
        host.Mixer.Aloud = true;
        Measure(Pixels);
        host.Screen.Fit();
        Measure(Pixels);
        self = GCHandle.Alloc(this);
        SDL3.SDL_AddEventWatch(&Watch, GCHandle.ToIntPtr(self));
    }

    void Measure(SKSizeI size)
    {
        host.Screen.Proportion = (float)size.Height / size.Width;
        host.Service<Bundles>().Detail = Math.Min(size.Width / Screen.Width, size.Height / host.Screen.Height);
    }

    /// <summary>Opens the window; none where there is no display.</summary>
    public static GameWindow? Open(Host host, string title)
    {
        FreedMemory.KeepApart();
        GCSettings.LatencyMode = GCLatencyMode.SustainedLowLatency; // what is old is collected beside the game
        WarmUp.Start();
        SDL3.SDL_SetHint(SDL3.SDL_HINT_IME_IMPLEMENTED_UI, "composition");
        SDL3.SDL_SetHint(SDL3.SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"); // the click that brings the game to the front counts
        SDL3.SDL_SetHint(SDL3.SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0"); // the desktop keeps its effects
        SDL3.SDL_SetAppMetadata(title, null, title.Replace(" ", ""));
        if (!SDL3.SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO))
        {
            host.Log.Info($"No display: {SDL3.SDL_GetError()}.");
            return null;
        }
        SDL_Rect room;
        if (!SDL3.SDL_GetDisplayUsableBounds(SDL3.SDL_GetPrimaryDisplay(), &room)) room = new SDL_Rect { w = 1080, h = 1920 };
        int height = (int)Math.Min(MostOfScreen * room.h, MostOfScreen * room.w * Screen.LeastHeight / Screen.Width);
        int width = (int)MathF.Round(height * Screen.Width / Screen.LeastHeight);

        SDL_Window* window = GraphicsSurface.IsWorthTrying ? Create(title, width, height, SDL_WindowFlags.SDL_WINDOW_OPENGL) : null;
        WindowSurface? surface = window == null ? null : GraphicsSurface.Create(window, host.Log);
        if (surface == null)
        {
            if (window != null) SDL3.SDL_DestroyWindow(window);
            SDL3.SDL_SetHint(SDL3.SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
            window = Create(title, width, height, 0);
            if (window == null) throw new IOException($"No window could be opened: {SDL3.SDL_GetError()}.");
            surface = new MemorySurface(window);
            host.Log.Info("Drawing in memory.");
        }
        return new GameWindow(host, window, surface);
    }

    /// <summary>Says something in a window of its own and waits until it is read. Nothing happens where there is no display.</summary>
    public static void Tell(string title, string text)
    {
        // Not every system breaks long lines.
        SDL3.SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, text.Replace(". ", ".\n"), null);
    }

    /// <summary>The picture by which the desktop shows the game among other windows.</summary>
    public void ShowIcon(SpriteImage picture)
    {
        const int size = 128;
        if (picture.Page.Image is not { } page) return;
        var look = new SKImageInfo(size, size, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var drawing = SKSurface.Create(look);
        drawing.Canvas.DrawImage(page, picture.Source, SKRect.Create(size, size), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        byte[] pixels = new byte[look.BytesSize];
        fixed (byte* first = pixels)
        {
            drawing.ReadPixels(look.WithAlphaType(SKAlphaType.Unpremul), (nint)first, look.RowBytes, 0, 0);
            SDL_Surface* icon = SDL3.SDL_CreateSurfaceFrom(size, size, SDL3.SDL_PIXELFORMAT_RGBA32, (nint)first, look.RowBytes);
            SDL3.SDL_SetWindowIcon(window, icon);
            SDL3.SDL_DestroySurface(icon);
        }
    }

    void OpenPage(Uri page)
    {
        if (!SDL3.SDL_OpenURL(page.AbsoluteUri)) host.Log.Info($"No browser opens {page}: {SDL3.SDL_GetError()}.");
    }

    static SDL_Window* Create(string title, int width, int height, SDL_WindowFlags more) =>
        SDL3.SDL_CreateWindow(title, width, height, SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY | more);

    SKSizeI Pixels
    {
        get
        {
            int width, height;
            SDL3.SDL_GetWindowSizeInPixels(window, &width, &height);
            return new(Math.Max(1, width), Math.Max(1, height));
        }
    }

    bool IsSeen => (SDL3.SDL_GetWindowFlags(window) & Unseen) == 0;

    /// <summary>Pictures shown so far.</summary>
    public long Pictures { get; private set; }

    /// <summary>Waits until something is due, and does it.</summary>
    public void Turn()
    {
        bool isSeen = IsSeen;
        if (isSeen != host.IsSeen) LetScreenSleep(!isSeen);
        host.IsSeen = isSeen;
        if (isSeen) Wait(pacer.UntilNext(host.Clock.Rate));
        else Sleep(Doze);
        Advance(isSeen);
    }

    void Advance(bool isSeen)
    {
        if (keys > MostKeys) HearKeys(true);
        keys = 0;
        double passed = Passed();
        int steps = pacer.Due(passed, host.Clock.Rate, out bool slept);
        if (slept) host.PauseAndResume(TimeSpan.FromSeconds(passed));
        for (int i = 0; i < steps && !host.Quitting; i++) host.Step();
        if (steps == 1 || !isSeen) PrepareScreens();
        if (steps > 0) FollowField(); // the field has heard by then what was typed
        GiveMemoryBack();
        if (!isSeen) overlay.Skip();
        if (steps == 0 || !isSeen) return;
        overlay.Count();
        Paint();
        if (steps == 1) ClearUp();
    }

    // Hears of events at once, before they wait for their turn.
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool Watch(nint self, SDL_Event* what)
    {
        var window = (GameWindow)GCHandle.FromIntPtr(self).Target!;
        window.CountKeys(what->Type);
        if (what->Type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED && what->window.data1 == 1) window.AdvanceWhileMoved();
        return true;
    }

    // While the player moves or resizes the window, Windows and macOS keep the thread in a loop of their own, and only say that a picture is due.
    void AdvanceWhileMoved() => host.Log.Guard("the window", () => Advance(isSeen: true));

    // The screen stays on for whoever looks at the game, and is locked as always while it only runs.
    static void LetScreenSleep(bool may) => _ = may ? SDL3.SDL_EnableScreenSaver() : SDL3.SDL_DisableScreenSaver();

    // While the game isn't late, a part of each turn goes to what the scene hides as yet.
    void PrepareScreens()
    {
        const double most = 0.001;
        long begun = Stopwatch.GetTimestamp();
        while (host.Stage.PrepareSome() && Stopwatch.GetElapsedTime(begun).TotalSeconds < most) { }
    }

    // The steady clock may stand still while the machine sleeps; the time of day doesn't.
    double Passed()
    {
        (long turn, DateTime time) = (Stopwatch.GetTimestamp(), DateTime.UtcNow);
        double steady = Stopwatch.GetElapsedTime(lastTurn, turn).TotalSeconds, ofDay = (time - lastTime).TotalSeconds;
        (lastTurn, lastTime) = (turn, time);
        return ofDay - steady > 10 ? ofDay : steady;
    }

    void Paint()
    {
        SKSizeI size = Pixels;
        SKCanvas? canvas = surface.Begin(size, out bool isNew);
        if (canvas == null) return;
        if (isNew)
        {
            renderer.Forget();
            Measure(size);
        }
        if (!renderer.Paint(canvas, size)) return;
        surface.Show(renderer.Areas);
        Pictures++;
    }

    public void Dispose()
    {
        SDL3.SDL_RemoveEventWatch(&Watch, GCHandle.ToIntPtr(self));
        self.Free();
        overlay.Dispose();
        renderer.Dispose();
        surface.Dispose();
        SDL3.SDL_DestroyWindow(window);
        SDL3.SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }
}
