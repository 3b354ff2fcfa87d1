using System.Collections;

namespace Game;

/// <summary>A service that shows advertisements to players who earn something by watching. It may call back on any thread.</summary>
public interface IRewardedAds
{
    bool IsLoaded { get; }

    /// <param name="failed">Gets the reason when none can be loaded.</param>
    void Load(Action<string> failed);

    /// <param name="earned">Called when the player has watched long enough.</param>
    void Show(Action earned);
}

// Advertisements that pay the player.
public sealed partial class AdsManager
{
    /// <summary>Seconds after which the player is paid without an advertisement.</summary>
    const double Patience = 3;

    ADS_TYPE ads_Type;
    Action? actionAdsEnd, closeAction;
    Routine? coAds;
    bool ableShow = true;

    public IRewardedAds Service { get; set; } = new Interlude();

    /// <summary>Shows an advertisement that pays gold.</summary>
    public void Ads() => Show(ADS_TYPE.REWARD, ATTRIBUTION_EVENT.CLICK_ADS_SP_REWARD, PayGold);

    static void PayGold()
    {
        const int gold = 50_000;
        Data.AddGold(gold);
        Scene.uiManager?.itemGetPopUpCtr?.Open(isRewardAD: true, [new(Items.Gold, gold, false)], ItemGetPopUpCtr.TITLE_TYPE.ITEM_GET);
    }

    /// <summary>Shows an advertisement for a summon or a gift.</summary>
    /// <param name="_state">What is reported when it is shown at once.</param>
    /// <param name="_actionAdsEnd">Pays.</param>
    /// <param name="_closeAction">Runs once, when the next advertisement is loaded.</param>
    public void Ads_Gacha(ATTRIBUTION_EVENT _state, Action? _actionAdsEnd, Action? _closeAction = null)
    {
        closeAction = _closeAction;
        Show(ADS_TYPE.SUMMON, _state, _actionAdsEnd);
    }

    /// <summary>Shows an advertisement in the shop or for the time away.</summary>
    public void Ads_Play(ADS_TYPE _state, Action? _actionAdsEnd) =>
        Show(_state, _state == ADS_TYPE.SHOP_DIA ? ATTRIBUTION_EVENT.CLICK_ADS_SHOP_DIA : ATTRIBUTION_EVENT.CLICK_ADS_OFFLINE_REWARD, _actionAdsEnd);

    /// <summary>Works once in a run of the game, and pays at once when no advertisement is there.</summary>
    public void Ads_Explore(Action? _actionAdsEnd)
    {
        if (!ableShow) return;
        (ableShow, actionAdsEnd) = (false, _actionAdsEnd);
        if (Service.IsLoaded) Play();
        else RewardAds();
    }

    void Show(ADS_TYPE type, ATTRIBUTION_EVENT clicked, Action? end)
    {
        (ads_Type, actionAdsEnd) = (type, end);
        if (!Service.IsLoaded)
        {
            coAds?.Stop();
            coAds = Run(CoRequestAds());
            return;
        }
        AttributionManager.Ins.SendEvent(clicked);
        Play();
    }

    void Play()
    {
        Host host = Host;
        Service.Show(() => host.OnMainThread(RewardAds));
    }

    IEnumerator CoRequestAds()
    {
        Node? popup = PopupManager.Ins.PopupCommonMsg(Message.GetMessage("ADS_LOADING"), backbutton: false);
        Requests.Cover(true);
        try
        {
            CreateAndLoadRewardedAd();
            double end = Host.Clock.Real + Patience;
            do yield return null;
            while (!Service.IsLoaded && Host.Clock.Real <= end);
        }
        finally
        {
            Requests.Cover(false);
            if (popup is { IsDestroyed: false }) PopupManager.Ins.DestroyPopUpOneBtn(null);
        }
        if (Service.IsLoaded) Play();
        else
        {
            RewardAds();
            CreateAndLoadRewardedAd();
        }
    }

    void CreateAndLoadRewardedAd()
    {
        Host host = Host;
        Service.Load(reason => host.OnMainThread(() => Requests.AdsLoadFail(reason)));
        Action? close = closeAction;
        closeAction = null;
        close?.Invoke();
    }

    // The player has earned what the last request was for.
    void RewardAds()
    {
        if (actionAdsEnd == null) return;
        actionAdsEnd();
        ATTRIBUTION_EVENT? rewarded = ads_Type switch
        {
            ADS_TYPE.REWARD => ATTRIBUTION_EVENT.REWARD_ADS_SP_REWARD,
            ADS_TYPE.SHOP_DIA => ATTRIBUTION_EVENT.REWARD_ADS_SHOP_DIA,
            ADS_TYPE.OFFLINE_REWARD => ATTRIBUTION_EVENT.REWARD_ADS_OFFLINE_REWARD,
            _ => null,
        };
        if (rewarded is { } report) AttributionManager.Ins.SendEvent(report);
    }
}
