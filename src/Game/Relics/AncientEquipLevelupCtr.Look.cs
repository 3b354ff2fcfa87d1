/*
 * Draws the level-up popup from the fields that Init and SetCurCostValue fill. FindWidgets has to
 * run first, since the other methods use the nodes it keeps. Refresh writes level, copies and
 * purses and then calls SetCurCostValue, which works out the offers and comes back to CheckCost
 * for the two buttons.
 */
using System.Globalization;
using SkiaSharp;

namespace Game;

public sealed partial class AncientEquipLevelupCtr
{
    /// <summary>
    /// Caps the lights that Raise plays: 35 levels at once would still give 20.
    /// </summary>
    const int MostLights = 20;

    static readonly SKColor COR_VALUE_CAN = new(93, 43, 1), COR_VALUE_CANT = new(52, 52, 52), COR_VALUE_COUNT_LACK = new(216, 65, 58);

    Node icon = null!, elixir = null!, highElixir = null!;
    EnhanceLights lights = null!;

    void FindWidgets()
    {
        lights = new(this);
        (icon, elixir, highElixir) = (Child("Item/Icon"), Child("ElixerButton/ElixerButton"), Child("HighElixerButton/HighElixerButton"));
    }

    void ShowTabs()
    {
        // nextLevelUp is either 1 or 10, so one of the two tabs is lit.
        TabLook.Strip.Show(Child("OneButton"), nextLevelUp == 1, "btn_division_on");
        TabLook.Strip.Show(Child("TenButton"), nextLevelUp == 10, "btn_division_on");
    }

    void ShowPiece()
    {
        Child<Label>("LabelTitle").Text = Message.GetMessage(Data.r_ancient_equip_set_list.Single(set => set.ancient_equip_set_id == r_ancient_equip.ancient_equip_set_id).tk);
        icon.Get<Sprite>().Image = $"{r_ancient_equip.ancient_equip_id}";
    }

    void Refresh()
    {
        Child<Label>("Item/LabelLevel").Text = Message.GetMessage("TREASURE_LEVEL", [$"{p_ancient_equip.Enhance_Lv}"]);
        Child<Label>("Have/LabelCount").Text = p_ancient_equip.amount.ToString("N0", CultureInfo.InvariantCulture);
        SetHaveElixer();
        SetCurCostValue();
    }

    void SetHaveElixer()
    {
        Child<Label>("Have/Elixir/Label").Text = Num.MarkNum(Data.GetMarkItemAmount(Items.Elixir));
        Child<Label>("Have/HighElixir/Label").Text = Num.MarkNum(Data.GetMarkItemAmount(Items.HighElixir));
    }

    void CheckCost()
    {
        elixir.Active = highElixir.Active = !IsMax;
        Child("ElixerButton/Max").Active = Child("HighElixerButton/Max").Active = IsMax;
        // At the highest level the Max signs stand in for the buttons, and there is no offer left
        // to write on them.
        if (IsMax) return;
        Show(elixir, levelUp, Num.MarkNum(cost_elixir), isLevelUpAble);
        // A level costs one high elixir, so the number of levels is the price as well.
        Show(highElixir, highLevelUp, Num.MarkNum(highLevelUp), isPremiumLevelUpAble);
    }

    // What is missing stands out: the copies make the gain grey, the purse makes the price red.
    void Show(Node button, int levels, string price, bool canPay)
    {
        // The button looks ready only when purse and copies both suffice. ClickElixir and
        // ClickHighElixir ask for the same two things.
        bool on = canPay && HasCopies;
        Label gain = button.Child<Label>("LabelValue"), cost = button.Child<Label>("CostBG/LabelCost");
        // The gain is that of all the offered levels together, with their number in brackets.
        gain.Text = $"+{Num.MarkNum(Num.Rearrangement(r_ancient_equip.Combat_Power * levels), true)}({levels})";
        cost.Text = price;
        button.Get<Sprite>().Image = on ? "btn_up_on" : "btn_up_off";
        button.Child<Sprite>("CostBG").Image = on ? "panel_btn_strength_on" : "panel_btn_strength_off";
        gain.Colour = on ? COR_VALUE_CAN : COR_VALUE_CANT;
        // Red means that the purse is short, even if copies are missing too. Grey means that the
        // price could be paid and only the copies are lacking.
        cost.Colour = on ? COR_VALUE_CAN : canPay ? COR_VALUE_CANT : COR_VALUE_COUNT_LACK;
    }
}
