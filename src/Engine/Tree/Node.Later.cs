namespace Engine;

// A node that its layout hides at first gets its children when it is shown, when somebody asks for one, or in a quiet moment before.
public sealed partial class Node
{
    Func<int, bool>? rest;

    /// <param name="make">Makes at most so many of the nodes below; true when all are there.</param>
    internal void MakeLater(Func<int, bool> make) => rest = make;

    List<Node> Complete()
    {
        if (rest != null) Continue(int.MaxValue);
        return children;
    }

    // What is being made may itself ask for this node's children.
    void Continue(int most)
    {
        Func<int, bool> make = rest!;
        rest = null;
        if (!make(most)) rest = make;
    }

    /// <summary>Makes at most so many nodes of the first that lack their children; false when none does.</summary>
    internal bool PrepareSome(int most)
    {
        if (rest != null)
        {
            Continue(most);
            return true;
        }
        foreach (Node child in children)
            if (child.PrepareSome(most)) return true;
        return false;
    }

    /// <summary>All components of a type here and below, as far as they are made yet.</summary>
    internal IEnumerable<T> Made<T>() where T : Component
    {
        foreach (Component component in components)
            if (component is T found) yield return found;
        foreach (Node child in children)
            foreach (T found in child.Made<T>()) yield return found;
    }

    /// <summary>The children that are made yet.</summary>
    internal IReadOnlyList<Node> MadeChildren => children;
}
