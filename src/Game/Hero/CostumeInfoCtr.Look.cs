/*
 * Draws a costume's row from the state worked out elsewhere in the class. PlayerInfoUpdate shows
 * what depends on ownership and level, and CostUIUpdate what depends on the purse. InfoUpdate runs
 * both, but a new balance or step leads to CostUIUpdate alone, so whatever follows the purse
 * belongs there. FindWidgets must have run before either.
 */
using System.Numerics;
using SkiaSharp;

namespace Game;

public sealed partial class CostumeInfoCtr
{
    static readonly SKColor Brown = new(96, 45, 0), Violet = new(68, 14, 107), Blue = new(0, 42, 185), Lack = new(221, 74, 66), Off = SKColors.Black;

    Sprite frame = null!;
    Node buttonBuy = null!, buttonWear = null!, buttonElixir = null!, buttonHighElixir = null!;
    EnhanceLights? lights;

    /// <summary>What the buttons say now: texts are made only when their numbers change.</summary>
    (int Levels, BigInteger Cost, int HighLevels)? said;

    void FindWidgets()
    {
        frame = Child<Sprite>("Costume");
        (buttonBuy, buttonWear) = (Child("ButtonBuy"), Child("ButtonWear"));
        (buttonElixir, buttonHighElixir) = (Child("ButtonElixirEnhance"), Child("ButtonHighElixirEnhance"));
    }

    void PlayerInfoUpdate()
    {
        // canRise is false both for a costume not owned and for one at its highest level; isMine
        // tells them apart for the Max sign below.
        bool isMine = p_costume != null, canRise = isMine && Level < r_costume.HighestLevel;
        // A costume that isn't for sale appears in the list once the player owns it.
        Node.Active = isMine || r_costume.IsForSale;
        Child<Sprite>("Costume/Sprite").Image = $"{r_costume.costume_id}";
        // The price picks the box: 500 gives costume_box2, and a price not listed gives the plain
        // one.
        frame.Image = r_costume.costume_amount switch { 500 => "costume_box2", 1000 => "costume_box3", 2000 => "costume_box4", _ => "costume_box" };
        Child("Costume/SpriteWear").Active = p_costume is { Wear: 1 };
        (buttonBuy.Active, buttonWear.Active) = (!isMine, isMine);
        buttonElixir.Active = buttonHighElixir.Active = canRise;
        Child("Max").Active = isMine && !canRise;

        // Without the costume Level is 0, but the row shows Lv.1, to match Gift, which then gives
        // the first level's value.
        Child<Label>("LabelLevel").Text = $"Lv.{Math.Max(Level, 1)}";
        Child<Label>("LabelValue").Text = Common.OptionText(r_option, Gift);
        buttonBuy.Child<Label>("LabelCost").Text = Num.MarkNum(r_costume.costume_amount);
        buttonWear.Get<Sprite>().Image = isWearAble ? "equipment_btn4" : "equipment_btn5_b";
        buttonWear.Child<Label>("Label").Colour = isWearAble ? Blue : Off;
        buttonWear.Child<LabelTranslationCtr>("Label").SetTranslation(isWearAble ? "UI_COSTUME_WEAR" : "UI_COSTUME_WORN");
    }

    void CostUIUpdate()
    {
        // Both enhance buttons are hidden until the costume is owned, so the buy button is all
        // there is to colour.
        if (p_costume == null)
        {
            buttonBuy.Get<Sprite>().Image = isBuy ? "equipment_btn5" : "equipment_btn5_b";
            buttonBuy.Child<Label>("LabelCost").Colour = isBuy ? Brown : Lack;
            return;
        }
        // Colours are set before the early return, because whether a price can be paid isn't part
        // of the compared numbers.
        ShowPrice(buttonElixir, isLevelup, "equipment_btn5", Brown);
        ShowPrice(buttonHighElixir, isHighLevelup, "equipment_btn6", Violet);
        var now = (ableLevelUp, cost, ableHighLevelUp);
        // said starts as null, so the first pass writes the texts; later ones return here while
        // levels and cost are equal.
        if (said == now) return;
        said = now;
        SayPrice(buttonElixir, ableLevelUp, cost);
        // The number of levels stands for the price as well: 10 levels read x10.
        SayPrice(buttonHighElixir, ableHighLevelUp, ableHighLevelUp);
    }

    /// <summary>
    /// When the price can't be paid, the cost turns red and the caption black, on the grey button
    /// image shared by both kinds.
    /// </summary>
    static void ShowPrice(Node button, bool able, string image, SKColor ink)
    {
        button.Get<Sprite>().Image = able ? image : "equipment_btn5_b";
        button.Child<Label>("LabelCost").Colour = able ? ink : Lack;
        button.Child<Label>("LabelEnhance").Colour = able ? ink : Off;
    }

    static void SayPrice(Node button, int levels, BigInteger price)
    {
        button.Child<Label>("LabelCost").Text = $"x{Num.MarkNum(price)}";
        button.Child<LabelTranslationCtr>("LabelEnhance").SetTranslation("COSTUME_ENHANCE", [$"{levels}"]);
    }
}
