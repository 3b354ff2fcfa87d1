using System.Numerics;

namespace Engine;

public sealed partial class Input
{
    /// <summary>A finger that moves further than this drags and doesn't click.</summary>
    const float Threshold = 24;

    Node? held, dragged;
    Vector2 last, start;
    bool isDragging;

    /// <summary>
    /// The node that a touch at this point reaches: the uppermost one with a touch area there. The reach beyond a node's edge never
    /// takes a touch from a button that lies right under the finger.
    /// </summary>
    public static Node? Hit(Stage stage, Vector2 point)
    {
        ReadOnlySpan<PaintOrder.Place> places = stage.Order.Places;
        Node? near = null;
        for (int i = places.Length - 1; i >= 0; i--)
        {
            (Node node, Panel? clip) = places[i];
            if (!node.IsTouched || !node.Touchable || node.ShownAlpha == 0 || !node.Contains(point, node.TouchMargin) || !IsInside(clip, point)) continue;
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
        (start, last, isDragging) = (Position, Position, false);
        held = Hit(stage, Position);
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
        Node? clicked = !isDragging && held != null && Hit(stage, Position) == held ? held : null;
        LetGo();
        clicked?.Clicked?.Invoke(clicked);
    }

    void Wheel(Stage stage, float steps)
    {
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
