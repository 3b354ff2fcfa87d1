using System.Collections;
using System.Numerics;

namespace Game;

/// <summary>Small habits of what is shown over the fight.</summary>
static class Hud
{
    static readonly Wait Second = Wait.RealSeconds(1);

    /// <summary>Seconds as 05:09. Nothing is allocated.</summary>
    public static void ShowMinutes(this Label label, int seconds) => label.SetText($"{seconds / 60:D2}:{seconds % 60:D2}");

    /// <summary>Time as 01:05:09. Nothing is allocated.</summary>
    public static void ShowHours(this Label label, int seconds) => label.SetText($"{seconds / 3600:D2}:{seconds / 60 % 60:D2}:{seconds % 60:D2}");

    /// <summary>Counts down to that time. Ends when 00:00:00 has been seen for a second.</summary>
    public static IEnumerator CountDown(this Label label, DateTime end) => CountDown(end, label.ShowHours);

    /// <summary>The same with other words.</summary>
    /// <param name="show">Gets the seconds that are left.</param>
    public static IEnumerator CountDown(DateTime end, Action<int> show)
    {
        for (int left; (left = Data.SecondsUntil(end)) >= 0;)
        {
            show(left);
            yield return Second;
        }
    }

    /// <summary>Counts down to the end of a sale.</summary>
    /// <param name="note">Stands behind the time.</param>
    public static IEnumerator CountDownSale(this Label label, DateTime end, string note)
    {
        for (int left; (left = Data.SecondsUntil(end)) > 0;)
        {
            label.SetText($"[97DEF2]{left / 3600:D2}:{left / 60 % 60:D2}:{left % 60:D2}[DEDEDE] {note}");
            yield return Second;
        }
    }

    /// <summary>Shows or hides a mark. A new one pulses once.</summary>
    public static void Mark(this Node mark, bool on)
    {
        if (mark.Active == on) return;
        mark.Active = on;
        if (!on) return;
        mark.Scale = new Vector2(0.3f);
        mark.ScaleTo(Vector2.One, 0.3).Eased(Ease.OutBack).RealTime();
    }

    /// <summary>What a fighter has left.</summary>
    public static int Percent(BigInteger hp, BigInteger most) => hp <= 0 || most <= 0 ? 0 : (int)BigInteger.Min(hp * 100 / most, 100);

    public static void FillSmoothly(this Sprite bar, float part)
    {
        Host.Current.Tweens.Kill(bar.Node);
        if (bar.Node.IsShown && bar.Fill != part) bar.FillTo(part, 0.15).RealTime();
        else bar.Fill = part;
    }
}
