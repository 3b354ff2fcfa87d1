using System.Numerics;

namespace Engine;

public sealed partial class Input
{
    /// <summary>A finger that moves further than this drags and doesn't click.</summary>
    const float Threshold = 24;

    /// <summary>Seconds between two clicks in which nobody looks what lies there now: who taps rewards away three times a second would pay for the next.</summary>
    const double Quick = 0.3;

    /// <summary>Seconds after a click that did something in which a player who hammers can't stop yet. Who goes on then has seen what lies there.</summary>
    const double Seen = 0.8;

    /// <summary>Steps of the wheel between two clicks that a finger makes which only rests on a touchpad or such a mouse.</summary>
    const float Tremor = 0.3f;

    Node? held, dragged;
    Vector2 last, start, heldAt;
    float turned;
    bool isDragging;
    double touchedAt = double.NegativeInfinity, clickedAt = double.NegativeInfinity;

    /// <summary>
    /// What quick clicks in one place are meant for: the first thing that they have met, not what has come up there or was uncovered since. None
    /// lets the next click choose.
    /// </summary>
    public Node? Meant { get; set; }

    /// <summary>What the last click has done can be seen only now: its answer took a while. Who hammers can't stop yet.</summary>
    public void Answered() => clickedAt = Host.Current.Clock.Real;

    /// <summary>
    /// The node that a touch at this point reaches: the uppermost one with a touch area there. The reach beyond a node's edge never
    /// takes a touch from a button that lies right under the finger. Beside the screen, in a window of other proportions, lies only what
    /// fills the screen: the ground of a popup or of a whole scene.
    /// </summary>
    public static Node? Hit(Stage stage, Vector2 point)
    {
        ReadOnlySpan<PaintOrder.Place> places = stage.Order.Places;
        Vector2 corner = Host.Current.Screen.Size / 2;
        bool isBeside = Vector2.Clamp(point, -corner, corner) != point;
        Node? near = null;
        for (int i = places.Length - 1; i >= 0; i--)
        {
            (Node node, Panel? clip) = places[i];
            if (!node.IsTouched || !node.Touchable || node.ShownAlpha == 0) continue;
            if (isBeside && node.Contains(corner, Vector2.One) && node.Contains(-corner, Vector2.One)) return node;
            if (isBeside || !node.Contains(point, node.TouchMargin) || !IsInside(clip, point)) continue;
            if (node.Contains(point)) return near == null || node.Clicked != null && !near.IsBelow(node) ? node : near;
            near ??= node;
        }
        return near;
    }

    static bool IsInside(Panel? clip, Vector2 point)
    {
        for (; clip != null; clip = clip.Outer)
            if (!clip.Node.Contains(point)) return false;
        return true;
    }

    void Press(Stage stage)
    {
        LetGo();
        double now = Host.Current.Clock.Real;
        bool goesOn = now - touchedAt < Quick && now - clickedAt < Seen && Vector2.Distance(start, Position) < Threshold;
        (start, last, isDragging, turned) = (Position, Position, false, 0);
        held = Hit(stage, Position);
        heldAt = held?.WorldPosition ?? default;
        if (!goesOn || Meant == null) Meant = held;
        if (Field != null && (held == null || !held.IsBelow(Field.Node))) Field = null;
        dragged = held;
        while (dragged is { Dragged: null }) dragged = dragged.Parent;
        Tell(held, true);
        if (dragged != held) Tell(dragged, true);
    }

    void Drag(Vector2 to)
    {
        if (dragged == null) return;
        if (!isDragging)
        {
            if (Vector2.Distance(start, to) < Threshold) return;
            isDragging = true;
            if (held != dragged) LetGo(ref held);
        }
        Vector2 way = to - last;
        last = to;
        dragged.Dragged?.Invoke(dragged, way);
    }

    void Release(Stage stage)
    {
        Node? pressed = isDragging ? null : held;
        LetGo(); // a button that has given way is in its place again
        // What rises or flies past has been clicked whether the finger has rested or followed it.
        Node? clicked = pressed != null && (Hit(stage, Position) == pressed || Hit(stage, Position + pressed.WorldPosition - heldAt) == pressed) ? pressed : null;
        touchedAt = Host.Current.Clock.Real;
        if (clicked?.Clicked is not { } click || Meant != null && Meant != clicked) return;
        clickedAt = touchedAt;
        click(clicked);
    }

    void Wheel(Stage stage, float steps)
    {
        if (Math.Abs(turned += steps) > Tremor) Meant = null; // who turns it between two clicks means what it has brought
        Node? at = Hit(stage, Position);
        while (at is { Wheeled: null }) at = at.Parent;
        at?.Wheeled!(at, steps);
    }

    void LetGo()
    {
        if (dragged != held) LetGo(ref dragged);
        dragged = null;
        LetGo(ref held);
    }

    static void LetGo(ref Node? from)
    {
        Node? node = from;
        from = null;
        Tell(node, false);
    }

    static void Tell(Node? node, bool down)
    {
        if (node == null) return;
        node.TryGet<Button>()?.Give(down);
        node.Pressed?.Invoke(node, down);
    }

    // What was hidden or switched off under the finger is no longer held.
    void LetGoOfGone()
    {
        if (held is { IsShown: true, Touchable: true } or null && dragged is { IsShown: true } or null) return;
        LetGo();
    }
}
