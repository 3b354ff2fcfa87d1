/*
 * Offers a gift that can be claimed once, or doubled for an ad. An event opens the popup, Open
 * looks up the player's current gift and keeps it in r_gift_list, and both buttons end in Claim,
 * which asks the server and announces the reward only after it agrees.
 */
namespace Game;

/// <summary>The special gift: once at once, or twice for an advertisement.</summary>
public sealed class SpecialRewardPopupCtr : ScreenPopup, IPanel
{
    r_gift_list r_gift_list = null!;

    public void Init() => Events.AddListener(EVENT_TYPE.SPECIALREWARD_POPUP_OPEN, (_, _, _) => Open());

    protected override void OnCreated()
    {
        var gift = Child<FigureView>("Popup/View/gift");
        gift.Show(LoadAssetBundle.GetSkeletonData("Unit", "gift"), gift.Skin, 1);
        gift.Play("Idle", loop: true);
        OnClick("CloseButton", Close);
        OnClick("Popup/RewardButton", Reward);
        OnClick("Popup/AdsButton", AdsReward);
    }

    void Open()
    {
        // Without a matching gift the popup stays shut.
        if (Data.r_gift_list.Find(g => g.gift_id == Data.p_special_gift.gift_id) is not { } gift) return;
        // Must be set before the cards are filled, as they take the picture from it.
        r_gift_list = gift;
        Show();
        Show("Once", gift.Amount);
        Show("Twice", 2 * gift.Amount);
    }

    void Show(string card, int amount)
    {
        Child<Sprite>($"Popup/{card}/Icon").Image = $"{r_gift_list.Item_Id}";
        Child<Label>($"Popup/{card}/Label").SetText($"x{amount}");
    }

    void Reward(Node? button)
    {
        Sound.Click();
        Claim(times: 1);
    }

    void AdsReward(Node? button)
    {
        Sound.Click();
        // While the buff lasts to the next reset or beyond, the double gift needs no ad.
        if (Data.p_buff.Epi_sg_ad_buff >= Data.serverTime.Reset_Time)
        {
            Claim(times: 2);
            return;
        }
        // The back key is off while the ad plays, and the callback turns it on again before
        // anything else.
        Scene.BackKeyStateChange(false);
        AdsManager.Ins.Ads_Gacha(ATTRIBUTION_EVENT.CLICK_ADS_SP_REWARD, () =>
        {
            Scene.BackKeyStateChange(true);
            // The popup may have been destroyed during the ad.
            if (!IsDestroyed) Claim(times: 2);
        });
    }

    /// <summary>Neither button works meanwhile, and the popup stays open when the server doesn't give the gift.</summary>
    void Claim(int times)
    {
        reward_item reward = new(r_gift_list.Item_Id, times * r_gift_list.Amount, false);
        // is_ads is 0 for the single gift and 1 for the double one: an Amount of 50 claimed with
        // times 2 sends 100 and 1.
        Requests.SpecialRewardGift(reward, r_gift_list.gift_id, is_ads: times - 1, code =>
        {
            if (code != 1) return;
            Node.Active = false;
            Events.PostNotifications(this, EVENT_TYPE.GET_DIA, EVENT_TYPE.GET_GOLD, EVENT_TYPE.GET_GIFT, EVENT_TYPE.GET_ITEM);
            Events.PostNotification(EVENT_TYPE.GET_SPECIALREWARD, this, (List<reward_item>)[reward]);
            Data.CountMission([reward]);
        }).Frees(Child("Popup/RewardButton")).Frees(Child("Popup/AdsButton"));
    }
}
