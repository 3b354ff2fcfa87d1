/*
 * Runs the hero's skill as a cycle in steps of a tenth of a real second. AddAttackSkillTimeUpdate
 * works out the times and starts the first CoolDown once the skill is learned. CoolDown posts
 * ANIMARISE_READY and ends; the cycle then rests until ANIMARISE_USE leads to UseSkill.
 * AnimaRiseDuration counts the effect down and starts the next CoolDown.
 */
using System.Collections;

namespace Game;

// The hero's active skill: it waits, is ready, lasts, and waits again.
public sealed partial class TopLeftInfoCtr
{
    const float Step = 0.1f;

    static readonly Wait OneStep = Wait.RealSeconds(Step);

    Buff addAttack = null!;
    float maxAddAttackCoolSecond, curAddAttackCoolSecond, maxAddAttackTime, curAddAttackTime;
    /// <summary>
    /// Set with the first CoolDown and never cleared, so later updates of the times don't start a
    /// second cycle.
    /// </summary>
    bool hasBegun;

    /// <summary>What the skill raises. Its change tells that the skill was learned.</summary>
    static OPTION? AnimaRiseOption => Data.r_tavin_skill_list.Find(s => s.skill_id == Ids.AnimaRise)?.skill_effect;

    static bool IsLearned => Data.p_tavin_skill_list.ContainsKey(Ids.AnimaRise);

    void FindSkill()
    {
        addAttack = new(Child("Buff/AddAttack"));
        ShowSkill(lit: false, timed: false);
    }

    void ShowSkill(bool lit, bool timed)
    {
        addAttack.Light(lit);
        addAttack.Label.Node.Active = timed;
    }

    /// <summary>Works out the skill's times. A running wait becomes shorter with them, never longer.</summary>
    void AddAttackSkillTimeUpdate()
    {
        if (IsLearned && Data.r_tavin_skill_list.Find(s => s.skill_id == Ids.AnimaRise) is { } skill)
        {
            maxAddAttackCoolSecond = Num.ReduceValue(skill.ccol_time, Common.OptionValueSum(OPTION.ANIMA_RISE_COOL_DOWN));
            // With 40 seconds left and a new wait of 30 it goes on from 30; with 20 left it stays
            // at 20. At first it is 0, so the skill is ready after one step.
            curAddAttackCoolSecond = Math.Min(curAddAttackCoolSecond, maxAddAttackCoolSecond);
            float longer = Num.OptionValueConversionFloat(Common.OptionValueSum(OPTION.ANIMA_RISE_DURATION_UP));
            // A bonus of 20 makes it 1.2 times as long. CoolDown takes this value over when it
            // ends, so an effect already running keeps its length.
            maxAddAttackTime = skill.maintain_time * (longer * 0.01f + 1);
            if (!hasBegun) Run(CoolDown());
            hasBegun = true;
        }
        else ShowSkill(lit: false, timed: false);
        EquipCheck();
    }

    IEnumerator CoolDown()
    {
        ShowSkill(lit: false, timed: true);
        do
        {
            addAttack.Label.ShowMinutes((int)curAddAttackCoolSecond);
            yield return OneStep;
            curAddAttackCoolSecond -= Step;
        }
        while (curAddAttackCoolSecond > 0);
        curAddAttackTime = maxAddAttackTime;
        ShowSkill(lit: false, timed: false);
        if (IsLearned) Events.PostNotification(EVENT_TYPE.ANIMARISE_READY, this);
    }

    void UseSkill() => Run(AnimaRiseDuration());

    IEnumerator AnimaRiseDuration()
    {
        ShowSkill(lit: true, timed: true);
        do
        {
            addAttack.Label.ShowMinutes((int)curAddAttackTime);
            yield return OneStep;
            curAddAttackTime -= Step;
        }
        while (curAddAttackTime > 0);
        // Must be filled before CoolDown runs, which counts down from whatever is here.
        curAddAttackCoolSecond = maxAddAttackCoolSecond;
        Run(CoolDown());
        Events.PostNotification(EVENT_TYPE.ANIMARISE_END, this);
    }
}
