namespace Engine;

public sealed partial class Sprite
{
    public partial void MakePixelPerfect() { }
}

public sealed partial class Label
{
    partial void Laid() => Changed();
}
