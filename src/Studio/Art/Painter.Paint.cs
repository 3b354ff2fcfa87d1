/*
 * Paints the single kinds of element, each from the element and the Context it inherits. Path
 * gives the shape in figure coordinates, Fill or Stroke the paint, and Canvas the recording that
 * belongs to the bone and state. Because the canvas itself is not scaled, widths from attributes
 * are multiplied by the context's Size. Pieces, flats and sheets clip the canvas to their shape
 * and hand it to Children as Inner, so that what stands inside lands in the same recording.
 */
using System.Xml.Linq;
using SkiaSharp;

namespace Studio;

sealed partial class Painter
{
    /// <summary>
    /// A recording goes on while bone and state stay the same, and any change closes it. Elements
    /// on bones A, B, A therefore give three pieces, which keeps their order from back to front. A
    /// canvas fetched earlier must not be used after a call for another bone or state, since its
    /// recording has ended.
    /// </summary>
    SKCanvas Canvas(Context at)
    {
        if (at.Inner is { } inner) return inner;
        if (recorder != null && current == (at.Bone, at.State)) return recorder.RecordingCanvas;
        EndPiece();
        current = (at.Bone, at.State);
        return (recorder = new()).BeginRecording(Everywhere, useRTree: true); // the tree tells how large the piece is
    }

    /// <summary>
    /// Canvas calls this at each change and Finish for the last piece; with no open recording it
    /// does nothing.
    /// </summary>
    void EndPiece()
    {
        if (recorder != null) pieces.Add(new(current.Bone, current.State, recorder.EndRecording()));
        recorder = null;
    }

    static SKPath Path(XElement e, Context at)
    {
        var path = Shape(e, at);
        path.Transform(at.Matrix);
        path.FillType = SKPathFillType.EvenOdd;
        return path;
    }

    /// <summary>The union of an element's shapes, in its own coordinates.</summary>
    static SKPath Shape(XElement e, Context at)
    {
        // Every attribute named in Shapes.ByName adds a shape, so an element with two of them is
        // painted as one outline. Without any it throws, and Children notes the complaint.
        var round = Get(e, at, "round", 0);
        return e.Attributes().Where(a => Shapes.ByName.ContainsKey(a.Name.LocalName))
            .Select(a => Shapes.ByName[a.Name.LocalName](at.Colours.Text(a.Value), round))
            .Aggregate((SKPath?)null, (all, next) => all?.Op(next, SKPathOp.Union) ?? next) ?? throw new FormatException($"<{e.Name}> has no shape");
    }

    void Plain(XElement e, Context at, SKPaint paint)
    {
        // Takes over the paint and disposes it, so callers pass a fresh one.
        using (paint) Canvas(at).DrawPath(Path(e, at), paint);
    }

    /// <summary>A flat fill; what stands inside is clipped to it. An edge lines it at the top, or with a negative width at the bottom.</summary>
    void Flat(XElement e, Context at)
    {
        Plain(e, at, Fill(e, at));
        var edge = Get(e, at, "edge");
        if (edge is null && !e.HasElements) return;
        var (path, canvas) = (Path(e, at), Canvas(at));
        canvas.Save();
        canvas.ClipPath(path, antialias: true);
        Children(e, at with { Inner = canvas });
        // The edge comes after the children and so lies over them.
        if (edge != null) Edge(canvas, path, 0, Get(e, at, "w", 4) * at.Size, at.Colours.Colour(edge));
        canvas.Restore();
    }

    /// <summary>One paper piece: base, two shades away from the light, what is drawn on it, rims, outline.</summary>
    void Piece(XElement e, Context at)
    {
        var (path, size, colour) = (Path(e, at), at.Size, Base(e, at));
        SKColor Tint(string name, SKColor usual) => Get(e, at, name) is { } text ? at.Colours.Colour(text) : usual;
        // The path is already scaled but these numbers are not: k="10" in a context of Size .5
        // shades 5 deep.
        var (depth, rim, line, cool) = (Get(e, at, "k", style.Shade) * size, Get(e, at, "rim", style.Rim) * size, Get(e, at, "w", style.Line) * size, Get(e, at, "cool", 0) * size);

        // Shadows must come before the canvas is fetched, because Cast may close the recording and
        // open one for another bone.
        if (Get(e, at, "cast") is { } below) Cast(path, below, Get(e, at, "fall") is { } fall ? Shapes.Numbers(fall) : [-3 * sun.X, 11], at);
        // Known by name only from here on, so just the pieces painted later can cast a shadow on
        // this one.
        if (Get(e, at, "id") is { } id) named[id] = (path, at.Bone);

        var canvas = Canvas(at);
        using (var fill = Fill(e, at)) canvas.DrawPath(path, fill);
        canvas.Save();
        canvas.ClipPath(path, antialias: true);
        if (depth > 0)
        {
            // The sun vector points to the light; a copy moved that way leaves a strip on the far
            // side. The second strip is narrower and covers the outer part of the first: a depth
            // of 10 gives 10 and 4.2.
            Edge(canvas, path, sun.X * depth, sun.Y * depth, Tint("sh", Palette.Shade(colour)));
            Edge(canvas, path, sun.X * depth * .42f, sun.Y * depth * .42f, Tint("sh2", Palette.Deep(colour)));
        }
        Children(e, at with { Inner = canvas });
        // Both rims lie over the children. Half the line is added because the outline will hide
        // that much: a rim of 3 under a line of 4 is moved by 5, and 3 stay in sight.
        if (cool > 0) Edge(canvas, path, sun.X * (cool + line / 2), sun.Y * (cool + line / 2) * .4f, Palette.Lilac.WithAlpha(190));
        if (rim > 0) Edge(canvas, path, -sun.X * (rim + line / 2), -sun.Y * (rim + line / 2), Tint("warm", Palette.Rim(colour)));
        // The clip has to end before the outline, which is centred on the edge and would lose its
        // outer half.
        canvas.Restore();
        if (line <= 0) return;
        using var pen = Line(Tint("ol", Palette.Outline(colour)), line);
        canvas.DrawPath(path, pen);
    }

    /// <summary>Fills the strip that remains of a shape when the same shape, moved, is taken away. Needs a clip to the shape.</summary>
    static void Edge(SKCanvas canvas, SKPath path, float dx, float dy, SKColor colour)
    {
        // Even-odd filling leaves what lies in just one of the two shapes, and the clip removes
        // the part outside. A shape from 0 to 10 with dy 4 and its copy from 4 to 14 fill 0 to 4
        // and 10 to 14, of which 0 to 4 remains.
        var strip = new SKPathBuilder(path) { FillType = SKPathFillType.EvenOdd };
        strip.AddPath(path, dx, dy, SKPathAddMode.Append);
        using var paint = new SKPaint { IsAntialias = true, Color = colour };
        canvas.DrawPath(strip.Detach(), paint);
    }

    /// <summary>The hard shadow of a piece on those named; it stays with the piece it falls on.</summary>
    void Cast(SKPath path, string below, float[] fall, Context at)
    {
        foreach (var id in below.Split(' '))
        {
            // A name that no piece has taken yet is passed over without a complaint.
            if (!named.TryGetValue(id, out var ground)) continue;
            // Only the bone changes to that of the ground; the state stays that of the piece that
            // casts.
            var canvas = Canvas(at with { Bone = ground.Bone });
            canvas.Save();
            // The clip is set before the shift, so the ground stays where it is and only the
            // shadow moves.
            canvas.ClipPath(ground.Path, antialias: true);
            canvas.Translate(fall[0] * at.Size, fall[1] * at.Size);
            using var paint = new SKPaint { IsAntialias = true, Color = at.Colours.Colour("shadow") };
            canvas.DrawPath(path, paint);
            canvas.Restore();
        }
    }

    /// <summary>A sheet of scenery: soft shadow behind, bright upper edge.</summary>
    void Sheet(XElement e, Context at)
    {
        var (path, canvas) = (Path(e, at), Canvas(at));
        using (var shadow = new SKPaint { IsAntialias = true, Color = SKColor.Parse("#731A0C30"), MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 9) })
        {
            canvas.Save();
            canvas.Translate(0, -5);
            canvas.DrawPath(path, shadow);
            canvas.Restore();
        }
        using (var fill = Fill(e, at)) canvas.DrawPath(path, fill);
        canvas.Save();
        canvas.ClipPath(path, antialias: true);
        // Here the edge comes before the children, so they cover it, unlike in Flat.
        if (Get(e, at, "edge") is { } edge) Edge(canvas, path, 0, Get(e, at, "w", 6) * at.Size, at.Colours.Colour(edge));
        Children(e, at with { Inner = canvas });
        canvas.Restore();
    }

    /// <summary>
    /// Needs no shape, as it is a circle around the element's own origin. With the usual o of 80
    /// the alpha falls from 204 at the centre to 71 at .45 of the radius and 0 at the rim; it
    /// replaces the colour's own alpha.
    /// </summary>
    void Glow(XElement e, Context at)
    {
        var colour = at.Colours.Colour(Get(e, at, "c") ?? "lamp");
        var (r, strength) = (Get(e, at, "r", 60) * at.Size, Get(e, at, "o", 80) / 100);
        var centre = at.Matrix.MapPoint(0, 0);
        SKColor Stop(float part) => colour.WithAlpha((byte)(255 * strength * part));
        using var paint = new SKPaint { Shader = SKShader.CreateRadialGradient(centre, r, [Stop(1), Stop(.35f), Stop(0)], [0, .45f, 1], SKShaderTileMode.Clamp) };
        Canvas(at).DrawCircle(centre, r, paint);
    }

    /// <summary>
    /// Shades, rim and outline are derived from one colour, so of a gradient the first counts.
    /// </summary>
    SKColor Base(XElement e, Context at) => at.Colours.Colour((Get(e, at, "c") ?? e.Need("c")).Split('/')[0]);

    /// <summary>c="one" or c="top/middle/bottom"; dir turns the gradient. It runs across the shape before that is placed.</summary>
    static SKPaint Fill(XElement e, Context at)
    {
        var colours = (Get(e, at, "c") ?? e.Need("c")).Split('/').Select(at.Colours.Colour).Select(c => c.WithAlpha((byte)(c.Alpha * Get(e, at, "o", 100) / 100))).ToArray();
        var paint = new SKPaint { IsAntialias = true, Color = colours[0] };
        if (Get(e, at, "blur", 0) is > 0 and var blur) paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur * at.Size);
        if (colours.Length == 1) return paint;
        var dir = Shapes.Numbers(Get(e, at, "dir") ?? "0,1");
        // A paint's alpha also acts on its shader. Opaque white keeps the first colour's alpha
        // from being applied to the whole gradient again.
        paint.Color = SKColors.White;
        var area = Shape(e, at).TightBounds;
        // The matrix takes the gradient along when the shape is turned or scaled. A dir of 0,1
        // runs from top to bottom, 1,0 from left to right.
        paint.Shader = SKShader.CreateLinearGradient(area.Location, new(area.Left + dir[0] * area.Width, area.Top + dir[1] * area.Height), colours, null, SKShaderTileMode.Clamp, at.Matrix);
        return paint;
    }

    /// <summary>
    /// Builds on Fill, so colour, gradient, opacity and blur work for lines as well. The caller
    /// disposes the paint.
    /// </summary>
    static SKPaint Stroke(XElement e, Context at)
    {
        var paint = Fill(e, at);
        (paint.Style, paint.StrokeWidth, paint.StrokeCap, paint.StrokeJoin) = (SKPaintStyle.Stroke, Get(e, at, "w", 4) * at.Size, SKStrokeCap.Round, SKStrokeJoin.Round);
        if (Get(e, at, "dash") is { } dash) paint.PathEffect = SKPathEffect.CreateDash([.. Shapes.Numbers(dash).Select(n => n * at.Size)], 0);
        return paint;
    }

    static SKPaint Line(SKColor colour, float width) => new()
    {
        IsAntialias = true, Style = SKPaintStyle.Stroke, Color = colour, StrokeWidth = width, StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round,
    };
}
