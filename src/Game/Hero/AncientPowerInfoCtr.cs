/*
 * Fills the popup that sets an effect's value at the current level beside its value at the next.
 * LevelInfoUpdate stores the level and init compares and reads it, so LevelInfoUpdate has to run
 * first. init then shows the node and puts Close on the back-button list, from which OnHidden
 * takes it off.
 */
using System.Globalization;
using Engine;
using Model;

namespace Game;

/// <summary>What the old theatre's power gives now and at its next level.</summary>
public sealed class AncientPowerInfoCtr : Component
{
    int level;

    protected override void OnCreated() => OnClick("CloseButton", Close);

    protected override void OnHidden() => Scene.BackButtonList.Remove(Close);

    /// <param name="text">How the level is written.</param>
    public void LevelInfoUpdate(int _level, string _text)
    {
        level = _level;
        Child<Label>("LevelInfo/LabelLevel").Text = _text;
    }

    public void init()
    {
        // Effects and rows are paired by position, and Zip stops at the shorter of the two.
        foreach ((AncientEffect effect, Node row) in AncientBonus.PowerEffects.Zip(Child("OptionInfo/Option").Children))
        {
            bool isOpen = level >= effect.Need;
            row.Child<Label>("LabelName").Text = Message.GetMessage(effect.Shown.option_text_tk);
            row.Child<Label>("LabelCondition").Text = isOpen ? "" : Message.GetMessage("ANCIENT_POWER_CONDITION", [$"{effect.Need}"]);
            row.Child("Value").Active = isOpen;
            if (!isOpen) continue;
            row.Child<Label>("Value/BeforeValue").Text = Written(effect, level);
            // The highest level in the table has no next one: if that were 50, level 49 shows the
            // value of 50, and 50 shows "Max".
            row.Child<Label>("Value/NextValue").Text = level == Data.r_ancient_power_data_list.Max(row => row.Ancient_Power_Level) ? "Max" : Written(effect, level + 1);
        }
        Node.Active = true;
        Scene.PushBack(Close);
    }

    static string Written(AncientEffect effect, int level) => AncientBonus.OfPower(effect, level)
        .ToString(Common.isOptionFloatMark(effect.Option) ? "F2" : "G7", CultureInfo.InvariantCulture) + Common.OptionUnit(effect.Shown);

    void Close(Node? clicked)
    {
        Sound.Click();
        Node.Active = false;
    }
}
