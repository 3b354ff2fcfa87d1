using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Puts turned and stretched parts of a picture together in memory, several times as fast as a canvas in memory does it.
/// All colours are premultiplied, four bytes a pixel, opacity last.
/// </summary>
unsafe static class Blitter
{
    /// <summary>Pixels in memory.</summary>
    public readonly record struct Pixels(nint Start, int RowBytes, int Width, int Height);

    /// <summary>
    /// Paints a part of the source, smoothed, under what is there: whoever begins with the uppermost part pays nothing for what it hides.
    /// </summary>
    /// <param name="place">From the source's pixels to the target's.</param>
    /// <param name="alpha">0 to 256.</param>
    public static void Draw(Pixels target, Pixels source, SKRectI part, Matrix3x2 place, int alpha) =>
        Draw(target, source, part, place, new(0, 0, target.Width, target.Height), Vector128.Create((ushort)alpha), glows: false);

    /// <summary>Adds a part of the source, smoothed, to what is there.</summary>
    /// <param name="colour">Multiplies the source's.</param>
    public static void Glow(Pixels target, Pixels source, SKRectI part, Matrix3x2 place, SKRectI clip, SKColor colour)
    {
        ushort Share(int value) => (ushort)((value + (value >> 7)) * (colour.Alpha + (colour.Alpha >> 7)) >> 8);
        (ushort red, ushort green, ushort blue, ushort all) = (Share(colour.Red), Share(colour.Green), Share(colour.Blue), Share(255));
        if (SKImageInfo.PlatformColorType == SKColorType.Bgra8888) (red, blue) = (blue, red);
        Draw(target, source, part, place, clip, Vector128.Create(red, green, blue, all, red, green, blue, all), glows: true);
    }

    static void Draw(Pixels target, Pixels source, SKRectI part, Matrix3x2 place, SKRectI clip, Vector128<ushort> share, bool glows)
    {
        if (!Matrix3x2.Invert(place, out var back)) return;
        var area = SKRectI.Intersect(Bounds(part, place), clip);
        // The four pixels around a point must all lie in the part, however its place is rounded.
        const float edge = .005f;
        float width = part.Width - 1.01f, height = part.Height - 1.01f;
        byte* first = (byte*)source.Start + part.Top * source.RowBytes + part.Left * 4;
        var origin = Vector2.Transform(new(.5f, .5f), back) - new Vector2(part.Left + .5f, part.Top + .5f);
        float inverseX = 1 / Step(back.M11), inverseY = 1 / Step(back.M12);
        int du = (int)(back.M11 * 65536), dv = (int)(back.M12 * 65536);
        for (int y = area.Top; y < area.Bottom; y++)
        {
            float u = origin.X + y * back.M21, v = origin.Y + y * back.M22, from = area.Left, to = area.Right - 1;
            Narrow(u - edge, inverseX, width, ref from, ref to);
            Narrow(v - edge, inverseY, height, ref from, ref to);
            if (from > to) continue;
            int x = (int)MathF.Ceiling(from), count = (int)MathF.Floor(to) + 1 - x;
            Row((uint*)(target.Start + y * target.RowBytes) + x, count, first, source.RowBytes, (int)((u + x * back.M11) * 65536), (int)((v + x * back.M12) * 65536), du, dv, share, glows);
        }

        static float Step(float step) => MathF.Abs(step) < 1e-9f ? 1e-9f : step;
    }

    /// <summary>Brings all that is painted nearer to white. Rows are worked on in fours of pixels, also behind their end.</summary>
    /// <param name="light">0 to 256, which is white.</param>
    public static void Whiten(Pixels target, int light)
    {
        var share = Vector256.Create((ushort)light);
        for (int y = 0; y < target.Height; y++)
            for (byte* at = (byte*)target.Start + y * target.RowBytes, end = at + target.Width * 4; at < end; at += 16)
            {
                var colours = Vector256.WidenLower(Vector128.Load(at).ToVector256Unsafe());
                var cover = Vector256.Shuffle(colours, Vector256.Create((ushort)3, 3, 3, 3, 7, 7, 7, 7, 11, 11, 11, 11, 15, 15, 15, 15));
                var mixed = Between(colours, cover, share);
                Vector128.Narrow(mixed.GetLower(), mixed.GetUpper()).Store(at);
            }
    }

    /// <summary>The whole pixels that a part may touch.</summary>
    public static SKRectI Bounds(SKRectI part, Matrix3x2 place)
    {
        Vector2 a = Vector2.Transform(new(part.Left, part.Top), place), b = Vector2.Transform(new(part.Right, part.Top), place);
        Vector2 c = Vector2.Transform(new(part.Left, part.Bottom), place), d = Vector2.Transform(new(part.Right, part.Bottom), place);
        Vector2 least = Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d)), most = Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d));
        return new((int)MathF.Floor(least.X), (int)MathF.Floor(least.Y), (int)MathF.Ceiling(most.X), (int)MathF.Ceiling(most.Y));
    }

    /// <summary>Keeps the x for which 0 ≤ start + x / inverse ≤ limit.</summary>
    static void Narrow(float start, float inverse, float limit, ref float from, ref float to)
    {
        float a = -start * inverse, b = (limit - start) * inverse;
        from = MathF.Max(from, MathF.Min(a, b));
        to = MathF.Min(to, MathF.Max(a, b));
    }

    /// <summary>Paints two pixels at a time. Places and steps in the source have 16 bits behind the point.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)] // quick from the first figure on
    static void Row(uint* to, int count, byte* source, nint rowBytes, nint u, nint v, nint du, nint dv, Vector128<ushort> share, bool glows)
    {
        const ulong solid = 0xFF000000_FF000000;
        bool isWhole = share == Vector128.Create((ushort)256);
        Vector256<int> places = Vector256.Create((int)u, (int)v, 0, 0, (int)(u + du), (int)(v + dv), 0, 0), step = Vector256.Create(2 * (int)du, 2 * (int)dv, 0, 0, 2 * (int)du, 2 * (int)dv, 0, 0);
        for (; count > 0; count -= 2, to += 2)
        {
            if (count == 1) du = dv = 0;
            nint u2 = u + du, v2 = v + dv;
            ulong before = count > 1 ? *(ulong*)to : *to | solid << 32;
            if (glows || (before & solid) != solid)
            {
                byte* a = source + (v >> 16) * rowBytes + (u >> 16) * 4, b = source + (v2 >> 16) * rowBytes + (u2 >> 16) * 4;
                ulong upper = *(ulong*)a, lower = *(ulong*)(a + rowBytes), upper2 = *(ulong*)b, lower2 = *(ulong*)(b + rowBytes);
                if ((upper | lower | upper2 | lower2) != 0)
                {
                    var column = Between(Wide(upper, upper2), Wide(lower, lower2), Shares(places, 5));
                    var pixels = Firsts(Between(column, Vector256.Shuffle(column.AsUInt64(), Vector256.Create(1UL, 0, 3, 2)).AsUInt16(), Shares(places, 1)));
                    if (!isWhole) pixels = pixels * share >>> 8;
                    if (glows) pixels += Vector128.WidenLower(Vector128.CreateScalarUnsafe(before).AsByte());
                    else if (before != 0) pixels = Under(pixels, before);
                    ulong both = Vector128.NarrowWithSaturation(pixels, pixels).AsUInt64().ToScalar();
                    if (count > 1) *(ulong*)to = both;
                    else *to = (uint)both;
                }
            }
            u = u2 + du;
            v = v2 + dv;
            places += step;
        }
    }

    /// <summary>What lies between colours. Shares are of 256; that a product is too large for its place evens out.</summary>
    static Vector256<ushort> Between(Vector256<ushort> first, Vector256<ushort> second, Vector256<ushort> share) =>
        (first << 8) + (second - first) * share >>> 8;

    /// <summary>One byte of each half, everywhere in that half.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector256<ushort> Shares(Vector256<int> places, byte at) =>
        Vector256.Shuffle(places.AsByte(), Vector256.Create(Vector128.Create((ushort)(0xFF00 | at)), Vector128.Create((ushort)(0xFF10 | at))).AsByte()).AsUInt16();

    /// <summary>The first pixel of each half.</summary>
    static Vector128<ushort> Firsts(Vector256<ushort> pixels) => Vector256.Shuffle(pixels.AsUInt64(), Vector256.Create(0UL, 2, 0, 2)).GetLower().AsUInt16();

    /// <summary>Two pixels under two others.</summary>
    static Vector128<ushort> Under(Vector128<ushort> pixels, ulong before)
    {
        var above = Vector128.WidenLower(Vector128.CreateScalarUnsafe(before).AsByte());
        var cover = Vector128.Shuffle(above, Vector128.Create((ushort)3, 3, 3, 3, 7, 7, 7, 7));
        return above + (pixels * (Vector128.Create((ushort)256) - cover - (cover >>> 7)) + Vector128.Create((ushort)128) >>> 8);
    }

    static Vector256<ushort> Wide(ulong a, ulong b) => Vector256.WidenLower(Vector128.Create(a, b).AsByte().ToVector256Unsafe());
}
