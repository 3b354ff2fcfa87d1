using System.Numerics;

namespace Game;

// The fields: who comes next, how strong, and how long the walk there takes.
public sealed partial class BattleSceneManager
{
    const float FastestLegs = 8.333334f;

    BigInteger npcHp, bossHp, goldGiaHp;
    float goldGiaAppear;

    /// <summary>Fields since the stage began. It stands still while the player stays on the stage.</summary>
    int curfieldCount = 1;

    /// <summary>Fields that bonuses take away.</summary>
    int reducefieldCount;

    int Fields => r_stage.field - reducefieldCount;

    static bool Advances => Data.p_stage.boss_kill == 1;

    /// <summary>Sends the next monster and lets the hero walk up to it.</summary>
    public void BattleStart()
    {
        if (clearedStage != null && !InMode)
        {
            // The stage is behind the player already: the next one begins as soon as its monsters are known.
            if (nextIsKnown) EnterNextStage();
            return;
        }
        isPlayerEnd = isMonsterEnd = isMonsterDamage = false;
        if (isDungeon) SendGolem();
        else if (isExpedition) SendExpeditionBoss();
        else SendMonster();

        float walk = WalkTime();
        unitCtr_Player.PlayerMove(walk, Math.Min(1 / walk, FastestLegs));
        unitCtr_Monster.MonsterMove(walk);
        battleBackGroundCtr.MapMove(walk);
        if (!InMode) ShowField();
    }

    void SendMonster()
    {
        if (Advances) curfieldCount++;
        if (Advances && curfieldCount >= Fields)
        {
            Send(bossHp, PlAYER_TYPE.BOSS, r_stage.foeboss[Host.Random.Next(r_stage.foeboss.Length - 1)], anySkin: false);
            Events.PostNotification(EVENT_TYPE.BOSS_APPEAR, this, r_stage.Boss_Time, unitCtr_Monster);
            return;
        }
        if (goldGiaAppear >= Percent()) Send(goldGiaHp, PlAYER_TYPE.GOLDGIA, r_stage.foeboss[^1], anySkin: false);
        else Send(npcHp, PlAYER_TYPE.MONSTER, r_stage.foe[Host.Random.Next(r_stage.foe.Length)], anySkin: true);
        Events.PostNotification(EVENT_TYPE.MONSTER_APPEAR, this, unitCtr_Monster);
    }

    // Without a hit point it could never die, and the fight would stand still.
    void Send(BigInteger hp, PlAYER_TYPE type, int figure, bool anySkin) =>
        unitCtr_Monster.SetUnit(BigInteger.Max(hp, 1), type, figure, anySkin);

    /// <summary>Seconds of the walk to the next monster.</summary>
    float WalkTime() => FightRule.WalkTime(unitCtr_Player.GetBattleUnit()!.MoveSpeed,
        Data.p_buff.Speed_Up_Unlimit == 1 || Data.p_buff.Speed_Up >= Data.serverTime.Reset_Time);

    /// <summary>A throw for chances that grow by hundredths of a percent.</summary>
    public static float Percent() => Host.Random.Next(1, 10_001) * 0.01f;

    // A boss that something else interrupted comes once more, in the same field.
    void ShowField() => Events.PostNotification(EVENT_TYPE.NEXT_FILED, this, Math.Min(curfieldCount, Fields), Fields);

    void FieldCountSetting()
    {
        reducefieldCount = Num.OptionValueConversionInt(Common.OptionValueSum(OPTION.MONSTER_APPEAR_REDUCE));
        ShowField();
    }

    void GoldGiaAppearRateSetting() => goldGiaAppear = Num.OptionValueConversionFloat(Common.OptionValueSum(OPTION.GOLDGIA_APPEAR_UP));

    void MonsterHpSetting()
    {
        BigInteger strength = Data.r_stage_hp.Hp;
        bossHp = Num.ReduceValue(strength, Common.OptionValueSum(OPTION.BOSS_HP_REDUCE));
        goldGiaHp = strength * 10 / 105;
        npcHp = Num.ReduceValue(goldGiaHp, Common.OptionValueSum(OPTION.MONSTER_HP_REDUCE));
    }
}
