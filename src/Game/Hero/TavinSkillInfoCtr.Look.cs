/*
 * Draws one skill's row from the state that the rest of the class keeps. RefInfoUpdate shows what
 * depends on the skill and the hero's progress and sets IsBuy; PlayerInfoUpdate shows the learned
 * level, the bonus and the times; CostInfoUIUpdate shows the offer on the button. RefInfoUpdate
 * must come before CostInfoUIUpdate, which reads IsBuy for its colours. FindWidgets has to run
 * before any of them, as they use the widgets it finds.
 */
using System.Globalization;
using System.Numerics;
using SkiaSharp;

namespace Game;

public sealed partial class TavinSkillInfoCtr
{
    const int Passive = 2;

    static readonly SKColor COLOR = new(103, 42, 0), COLOR_LAKE2 = new(49, 49, 49), COLOR_LAKE3 = new(216, 61, 69);
    static readonly SKColor COLOR_LINE_ON = new(244, 248, 249), COLOR_LINE_OFF = new(246, 246, 246);

    Sprite icon = null!, button = null!, pricePlate = null!;
    Label level = null!, value = null!, gain = null!, cost = null!;

    /// <summary>What the button says now: texts are made only when their numbers change.</summary>
    (r_tavin_skill Skill, int Levels, BigInteger Cost)? said;

    void FindWidgets()
    {
        (icon, button, pricePlate) = (Child<Sprite>("PF_SkillIcon/Sprite"), Child<Sprite>("UpButton"), Child<Sprite>("UpButton/PriceBG"));
        (level, value) = (Child<Label>("PF_SkillIcon/Unlock/Level"), Child<Label>("Value"));
        (gain, cost) = (Child<Label>("UpButton/Label"), Child<Label>("UpButton/PriceBG/Label"));
    }

    // With both conditions the level alone decides.
    void RefInfoUpdate()
    {
        Translate("Name", r_tavin_skill.skill_name_tk);
        Translate("Info", r_option.option_text_tk);
        Translate("Type/Label", r_tavin_skill.skill_type == Passive ? "UI_SKILL_PASSIVE" : "UI_SKILL_ACTIVE");
        // Placed after the texts are set, because the position follows from the label in front.
        Child("Type").StandBehind(Child<Label>("Name"));
        value.Node.StandBehind(Child<Label>("Info"));
        Child<Sprite>("UpButton/PriceBG/Sprite").Image = $"{r_tavin_skill.Cost_Num}";
        icon.Image = $"{r_tavin_skill.skill_id}";

        (int needLevel, int needEnhance) = (r_tavin_skill.Need_Level, r_tavin_skill.Need_Enhance);
        // A Need_Level of 0 leaves the decision to the enhance. The label below chooses by the
        // same test, so it names the condition that counted: with level 50 and enhance 3 both
        // required, it asks for level 50.
        IsBuy = needLevel > 0 ? Data.p_tavin.Tavin_Level >= needLevel : Data.p_tavin.Tavin_Enhance >= needEnhance;
        if (!IsBuy) Translate("UpButton/LabelCondition", needLevel > 0 ? "NEED_LEVEL" : "NEED_ENHANCE_LEVEL", $"{(needLevel > 0 ? needLevel : needEnhance)}");
        gain.Node.Active = IsBuy;
        Child("UpButton/LabelCondition").Active = !IsBuy;
    }

    void Translate(string path, string keyword, params string[] values) => Child<LabelTranslationCtr>(path).SetTranslation(keyword, values);

    void PlayerInfoUpdate()
    {
        bool isLearned = p_tavin_skill != null;
        Child("PF_SkillIcon/Lock").Active = !isLearned;
        Child("PF_SkillIcon/Unlock").Active = isLearned;
        Child("LevelMax").Active = isLearned && IsMax;
        // A skill that isn't learned keeps its button, since the first level is bought with it
        // too.
        button.Node.Active = !isLearned || !IsMax;
        icon.Colour = isLearned ? SKColors.White : SKColors.Gray;
        Child<Sprite>("PF_SkillIcon/Unlock/LevelBG").Image = r_tavin_skill.skill_type == Passive ? "passive_lv" : "active_lv";
        level.Text = isLearned ? $"Lv.{Level}" : "";

        // Basic times, in seconds; the player's bonuses alter them only for a learned skill.
        float lasts = r_tavin_skill.Maintain_Time, rests = r_tavin_skill.Ccol_Time;
        if (isLearned)
        {
            BigInteger bonus = BonusRule.Of(r_tavin_skill, Level);
            value.Text = SkillBonus.Held(r_option, bonus);
            // The bonus is a percentage on top: 25 turns 10 seconds into 12.5.
            lasts *= 1 + 0.01f * Num.OptionValueConversionFloat(Common.OptionValueSum(OPTION.ANIMA_RISE_DURATION_UP));
            rests = Num.ReduceValue(rests, Common.OptionValueSum(OPTION.ANIMA_RISE_COOL_DOWN));
        }
        else value.Text = SkillBonus.First(r_option, r_tavin_skill);
        ShowTime("02", lasts);
        ShowTime("03", rests);
    }

    void ShowTime(string number, float seconds)
    {
        // A time of 0 hides both caption and value, as for a skill without a duration.
        Child("Info_" + number).Active = Child("Value_" + number).Active = seconds > 0;
        // The invariant culture keeps the point as decimal sign on every device: 12.5 becomes
        // 12.50.
        if (seconds > 0) Translate("Value_" + number, "COOL_TIME_VALUE", seconds.ToString("F2", CultureInfo.InvariantCulture));
    }

    void CostInfoUIUpdate()
    {
        var now = (r_tavin_skill, AbleLevelUp, CostValue);
        // said starts as null, so the first call always writes the texts.
        if (said != now)
        {
            said = now;
            gain.Text = $"{Common.OptionText(r_option, BonusRule.Of(r_tavin_skill, AbleLevelUp))}(+{AbleLevelUp})";
            cost.Text = Num.MarkNum(CostValue);
        }
        // Worked out on every call, outside the check above, because balance and conditions can
        // change while the offer's numbers stay the same.
        bool on = IsLevelUpAble && IsBuy;
        button.Image = on ? "btn_up_on" : "btn_up_off";
        pricePlate.Image = on ? "panel_btn_strength_on" : "panel_btn_strength_off";
        // The gain goes grey for either obstacle, whereas the price turns red only for a lack of
        // the item; an unmet condition alone makes it grey.
        gain.Colour = on ? COLOR : COLOR_LAKE2;
        (cost.Colour, cost.Outline) = !IsLevelUpAble ? (COLOR_LAKE3, COLOR_LINE_OFF) : (IsBuy ? COLOR : COLOR_LAKE2, COLOR_LINE_ON);
    }
}
