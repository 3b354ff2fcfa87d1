/*
 * Sets a service that loads after a chosen time against the manager's patience, measured on the
 * host's clock.
 */
using static Model.State;

namespace Tests;

/// <summary>Advertisements of a service that may be slow.</summary>
public sealed class AdsTests : CoreTest
{
    sealed class SlowAds(double seconds) : IRewardedAds
    {
        /// <summary>
        /// The largest number stands for not asked: the difference in IsLoaded is then far below
        /// zero.
        /// </summary>
        double asked = double.MaxValue;

        public int Shown { get; private set; }
        public bool IsLoaded => Engine.Host.Current.Clock.Real - asked >= seconds;
        public void Load(Action<string> failed) => asked = Engine.Host.Current.Clock.Real;

        public void Show(Action earned)
        {
            (Shown, asked) = (Shown + 1, double.MaxValue);
            earned();
        }
    }

    [Theory]
    [InlineData(2.9, 1)]
    [InlineData(3.1, 0)]
    public void Who_waits_three_seconds_is_paid_without_one(double seconds, int shown)
    {
        var service = new SlowAds(seconds);
        AdsManager.Ins.Service = service;
        int paid = 0, closed = 0;
        AdsManager.Ins.Ads_Gacha(ATTRIBUTION_EVENT.CLICK_ADS_EPI, () => paid = -1);
        Run(1);
        AdsManager.Ins.Ads_Gacha(ATTRIBUTION_EVENT.CLICK_ADS_EPI, () => paid++, () => closed++); // the last request counts
        // At 2.8 seconds neither service is ready. By 3.3 the one of 2.9 has shown its
        // advertisement and the one of 3.1 was passed over, yet both pay once.
        Run(2.8);
        Assert.Equal((0, 1), (paid, closed));
        Run(0.5);
        Assert.Equal((1, 1, shown), (paid, closed, service.Shown));
    }
}
