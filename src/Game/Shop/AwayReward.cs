/*
 * Works out the reward for time away. Of turns seconds into kills, splits off the goldgias, prices
 * one kill of each kind with the player's bonuses, and lets Paid multiply by the counts. Find
 * rolls the drops, and Add merges them by item, as it does when two rewards are summed.
 */
using System.Numerics;

namespace Game;

/// <summary>What the hero earns while nobody watches: a kill every two seconds, for eight hours at most.</summary>
/// <param name="Kills">Monsters of both kinds.</param>
/// <param name="Finds">What they dropped, in the order of the first finds.</param>
public sealed record AwayReward(int Kills, BigInteger Elixir, BigInteger Gold, List<reward_item> Finds)
{
    const float Percent = 0.01f;

    public IReadOnlyList<reward_item> All { get; } = [new(Items.Elixir, Elixir, false), new(Items.Gold, Gold, false), .. Finds];

    /// <summary>What two absences have brought together.</summary>
    public static AwayReward operator +(AwayReward one, AwayReward other)
    {
        // A new list, because Add changes the list it is given and the finds of the first reward
        // must stay as they are.
        List<reward_item> finds = [.. one.Finds];
        foreach (reward_item find in other.Finds) Add(finds, find.Item_Id, find.Item_Count);
        return new(one.Kills + other.Kills, one.Elixir + other.Elixir, one.Gold + other.Gold, finds);
    }

    public static AwayReward Of(int seconds, BigInteger goldPerSecond)
    {
        // The time is capped before the division, and an odd second is lost: 61 seconds make 30
        // kills.
        int kills = Math.Min(seconds, FightRule.LongestAway) / 2;
        int goldGias = Part(kills, OPTION.GOLDGIA_APPEAR_UP), others = kills - goldGias;

        // Elixir for one ordinary kill: at stage 10 with 5 soul stones it is 2 * 10 + 5 - 2 = 23
        // before the bonus.
        BigInteger elixir = Num.MultiplyFloor(2 * Data.p_stage.Cur_Stage + SoulStones() - 2, Common.OptionValueSum(OPTION.ELIXIR_GET_UP));
        // Goldgia bonuses build on amounts that already hold the general bonus, so the two
        // multiply.
        BigInteger goldGiaElixir = Raised(elixir, OPTION.GOLDGIA_KILL_ELIXIR_UP);
        BigInteger gold = Raised(goldPerSecond, OPTION.MONSTER_KILL_GOLD_UP), goldGiaGold = Raised(gold, OPTION.GOLDGIA_KILL_GOLD_UP);
        if (BattleSceneManager.IsGoldBuffed) gold *= FightRule.GoldBuff;

        // Of 100 kills with 5 paid tenfold, Paid counts 100 + 9 * 5 = 145, since those 5 are
        // already in the 100 once.
        return new(kills,
            Paid(elixir, others, OPTION.GET_ELIXIR_10_MULTIPLY) + Paid(goldGiaElixir, goldGias, OPTION.GET_ELIXIR_10_MULTIPLY),
            Paid(gold, others, OPTION.GET_GOLD_10_MULTIPLY) + Paid(goldGiaGold, goldGias, OPTION.GET_GOLD_10_MULTIPLY),
            Find(kills));
    }

    /// <summary>What so many kills pay; a part of them, by a bonus, pays ten times.</summary>
    static BigInteger Paid(BigInteger each, int kills, OPTION tenfold) => each * (kills + 9 * Part(kills, tenfold));

    /// <summary>
    /// The option sum is read as a percentage and the result is cut to a whole number: 10 percent
    /// of 25 kills is 2. The cap keeps the part from exceeding the kills, so the count of the
    /// others can't go below zero.
    /// </summary>
    static int Part(int kills, OPTION option) => Math.Min(kills, (int)(Num.OptionValueConversionFloat(Common.OptionValueSum(option)) * kills * Percent));

    static BigInteger Raised(BigInteger amount, OPTION option) => Num.MultiplyRound(amount, Common.OptionValueSum(option));

    /// <summary>
    /// Without a matching stage entry the soul stones count as 0.
    /// </summary>
    static int SoulStones() =>
        Data.r_stage_list.Find(s => s.continent_id == Data.p_stage.Continent_Id && s.chapter == Data.p_stage.Chapter)?.Get_Soulstone ?? 0;

    static List<reward_item> Find(int kills)
    {
        var finds = new List<reward_item>();
        // One roll for each kill; a roll without a drop adds nothing.
        for (; kills > 0; kills--)
            if (MonsterDrop.Roll(MonsterDrop.Away) is { } found) Add(finds, found.Reward_id, found.Count);
        return finds;
    }

    static void Add(List<reward_item> finds, int item, BigInteger count)
    {
        // A known item keeps its place and only its count grows, which preserves the order of
        // first finds.
        int known = finds.FindIndex(f => f.Item_Id == item);
        if (known < 0) finds.Add(new(item, count, false));
        else finds[known] = new(item, finds[known].Item_Count + count, false);
    }
}
