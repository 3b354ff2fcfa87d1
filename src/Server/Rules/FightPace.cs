using System.Numerics;
using Model;
using static Model.State;

namespace Server;

/// <summary>What a whole day of fights brings this player, without a pause and with everything that can be had for it.</summary>
sealed class FightPace
{
    const int Day = 24 * 60 * 60;

    readonly Session s;
    readonly r_stage chapter;
    readonly int stage, others;
    readonly float walk;

    public FightPace(Session s)
    {
        this.s = s;
        (chapter, stage) = Road.Place(s.World, Road.Furthest(s));
        others = Math.Max(0, chapter.field - 1 - Num.OptionValueConversionInt(s.Option(OPTION.MONSTER_APPEAR_REDUCE)));
        int speed = s.Get("p_tavin").Int("move_speed") + Num.OptionValueConversionInt(s.Option(OPTION.MOVE_SPEED_UP) + s.Option(OPTION.ANIMARISE_MOVE_SPEED_UP));
        walk = FightRule.WalkTime(speed, isBuffed: true);
    }

    /// <summary>Monsters who follow each other as fast as he can walk.</summary>
    public int KillsIn(int seconds) => (int)(seconds / walk);

    public int Kills => KillsIn(Day);

    /// <summary>Each stage has a boss and some others.</summary>
    public BigInteger Stages => Kills / (others + 1);

    public BigInteger Experience => (BigInteger)Kills * chapter.get_account_exp;

    public BigInteger Gold
    {
        get
        {
            var income = BigInteger.Max(1, Income(s)); // a night without quests pays 1 a kill
            return Num.MultiplyFloor(Day * income + FightRule.GoldBuff * Paid(KillPay.Gold(income, s.Option)), s.World.r_hot_time_list.Max(hot => hot.increase_value1));
        }
    }

    public BigInteger Elixir => Num.MultiplyFloor(Paid(KillPay.Elixir(chapter, stage, s.Option)), s.World.r_hot_time_list.Max(hot => hot.increase_value2));

    /// <summary>The gold that the player's quests bring in a second.</summary>
    public static BigInteger Income(Session s)
    {
        var levels = s.Rows("p_quest").ToDictionary(q => q.Int("quest_id"), q => q.Int("quest_level"));
        return FightRule.QuestIncome(from quest in s.World.r_quest_list
                                     let level = levels.GetValueOrDefault(quest.quest_id)
                                     where level > 0
                                     select (quest, quest.RewardAt(level)), s.Option);
    }

    /// <summary>All kills, with the usual luck.</summary>
    BigInteger Paid(KillPay pay)
    {
        var golden = Num.MultiplyFloor(pay.GoldGia, s.Option(OPTION.GOLDGIA_APPEAR_UP)) - pay.GoldGia;
        return Num.MultiplyFloor(Kills * (pay.Boss + others * (pay.Monster + golden)) / (others + 1), 1 + (FightRule.Tenfold - 1) * Math.Min(100, pay.Tenfold) / 100);
    }
}
