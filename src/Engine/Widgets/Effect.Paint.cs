using System.Numerics;
using SkiaSharp;

namespace Engine;

public sealed partial class Effect
{
    SpriteImage? picture;
    SKRect[] sources = [];
    SKRotationScaleMatrix[] places = [];
    SKColor[] colours = [];

    SpriteImage? Picture
    {
        get
        {
            if (picture?.Name == Image || Image == "") return picture;
            Pictures all = Host.Service<Pictures>();
            return (picture = all.Find(Image)) ?? all.StandIn(Image);
        }
    }

    protected internal override SKRect Reach
    {
        get
        {
            if (Count == 0 || Picture is not { } own) return default;
            Matrix3x2 way = Space == null ? Matrix3x2.Identity : Way(Space, Node);
            Vector2 low = new(float.MaxValue), high = new(float.MinValue);
            float largest = 0;
            for (int i = 0; i < Count; i++)
            {
                Vector2 place = Vector2.Transform(particles[i].Place, way);
                (low, high) = (Vector2.Min(low, place), Vector2.Max(high, place));
                largest = Math.Max(largest, particles[i].Size);
            }
            float margin = largest * Math.Max(1, Grow) * new Vector2(own.Size.Width, own.Size.Height).Length() / 2;
            return new(low.X - margin, -high.Y - margin, high.X + margin, -low.Y + margin);
        }
    }

    protected internal override void Paint(Painter on)
    {
        if (Count == 0 || Picture is not { } own || own.Page.Image is not { } page) return;
        if (places.Length < Count)
        {
            sources = new SKRect[particles.Length];
            places = new SKRotationScaleMatrix[particles.Length];
            colours = new SKColor[particles.Length];
        }
        for (int i = 0; i < places.Length; i++)
        {
            sources[i] = own.Source;
            (places[i], colours[i]) = i < Count ? Show(particles[i], own, on.Alpha) : default;
        }
        if (Space != null)
        {
            Matrix3x2 way = Way(Space, Node);
            on.Canvas.Concat(new SKMatrix(way.M11, -way.M21, way.M31, -way.M12, way.M22, -way.M32, 0, 0, 1));
        }
        on.Particles(page, sources, places, colours, Glows);
    }

    (SKRotationScaleMatrix, SKColor) Show(in Particle p, SpriteImage own, float alpha)
    {
        float age = p.Age / p.Life, scale = p.Size * (1 + (Grow - 1) * age) / own.Page.Scale;
        float angle = p.Angle + (Points ? MathF.Atan2(p.Speed.Y, p.Speed.X) * 180 / MathF.PI : 0);
        float shown = Math.Clamp(Appear > 0 ? age / Appear : 1, 0, 1) * Math.Clamp(Fade > 0 ? (1 - age) / Fade : 1, 0, 1) * alpha;
        SKColor colour = LastColour is { } last ? Mix(Colour, last, age) : Colour;
        SKRect source = own.Source;
        return (SKRotationScaleMatrix.CreateDegrees(scale, -angle, p.Place.X, -p.Place.Y, source.Width / 2, source.Height / 2), colour.WithAlpha((byte)(colour.Alpha * shown)));
    }

    static SKColor Mix(SKColor a, SKColor b, float part)
    {
        byte Of(byte from, byte to) => (byte)(from + (to - from) * part);
        return new(Of(a.Red, b.Red), Of(a.Green, b.Green), Of(a.Blue, b.Blue), Of(a.Alpha, b.Alpha));
    }
}
