/*
 * Sends reports about golem dungeons and expeditions straight to the server, without a game, and
 * checks what it accepts and pays. A fight has to be joined before its result counts, and each
 * joined fight is good for one result. The local functions Report and Join keep the requests
 * short, and the balances show what was really paid.
 */
namespace Tests;

/// <summary>What the server makes of claims about fights.</summary>
public class FightActionTests
{
    static (string, object?)[] Golems(int fight, int golems, int crystals = 0) =>
        [("dungeon_battle_uid", fight), ("dungeon_id", 1), ("golem_kill", golems), ("cristalgolem_kill", crystals)];

    [Fact]
    public void A_fight_is_paid_once_and_only_when_a_ticket_opened_it()
    {
        using var test = PlayTest.Start();
        test.Client.Play("api/User/UpdateUserDataEX", test.Client.Progress(("last_chapter_id", PlayTest.World.r_dungeon_list[0].need_chapter_id)));
        test.SetItem(Items.GolemTicket, 1);
        // No fight has been opened yet, so the report is turned down.
        Assert.Equal(0, Report(1, 10));
        int fight = test.Client.Play("api/Dungeon/GolemDungeonJoinEX", ("dungeon_id", 1)).Int("rt_type");
        Assert.True(fight > 0);
        // The only ticket went into the first fight.
        Assert.Equal(0, test.Client.Play("api/Dungeon/GolemDungeonJoinEX", ("dungeon_id", 1)).Int("rt_type"));
        Assert.Equal(1, Report(fight, 10, 2));
        var paid = test.Client.Balance(Items.SoulStone);
        Assert.Equal(0, Report(fight, 10, 2));
        // A crystal golem counts as two: 10 + 2 × 2 = 14. The second half of the pair shows that
        // the repeated report paid nothing.
        Assert.Equal((14 * PlayTest.World.r_dungeon_list[0].get_reward_1_count, paid), (paid, test.Client.Balance(Items.SoulStone)));

        // A visit without a kill has left nothing to repeat.
        test.SetItem(Items.GolemTicket, 11);
        test.Change("p_info", ("last_chapter_id", PlayTest.World.r_dungeon_list[1].need_chapter_id));
        fight = test.Client.Play("api/Dungeon/GolemDungeonJoinEX", ("dungeon_id", 2)).Int("rt_type");
        Assert.Equal(1, test.Client.Play("api/Dungeon/GolemDungeonResultEX", ("dungeon_battle_uid", fight), ("dungeon_id", 2), ("golem_kill", 0), ("cristalgolem_kill", 0)).Int("rt_type"));
        // Dungeon 2 is asked first and must refuse without taking tickets. Of the 11, one went
        // into the visit and ten go into the sweep of dungeon 1, which leaves 0.
        Assert.Equal([0, 1], new[] { 2, 1 }.Select(id => test.Client.Play("api/Dungeon/GolemDungeonSweepEX", ("dungeon_id", id), ("count", 10)).Int("rt_type")));
        Assert.Equal(0, test.Client.Balance(Items.GolemTicket));

        int Report(int number, int golems, int crystals = 0) => test.Client.Play("api/Dungeon/GolemDungeonResultEX", Golems(number, golems, crystals)).Int("rt_type");
    }

    [Fact]
    public void An_expedition_leads_up_one_step_and_pays_by_bosses()
    {
        using var test = PlayTest.Start();
        test.SetItem(Items.ExpeditionTicket, 20);
        var reward = FightPay.Of(PlayTest.World.r_expedition_list[0], 0);
        Assert.Equal(0, Report(won: 1, claimed: reward));
        Join();
        Assert.Equal(1, Report(won: 0, claimed: FightPay.Part(reward, 2)));
        Assert.Equal(FightPay.Part(reward, 2), test.Client.Balance(Items.Plank));
        // Two fights are open at once, both for step 1. Both wins are paid in full, but the second
        // one doesn't lead on from 2 to 3.
        Join();
        Join();
        Report(won: 1, claimed: reward);
        Report(won: 1, claimed: reward);
        Assert.Equal((2, FightPay.Part(reward, 2) + 2 * reward), (test.Data.Find("p_expedition", test.Client.Uid)!.Int("expedition_id"), test.Client.Balance(Items.Plank)));
        // Three joins have been used up by three reports, so a fourth finds no open fight.
        Assert.Equal(0, Report(won: 1, claimed: reward));

        void Join() => Assert.Equal(1, test.Client.Play("api/Expedition/JoinExpeditionEX", ("expedition_id", 1)).Int("rt_type"));
        // The claim is sent as the new total, so the balance is read afresh for each report.
        int Report(int won, System.Numerics.BigInteger claimed) => test.Client.Play("api/Expedition/ExpeditionResultEX",
            ("expedition_id", 1), ("reward_id", Items.Plank), ("reward_amount", test.Client.Balance(Items.Plank) + claimed), ("isWin", won)).Int("rt_type");
    }
}
