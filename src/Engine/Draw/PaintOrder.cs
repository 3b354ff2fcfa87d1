/*
 * Flattens the stage's tree of shown nodes into one array, ordered by camera, then sorting order,
 * then the walk itself. Reading Places rebuilds it only when the stage's OrderVersion has moved
 * on. The walk goes depth first and hands camera, sorting order and clip down from parent to
 * child; the keys are sorted only if it didn't already yield them ascending.
 */
namespace Engine;

/// <summary>
/// All shown nodes in the order in which they are painted. Touches ask the same list from its end. It is kept until nodes come, go or
/// change places.
/// </summary>
sealed class PaintOrder(Stage stage)
{
    /// <summary>A shown node, and the panel that cuts it off at its edges.</summary>
    public readonly record struct Place(Node Node, Panel? Clip);

    const int Hidden = -1;
    Place[] places = new Place[256];
    ulong[] keys = new ulong[256];
    Node[] sorted = new Node[64];
    int count, sortedCount;
    ulong lastKey;
    bool inOrder;
    long version = -1;

    /// <summary>All cameras, in the order in which they were made.</summary>
    public List<Camera> Cameras { get; } = [];

    public ReadOnlySpan<Place> Places
    {
        get
        {
            if (version != stage.OrderVersion) Build();
            return places.AsSpan(0, count);
        }
    }

    void Build()
    {
        version = stage.OrderVersion;
        // Drops references to nodes and panels that a shorter new list wouldn't overwrite.
        Array.Clear(places, 0, count);
        (count, lastKey, inOrder) = (0, 0, true);
        Visit(stage.Root, CameraOf(Camera.DefaultLayer), 0, null);
        if (!inOrder) Array.Sort(keys, places, 0, count);
    }

    void Visit(Node node, int camera, int order, Panel? clip)
    {
        if (node.Layer != null) camera = CameraOf(node.Layer);
        if (node.TryGet<Panel>() is Panel panel)
        {
            if (panel.SortingOrder != 0) order = panel.SortingOrder;
            // Clipping panels form a chain through Outer, which the renderer follows to intersect
            // their areas.
            if (panel.Clips) (panel.Outer, clip) = (clip, panel);
        }
        // Children of a hidden node are still visited, since their own layer may have a shown
        // camera.
        if (camera != Hidden) Add(node, camera, order, clip);

        IReadOnlyList<Node> children = node.Children;
        if (IsByDepth(children))
        {
            for (int i = 0; i < children.Count; i++)
                if (children[i].IsShown) Visit(children[i], camera, order, clip);
            return;
        }
        // The recursion shares this array as a stack: deeper calls write above end, and resetting
        // to start releases the range.
        int start = sortedCount;
        for (int i = 0; i < children.Count; i++)
            if (children[i].IsShown) Sort(children[i], start);
        for (int i = start, end = sortedCount; i < end; i++) Visit(sorted[i], camera, order, clip);
        sortedCount = start;
    }

    static bool IsByDepth(IReadOnlyList<Node> children)
    {
        for (int i = 1; i < children.Count; i++)
            if (children[i].Depth < children[i - 1].Depth) return false;
        return true;
    }

    void Sort(Node child, int start)
    {
        if (sortedCount == sorted.Length) Array.Resize(ref sorted, 2 * sortedCount);
        int at = sortedCount++;
        // Strictly greater, so children of equal depth keep their order.
        for (; at > start && sorted[at - 1].Depth > child.Depth; at--) sorted[at] = sorted[at - 1];
        sorted[at] = child;
    }

    void Add(Node node, int camera, int order, Panel? clip)
    {
        if (count == places.Length)
        {
            Array.Resize(ref places, 2 * count);
            Array.Resize(ref keys, 2 * count);
        }
        // Flipping the sign bit puts negative orders first: -1 becomes 0x7FFFFFFF, 0 becomes
        // 0x80000000. The count in the low 24 bits breaks ties by walk order, which Array.Sort
        // alone wouldn't keep.
        ulong key = (ulong)camera << 56 | (ulong)(uint)(order ^ int.MinValue) << 24 | (uint)count;
        inOrder &= key > lastKey;
        keys[count] = lastKey = key;
        places[count++] = new(node, clip);
    }

    int CameraOf(string layer)
    {
        bool named = false;
        for (int i = 0; i < Cameras.Count; i++)
        {
            if (Cameras[i].Node.Stage == null || !Cameras[i].Names(layer)) continue;
            if (Cameras[i].Enabled && Cameras[i].Node.IsShown) return i;
            named = true;
        }
        // A layer whose cameras are all off is hidden; one that no camera names falls to the
        // first.
        return named ? Hidden : 0;
    }
}
