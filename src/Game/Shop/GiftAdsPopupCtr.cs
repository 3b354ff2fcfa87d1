/*
 * Offers a gift for a few seconds and claims it from the server, after an advertisement unless a
 * buff spares the player that. Init subscribes to the opening event, whose values Open keeps in
 * fields and puts on the popup. A countdown routine hides the popup at zero without claiming
 * anything. The reward button halts that routine, and a failed claim resumes it from the seconds
 * left in CountDown.
 */
using System.Collections;

namespace Game;

/// <summary>A gift from the fight that is paid for an advertisement. It flies on when nobody takes it in time.</summary>
public sealed class GiftAdsPopupCtr : ScreenPopup, IPanel
{
    const int Patience = 10;

    static readonly Wait Second = Wait.Seconds(1);

    reward_item reward_item = null!;
    bool isJacpot;
    int gift_id, CountDown;
    Routine? c;

    /// <summary>
    /// The casts go by position: the event must carry reward, jackpot flag and gift id in this
    /// order.
    /// </summary>
    public void Init() => Events.AddListener(EVENT_TYPE.GIFT_REWARD_POPUP_OPEN, (_, _, values) => Open((reward_item)values[0]!, (bool)values[1]!, (int)values[2]!));

    protected override void OnCreated()
    {
        var gift = Child<FigureView>("Popup/View/gift");
        gift.Show(LoadAssetBundle.GetSkeletonData("Unit", "gift"), gift.Skin, 1);
        gift.Play("Idle", loop: true);
        OnClick("CloseButton", Close);
        OnClick("Popup/RewardButton", AdsReward);
    }

    void Open(reward_item reward, bool jackpot, int gift)
    {
        (reward_item, isJacpot, gift_id) = (reward, jackpot, gift);
        Show();
        Child<Sprite>("Popup/Frame").Image = ItemBoxCtr.BoxOf(reward.Item_Id);
        Child<Sprite>("Popup/Frame/Icon").Image = $"{reward.Item_Id}";
        Child<Label>("Popup/Frame/Label").Text = "x" + Num.MarkNum(reward.Item_Count);
        TextLine.Centre(Child("Popup/RewardButton/Sign"), Child<Label>("Popup/RewardButton/Label"));
        ShowTime(Patience);
    }

    protected override void OnShown()
    {
        CountDown = Patience;
        StartCountDown();
    }

    void StartCountDown()
    {
        c?.Stop();
        if (Node.IsShown) c = Run(CoCountDown()); // somebody may have closed it meanwhile
    }

    IEnumerator CoCountDown()
    {
        // Shows 10 down to 1. Stopped while 7 is shown, it resumes at 7 with a full second, as the
        // count falls only after the wait.
        for (; CountDown > 0; CountDown--)
        {
            ShowTime(CountDown);
            yield return Second;
        }
        Node.Active = false;
    }

    void ShowTime(int seconds) => Child<Label>("Popup/Message").Text = Message.GetMessage("GIFT_REWARD_MESSAGE", [$"{seconds}"]);

    void AdsReward(Node? button)
    {
        c?.Stop();
        Sound.Click();
        // No advertisement while the buff's time isn't behind the server's, equality included.
        if (Data.p_buff.Epi_sg_ad_buff >= Data.serverTime.Reset_Time) Claim(button!);
        else
            AdsManager.Ins.Ads_Gacha(ATTRIBUTION_EVENT.CLICK_ADS_EPI, () =>
            {
                if (!IsDestroyed) Claim(button!);
            }, StartCountDown);
    }

    /// <summary>When the server doesn't give the gift, its time goes on.</summary>
    void Claim(Node button)
    {
        // Copied because another opening event could overwrite the fields before the reply, and
        // ShowGift must get the gift that was claimed.
        var (reward, jackpot) = (reward_item, isJacpot);
        c?.Stop();
        Requests.RewardGift(reward, gift_id, jackpot, code =>
        {
            if (code != 1)
            {
                StartCountDown();
                return;
            }
            Node.Active = false;
            BattleSceneManager.ShowGift(reward, jackpot);
        }).Frees(button);
    }
}
