using System.Collections.Concurrent;

namespace Engine;

/// <summary>Work that other threads hand to the game's thread.</summary>
sealed class MainQueue
{
    readonly ConcurrentQueue<Action> waiting = new();

    public void Add(Action action) => waiting.Enqueue(action);

    public void Run(Log log)
    {
        if (waiting.IsEmpty) return;
        for (int n = waiting.Count; n > 0 && waiting.TryDequeue(out Action? action); n--) log.Guard("handed over", action);
    }
}
