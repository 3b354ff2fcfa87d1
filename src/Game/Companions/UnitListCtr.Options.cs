using Engine;
using Model;

namespace Game;

/// <summary>The companions' tab.</summary>
public sealed partial class UnitListCtr : Component, IPanel
{
    /// <summary>Works out what the player's companions give, and from then on does so whenever that changes.</summary>
    public void Init()
    {
        Events.AddListener(OnOptionEvent, EVENT_TYPE.UNIT_JOIN, EVENT_TYPE.UNIT_CHANGE, EVENT_TYPE.UNIT_ENHANCE, EVENT_TYPE.UNIT_LINK,
            EVENT_TYPE.GACHA, EVENT_TYPE.GACHA_SUMMON);
    }

    void OnOptionEvent(EVENT_TYPE type, Component? sender, object?[] values)
    {
        UnitBonus.Refill();
        if (type is EVENT_TYPE.UNIT_ENHANCE or EVENT_TYPE.UNIT_LINK) Events.PostNotification(EVENT_TYPE.UNIT_OPTION_CAL_COMPLETE_LIST, this, values[1]);
        else Events.PostNotification(EVENT_TYPE.UNIT_OPTION_CAL_COMPLETE, this);
        if (type == EVENT_TYPE.UNIT_JOIN) BattleSceneManager.Ins.SetFollowers();
    }
}
