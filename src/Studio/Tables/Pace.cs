namespace Studio;

/// <summary>
/// The few numbers that decide how long the journey takes. Change them in steps of 2 %, first those of
/// <see cref="Strength"/>; everything else can be generous without harm.
/// </summary>
static class Pace
{
    public const int StagesInChapter = 100;

    /// <summary>Power of ten by which stage <paramref name="n"/> (counted over the whole road) outdoes the very first.
    /// The 3.86 rules the first week, the 0.00165 the months after it.</summary>
    public static double Growth(double n) => 3.86 * Math.Log10(1 + n / 5.5) + 0.00165 * n;

    /// <summary>Hit points of a boss at stage <paramref name="n"/>, from 0.</summary>
    public static double Strength(double n) => 150 * Math.Pow(10, Growth(n));

    /// <summary>Seconds of its own bare income that the first level of each quest costs: the clock of the gold economy. From the 15th on
    /// most players have the purse that makes monsters pay four times as much.</summary>
    public static readonly int[] QuestWait =
    [
        6, 4, 6, 12, 40, 250, 400, 630, 1000, 1600, 2500, 3500, 5000, 7100, 13000,
        26000, 51000, 76000, 99000, 132000, 165000, 210000, 260000, 330000, 430000, 530000, 660000, 820000, 1050000, 1300000,
    ];

    /// <summary>Gold for the first level of each quest: the first five stand close together, then each costs thirty times the one before.</summary>
    public static double QuestCost(int quest) => quest < 5 ? new[] { 100, 400, 2000, 15000, 150000 }[quest] : 150000 * Math.Pow(30, quest - 4);

    /// <summary>Dia for one summon. Ten cost 9.5 times as much, thirty 27 times.</summary>
    public const double Summon = 40;

    /// <summary>Experience for a monster of a chapter, counted from 0. It grows so fast that somebody who is seldom there isn't far behind.</summary>
    public static int MonsterExp(int chapter) => 10 + 5 * chapter;

    /// <summary>Total experience at which an account level begins. Level 100 opens explore and arena, 150 hide-out and expedition, 200 the guild.</summary>
    public static double AccountExp(int level) => 40 * (level - 1) + 0.0104 * Math.Pow(level - 1, 3.7);

    /// <summary>Power of ten of the hero's hit points on entering each land; the expedition's bosses strike accordingly.</summary>
    public static readonly double[] HeroHp = [3.6, 10.3, 11.3, 13, 14, 15.1, 16, 17.2, 17.9, 18.9, 20];
}
