/*
 * Shows whether the bonus hours are on and runs the clocks of three boosts. HotTimeCheck looks
 * once a second, while BuffInfoUpdate starts the boosts again from the end times in Data.p_buff,
 * at each Init and after a gift. The skill's tile is a Buff too, but keeps its own time.
 */
using System.Collections;
using SkiaSharp;

namespace Game;

// The hours in which more is earned, and the player's own boosts.
public sealed partial class TopLeftInfoCtr
{
    static readonly SKColor Out = new(128, 128, 128);

    sealed class Buff(Node tile)
    {
        readonly Sprite icon = tile.Child<Sprite>("SkillIcon");

        public readonly Label Label = tile.Child<Label>("Label");
        public readonly Node UnLimit = tile.Child("UnLimitSprite");
        public Routine? Countdown;

        /// <summary>Lit while it works.</summary>
        public void Light(bool on)
        {
            icon.Colour = on ? SKColors.White : Out;
            tile.Get<Sprite>().Image = on ? "ui_buff" : "ui_buff_off";
        }
    }

    Node goHotTime = null!;
    Buff attackUp = null!, speedUp = null!, getGoldUp = null!;

    void FindHotTime()
    {
        goHotTime = Child("HotTime");
        goHotTime.Opens("BuffInfo");
        attackUp = new(Child("Buff/AttackUp"));
        speedUp = new(Child("Buff/MoveSpeedUp"));
        getGoldUp = new(Child("Buff/GetGoldUp"));
        Run(HotTimeCheck());
    }

    IEnumerator HotTimeCheck()
    {
        while (true)
        {
            // Also brings the tile back after a boss fight, within about a second, since
            // OnOtherFight only hides it.
            goHotTime.Active = Data.HotTime != null && !isBoss;
            yield return wfs;
        }
    }

    /// <summary>Begins the clocks of the three boosts anew.</summary>
    void BuffInfoUpdate()
    {
        p_buff buff = Data.p_buff;
        Start(attackUp, buff.attack_up, buff.attack_up_unlimit);
        Start(speedUp, buff.speed_up, buff.speed_up_unlimit);
        Start(getGoldUp, buff.get_gold, buff.get_gold_unlimit);
    }

    void Start(Buff buff, DateTime end, int unlimited)
    {
        // A clock left running would clear the label and dim the boost at the old end time.
        buff.Countdown?.Stop();
        buff.UnLimit.Active = unlimited == 1;
        buff.Label.Text = "";
        // Lit in both cases; only a boost with an end is dimmed again, by CountDown.
        buff.Light(true);
        if (unlimited != 1) buff.Countdown = Run(CountDown(buff, end));
    }

    static IEnumerator CountDown(Buff buff, DateTime end)
    {
        yield return Hud.CountDown(end, buff.Label.ShowMinutes);
        buff.Label.Text = "";
        buff.Light(false);
    }
}
