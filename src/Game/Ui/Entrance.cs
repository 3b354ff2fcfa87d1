using System.Numerics;
using Engine;

namespace Game;

/// <summary>Lets something come forward each time it is shown: it grows into its place and fades in.</summary>
public sealed class Entrance : Component
{
    const double Time = 0.2;

    /// <summary>How it begins. What can't be seen at all couldn't be touched.</summary>
    const float Small = 0.88f, Faint = 0.1f;

    /// <summary>What comes forward, with all below it; none for this node itself.</summary>
    public Node? whole;

    protected override void OnShown()
    {
        Show(0);
        Host.Tweens.Run(this, Time, Show).Eased(Ease.OutCubic).RealTime();
    }

    protected override void OnHidden()
    {
        Host.Tweens.Kill(this);
        Show(1);
    }

    void Show(float part)
    {
        Node node = whole ?? Node;
        node.Scale = new Vector2(Small + (1 - Small) * part);
        node.Alpha = Math.Min(1, Faint + 2 * part);
    }
}
