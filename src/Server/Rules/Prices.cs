using System.Numerics;
using Model;

namespace Server;

/// <summary>What the next level costs and what the present one gives, as the rows from which the client reckons on by itself.</summary>
static class Prices
{
    public static Fields HeroLevel(Reference world, int level) => new() { ["tavin_level"] = level, ["cost_gold"] = world.r_tavin_level.CostAt(level) };

    /// <summary>The hero's attack and hit points at a level, what his bonuses add to it included.</summary>
    public static Fields HeroStat(Reference world, int level)
    {
        (BigInteger attack, BigInteger hp) = world.HeroStats.GetOrAdd(Math.Clamp(level, 1, Num.HighestLevel), level =>
        {
            var each = world.r_tavin_growth_rate_list.Find(r => r.lv_section == 1)!;
            var ten = world.r_tavin_growth_rate_list.Find(r => r.lv_section == 10)!;
            return (HeroGrowth.At(level, (int)world.NewHero["attack"], each.attack_growth, ten.attack_growth, HeroGrowth.AttackTenth),
                HeroGrowth.At(level, (int)world.NewHero["hp"], each.hp_growth, ten.hp_growth, HeroGrowth.HitPointTenth));
        });
        return new() { ["attack"] = attack, ["hp"] = hp };
    }

    /// <summary>Whoever stands above the highest level is paid for that one.</summary>
    public static Fields Quest(r_quest quest, int level) => new()
    {
        ["quest_id"] = quest.quest_id, ["quest_level"] = level, ["cost"] = quest.CostAt(level), ["reward"] = quest.RewardAt(Math.Min(level, quest.quest_maxLevel)),
    };

    public static Fields Relic(r_treasure relic, int level) => new()
    {
        ["treasure_id"] = relic.treasure_id, ["treasure_level"] = level, ["cost"] = relic.CostAt(level),
    };

    /// <summary>The strength of a stage. At a gate it is that of one some stages ahead: a reason to prepare, then a run downhill.</summary>
    public static Fields Stage(Reference world, r_stage chapter, int stage)
    {
        var gate = world.s_gate;
        int ahead = stage == chapter.stage ? gate.last_ahead : stage % gate.every == 0 ? gate.ahead : 0;
        return new() { ["hp"] = Num.Grow(chapter.foe_hp * BigInteger.Pow(1000, chapter.hp_mark), chapter.hoe_hpup, stage - 1 + ahead) };
    }
}
