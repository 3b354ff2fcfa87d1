using System.Diagnostics;
using System.Runtime.InteropServices;
using Model;

namespace Studio;

/// <summary>"make": everything in <c>content/</c> that has changed since it was last made.</summary>
public static class ContentBuild
{
    static string Stamp => Project.Build("made");

    /// <summary>A file that stands there once pictures are wanted in the size for large displays too.</summary>
    static string Large => Project.Build("large");

    public static bool IsLarge => File.Exists(Large);

    public static int Run(string[] _)
    {
        if (!File.Exists(Stamp)) Console.WriteLine("Making all pictures and sounds. The first time, this takes up to a minute.");
        using var turn = Turn();
        DateTime begun = DateTime.UtcNow;
        TablesCommand.Run([]);
        using (new Progress()) Parallel.Invoke(() => SoundCommand.Run([]), () => ArtCommand.Run([]));
        File.WriteAllText(Stamp, "");
        File.SetLastWriteTimeUtc(Stamp, begun);
        return 0;
    }

    /// <summary>"large": the same, and from now on also in the size for displays of more than 2500 pixels in height. That takes as long as all others together.</summary>
    public static int RunLarge(string[] _)
    {
        Directory.CreateDirectory(Project.Build(""));
        File.WriteAllText(Large, "");
        return Run([]);
    }

    /// <summary>Makes the large pictures for the next start, beside the game and without disturbing it. Nothing happens when they are there.</summary>
    public static void AddLarge()
    {
        if (IsLarge && File.GetLastWriteTimeUtc(Large) <= File.GetLastWriteTimeUtc(Stamp)) return;
        using Process make = Start("large");
        try { make.PriorityClass = ProcessPriorityClass.BelowNormal; }
        catch (InvalidOperationException) { } // it has ended already
    }

    /// <summary>What tests load: everything that the game does, without the pictures themselves.</summary>
    public static void UpdateForTests()
    {
        using var turn = Turn();
        TablesCommand.Run([]);
        ArtCommand.Skeletons([]);
        Directory.CreateDirectory(Project.Build("packaged")); // the game looks into it, also when nothing lies there yet
    }

    /// <summary>Programs that make the same files at once would disturb each other. The second one waits, and finds them made.</summary>
    static IDisposable Turn()
    {
        Directory.CreateDirectory(Project.Build(""));
        IDisposable? turn;
        while ((turn = FileClaim.Take(Project.Build("making"))) == null) Thread.Sleep(50);
        return turn;
    }

    /// <summary>
    /// The same as "make", but at no cost when no file is younger than the last time. It runs as a program of its own, so that the game
    /// keeps none of the memory that it takes.
    /// </summary>
    public static void Update()
    {
        DateTime made = File.GetLastWriteTimeUtc(Stamp);
        var tools = new[] { "Model", "Engine", "Studio" }.Select(name => Path.Combine(AppContext.BaseDirectory, name + ".dll"));
        var content = new DirectoryInfo(Project.Content("")).EnumerateFileSystemInfos("*", SearchOption.AllDirectories);
        if (tools.Any(tool => File.GetLastWriteTimeUtc(tool) > made) || content.Any(file => file.LastWriteTimeUtc > made)) Make();
    }

    static void Make()
    {
        using Process make = Start("make");
        make.WaitForExit();
        if (make.ExitCode != 0) throw new IOException("The game's pictures, sounds and tables could not be made.");
    }

    static Process Start(string command)
    {
        // The "dotnet" that runs this program lies three folders above its runtime.
        string name = OperatingSystem.IsWindows() ? "dotnet.exe" : "dotnet";
        string dotnet = Path.GetFullPath(Path.Combine(RuntimeEnvironment.GetRuntimeDirectory(), "../../..", name));
        return Process.Start(dotnet, [Path.Combine(AppContext.BaseDirectory, "Studio.dll"), command]);
    }
}
