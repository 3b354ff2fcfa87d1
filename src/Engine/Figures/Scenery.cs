namespace Engine;

public sealed class Scenery
{
    public const int Width = 2304, Height = 1100;
}
