using SkiaSharp;

namespace Game;

/// <summary>How a row of tabs looks: colour and outline of the chosen one's name, and of the others'.</summary>
public sealed record TabLook(SKColor Outline, SKColor Off, SKColor OffOutline)
{
    public SKColor On { get; init; } = SKColors.White;

    /// <param name="image">The picture of the chosen one; that of the others has "off" in its name instead of "on".</param>
    public void Show(Node tab, bool on, string image)
    {
        if (on) tab.Look(image, On, Outline);
        else tab.Look(image.Replace("_on", "_off", StringComparison.Ordinal), Off, OffOutline);
    }
}
