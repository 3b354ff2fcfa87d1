using System.Numerics;

namespace Engine;

/// <summary>The interface's units: always 1080 wide, and higher on taller screens.</summary>
public sealed class Screen
{
    public const float Width = 1080;
    public const float LeastHeight = 1920;

    /// <summary>Height in units. It stands still while a scene runs.</summary>
    public float Height { get; private set; } = LeastHeight;

    /// <summary>Name of a picture that surrounds the screen in a window of other proportions; none leaves it dark there.</summary>
    public string? Around { get; set; }

    /// <summary>Height over width of the window.</summary>
    internal float Proportion { get; set; } = LeastHeight / Width;

    /// <summary>Takes over the window's proportions. Called before a scene is made.</summary>
    public void Fit() => Height = Math.Max(LeastHeight, MathF.Round(Width * Proportion));

    public Vector2 Size => new(Width, Height);
}
