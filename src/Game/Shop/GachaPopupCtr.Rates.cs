/*
 * Shows the chances of the summons in two help windows, one for units and one for ancient sets.
 * HelpSetting must run first, as it saves the rank texts that ShowUnits fills in. ClickHelp finds
 * the offer by the name of the tapped button and picks the window; PopupSummonClose closes either.
 */
using System.Globalization;
using SkiaSharp;

namespace Game;

// The tables of chances.
public sealed partial class GachaPopupCtr
{
    /// <summary>
    /// Looked up with Rare_Type - 1, so the order matters: Rare_Type 3 is SSR.
    /// </summary>
    static readonly (string Name, SKColor Colour)[] Ranks =
    [
        ("R", new(32, 167, 137)), ("SR", new(0, 164, 232)), ("SSR", new(21, 82, 182)), ("UR", new(255, 120, 0)),
        ("UUR", new(203, 37, 37)), ("S", new(255, 186, 0)), ("SS", new(146, 71, 209)),
    ];

    /// <summary>The ranks' texts, with a dash in the place of the chance.</summary>
    string[] unitPrefabList = [];

    Node UnitHelp => Child("UnitHelp");
    Node AncientHelp => Child("AncientHelp");

    void HelpSetting()
    {
        // Read before any chance is written, because the dash that marks its place is gone from
        // the label afterwards.
        unitPrefabList = [.. UnitHelp.Child("Page/RareInfo/ProbObj").Children.Select(rank => rank.Child<Label>("Prob").Text)];
        UnitHelp.Child("Page/UnitClose").Clicked = AncientHelp.Child("Page/AntClose").Clicked = PopupSummonClose;
    }

    void ClickHelp(Node? button)
    {
        Scene.PushBack(PopupSummonClose);
        Sound.Click();
        // The first offer of an origin supplies the chances shown for it.
        r_gacha offer = Data.r_gacha_list.First(g => g.gacha_origin_id == Pages.Single(page => page.Help == button!.Name).Origin);
        if (button!.Name == "ActHelp") ShowSets(offer);
        else ShowUnits(offer, button.Name == "AtkHelp" ? 1 : 2);
    }

    void ShowUnits(r_gacha offer, int side)
    {
        SetTitle(UnitHelp, side == 1 ? "SUMMON_ATK" : "SUMMON_DEF");
        var ranks = UnitHelp.Child("Page/RareInfo/ProbObj").Children;
        // Starts from the saved text each time, so opening the window for another offer replaces
        // the old number. Ranks, saved texts and Rare_Appear share one order.
        for (int i = 0; i < ranks.Count; i++) ranks[i].Child<Label>("Prob").Text = unitPrefabList[i].Replace("-", Text(offer.Rare_Appear[i]));

        UnitHelp.Active = true;
        // Numbered after sorting, so that the stripes alternate in the order shown.
        UnitHelp.Child<Table>("Page/ScrollView/Grid").Fill(Data.r_unit_list.Where(u => u.unit_class == side).OrderBy(u => u.Rare_Type).Index(),
            (row, unit) => ShowUnit(row, unit.Item, offer, isOdd: unit.Index % 2 == 1));
        UnitHelp.Child<Scroll>("Page/ScrollView").Reset();
    }

    static void ShowUnit(Node row, r_unit unit, r_gacha offer, bool isOdd)
    {
        var (name, colour) = Ranks[unit.Rare_Type - 1];
        Label rank = row.Child<Label>("Rare");
        (rank.Text, rank.Colour) = (name, colour);
        row.Child<Label>("Name").Text = Message.GetMessage(unit.unit_name_tk);
        int grade = Data.r_gacha_appear_list.Single(r => r.rare == unit.Rare_Type).rate[unit.Grade - 1];
        // The grade's rate is a percentage within the rank: a rank of 5% and a rate of 20 make 5 *
        // 20 / 100 = 1%.
        row.Child<Label>("Prob").Text = Text(offer.Rare_Appear[unit.Rare_Type - 1] * grade / 100) + "%";
        row.Child("Bg").Active = isOdd;
    }

    void ShowSets(r_gacha offer)
    {
        SetTitle(AncientHelp, "SUMMON_ANC");
        // Row, set and chance are matched by position alone, so both lists need an entry for each
        // row.
        foreach ((int i, Node row) in AncientHelp.Child("Page/InfoSprite/ProbObj").Children.Index())
        {
            row.Child<Label>("Set").Text = Message.GetMessage(Data.r_ancient_equip_set_list[i].tk);
            row.Child<Label>("Prob").Text = Text(offer.Rare_Appear[i]) + "%";
        }
        AncientHelp.Active = true;
    }

    static void SetTitle(Node help, string kind)
    {
        help.Child<LabelTranslationCtr>("Page/Title").SetTranslation(kind + "_INFO");
        help.Child<LabelTranslationCtr>("Page/Text").SetTranslation(kind + "_PROB_INFO");
    }

    /// <summary>
    /// Seven significant digits hide the rounding noise of a float: 0.30000001 becomes 0.3. The
    /// decimal point is the same in every language.
    /// </summary>
    static string Text(float percent) => percent.ToString("G7", CultureInfo.InvariantCulture);

    void PopupSummonClose(Node? clicked)
    {
        Scene.BackButtonList.Remove(PopupSummonClose);
        Sound.Click();
        // Hides both windows, so it need not know which was open.
        UnitHelp.Active = AncientHelp.Active = false;
    }
}
