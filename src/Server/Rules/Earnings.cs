using System.Numerics;
using Model;
using static Model.State;

namespace Server;

/// <summary>
/// The most that a player can have earned. His game reports its fights by itself; the tables, the time and what he owns say how much of that
/// can be true. What is above it is cut off, without a word. Who plays honestly stays below half of it: <c>./measure journey</c> shows by how much.
/// </summary>
static class Earnings
{
    /// <summary>What is counted beside items.</summary>
    public const int Experience = 1, Stages = 2, Strength = 3;

    const int Day = 24 * 60 * 60;

    /// <summary>Seconds before the last report that still count: more than the longest time away, which may be paid twice, later on.</summary>
    const int Away = 30_000;

    /// <summary>The same for what is earned in fights alone. The line was slow, and luck comes in waves.</summary>
    const int Late = 1800;

    /// <summary>So many finds of a kind may come all at once.</summary>
    const int Lucky = 20;

    /// <summary>More than the fastest hero lands.</summary>
    const int HitsASecond = 5;

    /// <summary>How much of a gain of gold or elixir counts.</summary>
    public static BigInteger Cut(Session s, int item, BigInteger gained) => Cut(s, item, gained, item == Items.Gold ? GoldADay(s) : ElixirADay(s), Away);

    /// <summary>How many of a find count.</summary>
    public static BigInteger Cut(Session s, r_offline_reward find, BigInteger found)
    {
        double chance = s.World.r_drop_rate_list.Max(r => r.drop_rate) * find.percentage / 10_000, finds = chance * KillsADay(s);
        return Cut(s, find.reward_id, found, (BigInteger)Math.Ceiling(finds * find.count), Math.Max(Away, (long)(Lucky * Day / finds)));
    }

    /// <summary>How much new experience of the account counts.</summary>
    public static BigInteger CutExperience(Session s, BigInteger gained) => Cut(s, Experience, gained, KillsADay(s) * (BigInteger)Road.Place(s.World, Road.Furthest(s)).Chapter.get_account_exp, Late);

    /// <summary>The account level that this experience gives at most. A guild's treasure brings each one nearer.</summary>
    public static int HighestLevel(Session s, long experience)
    {
        int nearer = Guild.Of(s, s.Uid)?.Treasures.Find(t => t.treasure_id == p_account.ExpTreasure)?.treasure_value ?? 0;
        return s.World.r_account_level_list.FindLast(level => level.account_exp <= experience + nearer)!.account_lv;
    }

    /// <summary>How many of the new stages count: there must have been the time, and their bosses fall only to who is strong enough.</summary>
    public static int CutStages(Session s, int passed)
    {
        if (passed <= 0) return passed;
        int before = Road.Furthest(s);
        return (int)Cut(s, Stages, Math.Min(passed, Reach(s, before + passed) - before), KillsADay(s) / Fights(s), Late);
    }

    /// <summary>How many golems of both kinds can have been met in a visit.</summary>
    public static int CutGolems(Session s, r_dungeon quarry, int golems)
    {
        int most = (int)Kills(s, FightPay.SecondsOf(quarry, s.Option(OPTION.GOLEM_DUNGEON_TIME_UP)));
        s.Server.Earned?.Invoke(Items.GolemTicket, (double)golems / most, 0);
        return s.Server.TrustsGames ? golems : Math.Min(golems, most);
    }

    /// <summary>What a gift or an offer is worth. Of gold, amounts are seconds of income.</summary>
    public static BigInteger Worth(Session s, int item, BigInteger amount) =>
        item == Items.Gold && amount < int.MaxValue ? BigInteger.Max(amount, FightRule.GoldOf((int)amount, Income(s), s.Option)) : amount;

    /// <summary>Kills that follow each other as fast as this hero can walk.</summary>
    static long Kills(Session s, long seconds)
    {
        BigInteger faster = s.Option(OPTION.MOVE_SPEED_UP) + s.Option(OPTION.ANIMARISE_MOVE_SPEED_UP);
        return (long)(seconds / FightRule.WalkTime(s.Get("p_tavin").Int("move_speed") + Num.OptionValueConversionInt(faster), isBuffed: true));
    }

    static long KillsADay(Session s) => Kills(s, Day);

    /// <summary>Monsters of a stage, its boss included.</summary>
    static int Fights(Session s) =>
        Math.Max(1, Road.Place(s.World, Road.Furthest(s)).Chapter.field - Num.OptionValueConversionInt(s.Option(OPTION.MONSTER_APPEAR_REDUCE)));

    /// <summary>This stage, or the last one of the last chapter whose bosses the hero could beat if all his blows were the luckiest.</summary>
    static int Reach(Session s, int stage)
    {
        var damage = Num.MultiplyRound(HitsASecond * Luckiest(s), s.Option(OPTION.BOSS_HP_REDUCE));
        var (chapter, _) = Road.Place(s.World, stage);
        s.Server.Earned?.Invoke(Strength, Math.Exp(BigInteger.Log(HpOf(chapter)) - BigInteger.Log(chapter.boss_time * damage)), 0);
        int beyond = s.World.r_stage_list.FindIndex(r => HpOf(r) > r.boss_time * damage);
        return s.Server.TrustsGames || beyond < 0 ? stage : Math.Min(stage, s.World.r_stage_list.Take(Math.Max(1, beyond)).Sum(r => r.stage));

        static BigInteger HpOf(r_stage chapter) => chapter.foe_hp * BigInteger.Pow(1000, chapter.hp_mark);
    }

    /// <summary>The hero's strongest blow, with everything that may help him.</summary>
    static BigInteger Luckiest(Session s)
    {
        var hero = s.Get("p_tavin").To(row => new p_tavin(row));
        var blow = HeroGrowth.Attack((BigInteger)Prices.HeroStat(s.World, ValueActions.EffectiveLevel(s))["attack"]!,
            s.World.r_tavin_enhance, hero.tavin_enhance, s.World.r_tavin_evolution, hero.tavin_evolution, s.Option);
        blow = Num.MultiplyRound(blow, s.Option(OPTION.ADD_ATTACK));
        blow = Num.MultiplyRound(blow, (BigInteger)hero.critical_damage * Num.division + s.Option(OPTION.CRITICAL_DAMAGE_UP) + s.Option(OPTION.ANIMARISE_CRITICAL_DAMAGE_UP));
        blow = Num.MultiplyRound(blow, s.Option(OPTION.FINAL_CRITICAL_DAMAGE_UP));
        blow = Num.MultiplyRound(blow, s.Option(OPTION.BLOW_DAMAGE_UP) + s.Option(OPTION.ANIMARISE_BLOW_DAMAGE_UP));
        return blow * 4; // a double blow, with the candy
    }

    static BigInteger Cut(Session s, int kind, BigInteger gained, BigInteger perDay, long spare)
    {
        if (s.Server.TrustsGames) return gained;
        var earned = s.FindOrNew("s_earned", kind);
        DateTime earliest = s.Now.AddSeconds(-spare), paid = earned.Date("paid_until");
        // Who is new has the spare time too. What lies ahead was written while the clock was wrong.
        if (paid == default || paid > s.Now) paid = earliest;
        s.Server.Earned?.Invoke(kind, Seconds(gained), spare);
        gained = BigInteger.Min(gained, (BigInteger)(s.Now - paid).TotalSeconds * perDay / Day);
        paid = paid.AddSeconds(Seconds(gained));
        s.Save(earned, ("paid_until", paid < earliest ? earliest : paid));
        return gained;

        double Seconds(BigInteger amount) => amount.Sign <= 0 ? 0 : perDay.IsZero ? double.PositiveInfinity : Math.Exp(BigInteger.Log(amount) - BigInteger.Log(perDay)) * Day;
    }

    static BigInteger GoldADay(Session s)
    {
        BigInteger income = Income(s), kills = FightRule.GoldBuff * OfKills(s, KillPay.Gold(income, s.Option));
        return Num.MultiplyFloor(Day * income + kills, s.World.r_hot_time_list.Max(hot => hot.increase_value1));
    }

    /// <summary>The last stage of a chapter pays more than the first of the next one.</summary>
    static BigInteger ElixirADay(Session s)
    {
        int furthest = Road.Furthest(s);
        var (chapter, stage) = Road.Place(s.World, furthest);
        var best = OfKills(s, KillPay.Elixir(chapter, stage, s.Option));
        if (furthest > stage && Road.Place(s.World, furthest - stage).Chapter is var before)
            best = BigInteger.Max(best, OfKills(s, KillPay.Elixir(before, before.stage, s.Option)));
        return Num.MultiplyFloor(best, s.World.r_hot_time_list.Max(hot => hot.increase_value2));
    }

    /// <summary>What a day of kills pays with the usual luck. Of each stage's monsters one is its boss.</summary>
    static BigInteger OfKills(Session s, KillPay pay)
    {
        int others = Fights(s) - 1;
        var stage = pay.Boss + others * pay.Monster + Num.MultiplyFloor(others * pay.GoldGia, s.Option(OPTION.GOLDGIA_APPEAR_UP)) - others * pay.GoldGia;
        return Num.MultiplyFloor(KillsADay(s) / (others + 1) * stage, 1 + (FightRule.Tenfold - 1) * Math.Min(100, pay.Tenfold) / 100);
    }

    static BigInteger Income(Session s)
    {
        var levels = s.Rows("p_quest").ToDictionary(q => q.Int("quest_id"), q => q.Int("quest_level"));
        return FightRule.QuestIncome(from quest in s.World.r_quest_list
                                     let level = levels.GetValueOrDefault(quest.quest_id)
                                     where level > 0
                                     select (quest, quest.RewardAt(level)), s.Option);
    }
}
