using System.Numerics;

namespace Model;

/// <summary>
/// What a fighter is worth in a fight. Its fighter owns and refills it; everybody else only reads it. Chances are percent, and with no hit
/// points left the fighter is dead.
/// </summary>
public sealed class battle_unit
{
    /// <summary>A fighter whose values are still to be worked out.</summary>
    public battle_unit(State.PlAYER_TYPE playerType) => this.playerType = playerType;

    /// <summary>A monster that only takes hits.</summary>
    public battle_unit(BigInteger hp) : this(State.PlAYER_TYPE.MONSTER) => Hp = MaxHp = hp;

    /// <summary>A monster that strikes back.</summary>
    public battle_unit(BigInteger attack, BigInteger hp) : this(hp) => (Attack, Battle_attackSpeed) = (attack, 1);

    /// <summary>The hero without any bonus.</summary>
    public battle_unit(p_tavin hero) : this(State.PlAYER_TYPE.PLAYER)
    {
        Attack = Cri_Attack = hero.Attack;
        Hp = MaxHp = hero.Hp;
        AttackSpeed = hero.Attack_Speed;
        Battle_attackSpeed = AttackSpeed * 0.001666f;
        MoveSpeed = hero.Move_Speed;
        Battle_moveSpeed = MoveSpeed * 0.001f;
        Critical = hero.Critical_Rate;
        criticalDamage = hero.Critical_Damage;
    }

    public State.PlAYER_TYPE playerType;

    /// <summary>The hit that is being dealt: 0 normal, 1 critical, 2 full blow.</summary>
    public int isCritical;

    /// <summary>The hero's attack after the next enhance or evolution.</summary>
    public BigInteger nextAttack;

    /// <summary>What a critical hit deals more, in percent.</summary>
    public BigInteger criticalDamage;

    public BigInteger Hp { get; private set; }
    public void SetHp(BigInteger value) => Hp = value;
    public BigInteger MaxHp { get; private set; }
    public void SetMaxHp(BigInteger value) => MaxHp = value;

    /// <summary>What each kind of hit deals.</summary>
    public BigInteger Attack { get; private set; }
    public void SetAttack(BigInteger value) => Attack = value;
    public BigInteger Cri_Attack { get; private set; }
    public void SetCri_Attack(BigInteger value) => Cri_Attack = value;
    public BigInteger FullBlowDamage { get; private set; }
    public void SetFullBlowDamage(BigInteger value) => FullBlowDamage = value;
    public BigInteger FullBlowDamageDouble { get; private set; }
    public void SetFullBlowDamageDouble(BigInteger value) => FullBlowDamageDouble = value;

    public float Critical { get; private set; }
    public void SetCritical(float value) => Critical = value;
    public float FullBlow { get; private set; }
    public void SetFullBlow(float value) => FullBlow = value;

    /// <summary>The chance that a full blow deals twice as much.</summary>
    public float FullBlowDouble { get; private set; }
    public void SetFullBlowDouble(float value) => FullBlowDouble = value;

    /// <summary>800 is the plain pace.</summary>
    public float AttackSpeed { get; private set; }
    public void SetAttackSpeed(float value) => AttackSpeed = value;
    public float MoveSpeed { get; private set; }
    public void SetMoveSpeed(float value) => MoveSpeed = value;

    /// <summary>How fast the attack is shown; 1 is as it was drawn.</summary>
    public float Battle_attackSpeed { get; private set; }
    public void SetBattle_attackSpeed(float value) => Battle_attackSpeed = value;
    public float Battle_moveSpeed { get; private set; }
    public void SetBattle_moveSpeed(float value) => Battle_moveSpeed = value;
}
