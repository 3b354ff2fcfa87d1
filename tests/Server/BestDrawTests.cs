using System.Numerics;

namespace Tests;

/// <summary>
/// The game draws some things by itself. One that has been changed always says that it was the best. He may have been lucky at first; then
/// he gets little more than those who play honestly on the same server.
/// </summary>
public sealed class BestDrawTests : IDisposable
{
    const int Explorer = 111016;

    readonly PlayTest test = PlayTest.Start(shared: true);

    public void Dispose() => test.Dispose();

    bool Ask(string action, params (string Key, object? Value)[] keys) => test.Client.Play($"api/{action}EX", keys).Int("rt_type") > 0;

    /// <summary>What he gains of an item by doing something so often.</summary>
    BigInteger Gain(int item, int times, Action play)
    {
        BigInteger before = test.Client.Balance(item);
        for (int i = 0; i < times; i++) play();
        return test.Client.Balance(item) - before;
    }

    /// <summary>Luck gives 1,875 dia for 300 waffles.</summary>
    [Fact]
    public void The_frogs_prizes() => Assert.InRange(Gain(Items.Dia, 30, () =>
    {
        test.SetItem(Items.Waffle, 10);
        Fields best = new() { ["reward_id"] = Items.Dia, ["reward_amount_dia"] = 5000, ["reward_amount"] = "0", ["log_reward_amount"] = "" };
        Assert.True(Ask("FrogShop/GachaFrogShop", ("count", 10), ("reward_list", new[] { best })));
    }), 3000, 10_000);

    /// <summary>Three boxes in a hundred hold so much.</summary>
    [Fact]
    public void Boxes_in_the_sky()
    {
        r_gift_list best = PlayTest.World.r_gift_list.Where(gift => gift.IsFound && gift.item_id == Items.Dia).MaxBy(gift => gift.amount)!;
        Assert.InRange(Gain(Items.Dia, 100, () =>
        {
            test.Change("p_gift", ("amount", 0));
            Ask("Gift/RewardGift", ("gift_id", best.gift_id), ("item_id", best.item_id), ("item_amount", 0), ("isJackpot", 0));
        }), 5 * best.amount, 20 * best.amount);
    }

    /// <summary>One draw in ten is such a horn.</summary>
    [Fact]
    public void Lucky_bags()
    {
        r_shop bag = PlayTest.World.r_shop_list.Find(offer => offer.random_goods_amount > 0)!;
        int horn = bag.item_id.First(Items.IsHorn), slot = Array.IndexOf(bag.item_id, horn) + 1;
        test.SetItem(Items.Dia, 1_000_000);
        Assert.InRange(Gain(horn, 20, () =>
        {
            test.Give("p_shop", bag.shop_id, ("remaining", 1));
            Assert.True(Ask("Shop/BuyShopItem", [("shop_id", bag.shop_id), ("goods_id", bag.price_type), ("goods_amount", 0),
                .. Enumerable.Range(1, bag.item_id.Length).SelectMany(k => new (string, object?)[]
                {
                    ($"item_id_{k}", k == slot ? horn : 0), ($"item_amount_{k}", k == slot ? test.Client.Balance(horn) + bag.random_goods_amount : 0),
                })]));
        }), 5, 30);
    }

    /// <summary>One way in a hundred is lucky.</summary>
    [Fact]
    public void Finds_on_the_way()
    {
        const int Cakes = 4;
        test.Change("p_account", ("player_level", 100), ("player_exp", PlayTest.World.r_account_level_list[99].account_exp));
        test.Give("p_unit", Explorer, ("enhance_lv", 1));
        Assert.InRange(Gain(Items.Cake, 60, () =>
        {
            Assert.True(Ask("Explore/StartExplore", ("explore_type", 1), ("time_type", 2), ("unit_id", Explorer), ("totalSecond", 1)));
            test.Now = test.Now.AddHours(12);
            Assert.True(Ask("Explore/GetExploreReward", ("explore_type", 1), ("item1_amount", "0"), ("item2_amount", 0), ("item3", Items.Cake), ("item3_amount", Cakes)));
        }), Cakes, 15 * Cakes);
    }

    /// <summary>Five in a hundred are. He tells once of golems alone and once of crystal ones alone, and then visits them without a fight.</summary>
    [Fact]
    public void Golems_of_crystal()
    {
        r_dungeon quarry = PlayTest.World.r_dungeon_list[0];
        test.Change("p_info", ("last_chapter_id", quarry.need_chapter_id));
        test.SetItem(Items.GolemTicket, 3);
        BigInteger most = Gain(Items.SoulStone, 1, () => Visit(9999, 0));
        Assert.InRange(Gain(Items.SoulStone, 1, () => Visit(0, 9999)), 1, 3 * most / 2);
        Assert.InRange(Gain(Items.SoulStone, 1, () => Ask("Dungeon/GolemDungeonSweep", ("dungeon_id", quarry.dungeon_id), ("count", 1))), most, 3 * most / 2);

        void Visit(int golems, int crystals)
        {
            int fight = test.Client.Play("api/Dungeon/GolemDungeonJoinEX", ("dungeon_id", quarry.dungeon_id)).Int("rt_type");
            Assert.True(Ask("Dungeon/GolemDungeonResult", ("dungeon_battle_uid", fight), ("dungeon_id", quarry.dungeon_id), ("golem_kill", golems), ("cristalgolem_kill", crystals)));
        }
    }
}
