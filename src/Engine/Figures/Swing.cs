using System.Numerics;

namespace Engine;

/// <summary>State of a loose part: it keeps its direction while its parent turns, leans against its way, and swings back.</summary>
struct Swing
{
    const float Damping = .32f, Drag = .035f, Give = 60;

    float angle, speed, parentAngle;
    Vector2 place;

    /// <summary>The part's turn in degrees after some seconds more; 0 seconds lets it hang still.</summary>
    public float Advance(in Bone bone, in Matrix3x2 parent, float seconds)
    {
        float turned = MathF.Atan2(parent.M12, parent.M11) * 180 / MathF.PI;
        var at = Vector2.Transform(bone.At, parent);
        if (seconds == 0) angle = speed = 0;
        else
        {
            var hang = Vector2.TransformNormal(bone.Tip - bone.At, parent);
            var way = (at - place) / seconds;
            float lean = -Drag * (hang.X * way.Y - hang.Y * way.X) / Math.Max(hang.Length(), 1);
            float omega = bone.Spring * 2 * MathF.PI;
            angle -= MathF.IEEERemainder(turned - parentAngle, 360);
            speed += (omega * omega * (lean - angle) - 2 * Damping * omega * speed) * seconds;
            angle += speed * seconds;
        }
        (parentAngle, place) = (turned, at);
        float limit = Give / bone.Spring; // stiff parts bend less
        return limit * MathF.Tanh(angle / limit);
    }
}
