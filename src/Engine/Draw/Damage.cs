using SkiaSharp;

namespace Engine;

/// <summary>The parts of a picture that must be painted anew: a few rectangles of pixels that don't overlap.</summary>
sealed class Damage
{
    const int Most = 16;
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

    // Rectangles that overlap or nearly do cost less as one: what lies in both is painted once.
    static bool BetterAsOne(SKRectI a, SKRectI b) => a.IntersectsWith(b) || Size(SKRectI.Union(a, b)) <= 1.2 * (Size(a) + Size(b));

    static long Size(SKRectI a) => (long)a.Width * a.Height;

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
