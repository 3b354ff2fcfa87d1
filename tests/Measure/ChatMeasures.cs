using System.Diagnostics;
using Model;

namespace Tests;

/// <summary>What the chat costs.</summary>
public static class ChatMeasures
{
    const int Listeners = 200, Messages = 60;

    /// <summary>A message on its way to 200 connected players, until the last one has it; and what the server does while nobody writes.</summary>
    public static IEnumerable<(string Name, double Value, string Goal, bool Ok)> Chat()
    {
        const string channel = "TEST_1_0";
        using var test = PlayTest.Start();
        ChatPlayer[] players = [.. Enumerable.Range(0, Listeners).Select(i => ChatPlayer.Enter(test, test.Join($"player {i}"), channel))];
        ChatPlayer.Until(() => test.Server.Chat.Count == Listeners);

        var times = new List<double>();
        for (int i = 1; i <= Messages; i++)
        {
            long start = Stopwatch.GetTimestamp();
            players[i].Say($"{i}", channel);
            SpinWait.SpinUntil(() => Array.TrueForAll(players, p => p.Count == i));
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        double usual = times.Order().ElementAt(Messages / 2);
        yield return ("ms until 200 players have a chat message", usual, "at most 50", usual <= 50);
        Thread.Sleep(2000); // the runtime still betters its code
        TimeSpan before = Process.GetCurrentProcess().TotalProcessorTime;
        Thread.Sleep(2000);
        double work = (Process.GetCurrentProcess().TotalProcessorTime - before).TotalMilliseconds / 2;
        yield return ("ms of work a second, 200 players silent", work, "at most 5", work <= 5);
        foreach (var player in players) player.Dispose();
    }
}
