/*
 * Starts the game from its command line and turns the outcome into an exit code, 0 for a good end
 * and 1 for an error. Main reads the options and passes them to Play, which prepares the server or
 * the claim on the profile, then the host and the window, lets HomeGame put the game together, and
 * takes turns until the game quits or its script is over. Exceptions of the kinds that Main lists
 * become a message; others pass through.
 */
using System.Collections;
using System.Runtime.InteropServices;
using Engine;
using Game;
using Model;
using Server;
using Studio;

namespace TavinRise;

static class Program
{
    const string Title = "Tavin Rise";

    static int Main(string[] args)
    {
        // On Windows the released game has no terminal, unless it asks for its caller's.
        bool isForTerminal = args.Any(arg => arg is "--help" or "--headless" or "--script");
        // Minus one means the process that started this one. The result is ignored, so without a
        // terminal there the start just goes on.
        if (isForTerminal && OperatingSystem.IsWindows()) AttachConsole(-1);
        if (args is ["--help"])
        {
            Console.WriteLine(Options.Help);
            return 0;
        }
        try { return Play(Options.Read(args)); }
        catch (Exception e) when (e is ArgumentException or IOException or UnauthorizedAccessException or ProfileInUseException or LayoutException or InvalidDataException)
        {
            Complain(e.Message);
            // Who has started the game by its icon reads no terminal.
            if (Console.IsErrorRedirected && !isForTerminal) GameWindow.Tell(Title, e.Message);
            return 1;
        }
    }

    static void Complain(string text)
    {
        try { Console.Error.WriteLine(text); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { } // nobody can read it there
    }

    static int Play(Options options)
    {
        // Read before anything is claimed or opened, so that a missing script ends the start at
        // once.
        string[]? steps = options.Script == null ? null : File.ReadAllLines(options.Script);
        bool isReleased = Directory.Exists(Path.Combine(AppContext.BaseDirectory, "data"));
        if (!isReleased) ContentBuild.Update();
        // All that needs no other gets ready at the same time.
        var layouts = Task.Run(PrefabManager.Read);
        using InnerServer? server = options.Server == null ? new InnerServer(options.Profile) : null;
        using IDisposable? claim = server == null ? HomeServer.Claim(options.Profile) : null;
        // What is declared with using goes in reverse order: the window and the signals first,
        // then the host, and the server or the claim last. The server has to outlive the host,
        // which may still send progress.
        using var host = new Host(new HostOptions { Profile = options.Profile, Transport = server, StartTime = options.Headless ? DateTime.UtcNow : null });
        using var end = new SystemEnd(() => host.OnMainThread(host.Quit));
        // To be done before HomeGame.Begin, which chooses the font by the stored language.
        foreach (var (key, value) in options.Preferences) host.Preferences.Set(key, value);

        // The server's thread waits for this as soon as it needs the clock or the log, and the
        // first request waits for the server.
        server?.Game = host;
        using GameWindow? window = options.Headless ? null : GameWindow.Open(host, Title);
        if (window == null && !options.Headless)
        {
            Complain("The game needs a display. Without one it runs with --headless.");
            return 1;
        }
        HomeGame.Begin(host, options.Profile, server?.Address ?? options.Server!.Address, options.Server?.Keys, options.Developer, options.Accounts, options.Home, layouts);
        if (window != null && host.Service<Bundles>().Sprite("ui_sign_hero") is { } face)
            Task.Run(() => { if (face.Page.Image != null) host.OnMainThread(() => window.ShowIcon(face)); }); // to decode it takes a while
        if (window != null && !isReleased) host.Routines.Start(LookForLargeWindow(host));
        var script = new Script(host, steps ?? []);
        Routine? playing = steps == null ? null : host.Routines.Start(script.Run());
        // Without a script this stays false. A script that has run through ends a headless game,
        // but leaves a window open to play on; one with an error ends both.
        bool IsOver() => playing is { IsRunning: false } && (options.Headless || script.Error != null);
        if (window == null) host.RunUntil(IsOver);
        else for (Action turn = window.Turn; !host.Quitting && !IsOver();) host.Log.Guard("the window", turn);
        // A server that fails only asks the game to quit, which by itself would look like a good
        // end.
        if (server is { HasFailed: true }) throw new InvalidDataException("The game's own server can't start. Please install the game again.");
        if (script.Error == null) return 0;
        Complain(script.Error);
        return 1;
    }

    /// <summary>A released game has all pictures in the size for large windows. In the project they are made once somebody has such a window.</summary>
    static IEnumerator LookForLargeWindow(Host host)
    {
        var pause = Wait.RealSeconds(60);
        // The first look comes after a minute, and then one each minute until a window needs more
        // than the common detail.
        do yield return pause;
        while (host.Service<Bundles>().Detail <= Page.CommonDetail);
        ContentBuild.AddLarge();
    }

    [DllImport("kernel32")]
    static extern int AttachConsole(int process);
}
