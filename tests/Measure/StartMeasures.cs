using System.Diagnostics;
using System.IO.Compression;
using Studio;

namespace Tests;

/// <summary>How long a player waits when he has played before.</summary>
public static class StartMeasures
{
    const int Rounds = 5;

    /// <summary>Seconds from "./play" to "tap to start", also over an empty program, and from the tap to the main scene.</summary>
    public static IEnumerable<(string name, double value, string goal, bool ok)> Waiting()
    {
        string play = Path.Combine(Project.Root, "play"), empty = EngineMeasures.Release();
        string profile = Directory.CreateTempSubdirectory("profile").FullName, script = Path.Combine(profile, "script.txt");
        string ready = Path.Combine(profile, "ready"), tapped = Path.Combine(profile, "tapped"), there = Path.Combine(profile, "there");
        File.WriteAllText(script, HomePlay.First + "\nquit");
        EngineMeasures.Run(play, "--profile", profile, "--headless", "--script", script);
        // "./play" itself does this while somebody plays for the first time.
        EngineMeasures.Run(Path.Combine(Project.Root, "scripts/ahead"));

        File.WriteAllText(script, $"until TouchToPlay\ntree {ready}\nwait 0.5\ntree {tapped}\nclick BoxCollider\nuntil SceneManager/UI\ntree {there}\nquit");
        double start = double.MaxValue, login = double.MaxValue, floor = double.MaxValue;
        for (int i = 0; i < Rounds; i++)
        {
            floor = Math.Min(floor, EngineMeasures.Floor(empty) / 1000);
            DateTime begun = DateTime.UtcNow;
            double took = Time(() => EngineMeasures.Run(play, "--profile", profile, "--script", script));
            // A round in which the machine's time of day was set tells nothing.
            if (Math.Abs((DateTime.UtcNow - begun).TotalSeconds - took) > 0.05) continue;
            start = Math.Min(start, (File.GetLastWriteTimeUtc(ready) - begun).TotalSeconds);
            login = Math.Min(login, (File.GetLastWriteTimeUtc(there) - File.GetLastWriteTimeUtc(tapped)).TotalSeconds);
        }
        Directory.Delete(profile, recursive: true);
        yield return EngineMeasures.Most("./play to tap, seconds", start, 2);
        yield return EngineMeasures.Most("./play to tap over an empty program", start / floor, 8);
        yield return EngineMeasures.Most("tap to main scene, seconds", login, 1.5);
    }

    /// <summary>What a new player has to download.</summary>
    [Trait("Length", "long")]
    public static IEnumerable<(string name, double value, string goal, bool ok)> Download()
    {
        EngineMeasures.Run(Path.Combine(Project.Root, "scripts/release"));
        using var packed = new FileStream(Path.GetTempFileName(), FileMode.Create, FileAccess.ReadWrite, FileShare.None, 1 << 16, FileOptions.DeleteOnClose);
        ZipFile.CreateFromDirectory(Project.Build("release"), packed, CompressionLevel.SmallestSize, includeBaseDirectory: false);
        yield return EngineMeasures.Most("release, packed, MB", packed.Length / 1e6, 180);
    }

    static double Time(Action action)
    {
        long begun = Stopwatch.GetTimestamp();
        action();
        return Stopwatch.GetElapsedTime(begun).TotalSeconds;
    }
}
