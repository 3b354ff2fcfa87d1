using System.Numerics;
using Game;
using Model;
using static Game.Here;

namespace Tests;

/// <summary>Half a year of three players, through the real game and the real server: day by day where each is and what he could do.</summary>
public static class JourneyMeasures
{
    const int Days = 180, Month = 30;

    /// <summary>How far a day may lie from the planned one.</summary>
    const double Tolerance = 0.25;

    /// <summary>How somebody plays, and when he is meant to be where.</summary>
    /// <param name="Left">Hours that he leaves the game open after his last visit, by the day of the week.</param>
    /// <param name="Night">The longest time without a new stage in the first month, in hours.</param>
    /// <param name="Lands">The full days until he reaches lands 2, 5 and 10.</param>
    /// <param name="Levels">The same for his account's levels 100, 150 and 200.</param>
    sealed record Habit(string Name, double Minutes, int Visits, double[] Left, double Night, int[] Lands, int[] Levels);

    public static IEnumerable<(string name, double value, string goal, bool ok)> JourneySteady() =>
        Live(new("steady", 8, 2, [0, 3, 0, 3, 0, 4, 0], 17, [5, 24, 106], [5, 12, 22]));

    public static IEnumerable<(string name, double value, string goal, bool ok)> JourneyKeen() =>
        Live(new("keen", 15, 4, [6, 6, 6, 6, 6, 6, 6], 17, [3, 16, 81], [2, 5, 9]));

    public static IEnumerable<(string name, double value, string goal, bool ok)> JourneyLazy() =>
        Live(new("lazy", 6, 1, [0, 0, 0, 0, 0, 2, 0], 24, [12, 44, 152], [12, 26, 47]));

    static IEnumerable<(string name, double value, string goal, bool ok)> Live(Habit habit)
    {
        using PlayTest test = PlayTest.Start(at: new DateTime(2026, 5, 18, 8, 0, 0));
        SimplePlayer? player = null;
        DateTime begin = test.Now, progress = begin;
        double wall = 0;
        int best = 0, fewest = int.MaxValue;
        var due = new Queue<(string What, Func<bool> IsReached, int Days)>(habit.Lands.Zip([2, 5, 10]).Select(land =>
            ($"land {land.Second}", (Func<bool>)(() => best > (land.Second - 1) * 1000), land.First)).Concat(habit.Levels.Zip([100, 150, 200]).Select(level =>
            ($"account level {level.Second}", (Func<bool>)(() => Data.p_account.Player_Level >= level.Second), level.First))));

        for (int day = 1; day <= Days; day++)
        {
            int bought = 0;
            for (int visit = 0; visit < habit.Visits; visit++)
            {
                DateTime time = begin.AddDays(day - 1).AddHours(14.0 / habit.Visits * visit);
                if (test.Now < time) test.Now = time;
                using var fight = new FightClient(test);
                Events.AddListener(EVENT_TYPE.NEXT_STAGE, (_, _, _) => Progress());
                player ??= new(fight);
                int before = player.Purchases;
                player.Arrive(fight);
                player.Play(habit.Minutes * 60, pause: day == 1 && visit == 0 ? 3 : 20);
                bought += player.Purchases - before;
                fewest = Math.Min(fewest, player.Purchases - before);
                if (visit < habit.Visits - 1) continue;

                fight.Run(habit.Left[(day - 1) % 7] * 3600);
                for (int i = due.Count; i > 0; i--)
                {
                    var mark = due.Dequeue();
                    if (!mark.IsReached()) due.Enqueue(mark);
                    else yield return Within($"{habit.Name}: days to {mark.What}", day - 1, mark.Days);
                }
                yield return ($"{habit.Name}, day {day}: {Standing()}, {bought} purchases; stage", best, "reported", true);
            }
            if (day == Month) yield return EngineMeasures.Most($"{habit.Name}: longest hours without a new stage in a month", wall, habit.Night * (1 + Tolerance));
        }
        foreach (var (what, _, days) in due) yield return ($"{habit.Name}: {what} not reached in days", Days, $"{days}", false);
        yield return EngineMeasures.Least($"{habit.Name}: purchases in the poorest visit", fewest, 1);

        void Progress()
        {
            if (Stage <= best) return;
            wall = Math.Max(wall, (test.Now - progress).TotalHours);
            (best, progress) = (Stage, test.Now);
        }
    }

    static (string name, double value, string goal, bool ok) Within(string name, int days, int planned)
    {
        // The first days are too short to be told apart more finely.
        double room = Math.Max(1, planned * Tolerance);
        return (name, days, $"{planned - room:0.#} to {planned + room:0.#}", Math.Abs(days - planned) <= room);
    }

    /// <summary>What he has grown to, and what lies in his purse.</summary>
    static string Standing()
    {
        p_tavin hero = Data.p_tavin;
        string purse = string.Join(" ", Data.item_list.Values.Where(item => item.AmountList > 0 && item.item_id != Items.Gold)
            .OrderBy(item => item.item_id).Select(item => $"{item.item_id - 710000}:{Short(item.AmountList)}"));
        return $"account {Data.p_account.Player_Level}, hero {hero.tavin_level} +{hero.tavin_enhance} *{hero.tavin_evolution}, {Short(BattleSceneManager.Ins.getGold)} gold/s, "
            + $"{Data.p_unit_list.Count} companions, {Data.p_treasure_list.Count} relics, {Data.p_equip_list.Count}+{Data.p_equip_remodeling_list.Count} equipment, "
            + $"{Data.p_costume_list.Count} costumes, {Data.p_quest_list.Count} quests, purse {purse}";
    }

    static string Short(BigInteger amount) => amount < 100_000 ? $"{amount}" : $"{(double)amount:0.0e0}";

    /// <summary>The stage that he fights in, counted over the whole road.</summary>
    static int Stage => (Data.p_stage.Continent_Id - 310101) * 1000 + (Data.p_stage.Chapter - 1) * 100 + Data.p_stage.Cur_Stage;
}
