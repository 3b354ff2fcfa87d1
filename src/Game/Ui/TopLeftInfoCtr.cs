/*
 * Sets the panel up on the first Init and lets events drive it afterwards. UISetting has each part
 * find its nodes and start its routines, and registers for events last, because the handlers use
 * those nodes. OnEvent deals with the hero, the skill and the gifts, and hands the remaining types
 * to OnOtherFight, which shows and hides parts as fights begin and end. The parts share isBoss:
 * ShowEquips and HotTimeCheck read it to keep their tiles hidden.
 */
using System.Numerics;

namespace Game;

/// <summary>
/// The panel in the upper left: boosts and abilities with their clocks, the gifts, the ways to story and frog shop, and in the expedition
/// the hero's hit points. The fight hears from here when an ability is ready.
/// </summary>
public sealed partial class TopLeftInfoCtr : Component, IPanel
{
    /// <summary>
    /// The Y of the boosts during a golem or expedition fight; afterwards they go back to 0.
    /// </summary>
    const float RaisedBuff = 130;

    /// <summary>What isn't there in other fights.</summary>
    static readonly string[] StageOnly = ["FrogShop", "Story", "AirGia", "SpecialGift"];

    /// <summary>
    /// Shared by HotTimeCheck and the equipment counters, which therefore need no new Wait for each
    /// step.
    /// </summary>
    static readonly Wait wfs = Wait.Seconds(1);

    Node goBuff = null!, goTavinHp = null!;

    /// <summary>Golems or the expedition's bosses are fought, or were until a moment ago.</summary>
    bool isBoss, isSet;

    public void Init()
    {
        // Has to come first, since BuffInfoUpdate uses the tiles found there. Later calls only
        // restart the boosts' clocks.
        if (!isSet) UISetting();
        BuffInfoUpdate();
    }

    void UISetting()
    {
        isSet = true;
        (goBuff, goTavinHp) = (Child("Buff"), Child("TavinHp"));
        FindHotTime();
        FindSkill();
        FindGifts();
        FindEquips();
        Child("FrogShop").Opens("FrogShop");
        Child("Story").Opens("Story");
        EventRegister();
    }

    /// <summary>
    /// Has to cover the cases of both OnEvent and OnOtherFight.
    /// </summary>
    void EventRegister() => Events.AddListener(OnEvent,
        EVENT_TYPE.TAVIN_INFO_UPDATE, EVENT_TYPE.TAVIN_INFO_UPDATE_OPTION, EVENT_TYPE.ANIMARISE_USE, EVENT_TYPE.ARENA_BATTLE_JOIN,
        EVENT_TYPE.ARENA_BATTLE_END, EVENT_TYPE.GET_GIFT, EVENT_TYPE.GET_SPECIALREWARD, EVENT_TYPE.GOLEMDUNGEON_JOIN,
        EVENT_TYPE.GOLEMDUNGEON_MAP_CHANGE, EVENT_TYPE.GOLEMDUNGEON_END_MAP_CHANGE, EVENT_TYPE.GOLEMDUNGEON_END, EVENT_TYPE.EXPEDITION_JOIN,
        EVENT_TYPE.EXPEDITION_END, EVENT_TYPE.TAVIN_HP_UPDATE, EVENT_TYPE.EXPEDITION_MAP_CHANGE, EVENT_TYPE.EXPEDITION_END_MAP_CHANGE,
        EVENT_TYPE.GET_GIFT_AUTO, EVENT_TYPE.TAVIN_DPS_ATTACK);

    void OnEvent(EVENT_TYPE type, Component? sender, object?[] values)
    {
        switch (type)
        {
            case EVENT_TYPE.TAVIN_INFO_UPDATE:
                AddAttackSkillTimeUpdate();
                GiftAmountUpdate();
                break;
            case EVENT_TYPE.TAVIN_INFO_UPDATE_OPTION:
                // The option is the second value here, not the first.
                OnOption((OPTION)values[1]!);
                break;
            case EVENT_TYPE.TAVIN_HP_UPDATE:
                HpInfoUpdate((BigInteger)values[0]!, (BigInteger)values[1]!);
                break;
            // Only the player's own unit starts the clock. For another unit, or a sender that is
            // no UnitCtr, the guard fails and the event ends in OnOtherFight, which has no case
            // for it.
            case EVENT_TYPE.ANIMARISE_USE when (sender as UnitCtr)?.GetBattleUnit()?.playerType == PlAYER_TYPE.PLAYER:
                UseSkill();
                break;
            case EVENT_TYPE.GET_GIFT:
                GiftAmountUpdate();
                BuffInfoUpdate();
                break;
            case EVENT_TYPE.GET_GIFT_AUTO:
                // The gift has been collected, so this time the full wait applies, unlike at the
                // start in EquipCheck.
                StartGiftAuto(isCool: true);
                break;
            case EVENT_TYPE.GET_SPECIALREWARD:
                SpecialGiftUpdate();
                break;
            case EVENT_TYPE.TAVIN_DPS_ATTACK:
                StartTavinDps();
                break;
            default:
                OnOtherFight(type);
                break;
        }
    }

    void OnOption(OPTION option)
    {
        // AnimaRiseOption is null when the table lacks the skill, and then matches no option.
        if (option is OPTION.ANIMA_RISE_COOL_DOWN or OPTION.ANIMARISE_MOVE_SPEED_UP or OPTION.ADD_ATTACK || option == AnimaRiseOption) AddAttackSkillTimeUpdate();
        if (option is OPTION.AIRGIA_AUTO_KILL or OPTION.AIRGIA_LIMIT_UP) GiftAmountUpdate();
    }

    /// <summary>
    /// A boss fight passes through four stages: joining hides the panel's parts, the map change
    /// shows the boosts, the end hides them again, and the last map change restores the stage.
    /// </summary>
    void OnOtherFight(EVENT_TYPE type)
    {
        switch (type)
        {
            case EVENT_TYPE.GOLEMDUNGEON_JOIN or EVENT_TYPE.EXPEDITION_JOIN:
                // Set before ShowStageOnly, because ShowEquips, called at its end, reads it.
                isBoss = true;
                ShowStageOnly(false);
                goHotTime.Active = goBuff.Active = goTavinHp.Active = false;
                goBuff.Y = RaisedBuff;
                // One of one stands for full hit points until the first TAVIN_HP_UPDATE brings
                // real numbers.
                if (type == EVENT_TYPE.EXPEDITION_JOIN) HpInfoUpdate(1, 1);
                break;
            case EVENT_TYPE.GOLEMDUNGEON_MAP_CHANGE: goBuff.Active = true; break;
            case EVENT_TYPE.EXPEDITION_MAP_CHANGE:
                // Only the expedition shows the hit points; the golems' map change leaves them
                // hidden.
                goBuff.Active = goTavinHp.Active = true;
                ProfileIcon.Show(Child<Sprite>("TavinHp/Sprite/ProfileIcon"), Child<Sprite>("TavinHp/Sprite"));
                break;
            case EVENT_TYPE.GOLEMDUNGEON_END or EVENT_TYPE.EXPEDITION_END: goBuff.Active = goTavinHp.Active = false; break;
            case EVENT_TYPE.GOLEMDUNGEON_END_MAP_CHANGE or EVENT_TYPE.EXPEDITION_END_MAP_CHANGE:
                // Cleared before ShowStageOnly for the same reason, so the ability tiles can
                // return. The bonus hours' tile follows at the next HotTimeCheck.
                isBoss = false;
                ShowStageOnly(true);
                goBuff.Y = 0;
                goBuff.Active = true;
                break;
            // The clocks go on, so the panel is only not seen.
            case EVENT_TYPE.ARENA_BATTLE_JOIN: Node.Alpha = 0; break;
            case EVENT_TYPE.ARENA_BATTLE_END: Node.Alpha = 1; break;
        }
    }

    void ShowStageOnly(bool shown)
    {
        foreach (string path in StageOnly) Child(path).Active = shown;
        ShowEquips();
    }

    void HpInfoUpdate(BigInteger now, BigInteger most)
    {
        // Text and bar use the same whole percentage: 75 gives "75%" and a fill of 0.75.
        int percent = Hud.Percent(now, most);
        Child<Label>("TavinHp/Hp/Label").SetText($"{percent}%");
        Child<Sprite>("TavinHp/Hp/ForeSprite").FillSmoothly(percent * 0.01f);
    }
}
