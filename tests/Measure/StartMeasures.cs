using System.Diagnostics;

namespace Tests;

/// <summary>How long a player waits, from the second start on.</summary>
public static class StartMeasures
{
    const int Rounds = 5;

    const string NewPlayer = """
        until TouchToPlay
        click BoxCollider
        click All_Agree/Box
        click PF_TermPopup/BG/OKBtn
        click ServerSelect/Table/1
        click btnGoogle
        until SceneManager/UI
        quit
        """;

    /// <summary>Seconds from the program's start to "tap to start", and from the tap to the main scene; both also over an empty program.</summary>
    public static IEnumerable<(string name, double value, string goal, bool ok)> Waiting()
    {
        string program = Path.Combine(AppContext.BaseDirectory, "TavinRise.dll");
        string profile = Directory.CreateTempSubdirectory("profile").FullName, script = Path.Combine(profile, "script.txt");
        string ready = Path.Combine(profile, "ready"), tapped = Path.Combine(profile, "tapped"), there = Path.Combine(profile, "there");
        File.WriteAllText(script, NewPlayer);
        EngineMeasures.Run(program, "--profile", profile, "--headless", "--script", script);

        File.WriteAllText(script, $"until TouchToPlay\ntree {ready}\nwait 0.5\ntree {tapped}\nclick BoxCollider\nuntil SceneManager/UI\ntree {there}\nquit");
        double start = double.MaxValue, login = double.MaxValue, empty = double.MaxValue;
        for (int i = 0; i < Rounds; i++)
        {
            empty = Math.Min(empty, Time(() => EngineMeasures.Run(program, "--help")));
            DateTime begun = DateTime.UtcNow;
            double took = Time(() => EngineMeasures.Run(program, "--profile", profile, "--script", script));
            // A round in which the machine's time of day was set tells nothing.
            if (Math.Abs((DateTime.UtcNow - begun).TotalSeconds - took) > 0.05) continue;
            start = Math.Min(start, (File.GetLastWriteTimeUtc(ready) - begun).TotalSeconds);
            login = Math.Min(login, (File.GetLastWriteTimeUtc(there) - File.GetLastWriteTimeUtc(tapped)).TotalSeconds);
        }
        Directory.Delete(profile, recursive: true);
        yield return EngineMeasures.Most("start to tap, seconds", start, 2);
        yield return EngineMeasures.Most("tap to main scene, seconds", login, 1.5);
        yield return ("start to tap over an empty program", start / empty, "report", true);
        yield return ("tap to main scene over an empty program", login / empty, "report", true);
    }

    static double Time(Action action)
    {
        long begun = Stopwatch.GetTimestamp();
        action();
        return Stopwatch.GetElapsedTime(begun).TotalSeconds;
    }
}
