using System.Collections;
using System.Numerics;

namespace Game;

// The gift box that floats by after some kills. Who taps it in time, or whose equipment takes it, gets what is in it.
public sealed partial class BattleSceneManager
{
    const int KillsWhileOut = -11;

    /// <summary>How far the box drifts to each side: it keeps clear of the buttons.</summary>
    const float Drift = 190;

    static readonly Wait Half = Wait.Seconds(0.5), Catchable = Wait.Seconds(9), Leaving = Wait.Seconds(2), Closing = Wait.Seconds(1.5);

    /// <summary>Kills since the last box.</summary>
    int monster_kill;

    /// <summary>The next box is taken by itself.</summary>
    bool isGetGiftAuto;

    List<r_gift_list> r_gift_list = [];
    Node goGift = null!, goGiftTouchEffect = null!, goBoxLightEffect = null!;
    FigureView giftAni = null!;

    void FindGift()
    {
        r_gift_list = Data.r_gift_list.FindAll(g => g.IsFound);
        goGift = Child("Unit/Gift");
        giftAni = goGift.Child<FigureView>("Box");
        giftAni.Show(LoadAssetBundle.GetSkeletonData("Unit", "gift"), "Char_1", 0.34f);
        goGiftTouchEffect = goGift.Child("Touch");
        goBoxLightEffect = goGift.Child("Present/box");
        goGift.Clicked = _ => GetGift();
    }

    void GiftInfoUpdate()
    {
        monster_kill++;
        int limit = Data.r_gift_appear.Appear_Limit + Num.OptionValueConversionInt(Common.OptionValueSum(OPTION.AIRGIA_LIMIT_UP));
        if (monster_kill < Data.r_gift_appear.Need_Kill || Data.p_gift.Amount >= limit || goGift.Active) return;
        monster_kill = KillsWhileOut;
        Run(AppearGiftEffect());
    }

    IEnumerator AppearGiftEffect()
    {
        (goGift.Active, goGift.Touchable, goGift.Scale) = (true, true, Vector2.One);
        giftAni.Play("Idle", loop: true);
        giftAni.Node.Alpha = 1;
        (goGiftTouchEffect.Active, goBoxLightEffect.Active) = (false, true);
        goGift.Position = new(-1500, 800);
        goGift.MoveBy(new(1500 - Drift, -400), 2);
        yield return Half;
        if (goGift.Touchable) goGift.MoveBy(new(0, -130), 1).Eased(Ease.InOutSine).Loops(-1, Loop.Yoyo);
        yield return Half;
        if (goGift.Touchable) goGift.MoveBy(new(2 * Drift, 0), 2).Eased(Ease.InOutSine).Loops(-1, Loop.Yoyo).OnLeg(OnGiftTurns);
        yield return Catchable;
        if (goGift.Touchable)
        {
            goGift.Touchable = false;
            Host.Tweens.Kill(goGift);
            goGift.MoveBy(new(0, 1500), 2).Eased(Ease.InCubic);
            yield return Leaving;
            goGift.Active = false;
        }
        monster_kill = 0;
    }

    void OnGiftTurns()
    {
        goGift.Scale *= new Vector2(-1, 1);
        if (!isGetGiftAuto) return;
        isGetGiftAuto = false;
        GetGift();
        Events.PostNotification(EVENT_TYPE.GET_GIFT_AUTO, this);
    }

    void GetGift()
    {
        goGift.Touchable = false;
        Host.Tweens.Kill(goGift);
        Run(GetGiftEffect());
        if (DrawGift() is not { } gift) return;

        var reward = new reward_item(gift.Item_Id, AmountOf(gift), false);
        bool jackpot = Percent() <= Num.OptionValueConversionFloat(Common.OptionValueSum(OPTION.AIRGIA_JACKPOT));
        // The popup shows what is in the box; that it holds twice as much is a surprise.
        bool asks = gift.Need_Ad == 1 && Data.p_buff.Epi_sg_ad_buff < Data.serverTime.Reset_Time;
        if (asks) Events.PostNotification(EVENT_TYPE.GIFT_REWARD_POPUP_OPEN, this, reward, jackpot, gift.gift_id);
        if (jackpot) reward.SetItem_Count(reward.Item_Count * 2);
        if (!asks)
            Requests.RewardGift(reward, gift.gift_id, jackpot, code => { if (code == 1) ShowGift(reward, jackpot); });
    }

    r_gift_list? DrawGift()
    {
        float roll = Percent(), sum = 0;
        return r_gift_list.Find(g => (sum += Data.p_buff.Attack_Up_Unlimit == 0 ? g.Propability : g.Buff_Propability) >= roll);
    }

    /// <summary>Gold comes as seconds of income.</summary>
    static BigInteger AmountOf(r_gift_list gift) =>
        gift.Item_Id == Items.Gold ? Data.CalcGoldShopItem(gift.Amount) : gift.AmountAt(Data.p_account.Player_Level);

    /// <summary>Tells and counts a gift that the player has received.</summary>
    public static void ShowGift(reward_item reward, bool jackpot)
    {
        Events.PostNotification(EVENT_TYPE.GET_GIFT, null);
        (jackpot ? Scene.uiManager?.getRewardLineCtr2 : Scene.uiManager?.getRewardLineCtr)?.GetObject(reward);
        Requests.GuildMissionCheck(MissionId.GuildGiftBoxes, 1);
        Data.CountMission([reward]);
        Events.PostNotification(DataManager.EventOf(reward.Item_Id), null);
    }

    IEnumerator GetGiftEffect()
    {
        giftAni.Play("Touch", mix: 0.06f);
        Sound.PlaySFX(SoundManager.SFX_STATE.SFX_REWARD_GIFT, 1);
        yield return Half;
        (goGiftTouchEffect.Active, goBoxLightEffect.Active) = (true, false);
        giftAni.Node.FadeTo(0, 0.3); // gone in the light, before its lid falls shut again
        yield return Closing;
        goGift.Active = false;
    }
}
