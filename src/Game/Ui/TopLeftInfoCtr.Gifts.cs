using System.Collections;
using SkiaSharp;

namespace Game;

// The gifts of the day with the time until the next day, and the special gift with its own.
public sealed partial class TopLeftInfoCtr
{
    /// <summary>Seconds until the day is asked for again when the server hasn't begun a new one.</summary>
    const int FirstPause = 5, LongestPause = 300;

    /// <summary>Seconds to the next day at most, with a little for clocks that differ.</summary>
    const int LongestDay = 24 * 60 * 60 + 60;

    static readonly Wait RealSecond = Wait.RealSeconds(1);

    Label labelGiftAmount = null!, labelResetTime = null!, labelRewardTime = null!;
    Node goTouch = null!;
    Routine? specialGift;

    void FindGifts()
    {
        labelGiftAmount = Child<Label>("AirGia/Label");
        labelResetTime = Child<Label>("AirGia/ResetTimeLabel");
        labelRewardTime = Child<Label>("SpecialGift/LabelTime");
        goTouch = Child("SpecialGift/LabelTouch");
        OnClick("SpecialGift", SpecialGiftOpen);
        Run(GiftTimeUpdate());
        SpecialGiftUpdate();
    }

    void GiftAmountUpdate()
    {
        int more = Num.OptionValueConversionInt(Common.OptionValueSum(OPTION.AIRGIA_LIMIT_UP));
        labelGiftAmount.SetText($"{Data.p_gift.Amount}/{Data.r_gift_appear.appear_limit + more}");
    }

    /// <summary>Counts down to the next day and begins it.</summary>
    IEnumerator GiftTimeUpdate()
    {
        int pause = FirstPause;
        while (true)
        {
            int left = Data.SecondsUntil(Data.p_reset.Reset_Time);
            labelResetTime.ShowHours(Math.Max(0, left));
            yield return RealSecond;
            if (!IsDue(left)) continue;
            yield return CoNextDayReset();
            if (!IsDue(Data.SecondsUntil(Data.p_reset.Reset_Time)))
            {
                pause = FirstPause;
                continue;
            }
            // The server is not there, or its day isn't over.
            yield return Wait.RealSeconds(pause);
            pause = Math.Min(2 * pause, LongestPause);
        }
    }

    /// <summary>Also when the day seems to be longer than a day: then the server's clock has been put back, and only the server knows when it ends.</summary>
    static bool IsDue(int left) => left is <= 0 or > LongestDay;

    // What was done until now belongs to the day that ends.
    IEnumerator CoNextDayReset()
    {
        yield return Data.CoRefreshPlayerData();
        yield return Requests.CoNextDay();
        Data.RefreshPlayerData();
        GiftAmountUpdate();
        Scene.uiManager?.Panel<MissionCtr>()?.Reload();
        Events.PostNotification(EVENT_TYPE.SHOP_BUY_END, this); // the shops are filled up
        Scene.uiManager?.SetAttedanceNew(Data.p_attendance.isNew == 1);
        Scene.uiManager?.Reload();
    }

    void SpecialGiftUpdate()
    {
        if (Data.r_gift_list.Find(g => g.gift_id == Data.p_special_gift.gift_id) is { } gift)
        {
            Child<Sprite>("SpecialGift/SpriteIcon").Image = $"{gift.item_id}";
            Child<Label>("SpecialGift/Label").SetText($"x{gift.amount}");
        }
        specialGift?.Stop();
        specialGift = Run(SpecialGiftTimeUpdate());
    }

    IEnumerator SpecialGiftTimeUpdate()
    {
        LightSpecialGift(false);
        yield return labelRewardTime.CountDown(Data.p_special_gift.reward_time);
        labelRewardTime.Text = "";
        LightSpecialGift(true);
    }

    // Until its time has come it is no button, and doesn't look like one.
    void LightSpecialGift(bool on)
    {
        goTouch.Active = on;
        Child<Sprite>("SpecialGift").Colour = Child<Sprite>("SpecialGift/SpriteIcon").Colour = on ? SKColors.White : Out;
    }

    void SpecialGiftOpen(Node? clicked)
    {
        if (Data.p_special_gift.reward_time > Data.serverTime.Reset_Time) return;
        Sound.Click();
        Events.PostNotification(EVENT_TYPE.SPECIALREWARD_POPUP_OPEN, this);
    }
}
