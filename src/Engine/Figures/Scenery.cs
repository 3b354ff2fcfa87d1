using System.Globalization;
using SkiaSharp;

namespace Engine;

/// <summary>
/// A land in sheets, each of which passes at its own speed, with small things that live in it. What crosses an edge comes in
/// again at the other.
/// </summary>
public sealed partial class Scenery
{
    public const int Width = 2304, Height = 1100;

    /// <summary>So far a land's pictures go on above and below it; beyond lies one colour.</summary>
    public const int Above = 620, Below = 80;

    /// <summary>What is seen left and right of the screen's width when the land is shown smaller.</summary>
    public const int Beside = 140;

    /// <summary>How far that colour reaches.</summary>
    internal const int Beyond = 1500;

    /// <summary>The screen's left edge in the land, where nobody has walked yet: the light stands in the middle.</summary>
    public const int Left = (Width - 1080) / 2;

    readonly Layer[] layers;
    readonly int ground;
    readonly SKColor sky, soil;

    Scenery(Layer[] layers, SKColor sky, SKColor soil)
    {
        (this.layers, this.sky, this.soil) = (layers, sky, soil);
        ground = Math.Max(0, Array.FindIndex(layers, l => l.Name == "ground"));
    }

    /// <summary>Name of the text in a bundle that says what a land is made of.</summary>
    public static string Asset(string id) => id + ".scene";

    /// <summary>A land of a bundle, or none.</summary>
    public static Scenery? Load(Bundle? bundle, string id)
    {
        if (bundle?.Text(Asset(id)) is not { } text) return null;
        var layers = new List<Layer>();
        SKColor sky = default, soil = default;
        foreach (string line in text.Split('\n', StringSplitOptions.RemoveEmptyEntries))
        {
            string[] w = line.Split(' ');
            float N(int i) => float.Parse(w[i], CultureInfo.InvariantCulture);
            if (w[0] == "sky") sky = SKColor.Parse(w[1]);
            else if (w[0] == "soil") soil = SKColor.Parse(w[1]);
            else if (w[0] == "layer") layers.Add(new(w[1], N(2), N(3)));
            else if (bundle.Texture(w[0]) is { } page)
            {
                var sheet = new Sheet(page, SKRect.Create(N(1), N(2), N(3), N(4)), new(N(5), N(6)));
                if (w.Length > 7) layers[^1].Life.Add(new(sheet, w[7], new(N(8), N(9)), layers[^1].Life.Count));
                else layers[^1].Still = sheet;
            }
        }
        return new([.. layers], sky, soil);
    }

    /// <summary>Draws what lies behind the ground: 1080 wide, the land's upper edge at 0, y down.</summary>
    /// <param name="walked">Units that the ground has passed since the start, never wrapped.</param>
    /// <param name="time">Seconds, for what lives in the land.</param>
    /// <returns>Whether it is sharp. After a change of size it soon is, when it is drawn again.</returns>
    public bool DrawBehind(SKCanvas canvas, float walked, double time) => Draw(canvas, 0, ground, walked, time);

    /// <summary>Draws the ground, on which the fighters stand, and the fringe before it, which lies below their feet.</summary>
    /// <returns><inheritdoc cref="DrawBehind"/></returns>
    public bool DrawFront(SKCanvas canvas, float walked, double time) => Draw(canvas, ground, layers.Length, walked, time);

    /// <summary>Draws how sky and ground go on where the land has no pictures.</summary>
    public void DrawAround(SKCanvas canvas)
    {
        Fill(canvas, sky, -Beyond, -Above);
        Fill(canvas, soil, Height + Below, Height + Beyond);
    }
}
