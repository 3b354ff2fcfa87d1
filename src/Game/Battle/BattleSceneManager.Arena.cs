using System.Collections;
using System.Numerics;
using Engine;
using Model;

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
                Scene.BackKeyStateChange(false);
                cWatingBattle?.Stop();
                goUnit.Active = false;
                var (own, other) = ((p_account_arena)values[0]!, (p_account_arena)values[2]!);
                unitCtr_ArenaAttacker.SetUnit(PlAYER_TYPE.ATTACKER, own, other);
                unitCtr_ArenaDeffender.SetUnit(PlAYER_TYPE.DEFFENDER, other, own);
                break;
            case EVENT_TYPE.ARENA_BATTLE_MAP_CHANGE:
                goArenaUnit.Active = true;
                Run(ArenaTimer());
                break;
            case EVENT_TYPE.ARENA_BATTLE_RESULT when isArena:
                (isArena, isOver) = (false, true);
                Sound.StopBGM();
                SaveArena();
                break;
            case EVENT_TYPE.ARENA_BATTLE_END_MAP_CHANGE:
                (goUnit.Active, goArenaUnit.Active) = (true, false);
                StartFields(1);
                break;
        }
    }

    IEnumerator ArenaTimer()
    {
        ShowOver("Countdown", true);
        yield return Countdown;
        unitCtr_ArenaAttacker.Attack();
        unitCtr_ArenaDeffender.Attack();
        ShowOver("LabelArenaTimer", false);
        Events.PostNotification(EVENT_TYPE.ARENA_BATTLE_START, this);
        ShowOver("Countdown", false);
    }

    static void ShowOver(string name, bool on)
    {
        if (Scene.uiManager?.Find("CenterUI/" + name) is { } node) node.Active = on;
    }

    void SaveArena()
    {
        bool won = unitCtr_ArenaAttacker.GetBattleUnit()!.Hp >= unitCtr_ArenaDeffender.GetBattleUnit()!.Hp;
        r_arena_reward rule = Data.r_arena_reward_list[0];
        BigInteger first = Draw(rule.Battle_Reward1_Min, rule.Battle_Reward1_Max);
        BigInteger second = Num.MultiplyRound(Draw(rule.Battle_Reward2_Min, rule.Battle_Reward2_Max), Common.OptionValueSum(OPTION.ARENA_ESSENCE_GET_UP));
        BigInteger third = Draw(rule.Battle_Reward3_Min, rule.Battle_Reward3_Max);
        Requests.ArenaResult(unitCtr_ArenaDeffender.p_tavin.player_uid, won ? 1 : 0, first, second, third, ranking =>
        {
            Scene.BackKeyStateChange(true);
            if (ranking != 0)
            {
                Events.PostNotification(won ? EVENT_TYPE.ARENA_BATTLE_WIN : EVENT_TYPE.ARENA_BATTLE_LOSE, this, first, second, third, ranking);
                return;
            }
            // Nothing of it counts, and nobody shows a result that could be closed.
            PopupManager.Ins.PopupCommonMsg(Message.GetMessage("ARENA_RESULT_LOST"));
            Events.PostNotification(EVENT_TYPE.ARENA_BATTLE_END, this);
        });
    }

    static BigInteger Draw(int least, int most) => Host.Random.Next(least, most + 1);
}
