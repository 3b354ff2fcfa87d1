using System.Diagnostics;
using System.Runtime.InteropServices;
using Model;

namespace Studio;

/// <summary>"make": everything in <c>content/</c> that has changed since it was last made.</summary>
public static class ContentBuild
{
    static string Stamp => Project.Build("made");

    public static int Run(string[] _)
    {
        if (!File.Exists(Stamp)) Console.WriteLine("Making all pictures and sounds. The first time, this takes a minute or two.");
        using var turn = Turn();
        DateTime begun = DateTime.UtcNow;
        TablesCommand.Run([]);
        Parallel.Invoke(() => SoundCommand.Run([]), () => ArtCommand.Run([]));
        File.WriteAllText(Stamp, "");
        File.SetLastWriteTimeUtc(Stamp, begun);
        return 0;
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
        // The "dotnet" that runs this program lies three folders above its runtime.
        string dotnet = Path.GetFullPath(Path.Combine(RuntimeEnvironment.GetRuntimeDirectory(), "../../../dotnet"));
        using var make = Process.Start(dotnet, [Path.Combine(AppContext.BaseDirectory, "Studio.dll"), "make"]);
        make.WaitForExit();
        if (make.ExitCode != 0) throw new IOException("The game's pictures, sounds and tables could not be made.");
    }
}
