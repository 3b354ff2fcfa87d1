using System.Collections;
using Engine;

namespace Game;

/// <summary>Lets a button go on while it is held: whenever it can be used again, it is clicked once more.</summary>
public sealed class Repeating : Component
{
    static readonly Wait Before = Wait.RealSeconds(0.35), Pace = Wait.RealSeconds(0.07);

    Routine? going;

    protected override void OnAttached() => Node.Pressed = (_, down) =>
    {
        // A button that its own request has switched off is still under the finger.
        if (!down && !Node.Touchable) return;
        going?.Stop();
        going = down ? Run(Repeat()) : null;
    };

    IEnumerator Repeat()
    {
        yield return Before;
        while (Host.Input.IsDown && Node.Contains(Host.Input.Position))
        {
            if (Node.Touchable) Node.Clicked?.Invoke(Node);
            yield return Pace;
        }
    }
}
