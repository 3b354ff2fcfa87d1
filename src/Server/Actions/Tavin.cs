/*
 * Sells the hero's levels in steps against gold; the client sends the level it started from, so a
 * repeated request pays only for levels still missing.
 */
using System.Numerics;
using Model;

namespace Server;

static partial class TavinActions
{
    /// <summary>Sells levels of the hero. A lost answer is made good as with quests.</summary>
    public static Reply LevelUp(Session s, Row keys)
    {
        int before = keys.Int("tavin_level"), step = keys.Int("levelUp");
        var hero = s.Get("p_tavin");
        if (step is not (1 or 10 or 100) || before < 1 || before > hero.Int("tavin_level") || before + step > HighestLevel(s)) return Reply.Refused();
        // With before 10 and step 10, a hero at 10 pays for ten levels; if he already stands at
        // 20, level stays 20 and none are left to pay.
        int now = hero.Int("tavin_level"), level = Math.Max(now, before + step);
        var price = Num.SumPrices(s.World.r_tavin_level.CostAt(now), s.World.r_tavin_level.add_gold_rate, s.Option(State.OPTION.TAVIN_LEVEL_UP_COST_DOWN), level - now);
        if (!s.Pay(Items.Gold, price, keys.Big("gold"))) return Reply.Refused();

        s.Save(hero, ("tavin_level", level));
        return Reply.Ok()
            .With("r_tavin_level_cost", Prices.HeroLevel(s.World, level))
            .With("r_tavin_stat", Prices.HeroStat(s.World, ValueActions.EffectiveLevel(s)));
    }

    /// <summary>
    /// The bonus is capped as a BigInteger first, so the cast to int only sees a bounded number.
    /// </summary>
    static int HighestLevel(Session s)
    {
        var rule = s.World.r_tavin_level;
        return rule.max_level + (int)BigInteger.Min(Num.OptionValueConversionBigInt(s.Option(State.OPTION.TAVIN_MAX_LEVEL_UP)), rule.option_max_level);
    }
}
