using System.Numerics;

namespace Engine;

/// <summary>
/// Finds clicks that are told twice. Some window managers hold a click back until they know whether it is theirs, and hand it on beside
/// the one that the window has already heard. It shows when the button is up again at once, as with a tapped touchpad or a remote desktop.
/// </summary>
public sealed class ClickEcho
{
    /// <summary>Nanoseconds in which nobody clicks, let alone twice.</summary>
    const ulong AtOnce = 10_000_000;

    Vector2 at;
    ulong downAt, upAt;
    bool wasInstant, isEcho;

    /// <summary>Takes one change of the button, in order. True when it only repeats the last click.</summary>
    /// <param name="time">In nanoseconds.</param>
    public bool Repeats(bool down, Vector2 place, ulong time)
    {
        if (down)
        {
            isEcho = wasInstant && place == at && time - upAt < AtOnce;
            if (!isEcho) (at, downAt) = (place, time);
        }
        else if (!isEcho) (upAt, wasInstant) = (time, time - downAt < AtOnce);
        return isEcho;
    }
}
