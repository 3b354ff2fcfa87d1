/*
 * Draws the strength page from r_unit, p_unit and cost, and changes none of the player's data.
 * Init sets r_unit and p_unit before it has the picture and the two bonus tables drawn, and makes
 * the price before CostInfoUpdate needs it. Both tables go through the same Show, which gets a
 * function from level to value and so can set today's value beside the next one. CostInfoUpdate
 * draws purses, prices and buttons, and can run alone when only the purse has changed.
 */
using System.Numerics;
using SkiaSharp;

namespace Game;

public sealed partial class UnitEnhanceCtr
{
    /// <summary>Height for a value, together with the next one below it.</summary>
    const float Both = 51;

    /// <summary>How far each of two prices stands from the middle.</summary>
    const float Beside = 130;

    static readonly SKColor COLOR_LABEL_OPTION_VALUE = new(5, 196, 238), COLOR_LABEL_OPTION_LOCK = new(251, 223, 79);
    static readonly SKColor COLOR_LABEL_JOIN_ON = new(0, 40, 174), COLOR_LABEL_JOIN_OFF = new(52, 52, 52);
    static readonly SKColor COLOR_LABEL_EFFECT_JOIN_ON = new(251, 255, 236), COLOR_LABEL_EFFECT_JOIN_OFF = new(255, 255, 255);
    static readonly SKColor COLOR_LABEL_ENHANCE_ON = new(91, 41, 0), COLOR_LABEL_EFFECT_ENHANCE_ON = new(255, 253, 249);

    void UnitRefUpdate()
    {
        UnitCard.ShowPicture(Unit, r_unit, IsLinked, p_unit != null);
        UnitCard.ShowStars(Unit.Child("Grade"), r_unit);
        Child("Linked").Active = IsLinked;
    }

    /// <summary>What he gives already because he is there.</summary>
    void GetOptionUpdate()
    {
        // One index picks the row, the effect, its value and its lock, so the table needs a row
        // for each effect.
        Table rows = Child<Table>("GetOption/Option");
        for (int i = 0; i < r_unit.get_effect.Length; i++)
            Show(rows.Row(i), r_unit.get_effect[i], level => BonusRule.Held(r_unit, i, level), BonusRule.IsLocked(r_unit, i, p_unit));
        // Comes after the loop, because Show hides rows and sets heights that the layout depends
        // on.
        rows.LayOut();
    }

    /// <summary>What he gives at the hero's side.</summary>
    void JoinOptionUpdate()
    {
        Table rows = Child<Table>("JoinOption/Option");
        for (int i = 0; i < r_unit.join_effect.Length; i++) Show(rows.Row(i), r_unit.join_effect[i], level => BonusRule.Joined(r_unit, i, level));
        rows.LayOut();
    }

    void Show(Node row, OPTION effect, Func<int, BigInteger> valueAt, bool isLocked = false)
    {
        r_option? option = Data.r_option_list.Find(o => o.option_id == effect);
        // An empty effect, or one without an entry in the option list, hides its row; the code
        // below relies on the option being there.
        row.Active = effect != OPTION.NONE && option != null;
        if (!row.Active) return;
        row.Child<Label>("OptionName").Text = Message.GetMessage(option!.option_text_tk);

        // Without a record the level is 0, and both values are those of level 1. At level 5 they
        // are those of 5 and 6.
        BigInteger now = valueAt(Math.Max(1, Level)), then = valueAt(Level + 1);
        (Label value, Label next) = (row.Child<Label>("Value"), row.Child<Label>("Next"));
        value.Text = isLocked ? Message.GetMessage("LINK_ON_OPEN") : UnitBonus.Text(option, now);
        value.Colour = isLocked ? COLOR_LABEL_OPTION_LOCK : COLOR_LABEL_OPTION_VALUE;
        // Rows are used again for the next companion, so an open effect has to clear the click
        // that a locked one left.
        value.Node.Clicked = isLocked ? ClickLinkLabel : null;
        // A next value that equals the present one isn't shown, even if he can grow.
        next.Node.Active = CanGrow && !isLocked && then != now;
        next.Text = "→ " + UnitBonus.Text(option, then);
        // The two lines share the height of 51: beside a next line of 20 the value gets 31, and
        // alone it gets all.
        value.Node.Height = next.Node.Active ? Both - next.Node.Height : Both;
    }

    void CostInfoUpdate()
    {
        ShowPurse("PlayerCost1", r_unit.Cost_Num);
        ShowPurse("PlayerCost2", r_unit.Exceed_Num);
        // Somebody not owned keeps his price on show; it goes only for an owned companion who
        // can't grow now.
        Child("Cost").Active = p_unit == null || CanGrow;
        // A linked companion has two prices, at -130 and 130. Otherwise the first stands in the
        // middle and the second is hidden below.
        ShowCost("1", r_unit.Cost_Num, cost.Cost1, cost.Has1, IsLinked ? -Beside : 0);
        ShowCost("2", r_unit.Exceed_Num, cost.Cost2, cost.Has2, Beside);
        Child("Cost/SpriteCost2").Active = Child("Cost/LabelCost2").Active = IsLinked;
        bool canLink = p_unit is { Link: 0, Enhance_Lv: >= CompanionRule.LinkLevel };
        Child("ButtonLink").Active = canLink;
        Child<Label>("ButtonEnhance/LabelFull").Text = Message.GetMessage(canLink ? "LINK_ON_OPEN" : "UI_MAX_LEVEL");

        Look("ButtonEnhance", EnhanceAble, "enhance_btn", COLOR_LABEL_ENHANCE_ON, COLOR_LABEL_EFFECT_ENHANCE_ON);
        Look("ButtonJoin", p_unit is { Is_Join: p_unit.Free }, "character_btn1", COLOR_LABEL_JOIN_ON, COLOR_LABEL_EFFECT_JOIN_ON);
        // Without a record the value is null, which matches neither state and falls through to the
        // plain join text.
        Child<Label>("ButtonJoin/Label").Text = Message.GetMessage(p_unit?.Is_Join switch { p_unit.Away => "COMMON_UNIT_EXPLORE", p_unit.InParty => "UI_UNIT_JOINED", _ => "COMMON_UNIT_JOIN" });
    }

    void ShowPurse(string purse, int item)
    {
        Child<Sprite>(purse + "/Sprite").Image = $"{item}";
        Child<Label>(purse + "/Label").Text = Num.MarkNum(Data.GetMarkItemAmount(item));
    }

    void ShowCost(string number, int item, BigInteger amount, bool enough, float at)
    {
        (Sprite icon, Label label) = (Child<Sprite>("Cost/SpriteCost" + number), Child<Label>("Cost/LabelCost" + number));
        icon.Image = $"{item}";
        label.Text = $"[{(enough ? "FFFFFF" : "FF5353")}]x{Num.MarkNum(amount)}";
        TextLine.Centre(icon.Node, label, at);
    }

    void Look(string button, bool on, string image, SKColor text, SKColor outline) => Child(button).Look(
        on ? image : "character_btn1_off", on ? text : COLOR_LABEL_JOIN_OFF, on ? outline : COLOR_LABEL_EFFECT_JOIN_OFF);
}
