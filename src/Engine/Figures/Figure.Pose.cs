using System.Numerics;

namespace Engine;

public sealed partial class Figure
{
    const float Moment = .001f, Step = 10, RunIn = 1500, Forgotten = 250;

    readonly Matrix3x2[] poses;
    readonly float[] alphas, channels, before;
    readonly Swing[] swings;
    float unseen = float.MaxValue, mixed, mixLength;

    static readonly float[] Rest = [0, 0, 0, 1, 1, 1];

    /// <summary>Where a bone has gone since the figure stood still, in drawn units; for what is to move with it.</summary>
    public Matrix3x2 PoseOf(string bone)
    {
        Pose();
        int i = Array.FindIndex(look.Bones, b => b.Id == bone);
        return i < 0 ? Matrix3x2.Identity : poses[i];
    }

    void StartMix(float length)
    {
        channels.CopyTo(before, 0);
        (mixed, mixLength) = (0, length);
    }

    /// <summary>
    /// Brings the pose up to the present. What hangs loose is followed in small steps since it was last seen; after a while
    /// unseen the figure's swing is run in anew.
    /// </summary>
    void Pose()
    {
        if (unseen <= 0) return;
        var motion = look.Of(playing);
        if (unseen > Forgotten)
        {
            mixLength = 0;
            float start = !look.Loose ? time : Looping ? time - MathF.Ceiling(RunIn / playing.Duration) * playing.Duration : 0;
            Solve(motion, start, 0);
            for (float now = start; now < time;)
            {
                now = Math.Min(now + Step, time);
                Solve(motion, now, Step);
            }
        }
        else
        {
            int steps = look.Loose ? (int)MathF.Ceiling(unseen / Step) : 1;
            float step = unseen / steps;
            for (int i = steps - 1; i >= 0; i--) Solve(motion, time - i * step * TimeScale, step);
        }
        unseen = 0;
    }

    /// <param name="past">Milliseconds since the last pose; 0 lets all that is loose hang still.</param>
    void Solve(Look.Motion motion, float now, float past)
    {
        if (Looping) now -= MathF.Floor(now / playing.Duration) * playing.Duration;
        else now = Math.Max(now, 0);
        float share = mixed < mixLength ? mixed / mixLength : 1;
        var bones = look.Bones;
        for (int i = 0; i < bones.Length; i++)
        {
            ref readonly var bone = ref bones[i];
            var parent = bone.Parent < 0 ? Matrix3x2.Identity : poses[bone.Parent];
            alphas[i] = bone.Parent < 0 ? 1 : alphas[bone.Parent];
            if (!motion.Moves[i] && share == 1 && bone.Spring == 0 && bone.Aim < 0)
            {
                Rest.CopyTo(channels, i * Look.Channels);
                poses[i] = parent;
                continue;
            }
            var c = channels.AsSpan(i * Look.Channels, Look.Channels);
            for (int k = 0; k < c.Length; k++)
            {
                float value = motion.Curves[i * Look.Channels + k]?.At(now) ?? Rest[k];
                c[k] = share == 1 ? value : before[i * Look.Channels + k] + (value - before[i * Look.Channels + k]) * share;
            }
            alphas[i] *= c[(int)BoneChannel.Alpha];
            poses[i] = Joint(bone, parent, c, ref swings[i], past) * parent;
        }
    }

    Matrix3x2 Joint(in Bone bone, in Matrix3x2 parent, ReadOnlySpan<float> c, ref Swing swing, float past)
    {
        var move = shared.Skeleton.Move;
        float turn = MathF.Sign(move.X) * c[(int)BoneChannel.Turn], size = c[(int)BoneChannel.Size], squash = c[(int)BoneChannel.Squash];
        if (bone.Spring > 0) turn += swing.Advance(bone, parent, past / 1000);
        var shape = Matrix3x2.CreateScale(size * (2 - squash), size * squash)
            * (bone.Aim < 0 ? Matrix3x2.CreateRotation(turn * MathF.PI / 180) : Reach(bone, parent, poses[bone.Aim], look.Bones[bone.Aim].At));
        shape.Translation = bone.At + move * new Vector2(c[(int)BoneChannel.X], c[(int)BoneChannel.Y]) - Vector2.Transform(bone.At, shape);
        return shape;
    }

    /// <summary>Turns and stretches a limb so that its end stays on another bone, wherever both have gone.</summary>
    static Matrix3x2 Reach(in Bone bone, in Matrix3x2 parent, in Matrix3x2 target, Vector2 end)
    {
        Matrix3x2.Invert(parent, out var inverse);
        Vector2 rest = end - bone.At, now = Vector2.Transform(Vector2.Transform(end, target), inverse) - bone.At;
        return Matrix3x2.CreateRotation(-Angle(rest)) * Matrix3x2.CreateScale(now.Length() / rest.Length(), 1) * Matrix3x2.CreateRotation(Angle(now));
    }

    static float Angle(Vector2 v) => MathF.Atan2(v.Y, v.X);
}
