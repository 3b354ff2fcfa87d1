using System.Numerics;
using Engine;
using Model;
using SkiaSharp;

namespace Game;

/// <summary>A balance that counts to its new value.</summary>
sealed class BalanceLabel(Label label)
{
    const int Steps = 5;
    const double Time = 0.2;

    BigInteger shown, target = -1;
    Tween? counting;

    /// <summary>The player has so much more, but hasn't taken it yet.</summary>
    public BigInteger Kept { get; set; }

    public void Show(BigInteger amount)
    {
        amount = BigInteger.Max(0, amount - Kept);
        if (amount == target) return;
        bool isFirst = target < 0;
        target = amount;
        counting?.Kill();
        if (isFirst || !label.Node.IsShown) Write(amount);
        else
        {
            BigInteger from = shown;
            int step = 0;
            counting = Host.Current.Tweens.Run(label, Time, part =>
            {
                int at = (int)(part * Steps);
                if (at == step) return;
                step = at;
                Write(from + (amount - from) * at / Steps);
            }).RealTime();
        }
    }

    void Write(BigInteger amount)
    {
        shown = amount;
        label.Text = Num.MarkNum(amount);
    }
}

/// <summary>Says for a moment what was gained or lost. The newest replaces the one before.</summary>
sealed class GainLabel
{
    const string Plus = "[98FD60]+", Minus = "[005AFF]-";

    /// <summary>Blue can't be read on the night sky without it.</summary>
    static readonly SKColor LossOutline = new(255, 246, 227);

    readonly Label label;

    public GainLabel(Label label)
    {
        this.label = label;
        label.Node.Alpha = 0;
    }

    public void Show(string amount, bool isPlus)
    {
        Node node = label.Node;
        Host.Current.Tweens.Kill(node);
        (node.Alpha, node.Scale) = (0, Vector2.Zero);
        label.Outline = isPlus ? null : LossOutline;
        label.Text = (isPlus ? Plus : Minus) + amount;
        node.ScaleTo(Vector2.One, 0.05).RealTime();
        node.FadeTo(1, 0.06).RealTime();
        node.FadeTo(0, 0.1).After(0.5).RealTime();
    }
}

/// <summary>Small habits of what is shown over the fight.</summary>
static class Hud
{
    /// <summary>Seconds as 05:09. Nothing is allocated.</summary>
    public static void ShowMinutes(this Label label, int seconds) => label.SetText($"{seconds / 60:D2}:{seconds % 60:D2}");

    /// <summary>Time as 01:05:09. Nothing is allocated.</summary>
    public static void ShowHours(this Label label, int seconds) => label.SetText($"{seconds / 3600:D2}:{seconds / 60 % 60:D2}:{seconds % 60:D2}");

    /// <summary>Whole seconds from now on the server's clock; below 0 it is over.</summary>
    public static int SecondsUntil(DateTime time) => (int)Math.Clamp(Math.Round((time - Data.serverTime.Reset_Time).TotalSeconds), int.MinValue, int.MaxValue);

    /// <summary>Shows or hides a mark. A new one pulses once.</summary>
    public static void Mark(this Node mark, bool on)
    {
        if (mark.Active == on) return;
        mark.Active = on;
        if (!on) return;
        mark.Scale = new Vector2(0.3f);
        mark.ScaleTo(Vector2.One, 0.3).Eased(Ease.OutBack).RealTime();
    }

    public static void FillSmoothly(this Sprite bar, float part)
    {
        Host.Current.Tweens.Kill(bar.Node);
        if (bar.Node.IsShown && bar.Fill != part) bar.FillTo(part, 0.15).RealTime();
        else bar.Fill = part;
    }

    /// <summary>Makes a button open a screen of the frame. Without that screen it is locked.</summary>
    /// <param name="clicks">The button is heard; some screens make a sound themselves.</param>
    public static void Opens(this Node button, string screen, bool clicks = true)
    {
        UIManager ui = Scene.uiManager!;
        button.Clicked = _ =>
        {
            if (clicks) Sound.Click();
            ui.OpenScreen(screen);
        };
        button.SetLocked(ui.Find<IScreen>(screen) == null);
    }
}

/// <summary>The player's portrait: the costume that he chose, if he owns it.</summary>
static class ProfileIcon
{
    const string Usual = "100011_S";

    public static void Show(Sprite icon, Sprite border)
    {
        p_account account = Data.p_account;
        r_costume? costume = Data.r_costume_list.Find(c => c.origin_id == account.char_icon && c.gender == account.gender);
        if (costume == null || !Data.p_costume_list.ContainsKey(costume.costume_id))
        {
            icon.Image = Usual;
            return;
        }
        icon.Image = $"{costume.costume_id}_S";
        UIManager.CostumeBorderLineSetting(border, costume.costume_amount);
    }
}
