using System.Numerics;

namespace Tests;

/// <summary>
/// A purchase and an upload of what the game has earned, on slow ways at the same time. Whenever the game may end, the server has either
/// the price or the thing, and what it had heard of stays.
/// </summary>
public sealed class OverlapTests : IDisposable
{
    const string Upload = "api/User/UpdateUserDataEX", Purchase = "api/Quest/QuestLevelUpEX", Gate = "api/Common/verifyNetworkStateEX";
    const int Earned = 500;

    readonly PlayTest test = PlayTest.Start();
    readonly GameClient game;
    readonly TaskCompletionSource arrival = new();
    readonly BigInteger before, price;

    public OverlapTests()
    {
        game = new GameClient(test);
        Data.AddGold(100_000);
        Data.RefreshPlayerData();
        game.Run(1);
        (before, price) = (Data.GetMarkItemAmount(Items.Gold), Data.r_quest_list[0].CostAt(0));
        Assert.Equal(before, AtServer);
    }

    public void Dispose()
    {
        game.Dispose();
        test.Dispose();
    }

    BigInteger AtServer => test.Client.Balance(Items.Gold);

    /// <summary>The next request of this kind, or its answer, is on its way until it may arrive.</summary>
    void Hold(string path, bool answer)
    {
        bool held = false;
        game.Way = (asked, back) =>
        {
            if (held || asked != path || back != answer) return null;
            held = true;
            return arrival.Task;
        };
    }

    void Buy() => Requests.QuestLevelUp(Data.r_quest_list[0].quest_id, 0, 1, Data.GetMarkItemAmount(Items.Gold) - price, _ => { });

    void Arrive()
    {
        arrival.SetResult();
        game.Run(1);
        Assert.Equal((before + Earned - price, before + Earned - price), (Data.GetMarkItemAmount(Items.Gold), AtServer));
    }

    /// <summary>After the longer time the upload counts as lost and has been sent again.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(6)]
    public void An_upload_from_before_the_purchase_does_not_bring_the_price_back(double seconds)
    {
        Data.AddGold(Earned);
        Hold(Upload, answer: false);
        Data.RefreshPlayerData();
        game.Run(0.1);
        Buy();
        game.Run(seconds);
        Arrive();
    }

    [Theory]
    [InlineData(Purchase, true)]
    [InlineData(Purchase, false)]
    [InlineData(Gate, false)]
    public void An_upload_during_the_purchase_neither_brings_the_price_back_nor_gets_lost(string path, bool answer)
    {
        Hold(path, answer);
        Buy();
        game.Run(0.1);
        Data.AddGold(Earned);
        Data.RefreshPlayerData();
        game.Run(1);
        if (answer) Assert.Equal(before - price, AtServer);
        Arrive();
    }

    [Fact]
    public void An_upload_takes_nothing_away_that_the_time_away_has_brought()
    {
        Hold("api/Inventory/SaveItemEX", answer: true);
        Requests.SaveItem([new(Items.Gold, Earned, false)]);
        game.Run(0.1);
        Data.RefreshPlayerData();
        game.Run(1);
        Assert.Equal(before + Earned, AtServer);
        arrival.SetResult();
        game.Run(1);
    }

    [Fact]
    public void The_upload_at_the_end_leaves_a_purchase_paid_whose_answer_has_not_come()
    {
        Hold(Purchase, answer: true);
        Buy();
        game.Run(0.1);
        game.MayDiffer = true;
        game.Dispose();
        Assert.Equal(before - price, AtServer);
    }
}
