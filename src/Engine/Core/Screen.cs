using System.Numerics;

namespace Engine;

/// <summary>The interface's units: always 1080 wide, and higher on taller screens.</summary>
public sealed class Screen
{
    public const float Width = 1080;
    public const float LeastHeight = 1920;

    /// <summary>Height in units. It stands still while a scene runs.</summary>
    public float Height { get; set; } = LeastHeight;

    public Vector2 Size => new(Width, Height);
}
