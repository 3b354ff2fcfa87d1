using System.Collections.Concurrent;

namespace Tests;

/// <summary>A second game beside the test's own. It has a thread of its own, and does what the test asks, one thing after the other.</summary>
sealed class GameThread : IDisposable
{
    readonly BlockingCollection<Action<GameClient>> work = [];
    readonly Thread thread;

    public GameThread(PlayTest test, string account)
    {
        thread = new Thread(() =>
        {
            using var game = new GameClient(test, account, "another-device");
            foreach (var action in work.GetConsumingEnumerable()) action(game);
        });
        thread.Start();
        Do(_ => 0);
    }

    public T Do<T>(Func<GameClient, T> ask)
    {
        var done = new TaskCompletionSource<T>();
        work.Add(game =>
        {
            try { done.SetResult(ask(game)); }
            catch (Exception e) { done.SetException(e); }
        });
        return done.Task.GetAwaiter().GetResult();
    }

    public void Dispose()
    {
        work.CompleteAdding();
        thread.Join();
        work.Dispose();
    }
}
