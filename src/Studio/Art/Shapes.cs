/*
 * Builds Skia paths from the texts of shape attributes. ByName picks the builder, Numbers or
 * Points parses the text, and the builder returns a finished path. Smooth and Polygon do the
 * outline work for others: limbs and ridges are lists of points handed to Smooth, stars go to
 * Polygon. Coordinates have y pointing down, which decides the direction of angles and arcs.
 */
using Engine;
using System.Globalization;
using SkiaSharp;

namespace Studio;

/// <summary>The shape attributes of the format: each turns a short list of numbers into a path.</summary>
static class Shapes
{
    /// <summary>
    /// The second argument is the corner rounding that applies to the whole shape; only poly and
    /// star use it. Skia returns null for a bad SVG path, which becomes a FormatException here.
    /// </summary>
    public static readonly Dictionary<string, Func<string, float, SKPath>> ByName = new()
    {
        ["path"] = (text, _) => SKPath.ParseSvgPathData(text) ?? throw new FormatException($"bad path '{text}'"),
        ["blob"] = (text, _) => Smooth(Points(text), closed: true),
        ["curve"] = (text, _) => Smooth(Points(text), closed: false),
        ["poly"] = (text, round) => Polygon(Points(text), round),
        ["oval"] = (text, _) => Oval(Numbers(text)),
        ["box"] = (text, _) => Box(Numbers(text)),
        ["limb"] = (text, _) => Limb(Points(text)),
        ["star"] = (text, round) => Star(Numbers(text), round),
        ["notch"] = (text, _) => Notch(Numbers(text)),
        ["ridge"] = (text, _) => Ridge(Points(text)),
    };

    /// <summary>A point with its optional third number (corner radius, limb radius) and corner mark.</summary>
    public readonly record struct Knot(float X, float Y, float? R, bool Corner)
    {
        public SKPoint At => new(X, Y);
    }

    public static float[] Numbers(string text) =>
        [.. text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries).Select(n => float.Parse(n, CultureInfo.InvariantCulture))];

    /// <summary>
    /// Spaces part the points and commas the numbers within one, so a point must not contain a
    /// space. "10,20,5!" gives X 10, Y 20, R 5 and a corner; without a third number R stays null,
    /// so that each shape can choose its own default.
    /// </summary>
    public static Knot[] Points(string text) =>
        [.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(word =>
        {
            var n = Numbers(word.TrimEnd('!'));
            return new Knot(n[0], n[1], n.Length > 2 ? n[2] : null, word.EndsWith('!'));
        })];

    /// <summary>A soft curve through all points; it breaks at corners.</summary>
    static SKPath Smooth(Knot[] p, bool closed)
    {
        // Neighbours beyond the ends wrap around on a closed curve; on an open one the end point
        // stands in for them.
        Knot At(int i) => closed ? p[(i + p.Length) % p.Length] : p[Math.Clamp(i, 0, p.Length - 1)];
        var path = new SKPathBuilder();
        path.MoveTo(p[0].At);
        for (var i = 0; i < (closed ? p.Length : p.Length - 1); i++)
        {
            // Each handle is a sixth of the way between the two neighbours of its point, which
            // gives the curve one direction on both sides of it. At a corner the handle lies along
            // the segment itself, so the direction may break there. For the open curve "0,0 6,0
            // 6,6" the first piece has its handles at 1,0 and 5,-1.
            var (before, from, to, after) = (At(i - 1), At(i), At(i + 1), At(i + 2));
            var leave = from.Corner ? Scale(to.At - from.At, 1 / 3f) : Scale(to.At - before.At, 1 / 6f);
            var arrive = to.Corner ? Scale(to.At - from.At, 1 / 3f) : Scale(after.At - from.At, 1 / 6f);
            path.CubicTo(from.At + leave, to.At - arrive, to.At);
        }
        if (closed) path.Close();
        return path.Detach();
    }

    static SKPath Polygon(Knot[] p, float round)
    {
        var path = new SKPathBuilder();
        for (var i = 0; i < p.Length; i++)
        {
            var (corner, before, after) = (p[i].At, p[(i + p.Length - 1) % p.Length].At, p[(i + 1) % p.Length].At);
            SKPoint Towards(SKPoint end)
            {
                // The cut is held just under half the edge, so that the roundings at its two ends
                // can't overlap: on an edge of 10 a radius of 8 becomes 4.95. A point's own radius
                // goes before the common one, and the floor of .01 avoids dividing by zero when
                // two points coincide.
                var length = SKPoint.Distance(corner, end);
                return corner + Scale(end - corner, Math.Min(p[i].R ?? round, length / 2.02f) / Math.Max(length, .01f));
            }
            if (i == 0) path.MoveTo(Towards(before)); else path.LineTo(Towards(before));
            path.QuadTo(corner, Towards(after));
        }
        path.Close();
        return path.Detach();
    }

    /// <summary>x y rx [ry [turn]]</summary>
    static SKPath Oval(float[] n)
    {
        // Without ry the shape is a circle. The turn is in degrees around the oval's own centre.
        var (x, y, rx, ry) = (n[0], n[1], n[2], n.Length > 3 ? n[3] : n[2]);
        var path = new SKPathBuilder();
        path.AddOval(new SKRect(x - rx, y - ry, x + rx, y + ry), SKPathDirection.Clockwise);
        var oval = path.Detach();
        if (n.Length > 4) oval.Transform(SKMatrix.CreateRotationDegrees(n[4], x, y));
        return oval;
    }

    /// <summary>x y width height [radius]</summary>
    static SKPath Box(float[] n)
    {
        var path = new SKPathBuilder();
        // The radius is capped at half the shorter side: a box of 20 by 10 with radius 8 gets 5.
        var r = n.Length > 4 ? Math.Min(n[4], Math.Min(n[2], n[3]) / 2) : 0;
        path.AddRoundRect(SKRect.Create(n[0], n[1], n[2], n[3]), r, r, SKPathDirection.Clockwise);
        return path.Detach();
    }

    /// <summary>x y width height radius: a plaque whose corners are scooped out</summary>
    static SKPath Notch(float[] n)
    {
        var (x, y, right, bottom, r) = (n[0], n[1], n[0] + n[2], n[1] + n[3], n[4]);
        var path = new SKPathBuilder();
        // The outline runs clockwise while these arcs run counterclockwise, which bends them
        // inwards around the corner points.
        void Scoop(float toX, float toY) => path.ArcTo(new SKPoint(r, r), 0, SKPathArcSize.Small, SKPathDirection.CounterClockwise, new SKPoint(toX, toY));
        path.MoveTo(x + r, y);
        path.LineTo(right - r, y);
        Scoop(right, y + r);
        path.LineTo(right, bottom - r);
        Scoop(right - r, bottom);
        path.LineTo(x + r, bottom);
        Scoop(x, bottom - r);
        path.LineTo(x, y + r);
        Scoop(x + r, y);
        path.Close();
        return path.Detach();
    }

    /// <summary>A round-ended limb: two points straight, three points bent, each with its own radius.</summary>
    static SKPath Limb(Knot[] p)
    {
        const int steps = 8;
        var (a, c) = (p[0], p[^1]);
        // With two points the bend is put halfway, which makes the curve straight. The first
        // radius defaults to 12, the last to the first, and the middle one to their mean.
        var b = p.Length > 2 ? p[1] : new Knot((a.X + c.X) / 2, (a.Y + c.Y) / 2, null, false);
        var (ra, rc) = (a.R ?? 12, c.R ?? a.R ?? 12);
        var rb = b.R ?? (ra + rc) / 2;
        List<Knot> outline = [];
        void Add(SKPoint centre, float angle, float r) =>
            outline.Add(new(centre.X + r * MathF.Cos(angle), centre.Y + r * MathF.Sin(angle), null, false));

        (SKPoint, float, float) Along(float t)
        {
            // Weights of a quadratic Bézier curve, used for position and radius alike. The middle
            // point only pulls the limb towards itself. With radii 10, 8 and 6 the limb has 2.5 +
            // 4 + 1.5 = 8 at half way.
            var (u, v, w) = ((1 - t) * (1 - t), 2 * t * (1 - t), t * t);
            var d = Scale(b.At - a.At, 1 - t) + Scale(c.At - b.At, t);
            return (Scale(a.At, u) + Scale(b.At, v) + Scale(c.At, w), MathF.Atan2(d.Y, d.X), u * ra + v * rb + w * rc);
        }
        // Adds nine points along one side, then five more at steps of 30 degrees for the round
        // end.
        void Side(float side, bool back)
        {
            for (var i = 0; i <= steps; i++)
            {
                var (at, angle, r) = Along(back ? 1 - i / (float)steps : i / (float)steps);
                Add(at, angle + side * MathF.PI / 2, r);
            }
            var (end, turn, radius) = Along(back ? 0 : 1);
            for (var i = 1; i < 6; i++) Add(end, turn + side * MathF.PI / 2 + i * MathF.PI / 6, radius);
        }
        // The order matters: the first call ends with the cap at the last point, just where the
        // second starts its way back, so the points form one unbroken ring.
        Side(-1, back: false);
        Side(1, back: true);
        return Smooth([.. outline], closed: true);
    }

    /// <summary>x y outer inner points [turn]</summary>
    static SKPath Star(float[] n, float round)
    {
        // Outer and inner corners alternate, so five points make ten corners, 36 degrees apart.
        // The -90 puts the first one at the top.
        var count = (int)n[4] * 2;
        var turn = n.Length > 5 ? n[5] : 0;
        return Polygon([.. Enumerable.Range(0, count).Select(i =>
        {
            var angle = (turn - 90 + i * 360f / count) * MathF.PI / 180;
            var r = i % 2 == 0 ? n[2] : n[3];
            return new Knot(n[0] + r * MathF.Cos(angle), n[1] + r * MathF.Sin(angle), null, false);
        })], round);
    }

    /// <summary>A hill line that repeats with the width of the scenery, filled down to below its floor.</summary>
    static SKPath Ridge(Knot[] p)
    {
        // Copies on both sides give the curve its true neighbours at the seams, so its slope
        // matches where one width meets the next.
        IEnumerable<Knot> Copy(int k) => p.Select(q => q with { X = q.X + k * Scenery.Width });
        var line = Smooth([.. Copy(-1), .. Copy(0), .. Copy(1)], closed: false);
        var path = new SKPathBuilder(line);
        path.LineTo(line.LastPoint.X, Scenery.Height + 100);
        path.LineTo(line.Points[0].X, Scenery.Height + 100);
        path.Close();
        return path.Detach();
    }

    public static SKPoint Scale(SKPoint p, float by) => new(p.X * by, p.Y * by);
}
