using System.Numerics;

namespace Game;

/// <summary>One of the three things that a piece of equipment can do, and the button that sells its next level.</summary>
public sealed partial class EquipSkillInfoCtr : Component
{
    readonly EnhanceStars stars = new();

    r_equip r_equip = null!;
    r_option r_option = null!;
    int slot;

    /// <summary>None until the piece is bought.</summary>
    p_equip? p_equip;

    /// <summary>The effect's level, 0 without the piece, and the price of the next one.</summary>
    int level;
    BigInteger cost;

    /// <summary>The purse is full enough; no limit break must come first.</summary>
    bool isAffordable, isFree, isMax;

    OPTION effect_id => r_equip.equip_effect[slot];
    int cost_id => r_equip.cost_num[slot];
    bool isLevelUp => p_equip != null && isAffordable && isFree && !isMax;

    public void init(r_equip piece, int place)
    {
        (r_equip, slot) = (piece, place);
        r_option = Data.r_option_list.Single(o => o.option_id == effect_id);
        FindWidgets();
        button.Clicked = LevelUp;
        button.Add<Repeating>();
        Events.AddListener(OnEvent, EVENT_TYPE.GET_ITEM, EVENT_TYPE.EQUIP_BUY, EVENT_TYPE.EQUIP_LIMITBREAK, EVENT_TYPE.EQUIP_EFFECT_LEVEL_UP,
            EVENT_TYPE.EQUIP_RESOURCE_REFRESH, EVENT_TYPE.LANGUAGE_CHANGE);
    }

    /// <summary>Shows the row when its piece is chosen.</summary>
    public void Open(r_equip chosen)
    {
        Node.Active = chosen.equip_id == r_equip.equip_id;
        if (Node.IsShown) PlayerInfoUpdate();
    }

    protected override void OnShown()
    {
        if (r_equip != null) PlayerInfoUpdate();
    }

    void OnEvent(EVENT_TYPE type, Component? sender, object?[] values)
    {
        if (Node.IsShown) PlayerInfoUpdate();
    }

    void PlayerInfoUpdate()
    {
        p_equip = EquipCtr.Owned(r_equip.equip_id);
        r_equip_limitbreak? next = p_equip == null ? null : EquipRule.NextBreak(Data.r_equip_limitbreak_list, p_equip.equip_id, p_equip.rare);
        level = p_equip?.equip_effect_level[slot] ?? 0;
        cost = r_equip.CostAt(slot, level);
        isAffordable = Data.GetMarkItemAmount(cost_id) >= cost;
        isFree = level < EquipRule.HighestLevel(r_equip, slot, next);
        isMax = p_equip != null && next == null && !isFree;
        ShowEffect();
        ShowButton();
    }

    void LevelUp(Node? tapped)
    {
        if (tapped == null || !isLevelUp) return;
        Sound.Click();
        Requests.EquipEffectLevelUp(r_equip.equip_id, effect_id, level, Data.GetMarkItemAmount(cost_id) - cost, LevelUpResult).Frees(tapped, keepsTap: true);
    }

    void LevelUpResult(int code)
    {
        if (code != 1) return;
        Events.PostNotification(EVENT_TYPE.EQUIP_RESOURCE_REFRESH, this);
        Events.PostNotification(EVENT_TYPE.EQUIP_EFFECT_LEVEL_UP, this, effect_id);
        icon.Parent!.Bounce();
        stars.Play(icon.Parent!, scale: 0.8f);
    }
}
