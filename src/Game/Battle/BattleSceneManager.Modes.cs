using System.Globalization;
using System.Numerics;

namespace Game;

// The golems' quarry and the expedition borrow the fighters for a time. The stage waits, and goes on afterwards.
public sealed partial class BattleSceneManager
{
    BigInteger dungeonNpcHp, dungeonBossHp;
    r_dungeon r_dungeon = null!;
    r_expedition r_expedition = null!;

    /// <summary>The chance of a crystal golem, in percent.</summary>
    float bossAppear;
    int expeditionKillCount;

    void OnModeEvent(EVENT_TYPE type, object?[] values)
    {
        switch (type)
        {
            case EVENT_TYPE.GOLEMDUNGEON_JOIN:
                (r_dungeon, bossAppear) = ((r_dungeon)values[0]!, (float)values[2]!);
                DungeonMonsterHpSetting();
                Enter(ref isDungeon);
                break;
            case EVENT_TYPE.EXPEDITION_JOIN:
                (r_expedition, expeditionKillCount) = ((r_expedition)values[0]!, 0);
                Enter(ref isExpedition);
                break;
            case EVENT_TYPE.GOLEMDUNGEON_BATTLE_END when isDungeon:
                Leave(ref isDungeon);
                break;
            case EVENT_TYPE.EXPEDITION_TIMEOVER when isExpedition:
                EndExpedition();
                break;
            case EVENT_TYPE.EXPEDITION_BATTLE_END when isExpedition:
                Leave(ref isExpedition);
                break;
            case EVENT_TYPE.GOLEMDUNGEON_END or EVENT_TYPE.EXPEDITION_END:
                Sound.Click();
                StartFields(1);
                break;
            default:
                OnArenaEvent(type, values);
                break;
        }
    }

    void Enter(ref bool mode)
    {
        mode = true;
        Scene.BackKeyStateChange(false);
        StartFields(1);
    }

    void Leave(ref bool mode)
    {
        (mode, isOver) = (false, true);
        Scene.BackKeyStateChange(true);
        cWatingBattle?.Stop();
    }

    void EndExpedition() => Events.PostNotification(EVENT_TYPE.EXPEDITION_BATTLE_END, this, expeditionKillCount);

    void SendGolem()
    {
        if (bossAppear >= Percent()) Send(dungeonBossHp, PlAYER_TYPE.BOSS, r_dungeon.foeboss1, anySkin: true);
        else Send(dungeonNpcHp, PlAYER_TYPE.MONSTER, r_dungeon.foe1, anySkin: true);
    }

    void SendExpeditionBoss()
    {
        int figure = expeditionKillCount switch { 1 => r_expedition.foe2, 2 => r_expedition.foe3, _ => r_expedition.foe1 };
        BigInteger hp = Num.ReduceValue(Whole(r_expedition.Foe_Hp), Common.OptionValueSum(OPTION.EXPEDITION_MONSTER_HP_REDUCE));
        unitCtr_Monster.SetUnit(Whole(r_expedition.Foe_Atk), BigInteger.Max(hp, 1), PlAYER_TYPE.EXPEDITION_BOSS, figure);
    }

    static BigInteger Whole(string number) => BigInteger.Parse(number, CultureInfo.InvariantCulture);

    void DungeonMonsterHpSetting()
    {
        dungeonNpcHp = Marked(r_dungeon.foe_hp, r_dungeon.foe_hp_mark);
        dungeonBossHp = Marked(r_dungeon.foeboss_hp, r_dungeon.foeboss_hp_mark);
    }

    /// <summary>A number with three decimals, times 1000 so many times.</summary>
    static BigInteger Marked(float number, int mark) => (int)(number * 1000) * BigInteger.Pow(1000, mark) / 1000;

    // These kills pay nothing here: the panels count them.
    void CountKill(battle_unit dead)
    {
        if (isDungeon)
        {
            Events.PostNotification(dead.playerType == PlAYER_TYPE.MONSTER ? EVENT_TYPE.GOLEM_KILL : EVENT_TYPE.CRISTALGOLEM_KILL, this);
            Data.mission_count.CountGolemKill(1);
        }
        else if (dead.playerType == PlAYER_TYPE.EXPEDITION_BOSS) Events.PostNotification(EVENT_TYPE.EXPEDITION_KILL, this, ++expeditionKillCount);
    }
}
