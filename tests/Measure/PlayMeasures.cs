using System.Diagnostics;
using System.Globalization;
using SDL;
using Studio;
using static Tests.EngineMeasures;

namespace Tests;

/// <summary>What a player notices of the whole program: pictures that come late, steps that take long, and memory.</summary>
public static class PlayMeasures
{
    /// <summary>Seconds in which code is compiled and pictures are decoded.</summary>
    const int WarmUp = 10;
    const int Minute = 60;
    const int Hour = 3600;

    /// <summary>The command with which this program measures itself in a process of its own: profile, width, height.</summary>
    public const string Fight = "fight";

    /// <summary>A minute in small and in large windows, each in a process of its own, and what an hour in which all screens are seen leaves in memory.</summary>
    [Trait("Length", "long")]
    public static IEnumerable<(string name, double value, string goal, bool ok)> Minutes()
    {
        ContentBuild.Run([]);
        string profile = Directory.CreateTempSubdirectory("profile").FullName;
        using (var play = new HomePlay(profile, ownTime: true)) play.Begin(HomePlay.First, () => Turn(play.Host));
        foreach (var (width, height, memory, later) in new[] { (540, 960, 180, 220), (1080, 1920, 260, 280) })
        {
            string said = Run("dotnet", typeof(PlayMeasures).Assembly.Location, Fight, profile, $"{width}", $"{height}");
            double[] values = [.. said.Trim().Split().Select(n => double.Parse(n, CultureInfo.InvariantCulture))];
            yield return Most($"fight at {width} x {height}: pictures later than 25 ms", values[0], 0);
            yield return Most($"fight at {width} x {height}: resident memory, MB", values[1], memory);
            yield return ($"fight at {width} x {height}: processor, percent", values[2], "reported", true);
            yield return Most($"an hour at {width} x {height}, all screens seen: resident memory, MB", values[3], later);
        }
        Directory.Delete(profile, recursive: true);
    }

    /// <summary>Fights in a window of this size and answers pictures that were late, megabytes, percent of a core, and megabytes after an hour.</summary>
    public static string Watch(string profile, int width, int height)
    {
        using var play = new HomePlay(profile, ownTime: false);
        using GameWindow window = GameWindow.Open(play.Host, "Measure") ?? throw new InvalidOperationException("There is no display.");
        Resize(width, height);
        play.Begin(HomePlay.Daily, window.Turn);

        int late = 0;
        long steps = play.Host.Clock.Steps, last = 0;
        TimeSpan before = default;
        var watch = Stopwatch.StartNew();
        while (watch.Elapsed.TotalSeconds < WarmUp + Minute)
        {
            window.Turn();
            if (play.Host.Clock.Steps == steps) continue;
            long now = watch.ElapsedTicks;
            if (watch.Elapsed.TotalSeconds < WarmUp) before = Environment.CpuUsage.TotalTime;
            else if (Stopwatch.GetElapsedTime(last, now).TotalMilliseconds > 25) late++;
            (steps, last) = (play.Host.Clock.Steps, now); // also when nothing has changed: then no picture is due
        }
        double percent = (Environment.CpuUsage.TotalTime - before) / TimeSpan.FromSeconds(Minute) * 100;
        long memory = Environment.WorkingSet >> 20;

        play.GrowUp();
        play.LookAround(See);
        const int pause = 10;
        for (int i = 0; i < Hour; i += pause)
        {
            play.Rest(pause);
            See();
        }
        return string.Create(CultureInfo.InvariantCulture, $"{late} {memory} {percent:0.0} {Environment.WorkingSet >> 20}");

        // A window that comes late only makes up for it; it clears up when it is in time again.
        void See()
        {
            for (int i = 0; i < 3; i++) window.Turn();
        }
    }

    /// <summary>Ten minutes in which the player opens one screen after the other, while his progress is saved and sent.</summary>
    public static IEnumerable<(string name, double value, string goal, bool ok)> Steps()
    {
        ContentBuild.Run([]);
        string profile = Directory.CreateTempSubdirectory("profile").FullName;
        double longest = 0;
        using (var play = new HomePlay(profile, ownTime: true))
        {
            play.Begin(HomePlay.First, () => Turn(play.Host));
            IScreen[] screens = [.. Scene.uiManager!.Node.All<Component>().OfType<IScreen>()];
            for (int i = 0; i < 10 * 60 * 60; i++)
                longest = Math.Max(longest, Turn(play.Host, () =>
                {
                    if (i % 300 == 0) screens[i / 300 % screens.Length].Open();
                    if (i % 300 == 150) while (Scene.BackButtonList.Count > 0) Scene.BackButtonList[^1](null);
                }));
        }
        Directory.Delete(profile, recursive: true);
        yield return Most("longest step in ten minutes of play, ms", longest, 16);
    }

    /// <summary>A step in which the player may do something; answers its milliseconds.</summary>
    static double Turn(Host host, Action? play = null)
    {
        // As a window does between two steps.
        host.Stage.PrepareSome();
        _ = host.Stage.Order.Places;
        GameWindow.ClearUp();
        host.Web.WaitForAny(TimeSpan.FromSeconds(5));
        long begun = Stopwatch.GetTimestamp();
        play?.Invoke();
        host.Step();
        return Stopwatch.GetElapsedTime(begun).TotalMilliseconds;
    }

    static unsafe void Resize(int width, int height) => SDL3.SDL_SetWindowSize(SDL3.SDL_GetWindows()![0], width, height);
}
