/*
 * Follows a gift box from the kills that call it up to the reward, in the game and at the server.
 * Kill posts deaths until the box appears, and Offer opens the popup for a gift that costs an
 * advertisement. The tests then lose answers, let time run out or have the server refuse, and
 * check that a gift is paid once or not at all. The last two tests start a server of their own and
 * talk to it directly.
 */
namespace Tests;

/// <summary>The gift box that floats by, with a real server that fills it.</summary>
public sealed class GiftTests : IDisposable
{
    readonly FightClient fight = new();

    public void Dispose() => fight.Dispose();

    Node Box => BattleSceneManager.Ins.Child("Unit/Gift");

    void Kill(int monsters)
    {
        // Only the event is posted; no monster of the running fight has to die for it.
        for (int i = 0; i < monsters; i++) Events.PostNotification(EVENT_TYPE.UNIT_DEAD_EFFECT, null, new battle_unit(State.PlAYER_TYPE.MONSTER));
    }

    [Fact]
    public void A_box_pays_once_and_only_what_the_server_gave()
    {
        int given = 0;
        Events.AddListener(EVENT_TYPE.GET_GIFT, (_, _, _) => given++);
        // Whichever gift comes, it can then be opened without an advertisement.
        foreach (r_gift_list gift in Data.r_gift_list) gift.need_ad = 0;
        Kill(Data.r_gift_appear.Need_Kill);
        Assert.True(Box.Active && Box.Touchable);
        fight.Run(0.7);
        Box.Clicked!(Box);
        // The box has just been clicked; taking it automatically as well must not pay a second
        // time.
        Events.PostNotification(EVENT_TYPE.GET_GIFT_AUTO_ABLE, null);
        fight.Run(0.5);
        Assert.Single(Scene.uiManager!.getRewardLineCtr!.Node.Children, line => line.Active);
        fight.Run(11.5);
        Assert.Equal((1, false), (given, Box.Active));
        // The game's count of opened boxes must agree with the server's row.
        Assert.Equal(Data.p_gift.Amount, fight.Test.Data.Find("p_gift", fight.Test.Client.Uid)!.Int("amount"));

        // The next one is taken by itself, but the server's answer gets lost.
        Kill(Data.r_gift_appear.Need_Kill);
        fight.Run(1);
        int opened = Data.p_gift.Amount;
        fight.Game.LosesAnswers = true;
        fight.Rest(12);
        // Without an answer nothing is paid or counted in the game, yet the box goes away.
        Assert.Equal((1, opened, false), (given, Data.p_gift.Amount, Box.Active));
    }

    [Fact]
    public void Boxes_have_a_daily_limit_and_fly_away()
    {
        Kill(Data.r_gift_appear.Need_Kill);
        fight.Run(13);
        Assert.False(Box.Active);
        fight.Game.MayDiffer = true;
        // The game now believes that today's limit is reached, so even ten times the needed kills
        // bring no box.
        Data.p_gift = new p_gift(Row.Parse($$"""{"amount":{{Data.r_gift_appear.Appear_Limit}}}"""));
        Kill(10 * Data.r_gift_appear.Need_Kill);
        Assert.False(Box.Active);
    }

    /// <summary>It waits for ten seconds, and for an answer of the server; then it pays what it shows, once.</summary>
    [Fact]
    public void Some_gifts_are_paid_for_an_advertisement()
    {
        Node popup = Scene.uiManager!.Child("CenterUI/GiftAdsPopup");
        Offer();
        Assert.Contains("10", popup.Child<Label>("Popup/Message").Text, StringComparison.Ordinal);
        // 9.5 s and one more second enclose the ten seconds that the popup promises.
        fight.Run(9.5);
        Assert.True(popup.Active);
        fight.Run(1);
        Assert.False(popup.Active);

        Offer();
        Node take = popup.Child("Popup/RewardButton");
        fight.Game.LosesAnswers = true;
        take.Clicked!(take);
        fight.Run(12);
        // Twelve seconds are more than the popup's time, but it stays open while a request is
        // unanswered.
        Assert.True(popup.Active);
        fight.Game.LosesAnswers = false;
        fight.Run(6);
        Assert.False(popup.Active);
        // One gift and 50 Dia, however often the game had to ask.
        Assert.Equal((1, 50), (Data.p_gift.Amount, Data.GetMarkItemAmount(Items.Dia) - before));
    }

    /// <summary>An advertisement that must be loaded again each time.</summary>
    sealed class Reel : IRewardedAds
    {
        public bool IsLoaded { get; private set; } = true;
        public void Load(Action<string> failed) => IsLoaded = true;

        public void Show(Action earned)
        {
            // Cleared before the reward is reported, so code that runs in earned already finds no
            // advertisement loaded.
            IsLoaded = false;
            earned();
        }
    }

    [Fact]
    public void The_next_advertisement_loads_when_the_gift_has_gone()
    {
        AdsManager.Ins.Service = new Reel();
        Offer();
        Node take = Scene.uiManager!.Child("CenterUI/GiftAdsPopup/Popup/RewardButton");
        take.Clicked!(take);
        fight.Run(1);
        int paid = 0;
        AdsManager.Ins.Ads_Play(State.ADS_TYPE.SHOP_DIA, () => paid++);
        fight.Run(1);
        // The second advertisement can pay only if the service was asked to load again after the
        // first.
        Assert.Equal(1, paid);
    }

    [Fact]
    public void A_gift_that_the_server_refuses_flies_on()
    {
        Node popup = Scene.uiManager!.Child("CenterUI/GiftAdsPopup"), take = popup.Child("Popup/RewardButton");
        fight.Game.MayDiffer = true;
        // Only the server's row changes; the game still thinks that a box may be opened.
        fight.Test.Change("p_gift", ("amount", Data.r_gift_appear.Appear_Limit)); // on another device
        Data.p_buff.epi_sg_ad_buff = DateTime.MaxValue;
        Offer();
        take.Clicked!(take);
        fight.Run(1);
        // The refusal doesn't close the popup; it goes when its own time is up.
        Assert.True(popup.Active);
        fight.Run(10);
        Assert.False(popup.Active);
    }

    /// <summary>
    /// Field initializers run in the order of the text, so this must stay below fight, whose
    /// creation starts the game that fills Data.
    /// </summary>
    readonly System.Numerics.BigInteger before = Data.GetMarkItemAmount(Items.Dia);

    static void Offer() => Events.PostNotification(EVENT_TYPE.GIFT_REWARD_POPUP_OPEN, null, new reward_item(Items.Dia, 50, false), false, 7);

    [Fact]
    public void The_server_opens_so_many_boxes_a_day()
    {
        using var test = PlayTest.Start();
        int limit = PlayTest.World.r_gift_appear.appear_limit;
        // RT is 1 for an opened box and 0 for a refusal, so the sum counts the boxes; the three
        // tries beyond the limit add nothing.
        Assert.Equal(limit, Enumerable.Range(0, limit + 3).Sum(_ => Open()));
        // Five hours into the next day, and the reset is requested before the next box is tried.
        test.Now = test.Now.Date.AddDays(1).AddHours(5);
        test.Client.Play("api/User/UserDayResetEX");
        Assert.Equal(1, Open());

        int Open() => test.Client.Play("api/Gift/RewardGiftEX", ("item_id", Items.Dia), ("item_amount", "0"), ("gift_id", 3), ("isJackpot", 0)).Int("RT");
    }

    /// <summary>Gift, item, new total, jackpot; what the server takes the balance to, or none when it refuses.</summary>
    [Theory]
    [InlineData(1, Items.Gold, "5000", 0, "5000")]
    [InlineData(2, Items.Essence, "1", 0, "30")]
    [InlineData(2, Items.Essence, "60", 0, "60")] // he has risen by three levels since the last upload
    [InlineData(3, Items.Dia, "999999", 0, "+10")]
    [InlineData(3, Items.Dia, "0", 1, null)]
    [InlineData(1, Items.Dia, "0", 0, null)]
    [InlineData(11, Items.Dia, "0", 0, null)]
    [InlineData(1, Items.Gold, "-1", 0, null)]
    public void The_server_fills_the_box(int gift, int item, string total, int jackpot, string? after)
    {
        using var test = PlayTest.Start();
        var before = test.Client.Balance(item);
        var reply = test.Client.Play("api/Gift/RewardGiftEX", ("item_id", item), ("item_amount", total), ("log_item_amount", ""), ("gift_id", gift), ("isJackpot", jackpot));
        Assert.Equal(after == null ? 0 : 1, reply.Int("RT"));
        // A leading plus means an increase, which int.Parse accepts: "+10" is 10 more than before,
        // whatever total was claimed. Other text is the new balance itself, and null leaves the
        // old one.
        var expected = after == null ? before : after[0] == '+' ? before + int.Parse(after) : System.Numerics.BigInteger.Parse(after);
        Assert.Equal(expected, test.Client.Balance(item));
    }
}
