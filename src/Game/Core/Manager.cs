namespace Game;

/// <summary>
/// An object that the whole game reaches through <see cref="Ins"/>, as in <c>class SoundManager : Manager&lt;SoundManager&gt;</c>:
/// the one that the scenes hold, else a new one on a node of its own.
/// </summary>
public abstract class Manager<T> : Component where T : Manager<T>, new()
{
    sealed class Known
    {
        public T? Manager;
    }

    public static T Ins
    {
        get
        {
            var known = Host.Service<Known>();
            if (known.Manager is { IsDestroyed: false } manager) return manager;
            known.Manager = Host.Stage.FindFirst<T>();
            return known.Manager ?? Make(known);
        }
    }

    /// <summary>Name of the node that <see cref="Ins"/> makes.</summary>
    protected virtual string NodeName => typeof(T).Name;

    /// <summary>Whether the node that <see cref="Ins"/> makes outlives the scene. Those of a scene are made anew in the next one.</summary>
    protected virtual bool Lasts => true;

    static T Make(Known known)
    {
        var manager = known.Manager = new T();
        var node = new Node(manager.NodeName);
        node.Add(manager);
        (manager.Lasts ? Host.Stage.Lasting : Host.Stage.Root).Add(node);
        return manager;
    }
}
