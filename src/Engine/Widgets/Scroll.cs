namespace Engine;

/// <summary>
/// A window onto its first child that holds a <see cref="Table"/>, else its first child. Content that is higher than the window
/// can be dragged, thrown and wheeled.
/// </summary>
public sealed class Scroll : Component
{
    const float Friction = 2.6f, Spring = 14, Stretch = 0.4f, Slowest = 8, WheelStep = 220;

    /// <summary>So fast that a touch stops the list, and isn't meant for what passes by. What moves more slowly can be aimed at.</summary>
    const float Passing = 400;

    Node? content;
    Panel? panel;
    float offset, speed, dragged, top, wheel;
    bool held;

    /// <summary>Content that fits stands in the middle instead of at the top.</summary>
    public bool Centers { get; set; }

    /// <summary>Height over which the content fades out where more of it follows.</summary>
    public float Fade { get; set; } = 40;

    /// <summary>How far the content is moved up; 0 is its start.</summary>
    public float Offset => offset;

    /// <summary>The largest offset; 0 when the content fits.</summary>
    public float Most => Math.Max(0, top + Content.Height - Node.Height);

    /// <summary>What is moved.</summary>
    public Node Content
    {
        get
        {
            if (content is { IsDestroyed: false }) return content;
            foreach (Node child in Node.Children)
                if (child.TryGet<Table>() != null) content ??= child;
            content ??= Node.Children[0];
            top = Upper(Node) - content.Y - Upper(content);
            return content;
        }
    }

    static float Upper(Node node) => node.Height * (1 - node.Pivot.Y);

    protected override void OnAttached()
    {
        panel = Node.TryGet<Panel>();
        if (panel != null) panel.Clips = true;
        Node.Pressed = (_, down) => Hold(down);
        Node.Dragged = (_, way) => Drag(way.Y);
        Node.Wheeled = (_, steps) => Wheel(steps);
    }

    /// <summary>Back to the start at once.</summary>
    public void Reset() => MoveTo(0);

    /// <summary>Shows the content from this offset on, as far as there is so much of it.</summary>
    public void MoveTo(float to)
    {
        (speed, wheel, offset) = (0, 0, Math.Clamp(to, 0, Most));
        Place();
    }

    /// <summary>Turns the wheel by so many steps; below 0 towards the end. The content glides there.</summary>
    public void Wheel(float steps)
    {
        if (Most > 0) wheel = Math.Clamp(offset + wheel - steps * WheelStep, 0, Most) - offset;
    }

    void Hold(bool down)
    {
        held = down;
        if (down && Math.Abs(speed) > Passing) Host.Input.Meant = Node;
        if (down) (speed, wheel, dragged) = (0, 0, 0);
    }

    void Drag(float way)
    {
        if (Most <= 0) return;
        if (offset < 0 || offset > Most) way *= Stretch;
        offset += way;
        dragged += way;
    }

    protected override void OnHidden() => (held, speed, wheel) = (false, 0, 0);

    protected override void OnShown() => Place();

    protected override void OnStep()
    {
        float time = Host.Clock.RealDelta;
        if (held) (speed, dragged) = (float.Lerp(speed, dragged / time, 0.4f), 0);
        else Glide(time);
        Place();
    }

    void Glide(float time)
    {
        if (wheel != 0)
        {
            float part = Math.Abs(wheel) < 1 ? wheel : wheel * Math.Min(1, time * Spring);
            (offset, wheel) = (offset + part, wheel - part);
        }
        if (speed != 0)
        {
            offset += speed * time;
            speed *= MathF.Exp(-Friction * time);
            if (Math.Abs(speed) < Slowest) speed = 0;
        }
        float inside = Math.Clamp(offset, 0, Most);
        if (offset == inside) return;
        speed *= MathF.Exp(-2 * Spring * time);
        offset = Math.Abs(offset - inside) < 0.5f ? inside : float.Lerp(offset, inside, Math.Min(1, time * Spring));
    }

    void Place()
    {
        if (Node.Children.Count == 0) return;
        Node moved = Content;
        float most = Most, free = Node.Height - top - moved.Height;
        float down = Centers && most == 0 ? top + free / 2 : top;
        moved.Y = Upper(Node) - down + offset - Upper(moved);
        if (panel != null) panel.Fades = new(Math.Clamp(offset, 0, Fade), Math.Clamp(most - offset, 0, Fade));
    }
}
