using System.Diagnostics;
using System.Globalization;
using Engine;
using Game;
using SDL;
using Studio;
using static Game.Here;
using static Tests.EngineMeasures;

namespace Tests;

/// <summary>What a player notices of the whole program: pictures that come late, steps that take long, and memory.</summary>
public static class PlayMeasures
{
    /// <summary>Seconds in which code is compiled and pictures are decoded.</summary>
    const int WarmUp = 10;
    const int Minute = 60;

    /// <summary>The command with which this program measures itself in a process of its own: width, height.</summary>
    public const string Fight = "fight";

    /// <summary>A minute in small and in large windows, each in a process of its own.</summary>
    public static IEnumerable<(string name, double value, string goal, bool ok)> Minutes()
    {
        ContentBuild.Update();
        foreach (var (width, height, memory) in new[] { (540, 960, 180), (1080, 1920, 260) })
        {
            double[] said = [.. Run(typeof(PlayMeasures).Assembly.Location, Fight, $"{width}", $"{height}").Trim().Split().Select(n => double.Parse(n, CultureInfo.InvariantCulture))];
            yield return Most($"fight at {width} x {height}: pictures later than 25 ms", said[0], 0);
            yield return Most($"fight at {width} x {height}: resident memory, MB", said[1], memory);
            yield return ($"fight at {width} x {height}: processor, percent", said[2], "reported", true);
        }
    }

    /// <summary>Fights in a window of this size and answers pictures that were late, megabytes, and percent of a core.</summary>
    public static string Watch(int width, int height)
    {
        using var play = new HomePlay(ownTime: false);
        using GameWindow window = GameWindow.Open(play.Host, "Measure") ?? throw new InvalidOperationException("There is no display.");
        Resize(width, height);
        play.Begin(window.Turn);

        int late = 0;
        long pictures = window.Pictures, last = 0;
        TimeSpan before = default;
        var watch = Stopwatch.StartNew();
        while (watch.Elapsed.TotalSeconds < WarmUp + Minute)
        {
            window.Turn();
            if (window.Pictures == pictures) continue;
            long now = watch.ElapsedTicks;
            if (watch.Elapsed.TotalSeconds < WarmUp) before = Environment.CpuUsage.TotalTime;
            else if (Stopwatch.GetElapsedTime(last, now).TotalMilliseconds > 25) late++;
            (pictures, last) = (window.Pictures, now);
        }
        double percent = (Environment.CpuUsage.TotalTime - before) / TimeSpan.FromSeconds(Minute) * 100;
        return string.Create(CultureInfo.InvariantCulture, $"{late} {Environment.WorkingSet >> 20} {percent:0.0}");
    }

    /// <summary>Ten minutes in which the player opens one screen after the other, while his progress is saved and sent.</summary>
    public static IEnumerable<(string name, double value, string goal, bool ok)> Steps()
    {
        ContentBuild.Update();
        using var play = new HomePlay(ownTime: true);
        void Rest()
        {
            play.Host.Stage.PrepareSome(); // as a window does between two steps
            play.Host.Web.WaitForAny(TimeSpan.FromSeconds(5));
        }
        play.Begin(() =>
        {
            Rest();
            play.Host.Step();
        });
        UIManager ui = Scene.uiManager!;
        IScreen[] screens = [.. ui.Node.All<Component>().OfType<IScreen>()];
        double longest = 0;
        for (int i = 0; i < 10 * 60 * 60; i++)
        {
            Rest();
            long begun = Stopwatch.GetTimestamp();
            if (i % 300 == 0) screens[i / 300 % screens.Length].Open();
            if (i % 300 == 150) while (Scene.BackButtonList.Count > 0) Scene.BackButtonList[^1](null);
            play.Host.Step();
            longest = Math.Max(longest, Stopwatch.GetElapsedTime(begun).TotalMilliseconds);
        }
        yield return Most("longest step in ten minutes of play, ms", longest, 16);
    }

    static unsafe void Resize(int width, int height) => SDL3.SDL_SetWindowSize(SDL3.SDL_GetWindows()![0], width, height);
}
