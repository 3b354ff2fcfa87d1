using SkiaSharp;

namespace Game;

/// <summary>How a row of tabs looks: colour and outline of the chosen one's name, and of the others'.</summary>
public sealed record TabLook(SKColor Outline, SKColor Off, SKColor OffOutline)
{
    /// <summary>Fields of a strip, as in most popups.</summary>
    public static readonly TabLook Strip = new(new(218, 64, 10), new(222, 224, 221), new(38, 41, 60));

    /// <summary>The arena's tiers.</summary>
    public static readonly TabLook Tiers = new(new(0, 0, 0), new(206, 204, 218), new(21, 22, 30));

    public SKColor On { get; init; } = SKColors.White;

    /// <param name="image">The picture of the chosen one; that of the others has "off" in its name instead of "on".</param>
    public void Show(Node tab, bool on, string image)
    {
        if (on) tab.Look(image, On, Outline);
        else tab.Look(image.Replace("_on", "_off", StringComparison.Ordinal), Off, OffOutline);
    }
}
