using System.Diagnostics;
using Microsoft.Data.Sqlite;
using SkiaSharp;
using Studio;
using static Tests.EngineMeasures;

namespace Tests;

/// <summary>The game is left open for a week, with its files on the disk: what has grown since the first day.</summary>
public static class WeekMeasures
{
    const int Days = 7, Visits = 4;
    const double Visit = 10 * 60, Growth = 1.05;

    /// <summary>SQLite leaves room in its pages for rows that will come between others.</summary>
    const double RoomBetweenRows = 1.25;

    /// <param name="Managed">Megabytes that the game's objects take.</param>
    /// <param name="Resident">Megabytes of the whole program.</param>
    /// <param name="Open">Files and connections.</param>
    /// <param name="Files">Bytes of the player's files without the players' data and its copies.</param>
    /// <param name="Data">Bytes of the players' data.</param>
    /// <param name="Needed">Bytes that it takes when it is written anew.</param>
    sealed record Load(int Nodes, double Managed, double Resident, int Open, long Files, long Data, long Needed);

    [Trait("Length", "long")]
    public static IEnumerable<(string name, double value, string goal, bool ok)> Week()
    {
        ContentBuild.Update();
        FreedMemory.KeepApart(); // as a window does
        string profile = Directory.CreateTempSubdirectory("profile").FullName;
        using (var play = new HomePlay(profile, ownTime: true))
        {
            play.Begin(HomePlay.First);
            play.GrowUp(); // he gets to see everything on the first day: what grows afterwards would grow for ever
            using SKSurface surface = SKSurface.Create(new SKImageInfo(540, 960));
            using var renderer = new Renderer(play.Host);
            var player = new SimplePlayer(play);
            Load? first = null;
            for (int day = 1; day <= Days; day++)
            {
                for (int visit = 0; visit < Visits; visit++)
                {
                    double begin = play.Host.Clock.Real;
                    player.Arrive(play);
                    player.Play(Visit, pause: 20);
                    play.LookAround(() => renderer.Paint(surface.Canvas, new(540, 960)));
                    play.Run(24 * 3600 / Visits - (play.Host.Clock.Real - begin));
                }
                Load now = Measure(play, profile, renderer);
                yield return ($"day {day}: resident memory, MB", now.Resident, "reported", true);
                first ??= now;
                if (day < Days) continue;
                yield return Most("week: nodes over those of the first day", (double)now.Nodes / first.Nodes, Growth);
                yield return Most("week: memory in use over the first day's", now.Managed / first.Managed, Growth);
                yield return Most("week: resident memory over the first day's", now.Resident / first.Resident, Growth);
                yield return Most("week: open files over those of the first day", (double)now.Open / first.Open, Growth);
                yield return Most("week: other files over those of the first day", (double)now.Files / first.Files, Growth);
                yield return ("week: players' data over that of the first day", (double)now.Data / first.Data, "reported", true);
                yield return Most("week: players' data over what its rows need", (double)now.Data / now.Needed, RoomBetweenRows);
            }
        }
        Directory.Delete(profile, recursive: true);
    }

    static Load Measure(HomePlay play, string profile, Renderer renderer)
    {
        Scene.uiManager!.AllClose();
        // What nobody uses any more goes, as with each change of the land, and so does what is only kept to be quick.
        for (int i = 0; i < 2; i++)
        {
            play.Host.Service<Bundles>().ReleaseUnused();
            play.Run(60);
        }
        renderer.ForgetPrints();
        SKGraphics.PurgeAllCaches();
        double managed = GC.GetTotalMemory(true) / 1e6;
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive);
        play.Host.Service<Bundles>().ReleaseUnused();
        Thread.Sleep(500); // it goes back to the system beside the game
        using Process me = Process.GetCurrentProcess();
        string data = Path.Combine(profile, "server", "players.db"), anew = Path.Combine(profile, "anew");
        using (var file = new SqliteConnection($"Data Source={data};Pooling=False"))
        {
            file.Open();
            new SqliteCommand($"PRAGMA wal_checkpoint(TRUNCATE); VACUUM INTO '{anew}'", file).ExecuteNonQuery();
        }
        long needed = new FileInfo(anew).Length;
        File.Delete(anew);
        long files = new DirectoryInfo(profile).EnumerateFiles("*", SearchOption.AllDirectories).Where(f => !f.Name.Contains(".db", StringComparison.Ordinal)).Sum(f => f.Length);
        return new(Count(play.Host.Stage.Root), managed, Environment.WorkingSet / 1e6,
            OperatingSystem.IsLinux() ? Directory.GetFiles("/proc/self/fd").Length : me.HandleCount, files, new FileInfo(data).Length, needed);

        static int Count(Node node) => 1 + node.Children.Sum(Count);
    }
}
