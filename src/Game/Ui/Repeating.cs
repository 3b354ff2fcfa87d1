using System.Collections;
using System.Numerics;

namespace Game;

/// <summary>Lets a button go on while it is held: whenever it can be used again, it is clicked once more.</summary>
public sealed class Repeating : Component
{
    static readonly Wait Before = Wait.RealSeconds(0.35), Half = Wait.RealSeconds(0.035);
    static readonly Vector2 Down = new(0, -5);

    Routine? going;

    protected override void OnAttached() => Node.Pressed = (_, down) =>
    {
        // A button that its own request has switched off is still under the finger.
        if (!down && !Node.Touchable) return;
        going?.Stop();
        going = down ? Run(Repeat()) : null;
    };

    // The button gives way for each click that does something.
    IEnumerator Repeat()
    {
        yield return Before;
        try
        {
            while (Host.Input.IsDown && Node.Contains(Host.Input.Position))
            {
                if (Node.Touchable) Node.Clicked?.Invoke(Node);
                Node.Nudge = Node.Touchable ? Vector2.Zero : Down;
                yield return Half;
                Node.Nudge = Vector2.Zero;
                yield return Half;
            }
        }
        finally { Node.Nudge = Vector2.Zero; }
    }
}
