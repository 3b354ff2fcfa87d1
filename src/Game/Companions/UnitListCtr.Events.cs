/*
 * Answers the events that change the companions or choose one of them. Init attaches the
 * listeners: one passes on that the bonuses have changed, one redraws the tab and one marks the
 * chosen card.
 */
using static Model.EVENT_TYPE;

namespace Game;

// What becomes of the companions, wherever that happens.
public sealed partial class UnitListCtr
{
    public void Init()
    {
        Events.AddListener(OnBonusEvent, UNIT_JOIN, UNIT_CHANGE, UNIT_ENHANCE, UNIT_LINK, GACHA, GACHA_SUMMON,
            EXPLORE_START, EXPLORE_CANCEL, EXPLORE_END);
        // UNIT_GOODBYE is only in this list: it redraws the tab but announces no change of
        // bonuses.
        Events.AddListener(OnEvent, UNIT_JOIN, UNIT_CHANGE, UNIT_ENHANCE, UNIT_LINK, GACHA, GACHA_SUMMON, UNIT_GOODBYE,
            EXPLORE_START, EXPLORE_CANCEL, EXPLORE_END);
        Events.AddListener(OnSelect, UNIT_POPUP_OPEN, UNIT_POPUP_CLOSE);
    }

    /// <summary>Works out anew what the companions give, and tells those who count with it.</summary>
    void OnBonusEvent(EVENT_TYPE type, Component? sender, object?[] values)
    {
        // The sender puts the list of options second, after the unit, and that order has to stay.
        if (type is UNIT_ENHANCE or UNIT_LINK) Events.PostNotification(UNIT_OPTION_CAL_COMPLETE_LIST, this, values[1]);
        else Events.PostNotification(UNIT_OPTION_CAL_COMPLETE, this);
        if (type is UNIT_JOIN or UNIT_LINK) BattleSceneManager.Ins.SetFollowers();
    }

    void OnEvent(EVENT_TYPE type, Component? sender, object?[] values)
    {
        if (Node.IsShown) Renew();
    }

    void OnSelect(EVENT_TYPE type, Component? sender, object?[] values)
    {
        // UNIT_POPUP_CLOSE brings no values, so the pattern fails and each card loses its mark.
        foreach (UnitInfoCtr card in unitCtrList) card.Select(values is [r_unit shown] && shown == card.Unit);
    }
}
