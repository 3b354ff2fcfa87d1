/*
 * Packs boxes by a skyline, a list of roofs from left to right that together span the page without
 * gaps. For each box Pack asks Above how far down it would start on each roof, takes the smallest
 * answer and lets Cover renew the skyline. Tops count from 0 at the page's start.
 */
using SkiaSharp;

namespace Studio;

/// <summary>Puts rectangles closely together on a page, each as low as it goes on the skyline of those before it.</summary>
static class Packer
{
    readonly record struct Roof(int Left, int Right, int Top);

    /// <summary>The places of all boxes in their order, and the page's size.</summary>
    public static (SKPointI[] Places, SKSizeI Page) Pack(IReadOnlyList<SKSizeI> boxes, int largest = 2048)
    {
        double area = boxes.Sum(b => (double)b.Width * b.Height);
        // Nearly square with 8 percent to spare, yet never narrower than the widest box: an area
        // of 10000 gives 103, made even as 104. The list must hold at least one box.
        int width = Math.Max(boxes.Max(b => b.Width), Math.Min(largest, (int)Math.Sqrt(area * 1.08)));
        width += width & 1;
        var places = new SKPointI[boxes.Count];
        var roofs = new List<Roof> { new(0, width, 0) };
        foreach (int i in Enumerable.Range(0, boxes.Count).OrderByDescending(i => boxes[i].Height).ThenByDescending(i => boxes[i].Width))
        {
            var (best, top) = (-1, int.MaxValue);
            // Only the left ends of roofs are tried, and equal tops keep the leftmost.
            for (int r = 0; r < roofs.Count; r++)
                if (roofs[r].Left + boxes[i].Width <= width && Above(roofs, r, boxes[i].Width) is var t && t < top) (best, top) = (r, t);
            places[i] = new(roofs[best].Left, top);
            Cover(roofs, new(places[i].X, places[i].X + boxes[i].Width, top + boxes[i].Height));
        }
        int height = roofs.Max(r => r.Top);
        return (places, new(width, height + (height & 1)));
    }

    static int Above(List<Roof> roofs, int first, int width)
    {
        int top = 0, right = roofs[first].Left + width;
        for (int r = first; r < roofs.Count && roofs[r].Left < right; r++) top = Math.Max(top, roofs[r].Top);
        return top;
    }

    static void Cover(List<Roof> roofs, Roof box)
    {
        var old = roofs.ToArray();
        roofs.Clear();
        foreach (var r in old)
        {
            if (r.Left < box.Left) roofs.Add(r with { Right = Math.Min(r.Right, box.Left) });
            if (r.Left <= box.Left && box.Left < r.Right) roofs.Add(box);
            if (r.Right > box.Right) roofs.Add(r with { Left = Math.Max(r.Left, box.Right) });
        }
    }
}
