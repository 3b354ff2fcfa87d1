using System.Numerics;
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
