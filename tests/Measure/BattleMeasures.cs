using System.Diagnostics;
using SDL;
using static Tests.EngineMeasures;

namespace Tests;

/// <summary>What the fight costs: without a window, in one, minimised, and while the screen saves power.</summary>
public static class BattleMeasures
{
    /// <summary>A whole day from a new account, with a player who buys what he can.</summary>
    public static IEnumerable<(string name, double value, string goal, bool ok)> Day()
    {
        using var fight = new FightClient();
        var day = new LongPlay(fight);
        var watch = Stopwatch.StartNew();
        day.Play(1, pause: 5);
        yield return Least("simulated hour of battle over a real one", 3600 / watch.Elapsed.TotalSeconds, 600);

        LongPlay.Load hour = day.Measure();
        day.Play(23, pause: 30);
        LongPlay.Load end = day.Measure();
        yield return Most("day of battle: nodes over those of the first hour", (double)end.Nodes / hour.Nodes, 1.05);
        yield return Most("day of battle: listeners over those of the first hour", (double)end.Listeners / hour.Listeners, 1.05); // screens opened later add their own, once
        yield return Most("day of battle: tasks and tweens over the first hour's", (end.Tasks + end.Tweens + 1.0) / (hour.Tasks + hour.Tweens + 1), 1.5);
        yield return Most("day of battle: memory over that of the first hour", end.Megabytes / hour.Megabytes, 1.1);
        string difference = day.Difference();
        yield return Most($"day of battle: different at client and server {difference}".TrimEnd(), difference == "" ? 0 : difference.Split(',').Length, 0);
    }

    /// <summary>The shown fight over its drawing commands alone: whole small pictures, and large ones as a window paints them.</summary>
    public static IEnumerable<(string name, double value, string goal, bool ok)> Shown()
    {
        using var fight = new FightClient(pictures: true);
        fight.Run(5);
        void Step() => fight.Game.Run(1 / 60.0);
        yield return Most("shown battle over its drawing commands", BareDrawing.Overhead(fight.Game.Host, new(540, 960), Step, whole: true), 1.25);
        yield return Most("fight at 1080 x 1920 over its drawing commands", BareDrawing.Overhead(fight.Game.Host, new(1080, 1920), Step, whole: false), 1.25);
    }

    /// <summary>Processor time in a window, in percent of a core.</summary>
    public static IEnumerable<(string name, double value, string goal, bool ok)> Window()
    {
        if (Environment.GetEnvironmentVariable("DISPLAY") is null && Environment.GetEnvironmentVariable("WAYLAND_DISPLAY") is null)
            SDL3.SDL_SetHint(SDL3.SDL_HINT_VIDEO_DRIVER, "offscreen");
        using var fight = new FightClient(pictures: true);
        fight.Run(5);
        using GameWindow window = GameWindow.Open(fight.Game.Host, "Measure") ?? throw new InvalidOperationException("There is no display.");
        Resize(540, 960);
        yield return ("processor in a window, percent of a core", Load(window.Turn), "reported", true);

        Events.PostNotification(Model.EVENT_TYPE.OPEN_SAVING, null);
        // Without a display, waiting for events costs more than the game: that part isn't the game's.
        double waiting = Load(WaitForEvents);
        yield return Most("processor while saving power", Math.Max(0, Load(window.Turn) - waiting), 5);

        Hide();
        yield return Most("processor while minimised", Load(window.Turn), 1);
    }

    // The least of some rounds: the first ones also compile.
    static double Load(Action turn)
    {
        using Process me = Process.GetCurrentProcess();
        return Enumerable.Range(0, 5).Min(_ =>
        {
            TimeSpan before = me.TotalProcessorTime;
            var watch = Stopwatch.StartNew();
            while (watch.Elapsed.TotalSeconds < 2) turn();
            me.Refresh();
            return (me.TotalProcessorTime - before) / watch.Elapsed * 100;
        });
    }

    static unsafe void WaitForEvents()
    {
        SDL_Event none;
        SDL3.SDL_WaitEventTimeout(&none, 16);
    }

    static unsafe void Resize(int width, int height) => SDL3.SDL_SetWindowSize(SDL3.SDL_GetWindows()![0], width, height);

    static unsafe void Hide() => SDL3.SDL_HideWindow(SDL3.SDL_GetWindows()![0]);
}
