/*
 * Draws the relic's row: its name and bonus texts, its current level, and the two buttons that
 * sell more levels. Init sets the relic data first, then FindWidgets fills the widget fields that
 * the other methods write to, so it has to run before them. SetCost puts the current offers into
 * the shared fields and then calls SetCostUI, which passes each offer on to Say.
 */
using System.Globalization;
using System.Numerics;
using SkiaSharp;

namespace Game;

public sealed partial class JewelItemCtr
{
    static readonly SKColor On = new(93, 43, 1), Off = new(52, 52, 52), Lack = new(216, 65, 58);

    Node icon = null!, up = null!, premium = null!;
    Label level = null!, value = null!;

    /// <summary>What the buttons say now: texts are made only when their numbers change.</summary>
    (int Level, int LevelUp, int HighLevelUp, int HighAble)? said;

    void FindWidgets()
    {
        (icon, up, premium) = (Child("Icon"), Child("UpButton"), Child("PremiumButton"));
        (level, value) = (Child<Label>("LabelLevel"), Child<Label>("LabelValue"));
        Child<LabelTranslationCtr>("LabelName").SetTranslation(r_treasure.treasure_name_tk);
        Child<LabelTranslationCtr>("LabelOption").SetTranslation(r_option.option_text_tk);
        icon.Child<Sprite>("Sprite").Image = $"{r_treasure.treasure_id}";
    }

    /// <summary>Shows the relic's level and what it gives.</summary>
    void SetInfo()
    {
        level.Text = Message.GetMessage("TREASURE_LEVEL", [$"{p_treasure!.Level}"]);
        value.Text = Held(r_option, BonusRule.Of(r_treasure, p_treasure.Level));
    }

    /// <summary>What a relic gives, with its unit.</summary>
    public static string Held(r_option option, BigInteger value) =>
        value < (BigInteger)Common.ShortForm * Num.division && Common.isOptionFloatMark(option.option_id)
            ? Num.OptionValueConversionFloat(value).ToString("F3", CultureInfo.InvariantCulture) + Common.OptionUnit(option)
            : Common.OptionText(option, value);

    void SetCostUI()
    {
        up.Active = premium.Active = !IsMax;
        Child("UpMax").Active = Child("PremiumMax").Active = IsMax;
        // At the highest level the markers take the place of the buttons, so no offer is worked
        // out or written.
        if (IsMax) return;
        ShowAble(up, isLevelUpAble);
        ShowAble(premium, isPremiumLevelUpAble);
        // Each level costs one high elixir, so the price equals the number of levels; it reads 0
        // when not even the offered level can be paid.
        int highCost = isPremiumLevelUpAble ? highLevelUp : 0;
        // The price belongs to the key because it can go from 1 to 0 while the offer stays at one
        // level.
        var now = (p_treasure!.Level, LevelUp, highLevelUp, highCost);
        if (said == now) return;
        said = now;
        BigInteger held = BonusRule.Of(r_treasure, p_treasure.Level);
        Say(up, held, LevelUp, Num.MarkNum(cost_elixir));
        Say(premium, held, highLevelUp, Num.MarkNum(highCost));
    }

    /// <summary>Shows whether a button's price can be paid.</summary>
    public static void ShowAble(Node button, bool able) => button.Look(able ? "btn_up_on" : "btn_up_off", able, able ? On : Off, able ? On : Lack);

    void Say(Node button, BigInteger held, int levels, string price)
    {
        // Raising the present bonus and taking it away again leaves only the gain: with linear
        // growth, 10 levels give ten times the growth per level.
        BigInteger more = BonusRule.Raise(r_treasure, held, levels) - held;
        // The gain is fixed-point, so the limit is scaled by Num.division too; larger gains lose
        // their fraction in the integer division, smaller ones keep up to three decimals.
        string gain = more >= (BigInteger)Common.ShortForm * Num.division ? Num.MarkNum(more / Num.division)
            : Num.OptionValueConversionFloat(more).ToString("0.###", CultureInfo.InvariantCulture);
        // A gain of 2.5 for 10 levels reads "+2.5%(10)", or "+2.5(10)" when the option has no
        // percent sign.
        button.Child<Label>("Label").Text = $"+{gain}{(r_option.option_value == 1 ? "%" : "")}({levels})";
        button.Child<Label>("PriceBG/Label").Text = price;
    }
}
