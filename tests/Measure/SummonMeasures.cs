/*
 * Measures the steps of a ten-companion summon, each with its picture drawn onto a surface in
 * memory. The game settles and paints 30 idle steps first, so that the cost of first use stays out
 * of the times. Then the button's Clicked handler is called directly and Paint times one step
 * after another. The median is held to a 60th of a second, while the slowest step is only
 * reported.
 */
using System.Diagnostics;
using SkiaSharp;

namespace Tests;

/// <summary>What the arrival of ten companions costs, drawn in memory.</summary>
public static class SummonMeasures
{
    const double Length = 3.3;

    public static IEnumerable<(string name, double value, string goal, bool ok)> Summon()
    {
        using PlayTest test = PlayTest.Start();
        test.SetItem(Model.Items.Dia, 100_000);
        using var fight = new FightClient(test, pictures: true);
        GameClient game = fight.Game;
        game.Run(3);
        var size = new SKSizeI(540, 960);
        using SKSurface surface = SKSurface.Create(new SKImageInfo(size.Width, size.Height));
        using var renderer = new Renderer(game.Host);
        Scene.uiManager!.OpenScreen("Gacha");
        Node button = Scene.uiManager.Child("Gacha/AttackerSummon/Summon/Ten/ButtonDia");
        for (int i = 0; i < 30; i++) Paint();
        button.Clicked!(button);
        game.Run(0.05);
        List<double> times = [];
        // Paint steps the host and so moves the clock that this loop waits for; without a step in
        // each round it would not end.
        for (double end = game.Host.Clock.Now + Length; game.Host.Clock.Now < end;) times.Add(Paint());
        times.Sort();
        yield return EngineMeasures.Most("arrival of ten: a usual step with its picture, ms", times[times.Count / 2], 1000.0 / 60);
        // When it ends, the whole screen below is painted anew.
        yield return ("arrival of ten: the slowest step, ms", times[^1], "reported", true);

        double Paint()
        {
            long begun = Stopwatch.GetTimestamp();
            game.Host.Step();
            renderer.Paint(surface.Canvas, size);
            return Stopwatch.GetElapsedTime(begun).TotalMilliseconds;
        }
    }
}
