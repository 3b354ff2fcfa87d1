using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Engine;

/// <summary>The parts of a picture that must be painted anew: a few rectangles of pixels.</summary>
sealed class Damage
{
    const int Most = 16;

    /// <summary>To go through all widgets once more costs about as much as so many pixels.</summary>
    const int Worth = 12_000;

    readonly SKRectI[] areas = new SKRectI[Most + 1];
    int count;

    public ReadOnlySpan<SKRectI> Areas => areas.AsSpan(0, count);

    public void Clear() => count = 0;

    public void Add(SKRectI area)
    {
        if (area.Width <= 0 || area.Height <= 0) return;
        for (int i = 0; i < count; i++)
        {
            if (areas[i].Contains(area)) return;
            if (!BetterAsOne(areas[i], area)) continue;
            area = SKRectI.Union(areas[i], area);
            areas[i] = areas[--count];
            i = -1;
        }
        areas[count++] = area;
        if (count > Most) JoinCheapest();
    }

    static bool BetterAsOne(SKRectI a, SKRectI b) => Size(SKRectI.Union(a, b)) <= Size(a) + Size(b) + Worth;

    static long Size(SKRectI a) => (long)a.Width * a.Height;

    /// <summary>What an area has above, beside and below another one that it meets; some of it is empty.</summary>
    public static Parts Around(SKRectI area, SKRectI other)
    {
        (int top, int bottom) = (Math.Max(area.Top, other.Top), Math.Min(area.Bottom, other.Bottom));
        var parts = new Parts();
        parts[0] = area with { Bottom = top };
        parts[1] = new(area.Left, top, other.Left, bottom);
        parts[2] = new(other.Right, top, area.Right, bottom);
        parts[3] = area with { Top = bottom };
        return parts;
    }

    [InlineArray(4)]
    public struct Parts
    {
        SKRectI first;
    }

    void JoinCheapest()
    {
        (int a, int b, long least) = (0, 1, long.MaxValue);
        for (int i = 0; i < count; i++)
            for (int j = i + 1; j < count; j++)
            {
                long more = Size(SKRectI.Union(areas[i], areas[j])) - Size(areas[i]) - Size(areas[j]);
                if (more < least) (a, b, least) = (i, j, more);
            }
        SKRectI joined = SKRectI.Union(areas[a], areas[b]);
        areas[b] = areas[--count];
        areas[a] = areas[--count];
        Add(joined);
    }
}
