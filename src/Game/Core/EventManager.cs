namespace Game;

/// <param name="values">What the event carries; the same array for all listeners.</param>
public delegate void OnBattleEvent(EVENT_TYPE type, Component? sender, object?[] values);

/// <summary>
/// The event bus of a scene. A post calls every listener of its type at once, in the order in which they were added. Listeners stay
/// until their component or the scene ends; those that are gone are let go after a few new ones.
/// </summary>
public sealed class EventManager : Manager<EventManager>
{
    /// <summary>After so many new listeners those that are gone are let go: each keeps all that lived with it.</summary>
    const int MostNew = 32;

    readonly Dictionary<EVENT_TYPE, List<OnBattleEvent>> listeners = [];

    // Posts under way, one inside the other: they go by index, so nothing may move.
    int posts;

    // New ones since it was last looked who is gone.
    int added;

    /// <summary>Who listens, once for each type; none stands for a listener that is no component's.</summary>
    public IEnumerable<Component?> Listeners => listeners.Values.SelectMany(list => list).Select(listener => listener.Target as Component);

    protected override string NodeName => "@EventManager";
    protected override bool Lasts => false;

    public void AddListener(EVENT_TYPE type, OnBattleEvent listener)
    {
        if (!listeners.TryGetValue(type, out var list)) listeners.Add(type, list = []);
        list.Add(listener);
        added++;
        LetGo();
    }

    /// <summary>Adds one listener for several types.</summary>
    public void AddListener(OnBattleEvent listener, params ReadOnlySpan<EVENT_TYPE> types)
    {
        foreach (EVENT_TYPE type in types) AddListener(type, listener);
    }

    /// <summary>Calls all listeners of the type, also those that are added meanwhile. One that throws ends alone.</summary>
    /// <param name="values">Those that <see cref="EventValues"/> lists. Others throw, whoever listens.</param>
    public void PostNotification(EVENT_TYPE type, Component? sender, params object?[] values)
    {
        EventValues.Check(type, values);
        if (!listeners.TryGetValue(type, out var list)) return;
        posts++;
        for (int i = 0; i < list.Count; i++)
        {
            if (IsGone(list[i])) continue;
            try { list[i](type, sender, values); }
            catch (Exception e) { Host.Log.Error($"listener of {type}", e); }
        }
        posts--;
        LetGo();
    }

    /// <summary>Posts several events that carry nothing, one after the other.</summary>
    public void PostNotifications(Component? sender, params ReadOnlySpan<EVENT_TYPE> types)
    {
        foreach (EVENT_TYPE type in types) PostNotification(type, sender);
    }

    void LetGo()
    {
        if (added < MostNew || posts > 0) return;
        added = 0;
        foreach (var list in listeners.Values) list.RemoveAll(IsGone);
    }

    static bool IsGone(OnBattleEvent listener) => listener.Target is Component { IsDestroyed: true };
}
