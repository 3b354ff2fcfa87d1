using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>
/// A burst or a stream of small pictures. It plays each time it is shown, or when code asks for it. Ranges are pairs of the least and the
/// most; angles count counter-clockwise from the right.
/// </summary>
public sealed partial class Effect : Widget
{
    /// <summary>Name of the picture of every particle.</summary>
    public string Image { get; set; } = "";

    /// <summary>Particles that come at once when it begins.</summary>
    public int Burst { get; set; } = 10;

    /// <summary>Particles that follow each second, for <see cref="Duration"/> seconds; without an end when that is 0.</summary>
    public float Rate { get; set; }
    public float Duration { get; set; } = 1;

    /// <summary>Seconds before the first particles come.</summary>
    public float Delay { get; set; }

    /// <summary>Plays by itself when it is shown.</summary>
    public bool Auto { get; set; } = true;

    /// <summary>Seconds that a particle lives.</summary>
    public Vector2 Life { get; set; } = new(0.5f, 1);

    /// <summary>
    /// Where particles begin: on an oval so wide and high on each side, turned by an angle. Of its rim they take the part from
    /// -<see cref="Arc"/> to +<see cref="Arc"/> degrees, and inwards so much as <see cref="Inwards"/> says, 0 to 1.
    /// </summary>
    public Vector2 Shape { get; set; } = new(10);
    public float ShapeAngle { get; set; }
    public float Arc { get; set; } = 180;
    public float Inwards { get; set; } = 1;

    /// <summary>Speed away from the middle at the start, in units a second.</summary>
    public Vector2 Speed { get; set; } = new(100, 200);

    /// <summary>Speed away from the middle (below 0: towards it) that stays all the time and isn't slowed.</summary>
    public float Radial { get; set; }

    /// <summary>What pulls all the time, in units a second, each second.</summary>
    public Vector2 Force { get; set; }

    /// <summary>Part of its speed that a particle loses each second.</summary>
    public float Drag { get; set; }

    /// <summary>Size against the picture's own at the start, and how many times as large it is at the end.</summary>
    public Vector2 Sizes { get; set; } = new(1);
    public float Grow { get; set; } = 1;

    /// <summary>Degrees at the start, and degrees a second.</summary>
    public Vector2 Turn { get; set; }
    public Vector2 Spin { get; set; }

    /// <summary>The picture points where the particle flies to.</summary>
    public bool Points { get; set; }

    /// <summary>Parts of its life in which a particle appears and fades.</summary>
    public float Appear { get; set; }
    public float Fade { get; set; } = 0.4f;

    /// <summary>Colour at the end; <see cref="Widget.Colour"/> is that at the start.</summary>
    public SKColor? LastColour { get; set; }

    /// <summary>Adds its light to what lies below.</summary>
    public bool Glows { get; set; }

    /// <summary>How fast it runs against game time.</summary>
    public float TimeScale { get; set; } = 1;

    /// <summary>A node that particles travel with once they are out; none is this one.</summary>
    public Node? Space { get; set; }

    /// <summary>Where all particles end: in the second half of their life they turn there. None lets them be.</summary>
    public Node? Goal { get; set; }

    /// <summary>Particles still come.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>Particles in the air.</summary>
    public int Count { get; private set; }
}
