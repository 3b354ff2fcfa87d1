using System.Numerics;

namespace Engine;

public sealed partial class Effect
{
    struct Particle
    {
        public Vector2 Place, Middle, Speed;
        public float Age, Life, Size, Angle, Spin;
    }

    const float LongestStep = 1 / 30f;
    Particle[] particles = [];
    float since, owed, wait;
    uint dice = 1;

    protected override void OnShown()
    {
        if (Auto) Begin(0);
    }

    protected override void OnHidden() => Clear();

    /// <summary>Begins anew, with all effects below; particles in the air fly on.</summary>
    /// <param name="after">Seconds to wait first, each at its own pace.</param>
    public void Play(float after = 0) => Tell(Node, static (e, after) => e.Begin(after), after);

    /// <summary>No more particles come here or below; those in the air fly on.</summary>
    public void Stop() => Tell(Node, static (e, _) => e.IsPlaying = false, 0);

    static void Tell(Node node, Action<Effect, float> what, float value)
    {
        if (node.TryGet<Effect>() is { } effect) what(effect, value);
        foreach (Node child in node.Children) Tell(child, what, value);
    }

    void Begin(float after)
    {
        IsPlaying = true;
        since = owed = 0;
        wait = after + Delay;
        dice = (uint)(Host.Clock.Steps * 7919 + Node.Index * 31 + 1) | 1;
        if (wait <= 0) Emit(Burst);
    }

    /// <summary>Ends it at once.</summary>
    public void Clear()
    {
        if (Count > 0) Changed();
        (IsPlaying, Count) = (false, 0);
    }

    protected override void OnStep()
    {
        if (!IsPlaying && Count == 0) return;
        float time = Host.Clock.Delta * TimeScale;
        if (time <= 0) return;
        for (; time > LongestStep; time -= LongestStep) Advance(LongestStep);
        Advance(time);
        Changed();
    }

    void Advance(float time)
    {
        Vector2? goal = Goal is { IsDestroyed: false } ? (Space ?? Node).FromWorld(Goal.WorldPosition) : null;
        for (int i = 0; i < Count;)
        {
            ref Particle p = ref particles[i];
            p.Age += time;
            if (p.Age >= p.Life)
            {
                p = particles[--Count];
                continue;
            }
            p.Speed = (p.Speed + Force * time) * MathF.Max(0, 1 - Drag * time);
            Vector2 outwards = Radial == 0 ? default : Direction(p.Place - p.Middle) * Radial;
            p.Place += (p.Speed + outwards) * time;
            p.Angle += p.Spin * time;
            float homing = 2 * p.Age / p.Life - 1;
            if (homing > 0 && goal is { } end) p.Place += (end - p.Place) * homing * time / (p.Life - p.Age + time);
            i++;
        }
        if (!IsPlaying) return;
        if (wait > 0)
        {
            wait -= time;
            if (wait > 0) return;
            Emit(Burst);
        }
        since += time;
        owed += Rate * time;
        Emit((int)owed);
        owed -= (int)owed;
        if (Duration > 0 && since >= Duration) IsPlaying = false;
    }

    void Emit(int count)
    {
        if (count <= 0) return;
        if (Count + count > particles.Length) Array.Resize(ref particles, Math.Max(Count + count, 2 * particles.Length));
        Matrix3x2 way = Space == null ? Matrix3x2.Identity : Way(Node, Space);
        for (; count > 0; count--)
        {
            Vector2 direction = Vector2.TransformNormal(At(Roll(-Arc, Arc)) * Shape, Matrix3x2.CreateRotation(ShapeAngle * MathF.PI / 180));
            Vector2 place = direction * (1 - Inwards * Roll(0, 1));
            particles[Count++] = new Particle
            {
                Place = Vector2.Transform(place, way),
                Middle = Vector2.Transform(default, way),
                Speed = Vector2.TransformNormal(Direction(direction) * Roll(Speed), way),
                Life = Roll(Life), Size = Roll(Sizes), Angle = Roll(Turn), Spin = Roll(Spin),
            };
        }
    }

    static Matrix3x2 Way(Node from, Node to) => Matrix3x2.Invert(to.World, out Matrix3x2 back) ? from.World * back : Matrix3x2.Identity;

    static Vector2 At(float degrees) => new(MathF.Cos(degrees * MathF.PI / 180), MathF.Sin(degrees * MathF.PI / 180));

    static Vector2 Direction(Vector2 way) => way == default ? default : Vector2.Normalize(way);

    float Roll(Vector2 range) => Roll(range.X, range.Y);

    // Dice of its own: what is only seen must not change what the game rolls.
    float Roll(float least, float most)
    {
        dice ^= dice << 13;
        dice ^= dice >> 17;
        dice ^= dice << 5;
        return least + (most - least) * (dice >> 8) / (1 << 24);
    }
}
