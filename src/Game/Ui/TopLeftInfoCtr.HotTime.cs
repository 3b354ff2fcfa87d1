using System.Collections;
using Engine;
using Model;
using SkiaSharp;

namespace Game;

// The hours in which more is earned, and the player's own boosts.
public sealed partial class TopLeftInfoCtr
{
    static readonly SKColor Out = new(128, 128, 128);

    /// <summary>The hot time as it was a second ago at most.</summary>
    public sealed class HotTimeInfo
    {
        public bool IsHotTime { get; set; }

        /// <summary>What gold is multiplied with; 0 without a hot time.</summary>
        public float Increase_Value1 { get; set; }

        /// <summary>What elixir is multiplied with; 0 without a hot time.</summary>
        public float Increase_Value2 { get; set; }
    }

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

    public HotTimeInfo hotTimeInfo { get; } = new();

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
            r_hot_time? open = OpenHotTime();
            hotTimeInfo.Increase_Value1 = open?.Increase_Value1 ?? 0;
            hotTimeInfo.Increase_Value2 = open?.Increase_Value2 ?? 0;
            hotTimeInfo.IsHotTime = open != null;
            goHotTime.Active = open != null && !isBoss;
            yield return wfs;
        }
    }

    /// <summary>Of several, the one that opened last.</summary>
    static r_hot_time? OpenHotTime()
    {
        DateTime now = Data.serverTime.Reset_Time;
        r_hot_time? open = null;
        foreach (r_hot_time time in Data.r_hot_time_list)
            if (time.open_time <= now && now < time.close_time && !(open?.open_time > time.open_time)) open = time;
        return open;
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
        buff.Countdown?.Stop();
        buff.UnLimit.Active = unlimited == 1;
        buff.Label.Text = "";
        buff.Light(true);
        if (unlimited != 1) buff.Countdown = Run(CountDown(buff, Hud.SecondsUntil(end)));
    }

    static IEnumerator CountDown(Buff buff, int seconds)
    {
        for (; seconds >= 0; seconds--)
        {
            buff.Label.ShowMinutes(seconds);
            yield return wfs;
        }
        buff.Label.Text = "";
        buff.Light(false);
    }
}
