namespace Engine;

/// <summary>Makes a whole tree from its blueprint, some nodes at a time. Nothing of it runs before it hangs in the scene tree.</summary>
sealed class Builder
{
    readonly Stack<(Blueprint Blueprint, Node Under, float Share)> waiting = new();
    readonly List<Action> links = [];
    readonly Node under;
    Node? root;

    public Builder(Blueprint blueprint, Node under)
    {
        this.under = under;
        waiting.Push((blueprint, under, 1));
    }

    /// <summary>Part that is made, 0 to 1.</summary>
    public float Progress { get; private set; }

    /// <summary>Makes at most so many nodes; true when all are made.</summary>
    public bool Build(int most)
    {
        for (; most > 0 && waiting.TryPop(out var next); most--)
        {
            Node node = next.Blueprint.MakeAlone(next.Under, links);
            if (root == null) root = node;
            else next.Under.Add(node);
            List<Blueprint> children = next.Blueprint.Children;
            if (children.Count == 0) Progress += next.Share;
            for (int i = children.Count - 1; i >= 0; i--) waiting.Push((children[i], node, next.Share / children.Count));
        }
        return waiting.Count == 0;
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
