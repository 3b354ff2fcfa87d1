using System.Collections;

namespace Game;

// How one step of the fight follows from the other. Whatever interrupts it ends in a new wait for the next monster.
public sealed partial class BattleSceneManager
{
    Routine? cWatingBattle;

    /// <summary>The hero's swing has ended; the monster was hit and lives; it is dead.</summary>
    bool isPlayerEnd, isMonsterDamage, isMonsterEnd;

    /// <summary>A fight of another kind is over, and the stage's hasn't begun again: what still happens there counts for nothing.</summary>
    bool isOver;

    /// <summary>The stage is cleared: how its event will be called, and whether the next stage's monsters are known already.</summary>
    EVENT_TYPE? clearedStage;
    bool nextIsKnown;

    bool isWating => cWatingBattle is { IsRunning: true };

    /// <summary>Sends the next monster after some seconds. An earlier wait is forgotten.</summary>
    void StartFields(double seconds)
    {
        cWatingBattle?.Stop();
        isArena = isPlayerEnd = isOver = false;
        cWatingBattle = Run(WatingBattle(seconds));
    }

    IEnumerator WatingBattle(double seconds)
    {
        yield return Wait.Seconds(seconds);
        cWatingBattle = null;
        BattleStart();
    }

    void Battle() => unitCtr_Player.Attack();

    /// <summary>The hero's swing has ended, and the monster's fate is known: goes on, in whichever order that came.</summary>
    void BattleEnd()
    {
        if (isArena || isOver || isWating || !isPlayerEnd) return;
        if (isMonsterEnd)
        {
            if (isExpedition && expeditionKillCount == FightPay.Bosses) EndExpedition();
            else if (InMode || curfieldCount < Fields) BattleStart();
            else ClearStage();
        }
        else if (isMonsterDamage)
        {
            isMonsterDamage = isPlayerEnd = false;
            Battle();
        }
    }

    void ClearStage()
    {
        isPlayerEnd = isMonsterEnd = nextIsKnown = false;
        clearedStage = Data.NextStage(ref r_stage);
        goSpeakBox.Active = false;
        Requests.GetStageHp(() =>
        {
            nextIsKnown = clearedStage != null;
            if (nextIsKnown && !InMode && !isOver && !isWating) EnterNextStage();
        });
    }

    // The hero runs on into it; when he is there, BOSS_KILL_CHANGE begins its fields.
    void EnterNextStage()
    {
        EVENT_TYPE cleared = clearedStage!.Value;
        clearedStage = null;
        curfieldCount = 0;
        MonsterHpSetting();
        Events.PostNotification(cleared, this, Data.p_stage.Continent_Id);
    }
}
