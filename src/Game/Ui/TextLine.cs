namespace Game;

public static class TextLine
{
    const float Gap = 14;

    /// <summary>Moves a node along its line until it stands right behind a text that keeps to the left.</summary>
    public static void StandBehind(this Node node, Label text) =>
        node.X = text.Node.X + text.Node.Corner.X + text.PrintedSize.X + Gap - node.Corner.X;

    /// <summary>Moves a text that keeps to the left, and what stands before it, so that both together are in the middle of their parent.</summary>
    /// <param name="at">Or so far right of it.</param>
    public static void Centre(Node before, Label text, float at = 0)
    {
        float width = before.TryGet<Label>()?.PrintedSize.X ?? before.Width, whole = width + Gap + text.PrintedSize.X;
        before.X = at - whole / 2 - before.Corner.X;
        text.Node.X = at + whole / 2 - text.PrintedSize.X - text.Node.Corner.X;
    }
}
