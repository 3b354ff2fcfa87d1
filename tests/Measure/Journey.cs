using System.Numerics;

namespace Tests;

/// <summary>How somebody plays, and when he is meant to be where.</summary>
/// <param name="Minutes">The length of a visit.</param>
/// <param name="Visits">How many there are a day.</param>
/// <param name="Left">Hours that he leaves the game open after his last visit, by the day of the week.</param>
/// <param name="Night">The longest time without a new stage in the first month, in hours.</param>
/// <param name="Lands">The days until he reaches lands 2, 5 and 10.</param>
/// <param name="Levels">The same for his account's levels 100, 150 and 200.</param>
sealed record Habit(string Name, double Minutes, int Visits, double[] Left, double Night, int[] Lands, int[] Levels);

/// <summary>One player's months, at a server of his own and with one course of luck.</summary>
sealed class Journey : IDisposable
{
    const int EmptyBox = 710223;

    readonly Habit habit;
    readonly int luck;
    readonly PlayTest test;
    readonly Dictionary<int, (BigInteger Amount, int Day)> purse = [];
    SimplePlayer? player;
    DateTime progress = Begin;

    public Journey(Habit habit, int luck)
    {
        (this.habit, this.luck) = (habit, luck);
        test = PlayTest.Start(at: Begin, luck: luck, shared: true);
        Honesty = new(test);
    }

    /// <summary>What a stricter server would have left him.</summary>
    public Honesty Honesty { get; }

    static DateTime Begin => new(2026, 5, 18, 8, 0, 0);

    /// <summary>Days that are over.</summary>
    public int Day { get; private set; }

    /// <summary>The furthest stage that he has fought in, counted over the whole road.</summary>
    public int Best { get; private set; }

    /// <summary>The longest time without a new stage, in hours.</summary>
    public double Wall { get; private set; }

    /// <summary>Purchases of this day, and of the visit that had the fewest.</summary>
    public int Bought { get; private set; }

    /// <inheritdoc cref="Bought"/>
    public int Fewest { get; private set; } = int.MaxValue;

    /// <summary>The days, with their fraction, until he reached each land and account level.</summary>
    public Dictionary<int, double> Lands { get; } = [];

    /// <inheritdoc cref="Lands"/>
    public Dictionary<int, double> Levels { get; } = [];

    /// <summary>How he stands after the last visit.</summary>
    public string Standing { get; private set; } = "";

    /// <summary>How he has grown, visit by visit.</summary>
    public List<string> Growth { get; } = [];

    /// <summary>What has lain in his purse for so many days without being spent.</summary>
    public IEnumerable<int> Idle(int days) => purse.Where(held => held.Value.Amount > 0 && Day - held.Value.Day >= days).Select(held => held.Key);

    public void LiveThroughDay()
    {
        Bought = 0;
        for (int visit = 0; visit < habit.Visits; visit++)
        {
            DateTime time = Begin.AddDays(Day).AddHours(14.0 / habit.Visits * visit);
            if (test.Now < time) test.Now = time;
            using var fight = new FightClient(test, luck: 1000 * luck + Day * habit.Visits + visit);
            Events.AddListener(EVENT_TYPE.NEXT_STAGE, (_, _, _) => Note());
            player ??= new(fight);
            int before = player.Purchases;
            CountPurse();
            player.Arrive(fight);
            CountPurse();
            player.Play(habit.Minutes * 60, pause: Day == 0 && visit == 0 ? 3 : 20);
            CountPurse();
            int bought = player.Purchases - before;
            (Bought, Fewest) = (Bought + bought, Math.Min(Fewest, bought));
            if (visit == habit.Visits - 1) fight.Run(habit.Left[Day % 7] * 3600);
            Note();
            Standing = Describe();
            Growth.Add(Grown.Row(Best, (test.Now - Begin).TotalDays));
        }
        Day++;
    }

    void Note()
    {
        double days = (test.Now - Begin).TotalDays;
        int stage = (Data.p_stage.Continent_Id - 310101) * 1000 + (Data.p_stage.Chapter - 1) * 100 + Data.p_stage.Cur_Stage;
        for (int level = Data.p_account.Player_Level / 50 * 50; level > 0 && Levels.TryAdd(level, days); level -= 50) { }
        if (stage <= Best) return;
        Wall = Math.Max(Wall, (test.Now - progress).TotalHours);
        (Best, progress) = (stage, test.Now);
        Lands.TryAdd((stage - 1) / 1000 + 1, days);
    }

    // Gold comes and goes all the time, guild coins are the guild's, and an empty box is a keepsake.
    void CountPurse()
    {
        foreach (p_item item in Data.item_list.Values)
        {
            if (item.item_id is Items.Gold or Items.GuildCoin or EmptyBox) continue;
            bool isSpent = !purse.TryGetValue(item.item_id, out var known) || known.Amount.IsZero || item.AmountList < known.Amount || player!.Used.Remove(item.item_id);
            purse[item.item_id] = (item.AmountList, isSpent ? Day : known.Day);
        }
    }

    /// <summary>What he has grown to, and what lies in his purse.</summary>
    string Describe()
    {
        p_tavin hero = Data.p_tavin;
        string held = string.Join(" ", purse.Where(item => item.Value.Amount > 0).OrderBy(item => item.Key).Select(item => $"{item.Key - 710000}:{Short(item.Value.Amount)}"));
        return $"account {Data.p_account.Player_Level}, hero {hero.tavin_level} +{hero.tavin_enhance} *{hero.tavin_evolution}, attack {Short(BattleSceneManager.Ins.unitCtr_Player.GetBattleUnit()!.Attack)}, "
            + $"{Short(BattleSceneManager.Ins.getGold)} gold/s, {Data.p_quest_list.Count} quests, "
            + $"{Data.p_unit_list.Count} companions up to level {Data.p_unit_list.Values.Max(unit => unit.enhance_lv)}, {Data.p_unit_list.Values.Count(unit => unit.link == 1)} linked, "
            + $"{Data.p_treasure_list.Count} relics, {Data.p_equip_list.Count}+{Data.p_equip_remodeling_list.Count} equipment, {Data.p_costume_list.Count} costumes, {Data.p_build_effect_value_list.Sum(effect => effect.Build_Count)} buildings, expedition {Data.p_expedition.Expedition_Id}, purse {held}";
    }

    static string Short(BigInteger amount) => amount < 100_000 ? $"{amount}" : $"{(double)amount:0.0e0}";

    public void Dispose() => test.Dispose();
}
