/*
 * Measures the time between frames and shows it with counts from the engine in a label. Count runs
 * once a frame and stores the time in a ring, also while the overlay is hidden, so that a report
 * has a history as soon as it is opened. Toggle builds the node at its first use and then switches
 * it on and off. While it is on, Count has Report write the text anew every half second of real
 * time.
 */
using System.Diagnostics;
using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>What the engine costs, written over the game: F3 shows and hides it.</summary>
sealed class Overlay : IDisposable
{
    const int Frames = 240;
    const double Interval = 0.5;
    readonly Host host;
    readonly Renderer renderer;
    readonly double[] times = new double[Frames], sorted = new double[Frames];
    Node? node;
    long frame, last = Stopwatch.GetTimestamp();
    double shownAt;

    public Overlay(Host host, Renderer renderer) => (this.host, this.renderer) = (host, renderer);

    public void Toggle()
    {
        node ??= Make();
        node.Active = !node.Active;
        // Minus infinity makes any wait longer than Interval, so the next Count writes the text at
        // once.
        shownAt = double.NegativeInfinity;
    }

    /// <summary>What passes while nobody sees the game is no frame.</summary>
    public void Skip() => last = Stopwatch.GetTimestamp();

    /// <summary>Called once a frame.</summary>
    public void Count()
    {
        long now = Stopwatch.GetTimestamp();
        // Once 240 times are stored, the remainder wraps round and the oldest is overwritten.
        times[frame++ % Frames] = Stopwatch.GetElapsedTime(last, now).TotalMilliseconds;
        last = now;
        if (node is not { Active: true } || host.Clock.Real - shownAt < Interval) return;
        shownAt = host.Clock.Real;
        node.Get<Label>().Text = Report();
    }

    string Report()
    {
        int count = (int)Math.Min(frame, Frames);
        // Sorting a copy keeps the ring in its order of time.
        times.CopyTo(sorted, 0);
        Array.Sort(sorted);
        // Slots not yet filled are zero and sort to the front, so the last count entries are the
        // measured ones. With all 240, count / 100 is 2 and slow is sorted[237]: two frames rank
        // above it. Below 100 frames it is the slowest of all.
        double mean = sorted.AsSpan(Frames - count).ToArray().Average(), slow = sorted[Frames - 1 - count / 100];
        string text = FormattableString.Invariant($"""
            frame {mean:F1} ms, 99 of 100 below {slow:F1}
            {host.Stage.Order.Places.Length} nodes, {host.Routines.Count} tasks, {host.Tweens.Count} tweens
            {renderer.Painted} painted, {Environment.WorkingSet >> 20} MB
            """);
        foreach (WebRequest request in host.Web.Latest())
            text += FormattableString.Invariant($"\n{request.Url}: {(request.IsDone ? $"{request.Status}, {request.Took * 1000:F0} ms" : "…")}");
        return text;
    }

    Node Make()
    {
        var made = new Node("Overlay", host.Stage.Lasting) { Active = false, Pivot = new(0, 1), Size = new(1040, 0) };
        made.Position = new Vector2(-Screen.Width / 2 + 20, host.Screen.Height / 2 - 20);
        made.Add<Panel>().SortingOrder = int.MaxValue;
        made.Add<Plain>().Colour = new(0xB0140A26);
        var label = made.Add<Label>();
        (label.FontSize, label.Align, label.Overflow, label.Colour, label.Outline) = (22, Align.Left, Overflow.Grow, SKColors.White, SKColors.Black);
        return made;
    }

    public void Dispose() => node?.Destroy();
}
