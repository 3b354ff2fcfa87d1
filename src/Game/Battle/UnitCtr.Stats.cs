using System.Collections;
using System.Numerics;

namespace Game;

// The hero's values: from his level, enhances and evolutions, raised by all bonuses. Each time they are worked out he is unhurt again.
public partial class UnitCtr
{
    /// <summary>The attack speed at which attacks are shown as they were drawn.</summary>
    const float PlainAttackSpeed = 800;

    Routine? saving;

    /// <summary>The hero's record.</summary>
    protected virtual p_tavin Record => Data.p_tavin;

    /// <summary>The sum of his bonuses of a kind.</summary>
    protected virtual BigInteger Sum(OPTION option) => Common.OptionValueSum(option);

    /// <summary>A bonus with what the anima rise adds to it while it lasts.</summary>
    BigInteger Sum(OPTION option, OPTION risen) => isAnimaRise ? Sum(option) + Sum(risen) : Sum(option);

    /// <summary>The hero's level with the levels that bonuses add.</summary>
    internal static int EffectiveLevel
    {
        get
        {
            int level = Data.p_tavin.Tavin_Level;
            foreach (p_option bonus in Data.p_option_list)
                if (bonus.option_id == OPTION.TAVIN_LEVEL_UP) level += Num.OptionValueConversionInt(bonus.ValueList);
            return level;
        }
    }

    /// <summary>Works out everything anew.</summary>
    /// <param name="isLevelUp">The effective level may have changed: its row comes from the server, and everything is worked out once more.</param>
    public void StatCal(bool isLevelUp)
    {
        if (isLevelUp) Requests.GetSaveStatInfo(() =>
        {
            Recover();
            SaveStrength();
            Events.PostNotification(EVENT_TYPE.TAVIN_INFO_UPDATE, this, battle_unit);
        });
        Recover();
        Events.PostNotification(EVENT_TYPE.TAVIN_INFO_UPDATE, this, battle_unit);
    }

    /// <summary>The same after one bonus has changed.</summary>
    /// <param name="dataSave">The server is told of it.</param>
    public void StatCal(OPTION option, bool dataSave)
    {
        if (option == OPTION.TAVIN_LEVEL_UP) Requests.GetSaveStatInfo(Finish);
        else Finish();

        void Finish()
        {
            if (Common.isOptionBattleStat(option)) Recover();
            if (dataSave) SaveStrength();
            Events.PostNotification(EVENT_TYPE.TAVIN_INFO_UPDATE_OPTION, this, battle_unit, option);
        }
    }

    /// <summary>The same after several bonuses have changed.</summary>
    public void UnitStatCal(List<OPTION> optionlist)
    {
        if (optionlist.Contains(OPTION.TAVIN_LEVEL_UP)) Requests.GetSaveStatInfo(Finish);
        else Finish();

        void Finish()
        {
            Recover();
            SaveStrength();
            foreach (OPTION option in optionlist) Events.PostNotification(EVENT_TYPE.TAVIN_INFO_UPDATE_OPTION, this, battle_unit, option);
        }
    }

    void Recover()
    {
        BasicStatCal();
        if (dying is { IsRunning: true }) return; // who is falling stays dead
        battle_unit!.SetHp(battle_unit.MaxHp);
        if (BattleSceneManager.Ins.isExpedition) TellHitPoints(); // not once he has lost
    }

    /// <summary>Tells the server the hero's strength and all bonuses, by which it pays.</summary>
    public void SaveStrength()
    {
        if (battle_unit != null) Requests.SaveOptionInfo(Strength);
    }

    /// <summary>How strong he is, unhurt and without what the anima rise adds: what others read of him, and he himself beside them.</summary>
    public BigInteger Strength => battle_unit == null ? 0 : PlainAttack + battle_unit.MaxHp;

    // Levels are bought several times a second.
    void SaveStrengthSoon()
    {
        if (saving is not { IsRunning: true }) saving = Requests.Run(Save());

        IEnumerator Save()
        {
            yield return Wait.RealSeconds(5);
            if (!Node.IsDestroyed) SaveStrength(); // he may have logged out
        }
    }

    /// <summary>The hero's attack without what the anima rise adds.</summary>
    BigInteger PlainAttack => HeroGrowth.Attack(Data.r_tavin_stat.Attack, Data.r_tavin_enhance, Data.p_tavin.Tavin_Enhance,
        Data.r_tavin_evolution, Data.p_tavin.Tavin_Evolution, Sum);

    /// <summary>Works out all values but the present hit points.</summary>
    protected virtual void BasicStatCal()
    {
        battle_unit unit = battle_unit!;
        int enhance = Data.p_tavin.Tavin_Enhance, evolution = Data.p_tavin.Tavin_Evolution;
        float enhanceRate = Data.r_tavin_enhance.Add_Attack_Rate, evolutionRate = Data.r_tavin_evolution.Add_Attack_Rate;

        BigInteger attack = PlainAttack;
        if (isAnimaRise) attack = Num.MultiplyRound(attack, Sum(OPTION.ADD_ATTACK));
        HitStatCal(attack);

        unit.SetFullBlow(Chance(OPTION.BLOW_UP));
        unit.SetFullBlowDouble(Chance(OPTION.BLOW_DAMAGE_DOUBLE));
        unit.SetMaxHp(Num.MultiplyRound(Data.r_tavin_stat.Hp, Sum(OPTION.HP_UP)));
        if (enhance < HeroGrowth.HighestEnhance) unit.nextAttack = Num.MultiplyRound(attack, HeroGrowth.IsEvolutionDue(enhance, evolution) ? evolutionRate : enhanceRate);
    }

    /// <summary>Raises the values by what the anima rise adds, when it begins.</summary>
    protected virtual void AnimaRiseOptionCal()
    {
        BigInteger rise = Sum(OPTION.ADD_ATTACK);
        HitStatCal(Num.MultiplyRound(battle_unit!.Attack, rise));
        battle_unit.nextAttack = Num.MultiplyRound(battle_unit.nextAttack, rise);
    }

    /// <summary>What follows from the attack and from the bonuses that the anima rise raises.</summary>
    /// <param name="fastest">Base of the logarithm that attack speed is shown by: the smaller, the faster.</param>
    protected void HitStatCal(BigInteger attack, double fastest = 2)
    {
        battle_unit unit = battle_unit!;
        p_tavin hero = Record;
        unit.SetAttack(attack);
        unit.SetCritical(Chance(OPTION.CRITICAL_UP, hero.Critical_Rate));
        unit.criticalDamage = hero.Critical_Damage
            + Num.OptionValueConversionBigInt(Sum(OPTION.CRITICAL_DAMAGE_UP, OPTION.ANIMARISE_CRITICAL_DAMAGE_UP));

        BigInteger critical = Num.MultiplyRound(attack, unit.criticalDamage * Num.division);
        critical = CriticalHere(Num.MultiplyRound(critical, Sum(OPTION.FINAL_CRITICAL_DAMAGE_UP)));
        unit.SetCri_Attack(critical);
        unit.SetFullBlowDamage(Num.MultiplyRound(critical, Sum(OPTION.BLOW_DAMAGE_UP, OPTION.ANIMARISE_BLOW_DAMAGE_UP)));
        unit.SetFullBlowDamageDouble(unit.FullBlowDamage * 2);

        unit.SetMoveSpeed(hero.Move_Speed + Num.OptionValueConversionInt(Sum(OPTION.MOVE_SPEED_UP, OPTION.ANIMARISE_MOVE_SPEED_UP)));
        unit.SetAttackSpeed(hero.Attack_Speed + Num.OptionValueConversionInt(Sum(OPTION.ATTACK_SPEED_UP, OPTION.ANIMARISE_ATTACK_SPEED_UP)));
        unit.SetBattle_attackSpeed((float)Math.Log(unit.AttackSpeed / PlainAttackSpeed, fastest) * 0.66f + 1);
        AttackEffectSpeed(unit.Battle_attackSpeed);
    }

    /// <summary>What becomes of a critical hit in this kind of fight.</summary>
    protected virtual BigInteger CriticalHere(BigInteger critical) =>
        isExpedition ? Num.MultiplyRound(critical, Sum(OPTION.EXPEDITION_FINAL_CRITICAL_DAMAGE_UP)) : critical;

    protected float Chance(OPTION option, int own = 0) => Math.Min(100, Num.OptionValueConversionFloat(Sum(option)) + own);
}
