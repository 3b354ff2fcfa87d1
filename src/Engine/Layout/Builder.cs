using System.Numerics;

namespace Engine;

/// <summary>
/// Makes a tree from its blueprint, some nodes at a time. What the layout hides at first lacks its children until the node needs them.
/// Nothing of it runs before it hangs in the scene tree.
/// </summary>
sealed class Builder
{
    /// <summary>A node to make. Its place counts from the parent as the layout has it, though code may have changed that since.</summary>
    readonly record struct Part(Blueprint Blueprint, Node Under, Vector2 Room, Vector2 Pivot);

    readonly Stack<Part> waiting = new();
    readonly List<Action> links = [];
    readonly Node under;
    Node? root;

    public Builder(Blueprint blueprint, Node under)
    {
        this.under = under;
        waiting.Push(new(blueprint, under, under.Size, under.Pivot));
    }

    // What lies below a node that is already made.
    Builder(Node root) => under = this.root = root;

    /// <summary>Makes at most so many nodes; true when all are made.</summary>
    public bool Build(int most)
    {
        for (; most > 0 && waiting.TryPop(out Part next); most--)
        {
            Node node = next.Blueprint.MakeAlone(next.Room, next.Pivot, links);
            if (root == null) root = node;
            else next.Under.Add(node);
            List<Blueprint> children = next.Blueprint.Children;
            if (children.Count == 0) continue;
            Builder below = node.Active ? this : new Builder(node);
            for (int i = children.Count - 1; i >= 0; i--) below.waiting.Push(new(children[i], node, node.Size, node.Pivot));
            if (below != this) node.MakeLater(below.BuildAndLink);
        }
        return waiting.Count == 0;
    }

    bool BuildAndLink(int most)
    {
        if (!Build(most)) return false;
        Link();
        return true;
    }

    /// <summary>Hangs the tree under its parent, after the fields that name other nodes are filled.</summary>
    public Node Finish()
    {
        bool active = root!.Active;
        root.Active = false;
        under.Add(root);
        try { Link(); }
        catch
        {
            root.Destroy();
            throw;
        }
        root.Active = active;
        return root;
    }

    /// <summary>Fills those fields, and gives the tree as it is, hanging nowhere.</summary>
    public Node Link()
    {
        foreach (Action link in links) link();
        return root!;
    }

    /// <summary>Throws away what was made.</summary>
    public void Drop() => root?.Destroy();
}
