namespace Game;

// What the hero gains when his equipment grows, whether the page has been opened or not: the shop sells pieces too.
public sealed partial class TavinEquipCtr : IPanel
{
    public void Init() => Events.AddListener(OnOptionEvent,
        EVENT_TYPE.EQUIP_BUY, EVENT_TYPE.EQUIP_EFFECT_LEVEL_UP, EVENT_TYPE.EQUIP_BUY_REMODELINMG, EVENT_TYPE.EQUIP_REMODELINMG_LEVEL_UP);

    void OnOptionEvent(EVENT_TYPE type, Component? sender, object?[] values)
    {
        if (type == EVENT_TYPE.EQUIP_BUY) Events.PostNotification(EVENT_TYPE.EQUIP_SKILL_CAL_COMPLETE_BUY, this);
        if (type != EVENT_TYPE.EQUIP_EFFECT_LEVEL_UP) Events.PostNotification(EVENT_TYPE.EQUIP_REMODELING_CAL_COMPLETE, this);
        foreach (OPTION changed in Changed(values[0]!)) Events.PostNotification(EVENT_TYPE.EQUIP_SKILL_CAL_COMPLETE, this, changed);
    }

    static OPTION[] Changed(object grown) => grown switch
    {
        r_equip piece => piece.equip_effect,
        r_equip_remodeling remodeling => [remodeling.equip_remodeling_effect],
        _ => [(OPTION)grown],
    };
}
