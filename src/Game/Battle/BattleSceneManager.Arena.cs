/*
 * Leads an arena fight from its beginning to the return to the stage. ARENA_BATTLE_JOIN halts the
 * stage and sets up both fighters, and ARENA_BATTLE_MAP_CHANGE shows them and starts the
 * countdown, after which each makes his first attack. ARENA_BATTLE_RESULT draws the rewards and
 * sends them to the server, whose answer decides what is shown. ARENA_BATTLE_END_MAP_CHANGE brings
 * the stage's fighters back and starts a new wait. Meanwhile isArena and then isOver keep the
 * stage's own chain of steps from going on.
 */
using System.Collections;
using System.Numerics;

namespace Game;

// The arena: two recorded parties fight, while the stage's fighters are hidden.
public sealed partial class BattleSceneManager
{
    static readonly Wait Countdown = Wait.Seconds(4);

    /// <summary>The server's number of the arena fight.</summary>
    public int arena_battle_uid { get; set; }

    ArenaUnitCtr unitCtr_ArenaAttacker => Child<ArenaUnitCtr>("ArenaUnit/Attacker");
    ArenaUnitCtr unitCtr_ArenaDeffender => Child<ArenaUnitCtr>("ArenaUnit/Deffender");

    void OnArenaEvent(EVENT_TYPE type, object?[] values)
    {
        switch (type)
        {
            case EVENT_TYPE.ARENA_BATTLE_JOIN:
                isArena = true;
                StandAbove(above);
                Scene.BackKeyStateChange(false);
                // A wait still running would send the stage's next monster into the arena fight.
                cWatingBattle?.Stop();
                goUnit.Active = false;
                var (own, other) = ((p_account_arena)values[0]!, (p_account_arena)values[2]!);
                // Each side also gets the other's account, because the opponent's bonuses lower
                // its critical damage.
                unitCtr_ArenaAttacker.SetUnit(PlAYER_TYPE.ATTACKER, own, other);
                unitCtr_ArenaDeffender.SetUnit(PlAYER_TYPE.DEFFENDER, other, own);
                // SaveArena reports again with the true outcome when the fight is fought to its
                // end.
                Requests.ArenaResult(other.player_uid, battle_result: 0, 0, 0, 0, done: null); // who leaves has lost
                break;
            case EVENT_TYPE.ARENA_BATTLE_MAP_CHANGE:
                goArenaUnit.Active = true;
                Run(ArenaTimer());
                break;
            // The first result clears isArena, so a second one can't draw and send rewards again.
            case EVENT_TYPE.ARENA_BATTLE_RESULT when isArena:
                (isArena, isOver) = (false, true);
                Sound.StopBGM();
                SaveArena();
                break;
            case EVENT_TYPE.ARENA_BATTLE_END_MAP_CHANGE:
                (goUnit.Active, goArenaUnit.Active) = (true, false);
                // Also clears isOver, so that events of the stage count again.
                StartFields(1);
                break;
        }
    }

    IEnumerator ArenaTimer()
    {
        ShowCountdown(true);
        yield return Countdown;
        unitCtr_ArenaAttacker.Attack();
        unitCtr_ArenaDeffender.Attack();
        // Posted only after both have been told to attack.
        Events.PostNotification(EVENT_TYPE.ARENA_BATTLE_START, this);
        ShowCountdown(false);
    }

    static void ShowCountdown(bool on)
    {
        if (Scene.uiManager?.Find("CenterUI/Countdown") is { } node) node.Active = on;
    }

    void SaveArena()
    {
        // Equal hit points count as a win for the attacker.
        bool won = unitCtr_ArenaAttacker.GetBattleUnit()!.Hp >= unitCtr_ArenaDeffender.GetBattleUnit()!.Hp;
        r_arena_reward rule = Data.r_arena_reward_list[0];
        BigInteger first = Draw(rule.Battle_Reward1_Min, rule.Battle_Reward1_Max);
        // Only the second reward is raised by a bonus.
        BigInteger second = Num.MultiplyRound(Draw(rule.Battle_Reward2_Min, rule.Battle_Reward2_Max), Common.OptionValueSum(OPTION.ARENA_ESSENCE_GET_UP));
        BigInteger third = Draw(rule.Battle_Reward3_Min, rule.Battle_Reward3_Max);
        // Null means that no answer has come yet. The callback sets it and Show waits for it, so
        // the two can finish in either order.
        int? ranking = null;
        Requests.ArenaResult(unitCtr_ArenaDeffender.p_tavin.player_uid, won ? 1 : 0, first, second, third, answer =>
        {
            ranking = answer;
            // The answer may come after the scene is gone; then nothing may be shown.
            if (IsDestroyed) return;
            if (answer <= 0) PopupManager.Ins.PopupCommonMsg(Message.GetMessage("ARENA_RESULT_LOST"));
            else Scene.uiManager?.Find<ArenaWinResultCtr>("ArenaBattle/Win")?.ShowLate(answer);
        });
        Run(Show());

        // The back key, locked since the join, is freed only when the last blow has been shown and
        // the answer is there.
        IEnumerator Show()
        {
            yield return OtherFightCtr.LastBlow(() => ranking != null);
            Scene.BackKeyStateChange(true);
            // Nothing of a refused fight counts, and nobody shows a result that could be closed.
            if (ranking <= 0) Events.PostNotification(EVENT_TYPE.ARENA_BATTLE_END, this);
            else Events.PostNotification(won ? EVENT_TYPE.ARENA_BATTLE_WIN : EVENT_TYPE.ARENA_BATTLE_LOSE, this, first, second, third, ranking ?? 0);
        }
    }

    /// <summary>
    /// The upper bound of Next is left out, hence the + 1: Draw(3, 5) gives 3, 4 or 5.
    /// </summary>
    static BigInteger Draw(int least, int most) => Host.Random.Next(least, most + 1);
}
