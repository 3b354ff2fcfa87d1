/*
 * Trades copies of the shown companion for copies of the one that CompanionRule.Next names, and
 * takes memory stones for it. Init has to come first: it stores both companions, builds the
 * stepper and the lights on its first call, and hands the stepper the number of exchanges that the
 * copies allow. The stepper and Renew both lead to ChangeCountInfoUpdate, which draws amounts,
 * price and button from the current count. A click sends the request, and only an answer with code
 * 1 leads on to the lights and the events.
 */
using System.Numerics;
using SkiaSharp;

namespace Game;

/// <summary>Exchanges copies of a companion for copies of the next one, for memory stones.</summary>
public sealed class UnitChangeCtr : Component, IUnitPage, IRenewed
{
    static readonly SKColor On = new(91, 41, 0), LineOn = new(255, 253, 249), Off = new(52, 52, 52);

    r_unit r_unit = null!;
    r_unit? r_unit_next;
    p_unit? p_unit, p_unit_next;
    CountStepper count = null!;
    EnhanceLights lights = null!;

    static BigInteger Stones => Data.GetMarkItemAmount(Items.MemoryStone);

    /// <summary>
    /// The grade is the price of one exchange: at grade 3, a count of 4 costs 12 stones.
    /// </summary>
    BigInteger Cost => r_unit.grade * count.Count;
    /// <summary>
    /// A count of 0 costs 0 stones, which any purse covers, so the count needs its own test.
    /// </summary>
    bool ChangeAble => count.Count > 0 && Stones >= Cost;

    public void Init(r_unit r_unit, p_unit? p_unit)
    {
        if (lights == null) UISetting();
        (this.r_unit, this.p_unit) = (r_unit, p_unit);
        r_unit_next = CompanionRule.Next(Data.r_unit_list, r_unit);
        p_unit_next = r_unit_next == null ? null : Data.p_unit_list.GetValueOrDefault(r_unit_next.unit_id);

        Child("NonUnit").Active = r_unit_next == null;
        foreach (string part in (ReadOnlySpan<string>)["BeforeUnit", "AfterUnit", "SpriteArrow", "LabelBeforeUnitAmount", "LabelAfterUnitAmount", "Hint"])
            Child(part).Active = r_unit_next != null;
        if (r_unit_next != null)
        {
            UnitCard.Show(Child("BeforeUnit"), r_unit, p_unit);
            UnitCard.Show(Child("AfterUnit"), r_unit_next, p_unit_next);
        }
        // The division drops the rest, so copies that don't fill a whole exchange aren't offered.
        count.Begin(r_unit_next == null || p_unit == null ? 0 : p_unit.Amount / CompanionRule.Exchange);
        ChangeCountInfoUpdate();
    }

    public void Renew() => ChangeCountInfoUpdate();

    void UISetting()
    {
        lights = new(this);
        count = new(Child("Count"), ChangeCountInfoUpdate);
        OnClick("ButtonChange", ClickChange);
    }

    /// <summary>Shows what the chosen number takes and brings.</summary>
    void ChangeCountInfoUpdate()
    {
        bool able = ChangeAble;
        Child<Label>("LabelBeforeUnitAmount").Text = $"{p_unit?.Amount ?? 0}([d43031]-{count.Count * CompanionRule.Exchange}[FFFFFF])";
        Child<Label>("LabelAfterUnitAmount").Text = $"{p_unit_next?.Amount ?? 0}([6def47]+{count.Count}[FFFFFF])";
        Child("ButtonChange").Look(able ? "enhance_btn" : "ok_btn3", able ? On : Off, able ? LineOn : SKColors.White);
        Label cost = Child<Label>("ButtonChange/LabelCost");
        cost.Text = Num.MarkNum(Cost);
        cost.Ink(able ? SKColors.White : r_unit_next == null ? Off : SKColors.Black, able ? SKColors.Black : SKColors.White);
    }

    void ClickChange(Node? button)
    {
        if (!ChangeAble) return;
        Sound.Click();
        // Kept from before the request, because the stepper can move until the answer comes.
        int changed = count.Count;
        Requests.UnitChange(r_unit.unit_id, changed, Stones - Cost, (code, _) =>
        {
            if (code == 1) Changed(r_unit, r_unit_next!, changed);
        }).Frees(button!);
    }

    void Changed(r_unit from, r_unit to, int changed)
    {
        lights.Play(Child("BeforeUnit"), Child("AfterUnit"), CompanionRule.Exchange * changed);
        Events.PostNotification(EVENT_TYPE.TUTORIAL_CHECK, this, TUTORIAL.ANIMA_CHANGE, changed);
        Events.PostNotification(EVENT_TYPE.UNIT_CHANGE, this, from, to);
        count.Repeat(changed);
    }
}
