using System.Globalization;
using System.Numerics;
using Model;
using static Model.State;

namespace Server;

// How far a hero can have come: to the first boss whom he couldn't beat in the time if all his blows were the luckiest.
static partial class Earnings
{
    /// <summary>More than the fastest hero lands.</summary>
    const int HitsASecond = 5;

    /// <summary>This stage, or the furthest one within reach.</summary>
    static int Reach(Session s, int stage)
    {
        double damage = BigInteger.Log(Num.MultiplyRound(HitsASecond * LuckiestBlow(s), s.Option(OPTION.BOSS_HP_REDUCE)));
        var (last, number) = Road.Place(s.World, stage);
        s.Server.Achieved?.Invoke(Strength, Math.Exp(Health(last, number - 1) - Damage(last)));
        var chapter = s.World.r_stage_list.FindLast(r => Health(r, 1) <= Damage(r)) ?? s.World.r_stage_list[0];
        double beaten = 1 + Math.Max(0, Damage(chapter) - Health(chapter, 1)) / Math.Log(chapter.hoe_hpup);
        return Math.Min(stage, Road.Number(s.World, chapter, 1 + (int)Math.Min(beaten, chapter.stage)));

        double Damage(r_stage place) => damage + Math.Log(place.boss_time);

        static double Health(r_stage place, int stage) => Math.Log(place.foe_hp) + place.hp_mark * Math.Log(1000) + (stage - 1) * Math.Log(place.hoe_hpup);
    }

    /// <summary>How many bosses of the expedition count: as many as he can have beaten in the time.</summary>
    public static int CutBosses(Session s, r_expedition step, int beaten)
    {
        if (s.Server.TrustsGames) return beaten;
        var health = BigInteger.Max(1, Num.ReduceValue(BigInteger.Parse(step.foe_hp, CultureInfo.InvariantCulture), s.Option(OPTION.EXPEDITION_MONSTER_HP_REDUCE)));
        var damage = step.battle_time * HitsASecond * Num.MultiplyRound(LuckiestBlow(s), s.Option(OPTION.EXPEDITION_FINAL_CRITICAL_DAMAGE_UP));
        s.Server.Achieved?.Invoke(Items.ExpeditionTicket, Math.Exp(BigInteger.Log(beaten * health) - BigInteger.Log(damage)));
        return (int)BigInteger.Min(beaten, damage / health);
    }

    static BigInteger LuckiestBlow(Session s)
    {
        var hero = s.Get("p_tavin").To(row => new p_tavin(row));
        var blow = HeroGrowth.Attack((BigInteger)Prices.HeroStat(s.World, ValueActions.EffectiveLevel(s))["attack"]!,
            s.World.r_tavin_enhance, hero.tavin_enhance, s.World.r_tavin_evolution, hero.tavin_evolution, s.Option);
        BigInteger[] raises =
        [
            s.Option(OPTION.ADD_ATTACK), hero.critical_damage * (BigInteger)Num.division + s.Option(OPTION.CRITICAL_DAMAGE_UP) + s.Option(OPTION.ANIMARISE_CRITICAL_DAMAGE_UP),
            s.Option(OPTION.FINAL_CRITICAL_DAMAGE_UP), s.Option(OPTION.BLOW_DAMAGE_UP) + s.Option(OPTION.ANIMARISE_BLOW_DAMAGE_UP),
        ];
        return 4 * raises.Aggregate(blow, Num.MultiplyRound); // it is a double one, and the candy helps
    }
}
