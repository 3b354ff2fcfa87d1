/*
 * Gives copies of a companion away for an item, Sell_Cost pieces of Sell_Num for each copy. Init
 * stores him and offers all his copies to the stepper, whose changes redraw the amounts through
 * ChangeCountInfoUpdate. A click sends the count with the item's new balance, and on code 1 the
 * lights play, UNIT_GOODBYE is posted and the stepper is set going again.
 */
using System.Numerics;
using SkiaSharp;

namespace Game;

/// <summary>Sees copies of a companion off. Each leaves something behind.</summary>
public sealed class UnitGoodbyeCtr : Component, IUnitPage, IRenewed
{
    static readonly SKColor On = new(92, 50, 15), LineOn = new(255, 253, 249), Off = new(52, 52, 52);

    r_unit r_unit = null!;
    p_unit? p_unit;
    CountStepper count = null!;
    EnhanceLights lights = null!;

    BigInteger Held => Data.GetMarkItemAmount(r_unit.Sell_Num);
    /// <summary>
    /// Three copies at a Sell_Cost of 20 bring 60. The cast comes first, so the product can't
    /// overflow an int.
    /// </summary>
    BigInteger Reward => (BigInteger)count.Count * r_unit.Sell_Cost;

    public void Init(r_unit r_unit, p_unit? p_unit)
    {
        if (lights == null) UISetting();
        (this.r_unit, this.p_unit) = (r_unit, p_unit);
        UnitCard.Show(Child("Unit"), r_unit, p_unit);
        Child<Sprite>("Item").Image = ItemBoxCtr.BoxOf(r_unit.Sell_Num);
        Child<Sprite>("Item/SpriteItem").Image = $"{r_unit.Sell_Num}";
        count.Begin(p_unit?.Amount ?? 0);
        ChangeCountInfoUpdate();
    }

    public void Renew() => ChangeCountInfoUpdate();

    void UISetting()
    {
        lights = new(this);
        count = new(Child("Count"), ChangeCountInfoUpdate);
        OnClick("ButtonChange", ClickGoodbye);
    }

    /// <summary>Shows who goes and what stays.</summary>
    void ChangeCountInfoUpdate()
    {
        Child<Label>("LabelUnitAmount").Text = p_unit == null ? "0([E85A5A]-0[FFFFFF])" : $"{p_unit.Amount}([d43031]-{count.Count}[FFFFFF])";
        Child<Label>("LabelItemAmount").Text = $"{Num.MarkNum(Held)}([6def47]+{Num.MarkNum(Reward)}[FFFFFF])";
        bool able = count.Count > 0;
        Child("ButtonChange").Look(able ? "enhance_btn" : "character_btn1_off", able ? On : Off, able ? LineOn : SKColors.White);
    }

    void ClickGoodbye(Node? button)
    {
        if (count.Count == 0) return;
        Sound.Click();
        // The lights and the stepper need the number that was sent, even if the count has moved
        // since.
        int gone = count.Count;
        Requests.UnitGoodbye(r_unit.unit_id, gone, Held + Reward, (code, left) =>
        {
            if (code != 1) return;
            lights.Play(Child("Unit"), Child("Item"), gone);
            Events.PostNotification(EVENT_TYPE.UNIT_GOODBYE, this, left);
            count.Repeat(gone);
        }).Frees(button!);
    }
}
