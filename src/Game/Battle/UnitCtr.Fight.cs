using System.Collections;
using System.Numerics;

namespace Game;

// Attack, hit and death. The moment of a hit is the figure's own: its attack says when it strikes.
public partial class UnitCtr
{
    /// <summary>Seconds from the last hit until nothing is left to see.</summary>
    const float Falling = 0.2f;

    /// <summary>Seconds in which the pose before passes into a blow, or into what it does: just long enough that nobody sees a jump.</summary>
    const float Passing = 0.06f;

    static readonly Wait Dying = Wait.Seconds(Falling);

    /// <summary>The next attack begins the anima rise instead of hitting, and whether it lasts now.</summary>
    protected bool isAnimaRiseReady, isAnimaRise;

    Routine? dying;

    /// <summary>The next hit brings the equipment's strike with it.</summary>
    public bool isTAVIN_DPS { get; private set; }

    /// <summary>Strikes once; monsters go on by themselves.</summary>
    public void Attack()
    {
        battle_unit unit = battle_unit!;
        if (isExpedition && unit.Hp <= 0) return;
        if (isAnimaRiseReady)
        {
            AnimaRise();
            return;
        }
        unit.isCritical = RollHit(BattleSceneManager.Percent(), BattleSceneManager.Percent());
        string attack = isMonster() || unit.isCritical == 0 ? "Attack" : "Attack_Critical";
        skelAni.TimeScale = unit.Battle_attackSpeed;
        skelAni.Play(attack, loop: isMonster(), mix: Passing / unit.Battle_attackSpeed); // in its own time, or a fast blade is never raised
        PlayAttackEffect(unit.isCritical, attack);
        if (!isMonster()) skelAni.Queue("Idle", loop: true, mix: 0.2f);
        FriendsWatch();
    }

    // The hit follows when the figure has risen.
    void AnimaRise()
    {
        isAnimaRiseReady = false;
        skelAni.Play("Level_Up", mix: 0.2f);
        skelAni.Queue("Idle", loop: true, mix: 0.2f);
        FriendsWatch();
        isAnimaRise = true;
        if (!isArena())
        {
            AnimaRiseOptionCal();
            Events.PostNotification(EVENT_TYPE.TAVIN_INFO_UPDATE_LEVELUP, this, battle_unit);
        }
        Events.PostNotification(EVENT_TYPE.ANIMARISE_USE, this);
        AnimaRiseEffect(true);
    }

    int RollHit(float fullBlow, float critical) => battle_unit!.FullBlow >= fullBlow ? 2 : battle_unit.Critical >= critical ? 1 : 0;

    /// <summary>Lets the figure's animations hit and end.</summary>
    public void AddSkeletonEvent() => (skelAni.Event, skelAni.Completed) = (AttackEvent, EndEvent);

    public void DeleteSkeletonEvent() => (skelAni.Event, skelAni.Completed) = (null, null);

    void AttackEvent(string name)
    {
        if (!name.StartsWith("Attack", StringComparison.Ordinal)) return;
        Events.PostNotification(EVENT_TYPE.UNIT_ATTACK, this);
        if (!isTAVIN_DPS) return;
        float roll = BattleSceneManager.Percent();
        battle_unit!.isCritical = RollHit(roll, roll);
        Events.PostNotification(EVENT_TYPE.TAVIN_DPS_ATTACK, this);
    }

    void EndEvent(string animation)
    {
        if (animation.StartsWith("Attack", StringComparison.Ordinal)) Events.PostNotification(EVENT_TYPE.UNIT_ATTACK_END, this);
        else if (animation.StartsWith("Level_Up", StringComparison.Ordinal)) Attack();
    }

    /// <summary>Takes a hit.</summary>
    /// <param name="dpsDamage">It is the equipment's strike.</param>
    public void Damage(UnitCtr attacker, bool dpsDamage)
    {
        battle_unit unit = battle_unit!;
        int kind = attacker.battle_unit!.isCritical;
        BigInteger damage = DamageOf(attacker, dpsDamage);
        Sound.PlaySFX(kind == 0 ? SoundManager.SFX_STATE.SFX_SWORD_EFFECT : SoundManager.SFX_STATE.SFX_SWORD_EFFECT_2);
        ShowDamage(damage, kind);
        if (unit.Hp <= 0) return;

        unit.SetHp(unit.Hp - damage);
        Sound.PlaySFX(SoundManager.SFX_STATE.SFX_TAKE_DAMAGE);
        Shake(kind);
        TellHitPoints();

        if (unit.Hp <= 0)
        {
            Events.PostNotification(EVENT_TYPE.UNIT_DEAD_EFFECT, this, unit);
            dying = Run(DeadEffect());
            return;
        }
        if (skelAni.Current is not ("Attack" or "Attack_Critical"))
        {
            skelAni.Play("Damage", mix: Passing);
            skelAni.Queue("Idle", loop: true, mix: 0.2f);
        }
        Events.PostNotification(EVENT_TYPE.UNIT_DAMAGE, this);
    }

    /// <summary>The bars above the fight show what he has left. On the road the hero has none.</summary>
    protected void TellHitPoints()
    {
        if (isMonster()) Events.PostNotification(EVENT_TYPE.MONSTER_HP_UPDATE, this, battle_unit!.Hp, battle_unit.MaxHp);
        else if (isArena()) Events.PostNotification(EVENT_TYPE.ARENA_BATTLE_HP_INFO_UPDATE, this, battle_unit!.Hp, battle_unit.MaxHp);
        else if (isExpedition) Events.PostNotification(EVENT_TYPE.TAVIN_HP_UPDATE, this, battle_unit!.Hp, battle_unit.MaxHp);
    }

    BigInteger DamageOf(UnitCtr attacker, bool dpsDamage)
    {
        battle_unit from = attacker.battle_unit!;
        if (!Data.isConnectNetwork && BattleSceneManager.Ins is { isArena: false, isDungeon: false, isExpedition: false }) return 0;
        BigInteger damage = from.isCritical switch
        {
            2 => from.FullBlowDouble >= BattleSceneManager.Percent() ? from.FullBlowDamageDouble : from.FullBlowDamage,
            1 => from.Cri_Attack,
            _ => from.Attack,
        };
        if (isMonster() && IsRaised(Data.p_buff) || isArena() && IsRaised(attacker.p_arenaBuff)) damage *= 2;
        return dpsDamage ? Num.MultiplyRound(damage, attacker.skelAni.TimeScale * 2) : damage;
    }

    static bool IsRaised(p_buff? buff) => buff != null && (buff.Attack_Up_Unlimit == 1 || buff.Attack_Up >= Data.serverTime.Reset_Time);

    IEnumerator DeadEffect()
    {
        if (skelAni.Current == "Die") yield break;
        if (skelAni.Data is { } figure && figure.HasAnimation("Die"))
        {
            skelAni.Play("Die", mix: Passing);
            skelAni.TimeScale = figure.Length("Die") / Falling; // else it would be gone in mid-air
        }
        deadEffect.Play();
        yield return Dying;
        Events.PostNotification(EVENT_TYPE.UNIT_DEAD, this, battle_unit);
        if (battle_unit!.Hp <= 0) Show(false);
        animariseEffect?.Stop();
    }
}
