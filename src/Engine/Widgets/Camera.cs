namespace Engine;

/// <summary>
/// Shows the layers that it names; switched off, or on a hidden node, it hides them. Cameras paint in the order of the layout, later
/// ones above. A layer that no camera names is always shown, with the first one.
/// </summary>
public sealed class Camera : Component
{
    /// <summary>The layer of all nodes that name none.</summary>
    public const string DefaultLayer = "Default";

    string layers = DefaultLayer;
    bool enabled = true;

    /// <summary>Names separated by spaces.</summary>
    public string Layers { get => layers; set { layers = value; Node?.Reordered(); } }

    public bool Enabled { get => enabled; set { if (enabled != value) { enabled = value; Node?.Reordered(); } } }

    internal bool Names(string layer)
    {
        foreach (Range name in layers.AsSpan().Split(' '))
            if (layer.AsSpan().SequenceEqual(layers.AsSpan(name))) return true;
        return false;
    }

    protected override void OnAttached() => Host.Stage.Order.Cameras.Add(this);

    protected override void OnDestroyed()
    {
        Host.Stage.Order.Cameras.Remove(this);
        Host.Stage.Reorder();
    }
}
