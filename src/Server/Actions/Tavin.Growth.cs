using System.Numerics;
using Model;

namespace Server;

// Enhances, evolutions and skills of the hero. What a lost answer has sold is there already and isn't paid again.
static partial class TavinActions
{
    const int MostSkillLevels = 100;

    /// <summary>Sells the next enhance. Every tenth one waits for an evolution.</summary>
    public static Reply Enhance(Session s, Row keys)
    {
        var hero = s.Get("p_tavin");
        int before = keys.Int("tavin_enhance"), now = hero.Int("tavin_enhance");
        bool isNew = before == now;
        if (before < 0 || before > now || isNew && (now >= HeroGrowth.HighestEnhance || HeroGrowth.IsEvolutionDue(now, hero.Int("tavin_evolution")))) return Reply.Refused();
        if (!s.Pay(s.World.r_tavin_enhance.item_id, isNew ? s.World.r_tavin_enhance.CostAt(now) : 0, 0)) return Reply.Refused();
        s.Save(hero, ("tavin_enhance", isNew ? now + 1 : now));
        return Reply.Ok();
    }

    /// <summary>Sells the evolution that every tenth enhance asks for.</summary>
    public static Reply Evolve(Session s, Row keys)
    {
        var hero = s.Get("p_tavin");
        int before = keys.Int("tavin_evolution"), now = hero.Int("tavin_evolution");
        bool isNew = before == now;
        if (before < 0 || before > now || isNew && (now >= HeroGrowth.HighestEvolution || !HeroGrowth.IsEvolutionDue(hero.Int("tavin_enhance"), now))) return Reply.Refused();
        var (stones, essence) = (s.World.r_tavin_enhance, s.World.r_tavin_evolution);
        if (!s.Pay(stones.item_id, isNew ? stones.EvolutionCostAt(now) : 0, 0) || !s.Pay(essence.item_id, isNew ? essence.CostAt(now) : 0, 0)) return Reply.Refused();
        s.Save(hero, ("tavin_evolution", isNew ? now + 1 : now));
        return Reply.Ok();
    }

    /// <summary>Sells levels of a skill; the first one teaches it.</summary>
    public static Reply LearnSkill(Session s, Row keys)
    {
        int id = keys.Int("skill_id"), before = keys.Int("cur_level"), levels = keys.Int("level_up");
        if (s.World.r_tavin_skill_list.Find(r => r.skill_id == id) is not { } skill || !IsReady(s.Get("p_tavin"), skill)) return Reply.Refused();
        var saved = s.FindOrNew("p_tavin_skill", id);
        int now = saved.Int("skill_level"), then = Math.Max(now, before + levels);
        if (levels is < 1 or > MostSkillLevels || before < 0 || before > now || then > skill.skill_effect_max_level) return Reply.Refused();
        BigInteger price = 0, next = skill.CostAt(now);
        for (int level = now; level < then; level++, next = Num.MultiplyRound(next, skill.cost_glowth)) price += next;
        if (!s.Pay(skill.cost_num, price, keys.Big("cost"))) return Reply.Refused();
        s.Save(saved, ("skill_level", then));
        return Reply.Ok();
    }

    // With both conditions the level alone decides.
    static bool IsReady(SavedRow hero, r_tavin_skill skill) =>
        skill.need_level > 0 ? hero.Int("tavin_level") >= skill.need_level : hero.Int("tavin_enhance") >= skill.need_enhance;
}
