/*
 * Checks the reward for time away twice: as plain arithmetic from AwayReward.Of, and as the popup
 * grants it in a running game. The second test loses the server's answers first, then lets them
 * through, doubles the reward by advertisement and closes the popup. Both work on the state that
 * the FightClient sets up, which is disposed after each case.
 */
using static Model.State;

namespace Tests;

/// <summary>The reward for the time away, and the advertisement that doubles it.</summary>
public sealed class OfflineTests : IDisposable
{
    readonly FightClient fight = new();

    public void Dispose() => fight.Dispose();

    /// <summary>
    /// Kills are half the seconds, rounded down, so 121 gives 60. Time counts up to 28,800 seconds,
    /// which is why 100,000 gives 14,400.
    /// </summary>
    [Theory]
    [InlineData(121, 60)]
    [InlineData(28_799, 14_399)]
    [InlineData(100_000, 14_400)]
    public void A_kill_every_two_seconds_for_eight_hours(int seconds, int kills)
    {
        fight.Game.MayDiffer = true;
        (Data.p_stage.cur_stage, Data.p_buff.get_gold_unlimit) = (5, 1);
        Data.p_option_list.Clear();
        // The chance makes one kill in ten a gold monster, and the list is cleared first so that
        // no other option joins in. For 60 kills that is 6 gold and 54 others: 54 * 4 * 1001 + 6 *
        // 1002 = 222,228 gold.
        Data.p_option_list.Add(new p_option(OPTION.GOLDGIA_APPEAR_UP, 10 * Num.division, 1, 0));
        AwayReward reward = AwayReward.Of(seconds, 1000);
        int goldGias = kills / 10, others = kills - goldGias, stones = Data.r_stage_list[0].Get_Soulstone;
        Assert.Equal(kills, reward.Kills);
        Assert.Equal(others * 4 * 1001 + goldGias * 1002, reward.Gold); // the buff leaves gold monsters out, and each bonus of 0 adds 1
        Assert.Equal(others * (8 + stones) + goldGias * (9 + stones), reward.Elixir);
    }

    [Fact]
    public void What_was_earned_away_is_saved_at_once_and_again_after_the_advertisement()
    {
        Data.StageBossKillChage(0);
        Data.p_account.SetPlayer_Exp(1);
        Data.offline_time = 7200;
        var start = Data.GetMarkItemAmount(Items.Elixir);
        fight.Game.LosesAnswers = true;
        Scene.uiManager!.OpenOfflinePopup();
        fight.Run(1);
        // As long as no answer has come, the time away must stay, or the reward would be lost with
        // the connection.
        Assert.Equal(7200, Data.offline_time);
        fight.Game.LosesAnswers = false;
        fight.Run(2);
        var once = Data.GetMarkItemAmount(Items.Elixir) - start;
        Assert.True(once > 3600 * 10);
        Assert.Equal(0, Data.offline_time);

        Node popup = Host.Current.Stage.FindFirst<PF_OfflinePopupCtr>()!.Node;
        // The second round shows that the advertisement doesn't pay twice. A third share would be
        // more than 36,000 elixir, far beyond the tolerance below.
        for (int i = 0; i < 2; i++)
        {
            popup.Child("Panel/AdButton").Clicked!(null);
            fight.Run(6);
        }
        Assert.InRange(Data.GetMarkItemAmount(Items.Elixir) - start, 2 * once - 100, 2 * once + 1000); // the fight goes on meanwhile
        Assert.NotEqual(Balance(), Counter());
        Close();
        fight.Run(3);
        Assert.Equal(Balance(), Counter());
        Assert.Null(Host.Current.Stage.FindFirst<PF_OfflinePopupCtr>());

        // The counter waits until the player takes the reward.
        static string Counter() => Scene.uiManager!.Child<Label>("TopUI/TopInfo/Elixir/LabelAmount").Text;
        static string Balance() => Num.MarkNum(Data.GetMarkItemAmount(Items.Elixir));
        void Close() => popup.Child("Panel/GetButton").Clicked!(null);
    }
}
