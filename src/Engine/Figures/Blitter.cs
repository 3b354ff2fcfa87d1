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

    /// <summary>Paints a part of the source, smoothed, over what is there.</summary>
    /// <param name="place">From the source's pixels to the target's.</param>
    /// <param name="alpha">0 to 256.</param>
    public static void Draw(Pixels target, Pixels source, SKRectI part, Matrix3x2 place, int alpha)
    {
        if (!Matrix3x2.Invert(place, out var back)) return;
        var area = SKRectI.Intersect(Bounds(part, place), new(0, 0, target.Width, target.Height));
        // The four pixels around a point must all lie in the part.
        float width = part.Width - 1.01f, height = part.Height - 1.01f;
        byte* first = (byte*)source.Start + part.Top * source.RowBytes + part.Left * 4;
        for (int y = area.Top; y < area.Bottom; y++)
        {
            var start = Vector2.Transform(new(.5f, y + .5f), back) - new Vector2(part.Left + .5f, part.Top + .5f);
            float from = area.Left, to = area.Right;
            Narrow(start.X, back.M11, width, ref from, ref to);
            Narrow(start.Y, back.M12, height, ref from, ref to);
            int x = (int)MathF.Ceiling(from), end = (int)MathF.Floor(to) + 1;
            end = Math.Min(end, area.Right);
            if (x >= end) continue;
            int u = (int)((start.X + x * back.M11) * 65536), v = (int)((start.Y + x * back.M12) * 65536);
            Row((uint*)(target.Start + y * target.RowBytes) + x, end - x, first, source.RowBytes, u, v, (int)(back.M11 * 65536), (int)(back.M12 * 65536), alpha);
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

    /// <summary>Keeps the x for which 0 ≤ start + x × step ≤ limit.</summary>
    static void Narrow(float start, float step, float limit, ref float from, ref float to)
    {
        if (MathF.Abs(step) < 1e-6f)
        {
            if (start < 0 || start > limit) to = from - 2;
            return;
        }
        float a = -start / step, b = (limit - start) / step;
        from = Math.Max(from, Math.Min(a, b));
        to = Math.Min(to, Math.Max(a, b));
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)] // quick from the first figure on
    static void Row(uint* to, int count, byte* source, int rowBytes, int u, int v, int du, int dv, int alpha)
    {
        var opacity = Vector128.Create((ushort)alpha);
        for (; count > 0; count -= 2, to += 2)
        {
            ulong* a = (ulong*)(source + (v >> 16) * rowBytes + (u >> 16) * 4);
            ulong upper = *a, lower = *(ulong*)((byte*)a + rowBytes);
            int fx = u >> 8 & 255, fy = v >> 8 & 255;
            if (count > 1)
            {
                u += du;
                v += dv;
            }
            ulong* b = (ulong*)(source + (v >> 16) * rowBytes + (u >> 16) * 4);
            ulong upper2 = *b, lower2 = *(ulong*)((byte*)b + rowBytes);
            if ((upper | lower | upper2 | lower2) != 0)
            {
                var pixels = Vector128.ConditionalSelect(Vector128.Create(ulong.MaxValue, 0).AsUInt16(), Between(upper, lower, fx, fy), Between(upper2, lower2, u >> 8 & 255, v >> 8 & 255));
                if (alpha < 256) pixels = pixels * opacity >>> 8;
                if (count > 1) *(ulong*)to = Over(pixels, *(ulong*)to);
                else *to = (uint)Over(pixels, *to);
            }
            u += du;
            v += dv;
        }
    }

    /// <summary>The mean of two neighbours and the two below them, in both halves of the answer. Shares are of 256.</summary>
    static Vector128<ushort> Between(ulong upper, ulong lower, int right, int down)
    {
        const ulong each = 0x0001000100010001;
        var column = Wide(upper) * Vector128.Create((ushort)(256 - down)) + Wide(lower) * Vector128.Create((ushort)down) >>> 8;
        column *= Vector128.Create((ulong)(256 - right) * each, (ulong)right * each).AsUInt16();
        return column + Vector128.Shuffle(column.AsUInt64(), Vector128.Create(1UL, 0)).AsUInt16() >>> 8;
    }

    /// <summary>Two pixels over two others.</summary>
    static ulong Over(Vector128<ushort> pixels, ulong ground)
    {
        var cover = Vector128.Shuffle(pixels, Vector128.Create((ushort)3, 3, 3, 3, 7, 7, 7, 7));
        pixels += Wide(ground) * (Vector128.Create((ushort)256) - cover - (cover >>> 7)) >>> 8;
        return Vector128.Narrow(pixels, pixels).AsUInt64().ToScalar();
    }

    static Vector128<ushort> Wide(ulong pixels) => Vector128.WidenLower(Vector128.CreateScalarUnsafe(pixels).AsByte());
}
