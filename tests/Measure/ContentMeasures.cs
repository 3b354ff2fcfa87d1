using System.Diagnostics;

namespace Tests;

/// <summary>What missions and goals cost the fight.</summary>
public static class ContentMeasures
{
    const int Kills = 400;
    const double Frame = 1000 / 60.0;

    /// <summary>Time that the game's own thread needs to report a kill and to hear the answer, as part of a frame.</summary>
    public static IEnumerable<(string Name, double Value, string Goal, bool Ok)> Counting()
    {
        using var test = PlayTest.Start();
        using var game = new GameClient(test) { MayDiffer = true };
        BattleSceneManager.Ins.Node.Active = false;
        Data.r_tutorial_mission_list[0].target_count = int.MaxValue;
        game.Run(1);
        double quiet = Steps(game, 0), counting = Steps(game, 1);
        double part = (counting - quiet) / Kills / Frame;
        yield return ("a counted kill, part of a frame", part, "at most 0.05", part <= 0.05);
    }

    /// <summary>Milliseconds in the steps of so many kills.</summary>
    static double Steps(GameClient game, int each)
    {
        long time = 0;
        for (int i = -Kills / 4; i < Kills; i++) // the first ones warm up
        {
            if (i == 0) time = 0;
            long start = Stopwatch.GetTimestamp();
            if (each > 0) Events.PostNotification(EVENT_TYPE.TUTORIAL_CHECK, null, State.TUTORIAL.MONSTER_KILL, each);
            time += Stopwatch.GetTimestamp() - start;
            for (int step = 0; step < 6; step++)
            {
                game.Host.Web.WaitForAny(TimeSpan.FromSeconds(5));
                start = Stopwatch.GetTimestamp();
                game.Host.Step();
                time += Stopwatch.GetTimestamp() - start;
            }
        }
        return time * 1000.0 / Stopwatch.Frequency;
    }
}
