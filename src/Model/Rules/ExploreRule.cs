using System.Numerics;

namespace Model;

/// <summary>How long explorations take and what they bring. The order of the steps counts: all of it is worked out in single precision.</summary>
public static class ExploreRule
{
    /// <summary>Account levels from which on there are explorations, and from which on more ways can be opened.</summary>
    public const int FirstLevel = 100, MoreLevel = 150;

    /// <summary>What another way costs, in dia.</summary>
    public const int WayPrice = 3000;

    /// <summary>Percent by which the buff shortens all ways.</summary>
    public const int BuffPercent = 25;

    const int Main = 1, Second = 2, Box = 3, Cake = 4;

    /// <summary>The two things that may be found besides.</summary>
    static readonly (int Item, int Kind)[] Finds = [(Items.RoadsideBox, Box), (Items.Cake, Cake)];

    /// <summary>Whether a companion may take this way: attackers the first, defenders the second, all the third.</summary>
    public static bool MayGo(r_unit unit, int explore_type) => explore_type is not (1 or 2) || unit.unit_class == explore_type;

    /// <summary>The plain length of a way in minutes.</summary>
    /// <param name="time">Which of the three lengths, from 0.</param>
    public static int Minutes(ReferenceData world, int time) => Row(world, Main).time[time];

    /// <summary>Seconds until he is back.</summary>
    /// <param name="shorter">The player's bonus on the time.</param>
    public static int Seconds(ReferenceData world, int time, BigInteger shorter, bool hasBuff)
    {
        float percent = Num.OptionValueConversionFloat(shorter);
        if (hasBuff) percent += BuffPercent;
        float part = percent * -0.01f + 1;
        return (int)MathF.Ceiling(part * (Minutes(world, time) * 60));
    }

    /// <summary>The memory stones that he brings.</summary>
    /// <param name="more">The player's bonus on them.</param>
    public static BigInteger Stones(ReferenceData world, r_unit unit, int level, int time, BigInteger more)
    {
        r_explore row = Row(world, Main);
        float stones = row.rare_weight[unit.rare_type - 1] * unit.rare_type * (row.lv_weight * level) * (row.time_weight[time] * (row.time[time] / 60));
        return Num.MultiplyFloor((int)MathF.Round(stones, MidpointRounding.ToEven), more);
    }

    /// <summary>The waffles that he brings.</summary>
    public static int Waffles(ReferenceData world, r_unit unit, int time) => (int)(Row(world, Second).rare_weight[unit.rare_type - 1] + Minutes(world, time) / 600);

    /// <summary>How often he finds something besides.</summary>
    /// <param name="luck">The player's bonus on it.</param>
    public static float FindPercent(BigInteger luck) => Num.OptionValueConversionFloat(luck) + 1;

    /// <summary>Draws what he finds besides; mostly nothing.</summary>
    /// <param name="luck">The player's bonus on the chance.</param>
    public static (int Item, int Count) Find(ReferenceData world, int time, BigInteger luck, Random random)
    {
        if (random.Next(1, 10_001) * 0.01f > FindPercent(luck)) return default;
        int item = Finds[random.Next(1, 101) <= 50 ? 0 : 1].Item;
        return (item, CountOf(world, time, item));
    }

    /// <summary>Whether that can have been found, or nothing was.</summary>
    public static bool CanFind(ReferenceData world, int time, int item, int count) =>
        item == 0 ? count == 0 : Finds.Any(find => find.Item == item) && CountOf(world, time, item) == count;

    static int CountOf(ReferenceData world, int time, int item) =>
        (int)MathF.Round(Row(world, Finds.First(find => find.Item == item).Kind).time_weight[time], MidpointRounding.ToEven);

    static r_explore Row(ReferenceData world, int kind) => world.r_explore_list.Find(row => row.reward_type == kind)!;
}
