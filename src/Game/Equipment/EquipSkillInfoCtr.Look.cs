/*
 * Draws one effect row. FindWidgets must run first, since init hangs the tap on the button it
 * finds. ShowEffect and ShowButton only read p_equip, level, cost and the flags, so
 * PlayerInfoUpdate calls them after it has set all of these.
 */
using System.Globalization;
using System.Numerics;
using SkiaSharp;

namespace Game;

public sealed partial class EquipSkillInfoCtr
{
    /// <summary>
    /// Indexed by the steps above FirstRare: two steps up gives "UUR". For an owned piece it is
    /// read only while another limit break is to come, so each rarity before the last needs an
    /// entry.
    /// </summary>
    static readonly string[] Ranks = ["SSR", "UR", "UUR", "S", "SS", "SSS"];
    static readonly SKColor Brown = new(96, 45, 0), Off = new(52, 52, 52), Lack = new(221, 74, 66);

    Node button = null!, icon = null!;

    void FindWidgets()
    {
        (button, icon) = (Child("UpButton"), Child("Icon/Sprite"));
        icon.Get<Sprite>().Image = $"{(int)effect_id}";
    }

    void ShowEffect()
    {
        icon.Get<Sprite>().Colour = p_equip != null ? SKColors.White : SKColors.Gray;
        Child("Icon/Lock").Active = p_equip == null;
        Child<Label>("LabelName").Text = $"Lv.{level} {Message.GetMessage(r_equip.equip_effect_name[slot])}";
        Child<Label>("LabelOption").Text = Message.GetMessage(r_option.option_text_tk);
        // What isn't bought yet promises its first level.
        int shown = Math.Max(level, 1);
        Child("LabelValue").Active = r_equip.equip_effect_glowth[slot] > 0;
        Child<Label>("LabelValue").Text = Value(EquipRule.Bonus(Data.r_equip_skill_list, r_equip, slot, shown)) + Common.OptionUnit(r_option);

        Child("CoolTime").Active = Child("LabelCoolTime").Active = r_equip.cool_time[slot] > 0;
        // 30 seconds with a growth of 0.1 rest 28.00 at level 20. At level 0 nothing is taken off,
        // and the bare 30 is shown.
        float rests = r_equip.cool_time[slot] - r_equip.cool_time_glowth[slot] * level;
        string seconds = Message.GetMessage("COOL_TIME_VALUE", [rests.ToString(level == 0 ? "F0" : "F2", CultureInfo.InvariantCulture)]);
        Child<Label>("LabelCoolTime").Text = $"{Message.GetMessage("UI_EQUIP_COOLDOWN")} {seconds}";
    }

    // With two decimals, or with three where a level adds less than they could show.
    string Value(BigInteger bonus)
    {
        // Bonuses are held multiplied by Num.division, and this division drops the fraction: 2.5
        // becomes 2. Options that show decimals therefore go back to bonus below.
        BigInteger whole = bonus / Num.division;
        if (whole >= Common.ShortForm || !Common.isOptionFloatMark(effect_id) || EquipRule.HasSteps(Data.r_equip_skill_list, effect_id)) return Num.MarkNum(whole);
        return Num.OptionValueConversionFloat(bonus).ToString(r_equip.equip_effect_glowth[slot] < 0.01f ? "F3" : "F2", CultureInfo.InvariantCulture);
    }

    void ShowButton()
    {
        (button.Active, Child("LevelMax").Active) = (!isMax, isMax);
        bool isMine = p_equip != null;
        button.Look(isLevelUp ? "equipment_btn" : "equipment_btn_b", isLevelUp, isLevelUp ? Brown : Off, !isMine ? Off : isAffordable ? Brown : Lack);
        // When the level has reached what the present rarity allows, the text names the rank at
        // which the piece stands instead of offering the upgrade.
        button.Child<Label>("Label").Text = isFree || isMax ? Message.GetMessage("COMMON_ENHANCE2")
            : Message.GetMessage("EQUIP_SKILL_LEVEL_UP_CONDITION", [Ranks[p_equip!.rare - EquipRule.FirstRare]]);
        button.Child<Label>("PriceBG/Label").Text = Num.MarkNum(cost);
    }
}
