using System.Numerics;

namespace Engine;

/// <summary>A picture that gives way under the finger. What it does is its node's click handler.</summary>
public sealed class Button : Component
{
    const float Drop = 5;

    /// <summary>The finger holds it, or lets it go.</summary>
    public void Give(bool held) => Node.Nudge = new Vector2(0, held ? -Drop : 0);
}
