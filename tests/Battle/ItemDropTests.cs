/*
 * Checks that two drops in quick succession are both saved and both counted for the missions,
 * although the second comes before the first has been answered.
 */
namespace Tests;

public sealed class ItemDropTests : CoreTest
{
    [Fact]
    public void Two_finds_at_once_both_stay()
    {
        const int stone = 710201;
        // A rate of 100 here and a percentage of 100 below take chance out of the test.
        Data.r_drop_rate_list = [new r_drop_rate(Row.Blank) { drop_type = 1, drop_rate = 100 }];
        Data.r_offline_reward_list = [new r_offline_reward(Row.Blank) { reward_id = stone, percentage = 100, count = 3 }];
        server.Answer("Inventory/SaveItem", asked => FakeServer.Tables(("p_item", new Fields
        {
            { stone, "item_id" }, { 1, "item_mark" }, { 0, "item_category" }, { asked.Rows("item_list").Single().Text("reward_amount"), "amount" },
        })));
        server.Answer("Mission/MissionCheckPlus", _ => new Fields { ["rt_type"] = new[] { 1 } });
        host.Service<Layouts>().Make("ItemDrop", host.Stage.Root.Children[0]).Child<ItemDropCtr>("ItemDrop").Init();

        // No time passes between the two posts, so both finds are open together.
        Events.PostNotification(EVENT_TYPE.ITEM_DROP, null);
        Events.PostNotification(EVENT_TYPE.ITEM_DROP, null);
        Run(1);
        // Two finds of 3 make 6; had one overwritten the other, 3 would remain.
        Assert.Equal(6, Balance(stone));
        Assert.Equal([3, 3], server.Asked("Mission/MissionCheckPlus").Select(a => a.Int("count")));
    }
}
