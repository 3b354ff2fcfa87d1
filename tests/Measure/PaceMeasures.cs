/*
 * Lets a SimplePlayer play on one FightClient up to each of a rising list of minutes and tells
 * there how far he is. Pace is an iterator, so the play before a mark runs only when the caller
 * asks for the next result, and the numbers come from the game's static data at that moment.
 */
using static Tests.EngineMeasures;

namespace Tests;

/// <summary>How the journey feels: what a new player reaches, earns and buys, and how long he waits for something to buy.</summary>
public static class PaceMeasures
{
    /// <summary>Minutes at which the curve is told.</summary>
    static readonly int[] Marks = [1, 2, 3, 5, 8, 10, 15, 20, 30, 45, 60, 120, 240, 480, 720, 1080, 1440];

    /// <summary>The stage that he fights in, counted over the whole road.</summary>
    internal static int Stage => (Data.p_stage.Continent_Id - 310101) * 1000 + (Data.p_stage.Chapter - 1) * 100 + Data.p_stage.Cur_Stage;

    public static IEnumerable<(string name, double value, string goal, bool ok)> Pace()
    {
        using var fight = new FightClient();
        double monster = 0, stage = 0;
        // Zero means not yet, so the first event sets the time and later ones keep it.
        Events.AddListener(EVENT_TYPE.UNIT_DEAD, (_, _, _) => monster = monster == 0 ? fight.Game.Host.Clock.Real : monster);
        Events.AddListener(EVENT_TYPE.NEXT_STAGE, (_, _, _) => stage = stage == 0 ? fight.Game.Host.Clock.Real : stage);

        var player = new SimplePlayer(fight);
        int before = 0, bought = 0;
        foreach (int minute in Marks)
        {
            // Marks count from the start, so only the difference is played: from 10 to 15 that is
            // 300 seconds, with a pause of 10.
            player.Play((minute - before) * 60, pause: minute <= 10 ? 3 : minute <= 60 ? 10 : 60);
            string when = minute <= 60 ? $"after {minute} min" : $"after {minute / 60} h";
            (int least, int most) = minute switch { 5 => (26, 34), 8 => (46, 58), _ => (0, 0) };
            // Only minutes 5 and 8 have bounds; (0, 0) leaves the others merely reported.
            yield return most > 0 ? ($"{when}: stage", Stage, $"{least} to {most}", Stage >= least && Stage <= most) : ($"{when}: stage", Stage, "reported", true);
            yield return ($"{when}: gold a second", (double)BattleSceneManager.Ins.getGold, "reported", true);
            yield return ($"{when}: levels of equipment", Data.p_equip_list.Sum(piece => piece.equip_effect_level.Sum()), "reported", true);
            // Counts since the previous mark alone: at 45 the purchases after minute 30 are
            // divided by 15.
            yield return ($"{when}: purchases a minute", (double)(player.Purchases - bought) / (minute - before), "reported", true);
            if (minute == 5) yield return Most("longest wait for a purchase in 5 minutes", player.LongestWait, 15);
            if (minute == 60) yield return Most("longest wait for a purchase in an hour", player.LongestWait, 60);
            (before, bought) = (minute, player.Purchases);
        }
        yield return Most("seconds to the first beaten monster", monster, 3);
        yield return Most("seconds to the second stage", stage, 11);
    }
}
