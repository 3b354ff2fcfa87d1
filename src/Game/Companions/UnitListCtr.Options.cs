using Engine;
using Model;

namespace Game;

/// <summary>The companions' tab.</summary>
public sealed partial class UnitListCtr : Component, IPanel
{
    /// <summary>Works out what the player's companions give, and from then on does so whenever that changes.</summary>
    public void Init()
    {
        UnitOptionCal();
        Events.AddListener(OnOptionEvent, EVENT_TYPE.UNIT_JOIN, EVENT_TYPE.UNIT_CHANGE, EVENT_TYPE.UNIT_ENHANCE, EVENT_TYPE.UNIT_LINK,
            EVENT_TYPE.GACHA, EVENT_TYPE.GACHA_SUMMON);
    }

    /// <summary>Makes the list of the companions' bonuses anew.</summary>
    public void UnitOptionCal()
    {
        List<p_option> all = Data.p_unit_option_list;
        all.Clear();
        foreach (r_unit r_unit in Data.r_unit_list)
        {
            if (!Data.p_unit_list.TryGetValue(r_unit.unit_id, out p_unit? p_unit)) continue;
            UnitBonus.AddGet(r_unit, p_unit, all);
            if (p_unit.Is_Join != 0) UnitBonus.AddJoin(r_unit, p_unit, all);
        }
    }

    void OnOptionEvent(EVENT_TYPE type, Component? sender, object?[] values)
    {
        UnitOptionCal();
        if (type is EVENT_TYPE.UNIT_ENHANCE or EVENT_TYPE.UNIT_LINK) Events.PostNotification(EVENT_TYPE.UNIT_OPTION_CAL_COMPLETE_LIST, this, values[1]);
        else Events.PostNotification(EVENT_TYPE.UNIT_OPTION_CAL_COMPLETE, this);
        if (type == EVENT_TYPE.UNIT_JOIN) BattleSceneManager.Ins.SetFollowers();
    }
}
