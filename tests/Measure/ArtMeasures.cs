/*
 * Times the moving and drawing of 30 figures on a 540 x 960 surface in memory. The figures come
 * from a bundle that BusyArt writes, and share three animations at staggered starting times. Eight
 * rounds of 60 frames run, and the lowest round average is reported. The bundle's file is deleted
 * only once the caller asks for more after that result.
 */
using System.Diagnostics;
using Bench;
using SkiaSharp;

namespace Tests;

/// <summary>What it costs to move figures, in milliseconds a frame, on a surface in memory.</summary>
public static class ArtMeasures
{
    public static IEnumerable<(string name, double value, string goal, bool ok)> Figures()
    {
        string art = BusyArt.Make();
        using var bundle = Bundle.Open(art);
        using var surface = SKSurface.Create(new SKImageInfo(540, 960));
        string[] animations = ["Attack", "Run", "Idle"];
        Figure[] figures = [.. Enumerable.Range(0, 30).Select(i =>
        {
            var figure = new Figure(bundle.Skeleton(BusyScene.Figures[i % BusyScene.Figures.Length])!);
            figure.Play(animations[i % 3], loop: true);
            figure.Advance(.07f * i);
            return figure;
        })];
        void Frame()
        {
            for (int i = 0; i < figures.Length; i++)
            {
                figures[i].Advance(1 / 60f);
                surface.Canvas.Save();
                surface.Canvas.Scale(.5f);
                // The scale is already set, so these units count half: figure 29 goes to (920,
                // 1800), which is (460, 900) on the surface.
                surface.Canvas.Translate(160 + i % 5 * 190, 400 + i / 5 * 280);
                figures[i].Draw(surface.Canvas);
                surface.Canvas.Restore();
            }
        }
        double best = double.MaxValue;
        for (int second = 0; second < 8; second++)
        {
            long start = Stopwatch.GetTimestamp();
            for (int frame = 0; frame < 60; frame++) Frame();
            best = Math.Min(best, Stopwatch.GetElapsedTime(start).TotalMilliseconds / 60);
        }
        yield return EngineMeasures.Most("milliseconds for 30 figures", best, 8);
        File.Delete(art);
    }
}
