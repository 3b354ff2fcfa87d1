/*
 * Receives the events of the fight and passes each to the step that it calls for. Swings, hits and
 * deaths only set the flags isPlayerEnd, isMonsterDamage and isMonsterEnd, and then BattleEnd
 * decides whether to strike again, send the next monster or clear the stage. Changed bonuses have
 * gold, elixir or hit points worked out anew. Events of the other kinds of fight go on to
 * OnModeEvent. The guards on the cases keep late events from moving the stage while another fight
 * or a wait is on.
 */
namespace Game;

// What the fight hears: its own steps, changed bonuses, and the beginning and end of the other kinds of fight.
public sealed partial class BattleSceneManager
{
    void EventRegister() => Events.AddListener(OnEvent,
        EVENT_TYPE.BATTLE_ATTACK, EVENT_TYPE.UNIT_ATTACK_END, EVENT_TYPE.UNIT_DAMAGE, EVENT_TYPE.UNIT_DEAD, EVENT_TYPE.UNIT_DEAD_EFFECT,
        EVENT_TYPE.BOSS_KILL_CHANGE, EVENT_TYPE.NEXT_CONTINENT, EVENT_TYPE.NEXT_STAGE, EVENT_TYPE.MAP_CHANGE, EVENT_TYPE.STAGE_REFRESH,
        EVENT_TYPE.TAVIN_INFO_UPDATE, EVENT_TYPE.TAVIN_INFO_UPDATE_OPTION, EVENT_TYPE.COSTUME_WEAR, EVENT_TYPE.COSTUME_CAL_COMPLETE,
        EVENT_TYPE.GET_GOLD_UPDATE, EVENT_TYPE.GET_GIFT_AUTO_ABLE, EVENT_TYPE.BOSS_20KILL_GET,
        EVENT_TYPE.GOLEMDUNGEON_JOIN, EVENT_TYPE.GOLEMDUNGEON_BATTLE_END, EVENT_TYPE.GOLEMDUNGEON_END,
        EVENT_TYPE.EXPEDITION_JOIN, EVENT_TYPE.EXPEDITION_TIMEOVER, EVENT_TYPE.EXPEDITION_BATTLE_END, EVENT_TYPE.EXPEDITION_END,
        EVENT_TYPE.ARENA_BATTLE_JOIN, EVENT_TYPE.ARENA_BATTLE_MAP_CHANGE, EVENT_TYPE.ARENA_BATTLE_RESULT, EVENT_TYPE.ARENA_BATTLE_END_MAP_CHANGE);

    void OnEvent(EVENT_TYPE type, Component? sender, object?[] values)
    {
        switch (type)
        {
            case EVENT_TYPE.BATTLE_ATTACK when !isOver:
                Battle();
                // Only in an expedition is the monster told to strike back here.
                if (isExpedition) unitCtr_Monster.Attack();
                break;
            // Needs no guard of its own, since BattleEnd returns during the arena, after a fight
            // of another kind and during a wait.
            case EVENT_TYPE.UNIT_ATTACK_END:
                isPlayerEnd = true;
                BattleEnd();
                break;
            // The monster was hit and lives: once the swing has ended too, BattleEnd lets the hero
            // strike again.
            case EVENT_TYPE.UNIT_DAMAGE:
                (isMonsterEnd, isMonsterDamage) = (false, true);
                BattleEnd();
                break;
            // The reward hangs on this event and not on UNIT_DEAD, which only moves the fight on.
            case EVENT_TYPE.UNIT_DEAD_EFFECT when !isOver:
                GetReward((battle_unit)values[0]!);
                break;
            // Arena fighters post this event as well; their deaths must not count as the stage's
            // monster.
            case EVENT_TYPE.UNIT_DEAD when !isArena && !isOver && !isWating:
                OnDead((battle_unit)values[0]!);
                break;
            case EVENT_TYPE.BOSS_KILL_CHANGE when !InMode && !isOver:
                Clear();
                FieldCountSetting();
                curfieldCount = 0;
                // Gives a second's pause before the first field; StartFields also drops any wait
                // that is still running.
                StartFields(1);
                break;
            case EVENT_TYPE.NEXT_CONTINENT or EVENT_TYPE.NEXT_STAGE:
                FieldCountSetting();
                GetElixirInfoUpdate();
                break;
            case EVENT_TYPE.MAP_CHANGE when !InMode && !isOver && !isWating:
                // The new land puts everybody back in place, also a monster or a hero on the way: they set out again.
                StartFields(0.5);
                break;
            case EVENT_TYPE.STAGE_REFRESH:
                MoveTo((r_stage)values[1]!);
                break;
            case EVENT_TYPE.COSTUME_WEAR:
                SetPlayer();
                break;
            case EVENT_TYPE.GET_GIFT_AUTO_ABLE:
                isGetGiftAuto = true;
                break;
            case EVENT_TYPE.BOSS_20KILL_GET:
                Run(BossKill20Get());
                break;
            // An event whose guard above fails lands here too, for instance UNIT_DEAD during the
            // arena, so both methods must pass over types that they don't know.
            default:
                OnModeEvent(type, values);
                OnBonusEvent(type, values);
                break;
        }
    }

    void OnDead(battle_unit dead)
    {
        // In an expedition the hero can fall as well, and that ends it; any other death here is
        // taken as the monster's.
        if (isExpedition && dead.playerType == PlAYER_TYPE.PLAYER)
        {
            EndExpedition();
            return;
        }
        (isMonsterEnd, isMonsterDamage) = (true, false);
        BattleEnd();
    }

    /// <summary>
    /// Picks the least work for each change; only TAVIN_INFO_UPDATE has everything worked out anew.
    /// </summary>
    void OnBonusEvent(EVENT_TYPE type, object?[] values)
    {
        switch (type)
        {
            case EVENT_TYPE.TAVIN_INFO_UPDATE:
                PrepareStage();
                break;
            case EVENT_TYPE.TAVIN_INFO_UPDATE_OPTION:
                var option = (OPTION)values[1]!;
                // One option may concern several values, so each test stands alone and none ends
                // the search.
                if (Common.isOptionGetGold(option)) GetGoldInfoUpdate();
                if (Common.isOptionGetElixir(option)) GetElixirInfoUpdate();
                if (option == OPTION.GOLDGIA_APPEAR_UP) GoldGiaAppearRateSetting();
                if (Common.isOptionHp(option)) MonsterHpSetting();
                break;
            case EVENT_TYPE.COSTUME_CAL_COMPLETE:
                GetElixirInfoUpdate();
                break;
            case EVENT_TYPE.GET_GOLD_UPDATE:
                // Stored first, so that the update below works with the new amount.
                getGold = (System.Numerics.BigInteger)values[0]!;
                GetGoldInfoUpdate();
                break;
        }
    }

    /// <summary>Works out anew what monsters of the stage endure and pay.</summary>
    void PrepareStage()
    {
        GetGoldInfoUpdate();
        GetElixirInfoUpdate();
        GoldGiaAppearRateSetting();
        MonsterHpSetting();
    }

    /// <summary>The player has chosen another chapter.</summary>
    void MoveTo(r_stage row)
    {
        r_stage = row;
        // An answer to GetStageHp may still be on its way from a cleared stage. With clearedStage
        // null its callback leaves nextIsKnown false, and the hero isn't sent on from the chapter
        // just chosen.
        clearedStage = null;
        curfieldCount = 0;
        PrepareStage();
        FieldCountSetting();
        // Elsewhere, or during a wait, the fight isn't started here: the wait ends in BattleStart
        // by itself, and the new row is already in place.
        if (IsElsewhere || isWating) return;
        unitCtr_Player.VectorInit();
        BattleStart();
    }

    /// <summary>The hero changes his clothes. A swing that this cuts off is made up for.</summary>
    void SetPlayer()
    {
        if (!DressPlayer() || isArena || isOver || isWating) return;
        // With no monster yet, or one at zero hit points, the comparison is false and the other
        // branch runs.
        if (unitCtr_Monster.GetBattleUnit()?.Hp > 0) Battle();
        else
        {
            // Marks the swing as ended by hand, as the one cut off may not report its end. If the
            // monster's death is already known, BattleEnd goes on at once; otherwise UNIT_DEAD
            // does so later.
            isPlayerEnd = true;
            BattleEnd();
        }
    }
}
