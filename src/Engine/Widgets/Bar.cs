using System.Numerics;

namespace Engine;

/// <summary>
/// Shows a part of a whole: the child "Fore" (or else the first sprite) is filled so far, and a child "Thumb" stands at its end.
/// With a thumb, the player can set the value by touching the bar.
/// </summary>
public sealed class Bar : Component
{
    float value;
    Sprite? fore;
    Node? thumb;

    /// <summary>0 to 1; other values count as the nearest of these.</summary>
    public float Value { get => value; set => Set(value); }

    /// <summary>Called when the value has become another, by the player or by code.</summary>
    public event Action<float>? ValueChanged;

    protected override void OnCreated()
    {
        Show();
        if (thumb == null || fore == null) return;
        Node.Pressed = (_, down) => { if (down) Follow(); };
        Node.Dragged = (_, _) => Follow();
    }

    void Follow()
    {
        Node track = fore!.Node;
        Vector2 at = track.FromWorld(Host.Input.Position) - track.Corner;
        Set(at.X / track.Width);
    }

    void Set(float to)
    {
        to = float.IsNaN(to) ? 0 : Math.Clamp(to, 0, 1);
        if (to == value) return;
        value = to;
        Show();
        ValueChanged?.Invoke(to);
    }

    void Show()
    {
        thumb ??= Find("Thumb");
        fore ??= Find<Sprite>("Fore") ?? Node.Children.Where(c => c != thumb).Select(c => c.TryGet<Sprite>()).FirstOrDefault(s => s != null);
        if (fore == null) return;
        fore.Fill = value;
        if (thumb != null) thumb.X = fore.Node.X + fore.Node.Corner.X + fore.Node.Width * value;
    }
}
