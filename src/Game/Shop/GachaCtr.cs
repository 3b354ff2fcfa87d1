/*
 * Takes a summon from the tap to its rewards. The click handlers differ only in item, price, count
 * and reported event, and all lead to Pay, which rolls the memory stones and sends the request.
 * CachaResult refreshes the card and posts the GACHA event with Finish as a callback, to be called
 * when the arrival has been shown. isGachaPlaying spans that whole way and keeps a second summon
 * from starting.
 */
using System.Numerics;

namespace Game;

/// <summary>An offer of the summons. It has a button for each way to pay: dia, tickets, elixir or an advertisement.</summary>
public sealed partial class GachaCtr : Component
{
    const int FirstDefender = 120000;

    r_gacha r_gacha = null!;

    /// <summary>What the player has bought of it; none at first.</summary>
    p_gacha? p_gacha;

    /// <summary>The price in elixir, which rises with every purchase.</summary>
    BigInteger costElixir;

    /// <summary>From the tap until its result has been shown.</summary>
    bool isGachaPlaying;

    int BuyCount => p_gacha?.Buy_Count ?? 0;

    /// <summary>Binds the card to its offer and shows what it costs now.</summary>
    public void init(r_gacha offer)
    {
        // Only the first call binds the buttons, so this test must come before the field is set;
        // init runs again after each accepted summon.
        if (r_gacha == null) UISetting();
        r_gacha = offer;
        p_gacha = Data.p_gacha_list.Find(g => g.gacha_id == offer.gacha_id);
        // With a base of 100 and a growth of 2, the price after three purchases is 100 * 2^3 =
        // 800. Before the first it is the base itself, as the power is then 1.
        costElixir = offer.Item_Amount * BigInteger.Pow(offer.Item_Amount_Glowth, BuyCount);
        CostInfoUpdate();
        TimeUpdate();
    }

    void UISetting()
    {
        Bind("ButtonDia", ClickDiaGacha);
        Bind("ButtonTicket", ClickTicket);
        Bind("ButtonElixir", ClickElixir);
        Bind("ButtonAds", ClickAds);

        void Bind(string name, Action<Node?> click)
        {
            if (Find(name) is { } button) button.Clicked = click;
        }
    }

    void ClickDiaGacha(Node? button) => Pay(button!, r_gacha.Item, r_gacha.Item_Amount, -1, ATTRIBUTION_EVENT.REWARD_SUMMON_DIA);

    void ClickTicket(Node? button) => Pay(button!, r_gacha.Ticket, r_gacha.Ticket_Amount, -1, ATTRIBUTION_EVENT.REWARD_SUMMON_TICKET);

    void ClickElixir(Node? button) => Pay(button!, r_gacha.Item, costElixir, BuyCount, ATTRIBUTION_EVENT.REWARD_SUMMON_ETC);

    void ClickAds(Node? button)
    {
        if (isGachaPlaying || AdReady > Data.serverTime.Reset_Time) return;
        // While this buff lasts, the summon is free without an advertisement, and no event is
        // reported.
        if (Data.p_buff.Summon_dia_ad_buff >= Data.serverTime.Reset_Time)
        {
            Pay(button!, r_gacha.Item, 0, -1, reported: null);
            return;
        }
        ATTRIBUTION_EVENT clicked = r_gacha.gacha_origin_id switch
        {
            Summons.Attackers => ATTRIBUTION_EVENT.CLICK_SUMMON_ANIMA_ATTACK_AD,
            Summons.Defenders => ATTRIBUTION_EVENT.CLICK_SUMMON_ANIMA_DEF_AD,
            _ => ATTRIBUTION_EVENT.CLICK_SUMMON_ANCIENT_EQUIP_AD,
        };
        AdsManager.Ins.Ads_Gacha(clicked, () =>
        {
            // The card may be gone by the time the advertisement ends. Pay checks isGachaPlaying
            // again, since that may have changed as well.
            if (!IsDestroyed) Pay(button!, r_gacha.Item, 0, -1, ATTRIBUTION_EVENT.REWARD_SUMMON_ETC);
        });
    }

    /// <summary>Summons, if the purse allows it.</summary>
    void Pay(Node button, int item, BigInteger price, int bought, ATTRIBUTION_EVENT? reported)
    {
        BigInteger held = Data.GetMarkItemAmount(item);
        if (isGachaPlaying || held < price) return;
        BigInteger stones = RewardMemoryStone(r_gacha, r_gacha.gacha_count);
        // Sends the balances as they will be afterwards, not the differences: held less the price,
        // and the stones with the new ones added. Only elixir passes its purchase count; the other
        // ways pass -1.
        ServerRequest asked = Requests.Gacha(r_gacha.gacha_id, item, held - price, Data.GetMarkItemAmount(Items.MemoryStone) + stones, bought, (code, units, pieces) =>
        {
            CachaResult(code, units, pieces, stones);
            if (reported is { } report) AttributionManager.Ins.SendEvent(report, r_gacha.gacha_id);
        }).Frees(button);
        // A request that is not running leaves the card free for the next tap.
        isGachaPlaying = asked.IsRunning;
    }

    /// <summary>Rolls the memory stones that come along with so many summons.</summary>
    public static BigInteger RewardMemoryStone(r_gacha offer, int count)
    {
        BigInteger sum = 0;
        // The upper bound of Next is exclusive, hence the + 1. With 2 to 4 stones each, ten
        // summons give 20 to 40.
        for (int i = 0; i < count; i++) sum += Host.Random.Next(offer.Memory_Min, offer.Memory_Max + 1);
        return sum;
    }

    void CachaResult(int code, List<int> units, List<p_ancient_equip> pieces, BigInteger stones)
    {
        // Success keeps the card locked until Finish; any other code frees it at once.
        isGachaPlaying = code == 1;
        if (code != 1) return;
        // Reads the purchase record again, so elixir price, count and advertisement time follow
        // the summon.
        init(r_gacha);
        // The listener has to call the callback, or the card stays locked and the rewards never
        // open.
        Events.PostNotification(EVENT_TYPE.GACHA, this, units, pieces, () => Finish(pieces.Count > 0, stones));
        var came = Data.gacha_unit_result_list;
        // The first result speaks for all of them: an id below 120000 reports the attack summon to
        // the tutorial. An accepted summon must therefore have at least one result.
        if (came[0].unit_id < FirstDefender) Events.PostNotification(EVENT_TYPE.TUTORIAL_CHECK, this, TUTORIAL.ATTACK_ANIMA_SUMMON, came.Count);
        foreach (int mission in MissionId.OfSummons(r_gacha.gacha_origin_id)) Requests.MissionCheckPlus(mission, r_gacha.gacha_count);
    }

    void Finish(bool isAncient, BigInteger stones)
    {
        List<reward_item> rewards = [.. Data.gacha_unit_result_list.Select(one => new reward_item(one.unit_id, 1, one.isNew))];
        // The stones are listed only when no ancient pieces came.
        if (!isAncient) rewards.Add(new(Items.MemoryStone, stones, false));
        Scene.uiManager!.itemGetPopUpCtr!.Open(false, rewards, isAncient ? ItemGetPopUpCtr.TITLE_TYPE.EQUIP_GET : ItemGetPopUpCtr.TITLE_TYPE.UNIT_GET);
        isGachaPlaying = false;
        Events.PostNotification(EVENT_TYPE.GACHA_FINISH, this);
    }
}
