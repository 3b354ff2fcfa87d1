/*
 * Drives the server's shop calls straight through a test client, without a game on top. Buy builds
 * a request from a row of the shop table, stating the balances that should result, and turns the
 * answer into true when rt_type is 1. The tests move test.Now over resets and pauses and then try
 * again. Rich supplies the currencies, so that a refusal comes from the rule under test and not
 * from an empty purse.
 */
namespace Tests;

/// <summary>The shops at the server: how often an offer can be had, and what it never sells.</summary>
public class OfferTests
{
    /// <summary>
    /// Rows of category Frog are left out, so a test that needs such a row has to search the
    /// world's whole list instead.
    /// </summary>
    static readonly List<r_shop> Offers = PlayTest.World.r_shop_list.FindAll(s => s.category != ShopRule.Frog);

    [Fact]
    public void Every_limit_holds_until_its_reset()
    {
        // An offer without a limit has to be skipped: the loop below would buy nothing, and the
        // refusal after it would then be wrong.
        foreach (r_shop offer in Offers.Where(s => s.buy_limit > 0))
        {
            // A new player for each offer, so that neither balances nor counts carry over from the
            // one before.
            using var test = Rich();
            for (int i = 0; i < offer.buy_limit; i++) Assert.True(Buy(test, offer), $"{offer.shop_id}, purchase {i + 1}");
            Assert.False(Buy(test, offer), $"{offer.shop_id} has no limit");
            DateTime? again = ShopRule.NextReset(offer, test.Now);
            // Null from NextReset means the offer doesn't come back. The clock then goes two
            // months on, less a second, past the daily, weekly and monthly boundaries, and the
            // purchase at 23 is still expected to fail. With a reset, this is the last second at
            // which the limit must hold.
            test.Now = (again ?? test.Now.AddMonths(2)).AddSeconds(-1);
            test.Client.Play("api/User/UserDayResetEX");
            Assert.False(Buy(test, offer), $"{offer.shop_id} came back too early");
            test.Now = test.Now.AddSeconds(1);
            test.Client.Play("api/User/UserDayResetEX");
            Assert.True(Buy(test, offer) == again.HasValue, $"{offer.shop_id} after its reset");
        }
    }

    /// <summary>
    /// Type 1 turns over daily, type 2 on Monday and type 3 on the first of the month, at 05:00.
    /// The next reset lies strictly after the given time: at 05:00:00 exactly, the answer is
    /// already the following day.
    /// </summary>
    [Theory]
    [InlineData(1, "2026-05-15 04:59:59", "2026-05-15 05:00:00")]
    [InlineData(1, "2026-05-15 05:00:00", "2026-05-16 05:00:00")]
    [InlineData(2, "2026-05-18 04:00:00", "2026-05-18 05:00:00")]
    [InlineData(2, "2026-05-18 06:00:00", "2026-05-25 05:00:00")]
    [InlineData(3, "2026-06-01 04:00:00", "2026-06-01 05:00:00")]
    [InlineData(3, "2026-12-31 05:00:00", "2027-01-01 05:00:00")]
    [InlineData(3, "2026-01-31 12:00:00", "2026-02-01 05:00:00")]
    public void The_next_reset_is_told(int resetType, string now, string next) =>
        Assert.Equal(DateTime.Parse(next), ShopRule.NextReset(Offers.First(s => s.reset_type == resetType), DateTime.Parse(now)));

    [Fact]
    public void An_advertisement_pays_again_after_its_pause()
    {
        using var test = Rich();
        r_shop offer = Offers.Single(s => s.price_type == ShopRule.Ad);
        Assert.True(Buy(test, offer));
        // The term counts in minutes and is over at its last one: refused at term - 1, allowed at
        // term. The refused try must not start the pause anew, or the third purchase would fail as
        // well.
        test.Now = test.Now.AddMinutes(offer.term - 1);
        Assert.False(Buy(test, offer));
        test.Now = test.Now.AddMinutes(1);
        Assert.True(Buy(test, offer));
    }

    /// <summary>Money's goods for nothing, a price that can't be paid or is another one, a draw that can't be, the frog's goods here.</summary>
    [Theory]
    [InlineData(7811002, "goods_id", 0)]
    [InlineData(7811002, "goods_id", 2)]
    [InlineData(7814001, "goods_id", 2)]
    [InlineData(7812001, "goods_id", 710101)]
    [InlineData(7814018, "item_amount_1", 4)]
    [InlineData(7814018, "item_id_1", 0)]
    [InlineData(7841001, "shop_id", 7841001)]
    [InlineData(7814001, "shop_id", 5)]
    public void What_is_not_for_sale_changes_nothing(int shop, string key, int value)
    {
        using var test = Rich();
        string before = test.Everything();
        // Searches the whole list, as Offers lacks the frog's rows. Because a key is changed, a
        // money offer also takes the ordinary path in Buy, where no order is asked for.
        Assert.False(Buy(test, PlayTest.World.r_shop_list.Single(s => s.shop_id == shop), (key, value)));
        Assert.Equal(before, test.Everything());
    }

    [Fact]
    public void Nobody_buys_what_he_cannot_pay()
    {
        // Not Rich, whose balance of 10^12 would pay for it.
        using var test = PlayTest.Start();
        test.SetItem(Items.Dia, 19);
        Assert.False(Buy(test, Offers.Single(s => s.shop_id == 7814011)));
    }

    [Fact]
    public void An_order_is_delivered_once_and_only_to_its_buyer()
    {
        using var test = PlayTest.Start();
        TestClient other = test.Join("second");
        // The elements run in this order, and it matters: the first call delivers, the repeat is
        // answered with 1 as well, then another player, another offer and an empty order get 0.
        Assert.Equal([1, 1, 0, 0, 0], new[] { Order(test.Client, 7822004, "a"), Order(test.Client, 7822004, "a"), Order(other, 7822004, "a"), Order(test.Client, 7811002, "a"), Order(test.Client, 7811002, "") });
        // The order was confirmed twice, yet a single mail with the 30 may exist.
        Assert.Single(test.Data.Rows("p_mail"), mail => mail.Text("reward1_amount") == "30" && mail.Int("player_uid") == test.Client.Uid);
        test.Client.Play("api/User/AccountSecessionEX");
        test.Client.Login();
        // Leaving and logging in again doesn't free the spent order "a", while a new one is
        // accepted.
        Assert.Equal([0, 1], new[] { Order(test.Client, 7822004, "a"), Order(test.Client, 7822004, "b") });

        static int Order(TestClient by, int shop, string order) => by.Play("api/Shop/BuyOrderShopItemEX", ("shop_id", shop), ("order", order)).Int("rt_type");
    }

    static PlayTest Rich()
    {
        PlayTest test = PlayTest.Start();
        foreach (int item in Offers.Select(s => s.price_type).Distinct().Where(type => type > ShopRule.Free)) test.SetItem(item, 1_000_000_000_000);
        return test;
    }

    /// <summary>
    /// Makes each order's text new. With a repeated one the server would confirm the old purchase
    /// instead of making another, and the limits would never be reached.
    /// </summary>
    static int orders;

    /// <summary>Asks as the game does, with one key changed. A lucky bag holds its first thing only.</summary>
    static bool Buy(PlayTest test, r_shop offer, (string Key, object Value)? changed = null)
    {
        if (offer.price_type == ShopRule.Money && changed == null)
            return test.Client.Play("api/Shop/BuyOrderShopItemEX", ("shop_id", offer.shop_id), ("order", $"order {++orders}")).Int("rt_type") == 1;
        // The request names the balance after paying, not the price: from 1,000,000,000,000 at a
        // price of 40 it says 999999999960. The items below are told in the same way, as what is
        // held plus what is gained.
        Dictionary<string, object?> keys = new()
        {
            ["shop_id"] = offer.shop_id, ["goods_id"] = offer.price_type, ["goods_amount"] = $"{test.Client.Balance(offer.price_type) - offer.price_amount}",
        };
        for (int i = 0; i < 5; i++)
        {
            // An ordinary offer fills each slot with its own amount. A bag with 3 draws of 4
            // pieces claims 12 in the first slot and nothing in the others. An empty slot is sent
            // as id 0 and amount "0".
            int count = offer.random_goods_amount == 0 ? offer.item_amount[i] : i == 0 ? offer.item_amount[0] * offer.random_goods_amount : 0;
            keys[$"item_id_{i + 1}"] = count == 0 ? 0 : offer.item_id[i];
            keys[$"item_amount_{i + 1}"] = count == 0 ? "0" : $"{test.Client.Balance(offer.item_id[i]) + count}";
        }
        // Comes last, so that it replaces the right value and leaves the rest of the request as it
        // was.
        if (changed is { } one) keys[one.Key] = one.Value;
        return test.Client.Play("api/Shop/BuyShopItemEX", [.. keys.Select(k => (k.Key, k.Value))]).Int("rt_type") == 1;
    }
}
