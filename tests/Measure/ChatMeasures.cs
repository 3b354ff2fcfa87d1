using System.Diagnostics;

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

    /// <summary>What a message adds to a step of the game, which has 16.7 ms: while the window is open with all its rows, and while it is closed.</summary>
    public static IEnumerable<(string Name, double Value, string Goal, bool Ok)> ChatStep()
    {
        using var test = PlayTest.Start();
        using var game = new GameClient(test);
        ChatManager.Ins.Connect();
        double closed = Step("closed");
        Scene.uiManager!.OpenChat(null);
        game.Run(0.1);
        double open = Step("open");
        yield return ("ms of a step with a chat message", closed, "at most 0.5", closed <= 0.5);
        yield return ("the same with the chat open", open, "at most 2", open <= 2);

        double Step(string text)
        {
            var times = new List<double>();
            for (int i = 0; i < 200; i++)
            {
                var said = new p_chat_data { player_uid = 99, player_name = "Yeoul", chat_text = $"{text} {i}", chat_time = test.Now.AddSeconds(i), channel_num = 1 };
                string message = Json.Text(new Fields { ["chatSend"] = new[] { said } });
                long start = Stopwatch.GetTimestamp();
                ChatManager.Ins.ShowChannel(ChatManager.Ins.channelList[0], message);
                game.Host.Step();
                times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            }
            return times.Order().ElementAt(100);
        }
    }
}
