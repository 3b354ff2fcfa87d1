/*
 * Tests summons on two levels. The chances are checked on Draws.Draw directly, with a hundred
 * thousand draws for each offer, and everything else by requests through the test client,
 * comparing its balances and the rows of the reply. A test first sets the purse with SetItem, then
 * plays; rt_type is 1 for what the server accepted and 0 for what it refused. Requests also carry
 * amounts the client claims, and several tests send wrong ones to see that the server keeps to its
 * own.
 */
using System.Globalization;
using Server;

namespace Tests;

/// <summary>What summons bring, and what they cost.</summary>
public sealed class DrawTests : IDisposable
{
    const int Count = 100_000;

    readonly PlayTest test = PlayTest.Start();

    public void Dispose() => test.Dispose();

    static Reference World => PlayTest.World;

    /// <summary>The chance of one companion as the table of chances says it, in percent.</summary>
    static double Shown(r_gacha offer, r_unit unit) =>
        offer.rare_appear[unit.rare_type - 1] * World.r_gacha_appear_list.Find(r => r.rare == unit.rare_type)!.rate[unit.grade - 1] / 100.0;

    [Fact]
    public void Everybody_comes_as_often_as_is_said()
    {
        foreach (r_gacha offer in World.r_gacha_list.Where(g => g.gacha_id is 9001 or 9101 or 9201))
        {
            // The fixed seed makes every run draw the same, so a failure can be repeated.
            var drawn = Draws.Draw(World, new Random(1), offer, Count).CountBy(id => id).ToDictionary();
            if (offer.gacha_id == 9201)
            {
                // The set is in the id above its last two digits: 430207 / 100 is 4302, which
                // belongs to set 1.
                for (int set = 0; set < 6; set++)
                    Check($"set {set}", offer.rare_appear[set], drawn.Where(d => d.Key / 100 == 4301 + set).Sum(d => d.Value));
                // As many different pieces must have come as the table holds, so none is out of
                // reach.
                Assert.Equal(World.r_ancient_equip_list.Count, drawn.Count);
                continue;
            }
            var side = World.r_unit_list.FindAll(u => u.unit_class == (offer.gacha_id == 9001 ? 1 : 2));
            // The companions of one class must make up the whole count; a single one of the other
            // class would leave the sum short.
            Assert.Equal(Count, side.Sum(unit => drawn.GetValueOrDefault(unit.unit_id)));
            foreach (r_unit unit in side) Check(unit.unit_id.ToString(CultureInfo.InvariantCulture), Shown(offer, unit), drawn.GetValueOrDefault(unit.unit_id));
        }

        // Within four and a half standard deviations, and one more for the rarest.
        static void Check(string who, double percent, int came)
        {
            // At 1 percent, 1000 are expected and 4.5 * 31.6 + 1 allows about 143 more or fewer.
            // At 0.0018 percent, 1.8 are expected and the room is about 7.
            double expected = Count * percent / 100, room = 4.5 * Math.Sqrt(expected) + 1;
            Assert.True(Math.Abs(came - expected) <= room, $"{who} came {came} times instead of {expected:F0}");
        }
    }

    [Fact]
    public void The_best_comes_last_and_is_kept()
    {
        test.SetItem(Items.Dia, 5000);
        int stones = (int)test.Client.Balance(Items.MemoryStone);
        // The request claims 10,000 stones, but the balance below must grow by 30 * 7 = 210 only.
        var reply = Summon(9003, Items.Dia, stones: 10_000);
        List<r_unit> came = [.. reply.Rows("gacha_unit_result").Select(row => World.r_unit_list.Find(u => u.unit_id == row.Int("unit_id"))!)];
        Assert.Equal(30, came.Count);
        // The pairs compare by rarity first and by grade within it, so the list must already be in
        // rising order.
        Assert.Equal(came.Select(u => (u.rare_type, u.grade)).Order(), came.Select(u => (u.rare_type, u.grade)));
        Assert.Equal((5000 - 1080, stones + 30 * 7), ((int)test.Client.Balance(Items.Dia), (int)test.Client.Balance(Items.MemoryStone)));

        // One of each is a companion, the others are copies; the first companion was there before.
        var rows = reply.Rows("p_unit").ToDictionary(row => row.Int("unit_id"), row => row.Int("amount"));
        // Someone drawn three times has 2 in the row, but 111001 has 3.
        foreach (var (unit, times) in came.CountBy(u => u.unit_id)) Assert.Equal(unit == 111001 ? times : times - 1, rows[unit]);
        // The mileage counts the thirty companions, the offer's own row the single purchase.
        Assert.Equal((30, 1), (reply.Rows("p_mileage").Single().Int("gacha_count"), reply.Rows("p_gacha").Single().Int("buy_count")));
    }

    [Theory]
    [InlineData(9001, Items.Dia, 40)]
    [InlineData(9102, 710127, 10)]
    [InlineData(9201, 710128, 1)]
    [InlineData(9004, Items.Dia, 0)]
    [InlineData(9004, 710127, null)] // an advertisement can't be paid with tickets
    [InlineData(9005, 710127, null)]
    [InlineData(9001, Items.Essence, null)]
    [InlineData(8107, 710207, null)] // belongs to a ticket of the bag
    [InlineData(1, Items.Dia, null)]
    public void Each_offer_has_its_price(int offer, int item, int? price)
    {
        test.SetItem(item, 40);
        int code = Summon(offer, item).Int("rt_type");
        Assert.Equal((price == null ? 0 : 1, 40 - (price ?? 0)), (code, (int)test.Client.Balance(item)));
        // One piece less than the price must not be enough, for example 9 tickets where 10 are
        // due. At a price of 40 the purse is already empty, and the free advertisement is refused
        // because it has just been taken.
        if (price is > 0 and < 40) test.SetItem(item, price.Value - 1);
        if (price != null) Assert.Equal(0, Summon(offer, item).Int("rt_type"));
    }

    [Fact]
    public void An_advertisement_pays_every_three_hours()
    {
        Assert.Equal(1, Summon(9004, Items.Dia).Int("rt_type"));
        test.Now = test.Now.AddHours(2.9);
        Assert.Equal(0, Summon(9004, Items.Dia).Int("rt_type"));
        // Together exactly three hours, so the limit itself is enough, and the refused attempt in
        // between has not started the wait anew.
        test.Now = test.Now.AddHours(0.1);
        Assert.Equal(1, Summon(9004, Items.Dia).Int("rt_type"));
    }

    [Fact]
    public void Tickets_of_the_bag_bring_what_they_say()
    {
        test.SetItem(710206, 5);
        test.SetItem(710214, 5);
        Assert.All(Use(710206, 4).Rows("gacha_unit_result"), row => Assert.InRange(row.Int("unit_id"), 111026, 111030));
        Assert.All(Use(710214, 2).Rows("gacha_unit_result"), row => Assert.InRange(row.Int("unit_id"), 121031, 121035));
        // Refused in turn are two tickets when one is left, a count of zero, and an item that is
        // no such ticket. The balances below show that none of them cost anything.
        Assert.Equal([0, 0, 0], [Use(710206, 2).Int("rt_type"), Use(710206, 0).Int("rt_type"), Use(Items.Dia, 1).Int("rt_type")]);
        Assert.Equal((1, 3), ((int)test.Client.Balance(710206), (int)test.Client.Balance(710214)));

        Row Use(int item, int count) => test.Client.Play("api/Gacha/GachaSummonsEX",
            ("current_count", "1"), ("count", count), ("item_id", item), ("item_amount", "0"), ("reward_amount", "0"));
    }

    [Fact]
    public void Boxes_give_no_more_than_they_hold()
    {
        const int memories = 710216; // 40 to 80 stones each
        test.SetItem(memories, 5);
        test.SetItem(Items.MemoryStone, 100);
        // The client sends what will be left and what it will then own. Going from 5 boxes to 2
        // opens three, which hold 120 to 240 stones, so the claimed 150 is believed.
        Assert.Equal(1, Open(left: 2, total: 100 + 150));
        Assert.Equal((2, 250), ((int)test.Client.Balance(memories), (int)test.Client.Balance(Items.MemoryStone)));
        // One box holds 80 at most, so the claimed million is cut down and the balance becomes 250
        // + 80 = 330.
        Assert.Equal(1, Open(left: 1, total: 1_000_000));
        Assert.Equal(330, test.Client.Balance(Items.MemoryStone));
        // With one box left, keeping 1 would open none and keeping -1 would open two; both are
        // refused.
        Assert.Equal([0, 0], [Open(left: 1, total: 400), Open(left: -1, total: 400)]);

        int Open(int left, int total) => test.Client.Play("api/Inventory/UseInventoryItemEX",
            ("item_id", memories), ("item_amount", $"{left}"), ("reward_id", Items.MemoryStone), ("reward_amount", $"{total}")).Int("rt_type");
    }

    [Fact]
    public void Many_summons_are_thanked_for_and_counted_anew()
    {
        test.SetItem(Items.Dia, 100_000);
        for (int i = 0; i < 17; i++) Summon(9003, Items.Dia); // 510
        var steps = World.r_mileage_list.FindAll(m => m.gacha_origin_id == 9000);
        Row reply = Row.Blank;
        foreach (r_mileage step in steps)
        {
            var before = test.Client.Balance(step.reward);
            reply = Claim();
            Assert.Equal((step.reward, step.reward_amount), (reply.Rows("reward_list").Single().Int("reward_id"), (int)(test.Client.Balance(step.reward) - before)));
            // The ids count from 101, so after step 103 three claimed rewards are on record. The
            // last step clears them and the round begins again.
            Assert.Equal(step == steps[^1] ? 0 : step.mileage_id - 100, reply.Rows("p_mileage_reward").Count());
        }
        // Of the 510 counted, the last step takes 500 and the rest stays for the next round.
        Assert.Equal(10, reply.Rows("p_mileage").Single().Int("gacha_count"));
        Assert.Equal(0, Claim().Int("rt_type"));

        Row Claim() => test.Client.Play("api/Gacha/GachaMileageEX", ("gacha_origin_id", 9000));
    }

    /// <summary>
    /// The cost is sent as 0 whatever the offer, since the server takes the price from its own
    /// table; only cur_amount is the true balance.
    /// </summary>
    Row Summon(int offer, int item, int stones = 0) => test.Client.Play("api/Gacha/GachaEX",
        ("gacha_id", offer), ("cost_item", item), ("cost_amount", "0"), ("reward_amount", $"{stones}"), ("cur_amount", $"{test.Client.Balance(item)}"));
}
