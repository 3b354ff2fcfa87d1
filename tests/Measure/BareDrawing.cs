using SkiaSharp;

namespace Tests;

/// <summary>What the game costs beside the drawing itself.</summary>
static class BareDrawing
{
    /// <summary>So many steps are drawn by the game, then as many from their recorded commands: the land's life moves once in each.</summary>
    const int Turn = 4;

    /// <summary>Seconds that don't count, in which code is compiled.</summary>
    const int WarmUp = 10;

    /// <summary>Processor time of steps with their pictures, over that of the drawing commands alone.</summary>
    /// <param name="whole">All of each picture is painted, also what hasn't changed.</param>
    public static double Overhead(Host host, SKSizeI size, Action step, bool whole, int seconds = 20)
    {
        using SKSurface surface = SKSurface.Create(new SKImageInfo(size.Width, size.Height));
        using var renderer = new Renderer(host);
        void Paint(SKCanvas canvas)
        {
            if (whole) renderer.Forget();
            renderer.Paint(canvas, size);
        }
        TimeSpan game = default, bare = default;
        for (int i = -60 * WarmUp; i < 60 * seconds; i++)
        {
            TimeSpan took;
            bool drawn = i / Turn % 2 == 0;
            if (drawn) took = Time(() =>
            {
                step();
                Paint(surface.Canvas);
            });
            else
            {
                step();
                using var recorder = new SKPictureRecorder();
                Paint(recorder.BeginRecording(SKRect.Create(size.Width, size.Height)));
                using SKDrawable commands = recorder.EndRecordingAsDrawable();
                took = Time(() => surface.Canvas.DrawDrawable(commands, 0, 0));
            }
            if (i < 0) continue;
            if (drawn) game += took;
            else bare += took;
        }
        return game / bare;
    }

    static TimeSpan Time(Action action)
    {
        TimeSpan before = Environment.CpuUsage.TotalTime;
        action();
        return Environment.CpuUsage.TotalTime - before;
    }
}
