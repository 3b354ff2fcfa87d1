/*
 * Times the opening of ten tab pages in a running game that was given relics of level 50. Openings
 * goes through the whole list 20 times and lets Open do each page: close everything, start the
 * watch, open the parent screen, click the tab and step the host once. The first round is reported
 * by itself, and the quickest of the later rounds is held to the frame limit.
 */
using System.Diagnostics;

namespace Tests;

/// <summary>What opening a page of a tab costs.</summary>
public static class TabMeasures
{
    const int Rounds = 20;
    const double Frame = 16.7;

    static readonly string[] Pages =
    [
        "TavinInfo/Button/Level", "TavinInfo/Button/Enhance", "TavinInfo/Button/Skill", "TavinInfo/Button/Expedition", "TavinEquip/Button/Equip", "TavinEquip/Button/Costume",
        "BottomUI/Button/ButtonQuest", "BottomUI/Button/ButtonFriend", "BottomUI/Button/ButtonOoparts", "Relics/Button/Ancient",
    ];

    /// <summary>Milliseconds of the step in which a page opens, the first time and the quickest later one.</summary>
    public static IEnumerable<(string name, double value, string goal, bool ok)> Openings()
    {
        using PlayTest test = PlayTest.Start();
        foreach (r_treasure relic in PlayTest.World.r_treasure_list) test.Give("p_treasure", relic.treasure_id, ("level", 50));
        using var fight = new FightClient(test);
        fight.Run(3);
        double[] first = new double[Pages.Length], later = new double[Pages.Length];
        for (int round = 0; round < Rounds; round++)
            for (int i = 0; i < Pages.Length; i++)
            {
                double time = Open(fight.Game.Host, Pages[i]);
                // Zero in later means that no time is there yet, so round 1 stores its time as it
                // is; Math.Min alone would keep the zero.
                if (round == 0) first[i] = time;
                else later[i] = later[i] == 0 ? time : Math.Min(later[i], time);
            }
        for (int i = 0; i < Pages.Length; i++)
        {
            yield return ($"{Pages[i]} first, ms", first[i], "report", true);
            yield return EngineMeasures.Most($"{Pages[i]} again, ms", later[i], Frame);
        }
    }

    static double Open(Host host, string page)
    {
        Node button = Scene.uiManager!.Child(page);
        Scene.uiManager.AllClose();
        host.Step();
        long begun = Stopwatch.GetTimestamp();
        // Pages within these three screens get their parent opened before the click, and that
        // opening counts in the time; the BottomUI pages are clicked directly.
        if (page.StartsWith("TavinInfo", StringComparison.Ordinal)) Scene.uiManager.SaveInfoOpen();
        if (page.StartsWith("TavinEquip", StringComparison.Ordinal)) Scene.uiManager.EquipOpen();
        if (page.StartsWith("Relics", StringComparison.Ordinal)) Scene.uiManager.RelicsOpen();
        button.Clicked!(button);
        host.Step();
        return Stopwatch.GetElapsedTime(begun).TotalMilliseconds;
    }
}
