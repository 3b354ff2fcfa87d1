/*
 * Plays the shops through the game's buttons against a server, and checks that game, server and
 * store agree. Find opens the page with an offer, Buy taps through the question and, for money,
 * the store's till, and CloseAll clears away the results. Bought for money, goods arrive as mail,
 * which Mailed adds up; other goods go straight to the items. Begin throws the game away and
 * starts a new one on the same server state and store file, which is how the tests imitate a
 * killed game.
 */
using System.Numerics;

namespace Tests;

/// <summary>The shops in the game, against a real server.</summary>
public sealed class ShopTests : GameTest
{
    /// <summary>
    /// The store's memory lies outside the game, so it outlives a restart. Each test has a
    /// directory of its own, removed in Dispose.
    /// </summary>
    readonly string file = Path.Combine(Directory.CreateTempSubdirectory("store").FullName, "store.json");

    public ShopTests()
    {
        foreach (int item in PlayTest.World.r_shop_list.Select(s => s.price_type).Distinct().Where(type => type > ShopRule.Free)) test.SetItem(item, 100_000_000);
        // Offers of income are refused to a player without quests. This one quest lets them be
        // bought, and Income_is_not_sold_to_a_player_without_any relies on there being exactly
        // one.
        test.Give("p_quest", PlayTest.World.r_quest_list[0].quest_id, ("quest_level", 50));
        Begin();
    }

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(Path.GetDirectoryName(file)!, recursive: true);
    }

    /// <summary>Starts the game, or starts it again after it has been killed. The store remembers by its file alone.</summary>
    void Begin(ToyStore? store = null)
    {
        // Null at the first call, from the constructor. Later the old game has to go before a new
        // one opens the same store file.
        game?.Dispose();
        Begin(new GameClient(test, store: store ?? new ToyStore(file)));
    }

    /// <summary>Opens the page on which an offer stands.</summary>
    Node Find(r_shop offer)
    {
        (string list, string tab) = offer.sub_category switch
        {
            11 => ("Shop/ShopObjs/DiaScrollView/Grid", "Shop/ShopObjs/Button/Dia"),
            12 => ("Shop/ShopObjs/CoinScrollView/Grid", "Shop/ShopObjs/Button/Coin"),
            13 => ("Shop/ShopObjs/ElixirScrollView/Grid", "Shop/ShopObjs/Button/Elixir"),
            14 => ("Shop/ShopObjs/ItemScrollView/Grid", "Shop/ShopObjs/Button/Item"),
            31 => ("WelcomeShop/Popup/Table", ""),
            int page => ($"EventShop/Popup/List/{Pages[page - 21]}/Table", "EventShop/Popup/Button/" + Pages[page - 21]),
        };
        // The list's first part names the screen. When it isn't open yet, whatever else is open is
        // closed first, newest first. When it is open nothing gets closed, so a question standing
        // on it survives a call of Find.
        string screen = list.Split('/')[0];
        if (!Ui.Child(screen).Active)
        {
            while (Scene.BackButtonList.Count > 0) Scene.BackButtonList[^1](null);
            if (screen == "Shop") Ui.ShopOpen(0);
            else Ui.OpenScreen(screen);
            game.Run(0.1);
        }
        // The welcome shop has a single page and therefore no tab to tap.
        if (tab != "") Tap(Ui.Child(tab), 0.1);
        return Ui.Child($"{list}/{offer.shop_id}");
    }

    /// <summary>
    /// The order is fixed by sub_category, counted from 21: 22 leads to index 1, "Daily". A new
    /// page goes at the end, and a sub_category without an entry makes Find throw.
    /// </summary>
    static readonly string[] Pages = ["Limit", "Daily", "Weekly", "Monthly", "Term"];

    /// <summary>Buys as a player does: the offer, the question, for money also the store's.</summary>
    void Buy(r_shop offer)
    {
        Node row = Find(offer);
        // An advertisement has no question to confirm, but takes time: six seconds run before the
        // result is looked at.
        if (offer.price_type == ShopRule.Ad) Tap(row.Child("AdButton"), 6);
        else
        {
            Tap(row.Child("BuyButton"));
            Tap(Ui.Child((offer.price_type == ShopRule.Money ? "ShopPackagePopup" : "ShopItemPopup") + "/Popup/BuyButton"), 0.5);
            // The till appears for money alone; for other prices Till is null and the purchase is
            // already done.
            if (Till != null) Tap(Till.Child("Popup/YesButton"), 0.5);
        }
    }

    /// <summary>
    /// Looks anew at each use, so it is null as soon as the till has closed. Tests use it both to
    /// tap and to see whether it is still there.
    /// </summary>
    static Node? Till => Scene.popup_top.Find("PF_ToyStore");

    /// <summary>Closes what was received, and messages.</summary>
    void CloseAll()
    {
        if (Scene.popup_top.Find("PF_CommonMsg/Panel/CloseButton") is { } close) Tap(close);
        // One tap may not be enough to close the popup. The bound of 20 ends the loop if it
        // doesn't close at all.
        for (int taps = 0; Ui.itemGetPopUpCtr!.Node.Active && taps < 20; taps++)
        {
            Ui.itemGetPopUpCtr.ClickClose(null);
            game.Run(0.1);
        }
    }

    /// <summary>
    /// Adds up by item what the shop has mailed to this player: two mails with 30 dia give 60.
    /// Other mail is kept out by its title, and empty slots by their id 0. An item that never came
    /// has no entry, hence GetValueOrDefault at the callers.
    /// </summary>
    Dictionary<int, BigInteger> Mailed() => test.Data.Rows("p_mail", ("player_uid", test.Client.Uid)).Where(mail => mail.Text("mail_title") == ShopMail)
        .SelectMany(mail => Enumerable.Range(1, 5).Select(i => (Item: mail.Int($"reward{i}_id"), Amount: mail.Big($"reward{i}_amount"))))
        .Where(one => one.Item > 0).GroupBy(one => one.Item).ToDictionary(g => g.Key, g => g.Aggregate(BigInteger.Zero, (sum, one) => sum + one.Amount));

    static readonly string ShopMail = PlayTest.World.s_mail_list.Single(m => m.kind == "shop").mail_title;

    /// <summary>Each offer of each shop: the goods, the price, and how often it can still be had, in the game and at the server.</summary>
    [Fact]
    public void Every_offer_is_bought_and_both_sides_agree()
    {
        foreach (r_shop offer in Data.r_shop_list.Where(s => s.category != ShopRule.Frog))
        {
            string name = $"{offer.shop_id}";
            bool isMoney = offer.price_type == ShopRule.Money, isOwned = new Offer(offer).IsOwned;
            // What the player owns for good can't be bought again; its row must say so, and there
            // is nothing more to test.
            if (isOwned)
            {
                Assert.True(Find(offer).Child("BuyButton/Endless").Active, name);
                continue;
            }
            // Must be made before Buy, for it holds the old price, reward and count. After the
            // purchase a new Offer reads the state afresh.
            Offer before = new(offer);
            var held = Data.item_list.ToDictionary(i => i.Key, i => i.Value.AmountList);
            var mailed = Mailed();
            Buy(offer);
            CloseAll();

            var now = Mailed();
            // Goods for money are looked for in the mail, all others among the items, where a
            // price paid shows as a negative gain.
            BigInteger Gained(int item) => isMoney ? now.GetValueOrDefault(item) - mailed.GetValueOrDefault(item)
                : Data.GetMarkItemAmount(item) - held.GetValueOrDefault(item);
            bool IsRight(int item, BigInteger gained, BigInteger right) => item == Items.Gold ? gained >= right && gained < right * 11 / 10 : gained == right; // quests pay too
            if (before.IsForItems) Assert.Equal(-before.elixir_Price, Gained(offer.price_type));
            // What a bag draws is chance, but the number of draws is not. Each gain divided by
            // that item's amount tells how often it was drawn: 8 pieces of an item given by 4 and
            // 2 of one given by 2 make 2 + 1 = 3 draws. An amount of 0 in a bag would make the
            // division throw.
            if (offer.random_goods_amount > 0) Assert.Equal(offer.random_goods_amount, (int)offer.item_id.Zip(offer.item_amount, (id, amount) => Gained(id) / amount).Aggregate((a, b) => a + b));
            else for (int i = 0; i < 5; i++)
                if (Data.r_item_list.Exists(r => r.item_id == offer.item_id[i]) && !ShopRule.IsBuff(offer.item_id[i]))
                    Assert.True(IsRight(offer.item_id[i], Gained(offer.item_id[i]), i == 0 ? before.elixir_Reward : offer.item_amount[i]), $"{name}: {Gained(offer.item_id[i])} of {offer.item_id[i]}");
            // Left is -1 for an offer without limit and stays so; otherwise it falls by one as
            // Count rises.
            Assert.Equal((before.Count + 1, before.Left < 0 ? -1 : before.Left - 1), (new Offer(offer).Count, new Offer(offer).Left));
            Assert.True(SameState.Differences(test) is [], $"{name}: {string.Join('\n', SameState.Differences(test))}");
        }
        Assert.Contains(Data.p_costume_list.Values, owned => Data.r_costume_list.Exists(c => c.costume_id == owned.costume_id && c.origin_id == 1000028 && c.gender == 1));
        // The loop passes over buffs because they have no amount to compare, so they are checked
        // here, once all offers have been bought.
        Assert.Equal((1, 1, 1), (Data.p_buff.attack_up_unlimit, Data.p_buff.speed_up_unlimit, Data.p_buff.get_gold_unlimit));
        Assert.Equal(Data.serverTime.Reset_Time.AddDays(30), Data.p_buff.explore_buff, TimeSpan.FromMinutes(10));
        Assert.Equal(0, game.Host.Log.Errors);
    }

    /// <summary>With each purchase it gets dearer, until the day ends.</summary>
    [Fact]
    public void A_question_that_stays_open_over_the_morning_names_the_new_price()
    {
        r_shop offer = Data.r_shop_list.Single(s => s.shop_id == 7814004);
        Buy(offer);
        CloseAll();
        Tap(Find(offer).Child("BuyButton"));
        // Proves that the first purchase did raise the price; without that, the equality after the
        // night would say nothing.
        Assert.NotEqual(Listed(), offer.price_amount);
        // The question is still open while the day changes, so it has to follow the new price by
        // itself, as the list does.
        game.Sleep(TimeSpan.FromDays(1));
        game.Run(2);
        Assert.Equal((offer.price_amount, offer.price_amount), (Listed(), Asked()));

        int Listed() => int.Parse(Find(offer).Child<Label>("BuyButton/PriceBG/Price").Text);
        int Asked() => int.Parse(Ui.Child<Label>("ShopItemPopup/Popup/BuyButton/Price").Text);
    }

    /// <summary>Wherever a purchase for money breaks off, after the next start its goods are there once; or it never was made.</summary>
    [Theory]
    [InlineData("before the player says yes", 0)]
    [InlineData("before the server hears of it", 1)]
    [InlineData("before its answer arrives", 1)]
    [InlineData("before the store is told", 1)]
    public void A_purchase_is_neither_lost_nor_doubled(string killed, int bought)
    {
        r_shop offer = Data.r_shop_list.Single(s => s.shop_id == 7811002);
        Tap(Find(offer).Child("BuyButton"));
        Tap(Ui.Child("ShopPackagePopup/Popup/BuyButton"));
        // Set before the tap on yes, so that they already apply to the first message about this
        // purchase. Offline keeps the request from the server; LosesAnswers lets it arrive and
        // drops the reply.
        game.Offline = killed == "before the server hears of it";
        game.LosesAnswers = killed == "before its answer arrives";
        // Called directly and not by Tap, so that no game time passes. The file read next then
        // shows the store's record of the sale before the game has dealt with it.
        if (bought > 0) Till!.Child("Popup/YesButton").Clicked!(null);
        byte[]? sold = bought > 0 ? File.ReadAllBytes(file) : null;
        game.Run(1);
        // Puts the old record back after the server has delivered: to the next game it looks as if
        // the store had never been told.
        if (killed == "before the store is told") File.WriteAllBytes(file, sold!);

        // The first start may deliver what was left open. The second shows that it isn't delivered
        // again.
        for (int start = 0; start < 2; start++)
        {
            Begin();
            game.Run(1);
            Assert.Equal(bought * offer.item_amount[0], Mailed().GetValueOrDefault(Items.Dia));
            Assert.Equal((bought, 1 - bought), (new Offer(offer).Count, new Offer(offer).Left));
        }
        // An empty list means that the store has no purchase left waiting to be settled.
        if (bought > 0) Assert.Equal("[]", File.ReadAllText(file));
    }

    /// <summary>The same for what is paid with dia.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Goods_and_price_change_hands_together(bool isHeard)
    {
        r_shop offer = Data.r_shop_list.Single(s => s.shop_id == 7822002);
        BigInteger dia = Data.GetMarkItemAmount(Items.Dia), tickets = Data.GetMarkItemAmount(Items.CompanionTicket);
        Tap(Find(offer).Child("BuyButton"));
        (game.Offline, game.LosesAnswers) = (!isHeard, isHeard);
        // Heard, the request reaches the server and its answer is lost; unheard, it never gets
        // there. In both cases the game can't tell which it was.
        Tap(Ui.Child("ShopItemPopup/Popup/BuyButton"), 1);
        // The new game takes its state from the server, so the sums below show what really
        // happened: 100 dia against 4 tickets, or neither.
        Begin();
        int bought = isHeard ? 1 : 0;
        Assert.Equal((dia - bought * 100, tickets + bought * 4, bought), (Data.GetMarkItemAmount(Items.Dia), Data.GetMarkItemAmount(Items.CompanionTicket), new Offer(offer).Count));
    }

    /// <summary>The player hears what became of it, the question comes back, and a postponed purchase arrives at the next start.</summary>
    [Theory]
    [InlineData(StoreFailure.Cancelled, null)]
    [InlineData(StoreFailure.Refused, "UI_STORE_FAILED")]
    [InlineData(StoreFailure.Postponed, "UI_STORE_POSTPONED")]
    public void A_purchase_may_be_cancelled_fail_or_be_postponed(StoreFailure ending, string? said)
    {
        // Replaces the game from the constructor by one whose store ends purchases in the given
        // way. The Begin near the end has an ordinary store on the same file again, so a postponed
        // purchase can come through there.
        Begin(new ToyStore(file) { Ending = ending });
        r_shop offer = Data.r_shop_list.Single(s => s.shop_id == 7822004);
        Tap(Find(offer).Child("BuyButton"));
        Node question = Ui.Child("ShopPackagePopup");
        // Twice, because the question that comes back must also work again.
        for (int tries = 0; tries < 2; tries++)
        {
            Tap(question.Child("Popup/BuyButton"));
            Assert.False(question.Active && Till != null, "the till stands on the question");
            // Cancelling is done with the back button, as the till's own entry is then the last in
            // the list. For the other endings the till may be missing, and the message is expected
            // all the same.
            if (ending == StoreFailure.Cancelled) Scene.BackButtonList[^1](null);
            else if (Till != null) Tap(Till.Child("Popup/YesButton"));
            game.Run(0.5);
            Assert.Equal(said == null ? null : Message.GetMessage(said), Scene.popup_top.Find("PF_CommonMsg/Panel/Label")?.Get<Label>().Text);
            CloseAll();
            Assert.True(question.Active && Till == null);
        }
        Assert.DoesNotContain("api/Shop/BuyOrderShopItemEX", game.Sent);
        Begin();
        game.Run(1);
        // Both tries were postponed, yet 30 dia arrive and not 60: it remains one purchase.
        Assert.Equal(ending == StoreFailure.Postponed ? 30 : 0, Mailed().GetValueOrDefault(Items.Dia));
    }

    /// <summary>Between them the screen would flash.</summary>
    [Fact]
    public void What_was_bought_takes_the_questions_place()
    {
        Tap(Find(Data.r_shop_list.Single(s => s.shop_id == 7814004)).Child("BuyButton"), 0.5);
        Node question = Ui.Child("ShopItemPopup");
        // With no time run after the tap, the loop sees the very first frame of the change.
        Tap(question.Child("Popup/BuyButton"), 0);
        // Half a second in steps of a sixtieth, looking before each step: one of the two must be
        // shown in all of them.
        for (int step = 0; step < 30; step++, game.Run(1 / 60.0)) Assert.True(question.IsShown || Ui.itemGetPopUpCtr!.Node.IsShown);
        Assert.False(question.IsShown);
    }

    /// <summary>Otherwise the shop flashes up before the popup with the result.</summary>
    [Fact]
    public void What_has_asked_stays_until_the_answer_is_shown()
    {
        // Three seconds are too few for the advertisement to end, so its popup is still open when
        // Stays begins to watch.
        Tap(Find(Data.r_shop_list.First(s => s.price_type == ShopRule.Ad)).Child("AdButton"), 3);
        Stays("PF_Interlude", () => Ui.itemGetPopUpCtr!.Node.Active);
        CloseAll();
        Tap(Find(Data.r_shop_list.First(s => s.price_type == ShopRule.Money)).Child("BuyButton"));
        Tap(Ui.Child("ShopPackagePopup/Popup/BuyButton"));
        Tap(Till!.Child("Popup/YesButton"), 0);
        Stays(Till!.Name, () => Scene.popup_top.Find("PF_Bought") != null);

        void Stays(string asked, Func<bool> isAnswered)
        {
            // Goes on frame by frame until the answer is there. Up to then what has asked must
            // stand, and in the frame that shows the answer it must be gone.
            for (; !isAnswered(); game.Run(1 / 60.0)) Assert.NotNull(Scene.popup_top.Find(asked));
            Assert.Null(Scene.popup_top.Find(asked));
        }
    }

    [Fact]
    public void Income_is_not_sold_to_a_player_without_any()
    {
        (int id, p_quest quest) = Data.p_quest_list.Single();
        // Emptied in the game's own state only, which is enough because the game itself refuses
        // before it opens the question.
        Data.p_quest_list.Clear();
        Tap(Find(Data.r_shop_list.First(ShopRule.IsIncome)).Child("BuyButton"));
        Assert.False(Ui.Child("ShopItemPopup").Active);
        Data.p_quest_list[id] = quest;
    }

    [Fact]
    public void A_rising_price_is_told_before_it_is_paid()
    {
        r_shop offer = Data.r_shop_list.Single(s => s.shop_id == 7814004);
        List<string> told = [];
        for (int i = 0; i < offer.buy_limit; i++)
        {
            Node row = Find(offer);
            string price = row.Child<Label>("BuyButton/PriceBG/Price").Text;
            Tap(row.Child("BuyButton"));
            // Notes the price in the list and the last word of the explanation, which is the price
            // after this one: "40 60" means 40 now and 60 next time.
            told.Add(price + " " + Ui.Child<Label>("ShopItemPopup/About/Explain").Text.Split(' ')[^1]);
            Tap(Ui.Child("ShopItemPopup/Popup/BuyButton"), 1);
            CloseAll();
        }
        Assert.Equal(["40 60", "60 80"], told[..2]);
        // Only the present price is compared here, not the word that follows it.
        Assert.StartsWith("80 ", told[2], StringComparison.Ordinal);
        // With the limit used up, the button counts down to the reset instead of naming a price.
        // The seconds are cut off, as they depend on how long the test has run.
        Assert.Equal("16:59:", Find(offer).Child<Label>("BuyButton/PriceBG/Price").Text[..6]);
    }
}
