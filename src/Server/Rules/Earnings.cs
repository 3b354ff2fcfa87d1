using System.Numerics;
using Model;
using static Model.State;

namespace Server;

/// <summary>
/// The most that a player can have earned. His game reports its fights by itself; the tables, the time and what he owns say how much of that
/// can be true. What is above it is cut off, without a word: the game finds the true totals in the next answers. Who plays honestly stays
/// below half of it, which <c>./measure journey</c> watches.
/// </summary>
static partial class Earnings
{
    /// <summary>What is measured beside items.</summary>
    public const int Experience = 1, Stages = 2, Strength = 3;

    const int Day = 24 * 60 * 60;

    /// <summary>Seconds before the last report that still count: more than the longest time away, which may be paid twice, later on.</summary>
    const int Away = FightRule.LongestAway + 1200;

    /// <summary>The same for what only fights bring. The line may have been slow.</summary>
    const int Late = 1800;

    /// <summary>Finds come in waves. The time in which a kill a second brings so many of a kind still counts.</summary>
    const int Lucky = 7;

    /// <summary>How much of a gain of gold or elixir counts.</summary>
    public static BigInteger Cut(Session s, int item, BigInteger gained) => Cut(s, item, gained, item == Items.Gold ? pace => pace.Gold : pace => pace.Elixir, Away);

    /// <summary>What a gift or an offer is worth. Of gold, amounts are seconds of income.</summary>
    public static BigInteger Worth(Session s, int item, BigInteger amount) =>
        item == Items.Gold && amount > 0 && amount < int.MaxValue ? BigInteger.Max(amount, FightRule.GoldOf((int)amount, FightPace.Income(s), s.Option)) : amount;

    /// <summary>How many of a find count.</summary>
    public static BigInteger Cut(Session s, r_offline_reward find, BigInteger found)
    {
        double chance = s.World.r_drop_rate_list.Max(r => r.drop_rate) * find.percentage / 10_000;
        return Cut(s, find.reward_id, found, pace => (BigInteger)Math.Ceiling(chance * pace.Kills * find.count), Math.Max(Away, (long)(Lucky / chance)));
    }

    /// <summary>How many new kills count for missions.</summary>
    public static BigInteger CutKills(Session s, BigInteger kills) => Cut(s, MissionId.KillsToday, kills, pace => pace.Kills, Late);

    /// <summary>How much new experience of the account counts.</summary>
    public static long CutExperience(Session s, long gained) => (long)Cut(s, Experience, gained, pace => pace.Experience, Late);

    /// <summary>The account level that this experience gives at most. A guild's treasure brings each one nearer that comes after the guild has opened.</summary>
    public static int HighestLevel(Session s, long experience)
    {
        int nearer = Guild.Of(s, s.Uid)?.Treasures.Find(t => t.treasure_id == p_account.ExpTreasure)?.treasure_value ?? 0;
        return s.World.r_account_level_list.FindLast(level => level.account_exp - (level.account_lv > b_guild_system.FirstLevel ? nearer : 0) <= experience)!.account_lv;
    }

    /// <summary>How many new stages count. There must have been the time for them, and a hero who can beat their bosses.</summary>
    public static int CutStages(Session s, int passed)
    {
        if (s.Server.TrustsGames || passed <= 0) return passed;
        int before = Road.Furthest(s);
        return (int)Cut(s, Stages, Math.Min(passed, Reach(s, before + passed) - before), pace => pace.Stages, Late);
    }

    /// <summary>How many golems can have been met in a visit.</summary>
    public static long CutGolems(Session s, r_dungeon quarry, long golems)
    {
        if (s.Server.TrustsGames) return golems;
        int most = MostGolems(s, quarry);
        s.Server.Achieved?.Invoke(Items.GolemTicket, (double)golems / most);
        return Math.Min(golems, most);
    }

    /// <summary>The player enters a quarry. His game reports each golem at once.</summary>
    public static void SeeVisit(Session s, r_dungeon quarry)
    {
        if (s.Server.TrustsGames) return;
        See(s, [MissionId.GolemVisits], 1);
        See(s, [MissionId.GolemKills], MostGolems(s, quarry));
    }

    static int MostGolems(Session s, r_dungeon quarry) => new FightPace(s).KillsIn(FightPay.SecondsOf(quarry, s.Option(OPTION.GOLEM_DUNGEON_TIME_UP)));

    /// <param name="perDay">The most that a day brings.</param>
    /// <param name="spare">Seconds before the last report that still count.</param>
    static BigInteger Cut(Session s, int kind, BigInteger gained, Func<FightPace, BigInteger> perDay, long spare)
    {
        if (s.Server.TrustsGames) return gained;
        var earned = s.FindOrNew("s_earned", kind);
        var rate = perDay(new(s));
        DateTime earliest = s.Now.AddSeconds(-spare), paid = earned.Date("paid_until");
        // Who is new has the spare time too. What lies ahead was written while the clock was wrong.
        if (paid == default || paid > s.Now) paid = earliest;
        s.Server.Earned?.Invoke(kind, SecondsFor(gained, rate), spare);
        gained = BigInteger.Min(gained, (BigInteger)(s.Now - paid).TotalSeconds * rate / Day);
        paid = paid.AddSeconds(SecondsFor(gained, rate));
        s.Save(earned, ("paid_until", paid < earliest ? earliest : paid));
        return gained;
    }

    static double SecondsFor(BigInteger amount, BigInteger perDay) =>
        amount.Sign <= 0 ? 0 : perDay.IsZero ? double.PositiveInfinity : Math.Exp(BigInteger.Log(amount) - BigInteger.Log(perDay)) * Day;
}
