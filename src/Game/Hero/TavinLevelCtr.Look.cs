/*
 * Draws the level panel: the level with its bonus, the hero's stats, his rank, his figure, and the
 * buttons in the colours of what the gold covers. Stat values go through Say, which writes a text
 * only when it differs and, after a purchase, hands the label to Jump. The strength of that leap
 * waits in jump from the purchase's answer until the stats are next written, and ink must be read
 * from a label before the first leap, because each leap fades back to it.
 */
using SkiaSharp;

namespace Game;

public sealed partial class TavinLevelCtr
{
    const int AbovePanel = 4;

    static readonly SKColor colorGoldLabelOn = new(252, 255, 255), colorGoldLabelOff = new(226, 64, 75);
    static readonly SKColor colorLabelEffectImgOn = new(78, 38, 2), colorLabelEffectImgOff = new(246, 246, 246);
    static readonly SKColor colorLabelImgOn = new(98, 40, 16), colorLabelImgOff = new(56, 56, 56), colorLabelImgOuntLineOn = new(255, 244, 216);

    static readonly SKColor colorGain = new(24, 176, 92);

    EnhanceLights? lights;
    SKColor ink;

    /// <summary>How far changed values leap now; 0 when no level was bought.</summary>
    float jump;

    /// <summary>Shows which steps the gold covers.</summary>
    void LevelButtonInfoUpdate()
    {
        foreach (Step step in steps)
        {
            // Gold equal to the price is enough, in line with LevelUp, which refuses only when the
            // rest would be negative.
            bool able = Gold >= step.Cost;
            step.Button.Get<Sprite>().Image = able ? "btn_lvUp_on" : "btn_lvUp_off";
            Label gold = step.Button.Child<Label>("LabelGold");
            (gold.Colour, gold.Outline) = able ? (colorGoldLabelOn, colorLabelEffectImgOn) : (colorGoldLabelOff, colorLabelEffectImgOff);
            foreach (string caption in (ReadOnlySpan<string>)["Label", "LabelLevel"])
            {
                Label label = step.Button.Child<Label>(caption);
                (label.Colour, label.Outline) = able ? (colorLabelImgOn, colorLabelImgOuntLineOn) : (colorLabelImgOff, SKColors.Transparent);
            }
        }
    }

    void TavinLevelInfoUpdate()
    {
        int bonus = Num.OptionValueConversionInt(Common.OptionValueSum(OPTION.TAVIN_LEVEL_UP));
        // The bonus is left out at 0; level 120 with a bonus of 5 reads Lv.120(+5).
        Child<Label>("Level/Label").Text = $"[FAF342]Lv.{Data.p_tavin.Tavin_Level}{(bonus > 0 ? $"[7BEA4D](+{bonus})" : "")}";
    }

    void TavinStatInfoUpdate(battle_unit hero)
    {
        Say("Attack", Num.MarkNum(hero.Attack));
        Say("Hp", Num.MarkNum(hero.Hp));
        Say("AttackSpeed", $"{hero.AttackSpeed:F0}");
        Say("MoveSpeed", $"{hero.MoveSpeed:F0}");
        Say("Critical", $"{hero.Critical:F0}%");
        Say("CriticalDamage", $"{Num.MarkNum(hero.criticalDamage)}%");
    }

    void Say(string stat, string value) => Say(Child<Label>($"Stat/{stat}/Label"), value);

    void Say(Label label, string value)
    {
        // A value that the purchase didn't alter ends here and so doesn't leap.
        if (label.Text == value) return;
        label.Text = value;
        // A hidden panel still gets its new text, only without the leap.
        if (jump > 0 && Node.IsShown) Jump(label);
    }

    // It leaps out of its line and shines, the more the more levels there were.
    void Jump(Label label)
    {
        // A stronger leap also lasts longer: 0.12 gives 0.36 and 0.5 gives 0.55.
        label.Node.Bounce(jump, 0.3 + jump / 2);
        Host.Tweens.Run(this, 0.8, part => label.Colour = Mix(colorGain, ink, part)).Eased(Ease.InQuad).RealTime();
    }

    static SKColor Mix(SKColor from, SKColor to, float part)
    {
        // Bytes subtract as int, so a falling channel works too: from 176 to 40 at 0.5 gives 108.
        byte At(byte a, byte b) => (byte)(a + (b - a) * part);
        return new(At(from.Red, to.Red), At(from.Green, to.Green), At(from.Blue, to.Blue));
    }

    void TavinEvolutionInfoUpdate()
    {
        string rank = HeroRank.Of(Data.p_tavin.Tavin_Evolution);
        Child<Sprite>("TavinBackSprite").Image = "prop_characterRank_" + rank;
        Child<Sprite>("TavinBackSprite/Rank").Image = "rare_" + rank;
    }

    void SetPlayer()
    {
        var figure = Child<FigureView>("TavinBackSprite/Player");
        figure.Show(CostumeLook.Own(), "default", 0.53f);
        figure.Play("Idle_Basic", loop: true);
    }
}
