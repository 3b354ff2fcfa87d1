using System.Globalization;
using System.Text;
using Engine;
using SkiaSharp;

namespace Studio;

/// <summary>
/// Makes a land's assets: a page for each layer, one for all that moves, and a text that says what lies where:
/// "sky COLOUR" and "soil COLOUR" for what lies beyond, "layer NAME PAR GRAIN" and, below it, its pictures as "PAGE x y width height left top" with "MOVE pivotX pivotY" behind those that move.
/// </summary>
static class SceneryMaker
{
    /// <summary>A layer that never scrolls shows only this part. The sky goes on above the land, the ground below.</summary>
    static readonly SKRectI Middle = new(Scenery.Left - Scenery.Beside, -Scenery.Above, Scenery.Left + 1080 + Scenery.Beside, Whole.Bottom);

    /// <summary>Cliffs, curtains and all else that reaches out of the land above fade away on this way.</summary>
    const int Fading = 320;

    static SKRectI Whole => new(0, -Fading, Scenery.Width, Scenery.Height + Scenery.Below);

    public static void Add(BundleWriter bundle, Drawing scene, Picture kind)
    {
        SKColor sky = ColourAt(scene, 0, Scenery.Left + 4, 1), soil = ColourAt(scene, 1, Scenery.Width / 2, Whole.Bottom - 2);
        var text = new StringBuilder($"sky {sky}\nsoil {soil}\n");
        var living = scene.Pieces.Where(p => p.State != "").Select(p => (p.Bone, p.Picture, Move: p.State.Split(':', ','), Area: PageMaker.Covered(p.Picture)))
            .Where(p => float.Parse(p.Move[1], CultureInfo.InvariantCulture) is >= 0 and < Scenery.Width && p.Area.Width > 0).ToList();
        var places = living.Count == 0 ? [] : PageMaker.Add(bundle, $"{scene.Id}/life", [.. living.Select(p => new PageMaker.Shot(p.Area, c => c.DrawPicture(p.Picture)))], kind);

        foreach (var layer in scene.Source.Elements("layer"))
        {
            string name = layer.Need("id"), page = $"{scene.Id}/{name}";
            text.Append(CultureInfo.InvariantCulture, $"layer {name} {layer.Need("par")} {Drawing.GrainOf(layer)}\n");
            using var still = Still(scene.Pieces.Where(p => p.Bone == name && p.State == ""));
            var area = SKRectI.Intersect(PageMaker.Covered(still), (float)layer.Attribute("par")! == 0 ? Middle : Whole);
            bool isSky = layer == scene.Source.Element("layer");
            if (isSky) area = Middle;
            if (area.Width > 0) Line(page, PageMaker.Add(bundle, page, [new(area, c =>
            {
                if (isSky) c.DrawColor(sky);
                if (isSky || area.Top >= 0) c.DrawPicture(still);
                else DrawFading(c, still);
            })], kind)[0], area, "");
            for (int i = 0; i < living.Count; i++)
                if (living[i].Bone == name) Line($"{scene.Id}/life", places[i], living[i].Area, " " + string.Join(' ', living[i].Move));
        }
        bundle.Add(Scenery.Asset(scene.Id), text.ToString());

        void Line(string page, SKRectI place, SKRectI area, string move) =>
            text.Append(CultureInfo.InvariantCulture, $"{page} {place.Left} {place.Top} {place.Width} {place.Height} {area.Left} {area.Top}{move}\n");
    }

    static void DrawFading(SKCanvas canvas, SKPicture picture)
    {
        using var fade = new SKPaint { BlendMode = SKBlendMode.DstIn };
        fade.Shader = SKShader.CreateLinearGradient(new(0, -Fading), default, [SKColors.Transparent, SKColors.Black], SKShaderTileMode.Clamp);
        canvas.SaveLayer();
        canvas.DrawPicture(picture);
        canvas.DrawPaint(fade);
        canvas.Restore();
    }

    /// <summary>The colour of the sky (0) or of the ground (1) at a place.</summary>
    static SKColor ColourAt(Drawing scene, int what, int x, int y)
    {
        string layer = what == 0 ? scene.Source.Element("layer")!.Need("id") : "ground";
        using var bitmap = new SKBitmap(1, 1);
        using var canvas = new SKCanvas(bitmap);
        canvas.Translate(-x, -y);
        foreach (var piece in scene.Pieces.Where(p => p.Bone == layer && p.State == "")) canvas.DrawPicture(piece.Picture);
        return bitmap.GetPixel(0, 0).WithAlpha(255);
    }

    static SKPicture Still(IEnumerable<Painted> pieces)
    {
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(new(0, -Scenery.Above, Scenery.Width, Whole.Bottom));
        foreach (var piece in pieces) canvas.DrawPicture(piece.Picture);
        return recorder.EndRecording();
    }
}
