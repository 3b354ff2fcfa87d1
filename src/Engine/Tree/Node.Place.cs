using System.Numerics;

namespace Engine;

public sealed partial class Node
{
    Vector2 position, nudge, scale = Vector2.One, size, pivot = new(0.5f, 0.5f);
    float rotation;
    Matrix3x2 world = Matrix3x2.Identity;
    float shownAlpha = 1;
    bool worldIsOld = true;

    /// <summary>From the parent's pivot.</summary>
    public Vector2 Position { get => position; set { if (position != value) { position = value; Moved(); } } }

    public float X { get => position.X; set => Position = position with { X = value }; }
    public float Y { get => position.Y; set => Position = position with { Y = value }; }

    /// <summary>A small shift that is only seen, as of a pressed button or a jolt; whoever moves the node needn't know of it.</summary>
    public Vector2 Nudge { get => nudge; set { if (nudge != value) { nudge = value; Moved(); } } }

    /// <summary>Negative mirrors.</summary>
    public Vector2 Scale { get => scale; set { if (scale != value) { scale = value; Moved(); } } }

    /// <summary>Degrees, counter-clockwise.</summary>
    public float Rotation { get => rotation; set { if (rotation != value) { rotation = value; Moved(); } } }

    /// <summary>Width and height of what is drawn or touched here.</summary>
    public Vector2 Size { get => size; set { if (size != value) { size = value; Moved(); SizeChanged?.Invoke(); } } }

    public float Width { get => size.X; set => Size = size with { X = value }; }
    public float Height { get => size.Y; set => Size = size with { Y = value }; }

    /// <summary>The point of the area that stands at the position: 0,0 is the lower left corner, 1,1 the upper right one.</summary>
    public Vector2 Pivot { get => pivot; set { if (pivot != value) { pivot = value; Moved(); } } }

    /// <summary>Called when the size has changed.</summary>
    public event Action? SizeChanged;

    /// <summary>Lower left corner of the area, seen from the pivot.</summary>
    public Vector2 Corner => -size * pivot;

    /// <summary>The area as pictures count it: from the pivot, y down.</summary>
    internal SkiaSharp.SKRect Area => SkiaSharp.SKRect.Create(-size.X * pivot.X, -size.Y * (1 - pivot.Y), size.X, size.Y);

    /// <summary>From here to the screen: its middle is 0,0, y up.</summary>
    public Matrix3x2 World
    {
        get
        {
            if (worldIsOld) Settle();
            return world;
        }
    }

    /// <summary>Opacity on the screen: this node's and that of all its parents.</summary>
    public float ShownAlpha
    {
        get
        {
            if (worldIsOld) Settle();
            return shownAlpha;
        }
    }

    void Settle()
    {
        world = Matrix3x2.CreateScale(scale) * Matrix3x2.CreateRotation(rotation * MathF.PI / 180) * Matrix3x2.CreateTranslation(position + nudge);
        shownAlpha = alpha;
        if (parent != null)
        {
            world *= parent.World;
            shownAlpha *= parent.shownAlpha;
        }
        worldIsOld = false;
    }

    /// <summary>Place of the pivot on the screen.</summary>
    public Vector2 WorldPosition
    {
        get => World.Translation;
        set => Position = parent == null ? value : parent.FromWorld(value);
    }

    /// <summary>A point of the screen, seen from this node.</summary>
    public Vector2 FromWorld(Vector2 point) =>
        Matrix3x2.Invert(World, out Matrix3x2 back) ? Vector2.Transform(point, back) : Vector2.Zero;

    /// <summary>True when a point of the screen lies in this node's area, widened by a margin.</summary>
    public bool Contains(Vector2 point, Vector2 margin = default)
    {
        Vector2 at = FromWorld(point) - Corner;
        return at.X >= -margin.X && at.Y >= -margin.Y && at.X <= size.X + margin.X && at.Y <= size.Y + margin.Y;
    }

    void SetWorld(Matrix3x2 to)
    {
        Matrix3x2 above = parent?.World ?? Matrix3x2.Identity;
        if (!Matrix3x2.Invert(above, out Matrix3x2 back)) return;
        Matrix3x2 local = to * back;
        float turn = MathF.Atan2(local.M12, local.M11);
        float mirrored = local.GetDeterminant() < 0 ? -1 : 1;
        position = local.Translation;
        rotation = turn * 180 / MathF.PI;
        scale = new(new Vector2(local.M11, local.M12).Length(), mirrored * new Vector2(local.M21, local.M22).Length());
        Moved();
    }

    // A node whose place is old has only such nodes below it, so the walk ends at the first one.
    void Moved()
    {
        Changed();
        if (worldIsOld) return;
        worldIsOld = true;
        foreach (Node child in children) child.Moved();
    }

    /// <summary>Something here looks different from now on.</summary>
    public void Changed()
    {
        if (IsShown) Stage!.Version++;
    }

    /// <summary>The order of what is painted is another one from now on.</summary>
    internal void Reordered()
    {
        if (IsShown) Stage!.Reorder();
    }
}
