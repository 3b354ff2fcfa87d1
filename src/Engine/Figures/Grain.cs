using SkiaSharp;

namespace Engine;

/// <summary>The tooth of the paper: a small tile of light and dark specks that only touches what is already painted.</summary>
public static class Grain
{
    const int Size = 256;
    static readonly Lazy<SKImage> Tile = new(() =>
    {
        var random = new Random(4);
        using var bitmap = new SKBitmap(Size, Size, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        for (var y = 0; y < Size; y++)
            for (var x = 0; x < Size; x++)
            {
                var speck = random.NextDouble() + random.NextDouble() - 1;
                bitmap.SetPixel(x, y, (speck > 0 ? SKColor.Parse("#FFF2D8") : SKColor.Parse("#1E0C33")).WithAlpha((byte)(255 * Math.Abs(speck))));
            }
        return SKImage.FromBitmap(bitmap);
    });

    /// <summary>Roughens what is painted so far.</summary>
    /// <param name="strength">0 to 1; scenery has about 0.1.</param>
    public static void Lay(SKCanvas canvas, SKRect area, float strength)
    {
        if (strength <= 0) return;
        using var tile = SKShader.CreateImage(Tile.Value, SKShaderTileMode.Repeat, SKShaderTileMode.Repeat);
        using var paint = new SKPaint { Shader = tile, BlendMode = SKBlendMode.SrcATop, Color = SKColors.White.WithAlpha((byte)(255 * strength)) };
        canvas.DrawRect(area, paint);
    }
}
