using System.Numerics;

namespace Engine;

/// <summary>What a curve of a bone changes: its place, turn, size, squash and opacity.</summary>
public enum BoneChannel : byte { X, Y, Turn, Size, Squash, Alpha }

/// <summary>A joint. All places are those of the standing figure, so a bone at rest changes nothing. Parents come before children.</summary>
/// <param name="Tip">End of what hangs from it, for loose parts.</param>
/// <param name="Aim">A bone that the end of this limb follows, or -1.</param>
/// <param name="Spring">How stiff a loose part hangs, in Hz; 0 for a firm one.</param>
public readonly record struct Bone(string Id, int Parent, Vector2 At, Vector2 Tip, int Aim, float Spring);

/// <summary>A drawing that moves with a bone, shown always or only in some states of a slot, e.g. "eyes" while "shut".</summary>
public sealed record Piece(int Bone, string Slot, string[] States);

/// <summary>One skin of a figure: what it is made of, back to front. Its drawings share a page.</summary>
public sealed record Skin(string Name, Bone[] Bones, Piece[] Pieces);

public sealed record BoneTrack(string Bone, BoneChannel Channel, CurveKey[] Keys);

/// <summary>A named animation. Times are milliseconds.</summary>
public sealed record Animation(string Name, float Duration, bool Loop, TimedName[] Events, BoneTrack[] Tracks, StateTrack[] States);

public readonly record struct TimedName(float Time, string Name);

/// <summary>Which state of a slot is shown from when on. "-" is the figure's usual one, "none" shows nothing.</summary>
public sealed record StateTrack(string Slot, TimedName[] Keys);

/// <summary>The bones, skins and animations of a figure, without its pictures.</summary>
/// <param name="Size">Factor from drawn units to those in which the figure is loaded.</param>
/// <param name="Move">Scale of all movement: negative x for figures that face left, larger for giants.</param>
/// <param name="Frame">Left, top, width and height of the space it usually needs, feet at 0,0.</param>
/// <param name="Usual">The state that each slot shows when an animation says nothing.</param>
public sealed record Skeleton(float Size, Vector2 Move, Vector4 Frame, StateTrack[] Usual, Skin[] Skins, Animation[] Animations);
