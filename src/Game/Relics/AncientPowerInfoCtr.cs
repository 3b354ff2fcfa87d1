/*
 * Fills a popup with the bonuses of the old theatre's power, each at the present level and at the
 * next. init reads the power once, pairs bonuses and rows by position and shows the popup at the
 * end. Written gives both columns the same form.
 */
using System.Globalization;

namespace Game;

/// <summary>What the old theatre's power gives now and at its next level.</summary>
public sealed class AncientPowerInfoCtr : ScreenPopup
{
    const string Highest = "Max";

    protected override void OnCreated() => OnClick("CloseButton", Close);

    public void init()
    {
        AncientPower power = AncientBonus.Power;
        Child<Label>("LevelInfo/LabelLevel").Text = power.IsHighest ? Highest : $"{power.Level}";
        foreach ((AncientEffect effect, Node row) in AncientRule.PowerEffects(Data).Zip(Child("OptionInfo/Option").Children))
        {
            // A bonus that needs level 5 shows only its name and condition at level 4, and the
            // rest of its row is skipped.
            bool isOpen = power.Level >= effect.Need;
            row.Child<Label>("LabelName").Text = Message.GetMessage(effect.Shown.option_text_tk);
            row.Child<Label>("LabelCondition").Text = isOpen ? "" : Message.GetMessage("ANCIENT_POWER_CONDITION", [$"{effect.Need}"]);
            row.Child("Value").Active = isOpen;
            if (!isOpen) continue;
            row.Child<Label>("Value/BeforeValue").Text = Written(effect, power.Level);
            // The highest level has no next one to reckon with, so the word takes its place.
            row.Child<Label>("Value/NextValue").Text = power.IsHighest ? Highest : Written(effect, power.Level + 1);
        }
        Show();
    }

    /// <summary>
    /// F2 writes two decimals and G7 drops trailing zeros: 12.5 becomes 12.50 or 12.5.
    /// </summary>
    static string Written(AncientEffect effect, int level) => AncientRule.OfPower(effect, level)
        .ToString(Common.isOptionFloatMark(effect.Option) ? "F2" : "G7", CultureInfo.InvariantCulture) + Common.OptionUnit(effect.Shown);
}
