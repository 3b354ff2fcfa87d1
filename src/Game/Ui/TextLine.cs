using Engine;

namespace Game;

public static class TextLine
{
    const float Gap = 14;

    /// <summary>Moves a node along its line until it stands right behind a text that keeps to the left.</summary>
    public static void StandBehind(this Node node, Label text) =>
        node.X = text.Node.X + text.Node.Corner.X + text.PrintedSize.X + Gap - node.Corner.X;
}
