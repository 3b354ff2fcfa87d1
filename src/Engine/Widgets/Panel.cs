using System.Numerics;

namespace Engine;

/// <summary>Paints its node and everything below as one group with an order of its own, above all groups of a lower order.</summary>
public sealed class Panel : Component
{
    int sortingOrder;
    bool clips;
    Vector2 fades;

    /// <summary>0 is the parent group's order.</summary>
    public int SortingOrder { get => sortingOrder; set { if (sortingOrder != value) { sortingOrder = value; Node?.Reordered(); } } }

    /// <summary>Nothing below is painted or touched outside the node's area.</summary>
    public bool Clips { get => clips; set { if (clips != value) { clips = value; Node?.Reordered(); } } }

    /// <summary>Heights over which a clipping panel's content fades out at its upper and lower edge.</summary>
    public Vector2 Fades { get => fades; set { if (fades != value) { fades = value; Node?.Changed(); } } }

    /// <summary>The nearest clipping panel above, as long as this one is shown.</summary>
    internal Panel? Outer { get; set; }

    /// <summary>The order in which a node is painted: that of the nearest panel that has one of its own.</summary>
    public static int OrderOf(Node? node)
    {
        int order = 0;
        for (; node != null && order == 0; node = node.Parent) order = node.TryGet<Panel>()?.SortingOrder ?? 0;
        return order;
    }
}
