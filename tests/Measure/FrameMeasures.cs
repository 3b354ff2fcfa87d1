/*
 * Three measures of what the panels cost, each an iterator that runs only as its results are
 * enumerated and disposes of its client at the end. Opening a tab and scrolling the companion list
 * are timed as one host step plus one painted picture, against one sixtieth of a second. Both go
 * through a round zero, which is kept apart from the eight after it, so that first-run work
 * doesn't blur the later times. The third paints nothing and counts the steps that allocate
 * memory.
 */
using System.Diagnostics;
using SkiaSharp;

namespace Tests;

/// <summary>What the panels around the fight cost.</summary>
public static class FrameMeasures
{
    /// <summary>
    /// Rounds after the warming one; the loops run from 0 to this number inclusive, so nine in all.
    /// </summary>
    const int Rounds = 8;

    /// <summary>Milliseconds from a tab's opening to its first picture, for the slowest tab, when each has been open before.</summary>
    public static IEnumerable<(string name, double value, string goal, bool ok)> Tabs()
    {
        using var fight = new FightClient(pictures: true);
        GameClient game = fight.Game;
        var size = new SKSizeI(1080, 1920);
        using SKSurface surface = SKSurface.Create(new SKImageInfo(size.Width, size.Height));
        using var renderer = new Renderer(game.Host);
        // Read only after the client has been made, as the manager is reached through a static
        // member.
        UIManager ui = Scene.uiManager!;
        double slowest = 0;
        foreach (UIManager.State tab in Enum.GetValues<UIManager.State>())
        {
            // The quickest of eight rounds stands for a tab, since a disturbance on the machine
            // can only lengthen a time; the slowest tab then decides.
            double fastest = double.MaxValue;
            for (int round = 0; round <= Rounds; round++)
            {
                // Closing, half a second of play and a picture all come before the clock starts,
                // so that their work isn't counted as part of the opening.
                ui.AllClose();
                game.Run(0.5);
                renderer.Paint(surface.Canvas, size);
                long begun = Stopwatch.GetTimestamp();
                ui.Open(tab);
                game.Host.Step();
                renderer.Paint(surface.Canvas, size);
                if (round > 0) fastest = Math.Min(fastest, Stopwatch.GetElapsedTime(begun).TotalMilliseconds);
            }
            slowest = Math.Max(slowest, fastest);
        }
        yield return EngineMeasures.Most("opening a tab, ms", slowest, 1000.0 / 60);
    }

    /// <summary>Milliseconds of the steps, with their pictures, in which the list of companions passes by within a second.</summary>
    public static IEnumerable<(string name, double value, string goal, bool ok)> Scrolling()
    {
        using var fight = new FightClient(pictures: true);
        GameClient game = fight.Game;
        game.MayDiffer = true;
        // Fills the list with one companion for each known unit; TryAdd leaves those the player
        // already has as they are.
        foreach (r_unit unit in Data.r_unit_list) Data.p_unit_list.TryAdd(unit.unit_id, new p_unit(Row.Blank) { unit_id = unit.unit_id, enhance_lv = 50, link = unit.grade % 2 });
        var size = new SKSizeI(1080, 1920);
        using SKSurface surface = SKSurface.Create(new SKImageInfo(size.Width, size.Height));
        using var renderer = new Renderer(game.Host);
        Scene.uiManager!.UnitListOpen();
        game.Run(1);
        renderer.Paint(surface.Canvas, size);
        Thread.Sleep(1000); // a player looks, too, before he scrolls
        Scroll list = Scene.uiManager.Child<Scroll>("UnitList/ScrollView");
        const int steps = 60;
        double first = 0;
        // Each position keeps its own best time, starting from the largest number so that round
        // one always replaces it.
        double[] later = [.. Enumerable.Repeat(double.MaxValue, steps)];
        for (int round = 0; round <= Rounds; round++)
        {
            for (int step = 0; step < steps; step++)
            {
                long begun = Stopwatch.GetTimestamp();
                // Step 30 stands at half of the way and step 59 at 59/60; the next round jumps
                // back to the top.
                list.MoveTo(list.Most * step / steps);
                game.Host.Step();
                renderer.Paint(surface.Canvas, size);
                double time = Stopwatch.GetElapsedTime(begun).TotalMilliseconds;
                // The first round keeps its worst picture, as no later one can repeat it.
                if (round == 0) first = Math.Max(first, time);
                else later[step] = Math.Min(later[step], time);
            }
        }
        yield return EngineMeasures.Most("slowest picture at the first scrolling, ms", first, 1000.0 / 60);
        yield return EngineMeasures.Most("slowest picture later, ms", later.Max(), 1000.0 / 60);
    }

    /// <summary>Share of steps that allocate something while nobody fights and only clocks run.</summary>
    public static IEnumerable<(string name, double value, string goal, bool ok)> Quiet()
    {
        using PlayTest test = PlayTest.Start();
        using var game = new GameClient(test);
        game.Run(5);
        const int steps = 1200;
        int allocating = 0;
        for (int i = 0; i < steps; i++)
        {
            // Counts this thread's allocations alone, so work on other threads doesn't show.
            long before = GC.GetAllocatedBytesForCurrentThread();
            game.Host.Step();
            // A step counts once however much it allocates: 40 of the 1200 steps, which are 20
            // seconds, give 2 per second and still pass.
            if (GC.GetAllocatedBytesForCurrentThread() > before) allocating++;
        }
        // The game's clock keeps its copies once a second.
        yield return EngineMeasures.Most("steps that allocate, per second", allocating / (steps / 60.0), 2);
    }
}
