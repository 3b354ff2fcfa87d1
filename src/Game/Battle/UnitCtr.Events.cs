/*
 * Turns the game's events into what a fighter does: taking hits, leaving, going back to its place
 * and working out its values anew. OnEvent first handles what concerns any fighter. Cases that
 * return end there, while those that break, and types without a case, go on to OnHeroEvent if the
 * fighter is the player. Flags such as isExpedition and isAnimaRise are set before that, so the
 * hero's values are worked out with the new state.
 */
namespace Game;

// What a fighter hears: hits, changes of the hero's bonuses, and the beginning and end of each kind of fight.
public partial class UnitCtr
{
    protected virtual void EventRegister() => Events.AddListener(OnEvent,
        EVENT_TYPE.UNIT_ATTACK, EVENT_TYPE.BOSS_KILL_CHANGE, EVENT_TYPE.NEXT_CONTINENT, EVENT_TYPE.NEXT_STAGE,
        EVENT_TYPE.TAVIN_LEVEL_UP, EVENT_TYPE.TAVIN_ENHANCE_UP, EVENT_TYPE.TAVIN_EVOLUTION,
        EVENT_TYPE.UNIT_OPTION_CAL_COMPLETE, EVENT_TYPE.UNIT_OPTION_CAL_COMPLETE_LIST, EVENT_TYPE.TREASURE_CAL_COMPLETE,
        EVENT_TYPE.GUILD_TREASURE_UPDATE, EVENT_TYPE.TAVIN_SKILL_CAL_COMPLETE, EVENT_TYPE.COSTUME_CAL_COMPLETE,
        EVENT_TYPE.EQUIP_SKILL_CAL_COMPLETE, EVENT_TYPE.EQUIP_SKILL_CAL_COMPLETE_BUY, EVENT_TYPE.ANCIENT_EQUIP_SET_CAL_COMPLETE,
        EVENT_TYPE.BUILD_NOW_COMPLETE_RESULT, EVENT_TYPE.MAP_CHANGE,
        EVENT_TYPE.GOLEMDUNGEON_JOIN, EVENT_TYPE.GOLEMDUNGEON_BATTLE_END, EVENT_TYPE.GOLEMDUNGEON_END,
        EVENT_TYPE.ARENA_BATTLE_JOIN, EVENT_TYPE.ARENA_BATTLE_END,
        EVENT_TYPE.EXPEDITION_JOIN, EVENT_TYPE.EXPEDITION_BATTLE_END, EVENT_TYPE.EXPEDITION_END,
        EVENT_TYPE.ANIMARISE_READY, EVENT_TYPE.ANIMARISE_END, EVENT_TYPE.TAVIN_DPS_ABLE, EVENT_TYPE.TAVIN_DPS_ATTACK);

    protected virtual void OnEvent(EVENT_TYPE type, Component? sender, object?[] values)
    {
        // Without a battle_unit there are no values to fight with or to work out, so all events
        // are passed over.
        if (battle_unit == null) return;
        switch (type)
        {
            case EVENT_TYPE.UNIT_ATTACK:
                // A blow names no target: each listening fighter decides for itself. It is hit by
                // anyone but itself, provided both or neither are in the arena.
                if (sender is UnitCtr other && other != this && other.isArena() == isArena()) Damage(other, false);
                return;
            case EVENT_TYPE.TAVIN_DPS_ATTACK:
                // AttackEvent posts this right after the ordinary hit while isTAVIN_DPS is set.
                // Monsters take the strike as a second hit; the others clear their flag, so that
                // the next blow doesn't bring it again.
                if (isMonster()) Damage((UnitCtr)sender!, true);
                else isTAVIN_DPS = false;
                return;
            case EVENT_TYPE.BOSS_KILL_CHANGE:
                // Applies on the road only, not in the arena, a dungeon or an expedition. The
                // fighter that sent the event leaves with Friends, any other with Company.
                if (Node.IsShown && BattleSceneManager.Ins is { isArena: false, isDungeon: false, isExpedition: false }) Leave(sender == this ? Friends : Company);
                return;
            case EVENT_TYPE.ARENA_BATTLE_JOIN:
                if (animariseEffect != null) animariseEffect.Node.Active = false;
                VectorInit();
                return;
            case EVENT_TYPE.GOLEMDUNGEON_BATTLE_END:
                DungeonEnd();
                return;
            case EVENT_TYPE.EXPEDITION_BATTLE_END:
                if (battle_unit.Hp > 0) Play(skelAni, "Idle", timeScale: null, mix: 0.2f); // who is falling goes on
                return;
            case EVENT_TYPE.EXPEDITION_JOIN or EVENT_TYPE.EXPEDITION_END:
                // Both events share this case: joining sets the flag, ending clears it. Attack and
                // TellHitPoints go by it.
                isExpedition = type == EVENT_TYPE.EXPEDITION_JOIN;
                VectorInit();
                break;
            case EVENT_TYPE.MAP_CHANGE or EVENT_TYPE.ARENA_BATTLE_END or EVENT_TYPE.GOLEMDUNGEON_JOIN or EVENT_TYPE.GOLEMDUNGEON_END:
                VectorInit();
                break;
            case EVENT_TYPE.ANIMARISE_END:
                isAnimaRise = false;
                break;
        }
        if (isPlayer) OnHeroEvent(type, values);
        // Comes after OnHeroEvent, so the hero's StatCal has run before listeners such as the
        // quest tab hear of it.
        if (type is EVENT_TYPE.UNIT_OPTION_CAL_COMPLETE or EVENT_TYPE.ANCIENT_EQUIP_SET_CAL_COMPLETE)
            Events.PostNotification(EVENT_TYPE.TAVIN_INFO_UPDATE2, this, battle_unit);
    }

    void OnHeroEvent(EVENT_TYPE type, object?[] values)
    {
        switch (type)
        {
            case EVENT_TYPE.NEXT_CONTINENT or EVENT_TYPE.NEXT_STAGE:
                NextStageEffect();
                break;
            case EVENT_TYPE.TAVIN_LEVEL_UP:
                Recover();
                SaveStrengthSoon();
                Events.PostNotification(EVENT_TYPE.TAVIN_INFO_UPDATE_LEVELUP, this, battle_unit);
                break;
            // OnEvent has already cleared isAnimaRise, so this StatCal runs with the rise over.
            case EVENT_TYPE.ANIMARISE_END:
                AnimaRiseEffect(false);
                StatCal(false);
                break;
            case EVENT_TYPE.GOLEMDUNGEON_JOIN or EVENT_TYPE.GOLEMDUNGEON_END or EVENT_TYPE.EXPEDITION_JOIN or EVENT_TYPE.EXPEDITION_END:
                StatCal(false);
                break;
            case EVENT_TYPE.TAVIN_ENHANCE_UP or EVENT_TYPE.TAVIN_EVOLUTION or EVENT_TYPE.COSTUME_CAL_COMPLETE or EVENT_TYPE.EQUIP_SKILL_CAL_COMPLETE_BUY:
                StatCal(false);
                SaveStrength(); // others fight against it
                break;
            case EVENT_TYPE.UNIT_OPTION_CAL_COMPLETE or EVENT_TYPE.ANCIENT_EQUIP_SET_CAL_COMPLETE:
                StatCal(true);
                break;
            // Here the first value is a list of options; in the case below it is a single one. A
            // sender that mixes them up makes the cast fail.
            case EVENT_TYPE.UNIT_OPTION_CAL_COMPLETE_LIST:
                UnitStatCal((List<OPTION>)values[0]!);
                break;
            case EVENT_TYPE.TREASURE_CAL_COMPLETE or EVENT_TYPE.GUILD_TREASURE_UPDATE or EVENT_TYPE.TAVIN_SKILL_CAL_COMPLETE
                or EVENT_TYPE.EQUIP_SKILL_CAL_COMPLETE or EVENT_TYPE.BUILD_NOW_COMPLETE_RESULT:
                StatCal((OPTION)values[0]!, true);
                break;
            case EVENT_TYPE.ANIMARISE_READY:
                // Ignored while a rise lasts, but a readiness already there is kept: false stays
                // false during a rise, true stays true. The next Attack uses it up.
                isAnimaRiseReady |= !isAnimaRise;
                break;
            case EVENT_TYPE.TAVIN_DPS_ABLE:
                // Only arms the strike; it comes with the next hit of an attack animation, not at
                // once.
                isTAVIN_DPS = true;
                break;
        }
    }
}
