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
        if (!s.Pay(Items.Gold, 0, keys.Big("gold"))) return Reply.Refused();

        int level = Math.Max(hero.Int("tavin_level"), before + step);
        s.Save(hero, ("tavin_level", level));
        return Reply.Ok()
            .With("r_tavin_level_cost", Prices.HeroLevel(s.World, level))
            .With("r_tavin_stat", Prices.HeroStat(s.World, ValueActions.EffectiveLevel(s)));
    }

    static int HighestLevel(Session s)
    {
        var rule = s.World.r_tavin_level;
        return rule.max_level + (int)BigInteger.Min(Num.OptionValueConversionBigInt(s.Option(State.OPTION.TAVIN_MAX_LEVEL_UP)), rule.option_max_level);
    }
}
