/*
 * Fills the popup of one set with a slot for each piece and a row for each bonus. Init reads the
 * player's levels once and uses them for the heading and for all the rows, so that these agree.
 * ShowPiece draws a slot and SetValue a row, and the popup is shown when both tables are filled.
 * Written puts a bonus into words, for these rows and for the feast of a complete set.
 */
using System.Globalization;
using System.Numerics;
using SkiaSharp;

namespace Game;

/// <summary>A set of the old theatre's tools: its pieces, and what several of them give together.</summary>
public sealed class AncientEquipDetailCtr : ScreenPopup
{
    static readonly SKColor ACTIVE_COLOR = new(47, 52, 69), INACTIVE_COLOR = new(91, 88, 89), OPEN_COLOR = new(223, 66, 66);

    protected override void OnCreated() => OnClick("CloseButton", Close);

    public void Init(r_ancient_equip_set set)
    {
        List<r_ancient_equip> pieces = [.. AncientEquipCtr.PiecesOf(set)];
        foreach ((r_ancient_equip piece, Node slot) in pieces.Zip(Child("InfoTable").Children)) ShowPiece(piece, slot);
        List<int> levels = AncientBonus.LevelsOf(set);
        Child<Label>("TitleBG/Label").Text = Message.GetMessage(set.tk);
        Child<Label>("EffectBG/Label").Text = Message.GetMessage("ANCIENT_SET_EFFECT", [$"{levels.Count}", $"{pieces.Count}"]);
        foreach ((AncientEffect effect, Node row) in AncientRule.EffectsOf(set).Zip(Child("EffectTable").Children)) SetValue(set, effect, levels, row);
        Show();
        Sound.Click();
    }

    static void ShowPiece(r_ancient_equip piece, Node slot)
    {
        p_ancient_equip? owned = Data.p_ancient_equip_list.Find(p => p.ancient_equip_id == piece.ancient_equip_id);
        Sprite icon = slot.Child<Sprite>("Icon");
        (icon.Image, icon.Colour) = ($"{piece.ancient_equip_id}", owned != null ? SKColors.White : SKColors.Gray);
        // Set both ways, because the same slots serve the next set. For a missing piece the method
        // ends after this, since there is no level to read.
        slot.Child("Level").Active = slot.Child("CombatPower").Active = owned != null;
        if (owned == null) return;
        slot.Child<Label>("Level/Label").Text = Message.GetMessage("TREASURE_LEVEL", [$"{owned.Enhance_Lv}"]);
        // Power grows evenly with the level: a piece with a Combat_Power of 50 counts 150 at level
        // 3.
        slot.Child<Label>("CombatPower/Label").Text = Num.MarkNum(piece.Combat_Power * owned.Enhance_Lv);
    }

    static void SetValue(r_ancient_equip_set set, AncientEffect effect, List<int> levels, Node row)
    {
        Label name = row.Child<Label>("Name"), level = row.Child<Label>("Level"), value = row.Child<Label>("Value"), open = row.Child<Label>("Open");
        // Owning enough pieces opens a bonus, whatever their levels. With three pieces, one that
        // needs four stays closed and shows its condition in place of level and value.
        bool isOpen = levels.Count >= effect.Need;
        name.Text = Message.GetMessage(effect.Shown.option_text_tk);
        name.Colour = level.Colour = value.Colour = isOpen ? ACTIVE_COLOR : INACTIVE_COLOR;
        open.Colour = isOpen ? ACTIVE_COLOR : OPEN_COLOR;
        level.Node.Active = value.Node.Active = isOpen;
        open.Node.Active = !isOpen;
        if (!isOpen)
        {
            open.Text = Message.GetMessage("ANCIENT_OPEN_CONDITION", [Message.GetMessage(set.tk), $"{effect.Need}"]);
            return;
        }
        // The same mean by which Written multiplies the growth, so level and value in a row belong
        // together.
        level.Text = Message.GetMessage("TREASURE_LEVEL", [$"{AncientRule.Mean(levels, effect.Need)}"]);
        value.Text = Written(effect, levels);
    }

    /// <summary>What a set's bonus gives with pieces of these levels.</summary>
    public static string Written(AncientEffect effect, List<int> levels)
    {
        r_option option = effect.Shown;
        // The value still carries the factor Num.division. The integer division cuts off the
        // fraction, so whole only serves to judge the size and to write numbers without decimals.
        BigInteger value = Num.OptionValueConversionBigInt_Multiply(effect.Growth) * AncientRule.Mean(levels, effect.Need), whole = value / Num.division;
        bool isTime = Common.isOptionTimeMark(option.option_id), isShort = whole < Common.ShortForm;
        // Options marked as float get two decimals while they are below ShortForm. Other small
        // numbers are written as they are, and so are times of any size; the remaining large ones
        // are shortened by MarkNum.
        string number = isShort && Common.isOptionFloatMark(option.option_id) ? Num.OptionValueConversionFloat(value).ToString("F2", CultureInfo.InvariantCulture)
            : isShort || isTime ? $"{whole}" : Num.MarkNum(whole);
        // An option_value of 1 goes before the time mark, so an option with both gets the first
        // form.
        return option.option_value == 1 ? Message.GetMessage("ANCIENT_EFFECT_UNIT", [number]) : isTime ? Message.GetMessage("ANCIENT_EFFECT_UNIT2", [number]) : number;
    }
}
