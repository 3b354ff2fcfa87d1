/*
 * Checks the amounts that the game writes into its guild claims: the balance that the player will
 * have afterwards, not the reward alone. Both claims are made in the game's own code, and the test
 * then reads what arrived at the server.
 */
namespace Tests;

/// <summary>What the game tells the server when a member claims what he has earned.</summary>
public sealed class GuildClaimTests : CoreTest
{
    [Fact]
    public void A_claim_names_the_totals_that_it_leads_to()
    {
        // Four waffles are held and no guild coins. A reward of 2 waffles must therefore be sent
        // as 6, and one of 15 coins as 15.
        Data.item_list.Add(Items.Waffle, new p_item(Row.Blank) { item_id = Items.Waffle, item_mark = 1, amountList = 4 });
        Requests.GuildMissionRewardGet(new p_guild_mission(Rows.Read("p_guild_mission", ("mission_uid", 3), ("item_id", Items.GuildCoin), ("item_count", 15))), _ => { });
        Requests.GuildExpeditionRewardGet(9, new p_guild_product(Rows.Read("p_guild_product", ("product_uid", 5),
            ("reward1_item_id", Items.Waffle), ("reward1_count", 2), ("reward2_item_id", Items.GuildCoin), ("reward2_count", 8))), is_supprot: true, _ => { });
        // Both claims are made before anything runs, so the second names 8 coins, not 23: the 15
        // of the first are not counted yet.
        Run(2);
        Row mission = server.Asked("Guild/GuildMissionRewardGet")[0], food = server.Asked("Guild/GuildExpeditionRewardGet")[0];
        Assert.Equal(("15", "15"), (mission.Text("mission_reward"), mission.Text("log_cost")));
        Assert.Equal(("6", "8", 1), (food.Text("item1_amount"), food.Text("item2_amount"), food.Int("is_supprot")));
    }
}
