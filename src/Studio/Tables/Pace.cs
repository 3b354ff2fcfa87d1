namespace Studio;

/// <summary>
/// The few numbers that decide how long the journey takes. Change them in steps of 2 %, first those of
/// <see cref="Strength"/>; everything else can be generous without harm.
/// </summary>
static class Pace
{
    public const int StagesInChapter = 100, FirstLand = 1000;

    /// <summary>Power of ten by which stage <paramref name="n"/> (counted over the whole road) outdoes the very first.
    /// The 4.38 rules the first week, the 0.00162 the months after it. The 0.51 spreads the first land: the lower, the harder is its beginning.</summary>
    public static double Growth(double n) => n < FirstLand ? Road(FirstLand) * Math.Pow(n / FirstLand, 0.51) : Road(n);

    static double Road(double n) => 4.38 * Math.Log10(1 + n / 5.5) + 0.00162 * n;

    /// <summary>Hit points of a boss at stage <paramref name="n"/>, from 0.</summary>
    public static double Strength(double n) => 150 * Math.Pow(10, Growth(n));

    /// <summary>What a quest's next level costs and pays, compared with the one before: each is to be felt. A hundred levels outdo the first
    /// twenty thousand times.</summary>
    public const double QuestCostGrowth = 1.16, QuestRewardGrowth = 1.105;

    /// <summary>Seconds of its own bare income that the first level of each quest costs: the clock of the gold economy. From the 15th on
    /// most players have the purse that makes monsters pay four times as much.</summary>
    public static readonly int[] QuestWait =
    [
        5, 6, 10, 20, 60, 550, 880, 1400, 2200, 3500, 5500, 7700, 11000, 16000, 29000,
        57000, 110000, 170000, 220000, 290000, 360000, 460000, 570000, 730000, 950000, 1200000, 1500000, 1800000, 2300000, 2900000,
    ];

    /// <summary>Gold for the first level of each quest: the first five stand close together, then each costs thirty times the one before.</summary>
    public static double QuestCost(int quest) => quest < 5 ? new[] { 200, 1000, 5000, 30000, 200000 }[quest] : 150000 * Math.Pow(30, quest - 4);

    /// <summary>Dia for one summon. Ten cost 9.5 times as much, thirty 27 times.</summary>
    public const double Summon = 40;

    /// <summary>Experience for a monster of a chapter, counted from 0. It grows so fast that somebody who is seldom there isn't far behind.</summary>
    public static int MonsterExp(int chapter) => 10 + 5 * chapter;

    /// <summary>Experience that some account levels take; between them it grows evenly in digits. Level 100 opens explore and arena on the first
    /// evening, 150 hide-out and expedition on the second, for the quickest when they have ended all goals, 200 the guild after three weeks.</summary>
    static readonly (int Level, double Exp)[] LevelExp =
        [(1, 30), (20, 55), (50, 200), (100, 400), (150, 550), (156, 30000), (175, 130000), (200, 135000), (250, 135000), (1000, 4_850_000)];

    /// <summary>Total experience at which an account level begins.</summary>
    public static double AccountExp(int level) => Enumerable.Range(1, level - 1).Sum(TakenBy);

    static double TakenBy(int level)
    {
        int next = Array.FindIndex(LevelExp, 1, e => e.Level >= level);
        ((int Level, double Exp) from, (int Level, double Exp) to) = (LevelExp[next - 1], LevelExp[next]);
        return from.Exp * Math.Pow(to.Exp / from.Exp, Math.Log((double)level / from.Level) / Math.Log((double)to.Level / from.Level));
    }

    /// <summary>Power of ten of the hero's hit points on entering each land; the expedition's bosses strike accordingly.</summary>
    public static readonly double[] HeroHp = [3.6, 10.3, 11.3, 13, 14, 15.1, 16, 17.2, 17.9, 18.9, 20];
}
