using System.Collections.Concurrent;

namespace Studio;

/// <summary>Says every few seconds what is being made and how much is left.</summary>
sealed class Progress : IDisposable
{
    static readonly ConcurrentDictionary<string, int> left = new();

    static readonly TimeSpan Pause = TimeSpan.FromSeconds(5);

    readonly Timer timer = new(_ => Say(), null, Pause, Pause);

    /// <summary>Makes things side by side, each core taking the next one. Answers how many had to be made.</summary>
    public static int Make<T>(string what, IReadOnlyCollection<T> things, Func<T, bool> make)
    {
        int made = 0;
        left[what] = things.Count;
        Parallel.ForEach(Partitioner.Create(things, EnumerablePartitionerOptions.NoBuffering), new() { MaxDegreeOfParallelism = Environment.ProcessorCount }, thing =>
        {
            if (make(thing)) Interlocked.Increment(ref made);
            left.AddOrUpdate(what, 0, (_, count) => count - 1);
        });
        return made;
    }

    static void Say()
    {
        string line = string.Join(", ", left.Where(l => l.Value > 0).OrderBy(l => l.Key, StringComparer.Ordinal).Select(l => $"{l.Key} {l.Value}"));
        if (line != "") Console.WriteLine($"still to make: {line}");
    }

    public void Dispose() => timer.Dispose();
}
