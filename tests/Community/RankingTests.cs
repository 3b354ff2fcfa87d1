/*
 * Checks the stage ranking from two sides. One test opens the screen in a GameClient and compares
 * the shown place with one worked out from the p_info rows; the other asks the server itself for
 * three players with equal progress. Both start from a fresh PlayTest, which Dispose closes.
 */
using Server;

namespace Tests;

/// <summary>The stage ranking.</summary>
public sealed class RankingTests : IDisposable
{
    readonly PlayTest test = PlayTest.Start();

    public void Dispose() => test.Dispose();

    [Fact]
    public void The_player_finds_his_place_among_the_neighbours()
    {
        test.Change("p_account", ("nickname", "Tavin"));
        test.Change("p_info", ("last_chapter_id", 31010505), ("stage", 50));
        using var game = new GameClient(test);
        game.Run(1);
        Script.Play(game.Host, "click ButtonIconView\nwait 0.5\nclick ButtonRanking\nwait 3");
        RankingCtr ranking = Scene.uiManager!.Panel<RankingCtr>()!;
        Node[] rows = [.. ranking.Child("Popup/ScrollView/Grid").Children.Where(row => row.Active)];
        Assert.Equal(100, rows.Length);
        Assert.Equal("100", rows[^1].Child<Label>("Standard/Label").Text);
        Assert.True(rows[2].Child("Top").Active && rows[3].Child("Standard").Active);

        var people = test.Data.Rows("p_info").ConvertAll(info => (info.Int("last_chapter_id"), info.Int("stage")));
        // Tuples compare the chapter first and the stage second, so (31010505, 51) is ahead and an
        // equal pair isn't counted. With 4 people ahead the place is 5.
        int place = 1 + people.Count(p => p.CompareTo((31010505, 50)) > 0);
        Assert.Equal($"{place}", ranking.Child<Label>("Popup/MyRank/Item/Standard/Label").Text);
        // The cast comes before the division, as whole numbers would give 0 for any place but the
        // last.
        Assert.Contains($"{(float)place / people.Count * 100:G7}", ranking.Child<Label>("Popup/MyRank/Rate").Text);

        Script.Play(game.Host, "click Ranking/Popup/Button/Guild\nclick Ranking/CloseButton");
        Assert.False(ranking.Node.Active);
        Assert.Empty(Scene.BackButtonList);
    }

    [Fact]
    public void Who_stands_at_the_same_stage_has_a_place_of_his_own()
    {
        TestClient[] players = [test.Client, test.Join("second"), test.Join("third")];
        Neighbours.Gather(new Session(test.Server, test.Data, new Passwords()));
        int[] places = [.. players.Select(p => p.Play("api/Ranking/LoadStageRankingEX").Rows("p_stage_my_rank").Single().Int("my_ranking_count"))];
        Assert.Equal([places[0], places[0] + 1, places[0] + 2], places);
    }
}
