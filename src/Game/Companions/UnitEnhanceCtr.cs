/*
 * Runs the strength page of a companion: growth, joining the hero and opening the link popup. Init
 * stores the companion, makes his price anew and redraws everything, while Renew redraws only
 * purses, prices and buttons with the price already made. Enhance and Join send a request and, on
 * code 1, let him speak and post events; they leave the stored record alone, so a new one comes in
 * through Init. After a link, LinkEffect turns the picture over, and isTurning keeps Init from
 * swapping it too early.
 */
using System.Collections;
using System.Numerics;

namespace Game;

/// <summary>A companion's strength: what he gives now and after the next level, his place at the hero's side, and the way to his link.</summary>
public sealed partial class UnitEnhanceCtr : Component, IUnitPage, IRenewed
{
    /// <summary>
    /// The last id that counts for the tutorial's attacker step: 119,999 does, 120,000 doesn't.
    /// </summary>
    const int LastAttacker = 119_999, Lights = 12;

    static readonly Wait Half = Wait.Seconds(0.2);

    r_unit r_unit = null!;
    p_unit? p_unit;
    UnitEnhanceCost cost;
    EnhanceLights? lights;

    /// <summary>His picture turns over to show the other look.</summary>
    bool isTurning;

    Node Unit => Child("Unit");

    int Level => p_unit?.Enhance_Lv ?? 0;
    bool IsLinked => p_unit is { Link: 1 };
    bool CanGrow => p_unit != null && CompanionRule.CanGrow(Level, IsLinked);
    bool EnhanceAble => CanGrow && cost.Has1 && cost.Has2;

    public void Init(r_unit r_unit, p_unit? p_unit)
    {
        if (lights == null) UISetting();
        (this.r_unit, this.p_unit) = (r_unit, p_unit);
        if (!isTurning) UnitRefUpdate();
        UnitCard.ShowRecord(Node, p_unit);
        GetOptionUpdate();
        JoinOptionUpdate();
        // Has to come before CostInfoUpdate, which would otherwise show the price of the earlier
        // companion or level.
        cost = new(r_unit, p_unit);
        CostInfoUpdate();
    }

    void UISetting()
    {
        lights = new(this);
        OnClick("Unit", UnitDetail);
        OnClick("ButtonLink", LinkPopupOpen);
        OnClick("ButtonEnhance", Enhance);
        Child("ButtonEnhance").Add<Repeating>();
        OnClick("ButtonJoin", Join);
    }

    public void Renew() => CostInfoUpdate();

    protected override void OnHidden()
    {
        // Hidden in the middle of a turn, the page draws the new look here, without waiting for
        // LinkEffect to reach it.
        if (isTurning) UnitRefUpdate();
        // The tween has to end before the scale is reset, or it could go on changing it.
        Host.Tweens.Kill(Unit);
        Unit.Scale = Vector2.One;
        Child("Link_effect").Active = isTurning = false;
    }

    void Enhance(Node? button)
    {
        if (!EnhanceAble) return;
        Sound.Click();
        // Hands over the balances left after paying, not the prices. For the unlinked the second
        // price is 0, so that balance stays as it is.
        Requests.UnitEnhance(r_unit.unit_id, Data.GetMarkItemAmount(r_unit.Cost_Num) - cost.Cost1, Data.GetMarkItemAmount(r_unit.Exceed_Num) - cost.Cost2, Level, (code, unit) =>
        {
            if (code != 1) return;
            UnitVoice.Speak(r_unit.unit_id, UnitVoice.Growth);
            Events.PostNotification(EVENT_TYPE.UNIT_ENHANCE, this, unit, UnitBonus.Options(r_unit));
            lights!.Play(button!, Unit, Lights);
            Child("LabelLevel").Bounce();
            if (r_unit.unit_id <= LastAttacker) Events.PostNotification(EVENT_TYPE.TUTORIAL_CHECK, this, TUTORIAL.ATTACK_ANIMA_ENHANCE, 1);
        }).Frees(button!, keepsTap: true);
    }

    void Join(Node? button)
    {
        if (p_unit is not { Is_Join: p_unit.Free }) return;
        Sound.Click();
        Requests.UnitJoin(r_unit.unit_id, code =>
        {
            if (code != 1) return;
            UnitVoice.Speak(r_unit.unit_id, UnitVoice.Equip);
            Events.PostNotification(EVENT_TYPE.UNIT_JOIN, this);
            Events.PostNotification(EVENT_TYPE.UNIT_POPUP_CLOSE, this);
        }).Frees(button!);
    }

    void LinkPopupOpen(Node? button) => Child<UnitLinkCtr>("Link").Init(r_unit, p_unit!, () =>
    {
        if (Node.IsShown) Run(LinkEffect());
    });

    /// <summary>The picture turns over in a ring of light.</summary>
    IEnumerator LinkEffect()
    {
        isTurning = true;
        Child("Link_effect").Active = false;
        Child("Link_effect").Active = true;
        // The width reaches 0 in 0.2 seconds, as long as Half waits, so the picture is swapped
        // while it can't be seen. Change both times together.
        Unit.ScaleTo(new(0, 1), 0.2);
        yield return Half;
        isTurning = false;
        UnitRefUpdate();
        Unit.ScaleTo(Vector2.One, 0.3);
    }

    void UnitDetail(Node? clicked)
    {
        if (p_unit == null) return;
        Sound.Click();
        Child<UnitDetailCtr>("Detail").OpenCostumeDetail(r_unit, p_unit);
    }

    static void ClickLinkLabel(Node? label) =>
        PopupManager.Ins.PopupCommonMsg(Message.Translation == Message.TRANSLATION.JP ? Message.LINK_GUIDE_JP : Message.LINK_GUIDE_KR);
}
