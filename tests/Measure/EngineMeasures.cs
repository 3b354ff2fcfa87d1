using System.Diagnostics;
using System.Globalization;
using Bench;
using SkiaSharp;
using Studio;

namespace Tests;

/// <summary>What the engine costs, each figure against a floor that is measured in the same run.</summary>
public static class EngineMeasures
{
    static readonly SKSizeI Size = new(540, 960);
    static readonly string Look = Project.Content("layouts/styles.xml");

    /// <summary>Time of a busy frame over that of replaying its commands; and the same scene's speed without drawing.</summary>
    public static IEnumerable<(string name, double value, string goal, bool ok)> Drawing()
    {
        string art = BusyArt.Make();
        using var host = new Host(new HostOptions { Seed = 1, StartTime = new DateTime(2026, 1, 1) });
        var scene = new BusyScene(host, art, Styles.Read(Look));
        yield return Most("drawing overhead", BareDrawing.Overhead(host, Size, scene.Step, whole: true), 1.25);

        const int steps = 36000;
        double seconds = Time(steps, _ => scene.Step()) * steps / 1000;
        yield return Least("logic speed", steps / 60.0 / seconds, 600);
        File.Delete(art);
    }

    /// <summary>Process start to the first picture, over a program with the same packages that draws one text.</summary>
    public static IEnumerable<(string name, double value, string goal, bool ok)> Start()
    {
        string art = BusyArt.Make(), program = Release();
        double[] scene = new double[25], floor = new double[scene.Length];
        for (int i = 0; i < scene.Length; i++)
        {
            floor[i] = Floor(program);
            scene[i] = FirstPicture(program, "scene", art, Look);
        }
        File.Delete(art);
        // Most of what the engine adds is the first run of its code, also when it is compiled ahead: the same picture takes 2 ms the second time.
        yield return Most("start", Median(scene) / Median(floor), 1.9);
    }

    // The system tells when a process began only to ten milliseconds: the quickest starts say less than those in the middle.
    static double Median(double[] values) => values.Order().ElementAt(values.Length / 2);

    // Both programs are compiled ahead, as the released game is.
    internal static string Release()
    {
        string folder = Project.Build("bench");
        using Process build = Process.Start(new ProcessStartInfo("dotnet", ["publish", Path.Combine(Project.Root, "tests/Bench"), "-c", "Release", "--use-current-runtime",
            "--self-contained", "false", "-p:PublishReadyToRun=true", "-o", folder, "-v", "q"]) { RedirectStandardOutput = true })!;
        string said = build.StandardOutput.ReadToEnd();
        build.WaitForExit();
        return build.ExitCode == 0 ? Path.Combine(folder, "Bench.dll") : throw new InvalidOperationException(said);
    }

    static double FirstPicture(string program, params string[] arguments) => double.Parse(Run("dotnet", [program, .. arguments]), CultureInfo.InvariantCulture);

    /// <summary>Milliseconds from the start of an empty program to its first picture: one text, drawn with the same packages.</summary>
    internal static double Floor(string program) => FirstPicture(program, "floor");

    /// <summary>Runs a program to its end and gives what it says. Without a display its window is drawn in memory.</summary>
    internal static string Run(string program, params string[] arguments)
    {
        var start = new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true, RedirectStandardError = true };
        if (OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable("DISPLAY") is null && Environment.GetEnvironmentVariable("WAYLAND_DISPLAY") is null)
            start.Environment["SDL_VIDEO_DRIVER"] = "offscreen";
        using Process process = Process.Start(start)!;
        process.ErrorDataReceived += (_, _) => { };
        process.BeginErrorReadLine();
        string answer = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        return process.ExitCode == 0 ? answer : throw new InvalidOperationException($"{Path.GetFileName(program)} ended with {process.ExitCode}.");
    }

    /// <summary>Memory after a simulated day over that after an hour, and what an unchanged frame allocates.</summary>
    public static IEnumerable<(string name, double value, string goal, bool ok)> Memory()
    {
        string art = BusyArt.Make();
        using var host = new Host(new HostOptions { Seed = 1, StartTime = new DateTime(2026, 1, 1) });
        var scene = new BusyScene(host, art, Styles.Read(Look));
        using SKSurface surface = SKSurface.Create(new SKImageInfo(Size.Width, Size.Height));
        using var renderer = new Renderer(host);
        double Hours(int hours)
        {
            for (int i = 0; i < hours * 3600 * 60; i++)
            {
                scene.Step();
                if (i % 600 == 0) renderer.Paint(surface.Canvas, Size);
            }
            GC.Collect();
            GC.WaitForPendingFinalizers();
            GC.Collect();
            Process process = Process.GetCurrentProcess();
            return process.WorkingSet64;
        }
        double first = Hours(1);
        yield return Most("steady memory", Hours(23) / first, 1.05);

        host.Clock.Scale = 0;
        long before = 0;
        for (int i = 0; i < 400; i++)
        {
            if (i == 200) before = GC.GetAllocatedBytesForCurrentThread();
            host.Step();
            renderer.Paint(surface.Canvas, Size);
        }
        yield return Most("bytes allocated in an unchanged frame", (GC.GetAllocatedBytesForCurrentThread() - before) / 200.0, 0);
        File.Delete(art);
    }

    static double Time(int count, Action<int> what)
    {
        long start = Stopwatch.GetTimestamp();
        for (int i = 0; i < count; i++) what(i);
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds / count;
    }

    internal static (string, double, string, bool) Most(string name, double value, double goal) => (name, value, FormattableString.Invariant($"at most {goal}"), value <= goal);
    internal static (string, double, string, bool) Least(string name, double value, double goal) => (name, value, FormattableString.Invariant($"at least {goal}"), value >= goal);
}
